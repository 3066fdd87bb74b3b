/*
 * Drives the bag and the windows around it through a practice client and server: things are given,
 * panels opened through UIMgr, cells and buttons pressed, and the outcome read back from NetData
 * or from the panels themselves. Requests are answered later, so a test waits with practice.Until
 * for a result and with Wait for a window to catch up before it looks. Several tests write into
 * NetData directly to stage a state that no request made. The helpers and item constants come from
 * the BagPlay fixture, and what one step leaves open, worn or locked is what the next step starts
 * from.
 */
#include "client/model/character/CharInfo.h"
#include "client/model/character/Stats.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/presets/Presets.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Items.h"
#include "features/inventory/bag/InventoryPanelNew.h"
#include "features/inventory/disposal/RuneDeletePanel.h"
#include "features/inventory/info/UIItemInfoPanel.h"
#include "features/inventory/info/UIItemInfoSubPanel.h"
#include "features/inventory/sources/DropMonsterPopup.h"
#include "features/inventory/sources/NpcListPopup.h"
#include "features/inventory/sources/SourceInfoPanel.h"
#include "features/inventory/stats/UIStatInfoPanel.h"
#include "features/inventory/stats/UIStatSortPopupPanel.h"
#include "platform/ui/Theme.h"
#include "practice/game/items/BagPlay.h"
#include "ui/doors/Shop.h"
#include "ui/doors/WorldMap.h"
#include "ui/message/MessageViews.h"

namespace {

struct BagTest : BagPlay {};

TEST_F(BagTest, SellsRoomAndWears) {
    Give(kHelmet, 1);
    UIMgr::OpenPanel<InventoryPanelNew>();
    // Taken before the purchase, as are the slots, because both are compared with what is left
    // afterwards.
    const uint64_t gold = Owned(2);
    const uint32_t slots = NetData::GetcharSlotInfoInvenNormalSlotCount();
    // The cell that sells room is reached by scrolling down, and the list is scrolled back later
    // so that the helmet can be pressed.
    ui::test::Wheel(Await("scroll"), -200);
    PressCell(0);
    // The amount starts at one, so four presses make five: the slots grow by 5 and the price is
    // 50, ten for each.
    for (int more = 0; more < 4; ++more) Press("btnPlus");
    Press("okBtn");
    EXPECT_TRUE(practice.Until([&] { return NetData::GetcharSlotInfoInvenNormalSlotCount() == slots + 5; }));
    EXPECT_EQ(Owned(2), gold - 50);
    ui::test::Wheel(Await("scroll"), 200);

    // A lock holds it back from all that can't be undone.
    PressCell(kHelmet);
    // The same button locks and then unlocks, so the loop ends with the helmet free again, which
    // the steps below rely on.
    for (bool isLocked : {true, false}) {
        Press("lockBtn");
        EXPECT_TRUE(practice.Until([=] { return Helmet().IsLock == isLocked; }));
        // The data changes before the window has redrawn its buttons, so they are read after one
        // more wait.
        Wait();
        const UIItemInfoPanel* window = UIMgr::GetPanel<UIItemInfoPanel>();
        // With the lock on, none of the three may be pressed; with it off, each of them must be.
        for (const ui::Button* button : {&window->dismantleBtn, &window->deleteBtn, &window->enhanceBtn})
            EXPECT_EQ(button->IsInteractable(), !isLocked) << button->Name();
    }

    // A second press wears it.
    const auto power = NetData::GetTotalComBatPower();
    // The helmet's cell is still the selected one from the press before the lock loop, which is
    // what makes this press the second.
    PressCell(kHelmet);
    // Rising combat power is the sign that the helmet was put on, which is why the old value is
    // read before the press.
    EXPECT_TRUE(practice.Until([&] { return NetData::GetTotalComBatPower() > power; }));
    ExpectAgreement();

    // Lists what the bag shows in its present order. Things with a serial number are told apart by
    // it; those whose gsn is 0 go by their tid instead.
    const auto order = [] {
        std::vector<uint64_t> serials;
        for (const InvenSlotData& item : UIMgr::GetPanel<InventoryPanelNew>()->GetCurrentInven())
            serials.push_back(item.gsn ? item.gsn : item.tid);
        return serials;
    };
    // A second piece of gear gives the order something to get wrong.
    Give(kSword, 1);
    const auto before = order();
    // Leaves the game and logs in again, so the order and the worn helmet have to survive being
    // loaded afresh.
    Press("closeBtn");
    GoBack();
    Press("loginButton");
    ASSERT_TRUE(practice.Until([] { return Reach("menuListBtn"); }));
    UIMgr::OpenPanel<InventoryPanelNew>();
    Wait();
    EXPECT_EQ(order(), before);
    // Both tid and serial must match, so another helmet of the same kind would not pass for this
    // one.
    EXPECT_TRUE(NetData::HasMatchedPresetByTidNGsn(NetData::m_PresetIndex, kHelmet, Helmet().Gsn)) << "still worn";

    // The fault is named after the answer, not the request: the server extends the bag, but the
    // line is cut when it replies. It has to be set before the request goes out.
    practice.server->game.faults.Misbehave("res_ExtendInvenNormalSlot", Fault::Cut);
    MClient::ReqExtendInvenNormalSlots(1);
    ASSERT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<UIToastErrorMassage>(); }));
    // The text is taken to be the first node that the toast declares, and the cast does not check
    // it. Putting another node before it in the panel breaks this line.
    const ui::Node* toast = UIMgr::GetPanel<UIToastErrorMassage>()->Declared()[0];
    EXPECT_EQ(static_cast<const ui::Text*>(toast)->Value(), "The connection to the server was lost.")
        << "it was done, so nobody should try again";
    Look("line-cut");
}

