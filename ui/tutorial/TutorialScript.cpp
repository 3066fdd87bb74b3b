/*
 * Finds tutorial scripts by group and answers what a run needs to know about its current step.
 * Scripts link themselves into one list as they are constructed, and Find walks it. A run holds
 * the group's table rows and its step number, from which Step and Text derive the rest; the
 * remaining methods read item and person ids out of the rows and store them in the run for later
 * steps.
 */
#include "ui/tutorial/TutorialScript.h"

#include "client/model/character/CharInfo.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/Quest_TutorialTable.h"

TutorialScript::TutorialScript(uint32_t group, size_t rows, std::span<const TutorialStep> steps,
                               bool (*mayStart)(TutorialRun&))
    : group(group), rows(rows), steps(steps), mayStart(mayStart), next(all) {
    // The list keeps this address, so a script must neither move nor die while Find may be called.
    // The newest stands first and would win over an older one of the same group.
    all = this;
}
const TutorialScript* TutorialScript::Find(uint32_t group) {
    const TutorialScript* found = all;
    while (found && found->group != group) found = found->next;
    return found;
}

TutorialRun::TutorialRun(const TutorialScript& script)
    : script(script), rows(GameCoreGroupLowData::GetQuest_TutorialTable(script.group)) {}

const TutorialStep* TutorialRun::Step() const {
    // Steps count from 1. At 0, before the first, and past the last there is none, and the latter
    // is how the manager notices the end.
    return stepNumber >= 1 && size_t(stepNumber) <= script.steps.size() ? &script.steps[size_t(stepNumber) - 1]
                                                                        : nullptr;
}

const Quest_TutorialTable* TutorialRun::Text() const {
    const TutorialStep* step = Step();
    if (!step || step->row < 0) return nullptr;
    // One row may be unused, and texts from there on move down by one: with unusedText at 3, row 2
    // stays 2 and row 3 becomes 4. A negative value turns this off.
    const int row = step->row + (unusedText >= 0 && step->row >= unusedText);
    return size_t(row) < rows.size() ? rows[size_t(row)] : nullptr;
}

const Quest_TutorialTable* TutorialRun::Row(uint32_t tid, uint32_t actionType) const {
    for (const Quest_TutorialTable* row : rows)
        if (row->TID == tid && row->ActionType == actionType) return row;
    return nullptr;
}

uint32_t TutorialRun::GetItemTidByClassType(const Quest_TutorialTable* row) {
    const uint32_t mine = NetData::GetMyClassType();
    // The two lists belong together by position. A class of 0 has to be refused, because it would
    // match the first mask whatever that is.
    if (!row || !mine || row->FunctionValue1.size() != row->FunctionValue2.size()) return 0;
    for (size_t i = 0; i < row->FunctionValue1.size(); ++i)
        if ((row->FunctionValue1[i] & mine) == mine) return row->FunctionValue2[i];
    return 0;
}
bool TutorialRun::TakeItem(uint32_t tid, uint32_t actionType) {
    // Stored even when nothing fits, so a failed call leaves 0 and not the item from before.
    item = GetItemTidByClassType(Row(tid, actionType));
    return item;
}
bool TutorialRun::TakeSecond(uint32_t tid, uint32_t actionType) {
    second = GetItemTidByClassType(Row(tid, actionType));
    return second;
}

void TutorialRun::SetSelectPossibleNPCTid() {
    constexpr uint32_t kPerson = 3, kGoods = 491;  // action types
    // Goes through all rows without stopping, so the last one that fits wins. A row that names no
    // person leaves the earlier one in place.
    for (const Quest_TutorialTable* row : rows) {
        if (row->ActionType == kPerson && row->FunctionValue1.Get(0)) NpcSelectTid = row->FunctionValue1[0];
        if (row->ActionType != kGoods) continue;
        for (size_t i = 0; i < row->FunctionValue1.size() && i < row->FunctionValue2.size(); ++i)
            if (row->FunctionValue1[i] & NetData::GetMyClassType()) NpcShopItemTid = row->FunctionValue2[i];
    }
}
