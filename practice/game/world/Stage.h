#pragma once
#include <map>
#include <memory>

#include "platform/nav/NavMesh.h"
#include "platform/stages/StageGround.h"
#include "practice/Parts.h"
#include "practice/game/Hooks.h"
#include "practice/game/world/Actor.h"

namespace practice {

// One stage of the practice world, with everybody on it. It steps every 0.1 seconds, and tells each player what happens
// in that player's sight.
class Stage {
public:
    static constexpr float kSight = 60;  // metres

    explicit Stage(uint32_t tid);  // throws std::runtime_error when its files are missing

    const uint32_t tid;
    const platform::StagePlan plan;
    bool isInstance = false;  // players come back to where they were before, and who dies has no follower
    Parts parts;              // what features keep of it

    // ---- who is there
    static uint64_t NewId();  // for those who are no player's character
    Actor& Add(std::unique_ptr<Actor> actor);
    // Its players hear of it. `state` tells them how it goes: eExitState for a player who travels.
    void Remove(uint64_t id, eActorState state = eActorState::eNone);
    Actor* Find(uint64_t id) const;
    const std::map<uint64_t, std::unique_ptr<Actor>>& All() const { return actors; }

    // ---- moving
    // Along the ways, or as near as one gets. False when there is nowhere to go.
    bool WalkTo(Actor& actor, platform::Vector3 to, float speed, eActorState state = eActorState::eMove);
    // Straight on for some seconds, as far as nothing is in the way. `from` is where the player's client sees it.
    void Steer(Actor& actor, platform::Vector3 from, platform::Vector3 direction, float speed);
    void Stop(Actor& actor);
    void Halt(Actor& actor);  // the same in the midst of something else: its state stays
    // The nearest place where one can stand.
    platform::Vector3 OnGround(platform::Vector3 near) const;
    platform::Vector3 PlaceWithin(platform::Vector3 middle, float radius) const;
    uint32_t AreaAt(platform::Vector3 at) const;  // 0: none

    // ---- telling
    // To everybody who sees the actor, itself included.
    template <class Notice>
    void Tell(const Actor& about, const Notice& notice) const {
        for (const auto& [id, actor] : actors)
            if (actor->player && (actor.get() == &about || actor->sees.contains(about.Id())))
                actor->player->Send(notice);
    }
    void ChangeState(Actor& actor, eActorState state);
    projectvosk_messages::NotiChangeState StateOf(const Actor& actor) const;
    // All that this player can see now, at its arrival.
    void Show(Actor& viewer);

    void After(double seconds, std::function<void(Stage&)> call);
    void Step();
    static uint64_t Tick();  // microseconds

private:
    void Follow(Actor& actor, std::vector<platform::Vector3> way, float speed, bool isSteered, eActorState state);
    projectvosk_messages::NotiActorMove PieceOf(const Actor& actor, platform::Vector3 from, double began,
                                                bool isNew) const;
    void Advance(Actor& actor, double now);
    void Look(Actor& viewer);
    static projectvosk_messages::ActorBaseInfo Snapshot(Actor& actor);

    platform::Vector3 AtGround(platform::Vector3 place) const;

    const platform::StageGround ground;
    std::shared_ptr<platform::NavMesh> ways;
    std::map<uint64_t, std::unique_ptr<Actor>> actors;
    double looksAt = 0;
    struct Later {
        double at;
        std::function<void(Stage&)> call;
    };
    std::vector<Later> later;
};

// The stages of a server, each made when somebody first comes.
struct Stages {
    Stage& Get(uint32_t tid) { return *Share(tid); }
    std::shared_ptr<Stage> Share(uint32_t tid);
    std::map<uint32_t, std::shared_ptr<Stage>> stages;
};

// Who appears on a stage by itself. Each feature that brings some registers itself.
struct Inhabitants : Hook<Inhabitants, Stage&> {
    using Hook::Hook;
};

}  // namespace practice
