#pragma once
#include "practice/game/world/Stage.h"

// Players' ways into the world, through it and out of it.
namespace practice {

// The player's actor, from the moment at which its client has loaded the stage.
Actor* ActorOf(Player& player);
Stage* StageOf(Player& player);

// Moves a player elsewhere, for whatever reason: a scroll, a saved place, a death. The client hears of it behind the
// answer that is being made, loads the stage, and then sees who is there. A refusal when there is no such stage.
void Travel(Player& player, uint32_t stageTid, platform::Vector3 to);
// To a row of Teleport_Point, somewhere within its radius.
void TravelToPoint(Player& player, uint32_t pointTid);

// Away from where it is, to where it belongs now: the instance that it is a member of, or the place in its record.
void EnterAnew(Player& player);

// What others see of the player has changed: its weapon, its shape, its pet, its level.
void RefreshLook(Player& player);
// The character leaves the world. Its place and health are kept.
void LeaveStage(Player& player);

}  // namespace practice
