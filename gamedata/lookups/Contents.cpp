/*
 * Decides which menus, contents and equipment slots the character may use, by holding conditions
 * from the tables against the player's current state. The state comes from the functions in ports
 * and is asked for again on each check. The open test and the button's state share one condition
 * check, IsFulfilled, but only the open test can make it show a message. Rows come from table
 * look-ups and from three indexes that live as long as the program.
 */
#include "gamedata/lookups/Contents.h"

#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/rows/Character_EquipItemSlotTable.h"
#include "gamedata/rows/ContentsMenuOpenTable.h"
#include "gamedata/rows/ContentsTipAlertTable.h"
#include "gamedata/rows/ContetnsOpenRewardTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;

static const Index<Character_EquipItemSlotTable, &Character_EquipItemSlotTable::EquipSlotType> slots{Unique()};
static const Index<ContentsTipAlertTable, &ContentsTipAlertTable::TipType> tips{Unique()};
// Takes in all rows and orders them by SortNum, so GetContentsOpenRewardSortNumList has nothing
// left to sort.
static const Index<ContetnsOpenRewardTable> sorted{[](auto&) { return true; },
                                                   [](auto& a, auto& b) { return a.SortNum < b.SortNum; }};

// Whether the player fulfils a row's condition; says what is missing when asked to.
static bool IsFulfilled(const ContentsMenuOpenTable& row, bool showMessage) {
    using namespace GameCoreGroupLowData;
    // Messages go through here so that a check made with showMessage false, as for a button's
    // state, stays silent.
    const auto toast = [&](bool isError, std::string_view text) {
        if (showMessage) ports::ShowToastMessage(isError, text);
    };
    switch (row.OpenCoditionType) {
        case eOpenConditionType::CharacterLv:
            if (ports::CharacterLevel() >= row.OpenCoditionValue) return true;
            // A level that is too low is passed on as a plain notice, unlike the guild and combat
            // power messages, which are flagged as errors.
            toast(false,
                  GetLocaleFormatByTid("CommonSMG_0053", GetLocaleByTid(row.ContentsLocale), row.OpenCoditionValue));
            return false;
        case eOpenConditionType::GuildLv:
            // Membership is tested before the level, so a player without a guild is told so and
            // not that the guild's level is too low.
            if (!ports::IsInGuild()) {
                toast(true, GetLocaleByTid("CommonUI_0860"));
                return false;
            }
            if (ports::GuildLevel() >= row.OpenCoditionValue) return true;
            toast(true, GetLocaleByTid("CommonUI_0861"));
            return false;
        case eOpenConditionType::CombatPower:
            if (ports::TotalCombatPower() >= int64_t(row.OpenCoditionValue)) return true;
            toast(true, GetLocaleByTid("CommonUI_0862"));
            return false;
        case eOpenConditionType::QuestComplete:
            // The two quest conditions never show a message, even when showMessage is set.
            return ports::IsQuestComplete(row.OpenCoditionValue);
        case eOpenConditionType::QuestAccept:
            return ports::IsQuestAccepted(row.OpenCoditionValue);
        case eOpenConditionType::None:
            break;
    }
    // Reached by None and by values that have no case above: without a known condition the
    // contents are open.
    return true;
}

