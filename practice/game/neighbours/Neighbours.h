#pragma once
#include <span>
#include <string_view>

#include "practice/game/world/Stage.h"

// Two dozen invented players, so that nobody plays alone. They are friends, foes, guilds and rivals for whoever needs
// some, and the same ones each time the server starts. The first six live where beginners start.
namespace practice {

struct NeighbourGuild {
    uint32_t id;
    const char* name;
    uint32_t mark, background;  // of its emblem
};

struct Neighbour {
    uint64_t id;  // as a character, and on any stage
    const char* name;
    uint32_t character, level;  // the row of its class and sex
    uint32_t power;
    const NeighbourGuild* guild = nullptr;
    bool isSignedIn = true;
    uint32_t pet = 0;
};

std::span<const Neighbour> AllNeighbours();
const Neighbour* FindNeighbour(uint64_t id);            // also one who has left the world for long
const Neighbour* FindNeighbour(std::string_view name);  // in capitals or not

// Some come and go. The list tells how they begin; whoever can be seen is there.
bool IsSignedIn(PracticeServer& server, const Neighbour& neighbour);
void SetSignedIn(PracticeServer& server, const Neighbour& neighbour, bool to);

// They are at home on whichever server somebody plays.
uint32_t HomeServer(PracticeServer& server);

// Puts it on a stage, near a place, alive and well, even if it stood there already. It lives there by itself: walks,
// hunts, strikes back, and comes again after a death.
Actor& Bring(Stage& stage, const Neighbour& neighbour, platform::Vector3 near, float within = 3);
// What everybody who sees it hears.
void Say(const Stage& stage, const Actor& speaker, std::string_view words);

// Everybody hears of it when it is rare, and those around see his joy. Who wants that stays unnamed.
void TellOfFind(Player& finder, uint32_t monsterTid, uint32_t itemTid, uint64_t count);

// Whether somebody's options let others invite him: into a party, among his friends, or into a guild. `guild` is the
// inviter's, 0 without one.
enum class Invitation : uint8_t { Party, Friend, Guild };
bool LetsInvite(const Character& invited, Invitation into, uint64_t inviter, uint64_t guild);

}  // namespace practice
