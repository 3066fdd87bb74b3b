/*
 * Fills, uses, switches and empties quick slots by presses and drags, and compares what the client
 * shows with what the server keeps. Pick chooses an item as the bag would, a press on a slot then
 * puts it there, and LayDown ends the choosing, after which a press uses what lies in the slot.
 * Lying reads the client's side and KeepsAt the server's. The last two tests spoil the answers and
 * try again until both sides agree.
 */
#include "client/model/items/Items.h"
#include "client/model/presets/QuickSlots.h"
#include "hud/panel/UIHUDPanel.h"
#include "hud/quickslots/UIQuickSlotMgr.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "ui/kit/TutorialMark.h"
#include "ui/panel/UIMgr.h"

using enum NetData::eQuickSlotItemType;
using enum NetData::eQuickSlotPosType;

namespace {

constexpr uint32_t kPotion = 220101, kWater = 221101;

struct QuickSlotsTest : PlayTest {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        Await("invenObject");
    }
    static UIHUDPanel* Hud() { return UIMgr::GetPanel<UIHUDPanel>(); }
    static UIQuickSlot& Slot(int at) { return Hud()->quickSlotPanel.rightQuickSlots[at]; }
    // Looks at the right bar only, and gives 0 both for an empty slot and for one without a
    // record.
    static uint64_t Lying(int at) {
        const auto* slot = NetData::GetQuickSlotInfoBySlotIndex(QuickSlotPosType_Right, uint32_t(at));
        return slot ? slot->IDData : 0;
    }
    // As the bag does it.
    void Pick(uint32_t item) {
        UIQuickSlotMgr::SetShowingPanel(UIQuickSlotMgr::eShowingPanel::Inventory);
        UIQuickSlotMgr::SetCurrentSelectItem({true, item, QuickSlotType_Item});
    }
    // Without it the next press on a slot would still put the picked item there instead of using
    // it.
    void LayDown() {
        UIQuickSlotMgr::SetCurrentSelectItem({});
        UIQuickSlotMgr::SetShowingPanel(UIQuickSlotMgr::eShowingPanel::None);
    }
    bool KeepsAt(uint32_t slot, uint64_t id) {
        return std::ranges::any_of(Mine().state.QuickSlotInfos, [=](const auto& kept) {
            return kept->SlotPosType == QuickSlotPosType_Right && kept->Slot == slot && kept->IDData == id;
        });
    }
};

}  // namespace

TEST_F(QuickSlotsTest, TakeWhatIsPickedAndUseIt) {
    Pick(kPotion);
    ui::test::Press(Slot(4).invenObject);
    EXPECT_TRUE(practice.Until([] { return Lying(4) == kPotion; }));
    LayDown();
    const uint64_t before = NetData::GetStackableItemCount(kPotion);
    // The count is unsigned, so with none left the expected count of one less would wrap around.
    ASSERT_GT(before, 0);
    ui::test::Press(Slot(4).invenObject);
    EXPECT_TRUE(practice.Until([=] { return NetData::GetStackableItemCount(kPotion) == before - 1; }));
    EXPECT_TRUE(KeepsAt(4, kPotion));

    // Upwards: it is used by itself.
    ui::test::Drag(Slot(4).invenObject, {0, 20});
    EXPECT_TRUE(practice.Until([] { return Slot(4).autoUseFrame.IsVisible(); }));

    Pick(kWater);
    LayDown();
    // The bag counts as open but nothing is picked, so the press on the slot puts nothing there;
    // it leads to the button that empties it.
    UIQuickSlotMgr::SetShowingPanel(UIQuickSlotMgr::eShowingPanel::Inventory);
    ui::test::Press(Slot(4).invenObject);
    practice.world.Play(0.2);
    ui::test::Press(Slot(4).closeObject);
    EXPECT_TRUE(practice.Until([] { return Lying(4) == 0; }));
    LayDown();
}

