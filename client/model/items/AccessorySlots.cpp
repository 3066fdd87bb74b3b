/*
 * Keeps the enchant records of accessory slots and works out the highest grade that a slot has
 * reached. Records are grouped by slot type and then by grade, so one slot can be listed or one
 * exact grade found. The grade query takes the highest stored record and then walks the game table
 * upwards from it.
 */
#include "client/model/items/AccessorySlots.h"

#include "client/model/Model.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/rows/Item_AccessoryEnchantTable.h"

using NetData::AccessorySlotInfoData;

static ModelPart<RecordGroups<&AccessorySlotInfoData::SlotType, &AccessorySlotInfoData::EnchantGrade>> model;

void NetData::AddAccessorySlotInfoData(const protocol::Shared<AccessorySlotInfoData>& record) {
    if (record) model->Keep(record);
}
RecordList<AccessorySlotInfoData> NetData::GetAccessorySlotInfo() { return model->All(); }
RecordList<AccessorySlotInfoData> NetData::GetAccessorySlotInfosBySlotType(eEquipSlotType slotType) {
    return model->Group(slotType);
}
AccessorySlotInfoData* NetData::GetAccessorySlotInfoBySlotTypeAndEnchantGrade(eEquipSlotType slotType,
                                                                              uint32_t enchantGrade) {
    return model->Find(slotType, enchantGrade);
}
uint32_t NetData::GetAccessorySlotEnchantGradeBySlotType(eEquipSlotType slotType) {
    using namespace GameCoreGroupLowData;
    if (!CheckEquipItemSlotState(slotType)) return 0;
    uint32_t grade = 0;
    for (const auto& reached : model->Group(slotType)) grade = std::max(grade, reached->EnchantGrade);
    // If the highest record is 3, rows 4 and 5 have no open condition and row 6 has one, the
    // result is 5. The bound keeps grade + 1 within a uint8_t.
    while (grade < 255) {
        const Item_AccessoryEnchantTable* next =
            GetAccessoryEnchantByEquipSlotTypeAndEnchantGrade(slotType, uint8_t(grade + 1));
        if (!next || next->EnchantGradeOpenCoditonType) break;
        ++grade;
    }
    return grade;
}
