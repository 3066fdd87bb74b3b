#pragma once
#include <vector>

#include "gamedata/Types.h"
#include "gamedata/lookups/Lookup.h"

struct Character_EquipItemSlotTable;
struct ContentsMenuOpenTable;
struct ContentsTipAlertTable;
struct ContetnsOpenRewardTable;

struct EquipSlotState {
    uint8_t EquipSlotOpen = 0;
    uint8_t EquipSlotPreInfo = 2;
    uint32_t OpenCoditionValue = UINT32_MAX;
};

namespace GameCoreGroupLowData {

// Which menus and contents the character may use. What has no row is open.
bool GetContentsIsOpenByContentsType(gamedata::Number contentsType, bool showMessage = false);
// How its button looks.
eContentsOpenState GetContentsStateByContentsType(gamedata::Number contentsType);
uint32_t GetContentsOpenLvByContentsType(gamedata::Number contentsType);
// What the condition asks for; 0 when it is of another kind.
uint32_t GetContentsOpenValue(gamedata::Number contentsType, eOpenConditionType openConditionType);
const ContentsMenuOpenTable* GetContentsMenuOpenInfoByTid(uint32_t tid);
const ContentsMenuOpenTable* GetContentsOpenInfoByContentsType(gamedata::Number contentsType);
std::vector<eContentsType> GetContentsOpenTypeListByOpenConditionTypeNValue(eOpenConditionType openConditionType,
                                                                            uint32_t value);
const ContetnsOpenRewardTable* GetContentsOpenRewardInfo(uint32_t tid);
Rows<ContetnsOpenRewardTable> GetContentsOpenRewardSortNumList();
const ContentsTipAlertTable* GetContentsTipAlertDataByTipType(gamedata::Number contentsTipType);

// The slots of a character's equipment.
Rows<Character_EquipItemSlotTable> GetCharacterEquipItemSlotDataList();
const Character_EquipItemSlotTable* GetCharacterEquipItemSlotData(gamedata::Number slotType);
// All bits set when there is no such slot.
uint32_t GetCharacterEquipItemSlotLvLimit(gamedata::Number slotType);
EquipSlotState GetEquipSlotStateBySlotType(gamedata::Number slotType);
bool CheckEquipItemSlotState(gamedata::Number slotType);

}  // namespace GameCoreGroupLowData
