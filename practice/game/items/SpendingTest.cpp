/*
 * Plays the ways in which items leave the bag: taken apart, thrown away, opened, used or put
 * together from pieces. The tests press through the real windows and then compare the client's
 * list of things with the server's, through Agree and ExpectAgreement. Several run the same steps
 * once for each fault in the server's answer. There, one refused request must cost only its own
 * item, while the rest of the batch still goes through.
 */
#include "client/model/character/CharInfo.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Items.h"
#include "client/time/ServerTime.h"
#include "features/inventory/bag/InventoryPanelNew.h"
#include "features/inventory/pieces/UIPeaceComposeResultPanel.h"
#include "practice/game/items/BagPlay.h"
#include "rules/items/ItemExpiry.h"
#include "ui/actions/UseItem.h"
#include "ui/doors/Inventory.h"
#include "ui/message/MessageViews.h"

namespace {

struct SpendingTest : BagPlay {};

TEST_F(SpendingTest, TakesApartWhatTheSettingsSayWhateverGoesWrong) {
    Give(kRareSword, 1);  // better than what is worn, so it stays
    // What taking apart costs, enough for all the rounds.
    Give(2, 5000);
    UIMgr::OpenPanel<DisassemblePanelNew>(eInvenMenuType::Normal);
    Press("btnAutoSetting");
    Press("ItemTypeAll");
    Press("GradeAll");
    Press("okBtn");
    int refused = 0;
    ForEachFault({"res_DecompositionEquip"}, [&] {
        UIMgr::PanelsAllClose();
        Give(kSword, 3);
        // One worn and three new make 4. After a round with a refusal one more is left over, so it
        // can be 5.
        EXPECT_GE(CountOf(kSword), 4u) << "with the worn one";
        UIMgr::OpenPanel<DisassemblePanelNew>(eInvenMenuType::Normal);
        Press("btnAutoRegist");
        Press("DisassembleButton");
        // In the end only the worn one is left, or two if the request for one was refused.
        EXPECT_TRUE(practice.Until([&] { return Agree() && CountOf(kSword) <= 2; }, kFrame));
        EXPECT_EQ(CountOf(kRareSword), 1u);
        refused += CountOf(kSword) == 2;
    });
    // Just one of the faults is a refusal. After the others, all the swords must be gone in spite
    // of the fault.
    EXPECT_EQ(refused, 1);
    ExpectAgreement();
}

TEST_F(SpendingTest, TakesWorthlessDropsApartByItself) {
    UIMgr::OpenPanel<DisassemblePanelNew>(eInvenMenuType::Normal);
    Press("btnAutoSetting");
    Press("ItemTypeAll");
    Press("GradeAll");
    Press("okBtn");
    Press("AutoDisassembleToggle");
    Press("twoBtnYesComp");
    Press("closeBtn");

    // Set on the server here and on the client in the next line, so that both sides judge the
    // dropped sword alike.
    for (const auto& item : Mine().state.EquipmentInfos) item->PowerId = 3;  // no sword of its kind is better
    for (const auto& item : NetData::GetEquipmentInfos()) item->PowerId = 3;
    Player& player = *practice.server->game.FindPlayer(NetData::GetCharInfoCuid());
    const Things before = Known();
    practice::DropItem(player, kSword, 1);
    practice::DropItem(player, kRareSword, 1);
    EXPECT_TRUE(practice.Until([&] { return Agree() && CountOf(kRareSword) == 1 && CountOf(kSword) == 1; }));
    // The rare sword is one new thing. More than one means that something came from the plain
    // sword as well.
    EXPECT_GT(Known().size(), before.size() + 1) << "the materials of the plain one came, too";
}

TEST_F(SpendingTest, TakesApartWhatABoxBrings) {
    constexpr uint32_t kPouch = 310202, kSeal = 140009;  // five of them come with two runes
    // Grades 3 and 4 are taken apart without asking. The setting outlives the test, so it is put
    // back at the end.
    InGameHelper::RuneDisassembleSettintDataSet::SetData({.listIdxGrade = {3, 4}, .isAutoDisassemble = true});
    Give(2, 1000);
    Give(kPouch, 1);
    const size_t runes = NetData::GetRuneInfoList().size();
    const uint64_t seals = Owned(kSeal);
    UILogic::UseStackItem(kPouch, 1, 0);
    // Five from the pouch and one for each of its two runes make 7, and the number of runes stays
    // as it was.
    EXPECT_TRUE(Comes([&] { return Owned(kSeal) == seals + 7; }));
    EXPECT_EQ(NetData::GetRuneInfoList().size(), runes);
    ExpectAgreement();
    InGameHelper::RuneDisassembleSettintDataSet::SetData({});
}

TEST_F(SpendingTest, ADraughtWorksInTheWorldAndABorrowedSwordGoesBack) {
    constexpr uint32_t kHaste = 222101, kBorrowedSword = 101092;
    Give(kHaste, 2);
    Give(kBorrowedSword, 1);
    UILogic::UseStackItem(kHaste, 1, 0);
    EXPECT_TRUE(practice.Until([] { return Owned(kHaste) == 1; }));
    UIMgr::OpenPanel<InventoryPanelNew>();
    Wait();
    PressCell(kBorrowedSword);
    Look("borrowed-sword");
    for (const auto& item : NetData::GetEquipmentInfos())
        if (item->Tid == kBorrowedSword)
            EXPECT_NEAR((ItemHelper::GetExpireDate(item->Tid, item->Gsn) - ServerTime::Now()).TotalDays(), 3, 0.1);
}

TEST_F(SpendingTest, ThrowsAwayWhatWasChosenWhateverGoesWrong) {
    practice::ResultGetItem got;
    // Given with an enchantment of 1, so that throwing it away raises the question.
    got.recv_equip_array.push_back(practice::GiveEquipment({*practice.server, Mine()}, kSword, 1));
    RecvHandler::AddResultItems(protocol::Shared<practice::ResultGetItem>(new practice::ResultGetItem(got)));
    UIMgr::OpenPanel<ItemDeletePanelNew>();
    Await("a piece", [] { return CellOf(kPiece); });
    PressCell(kSword);
    Await("itemNameMainText");
    EXPECT_FALSE(Reach("lockBtn")) << "here it would do nothing";
    PressCell(kSword);
    Wait();
    // First no, then yes. The count at the start of the second round shows that no took nothing.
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
        const uint64_t potions = Owned(kPotion), mana = Owned(kMana);
        for (uint32_t tid : {kPotion, kMana}) {
            Pick(tid);
            // The number starts at 1, so four presses make 5.
            for (int more = 0; more < 4; ++more) Press("btnPlus");
            Press("okBtn");
        }
        Press("DeleteButton");
        // The second kind has to go in each round, whatever became of the first.
        EXPECT_TRUE(practice.Until([&] { return Agree() && Owned(kMana) == mana - 5; }, kFrame));
        refused += Owned(kPotion) == potions;
        EXPECT_TRUE(Owned(kPotion) == potions || Owned(kPotion) == potions - 5);
    });
    EXPECT_EQ(refused, 1);

    MClient::OnReqLock(true, projectvosk_enum::eLockType::eLockType_Stack, uint64_t(kPotion));
    EXPECT_TRUE(practice.Until([] { return NetData::GetItemData(kPotion)->IsLock; }));
    const uint64_t locked = Owned(kPotion);
    bool isRefused = false;
    // Sent straight to the server, past the window, so it is the server that must respect the
    // lock.
    MClient::ReqDeleteStackableItem(kPotion, 1, {this, [&](const auto& reply) { isRefused = !reply; }});
    EXPECT_TRUE(practice.Until([&] { return isRefused; }));
    EXPECT_EQ(Owned(kPotion), locked);
    ExpectAgreement();
}

