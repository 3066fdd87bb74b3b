#pragma once
#include "protocol/message_world.h"

// How the player stands to somebody in the world. Plates, targets and lists ask.
struct Relation {
    bool isGuild = false;  // both are in one
    bool isUnion = false;  // their guilds belong to one
    bool isAlert = false;  // the player's guild keeps an eye on theirs
    bool isParty = false;
};
Relation RelationTo(const projectvosk_messages::ActorBaseInfo& other);
