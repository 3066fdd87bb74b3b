// What a timeline can do beside a movement: effects, sounds, the field's camera.
#include <charconv>
#include <stdexcept>

#include "client/settings/SettingDataSet.h"
#include "platform/timeline/Timeline.h"
#include "rules/units/Sockets.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/effects/EffectManager.h"
#include "world/units/UnitBase.h"

using namespace platform;

namespace {

// Whose body it is; none in the lobby and in windows.
UnitBase* UnitOf(Object& model) { return model.Parent() ? model.Parent()->Get<UnitBase>() : nullptr; }

template <class T>
T Next(std::istream& words, const char* what) {
    T value;
    if (!(words >> value)) throw std::runtime_error(std::string(what) + " is missing");
    return value;
}

// An effect that stretches from the one who casts it to whom it has selected, as long as both are there.
struct Reach final : Component {
    void OnFrame() override {
        if (!from || !to) return;
        Owner()->SetPosition(from->Position());
        const Vector3 way = to->Position() - from->Position();
        if (way.SquareLength() > 1e-6f) Owner()->SetRotation(Quaternion::LookRotation(way.Normalized()));
    }
    void OnDisable() override { from = to = nullptr; }  // back in its pool
    Ref<Object> from, to;
};

//     effect Fx_Slash at Weapon_R          hangs on a socket
//     effect Fx_Aura on owner              goes with the whole body
//     effect Fx_Crack in world             stays where it began
//     effect Fx_Chain along owner          goes along, but doesn't turn
// and then, as one likes: offset X Y Z, turn X Y Z, size N, from SOCKET, stays,
// target (on whom the unit attacks), reaches (from its socket to whom the unit has selected).
struct Effect final : TimelineClip {
    enum class Place : uint8_t { Socket, Owner, World, Along };
    std::string name, socket, pivotName;
    Place place = Place::Owner;
    Vector3 offset, turn;
    float size = 1;
    bool stays = false, onTarget = false, reaches = false;

    explicit Effect(std::istream& words) : name(Next<std::string>(words, "the effect's name")) {
        for (std::string word; words >> word;) {
            const auto vector = [&] {
                const float x = Next<float>(words, "x"), y = Next<float>(words, "y");
                return Vector3{x, y, Next<float>(words, "z")};
            };
            if (word == "at") {
                place = Place::Socket;
                socket = Next<std::string>(words, "the socket");
            } else if (word == "on" || word == "in" || word == "along") {
                place = word == "on" ? Place::Owner : word == "in" ? Place::World : Place::Along;
                Next<std::string>(words, "the place");
            } else if (word == "offset") {
                offset = vector();
            } else if (word == "turn") {
                turn = vector();
            } else if (word == "size") {
                size = Next<float>(words, "the size");
            } else if (word == "from") {
                pivotName = Next<std::string>(words, "the socket");
            } else if (word == "stays") {
                stays = true;
            } else if (word == "reaches") {
                reaches = true;
            } else if (word == "target") {
                onTarget = true;
            } else {
                throw std::runtime_error("\"" + word + "\" isn't known");
            }
        }
    }

    End Act(Object& model) const override {
        if (InGameCameraMgr::IsFullPanelOpen()) return {};
        Object* body = &model;
        UnitBase* unit = UnitOf(model);
        if (onTarget) {
            UnitBase* target = unit ? unit->GetAttackTargetUnit() : nullptr;
            if (!target) return {};
            body = target->GetUnitModel() ? target->GetUnitModel() : target->Owner();
        }
        const auto socketOr = [&](const std::string& named, Object* otherwise) {
            Object* found = named.empty() ? nullptr : Sockets::Find(*body, named);
            return found ? found : otherwise;
        };
        const Quaternion turned = Quaternion::Euler(turn);
        const EffectManager::Effect effect{.name = name, .seconds = double(to - from), .size = size};
        int32_t number = EffectManager::kNone;
        if (place == Place::World) {
            const Object& pivot = *socketOr(pivotName, body);
            number = EffectManager::Spawn_NormalStatic(
                effect, pivot.Position() + pivot.Rotation() * offset,
                {body, [rotation = pivot.Rotation() * turned](Object& spawned) { spawned.SetRotation(rotation); }});
        } else {
            Object* parent = place == Place::Socket ? socketOr(socket, body) : body;
            UnitBase* selected = reaches && unit ? unit->GetTargetUnit() : nullptr;
            const Ref<Object> start(parent), goal(selected ? selected->GetUnitModel() : nullptr);
            const auto started = [offset = offset, turned, start, goal,
                                  isAlong = place == Place::Along](Object& spawned) {
                spawned.SetLocalPosition(offset);
                spawned.SetLocalRotation(turned);
                if (isAlong) spawned.SetRotation(turned);
                if (!goal) return;
                auto* reach = spawned.GetOrAdd<Reach>();
                reach->from = start;
                reach->to = goal;
            };
            number = EffectManager::Spawn_Normal(effect, parent, {body, started});
        }
        if (stays || number == EffectManager::kNone) return {};
        return [number] { EffectManager::RemoveEffect(number); };
    }
};

struct Sound final : TimelineClip {
    uint32_t tid;
    explicit Sound(std::istream& words) : tid(Next<uint32_t>(words, "the sound")) {}
    End Act(Object& model) const override {
        if (UnitBase* unit = UnitOf(model)) unit->PlaySound(tid);
        return {};
    }
};

// Of the main player's own deeds alone.
struct Shake final : TimelineClip {
    int filter;
    explicit Shake(std::istream& words) : filter(Next<int>(words, "how it shakes") - 1) {}
    End Act(Object& model) const override {
        const UnitBase* unit = UnitOf(model);
        if (unit && unit->isMainPlayer() && SettingDataSet::GetSettingPanelData().battleData.isShakeCam &&
            filter >= 0 && filter < 2)
            InGameCameraMgr::Shake(InGameCameraMgr::CameraFilterType(filter));
        return {};
    }
};
struct Zoom final : TimelineClip {
    int preset;
    explicit Zoom(std::istream& words) : preset(Next<int>(words, "the distance")) {}
    End Act(Object& model) const override {
        const UnitBase* unit = UnitOf(model);
        if (unit && unit->isMainPlayer())
            InGameCameraMgr::SetCameraDistancePreset(std::min(preset, InGameCameraMgr::GetMaxCnt() - 1));
        return {};
    }
};

template <class Clip>
std::unique_ptr<TimelineClip> Read(std::istream& words) {
    return std::make_unique<Clip>(words);
}
TimelineClip::Kind kinds[] = {
    {"effect", Read<Effect>}, {"sound", Read<Sound>}, {"shake", Read<Shake>}, {"zoom", Read<Zoom>}};

}  // namespace
