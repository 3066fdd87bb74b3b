#include "world/effects/EffectManager.h"

#include <algorithm>

#include "client/requests/Ports.h"
#include "core/Immortal.h"
#include "platform/time/Clock.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"
#include "startup/scenes/Ports.h"

using namespace platform;

namespace {

constexpr double kLimit = 3;  // seconds between two of a kind that is limited

struct Running {
    int32_t number = 0;
    std::string name;
    double ends = 0;
    Ref<Object> object, parent;  // none yet: its model is being loaded
    bool hasParent = false;
    Vector3 at;

    // In flight.
    std::vector<Ref<Object>> targets;
    Ref<Object> from;
    Vector3 start, goal;
    float speed = 0, way = 0;

    EffectManager::Started started;
    EffectManager::Ended reached, ended;
};

// Lives through all scenes, and moves the effects in each fixed step.
class Effects final : public Immortal<Effects> {
public:
    Effects() = default;
    Effects(const Effects&) = delete;

    std::vector<std::unique_ptr<Running>> running;
    OrderedMap<std::string, double> limited;
    int32_t last = 0;

    int32_t Add(const EffectManager::Effect& effect, std::unique_ptr<Running> record);
    Running* Find(int32_t number) const {
        const auto found = std::ranges::find(running, number, [](const auto& each) { return each->number; });
        return found == running.end() ? nullptr : found->get();
    }
    void Remove(int32_t number);
    void Clear() {
        running.clear();
        limited.Clear();
    }

private:
    void Begin(Running& record, Object* object);
    bool Fly(Running& record);  // false at the end
    void OnFixed() override;
};

GameCoreGroupAssetBundle* Assets() { return GameCoreManager::instance()->GetGameCoreGroupAssetBundle(); }

int32_t Effects::Add(const EffectManager::Effect& effect, std::unique_ptr<Running> record) {
    if (effect.name.empty() || effect.name == "0" || !Assets()) return EffectManager::kNone;
    if (effect.limit == eEffectLimitType::Limit) {
        const double now = Clock::RealSeconds();
        if (const double* before = limited.Find(effect.name); before && now < *before + kLimit) return EffectManager::kNone;
        limited.Set(std::string(effect.name), now);
    }
    const int32_t number = last = last == INT32_MAX - 1 ? 0 : last + 1;
    record->number = number;
    record->name = effect.name;
    record->ends = record->targets.empty() ? Clock::Time() + effect.seconds : 1e18;
    running.push_back(std::move(record));

    std::string tag;
    const auto made = [this, number](std::string_view, std::string_view, Object* object) {
        if (Running* record = Find(number))
            Begin(*record, object);
        else
            Assets()->ReleaseObject(object);  // it was removed before it came
    };
    Assets()->GetGameObjectByPoolAndSync(effect.name, "effect", tag, eAssetAsyncLoadLayer::Effect, {this, made},
                                         {this, [this, number] { Remove(number); }});
    return number;
}

void Effects::Begin(Running& record, Object* object) {
    record.object = object;
    if (record.hasParent) {
        if (!record.parent) return;  // the next step ends it
        object->SetParent(record.parent.Get(), false);
        object->SetLocal({});
    } else {
        object->SetParent(nullptr);
        object->SetWorld({record.targets.empty() || !record.from ? record.at : record.from->Position()});
    }
    object->SetActive(true);
    const EffectManager::Started started = std::move(record.started);
    started(*object);
}

bool Effects::Fly(Running& record) {
    if (record.from) record.start = record.from->Position();
    if (record.targets[0]) record.goal = record.targets[0]->Position() + Vector3{0, 1, 0};
    const Vector3 way = record.goal - record.start;
    record.way += float(Clock::kFixedStep) * record.speed / std::max(way.Length(), 0.01f);
    record.object->SetWorld({Lerp(record.start, record.goal, record.way),
                             way.SquareLength() > 0 ? Quaternion::LookRotation(way.Normalized()) : Quaternion()});
    if (record.way < 1) return true;
    if (record.targets.size() == 1) return false;
    record.from = record.targets[0];
    record.targets.erase(record.targets.begin());
    record.way = 0;
    record.reached();
    return true;
}

void Effects::OnFixed() {
    std::vector<int32_t> numbers;
    for (const auto& each : running) numbers.push_back(each->number);
    for (int32_t number : numbers) {
        Running* record = Find(number);
        if (!record || (!record->object && Clock::Time() < record->ends)) continue;  // it is still being loaded
        const bool isLost = !record->object || (record->hasParent && !record->parent);
        const bool goesOn = !isLost && Clock::Time() < record->ends && (record->targets.empty() || Fly(*record));
        if (goesOn) continue;
        record = Find(number);
        const EffectManager::Ended ended = record && !isLost ? std::move(record->ended) : EffectManager::Ended();
        Remove(number);
        ended();
    }
}

void Effects::Remove(int32_t number) {
    const auto found = std::ranges::find(running, number, [](const auto& each) { return each->number; });
    if (found == running.end()) return;
    const Ref<Object> object = (*found)->object;
    running.erase(found);
    if (object) Assets()->ReleaseObject(object.Get());
}

Bind bindings[] = {
    {ports::RestartEffects, [] { Effects::instance()->Clear(); }},
    {ports::StartEffect,
     [](std::string_view name, const ports::EffectPlace& place, float seconds) {
         const EffectManager::Effect effect{.name = name, .seconds = seconds};
         place.on ? EffectManager::Spawn_Normal(effect, place.on.Get()) : EffectManager::Spawn_NormalStatic(effect, place.at);
     }},
};

}  // namespace

int32_t EffectManager::Spawn_Normal(const Effect& effect, Object* parent, Started started, Ended ended) {
    auto record = std::make_unique<Running>();
    record->hasParent = true;
    record->parent = parent;
    record->started = std::move(started);
    record->ended = std::move(ended);
    return Effects::instance()->Add(effect, std::move(record));
}

int32_t EffectManager::Spawn_NormalStatic(const Effect& effect, Vector3 at, Started started, Ended ended) {
    auto record = std::make_unique<Running>();
    record->at = at;
    record->started = std::move(started);
    record->ended = std::move(ended);
    return Effects::instance()->Add(effect, std::move(record));
}

int32_t EffectManager::Spawn_Targeting(const Effect& effect, float metresPerSecond, Object* from, Object* to,
                                       Started started, Ended ended) {
    return Spawn_Chain(effect, metresPerSecond, from, {to}, std::move(started), {}, std::move(ended));
}

int32_t EffectManager::Spawn_Chain(const Effect& effect, float metresPerSecond, Object* from,
                                   const std::vector<Object*>& targets, Started started, Ended reached, Ended ended) {
    if (!(metresPerSecond > 0) || !from || targets.empty()) return kNone;
    auto record = std::make_unique<Running>();
    record->from = from;
    record->start = record->goal = from->Position();
    record->targets.assign(targets.begin(), targets.end());
    record->speed = metresPerSecond;
    record->started = std::move(started);
    record->reached = std::move(reached);
    record->ended = std::move(ended);
    return Effects::instance()->Add(effect, std::move(record));
}

void EffectManager::LifeTimeUpdate(int32_t number, double seconds) {
    if (Running* record = Effects::instance()->Find(number)) record->ends = std::max(record->ends, Clock::Time() + seconds);
}
void EffectManager::RemoveEffect(int32_t number) { Effects::instance()->Remove(number); }
