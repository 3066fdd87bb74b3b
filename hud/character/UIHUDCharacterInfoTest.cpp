/*
 * Sends the event for a change of class with three granted items and checks which requests to
 * equip go out.
 */
#include "hud/character/UIHUDCharacterInfo.h"

#include "hud/panel/TestHud.h"
#include "protocol/message_item.h"
#include "rules/quest/QuestEvents.h"

// Of what a change of class gives, the weapons that the character can hold are taken in hand.
TEST_F(TestHud, TakesOnlyWeaponsOfTheNewClassInHand) {
    // Item 1 fits in every respect. Item 2 goes to another equip slot, and item 3 is a weapon
    // whose UseClass is 8 instead of 1.
    tables.Set("Item_Info", R"([{"TID": 1, "ItemGrade": 2, "UseClass": 1, "ItemType": 100},
                                {"TID": 2, "ItemGrade": 2, "UseClass": 1, "ItemType": 200},
                                {"TID": 3, "ItemGrade": 2, "UseClass": 8, "ItemType": 100}])");
    tables.Set("Item_Equip", R"([{"TID": 1, "EquipSlotType": 1}, {"TID": 2, "EquipSlotType": 3},
                                 {"TID": 3, "EquipSlotType": 1}])");
    Open();
    auto granted = protocol::New<razevazurov_urediv::ResultGetItem>();
    // The fitting item comes last, so giving up at the first unfit one would fail the test.
    for (uint32_t tid : {2, 3, 1}) {
        auto& gear = protocol::Add(granted->recv_equip_array);
        gear.Tid = tid;
        gear.Gsn = 100 + tid;
    }
    EventListner::TriggerEvent(events::NotiChangeClassItem, granted);
    world.Play(0.2);
    const auto worn = Sent<projectvosk_messages::ReqEquip>();
    ASSERT_EQ(worn.size(), 1u);
    // 100 + TID 1: the request names the piece by its Gsn, not its TID.
    EXPECT_EQ(worn[0]->Gsn, 101u);
}