namespace GameCoreGroupLowData {

bool GetContentsIsOpenByContentsType(Number contentsType, bool showMessage) {
    auto row = GetContentsOpenInfoByContentsType(contentsType);
    // Type 0 counts as open even if a row for it exists.
    if (!contentsType || !row) return true;
    // A hidden menu is closed whatever its condition says. The condition isn't looked at then, so
    // no message appears.
    return row->ContentsMenuHide != 1 && IsFulfilled(*row, showMessage);
}
eContentsOpenState GetContentsStateByContentsType(Number contentsType) {
    auto row = GetContentsOpenInfoByContentsType(contentsType);
    if (!contentsType || !row) return eContentsOpenState::Open;
    // Hiding comes before the condition, so a hidden menu stays hidden even for a player who
    // fulfils it.
    if (row->ContentsMenuHide == 1) return eContentsOpenState::Hide;
    if (IsFulfilled(*row, false)) return eContentsOpenState::Open;
    // Only an unfulfilled condition gets here. ContentsMenuPreInfo then picks the look: 1 dims the
    // button, 2 hides it and other values show it as open, although
    // GetContentsIsOpenByContentsType answers false.
    return row->ContentsMenuPreInfo == 1   ? eContentsOpenState::Dim
           : row->ContentsMenuPreInfo == 2 ? eContentsOpenState::Hide
                                           : eContentsOpenState::Open;
}
uint32_t GetContentsOpenLvByContentsType(Number contentsType) {
    return GetContentsOpenValue(contentsType, eOpenConditionType::CharacterLv);
}
uint32_t GetContentsOpenValue(Number contentsType, eOpenConditionType openConditionType) {
    auto row = GetContentsOpenInfoByContentsType(contentsType);
    // 0 can mean no row, a condition of another kind or a condition value that is itself 0.
    return row && row->OpenCoditionType == openConditionType ? row->OpenCoditionValue : 0;
}
const ContentsMenuOpenTable* GetContentsMenuOpenInfoByTid(uint32_t tid) { return Find<ContentsMenuOpenTable>(tid); }
const ContentsMenuOpenTable* GetContentsOpenInfoByContentsType(Number contentsType) {
    return First<&ContentsMenuOpenTable::ContentsType>(contentsType);
}
std::vector<eContentsType> GetContentsOpenTypeListByOpenConditionTypeNValue(eOpenConditionType openConditionType,
                                                                            uint32_t value) {
    std::vector<eContentsType> types;
    // Distinct keeps a contents type from being listed twice when several of its rows have this
    // condition and value.
    for (uint32_t type : Distinct<&ContentsMenuOpenTable::ContentsType>(
             Group<&ContentsMenuOpenTable::OpenCoditionType, &ContentsMenuOpenTable::OpenCoditionValue>(
                 openConditionType, value)))
        types.push_back(eContentsType(type));
    return types;
}
const ContetnsOpenRewardTable* GetContentsOpenRewardInfo(uint32_t tid) { return Find<ContetnsOpenRewardTable>(tid); }
Rows<ContetnsOpenRewardTable> GetContentsOpenRewardSortNumList() { return sorted(); }
const ContentsTipAlertTable* GetContentsTipAlertDataByTipType(Number contentsTipType) {
    return tips.First(contentsTipType);
}

Rows<Character_EquipItemSlotTable> GetCharacterEquipItemSlotDataList() { return All<Character_EquipItemSlotTable>(); }
const Character_EquipItemSlotTable* GetCharacterEquipItemSlotData(Number slotType) { return slots.First(slotType); }
uint32_t GetCharacterEquipItemSlotLvLimit(Number slotType) {
    // Without a row this is the default of EquipSlotState, UINT32_MAX, a level that no comparison
    // with a real one will reach.
    return GetEquipSlotStateBySlotType(slotType).OpenCoditionValue;
}
EquipSlotState GetEquipSlotStateBySlotType(Number slotType) {
    auto row = GetCharacterEquipItemSlotData(slotType);
    if (!row) return {};
    // The values fill EquipSlotState by position, so they must keep the order of its fields.
    return {row->EquipSlotOpen, row->EquipSlotPreInfo, row->OpenCoditionValue};
}
bool CheckEquipItemSlotState(Number slotType) {
    auto row = GetCharacterEquipItemSlotData(slotType);
    // A slot without a row is usable here, though GetEquipSlotStateBySlotType reports it as not
    // open. With a row, both the open flag and the level count.
    return !row || (row->EquipSlotOpen && ports::CharacterLevel() >= row->OpenCoditionValue);
}

}  // namespace GameCoreGroupLowData
