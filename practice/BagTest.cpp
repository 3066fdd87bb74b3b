/*
 * Plays the bag and the panels around it as a player would, against a practice server whose state
 * the tests can reach. Give puts things on both sides, presses and requests change them, and
 * practice.Until waits for the outcome. Agree and ExpectAgreement then compare what the client
 * knows with what the server holds. Some tests spoil replies through ForEachFault, which runs
 * their body repeatedly, so they read counts anew in each round. Several tests build on what the
 * character owns at the start, such as one worn kSword.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Stats.h"
#include "client/model/items/Gear.h"
#include "client/model/items/Inventory.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Items.h"
#include "client/settings/StoredSets.h"
#include "features/inventory/bag/InventoryPanelNew.h"
#include "features/inventory/info/UIItemInfoPanel.h"
#include "features/inventory/info/UIItemInfoSubPanel.h"
#include "features/inventory/pieces/UIPeaceComposeResultPanel.h"
#include "features/inventory/sources/DropMonsterPopup.h"
#include "features/inventory/sources/NpcListPopup.h"
#include "features/inventory/sources/SourceInfoPanel.h"
#include "features/inventory/stats/UIStatInfoPanel.h"
#include "features/inventory/stats/UIStatSortPopupPanel.h"
#include "platform/ui/Theme.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "rules/items/Gains.h"
#include "startup/core/GameCoreManager.h"
#include "ui/framework/doors/Inventory.h"
#include "ui/framework/doors/WorldMap.h"
#include "ui/framework/kit/InvenObject.h"
#include "ui/framework/layout/ScreenPicture.h"
#include "ui/framework/message/HudNotices.h"
#include "ui/framework/message/MessageViews.h"
#include "ui/framework/panel/Ports.h"
#include "ui/framework/panel/UIMgr.h"

namespace {

constexpr uint32_t kPotion = 220101, kMana = 221101, kHelmet = 201001, kSword = 101001, kRareSword = 101002,
                   kRune = 501004, kBox = 310101, kChoiceBox = 320001, kPiece = 711001, kGemPiece = 712001,
                   kCrest = 601001;

// Being an Entity, the test can hand itself over as `this` together with the callbacks it gives to
// requests and panels.
struct BagTest : PlayTest, platform::Entity {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        InGameHelper::DisassembleSettintDataSet::SetData({});
    }
    // Changes the server's state first, then hands a copy of the result to the client's own
    // handler, as if a reply had brought it. Leaving out either half would make Known and Real
    // differ.
    void Give(uint32_t tid, uint64_t count) {
        practice::ResultGetItem got;
        practice::GiveItem({*practice.server, Mine()}, tid, count, got);
        RecvHandler::AddResultItems(protocol::Shared<practice::ResultGetItem>(new practice::ResultGetItem(got)));
    }
    static uint64_t Owned(uint32_t tid) { return NetData::GetStackableItemCount(tid); }

    // The first press explains, the second takes.
    void Pick(uint32_t tid) {
        PressCell(tid);
        Wait();
        PressCell(tid);
        Wait();
    }
    // Finds the first helmet anew at each call, so a test sees the present state and keeps no
    // reference across updates. Throws if there is none, as a reference can't be empty.
    static const NetData::EquipmentData& Helmet() {
        for (const auto& item : NetData::GetEquipmentInfos())
            if (item->Tid == kHelmet) return *item;
        throw std::runtime_error("no helmet");
    }
    static StatGains::value_type Gain(int32_t stat, float by) {
        StatGains::value_type gain(new projectvosk_messages::NotiActorStatSet::AddStatMapEntry);
        gain->key = stat;
        gain->value = by;
        return gain;
    }
    void Wait() {
        // False twenty times and true at the twenty-first, which gives panels time to open, fill
        // and settle. The result tells nothing, so nobody looks at it.
        practice.Until([n = 0]() mutable { return ++n > 20; });
    }
    // In a narrow window and in a wide one.
    void Look(const char* name) {
        // Without pictures this still waits, and the steps after a Look may count on that. With
        // them, the window is left at 1280 by 720, the last of the sizes.
        if (!getenv("VOSK_PICTURES")) return Wait();
        for (auto [width, height] : {std::pair{800, 600}, std::pair{1280, 720}}) {
            ui::Screen::Main()->SetWindow(width, height);
            Wait();
            ui::test::SavePicture(*ui::Screen::Main(), name);
        }
    }
    // Needs a cell for this id on the screen, as CellOf's result is used unchecked. A badge that
    // exists but is switched off doesn't count.
    static bool HasBadge(uint32_t tid) {
        return std::ranges::any_of(CellOf(tid)->Children(), [](const ui::Node* child) {
            return std::string_view(child->Name()) == "ReddotObject" && child->IsSwitchedOn();
        });
    }
    // Equipment has a serial for each piece and doesn't stack, so pieces are counted here, worn
    // ones included, while Owned reads the count of a stack.
    static size_t CountOf(uint32_t equipmentTid) {
        return size_t(std::ranges::count_if(NetData::GetEquipmentInfos(),
                                            [=](const auto& item) { return item->Tid == equipmentTid; }));
    }
    // What both sides know to be there: serials, or the id and count of stacks.
    using Things = std::set<std::pair<uint64_t, uint64_t>>;
    // The stacks come first, then the lists of things with serials. Twelve potions become {220101,
    // 12} and a sword becomes {its Gsn, 1}. As the result is a set, the order in which the two
    // sides keep their lists makes no difference.
    static Things ThingsOf(const auto& stacks, const auto&... withSerials) {
        Things things;
        // An emptied stack may stay in a list with a count of zero; it must equal one that is
        // gone.
        for (const auto& item : stacks)
            if (item->Cnt) things.emplace(item->Tid, item->Cnt);
        const auto add = [&](const auto& all) {
            for (const auto& item : all) things.emplace(item->Gsn, 1);
        };
        (add(withSerials), ...);
        return things;
    }
    static Things Known() {
        return ThingsOf(NetData::GetItemDatas(), NetData::GetEquipmentInfos(), NetData::GetAccessoryInfos(),
                        NetData::GetRuneInfoList(), NetData::GetCrestInfos());
    }
    // Reads the same five kinds as Known, from the server's side. A kind added to one of the two
    // must be added to the other, or they differ as soon as the character owns such a thing.
    Things Real() {
        const auto& state = Mine().state;
        return ThingsOf(state.StackableItemInfos, state.EquipmentInfos, state.listAccessoryInfo, state.listRuneInfo,
                        state.listCrestInfo);
    }
    // And nothing is under way any more.
    bool Agree() {
        // A panel that isn't open is passed over; an open one with isBlockPrevBtn set counts as
        // busy. Equal things alone wouldn't do, since both sides also agree before a request has
        // changed anything. For the same reason the tests ask for the expected counts along with
        // this.
        for (const UIBasePanel* panel :
             {UIMgr::GetPanel<DisassemblePanelNew>().Base(), UIMgr::GetPanel<ItemDeletePanelNew>().Base(),
              UIMgr::GetPanel<UIPeaceComposePopup>().Base()})
            if (panel && panel->isBlockPrevBtn) return false;
        return ports::IsInGameActive() && ports::GetMainPlayer().isUsable && Known() == Real() &&
               !GameCoreManager::instance()->IsReconnecting();
    }
    // Compares at once, without waiting, so it belongs after an Until that has seen the outcome.
    // Unlike Agree, it prints both sets when they differ.
    void ExpectAgreement() { EXPECT_EQ(Known(), Real()); }
};

TEST_F(BagTest, SellsRoomAndWears) {
    Give(kHelmet, 1);
    UIMgr::OpenPanel<InventoryPanelNew>();
    // Gold is a stack like others, with the id 2.
    const uint64_t gold = Owned(2);
    const uint32_t slots = NetData::GetcharSlotInfoInvenNormalSlotCount();
    // The cell to press next has no item, hence the id 0. The list is scrolled back afterwards for
    // the helmet's cell.
    ui::test::Wheel(Await("scroll"), -200);
    PressCell(0);
    for (int more = 0; more < 4; ++more) Press("btnPlus");
    Press("okBtn");
    EXPECT_TRUE(practice.Until([&] { return NetData::GetcharSlotInfoInvenNormalSlotCount() == slots + 5; }));
    // The amount starts at one, so four presses on plus make five slots, and 50 for five is 10 a
    // slot.
    EXPECT_EQ(Owned(2), gold - 50);
    ui::test::Wheel(Await("scroll"), 200);

    // A lock holds it back from all that can't be undone.
    PressCell(kHelmet);
    // Locks first and unlocks second, so that the helmet ends up free again and the buttons are
    // seen in both states.
    for (bool isLocked : {true, false}) {
        Press("lockBtn");
        EXPECT_TRUE(practice.Until([=] { return Helmet().IsLock == isLocked; }));
        Wait();
        const UIItemInfoPanel* window = UIMgr::GetPanel<UIItemInfoPanel>();
        for (const ui::Button* button : {&window->dismantleBtn, &window->deleteBtn, &window->enhanceBtn})
            EXPECT_EQ(button->IsInteractable(), !isLocked) << button->Name();
    }

    // A second press wears it.
    const auto power = NetData::GetTotalComBatPower();
    PressCell(kHelmet);
    EXPECT_TRUE(practice.Until([&] { return NetData::GetTotalComBatPower() > power; }));
    ExpectAgreement();

    // Stacks have no serial, so their id takes its place. Two lists are equal only if the same
    // things stand in the same order.
    const auto order = [] {
        std::vector<uint64_t> serials;
        for (const InvenSlotData& item : UIMgr::GetPanel<InventoryPanelNew>()->GetCurrentInven())
            serials.push_back(item.gsn ? item.gsn : item.tid);
        return serials;
    };
    // Comes after the bag was opened, so that the order to be kept includes something new. Then
    // the character leaves and logs in again, and the client must arrive at the same order.
    Give(kSword, 1);
    const auto before = order();
    Press("closeBtn");
    GoBack();
    Press("loginButton");
    ASSERT_TRUE(practice.Until([] { return Reach("menuListBtn"); }));
    UIMgr::OpenPanel<InventoryPanelNew>();
    Wait();
    EXPECT_EQ(order(), before);
    EXPECT_TRUE(NetData::HasMatchedPresetByTidNGsn(NetData::m_PresetIndex, kHelmet, Helmet().Gsn)) << "still worn";

    // The connection breaks at the reply, when the server has already added the slot. The request
    // goes out directly, as the bag's own buttons have been tried above.
    practice.server->game.faults.Misbehave("res_ExtendInvenNormalSlot", Fault::Cut);
    MClient::ReqExtendInvenNormalSlots(1);
    ASSERT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<UIToastErrorMassage>(); }));
    // The cast below isn't checked: the first thing this panel declares has to stay its text.
    const ui::Node* toast = UIMgr::GetPanel<UIToastErrorMassage>()->Declared()[0];
    EXPECT_EQ(static_cast<const ui::Text*>(toast)->Value(), "The connection to the server was lost.")
        << "it was done, so nobody should try again";
    Look("line-cut");
}

TEST_F(BagTest, TakesApartWhatTheSettingsSayWhateverGoesWrong) {
    Give(kRareSword, 1);  // better than what is worn, so it stays
    Give(2, 5000);
    UIMgr::OpenPanel<DisassemblePanelNew>(eInvenMenuType::Normal);
    Press("btnAutoSetting");
    Press("ItemTypeAll");
    Press("GradeAll");
    Press("okBtn");
    int refused = 0;
    // Each round adds three swords to the worn one, and normally that one alone is left. A refusal
    // leaves one more, which makes two, and just one round may end so.
    ForEachFault({"res_DecompositionEquip"}, [&] {
        UIMgr::PanelsAllClose();
        Give(kSword, 3);
        // At least, not exactly: after a round that left two, the next one starts with five, and
        // it has to get rid of the leftover as well.
        EXPECT_GE(CountOf(kSword), 4u) << "with the worn one";
        UIMgr::OpenPanel<DisassemblePanelNew>(eInvenMenuType::Normal);
        Press("btnAutoRegist");
        Press("DisassembleButton");
        EXPECT_TRUE(practice.Until([&] { return Agree() && CountOf(kSword) <= 2; }, kFrame));
        EXPECT_EQ(CountOf(kRareSword), 1u);
        refused += CountOf(kSword) == 2;
    });
    EXPECT_EQ(refused, 1);
    ExpectAgreement();
}

TEST_F(BagTest, TakesWorthlessDropsApartByItself) {
    // Sets up the rule for all types and grades, switches on its use without asking and confirms
    // that. Nothing is pressed from here on: the drops below have to set it off.
    UIMgr::OpenPanel<DisassemblePanelNew>(eInvenMenuType::Normal);
    Press("btnAutoSetting");
    Press("ItemTypeAll");
    Press("GradeAll");
    Press("okBtn");
    Press("AutoDisassembleToggle");
    Press("twoBtnYesComp");
    Press("closeBtn");

    Player& player = *practice.server->game.FindPlayer(NetData::GetCharInfoCuid());
    const Things before = Known();
    practice::DropItem(player, kSword, 1);
    practice::DropItem(player, kRareSword, 1);
    // One kSword is there before the drop too, so its count alone proves nothing. The rare sword,
    // dropped after it, shows that the drops have arrived, and Agree that nothing is still under
    // way.
    EXPECT_TRUE(practice.Until([&] { return Agree() && CountOf(kRareSword) == 1 && CountOf(kSword) == 1; }));
    // The rare sword accounts for one more entry. A stack that merely grows changes its pair but
    // not the size, so the materials must include a kind the bag had none of.
    EXPECT_GT(Known().size(), before.size() + 1) << "the materials of the plain one came, too";
}

TEST_F(BagTest, ThrowsAwayWhatWasChosenWhateverGoesWrong) {
    // Not done through Give, which has no way to ask for an enchanted sword, and only such a one
    // brings up the question tested here.
    practice::ResultGetItem got;
    got.recv_equip_array.push_back(practice::GiveEquipment({*practice.server, Mine()}, kSword, 1));
    RecvHandler::AddResultItems(protocol::Shared<practice::ResultGetItem>(new practice::ResultGetItem(got)));
    UIMgr::OpenPanel<ItemDeletePanelNew>();
    Await("a piece", [] { return CellOf(kPiece); });
    PressCell(kSword);
    Await("itemNameMainText");
    EXPECT_FALSE(Reach("lockBtn")) << "here it would do nothing";
    // The second press chooses the sword, as in Pick, which isn't used because the item's window
    // has to be looked at in between.
    PressCell(kSword);
    Wait();
    // The refusal comes first: at the start of the second round there must still be two swords,
    // the worn one and this one, which shows that saying no threw nothing away.
    for (const char* answer : {"twoBtnNoComp", "twoBtnYesComp"}) {
        EXPECT_EQ(CountOf(kSword), 2u) << "it is enchanted: it goes only after a question";
        Press("DeleteButton");
        Press(answer);
        Wait();
    }
    EXPECT_TRUE(practice.Until([] { return CountOf(kSword) == 1; }));

    // A refused one stays, and the next one goes all the same.
    int refused = 0;
    ForEachFault({"res_DelStackableItem"}, [&] {
        UIMgr::PanelsAllClose();
        Give(kPotion, 12);
        Give(kMana, 12);
        UIMgr::OpenPanel<ItemDeletePanelNew>();
        // Read in each round, since what earlier rounds left over adds to the twelve.
        const uint64_t potions = Owned(kPotion), mana = Owned(kMana);
        for (uint32_t tid : {kPotion, kMana}) {
            Pick(tid);
            // From one, four presses lead to five, the number by which each stack must shrink.
            for (int more = 0; more < 4; ++more) Press("btnPlus");
            Press("okBtn");
        }
        Press("DeleteButton");
        // Waits for the mana, which was picked second and must go in every round. The potions may
        // stay, so waiting for them would fail in the round where they are refused.
        EXPECT_TRUE(practice.Until([&] { return Agree() && Owned(kMana) == mana - 5; }, kFrame));
        refused += Owned(kPotion) == potions;
        EXPECT_TRUE(Owned(kPotion) == potions || Owned(kPotion) == potions - 5);
    });
    EXPECT_EQ(refused, 1);

    // A stack has no serial, so its id is given in place of one.
    MClient::OnReqLock(true, projectvosk_enum::eLockType::eLockType_Stack, uint64_t(kPotion));
    EXPECT_TRUE(practice.Until([] { return NetData::GetItemData(kPotion)->IsLock; }));
    const uint64_t locked = Owned(kPotion);
    bool isRefused = false;
    // Goes past the delete panel, so that the request itself is tried on a locked stack. An empty
    // reply means it was refused; the count must then be unchanged.
    MClient::ReqDeleteStackableItem(kPotion, 1, {this, [&](const auto& reply) { isRefused = !reply; }});
    EXPECT_TRUE(practice.Until([&] { return isRefused; }));
    EXPECT_EQ(Owned(kPotion), locked);
    ExpectAgreement();
}

TEST_F(BagTest, KeepsBoxesWhileNothingOfThemFits) {
    // Swords don't stack, so as many of them as there are free slots fill the normal part of the
    // bag to the last one.
    Give(kSword, uint64_t(NetData::GetRemainNormalInvenCount()));
    const uint64_t boxes = Owned(kChoiceBox);
    UIMgr::OpenPanel<UIItemPaymentBoxListPopUp>(uint32_t(kChoiceBox), ~uint64_t(0));
    // A helmet would need a normal slot. The choice must fail with a message and cost no box.
    PressCell(kHelmet);
    Press("okBtn");
    ASSERT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<UIToastErrorMassage>(); }));
    EXPECT_EQ(Owned(kChoiceBox), boxes);
    // The box's window is still open after the failure, so another choice can be made without
    // opening it again.
    PressCell(kRune);
    Press("okBtn");
    EXPECT_TRUE(practice.Until([=] { return Owned(kChoiceBox) == boxes - 1; })) << "runes have slots of their own";
    ExpectAgreement();
}

TEST_F(BagTest, OpensBoxesAndMakesWholesOfPieces) {
    Give(kChoiceBox, 2);
    const uint64_t boxes = Owned(kChoiceBox);
    UIMgr::OpenPanel<UIItemPaymentBoxListPopUp>(uint32_t(kChoiceBox), ~uint64_t(0));
    // The potion with the next id, of which the character must own none yet: the count below is
    // exactly the ten from one box.
    PressCell(kPotion + 1);
    Look("box-chosen");
    Press("okBtn");
    EXPECT_TRUE(practice.Until([] { return Owned(kPotion + 1) == 10; }));
    EXPECT_EQ(Owned(kChoiceBox), boxes - 1);
    // Lets the list of choices go away before other panels open. Nothing is checked here.
    practice.Until([] { return !Reach("horizontalScroll"); });

    // Fills up to exactly 25 and 12. The subtraction is unsigned, so the character must not own
    // more than that beforehand, or a huge number would be asked for.
    Give(kPiece, 25 - Owned(kPiece));
    Give(kGemPiece, 12 - Owned(kGemPiece));
    using Dots = std::vector<uint64_t>;
    // The ids of the pieces that are enough for a whole and so carry a red dot.
    const auto dots = [] { return ReddotMgr::GetContenstUpdateValue(eReddotContentsType::InventoryPieceCompose); };
    EXPECT_THAT(dots(), testing::UnorderedElementsAre(kPiece, kGemPiece));
    // After a new login the client has to find out again which pieces are enough, without any of
    // them having just arrived.
    GoBack();
    Press("loginButton");
    ASSERT_TRUE(practice.Until([] { return Reach("menuListBtn"); }));
    EXPECT_THAT(dots(), testing::UnorderedElementsAre(kPiece, kGemPiece)) << "they still wait";
    UIMgr::OpenPanel<UIPieceComposeRegisterPopup>(uint32_t(kPiece));
    Look("compose-one");
    Press("maxBtn");
    Press("composeBtn");
    // The most that can be made takes 20 of the 25 pieces. The 5 left aren't enough for another,
    // so the dot goes below, while that of the other kind stays.
    EXPECT_TRUE(practice.Until([] { return Owned(kPiece) == 5; }));
    // New equipment is added at the end of the list, so the last entry is the one just made.
    EXPECT_EQ(NetData::GetEquipmentInfos().back()->EnchantGrade, 3u) << "as its pieces promise";
    Press("closeBtn");
    EXPECT_EQ(dots(), Dots{kGemPiece});

    UIMgr::OpenPanel<InventoryPanelNew>(BagView{.menu = eInvenMenuType::Piece});
    Press("lumpComposeBtn");
    Look("compose-all");
    Press("composeBtn");
    // Of the twelve, ten are used up and two remain, too few for a dot.
    EXPECT_TRUE(practice.Until([] { return Owned(kGemPiece) == 2; }));
    Await("itemSlotList");
    Look("composed");
    Press("closeBtn");
    EXPECT_EQ(dots(), Dots{});
    ExpectAgreement();
}

// A refused kind stays; of all that was made the player sees a result.
TEST_F(BagTest, MakesWholesOfAllPiecesWhateverGoesWrong) {
    int refused = 0;
    ForEachFault({"res_UseStackableItem"}, [&] {
        UIMgr::PanelsAllClose();
        // After a round that went well, 5 are left and 20 are added; after a refused one all 25
        // are still there and nothing is missing.
        Give(kPiece, 25 - Owned(kPiece));
        Give(kGemPiece, 12 - Owned(kGemPiece));
        UIMgr::OpenPanel<InventoryPanelNew>(BagView{.menu = eInvenMenuType::Piece});
        Press("lumpComposeBtn");
        Press("composeBtn");
        EXPECT_TRUE(practice.Until([&] { return UIMgr::isOpenPanel<UIPeaceComposeResultPanel>() && Agree(); }, kFrame));
        // These must be used up in every round, so a single refusal may hold back the other kind
        // but not stop the whole run.
        EXPECT_EQ(Owned(kGemPiece), 2u);
        const bool isRefused = Owned(kPiece) == 25;
        EXPECT_TRUE(isRefused || Owned(kPiece) == 5) << Owned(kPiece);
        refused += isRefused;
        // Each kind yields two entries in the result: four if both went through, two if kPiece was
        // refused.
        EXPECT_EQ(UIMgr::GetPanel<UIPeaceComposeResultPanel>()->itemSlotList.Count(), isRefused ? 2 : 4);
    });
    EXPECT_EQ(refused, 1);
    ExpectAgreement();
}

TEST_F(BagTest, ShowsThingsAsTheyAreNow) {
    Give(kHelmet, 1);
    Give(kPotion, 5);
    UIMgr::OpenPanel<InventoryPanelNew>();
    Wait();
    // Held across the calls of OpenPanel below, which show the same bag again with another view.
    const platform::Ref<InventoryPanelNew> bag = UIMgr::GetPanel<InventoryPanelNew>();
    const uint32_t last = bag->GetCurrentInven().back().tid;
    // If the last item were the first already, the check after moving it to the front would prove
    // nothing.
    ASSERT_NE(bag->GetCurrentInven().front().tid, last);
    UIMgr::OpenPanel<InventoryPanelNew>(BagView{.firstTid = last});
    Wait();
    EXPECT_EQ(bag->GetCurrentInven().front().tid, last);

    UIMgr::OpenPanel<InventoryPanelNew>(BagView{.menu = eInvenMenuType::Piece});
    Wait();
    // No pieces are given here: the character must start with enough of them for a badge.
    EXPECT_TRUE(HasBadge(kPiece));
    UIMgr::OpenPanel<InventoryPanelNew>();
    Wait();
    EXPECT_FALSE(HasBadge(bag->GetCurrentInven().front().tid)) << "which has the place of the piece now";

    PressCell(kHelmet);
    Wait();
    const uint64_t helmet = UIMgr::GetPanel<UIItemInfoPanel>()->Shown().item.gsn;
    // Changed on the client alone; the event is what tells the open window to show it. The server
    // doesn't know of it, so this test can't end with ExpectAgreement.
    NetData::GetEquipmentInfo(helmet)->EnchantGrade = 4;
    EventListner::TriggerEvent(events::EquipmentUpdate, helmet, kHelmet);
    Wait();
    EXPECT_EQ(static_cast<ui::Text&>(Await("itemGradeMainText")).Value(), "+4");
    NetData::DeleteEquipmentInfo(helmet);
    // There is no Wait before this, so the window has to close while the item is being deleted,
    // not some frames later.
    EXPECT_FALSE(UIMgr::isOpenPanel<UIItemInfoPanel>());

    UIMgr::OpenPanel<UIItemPaymentBoxPopUp>(999u, uint64_t(0));
    EXPECT_FALSE(UIMgr::isOpenPanel<UIItemPaymentBoxPopUp>()) << "there is no such box";
}

TEST_F(BagTest, ComparesWithWhatIsWornBesideAShopToo) {
    Give(kRareSword, 1);
    // Everything is closed after each round, so that the second comparison can't be one left over
    // from the first.
    for (const eInvenOpenType mode : {eInvenOpenType::MyInven, eInvenOpenType::Shop}) {
        UIMgr::OpenPanel<InventoryPanelNew>(BagView{.mode = mode});
        Wait();
        PressCell(kRareSword);
        Press("comparisonBtn");
        Wait();
        const UIItemInfoSubPanel* worn = UIMgr::GetPanel<UIItemInfoSubPanel>();
        ASSERT_TRUE(worn && worn->isActiveObj());
        // The bag shows the rare sword, and beside it must stand the plain one that is worn.
        EXPECT_EQ(worn->Shown().item.tid, kSword);
        UIMgr::PanelsAllClose();
    }
}

TEST_F(BagTest, LeavesWornCrestsToTheirOwnWindow) {
    // An entry in the current crest preset makes the crest count as worn, here on the client
    // alone. It takes the last crest in the list, which has to be a kCrest for the cell pressed
    // below.
    auto entry = protocol::New<NetData::PresetData>();
    entry->Gsn = NetData::GetCrestInfos().back()->Gsn;
    entry->PresetIndex = NetData::m_CrestPresetIndex;
    entry->SlotType = projectvosk_enum::eEquipSlotType::EquipSlotType_CrestSub;
    NetData::AddEquipPreset(entry, true);
    UIMgr::OpenPanel<InventoryPanelNew>();
    Wait();
    PressCell(kCrest);
    Wait();
    EXPECT_EQ(UIMgr::GetPanel<UIItemInfoPanel>()->equipBtn.Value(), "Equip");
}

TEST_F(BagTest, LeadsToWhereThingsComeFrom) {
    // Takes the place's position in the list of sources, counted from zero, so the calls below
    // depend on the order of that list: for the potion the monsters are third, for the sword the
    // smith is first.
    const auto follow = [this](size_t place) {
        SourceInfoPanel* sources = UIMgr::GetPanel<SourceInfoPanel>();
        ui::test::Press(sources->ScrollRect.At(int(place))->Btn_Tel);
        Wait();
    };
    // A potion: on foot to a monster that leaves one.
    ports::ShowGetItemContentsLinkPanel(kPotion);
    Wait();
    EXPECT_TRUE(UIMgr::isOpenPanel<UIItemInfoPanel>());
    follow(2);
    EXPECT_FALSE(UIMgr::isOpenPanel<SourceInfoPanel>() || UIMgr::isOpenPanel<UIItemInfoPanel>());
    const platform::Ref<DropMonsterPopup> monsters = UIMgr::GetPanel<DropMonsterPopup>();
    ASSERT_TRUE(monsters);
    // A copy of where the player stood, to measure the way from.
    const auto place = ports::GetMainPlayer().position;
    ui::test::Press(monsters->ScrollRect.At(0)->button);
    // Answering no means going on foot. The popup must then close, which empties the Ref, and the
    // player must get more than 3 away from the start.
    Press("twoBtnNoComp");
    EXPECT_TRUE(practice.Until(
        [=] { return !monsters && platform::Distance(ports::GetMainPlayer().position, place) > 3; }, kFrame));

    // A sword: to the smith by the map.
    ports::ShowGetItemContentsLinkPanel(kSword);
    Wait();
    follow(0);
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
    // STR is handed over as the present choice, so its slot, the second one on the first tab, must
    // be marked. The second slot of the next tab is DEX; pressing it must report it once and close
    // the panel.
    UIMgr::OpenPanel<UIStatSortPopupPanel>(
        platform::Bound<void(eActorStat)>{this, [&](eActorStat stat) { chosen.push_back(stat); }},
        eActorStat::ActorStat_STR);
    Wait();
    const platform::Ref<UIStatSortPopupPanel> sort = UIMgr::GetPanel<UIStatSortPopupPanel>();
    EXPECT_TRUE(sort->slotGrid.At(1)->selectFrame.IsSwitchedOn());
    sort->topStatTypeTab.SetTabSelectByIdx(1);
    Wait();
    ui::test::Press(sort->slotGrid.At(1)->slotToggle);
    EXPECT_THAT(chosen, testing::ElementsAre(eActorStat::ActorStat_DEX));
    EXPECT_FALSE(UIMgr::isOpenPanel<UIStatSortPopupPanel>());

    UIMgr::ShowStatStatInfoPanel({Gain(12, 0.6f), Gain(12, 25), Gain(34, -1.5f)});
    std::vector<std::string> shown;
    // Asked again and again while the panel runs. It notes a text only when it differs from the
    // last one, so a value that stays for many frames counts once. It ends when the panel is gone,
    // but not before something was shown, as the panel may not be open yet at first.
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

TEST_F(BagTest, Pictures) {
    if (!getenv("VOSK_PICTURES")) GTEST_SKIP() << "for the eye alone";
    Give(kPotion, 20);
    // The rare sword comes last, so that it is the newest equipment, which the picture of an item
    // and its comparison use.
    for (uint32_t tid : {301001u, 303002u, 501001u, 501002u, 501003u, 601001u, kRareSword}) Give(tid, 1);
    UIMgr::OpenPanel<InventoryPanelNew>();
    Press("weightBtn");
    Look("bag");
    UIMgr::OpenPanel<InventoryPanelNew>(BagView{.menu = eInvenMenuType::Rune});
    Look("bag-runes");
    UIMgr::OpenPanel<InventoryPanelNew>(BagView{.menu = eInvenMenuType::Piece});
    Look("bag-pieces");
    UIMgr::Close<InventoryPanelNew>();
    const auto show = [&](const InvenSlotData& item, const char* name) {
        UIMgr::OpenPanel<UIItemInfoPanel>(ItemView::Owned(item, OpenInfoPanelType::INVENTORY));
        Look(name);
    };
    // Takes the last entry of a list, which must not be empty.
    const auto newest = [](const auto& all) { return InvenSlotData(all.back()->Tid, 1, all.back()->Gsn); };
    show(newest(NetData::GetEquipmentInfos()), "item-sword");
    Press("comparisonBtn");
    Look("item-compare");
    show(newest(NetData::GetRuneInfoList()), "item-rune");
    show(newest(NetData::GetCrestInfos()), "item-crest");
    show(InvenSlotData(kPiece, 12), "item-piece");
    // Made without ItemView::Owned, unlike those above, so it is shown as a mere description and
    // not as a thing in the bag.
    UIMgr::OpenPanel<UIItemInfoPanel>(ItemView{.item = InvenSlotData(kSword, 1)});
    Look("item-tooltip");
    // Closes everything between pictures, so that the next one doesn't show panels of the one
    // before.
    UIMgr::PanelsAllClose();
    UIMgr::OpenPanel<DisassemblePanelNew>(eInvenMenuType::Normal);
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