TEST_F(SpendingTest, KeepsBoxesWhileNothingOfThemFits) {
    // Fills the bag to its last free slot, so that a helmet no longer fits.
    Give(kSword, uint64_t(NetData::GetRemainNormalInvenCount()));
    const uint64_t boxes = Owned(kChoiceBox);
    UIMgr::OpenPanel<UIItemPaymentBoxListPopUp>(uint32_t(kChoiceBox), ~uint64_t(0));
    PressCell(kHelmet);
    Press("okBtn");
    ASSERT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<UIToastErrorMassage>(); }));
    EXPECT_EQ(Owned(kChoiceBox), boxes);
    // Chosen in the same window, which has to stay usable after the refusal.
    PressCell(kRune);
    Press("okBtn");
    EXPECT_TRUE(practice.Until([=] { return Owned(kChoiceBox) == boxes - 1; })) << "runes have slots of their own";
    ExpectAgreement();
}

TEST_F(SpendingTest, OpensBoxesAndMakesWholesOfPieces) {
    Give(kChoiceBox, 2);
    const uint64_t boxes = Owned(kChoiceBox);
    UIMgr::OpenPanel<UIItemPaymentBoxListPopUp>(uint32_t(kChoiceBox), ~uint64_t(0));
    PressCell(kPotion + 1);
    Look("box-chosen");
    Press("okBtn");
    EXPECT_TRUE(practice.Until([] { return Owned(kPotion + 1) == 10; }));
    EXPECT_EQ(Owned(kChoiceBox), boxes - 1);
    practice.Until([] { return !Reach("horizontalScroll"); });

    // Fills up to 25 whatever is there already, which must not be more, as the difference is
    // unsigned.
    Give(kPiece, 25 - Owned(kPiece));
    Give(kGemPiece, 12 - Owned(kGemPiece));
    using Dots = std::vector<uint64_t>;
    const auto dots = [] { return ReddotMgr::GetContenstUpdateValue(eReddotContentsType::InventoryPieceCompose); };
    EXPECT_THAT(dots(), testing::UnorderedElementsAre(kPiece, kGemPiece));
    GoBack();
    Press("loginButton");
    ASSERT_TRUE(practice.Until([] { return Reach("menuListBtn"); }));
    EXPECT_THAT(dots(), testing::UnorderedElementsAre(kPiece, kGemPiece)) << "they still wait";
    UIMgr::OpenPanel<UIPieceComposeRegisterPopup>(uint32_t(kPiece));
    Look("compose-one");
    Press("maxBtn");
    Press("composeBtn");
    // The largest number uses 20 of the 25, and the rest of 5 stays.
    EXPECT_TRUE(practice.Until([] { return Owned(kPiece) == 5; }));
    EXPECT_EQ(NetData::GetEquipmentInfos().back()->EnchantGrade, 3u) << "as its pieces promise";
    Press("closeBtn");
    // Putting the pieces together clears their dot, while the other kind keeps its own.
    EXPECT_EQ(dots(), Dots{kGemPiece});

    UIMgr::OpenPanel<InventoryPanelNew>(BagView{.menu = eInvenMenuType::Piece});
    Wait();
    PressCell(kGemPiece);
    EXPECT_EQ(dots(), Dots{}) << "it was looked at";
    Press("lumpComposeBtn");
    Look("compose-all");
    Press("composeBtn");
    EXPECT_TRUE(practice.Until([] { return Owned(kGemPiece) == 2; }));
    Await("itemSlotList");
    Look("composed");
    Press("closeBtn");
    EXPECT_EQ(dots(), Dots{});
    ExpectAgreement();
}

