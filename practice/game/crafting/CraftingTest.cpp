/*
 * Plays the crafting window through its buttons against a practice server in the same process, and
 * checks what the player ends up with. Owned tells what the client believes and Theirs what the
 * server holds, so most tests end by comparing the two. The fixture adds storage and result
 * helpers to those of EnhanceTest, and injected faults delay or cut messages to show that nothing
 * is spent twice or lost.
 */
#include "client/model/items/Inventory.h"
#include "client/model/storage/Storage.h"
#include "client/requests/Items.h"
#include "client/requests/Trade.h"
#include "features/crafting/UIMakingPanel.h"
#include "features/inventory/sources/SourceInfoPanel.h"
#include "gamedata/rows/MakeItem_InfoTable.h"
#include "practice/game/enhancement/EnhanceTest.h"
#include "ui/message/MessageViews.h"
#include "ui/panel/Ports.h"

class UIMakingResultPanel;

namespace {

// These are items; the next line holds the recipes, which are what the window is opened with.
constexpr uint32_t kTail = 140001, kTusk = 140002, kOre = 140007, kPotion = 220101, kStrongPotion = 220102;
constexpr uint32_t kPotions = 700101, kStrongPotions = 700103, kHaste = 700105, kScrolls = 700201, kAlchemy = 700203;

struct CraftingTest : EnhanceTest {
    void SetUp() override {
        EnhanceTest::SetUp();
        practice::GiveExp(Me(), 2'500);  // to level 5
        Wait();
    }
    static UIMakingPanel& Window() { return *UIMgr::GetPanel<UIMakingPanel>(); }
    // Moves a stack, with gsn 0, or a single piece into the storage, and returns once the client
    // has seen it. A stack is awaited by its falling count, a piece by its new position.
    void Store(uint32_t tid, uint64_t gsn, uint64_t count) {
        std::vector<protocol::Shared<razevazurov_urediv::StorageItemInfo>> items;
        auto& line = protocol::Add(items);
        line.item_tid = tid;
        line.item_gsn = gsn;
        line.item_count = count;
        const uint64_t before = Owned(tid);
        MClient::OnReqInvenToStorage(items);
        ASSERT_TRUE(Comes([=] {
            const auto* piece = NetData::GetEquipmentInfo(gsn);
            return gsn ? piece->ItemPosition == NetData::eItemPosition::ItemPosition_Storage
                       : Owned(tid) == before - count;
        }));
    }
    // Read from the server's state; an item that isn't stored counts as 0.
    uint64_t InStorage(uint32_t tid) {
        for (const auto& stack : Mine().state.listStorageInfo)
            if (stack->ItemTid == tid) return stack->ItemCount;
        return 0;
    }
    void SeeResults(const char* picture) {
        Await("skipBtn");
        Wait(0.8);
        Look(picture);
        // The results may all be shown by now, and then there is nothing left to skip, so the
        // button is pressed only if it is there.
        if (ui::Node* skip = Reach("skipBtn")) ui::test::Press(*skip);
        Press("okBtn");
        EXPECT_TRUE(Comes([] { return !UIMgr::isOpenPanel<UIMakingResultPanel>(); }));
    }
    // Compares the stacks by amount, but gear only by the number of pieces.
    void ExpectSameOnBothSides(std::initializer_list<uint32_t> stacks) {
        for (const uint32_t tid : stacks) EXPECT_EQ(Owned(tid), Theirs(tid)) << tid;
        EXPECT_EQ(NetData::GetEquipmentInfos().size(), Mine().state.EquipmentInfos.size());
    }
};

}  // namespace

TEST_F(CraftingTest, TakesSoManyMaterialsAfterAGauge) {
    Give(kTail, 30);
    const uint64_t gold = Owned(kGold), potions = Owned(kPotion);
    Press("menuListBtn");
    Look("craft-menu");
    Press("makeBtn");
    Await("plus10Btn");
    Look("craft-potion");
    Press("plus10Btn");
    // The window starts at one, so plus ten makes eleven, each of which takes one tail.
    EXPECT_EQ(Window().resourceSlots.At(0)->resourceNeedAmount.Value(), "30/11");
    // Holds back the answer so that the window can be watched after the server has already taken
    // the materials.
    practice.server->game.faults.Misbehave("res_MakeItem", Fault::Delay);
    Press("makeBtn");
    Await("cancelBtn");
    // While the gauge runs, nothing has been taken yet.
    EXPECT_EQ(Theirs(kTail), 30u);
    ui::test::Press(Window().subCategoryButtons[0]);  // open already
    Look("craft-gauge");
    ASSERT_TRUE(Comes([this] { return Theirs(kTail) < 30; }));
    EXPECT_EQ(Window().progressBarImage.Share(), 1);
    // The server has made the potions by now, so cancelling must not hide the results that follow.
    Press("cancelBtn");  // too late
    Look("craft-waits");
    SeeResults("craft-result");
    EXPECT_EQ(Owned(kTail), 19u);
    EXPECT_EQ(Owned(kPotion), potions + 11);
    // Three gold for each of the eleven.
    EXPECT_EQ(Owned(kGold), gold - 33);
    ExpectSameOnBothSides({kTail, kPotion, kGold});

    // Whatever leads away from the gauge spends nothing.
    const std::function<void()> ways[] = {
        [this] { Press("cancelBtn"); },
        [] { ui::test::Press(Window().itemSlotScrollRect.At(1)->itemSlotButton); },
        [] { ui::test::Press(Window().subCategoryButtons[1]); },
        [this] { Press("closeBtn"); },
    };
    for (const auto& leave : ways) {
        UIMgr::OpenPanel<UIMakingPanel>(kPotions);
        Press("makeBtn");
        Await("cancelBtn");
        leave();
        // Leaves time for a request that went out in spite of leaving to show itself in the tails
        // or in a result window.
        Wait(5);
        EXPECT_EQ(Theirs(kTail), 19u);
        EXPECT_FALSE(UIMgr::isOpenPanel<UIMakingResultPanel>());
    }
}

// The tails have to come out of the storage before the making can begin, and that answer is
// delayed. Exactly 11 of 30 must be fetched and used, so 19 stay stored and none is left in the
// bag.
TEST_F(CraftingTest, MakesAsManyAsWerePressedHoweverSlowTheStorageIs) {
    Give(kTail, 30);
    Store(kTail, 0, 30);
    UIMgr::OpenPanel<UIMakingPanel>(kPotions);
    Press("plus10Btn");
    practice.server->game.faults.Misbehave("res_StorageToInven", Fault::Delay);
    Press("makeBtn");
    Wait(0.5);
    // The number can't be changed while the tails are on their way.
    EXPECT_FALSE(Reach("clearBtn"));
    SeeResults("craft-slow-storage");
    EXPECT_EQ(Theirs(kTail), 0u);
    EXPECT_EQ(InStorage(kTail), 19u);
}

TEST_F(CraftingTest, BringsWhatIsStoredAndLeavesWhatIsLocked) {
    Give(kOre, 5);
    const uint64_t sword = Give(101001, 1, 3);
    Store(101001, sword, 1);
    Store(kOre, 0, 4);
    // Noted after storing, so that the difference below holds only the price of making and of
    // fetching.
    const uint64_t gold = Owned(kGold);
    ports::ShowGetItemContentsLinkPanel(101002);
    Look("craft-source");
    ui::test::Press(UIMgr::GetPanel<SourceInfoPanel>()->ScrollRect.At(0)->Btn_Tel);
    Await("failureBtn");
    Look("craft-sword");
    Press("failureBtn");
    Look("craft-failure");
    Press("closeBtn");
    Press("makeBtn");
    SeeResults("craft-sword-result");
    // The sword came from the storage and was used up as material.
    EXPECT_FALSE(NetData::GetEquipmentInfo(sword));
    EXPECT_EQ(Owned(kGold), gold - 200 - 12);  // ten for the sword, two for the ore
    ExpectSameOnBothSides({kOre, kGold});

    const uint64_t other = Give(101001, 1, 3);
    Give(kOre, 5);
    Await("makeBtn");
    MClient::OnReqLock(true, projectvosk_enum::eLockType::eLockType_Equip, other);
    // A locked sword doesn't count as material, so the button goes although the ore would suffice.
    EXPECT_TRUE(Comes([] { return !Reach("makeBtn"); }));
    Look("craft-locked");
    ui::test::Press(Window().itemSlotScrollRect.At(2)->itemSlotButton);
    Look("craft-for-masters");
}

TEST_F(CraftingTest, EndsInThreeWaysAndHasLimits) {
    Give(kPotion, 100);
    Give(kTusk, 40);
    UIMgr::OpenPanel<UIMakingPanel>(kStrongPotions);
    Look("craft-kept");
    Press("maxBtn");
    Press("makeBtn");
    Await("skipBtn");
    Wait(5);
    Look("craft-telling");
    Press("skipBtn");
    Look("craft-three-ways");
    Press("okBtn");
    // The outcomes are rolled, so no fixed amounts can be expected, only that both sides agree on
    // them.
    ExpectSameOnBothSides({kPotion, kTusk, kStrongPotion, 140008});

    Give(140004, 30);
    Give(kTail, 30);
    UIMgr::Close<UIMakingPanel>();
    UIMgr::OpenPanel<UIMakingPanel>(kHaste);
    Press("maxBtn");
    Press("makeBtn");
    SeeResults("craft-limited-result");
    // The limit stops at three, although the most possible was asked for.
    EXPECT_EQ(Owned(222101), 3u);
    EXPECT_FALSE(Reach("makeBtn"));
    Look("craft-limit");
    Press("closeBtn");
    // After a new login the client knows the limit only from what the server tells it, so the
    // button must still be missing.
    GoBack();
    Press("loginButton");
    Await("menuListBtn");
    UIMgr::OpenPanel<UIMakingPanel>(kHaste);
    Wait();
    EXPECT_FALSE(Reach("makeBtn"));
}

TEST_F(CraftingTest, GivesGearAndStacksOfAFailureOnce) {
    Give(kOre, 3);
    Give(140008, 3);
    UIMgr::OpenPanel<UIMakingPanel>(kAlchemy);
    Look("craft-alchemy");
    auto& slots = Mine().state.CharSlotInfo->InvenNormalSlotCount;
    const uint32_t all = slots;
    // Leaves exactly one slot free: with 100 slots and 60 of them free, 41 remain, 40 of them in
    // use. The server must then refuse before it takes any ore.
    slots = all - uint32_t(NetData::GetRemainNormalInvenCount()) + 1;  // a failure brings two things
    Press("makeBtn");
    ASSERT_TRUE(Comes([] { return UIMgr::isOpenPanel<UIToastErrorMassage>(); }));
    EXPECT_EQ(Theirs(kOre), 3u);
    slots = all;
    Press("makeBtn");
    SeeResults("craft-failed");
    ExpectSameOnBothSides({kOre, 140008, kTail});
    // The tail is part of what the failure leaves, and it must be counted once.
    EXPECT_EQ(Owned(kTail), 1u);

    UIMgr::Close<UIMakingPanel>();
    Give(140003, 5);
    for (const uint32_t other : {140005u, 140008u}) Give(other, 20);
    UIMgr::OpenPanel<UIMakingPanel>(kScrolls);
    Press("resourceReplaceButton");
    ui::test::Press(Await("slotItemButton"));
    Look("craft-replace");
    Press("okBtn");
    Look("craft-replaced");
    // Another material has taken the place of the ore, so its amount must be the same after the
    // making.
    const uint64_t ore = Owned(kOre);
    Press("makeBtn");
    SeeResults("craft-scroll");
    EXPECT_EQ(Owned(kOre), ore);
    ExpectSameOnBothSides({kOre, 140005, 140008, 140003, 110101});
}

TEST_F(CraftingTest, TakesAtMostOnceWhenTheLineIsCutInTheGauge) {
    Give(kTail, 30);
    // A potion takes one tail, so the sum is the same whether the making went through or not; a
    // loss or a double gain would change it.
    const uint64_t all = Theirs(kTail) + Theirs(kPotion);
    UIMgr::OpenPanel<UIMakingPanel>(kPotions);
    Press("makeBtn");
    Await("cancelBtn");
    practice.server->game.faults.Misbehave("noti_", Fault::Cut);
    practice::DropItem(Me(), kTusk, 1);
    EXPECT_TRUE(Comes([this] { return practice.server->game.faults.AreOver(); }));
    // Presses away whatever the cut left open until the menu is back and both sides agree again.
    PressWhatUntil(
        [] {
            for (const char* button : {"skipBtn", "okBtn", "closeBtn"})
                if (ui::Node* found = Reach(button)) return found;
            return (ui::Node*)nullptr;
        },
        [this] { return Reach("menuListBtn") && Owned(kTail) == Theirs(kTail) && Owned(kPotion) == Theirs(kPotion); });
    EXPECT_EQ(Theirs(kTail) + Theirs(kPotion), all);
    // One making at most, even if it was asked for again after the line came back.
    EXPECT_GE(Theirs(kTail), 29u);
}

// Runs the test below once for each of the two answers, the one to the making and the one to the
// fetching from storage.
struct CraftingFaultsTest : CraftingTest, testing::WithParamInterface<const char*> {};
INSTANTIATE_TEST_SUITE_P(Answers, CraftingFaultsTest, testing::Values("res_MakeItem", "res_StorageToInven"));
TEST_P(CraftingFaultsTest, TakeNothingTwice) {
    Give(kTail, 100);
    ForEachFault({GetParam()}, [&] {
        // Tails are added up over bag and storage, since a fault may leave them in either.
        const uint64_t potions = Theirs(kPotion), tails = Theirs(kTail) + InStorage(kTail);
        // Stores what the last round left in the bag, so that each round has to fetch its tail
        // again.
        if (Owned(kTail)) Store(kTail, 0, Owned(kTail));
        PressWhatUntil(
            [&]() -> ui::Node* {
                for (const char* button : {"skipBtn", "okBtn"})
                    if (ui::Node* found = Reach(button)) return found;
                if (!UIMgr::isOpenPanel<UIMakingPanel>() && Reach("menuListBtn"))
                    UIMgr::OpenPanel<UIMakingPanel>(kPotions);
                // Presses again as long as the server has made nothing, as an impatient player
                // would, and stops as soon as it has.
                return Theirs(kPotion) > potions ? nullptr : Reach("makeBtn");
            },
            [&] {
                return Theirs(kPotion) > potions && Owned(kPotion) == Theirs(kPotion) &&
                       Owned(kTail) == Theirs(kTail) && !UIMgr::isOpenPanel<UIMakingResultPanel>() && Reach("closeBtn");
            });
        // However often the button was pressed, there is one potion more and one tail less.
        EXPECT_EQ(Theirs(kPotion), potions + 1);
        EXPECT_EQ(Theirs(kTail) + InStorage(kTail), tails - 1);
        Press("closeBtn");
        EXPECT_TRUE(Comes([] { return !UIMgr::isOpenPanel<UIMakingPanel>(); }));
    });
}
