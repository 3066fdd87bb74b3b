/*
 * Keeps what the character's quest lines hunt now, by monster or by grade, and tells which quest
 * type wants a given monster. AddInfo replaces, inserts or drops a line's entry as its objective
 * changes, and keeps the list sorted by importance, so that Find can return the first match. The
 * level is compared at each question and not on entry, so a hunt above the character's level waits
 * in the list and counts once that level is reached.
 */
#include "rules/quest/QuestMonsters.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "gamedata/Types.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "gamedata/rows/Quest_ObjectiveTable.h"
#include "protocol/enum.h"

using enum projectvosk_enum::eQuestObjectiveType;

static uint32_t OrderOf(uint8_t questType) {
    return eQuestType(questType) == eQuestType::ClassChange ? 0 : eQuestType(questType) == eQuestType::Main ? 1 : 999;
}

void Record_QuestMonsterInfo::AddInfo(const Quest_InfoTable& quest, const Quest_ObjectiveTable* objective) {
    // A null objective is taken as a level objective, which isn't a hunt, so the line leaves the
    // list before the pointer is read.
    const auto type =
        objective ? projectvosk_enum::eQuestObjectiveType(objective->ObjectiveType) : QuestObjectiveType_Level;
    const bool isByGrade = type == QuestObjectiveType_MonsterKillGrade || type == QuestObjectiveType_QuestItemGetGrade;
    if (!isByGrade && type != QuestObjectiveType_MonsterKill && type != QuestObjectiveType_QuestItemGet)
        return Remove(quest);
    Hunt hunt{OrderOf(quest.QuestType),
              quest.Group,
              quest.QuestType,
              quest.OpenLv,
              isByGrade,
              {objective->Value1.begin(), objective->Value1.end()}};
    const auto held = std::ranges::find_if(
        hunts, [&](const Hunt& each) { return each.group == hunt.group && each.questType == hunt.questType; });
    if (held != hunts.end()) return void(*held = std::move(hunt));  // a line keeps its place
    // Equal orders keep their order of arrival: among orders 0, 1, 999, 999 a new 999 goes to the
    // end and a new 1 to index 2.
    hunts.insert(std::ranges::upper_bound(hunts, hunt.order, {}, &Hunt::order), std::move(hunt));
}
void Record_QuestMonsterInfo::Remove(const Quest_InfoTable& quest) {
    std::erase_if(hunts,
                  [&](const Hunt& hunt) { return hunt.group == quest.Group && hunt.questType == quest.QuestType; });
}

bool Record_QuestMonsterInfo::isEmpty() const {
    const uint32_t level = NetData::GetCharInfoCurrentLevel();
    return std::ranges::none_of(hunts,
                                [=](const Hunt& hunt) { return hunt.openLevel <= level && !hunt.wanted.empty(); });
}

uint32_t Record_QuestMonsterInfo::Find(bool byGrade, uint32_t value) const {
    if (hunts.empty()) return 0;
    const uint32_t level = NetData::GetCharInfoCurrentLevel();
    for (const Hunt& hunt : hunts) {
        if (hunt.isByGrade != byGrade || hunt.openLevel > level) continue;
        // Grade 0 stands for any.
        for (uint32_t wanted : hunt.wanted)
            if (wanted == value || (byGrade && !wanted)) return hunt.questType;
    }
    return 0;
}
uint32_t Record_QuestMonsterInfo::GetQuestType_InMonsterTid(uint32_t tid) const { return Find(false, tid); }
uint32_t Record_QuestMonsterInfo::GetQuestType_InMonsterGrade(eMonsterGrade grade) const {
    return Find(true, uint32_t(grade));
}