// A refused kind stays; of all that was made the player sees a result.
TEST_F(SpendingTest, MakesWholesOfAllPiecesWhateverGoesWrong) {
    int refused = 0;
    ForEachFault({"res_UseStackableItem"}, [&] {
        UIMgr::PanelsAllClose();
        // After a good round 5 are left and 20 are added; after a refused one all 25 are still
        // there and none are added.
        Give(kPiece, 25 - Owned(kPiece));
        Give(kGemPiece, 12 - Owned(kGemPiece));
        UIMgr::OpenPanel<InventoryPanelNew>(BagView{.menu = eInvenMenuType::Piece});
        Press("lumpComposeBtn");
        Press("composeBtn");
        // The result has to appear in the refused round too, as the other kind was made.
        EXPECT_TRUE(practice.Until([&] { return UIMgr::isOpenPanel<UIPeaceComposeResultPanel>() && Agree(); }, kFrame));
        EXPECT_EQ(Owned(kGemPiece), 2u);
        const bool isRefused = Owned(kPiece) == 25;
        EXPECT_TRUE(isRefused || Owned(kPiece) == 5) << Owned(kPiece);
        refused += isRefused;
        // Two of the four results come from the first kind, so they are missing when it was
        // refused.
        EXPECT_EQ(UIMgr::GetPanel<UIPeaceComposeResultPanel>()->itemSlotList.Count(), isRefused ? 2 : 4);
    });
    EXPECT_EQ(refused, 1);
    ExpectAgreement();
}

}  // namespace