TEST_F(BagTest, ShowsThingsAsTheyAreNow) {
    Give(kHelmet, 1);
    Give(kPotion, 5);
    UIMgr::OpenPanel<InventoryPanelNew>();
    Wait();
    // The panel is opened again below while it is still open, and this reference goes on being
    // used, so opening must refresh the same panel and not replace it.
    const platform::Ref<InventoryPanelNew> bag = UIMgr::GetPanel<InventoryPanelNew>();
    const uint32_t last = bag->GetCurrentInven().back().tid;
    // If the first and last things were alike, asking for the last one to come first would prove
    // nothing.
    ASSERT_NE(bag->GetCurrentInven().front().tid, last);
    UIMgr::OpenPanel<InventoryPanelNew>(BagView{.firstTid = last});
    Wait();
    EXPECT_EQ(bag->GetCurrentInven().front().tid, last);

    UIMgr::OpenPanel<InventoryPanelNew>(BagView{.menu = eInvenMenuType::Piece});
    Wait();
    EXPECT_TRUE(HasBadge(kPiece));
    // Opened without a view, the bag goes back to its ordinary list, and the cell that showed the
    // piece with its badge now shows something else. A badge left on from its former content would
    // be caught here.
    UIMgr::OpenPanel<InventoryPanelNew>();
    Wait();
    EXPECT_FALSE(HasBadge(bag->GetCurrentInven().front().tid)) << "which has the place of the piece now";

    PressCell(kHelmet);
    Wait();
    const uint64_t helmet = UIMgr::GetPanel<UIItemInfoPanel>()->Shown().item.gsn;
    // Changes the client's own data without asking the server; the event on the next line is what
    // tells the open window to read the grade again.
    NetData::GetEquipmentInfo(helmet)->EnchantGrade = 4;
    EventListner::TriggerEvent(events::EquipmentUpdate, helmet, kHelmet);
    Wait();
    EXPECT_EQ(static_cast<ui::Text&>(Await("itemGradeMainText")).Value(), "+4");
    // There is no wait between this and the check, so the window has to close as part of the
    // deletion itself.
    NetData::DeleteEquipmentInfo(helmet);
    EXPECT_FALSE(UIMgr::isOpenPanel<UIItemInfoPanel>());

    // No box has the number 999, so the popup must be gone again by the time OpenPanel returns.
    UIMgr::OpenPanel<UIItemPaymentBoxPopUp>(999u, uint64_t(0));
    EXPECT_FALSE(UIMgr::isOpenPanel<UIItemPaymentBoxPopUp>()) << "there is no such box";
}

