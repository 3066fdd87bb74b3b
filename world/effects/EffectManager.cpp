/*
 * Starts effects, moves the flying ones and ends them, keeping one record for each running effect,
 * found by its number. A Spawn function fills in a record, Effects::Add stores it and asks the
 * bundles for the object, and Begin places that object once it arrives. From then on OnFixed flies
 * it, leaves it alone or ends it in each fixed step. Remove drops the record and hands the object
 * back to the bundles for its next user. Callers hold the number and not the record, so the number
 * of an effect that has gone simply finds nothing.
 */
#include "world/effects/EffectManager.h"

#include <algorithm>

#include "client/requests/Ports.h"
#include "core/Immortal.h"
#include "platform/base/OrderedMap.h"
#include "platform/time/Clock.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"
#include "startup/scenes/Ports.h"
#include "world/effects/QVObjectDestroyer.h"

using namespace platform;

namespace {

constexpr double kLimit = 3;  // seconds between two of a kind that is limited
// The end given to a flight: it finishes by arriving, so its time must not run out first.
constexpr double kForever = 1e18;

struct Running {
    std::string name;
    double ends = 0;
    Ref<Object> object, parent;  // none yet: its model is being loaded
    // hasParent tells an effect started without a parent from one whose parent has been destroyed
    // since, for the Ref is empty in both cases.
    bool hasParent = false, isHidden = false, endsByItself = false;
    float size = 1;
    Vector3 at;

    // In flight.
    std::vector<Ref<Object>> targets;
    Ref<Object> from;
    Vector3 start, goal;
    float way = 0;       // 0 to 1
    bool rests = false;  // at each target for as long as it flew

    EffectManager::Started started;
    EffectManager::Ended reached, ended;
};

// Lives through all scenes, and moves the effects in each fixed step.
class Effects final : public Immortal<Effects> {
public:
    Effects() = default;
    Effects(const Effects&) = delete;

    OrderedMap<int32_t, Running> running;  // by number
    OrderedMap<std::string, double> limited;
    int32_t last = 0;

