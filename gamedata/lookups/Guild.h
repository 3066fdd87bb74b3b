/*
 * Declares the guild lookups over the level, skill, buff, authority, mark, donation and attendance
 * tables. Functions that return a pointer yield a single row and null when none matches, while
 * those that return Rows yield a range.
 */
#pragma once
#include <vector>

#include "gamedata/lookups/Lookup.h"

// Forward declarations are enough to pass rows around; reading a column needs the header of that
// row.
struct Guild_AttendanceTable;
struct Guild_DonationTable;
struct Guild_LvTable;
struct Guild_MarkTable;
struct Guild_MemberAuthorityTable;
struct Guild_PointBuffTable;
struct Guild_SkillInfoTable;
struct Guild_SkillTable;

namespace GameCoreGroupLowData {

const Guild_LvTable* GetGuildLvInfoByGuildLv(uint32_t lv);
Rows<Guild_LvTable> GetGuildLvTableDataList();
uint32_t GetGuildMaxLv();
// Exp equal to a level's GuildTotalExp still counts as the level before; one point more is needed.
uint32_t GetGuildLvByGuildTotalExp(uint64_t exp);

const Guild_SkillTable* GetGuildSkillByGuildSkill(uint32_t guildSkill);
const Guild_SkillTable* GetGuildSkillByGroupAndStep(uint32_t group, uint32_t step);
Rows<Guild_SkillTable> GetGuildSkillsByGroup(uint32_t group);
Rows<Guild_SkillTable> GetGuildSkillAll();
// The first step of every skill.
std::vector<const Guild_SkillTable*> GetGuildSkillDefaultDataAll();
uint32_t GetGuildSkillMaxStepByGroup(uint32_t group);
// The skill board: its rows by tier.
std::vector<uint8_t> GetGuildSkillTierList();
// A skill whose UISlotPosition is empty is found under no tier.
Rows<Guild_SkillInfoTable> GetGuildSkillInfosByTier(uint32_t tier);
Rows<Guild_SkillInfoTable> GetGuildSkillInfosByPoint(uint32_t point);
const Guild_SkillInfoTable* GetGuildSkillInfoByGuildSkillGroup(uint32_t group);

// In contrast to the lookup by points below, this list is not sorted by GuildPoint.
Rows<Guild_PointBuffTable> GetGuildPointBuffDataListAll();
// The buff that so many points have reached.
const Guild_PointBuffTable* GetGuildPointBuffDataByGuildPoint(uint32_t guildPoint);
const Guild_MemberAuthorityTable* GetGuildAuthorityInfoByAuthorityType(gamedata::Number type);
const Guild_MarkTable* GetGuildMarkInfoByTid(uint32_t tid);
Rows<Guild_MarkTable> GetGuildMarkInfoDatasAll();
const Guild_DonationTable* GetGuildDonationDataByDonationType(gamedata::Number type);
Rows<Guild_DonationTable> GetGuildDonationDataAll();
Rows<Guild_AttendanceTable> GetGuildAttendanceDataList();

}  // namespace GameCoreGroupLowData
