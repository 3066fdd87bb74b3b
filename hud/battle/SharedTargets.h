#pragma once
#include <cstdint>
#include <string>

// Whom the leaders of a party, of a guild's raid and of a team in a contest mean. At most one of each; actor ids, 0 for
// nobody.
namespace ShareTargetMgr {

uint64_t GetPartyTarget();  // in a raid, that of the player's own party
uint64_t GetRaidTarget();
uint64_t GetBattleTarget();

void ShowMarks();               // over those of them who are in sight
void Forget(uint64_t actorId);  // who dies is nobody's target any more

std::string NameOf(uint64_t actorId);  // empty for those who aren't here, or who can't be meant

}  // namespace ShareTargetMgr
