#pragma once
#include <cstdint>

#include "client/model/collections/Relics.h"

struct HallOfGod_InfoTable;
struct HallOfGod_RelicTable;
struct Skill_InfoTable;

// What holds for the player's relics. The level of prayer is how many there are.
namespace Relics {

int Places();  // for relics, altogether
const HallOfGod_InfoTable* Level();
bool CanPray();  // there is a place and what it takes
bool CanReset();
bool HasUnlocked();  // which a reset takes
uint32_t LockCount();
uint32_t MostLocks();                                               // at the player's level
const Skill_InfoTable* SkillOf(const HallOfGod_RelicTable& relic);  // of one that is a skill, not stats
uint64_t PowerOf(uint32_t relic);
RecordList<NetData::PrayRelicData> InOrder();  // as they came

}  // namespace Relics
