/*
 * Checks which places GearPage lists from the slot table and in what order. It compares the
 * sprites of the cells with the expected icons as whole lists, so a missing, surplus or misplaced
 * cell fails the test.
 */
#include "features/character/GearPage.h"

#include <gtest/gtest.h>

#include "client/model/character/CharInfo.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "platform/ui/Screen.h"
#include "rules/texts/IconNames.h"

// Boots stand before the weapon, gloves are closed, the belt is still unknown, and nobody wears a cloak.
TEST(GearPage, HasItsPlacesWhereTheTableWantsThem) {
    platform::TestWorld world;
    gamedata::TestTables tables;
    // Positions 1, 2 and 3 put type 5 before 1 and 4. Type 4 needs level 50 but is still listed as
    // closed; type 6 needs it too, and its EquipSlotPreInfo of 2 hides it. Type 8 is not open at
    // all.
    tables.Set("Character_EquipItemSlot", R"([
        {"TID": 1, "EquipSlotType": 1, "EquipSlotPosition": 2, "EquipSlotOpen": 1},
        {"TID": 4, "EquipSlotType": 4, "EquipSlotPosition": 3, "EquipSlotOpen": 1, "OpenCoditionValue": 50},
        {"TID": 5, "EquipSlotType": 5, "EquipSlotPosition": 1, "EquipSlotOpen": 1},
        {"TID": 6, "EquipSlotType": 6, "EquipSlotPosition": 4, "EquipSlotOpen": 1, "OpenCoditionValue": 50,
         "EquipSlotPreInfo": 2},
        {"TID": 8, "EquipSlotType": 8, "EquipSlotPosition": 5, "EquipSlotOpen": 0}])");
    ui::Screen screen;
    GearPage page(&screen, "gear");
    page.Place({0, 0, 440, 600});
    page.Refresh();
    std::vector<std::string> icons;
    // Nothing is worn, so each face carries the icon of its slot.
    for (const UIChaEquipSlot* slot : page.equipSlotList.GetItemList()) icons.push_back(slot->Face().sprite);
    std::vector<std::string> expected;
    for (const uint32_t type : {5u, 1u, 4u})
        expected.emplace_back(ResourcesLoader::GetEquipSlotIcon(projectvosk_enum::eEquipSlotType(type)));
    EXPECT_EQ(icons, expected);
}