TEST_F(BagTest, ComparesWithWhatIsWornBesideAShopToo) {
    Give(kRareSword, 1);
    // The comparison has to work the same way whether the bag was opened by itself or beside a
    // shop.
    for (const eInvenOpenType mode : {eInvenOpenType::MyInven, eInvenOpenType::Shop}) {
        UIMgr::OpenPanel<InventoryPanelNew>(BagView{.mode = mode});
        Wait();
        PressCell(kRareSword);
        Press("comparisonBtn");
        Wait();
        const UIItemInfoSubPanel* worn = UIMgr::GetPanel<UIItemInfoSubPanel>();
        ASSERT_TRUE(worn && worn->isActiveObj());
        // The test gives the rare sword but does not wear it, so the other window must show the
        // plain sword the character already has on.
        EXPECT_EQ(worn->Shown().item.tid, kSword);
        // Clears the screen so that the second mode does not find the first one's windows.
        UIMgr::PanelsAllClose();
    }
}

TEST_F(BagTest, LeavesWornCrestsToTheirOwnWindow) {
    auto entry = protocol::New<NetData::PresetData>();
    // Takes the last crest in the client's list, so the character must own at least one.
    entry->Gsn = NetData::GetCrestInfos().back()->Gsn;
    entry->PresetIndex = NetData::m_CrestPresetIndex;
    entry->SlotType = projectvosk_enum::eEquipSlotType::EquipSlotType_CrestSub;
    // Marks the crest as worn on the client alone, in the crest preset and not in that of the
    // gear.
    NetData::AddEquipPreset(entry, true);
    UIMgr::OpenPanel<InventoryPanelNew>();
    Wait();
    PressCell(kCrest);
    Wait();
    // Even for a worn crest the button goes on offering "Equip" and does not turn into a way to
    // take it off.
    EXPECT_EQ(UIMgr::GetPanel<UIItemInfoPanel>()->equipBtn.Value(), "Equip");
}

TEST_F(BagTest, RunesOfOneKindArePickedForWhoDeletesThem) {
    // Two separate gifts make two runes of one kind, where a stack would be a single entry.
    for (int rune = 0; rune < 2; ++rune) Give(kRune, 1);
    std::vector<InvenSlotData> picked;
    // The panel hands the chosen runes to this callback, and the test keeps a copy to count after
    // the panel has closed.
    UIMgr::OpenPanel<UIRuneDeletePanel>(
        UIRuneDeletePanel::Delete{this, [&](const std::vector<InvenSlotData>& runes) { picked = runes; }});
    Wait();
    // The grade is worked out from the rune's own data, so the selection is sure to include both.
    UIMgr::GetPanel<UIRuneDeletePanel>()->AllSelectItemByGrade(InvenSlotData(kRune, 1).GetItemGrade(), true);
    Press("DeleteButton");
    EXPECT_TRUE(practice.Until([] { return !UIMgr::isOpenPanel<UIRuneDeletePanel>(); }));
    EXPECT_EQ(std::ranges::count(picked, kRune, &InvenSlotData::tid), 2);
}

