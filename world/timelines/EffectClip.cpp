// The effects of a timeline: what they hang on, where they begin, and when they go.
#include "rules/units/Sockets.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/effects/EffectManager.h"
#include "world/effects/QVLookAtTarget.h"
#include "world/timelines/Words.h"

using namespace platform;

namespace {

// Keeps an effect at a place, but not turned with it: it may look at another one.
struct Tether final : Component {
    void OnLate() override {
        if (!at) return;
        Owner()->SetPosition(at->Position() + offset);
        const Vector3 way = goal ? goal->Position() - Owner()->Position() : Vector3{};
        if (way.SquareLength() > 1e-6f) Owner()->SetRotation(Quaternion::LookRotation(way.Normalized()));
    }
    void OnDisable() override { at = goal = nullptr; }  // back in its pool
    void Hold(Object& place, Vector3 away, Object* towards) {
        Owner()->SetParent(nullptr);
        at = &place;
        offset = away;
        goal = towards;
        OnLate();
    }
    Ref<Object> at, goal;
    Vector3 offset;
};

// A unit, or a body that is nobody's: in the lobby, in a window.
struct Whom {
    UnitBase* unit;
    Object* whole;
    Object* body;  // null until it is loaded

    explicit Whom(UnitBase& unit) : unit(&unit), whole(unit.Owner()), body(unit.GetUnitModel()) {}
    explicit Whom(Object& model) : unit(UnitOf(model)), whole(unit ? unit->Owner() : &model), body(&model) {}
    Object* SocketOr(const std::string& name, Object* otherwise) const {
        Object* found = body && !name.empty() ? Sockets::Find(*body, name) : nullptr;
        return found ? found : otherwise;
    }
};

// How an effect stands as it begins, which may be a while after it was asked for.
struct Start {
    Ref<Object> from, by, like, facing;
    Ref<Object> hand, goal;  // between which it stretches
    Ref<Object> whole;       // with whom it goes if it turns by itself
    Vector3 offset, scale;
    Quaternion turn;

    void operator()(Object& effect) const {
        if (!from || !by || !like) return;
        const Vector3 at = from->Position() + by->Rotation() * offset;
        const Vector3 way = facing ? facing->Position() - at : Vector3{};
        effect.SetPosition(at);
        effect.SetRotation(
            (way.SquareLength() > 1e-6f ? Quaternion::LookRotation(way.Normalized()) : like->Rotation()) * turn);
        effect.SetScale(scale);
        if (hand && goal)
            effect.GetOrAdd<Tether>()->Hold(*hand, {}, goal.Get());
        else if (whole && effect.Get<QVLookAtTarget>())
            effect.GetOrAdd<Tether>()->Hold(*whole, at - whole->Position(), nullptr);
    }
};

//     effect Fx_Trail at Weapon_R          hangs on a socket
//     effect Fx_Aura on owner              goes with the unit
//     effect Fx_Crack in world             stays where it began
//     effect Fx_Dust with parents          goes with what carries the unit
// It begins at what it hangs on, else at the unit. What follows may say otherwise:
//     from SOCKET   begins there; `from owner` at the unit
//     offset X Y Z  so far away, in the directions of where it begins; `by SOCKET` in those of another
//     like SOCKET   turned like this one
//     turn X Y Z, scale X Y Z
//     target        on whom the unit attacks; nothing without one
//     faces         in the world: looks at the unit
//     reaches       stretches from its socket to whom the unit has selected
struct Effect final : TimelineClip {
    enum class Place : uint8_t { Socket, Owner, World, Parents };
    std::string name, socket, from, by, like;
    Place place = Place::Owner;
    Vector3 offset, turn, scale{1, 1, 1};
    bool onTarget = false, faces = false, reaches = false;

    explicit Effect(std::istream& words) : name(Next<std::string>(words, "the effect's name")) {
        for (std::string word; words >> word;) Take(word, words);
        if (place == Place::Socket && from.empty()) from = socket;
        if (by.empty()) by = from;
    }
    void Take(const std::string& word, std::istream& words) {
        for (auto [known, value] : {std::pair{"offset", &offset}, {"turn", &turn}, {"scale", &scale}})
            if (word == known) {
                for (float* each : {&value->x, &value->y, &value->z}) *each = Next<float>(words, known);
                return;
            }
        for (auto [known, value] : {std::pair{"at", &socket}, {"from", &from}, {"by", &by}, {"like", &like}})
            if (word == known) {
                *value = Next<std::string>(words, "the socket");
                if (value == &socket) place = Place::Socket;
                return;
            }
        for (auto [known, value] : {std::pair{"target", &onTarget}, {"faces", &faces}, {"reaches", &reaches}})
            if (word == known) {
                *value = true;
                return;
            }
        const std::string phrase = word + " " + Next<std::string>(words, "the place");
        for (auto [known, value] :
             {std::pair{"on owner", Place::Owner}, {"in world", Place::World}, {"with parents", Place::Parents}})
            if (phrase == known) {
                place = value;
                return;
            }
        throw std::runtime_error("\"" + phrase + "\" isn't known");
    }

    End Act(Object& model) const override {
        const Whom own(model);
        if (own.unit && InGameCameraMgr::IsFullPanelOpen()) return {};
        if (!onTarget) return Show(own, own);
        UnitBase* target = own.unit ? own.unit->GetAttackTargetUnit() : nullptr;
        return target ? Show(Whom(*target), own) : End();
    }

    End Show(const Whom& on, const Whom& own) const {
        Object* parent = place == Place::Socket    ? on.SocketOr(socket, on.whole)
                         : place == Place::Parents ? on.whole->Parent()
                         : place == Place::Owner   ? on.whole
                                                   : nullptr;
        UnitBase* selected = reaches && own.unit ? own.unit->GetTargetUnit() : nullptr;
        const Start start{
            .from = on.SocketOr(from, on.whole),
            .by = on.SocketOr(by, on.whole),
            .like = on.SocketOr(like, place == Place::Socket ? parent : on.whole),
            .facing = place == Place::World && faces ? own.whole : nullptr,
            .hand = parent,
            .goal = selected ? selected->GetUnitModel() : nullptr,
            .whole = place == Place::Owner || place == Place::Socket ? on.whole : nullptr,
            .offset = offset,
            .scale = scale,
            .turn = Quaternion::Euler(turn),
        };
        constexpr double kUntilItsEnd = 1e9;
        const EffectManager::Effect effect{.name = name, .seconds = kUntilItsEnd};
        const int32_t number =
            parent ? EffectManager::Spawn_Normal(effect, parent, {parent, start})
                   : EffectManager::Spawn_NormalStatic(effect, start.from->Position(), {own.whole, start});
        if (number == EffectManager::kNone) return {};
        return [number] { EffectManager::EndLoop(number); };
    }
};

TimelineClip::Kind effect{"effect", ReadClip<Effect>};

}  // namespace
