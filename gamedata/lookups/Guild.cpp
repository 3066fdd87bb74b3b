/*
 * Answers questions about guild levels, skills, point buffs, authority, marks, donations and
 * attendance. Most functions pass a key straight to a table, while the level, skill step and buff
 * functions scan rows to find a limit or the entry that has been reached. Two static indexes serve
 * the skill board, grouped by tier, and the buffs, sorted by points.
 */
#include "gamedata/lookups/Guild.h"

#include "gamedata/rows/Guild_AttendanceTable.h"
#include "gamedata/rows/Guild_DonationTable.h"
#include "gamedata/rows/Guild_LvTable.h"
#include "gamedata/rows/Guild_MarkTable.h"
#include "gamedata/rows/Guild_MemberAuthorityTable.h"
#include "gamedata/rows/Guild_PointBuffTable.h"
#include "gamedata/rows/Guild_SkillInfoTable.h"
#include "gamedata/rows/Guild_SkillTable.h"
#include "gamedata/table/Table.h"
#include "platform/base/Log.h"

using namespace gamedata;

// The tier is the first number of UISlotPosition. The key reads element 0, so it depends on the
// filter dropping rows where the list is empty; such rows are logged and belong to no tier.
static const Index<Guild_SkillInfoTable, [](const Guild_SkillInfoTable& row) { return row.UISlotPosition[0]; }> byTier{
    [](auto& row) {
        if (row.UISlotPosition.empty())
            platform::Log::Warning("GameData", "Guild_SkillInfo, row {}: UISlotPosition is empty", row.TID);
        return !row.UISlotPosition.empty();
    }};

// Descending, so that the first row within a guild's points is the highest buff reached.
static const Index<Guild_PointBuffTable> dearestFirst{[](auto&) { return true; },
                                                      [](auto& a, auto& b) { return a.GuildPoint > b.GuildPoint; }};

namespace GameCoreGroupLowData {

const Guild_LvTable* GetGuildLvInfoByGuildLv(uint32_t lv) { return First<&Guild_LvTable::GuildLv>(lv); }
Rows<Guild_LvTable> GetGuildLvTableDataList() { return All<Guild_LvTable>(); }
uint32_t GetGuildMaxLv() {
    uint32_t level = 0;
    for (auto row : All<Guild_LvTable>()) level = std::max<uint32_t>(level, row->GuildLv);
    return level;
}
// Takes the first row whose total is not below exp and returns the level before it, so the table
// must list its totals in ascending order. With totals 0, 100 and 300 for levels 1 to 3, exp 100
// still gives 1 and 101 gives 2. Beyond the last total it is the highest level, and an empty table
// gives 0.
uint32_t GetGuildLvByGuildTotalExp(uint64_t exp) {
    for (auto row : All<Guild_LvTable>())
        if (row->GuildTotalExp >= exp) return std::max(1, row->GuildLv - 1);
    return GetGuildMaxLv();
}

// GuildSkill is a column of its own, not the TID.
const Guild_SkillTable* GetGuildSkillByGuildSkill(uint32_t guildSkill) {
    return First<&Guild_SkillTable::GuildSkill>(guildSkill);
}
const Guild_SkillTable* GetGuildSkillByGroupAndStep(uint32_t group, uint32_t step) {
    return First<&Guild_SkillTable::Group, &Guild_SkillTable::Step>(group, step);
}
Rows<Guild_SkillTable> GetGuildSkillsByGroup(uint32_t group) { return Group<&Guild_SkillTable::Group>(group); }
Rows<Guild_SkillTable> GetGuildSkillAll() { return All<Guild_SkillTable>(); }
// Picks the lowest Step of each group, wherever that row stands in the table.
std::vector<const Guild_SkillTable*> GetGuildSkillDefaultDataAll() {
    std::vector<const Guild_SkillTable*> firstSteps;
    for (uint32_t group : Values<&Guild_SkillTable::Group>()) {
        auto steps = GetGuildSkillsByGroup(group);
        // The group value comes from the table itself, so there is at least one row and first is
        // not null.
        auto first = steps.First();
        // The strict comparison keeps the earlier row when two have the same Step.
        for (auto row : steps)
            if (row->Step < first->Step) first = row;
        firstSteps.push_back(first);
    }
    return firstSteps;
}
// Gives 0 for a group without rows.
uint32_t GetGuildSkillMaxStepByGroup(uint32_t group) {
    uint32_t step = 0;
    for (auto row : GetGuildSkillsByGroup(group)) step = std::max<uint32_t>(step, row->Step);
    return step;
}
// The tiers come in the order of the index's groups, not sorted by number. A group has at least
// one row, so First can be read directly.
std::vector<uint8_t> GetGuildSkillTierList() {
    std::vector<uint8_t> tiers;
    for (uint32_t i = 0; i < byTier.GroupCount(); ++i) tiers.push_back(byTier.GroupAt(i).First()->UISlotPosition[0]);
    return tiers;
}
Rows<Guild_SkillInfoTable> GetGuildSkillInfosByTier(uint32_t tier) { return byTier(tier); }
Rows<Guild_SkillInfoTable> GetGuildSkillInfosByPoint(uint32_t point) {
    return Group<&Guild_SkillInfoTable::OpenSkillGuildPoint>(point);
}
const Guild_SkillInfoTable* GetGuildSkillInfoByGuildSkillGroup(uint32_t group) {
    return First<&Guild_SkillInfoTable::GuildSkillGoup>(group);
}

Rows<Guild_PointBuffTable> GetGuildPointBuffDataListAll() { return All<Guild_PointBuffTable>(); }
// With buffs at 1000 and 5000 points, 4999 gives the first and 999 gives null.
const Guild_PointBuffTable* GetGuildPointBuffDataByGuildPoint(uint32_t guildPoint) {
    for (auto row : dearestFirst())
        if (row->GuildPoint <= guildPoint) return row;
    return nullptr;
}
const Guild_MemberAuthorityTable* GetGuildAuthorityInfoByAuthorityType(Number type) {
    return First<&Guild_MemberAuthorityTable::GuildAuthorityType>(type);
}
const Guild_MarkTable* GetGuildMarkInfoByTid(uint32_t tid) { return Find<Guild_MarkTable>(tid); }
Rows<Guild_MarkTable> GetGuildMarkInfoDatasAll() { return All<Guild_MarkTable>(); }
const Guild_DonationTable* GetGuildDonationDataByDonationType(Number type) {
    return First<&Guild_DonationTable::DonationType>(type);
}
Rows<Guild_DonationTable> GetGuildDonationDataAll() { return All<Guild_DonationTable>(); }
Rows<Guild_AttendanceTable> GetGuildAttendanceDataList() { return All<Guild_AttendanceTable>(); }

}  // namespace GameCoreGroupLowData