    int32_t Add(const EffectManager::Effect& effect, Running record);
    void Remove(int32_t number);
    // The count in `last` goes on, so an object asked for before this can't be taken for that of a
    // later effect.
    void Clear() {
        running.Clear();
        limited.Clear();
    }

private:
    void Begin(Running& record, Object* object);
    bool Fly(Running& record);  // false at the end
    void OnFixed() override;
};

GameCoreGroupAssetBundle* Bundles() {
    const auto* manager = GameCoreManager::instance();  // none while the program ends
    return manager ? manager->GetGameCoreGroupAssetBundle() : nullptr;
}

int32_t Effects::Add(const EffectManager::Effect& effect, Running record) {
    if (effect.name.empty() || effect.name == "0" || !Bundles()) return EffectManager::kNone;
    if (effect.limit == eEffectLimitType::Limit) {
        // Counted in real time from the last accepted start: after one at 10.0 the same name is
        // refused until 13.0. A refused try doesn't begin the wait anew.
        const double now = Clock::RealSeconds();
        if (const double* before = limited.Find(effect.name); before && now < *before + kLimit)
            return EffectManager::kNone;
        limited.Set(std::string(effect.name), now);
    }
    // Runs from 1 up to INT32_MAX - 1 and then goes on at 0, so it neither overflows nor meets
    // kNone.
    const int32_t number = last = last == INT32_MAX - 1 ? 0 : last + 1;
    record.name = effect.name;
    record.size = effect.size;
    record.ends = record.targets.empty() ? Clock::Time() + effect.seconds : kForever;
    // Stored before the request goes out, so that the record is there however soon the object
    // comes.
    running.Set(number, std::move(record));

    std::string tag;
    // Holds the number and not the record, which may be removed while the object is loading.
    const auto made = [this, number](std::string_view, std::string_view, Object* object) {
        if (Running* record = running.Find(number))
            Begin(*record, object);
        else
            Bundles()->ReleaseObject(object);  // it was removed before it came
    };
    Bundles()->GetGameObjectByPoolAndSync(effect.name, "effect", tag, eAssetAsyncLoadLayer::Effect, {this, made},
                                          {this, [this, number] { Remove(number); }});
    return number;
}

// Places the loaded object, applies what was asked of it while it was loading, and tells the
// starter last.
void Effects::Begin(Running& record, Object* object) {
    record.object = object;
    const Vector3 size{record.size, record.size, record.size};
    if (record.hasParent) {
        if (!record.parent) return;  // the next step ends it
        object->SetParent(record.parent.Get(), false);
        object->SetLocal({{}, {}, size});
    } else {
        object->SetParent(nullptr);
        object->SetWorld({record.targets.empty() || !record.from ? record.at : record.from->Position(), {}, size});
    }
    object->SetActive(!record.isHidden);
    if (auto* destroyer = object->Get<QVObjectDestroyer>()) {
        destroyer->NotWithDrawObject();
        // A destroyer that doesn't loop sets the length, counted from now: with a removeDelay of
        // 0.5, an effect asked for 60 seconds ends after half a second. A flight still ends by
        // arriving.
        record.endsByItself = !destroyer->bLoop && record.targets.empty();
        if (record.endsByItself) record.ends = Clock::Time() + destroyer->removeDelay;
    }
    // Moved out first, since the callee may remove this effect and its record with it. Nothing may
    // touch `record` after the call.
    const EffectManager::Started started = std::move(record.started);
    started(*object);
}

// A metre in each step, however far it is.
bool Effects::Fly(Running& record) {
    // Both ends are read anew in each step, so the flight follows what moves. When the target is
    // gone, the goal stays as it was.
    if (record.from) record.start = record.from->Position();
    if (record.targets[0]) record.goal = record.targets[0]->Position();
    const Vector3 way = record.goal - record.start;
    // With a rest the count runs to 2 while the position is clamped at 1: over 10 metres `way`
    // grows by 0.1, so it arrives after 10 steps and waits 10 more. With no distance to divide by,
    // it passes the end at once.
    const float arrived = record.rests ? 2 : 1;
    record.way += way.Length() > 0.0001f ? 1 / way.Length() : arrived + 1;
    record.object->SetWorld({Lerp(record.start, record.goal, Clamp01(record.way)),
                             way.SquareLength() > 0 ? Quaternion::LookRotation(way.Normalized()) : Quaternion(),
                             record.object->World().scale});
    // The margin takes up rounding in the summed fractions, which could otherwise cost one more
    // step.
    if (record.way < arrived - 0.0001f) return true;
    if (record.targets.size() == 1) return false;
    // The target just reached is where the next leg begins.
    record.from = record.targets[0];
    record.targets.erase(record.targets.begin());
    record.way = 0;
    record.reached();
    return true;
}

void Effects::OnFixed() {
    for (auto& [number, record] : running) {
        if (!record.object && Clock::Time() < record.ends && (!record.hasParent || record.parent))
            continue;  // it is still being loaded
        // Lost are those whose time ran out before their object came and those whose parent is
        // gone. They leave without `ended` being told.
        const bool isLost = !record.object || (record.hasParent && !record.parent);
        // Fly is tested last, so it runs only for flights that have their object.
        if (!isLost && Clock::Time() < record.ends && (record.targets.empty() || Fly(record))) continue;
        // Taken out before Remove destroys the record and called after it, so the callee finds the
        // number no longer running.
        const EffectManager::Ended ended = isLost ? EffectManager::Ended() : std::move(record.ended);
        Remove(number);
        ended();
    }
}

void Effects::Remove(int32_t number) {
    Running* record = running.Find(number);
    if (!record) return;
    // A copy, as the record is gone by the time the object is released.
    const Ref<Object> object = record->object;
    running.Remove(number);
    if (object) Bundles()->ReleaseObject(object.Get());
}

// Climbs from the object towards the root. True for `whole` itself, false for a null object.
bool IsWithin(const Object* object, const Object& whole) {
    while (object && object != &whole) object = object->Parent();
    return object;
}

Bind bindings[] = {
    {ports::RestartEffects, [] { Effects::instance()->Clear(); }},
    {ports::StartEffect,
     [](std::string_view name, const ports::EffectPlace& place, float seconds) {
         const EffectManager::Effect effect{.name = name, .seconds = seconds};
         place.on ? EffectManager::Spawn_Normal(effect, place.on.Get())
                  : EffectManager::Spawn_NormalStatic(effect, place.at);
     }},
};

}  // namespace