TEST_F(BagTest, LeadsToWhereThingsComeFrom) {
    // Presses the travel button of one row in the list of sources; the place counts from 0.
    const auto follow = [this](size_t place) {
        SourceInfoPanel* sources = UIMgr::GetPanel<SourceInfoPanel>();
        ui::test::Press(sources->ScrollRect.At(int(place))->Btn_Tel);
        Wait();
    };
    // A potion: on foot to a monster that leaves one.
    ports::ShowGetItemContentsLinkPanel(kPotion);
    Wait();
    EXPECT_TRUE(UIMgr::isOpenPanel<UIItemInfoPanel>());
    // The potion's second source is the monsters. Following it must close the list and the item
    // window that was opened along with it.
    follow(1);
    EXPECT_FALSE(UIMgr::isOpenPanel<SourceInfoPanel>() || UIMgr::isOpenPanel<UIItemInfoPanel>());
    // A Ref turns false once its panel is gone, which the wait further down uses to see that the
    // popup has closed.
    const platform::Ref<DropMonsterPopup> monsters = UIMgr::GetPanel<DropMonsterPopup>();
    ASSERT_TRUE(monsters);
    // The starting point is kept so that more than 3 units of walking can be told from standing
    // still.
    const auto place = ports::GetMainPlayer().position;
    ui::test::Press(monsters->ScrollRect.At(0)->button);
    Press("twoBtnNoComp");
    EXPECT_TRUE(practice.Until(
        [=] { return !monsters && platform::Distance(ports::GetMainPlayer().position, place) > 3; }, kFrame));

    // A sword: to the smith by the map.
    ports::ShowGetItemContentsLinkPanel(kSword);
    Wait();
    follow(0);
    // Choosing the first seller closes the list and opens the world map.
    ui::test::Press(UIMgr::GetPanel<NpcListPopup>()->scroll.At(0)->button);
    Wait();
    EXPECT_TRUE(UIMgr::isOpenPanel<UIWorldMapPanel>() && !UIMgr::isOpenPanel<NpcListPopup>());
    UIMgr::PanelsAllClose();

    // Closed by itself, the places take the item's window with them only if it was opened for them.
    UIMgr::OpenPanel<UIItemInfoPanel>(ItemView{.item = InvenSlotData(kPotion, 1)});
    Press("SourceInfoButton");
    Press("Btn_Close");
    Wait();
    EXPECT_TRUE(UIMgr::isOpenPanel<UIItemInfoPanel>() && !UIMgr::isOpenPanel<SourceInfoPanel>());
    ports::ShowGetItemContentsLinkPanel(kPotion);
    Press("Btn_Close");
    Wait();
    EXPECT_FALSE(UIMgr::isOpenPanel<UIItemInfoPanel>());
}

TEST_F(BagTest, SortsByAStatAndTellsWhichOnesChanged) {
    using projectvosk_enum::eActorStat;
    std::vector<eActorStat> chosen;
    // Strength is passed as the stat sorted by at present, so its cell, the second on the first
    // tab, must already be switched on.
    UIMgr::OpenPanel<UIStatSortPopupPanel>(
        platform::Bound<void(eActorStat)>{this, [&](eActorStat stat) { chosen.push_back(stat); }},
        eActorStat::ActorStat_STR);
    Wait();
    const platform::Ref<UIStatSortPopupPanel> sort = UIMgr::GetPanel<UIStatSortPopupPanel>();
    EXPECT_TRUE(sort->slotGrid.At(1)->selectFrame.IsSwitchedOn());
    sort->topStatTypeTab.SetTabSelectByIdx(1);
    Wait();
    // One press both reports the stat and closes the popup, and neither is waited for.
    ui::test::Press(sort->slotGrid.At(1)->slotToggle);
    EXPECT_THAT(chosen, testing::ElementsAre(eActorStat::ActorStat_DEX));
    EXPECT_FALSE(UIMgr::isOpenPanel<UIStatSortPopupPanel>());

    // The two gains for stat 12 come out as a single "25", and -1.5 as "1": sign and fraction are
    // not shown.
    UIMgr::ShowStatStatInfoPanel({Gain(12, 0.6f), Gain(12, 25), Gain(34, -1.5f)});
    std::vector<std::string> shown;
    // Runs once a frame and notes each new text while the slot is switched on. It is done when the
    // panel has gone after showing something; before it first appears, the empty list keeps it
    // waiting. Two equal texts in a row would be noted as one.
    const auto watch = [&] {
        UIStatInfoPanel* panel = UIMgr::GetPanel<UIStatInfoPanel>();
        if (!panel || !panel->isActiveObj()) return !shown.empty();
        const std::string text(panel->statInfoSlot.statValueText.Value());
        if (panel->statInfoSlot.IsSwitchedOn() && (shown.empty() || shown.back() != text)) shown.push_back(text);
        return false;
    };
    EXPECT_TRUE(practice.Until(watch, kFrame));
    EXPECT_THAT(shown, testing::ElementsAre("25", "1"));
}