TEST_F(QuickSlotsTest, SwitchWhatIsUsedUp) {
    Pick(kPotion);
    ui::test::Press(Slot(4).invenObject);
    ASSERT_TRUE(practice.Until([] { return Lying(4) == kPotion; }));
    LayDown();
    // Nothing is left on the server or, with the next line, on the client. The switch must still
    // turn, since the server accepts an item that already lies in that very slot.
    practice::TakeStack({*practice.server, Mine()}, kPotion, practice::CountOf(Mine(), kPotion));
    NetData::AddItemData(kPotion, 0, false);
    for (const bool to : {true, false}) {
        // Up by 20 turns it on, down by 20 turns it off again.
        ui::test::Drag(Slot(4).invenObject, {0, to ? 20.f : -20.f});
        Wait();
        const auto* slot = NetData::GetQuickSlotInfoBySlotIndex(QuickSlotPosType_Right, 4);
        EXPECT_EQ(slot->AutoType, to);
    }
}

TEST_F(QuickSlotsTest, LessonsLeaveWhatOnePutThere) {
    Pick(kPotion);
    ui::test::Press(Slot(1).invenObject);
    ASSERT_TRUE(practice.Until([] { return Lying(1) == kPotion; }));
    Pick(kWater);
    // Place 2 holds the skill that a new character begins with, so the next place for a lesson
    // after 1 is 3.
    EXPECT_EQ(ui::FindForTutorial("hudpanel_quickslot2"), &Slot(3)) << "a skill lies between them";
    ui::test::Press(Slot(3).invenObject);
    ASSERT_TRUE(practice.Until([] { return Lying(3) == kWater; }));
    LayDown();
    // Asked again now that the water lies there: the lesson must keep to that slot and not look
    // for another free one.
    EXPECT_EQ(ui::FindForTutorial("hudpanel_quickslot2"), &Slot(3)) << "the lesson goes on with it";
}

// Whatever becomes of the answer, the slot can be tried again, and both sides agree in the end.
TEST_F(QuickSlotsTest, AgreeWithTheServerWhateverGoesWrong) {
    ForEachFault({"res_SetQuickSlot"}, [this] {
        // Always the other of the two, so that each fault has a real change to spoil: the potion
        // first, then the water, then the potion again.
        const uint64_t wanted = Lying(4) == kPotion ? kWater : kPotion;
        Pick(uint32_t(wanted));
        PressUntil("none", [&] {
            if (Lying(4) == wanted && KeepsAt(4, wanted)) return true;
            // There may be no HUD for a while, for instance after a lost connection, and a press
            // would miss a slot that is hidden or covered.
            if (Hud() && Slot(4).invenObject.IsVisible() && ui::test::CoverOf(Slot(4).invenObject).empty()) {
                Pick(uint32_t(wanted));
                ui::test::Press(Slot(4).invenObject);
            }
            return false;
        });
        LayDown();
    });
}

// One thing in two slots has one switch.
TEST_F(QuickSlotsTest, SwitchAThingOnInAllItsSlotsWhateverGoesWrong) {
    // The potion goes into both slots one after the other, each with a pick of its own, as LayDown
    // has ended the one before.
    for (const int at : {3, 4}) {
        Pick(kPotion);
        ui::test::Press(Slot(at).invenObject);
        ASSERT_TRUE(practice.Until([=] { return Lying(at) == kPotion; }));
        LayDown();
    }
    // A slot without a record counts as switched off.
    const auto isOn = [](int at) {
        const auto* slot = NetData::GetQuickSlotInfoBySlotIndex(QuickSlotPosType_Right, uint32_t(at));
        return slot && slot->AutoType;
    };
    const auto keepsOn = [this](uint32_t at) {
        return std::ranges::any_of(Mine().state.QuickSlotInfos, [=](const auto& kept) {
            return kept->SlotPosType == QuickSlotPosType_Right && kept->Slot == at && kept->AutoType;
        });
    };
    ForEachFault({"res_SetQuickSlot"}, [&] {
        // The opposite of what is there now, so each fault meets a switch that has to turn.
        const bool to = !isOn(4);
        PressUntil("none", [&] {
            // Over only when the fault has run its course and four records agree: places 3 and 4,
            // each on the client and on the server.
            if (practice.server->game.faults.AreOver() && isOn(4) == to && isOn(3) == to && keepsOn(3) == to &&
                keepsOn(4) == to)
                return true;
            // Only slot 4 is dragged, and slot 3 has to follow. Once either has turned on the
            // client there is no further drag, just the wait for the rest.
            if (Hud() && isOn(4) != to && isOn(3) != to && ui::test::CoverOf(Slot(4).invenObject).empty())
                ui::test::Drag(Slot(4).invenObject, {0, to ? 20.f : -20.f});
            return false;
        });
    });
}