int32_t EffectManager::Spawn_Normal(const Effect& effect, Object* parent, Started started, Ended ended) {
    Running record;
    record.hasParent = true;
    record.parent = parent;
    record.started = std::move(started);
    record.ended = std::move(ended);
    return Effects::instance()->Add(effect, std::move(record));
}

int32_t EffectManager::Spawn_NormalStatic(const Effect& effect, Vector3 at, Started started, Ended ended) {
    Running record;
    record.at = at;
    record.started = std::move(started);
    record.ended = std::move(ended);
    return Effects::instance()->Add(effect, std::move(record));
}

static int32_t Fly(const EffectManager::Effect& effect, float metresPerSecond, Object* from,
                   const std::vector<Object*>& targets, Running record) {
    // The speed is just a gate: zero, a negative or NaN is refused, and whatever passes flies a
    // metre a step.
    if (!(metresPerSecond > 0) || !from || targets.empty()) return EffectManager::kNone;
    record.from = from;
    // Keeps the goal defined in case the first target is gone before the first step.
    record.start = record.goal = from->Position();
    record.targets.assign(targets.begin(), targets.end());
    return Effects::instance()->Add(effect, std::move(record));
}

int32_t EffectManager::Spawn_Targeting(const Effect& effect, float metresPerSecond, Object* from, Object* to,
                                       Started started, Ended ended) {
    Running record;
    record.started = std::move(started);
    record.ended = std::move(ended);
    return Fly(effect, metresPerSecond, from, {to}, std::move(record));
}

int32_t EffectManager::Spawn_Chain(const Effect& effect, float metresPerSecond, Object* from,
                                   const std::vector<Object*>& targets, Started started, Ended reached, Ended ended) {
    Running record;
    record.rests = true;
    record.started = std::move(started);
    record.reached = std::move(reached);
    record.ended = std::move(ended);
    return Fly(effect, metresPerSecond, from, targets, std::move(record));
}

// This gets no record and no number, so the functions below don't reach it.
void EffectManager::CreateUIEffect(std::string_view name, Bound<void(const AssetRef<>&)> loaded) {
    if (!Bundles()) return;
    Bundles()->AssetBundleLoadBySyncNew(
        name, "effect", {}, eAssetAsyncLoadLayer::Effect,
        {Effects::instance(), [loaded = std::move(loaded)](std::string_view, std::string_view,
                                                           const AssetRef<>& effect) { loaded(effect); }});
}

// Also true while the object is still being loaded.
bool EffectManager::IsRunning(int32_t number) { return Effects::instance()->running.Contains(number); }
void EffectManager::ShowEffect(int32_t number, bool on) {
    Running* record = Effects::instance()->running.Find(number);
    if (!record) return;
    // Kept for Begin, in case the object hasn't come yet.
    record->isHidden = !on;
    if (record->object) record->object->SetActive(on);
}
void EffectManager::LifeTimeUpdate(int32_t number, double seconds) {
    // With the end at 5.0 and the time now 4.5, 0.2 seconds change nothing, while 1 second moves
    // the end to 5.5.
    if (Running* record = Effects::instance()->running.Find(number))
        record->ends = std::max(record->ends, Clock::Time() + seconds);
}
// Units still leave while the program ends, after all effects went.
void EffectManager::RemoveEffect(int32_t number) {
    if (Effects* effects = Effects::instance()) effects->Remove(number);
}
// One that is still loading isn't yet known to end by itself, so it goes at once, as a flight
// does.
void EffectManager::EndLoop(int32_t number) {
    const Running* record = Effects::instance() ? Effects::instance()->running.Find(number) : nullptr;
    if (record && !record->endsByItself) RemoveEffect(number);
}
void EffectManager::RemoveEffectsOf(const Object& leaving) {
    if (!Effects::instance()) return;
    // An effect whose parent is already destroyed isn't matched here; the next fixed step ends it.
    for (auto& [number, record] : Effects::instance()->running)
        if (record.hasParent && IsWithin(record.parent.Get(), leaving)) Effects::instance()->Remove(number);
}
