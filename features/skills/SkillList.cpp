/*
 * Works out the rows of the skill window from the game's tables and from what the player has now;
 * it keeps nothing between calls. For a class tab, InTab filters the candidates, then Of drops
 * what doesn't hold or isn't to be told, and puts the owned level in place of the first. Soul tabs
 * skip all that and take the lent skills as they are. IdsOf uses the same sources but leaves out
 * weapon, conditions and ownership, so it can name skills that Of doesn't list.
 */
#include "features/skills/SkillList.h"

#include <algorithm>
#include <tuple>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Skills.h"
#include "client/model/presets/Presets.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "rules/skills/SkillChecks.h"

using namespace GameCoreGroupLowData;

namespace SkillList {

namespace {

constexpr uint32_t kBaseTab = 1;

std::vector<const Skill_InfoTable*> Candidates() {
    constexpr uint32_t kOfPlayers = 1;
    std::vector<const Skill_InfoTable*> rows;
    // Rows of view 2 are kept here; Of drops them if the player doesn't own the skill.
    for (const uint32_t view : {1u, 2u})
        for (const Skill_InfoTable* row : GetSkillInfoBySkillListView(view))
            if (row->SkillKind == kOfPlayers) rows.push_back(row);
    return rows;
}

// The base class lists what suits the weapon in hand; with one that the class can't fight with, everything.
std::vector<const Skill_InfoTable*> InTab(const Group& group, uint32_t tab, bool byWeapon) {
    // Class types are bits. Without the weapon, a base of 1 with second classes 32 and 64 gives
    // 97, so whatever suits one of the three passes.
    const uint32_t classes = byWeapon ? tab : tab | group.second[0] | group.second[1];
    std::vector<const Skill_InfoTable*> rows = Candidates();
    std::erase_if(rows, [&](const Skill_InfoTable* row) {
        // A second class compares for equality, not by bits: a row for 97 isn't listed under 32.
        if (tab != group.base) return row->SkillListTab == kBaseTab || row->UseConditionClass != tab;
        if (row->SkillListTab != kBaseTab || !(row->UseConditionClass & classes)) return true;
        // A row whose kinds include ItemKind_None needs no weapon and stays with any.
        return byWeapon && !row->NeedEquipItemKind.Contains(projectvosk_enum::eItemKind::ItemKind_None) &&
               !SkillLogic::SuitsWeapon(*row);
    });
    return rows;
}

// A first entry of 0 counts as no condition.
bool HasCondition(const Skill_InfoTable& row) { return !row.ActivityCondition.empty() && row.ActivityCondition[0]; }

SkillSlotData MakeSlot(const Skill_InfoTable& row) {
    SkillSlotData slot{.row = &row, .level = row.SkillLevel};
    if (const SkillTimerData* timer = SkillTimerDataSet::GetTimerData(row.SkillID)) slot.timer = *timer;
    // Set after the copy, so that a slot without a stored timer has its id too.
    slot.timer.skillID = row.SkillID;
    return slot;
}

// The row of the level that the player has, of the same kind as the one that stands for the skill.
const Skill_InfoTable* OwnedRow(const std::vector<const Skill_InfoTable*>& rows, const Skill_InfoTable& first,
                                uint32_t level) {
    const auto found = std::ranges::find_if(rows, [&](const Skill_InfoTable* row) {
        return row->SkillID == first.SkillID && row->SkillLevel == level &&
               row->UseConditionClass == first.UseConditionClass &&
               (!HasCondition(first) || std::ranges::equal(row->ActivityCondition, first.ActivityCondition));
    });
    // If the owned level isn't among the rows, the first one stands in, so there is always a row
    // to show.
    return found == rows.end() ? &first : *found;
}

void Sort(std::vector<SkillSlotData>& skills) {
    std::ranges::stable_sort(skills, {}, [](const SkillSlotData& slot) {
        // False sorts before true, so the negation puts owned skills first.
        return std::tuple(!slot.skillOpen, slot.row->SkillListSort, slot.row->SkillID);
    });
}

}  // namespace

Group Group::Of(uint32_t classTid) {
    Group group{.classTid = classTid};
    const CharacterTable* own = GetCharacterByTid(classTid);
    // For an unknown class, own stays 0, by which callers can tell.
    if (!own) return group;
    group.own = own->ClassType;
    int second = 0;
    // Takes the first row of grade 1 as base and the first two of grade 2; further ones are passed
    // over, as second has room for two.
    for (const CharacterTable* row : GetCharacterByClassGroup(own->ClassGroup))
        if (row->ClassGrade == 1 && !group.base)
            group.base = row->ClassType;
        else if (row->ClassGrade == 2 && second < 2)
            group.second[second++] = row->ClassType;
    return group;
}

// Anything but kPolymorphSouls is answered with the pet's skills, so callers first check that it
// is a soul tab.
std::vector<uint32_t> SoulSkills(uint32_t tab) {
    return tab == kPolymorphSouls ? SkillLogic::GetPolymorphEquipSoulSkillList()
                                  : SkillLogic::GetPetEquipSoulSkillList();
}

std::vector<uint64_t> IdsOf(const Group& group, uint32_t tab) {
    std::vector<uint64_t> ids;
    if (tab == kPolymorphSouls || tab == kPetSouls) {
        for (const uint32_t tid : SoulSkills(tab))
            if (const Skill_InfoTable* row = GetSkillInfoByTid(tid)) ids.push_back(row->SkillID);
    } else {
        // Goes through the rows of all levels, so an id can occur more than once.
        for (const Skill_InfoTable* row : InTab(group, tab, false)) ids.push_back(row->SkillID);
    }
    return ids;
}

Rows Of(const Group& group, uint32_t tab, bool isPreview) {
    Rows rows;
    if (tab == kPolymorphSouls || tab == kPetSouls) {
        for (const uint32_t tid : SoulSkills(tab))
            if (const Skill_InfoTable* row = GetSkillInfoByTid(tid)) {
                rows.skills.push_back(MakeSlot(*row));
                rows.skills.back().skillOpen = true;
            }
        Sort(rows.skills);
        return rows;
    }
    constexpr uint32_t kOnlyIfOwned = 2;
    const auto listed = InTab(group, tab, NetData::IsClassMatchWeaponKind());
    for (const Skill_InfoTable* row : listed) {
        // The first level stands for the skill. Higher ones stay in listed, because OwnedRow looks
        // for them there.
        if (row->SkillLevel > 1) continue;
        if (HasCondition(*row) &&
            !SkillLogic::CheckActiveConditionByActiveConditionTid(row->ActivityCondition[0], &rows.watched))
            continue;
        if (row->SkillListTab == kBaseTab && !(row->UseConditionClass & NetData::GetMyClassType())) continue;
        // Several rows can share a SkillID under different conditions; the first that holds wins.
        if (std::ranges::any_of(rows.skills, [&](const auto& slot) { return slot.row->SkillID == row->SkillID; })) continue;
        const auto* owned = NetData::GetSkillInfo(row->SkillID);
        if (row->SkillListView == kOnlyIfOwned && !owned) continue;

        SkillSlotData slot = MakeSlot(*row);
        slot.skillAllOpen = isPreview;
        // In a preview nothing counts as owned, so all skills show their first level.
        slot.skillOpen = owned && !isPreview;
        slot.level = slot.skillOpen ? uint32_t(owned->SkillLevel) : 1;
        if (slot.skillOpen) slot.row = OwnedRow(listed, *row, slot.level);
        if (!SkillTimerDataSet::GetTimerData(row->SkillID)) {
            // CoolTime is in milliseconds: 95000 gives 1 minute and 35 seconds.
            slot.timer.timerMinute = int32_t(row->CoolTime / 60000);
            slot.timer.timerSecond = int32_t(row->CoolTime / 1000 % 60);
        }
        rows.skills.push_back(std::move(slot));
    }
    Sort(rows.skills);
    return rows;
}

}  // namespace SkillList