// Opens the windows one after another with enough in them to fill their space, and has Look take
// each under its own name. Most groups end by closing everything, so that the next picture is not
// covered by the last.
TEST_F(BagTest, HasRoomInEachWindow) {
    Give(kPotion, 20);
    for (uint32_t tid : {301001u, 303002u, 501001u, 501002u, 501003u, 601001u, kRareSword}) Give(tid, 1);
    UIMgr::OpenPanel<InventoryPanelNew>();
    Press("weightBtn");
    Look("bag");
    UIMgr::OpenPanel<InventoryPanelNew>(BagView{.menu = eInvenMenuType::Rune});
    Look("bag-runes");
    UIMgr::OpenPanel<InventoryPanelNew>(BagView{.menu = eInvenMenuType::Piece});
    Look("bag-pieces");
    UIMgr::Close<InventoryPanelNew>();
    // Shows a thing as an owned one seen from the bag, unlike the tooltip below, which has just a
    // tid and a count.
    const auto show = [&](const InvenSlotData& item, const char* name) {
        UIMgr::OpenPanel<UIItemInfoPanel>(ItemView::Owned(item, OpenInfoPanelType::INVENTORY));
        Look(name);
    };
    // Takes the last entry of a list with its serial, which for gear is expected to be the rare
    // sword, given last above.
    const auto newest = [](const auto& all) { return InvenSlotData(all.back()->Tid, 1, all.back()->Gsn); };
    show(newest(NetData::GetEquipmentInfos()), "item-sword");
    Press("comparisonBtn");
    Look("item-compare");
    show(newest(NetData::GetRuneInfoList()), "item-rune");
    show(newest(NetData::GetCrestInfos()), "item-crest");
    show(InvenSlotData(kPiece, 12), "item-piece");
    UIMgr::OpenPanel<UIItemInfoPanel>(ItemView{.item = InvenSlotData(kSword, 1)});
    Look("item-tooltip");
    UIMgr::PanelsAllClose();
    UIMgr::OpenPanel<DisassemblePanelNew>(eInvenMenuType::Normal);
    // This tid is among the things given at the start; without it there would be nothing to pick.
    Pick(303002);
    Look("dismantle");
    Press("btnAutoSetting");
    Look("dismantle-settings");
    UIMgr::PanelsAllClose();
    UIMgr::OpenPanel<ItemDeletePanelNew>();
    Look("delete");
    UIMgr::OpenPanel<RuneDeletePanel>();
    Look("delete-runes");
    UIMgr::PanelsAllClose();
    UIMgr::OpenPanel<UIItemPaymentBoxPopUp>(uint32_t(kBox), ~uint64_t(0));
    Look("box");
    UIMgr::PanelsAllClose();
    UIMgr::OpenPanel<UIGetShopItemPopUp>(uint32_t(kBox));
    Look("box-contents");
    UIMgr::PanelsAllClose();
    ports::ShowGetItemContentsLinkPanel(kPotion);
    Look("sources");
    UIMgr::PanelsAllClose();
    UIMgr::OpenPanel<DropMonsterPopup>(uint8_t(9), 2u);
    Look("monsters");
    UIMgr::PanelsAllClose();
    UIMgr::OpenPanel<NpcListPopup>(uint8_t(8), 1u);
    Look("sellers");
    UIMgr::PanelsAllClose();
    UIMgr::OpenPanel<UIStatSortPopupPanel>();
    Look("stat-sort");
    UIMgr::PanelsAllClose();
    UIMgr::ShowStatStatInfoPanel({Gain(12, 25)});
    Look("stat-gain");
}

}  // namespace
