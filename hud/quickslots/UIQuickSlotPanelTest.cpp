/*
 * Presses the key of the first middle slot before and after the bar is opened, and counts the
 * requests that go out.
 */
#include "client/model/presets/QuickSlots.h"
#include "client/settings/ControlKeySetData.h"
#include "hud/panel/TestHud.h"
#include "protocol/message_item.h"

// Keys reach no slot that is folded away.
TEST_F(TestHud, LetsKeysUseOnlyTheSlotsThatShow) {
    UIHUDPanel& hud = Open();
    // Something must be picked, so that a tap on the empty slot registers it and thereby sends a
    // request.
    UIQuickSlotMgr::SetShowingPanel(UIQuickSlotMgr::eShowingPanel::Inventory);
    UIQuickSlotMgr::SetCurrentSelectItem({true, 220101, NetData::eQuickSlotItemType::QuickSlotType_Item});
    const auto press = [this] {
        EventListner::TriggerEvent(events::QuickSlotkEventClick_Middle, 0);
        world.Frame();
        return Sent<projectvosk_messages::ReqSetQuickSlot>().size();
    };
    EXPECT_EQ(press(), 0u);
    hud.quickSlotPanel.expansionBtn.Click();
    EXPECT_EQ(press(), 1u);
}
