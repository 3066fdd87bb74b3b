#pragma once
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <vector>

#include "platform/math/Vector.h"
#include "practice/game/Player.h"
#include "protocol/enum.h"
#include "protocol/message_world.h"

namespace practice {

using projectvosk_enum::eActorState;
using projectvosk_enum::eActorType;
using razevazurov_urediv::VectorMsg;

class Stage;

// What an actor does to others, and has from them (Combat.h).
struct Fighting {
    struct Cast {
        uint32_t skill = 0;
        uint64_t target = 0;
        double strikes = 0, ends = 0;
        bool hasStruck = false;
    };
    uint64_t target = 0;  // whom it attacks
    double swingsAt = 0, looksAt = 0, stunnedUntil = 0, foughtAt = -100, recoversAt = 0;
    std::optional<Cast> cast;
    std::vector<Effect> effects;           // a player's are its character's: EffectsOf
    std::map<uint32_t, double> coolTimes;  // by group: when each is over
    std::map<uint64_t, double> ambushers;  // of a player: who struck first, and when the last blow fell between them

    // Of a monster.
    platform::Vector3 home;
    float sight = 0, chase = 0;  // metres; without sight it never begins
    bool isGoingHome = false;
};

constexpr int kOutOfFight = -1;

// Whoever stands on a stage. Players, neighbours, monsters and people are of one kind: the same functions move them.
struct Actor {
    uint64_t Id() const { return info.ActorOID; }
    bool Is(eActorType type) const { return info.ActorType & uint64_t(type); }
    bool IsMoving() const { return !way.empty(); }
    Character* ItsCharacter() const { return player ? player->account->Find(Id()) : nullptr; }
    bool IsDead() const { return state == eActorState::eDeath; }

    projectvosk_messages::ActorBaseInfo info;  // what clients are told when it comes into their sight
    platform::Vector3 position;                // now
    float yaw = 0;                             // degrees
    eActorState state = eActorState::eIdle;

    // On its way: the end of the straight piece that it walks now, and what follows.
    std::vector<platform::Vector3> way;
    platform::Vector3 pieceStart;
    double pieceBegan = 0;  // real seconds
    float speed = 0;
    bool isSteered = false;  // by the player's hand, piece after piece

    // What it does by itself, asked again whenever it stands and the time has come.
    std::function<void(Stage&, Actor&)> mind;
    double thinksAt = 0;
    uint64_t companion = 0;  // whom it goes with, and helps

    int side = 0;  // in a battle: whom it may attack stands on another one. Below 0 it is out of the fight for now.

    // ---- of a player
    Player* player = nullptr;  // leaves the stage before it ends
    std::set<uint64_t> sees;

    Fighting fighting;
    // What takes its place, so many seconds after its death.
    std::function<void(Stage&)> follower;
    float followsAfter = 0;
};

VectorMsg ToMessage(platform::Vector3 vector);
platform::Vector3 ToVector(const VectorMsg& message);

}  // namespace practice
