/*
 * Plays rune enchanting through its window and checks that the client's rune and gold end up equal
 * to the server's. SetUp brings the player to town, hands out what the attempts cost and remembers
 * one rune's Gsn, by which both sides are then asked. An attempt shows first as gold going down
 * and only later as a new grade, so the tests wait for conditions instead of reading values
 * straight after a press.
 */
#include <gtest/gtest.h>

#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/reddot/ReddotMgr.h"
#include "features/runes/UIRuneEnchant.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "rules/items/Gains.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/ScreenPicture.h"
#include "ui/panel/UIMgr.h"

namespace {

constexpr uint32_t kGold = 2, kSeal = 140009;

struct RunesTest : PlayTest {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        Await("menuListBtn");
        Give(kGold, 100'000);
        Give(kSeal, 500);
        // Any rune will do to begin with; a test that picks one in the window must store that
        // one's Gsn here instead.
        rune = NetData::GetRuneInfoList().front()->Gsn;
    }
    // Reads the client's record and dereferences it, so the client must know the rune; Theirs
    // gives the server's record for the same Gsn.
    uint32_t Grade() const { return NetData::GetRuneInfo(rune)->EnchantGrade; }
    const razevazurov_urediv::RuneInfo& Theirs() { return practice::Owned(Mine().state.listRuneInfo, rune); }
    static uint64_t Gold() { return NetData::GetStackableItemCount(kGold); }
    uint64_t TheirGold() { return practice::CountOf(Mine(), kGold); }
    uint64_t rune = 0;
};

}  // namespace

TEST_F(RunesTest, GrowOnceOrUntilTheChosenStep) {
    UIMgr::OpenPanel<UIRuneEnchant>();
    Look("runes");
    const platform::Ref<UIRuneEnchant> window = UIMgr::GetPanel<UIRuneEnchant>();
    ui::test::Press(*window->invenScrollRect.GetItemList()[0]);
    Look("rune-explained");
    // The first press on an item only explains it, the second chooses it.
    ui::test::Press(*window->invenScrollRect.GetItemList()[0]);
    Look("rune-chosen");
    // The window's first item needn't be the rune that SetUp took, so Grade and Theirs are pointed
    // at the one that was pressed.
    rune = window->invenScrollRect.GetItemList()[0]->Data()->gsn;
    const uint64_t gold = Gold();
    Press("enchantBtn");
    // The payment arrives while the attempt is still being shown, which leaves time to try closing
    // the window.
    EXPECT_TRUE(practice.Until([&] { return Gold() < gold; }));
    Press("closeBtn");
    EXPECT_TRUE(UIMgr::isOpenPanel<UIRuneEnchant>()) << "not while it runs";
    EXPECT_TRUE(UIMgr::OfferBackKey()) << "nor does the back key ask whether to leave the game";
    // Later steps count from grade 1, so the test can't go on without it.
    ASSERT_TRUE(practice.Until([&] { return Grade() == 1; }));

    Press("autoEnchantBtn");
    Wait();
    ui::test::Press(*UIMgr::GetRaw("UIPopRuneEnchantSelect")->Find("enchantTargetToggle")->Children()[0]);  // 4
    Look("rune-goal");
    Press("okBtn");
    // Passing through 2 shows that the automatic run climbs one grade at a time on its way to 4.
    EXPECT_TRUE(practice.Until([&] { return Grade() == 2; }));
    Look("rune-automatic");
    EXPECT_TRUE(practice.Until([&] { return Grade() == 4; }));
    EXPECT_TRUE(practice.Until([&] { return Reach("enchantBtn"); })) << "it stops there";
    EXPECT_EQ(Theirs().EnchantGrade, 4);

    Press("autoEnchantBtn");
    Press("okBtn");
    Press("autoStopBtn");  // ends with the attempt that runs
    EXPECT_TRUE(practice.Until([&] { return Reach("enchantBtn"); }));
    // Stopping lets one attempt finish, which adds one grade or none to the 4 reached before.
    EXPECT_LE(Grade(), 5);
    EXPECT_EQ(Theirs().EnchantGrade, Grade());
    Look("rune-options");
    Press("mainInfoBtn");
    Look("rune-info");
}

TEST_F(RunesTest, AreTakenForATutorialOnceTheyWerePicked) {
    UIMgr::OpenPanel<UIRuneEnchant>();
    EventListner::TriggerEvent(events::TakePickedForTutorial);
    Wait();
    EXPECT_FALSE(Reach("enchantBtn"));
    ui::test::Press(*UIMgr::GetPanel<UIRuneEnchant>()->invenScrollRect.GetItemList()[0]);
    Wait();
    EXPECT_FALSE(Reach("enchantBtn")) << "it is only explained";
    // The same event as above, but now an item has been picked, so it counts as chosen without a
    // second press.
    EventListner::TriggerEvent(events::TakePickedForTutorial);
    EXPECT_TRUE(practice.Until([] { return Reach("enchantBtn"); }));
}

TEST_F(RunesTest, AgreeWithTheServerWhateverGoesWrong) {
    UIMgr::OpenPanel<UIRuneEnchant>(rune);
    // Each round spoils the answer to the enchant request in another way; the gold noted at its
    // start tells whether an attempt was paid for in this round.
    ForEachFault({"res_EnchantRune"}, [&] {
        const uint64_t gold = Gold();
        double next = 0;
        EXPECT_TRUE(practice.Until(
            [&] {
                // At most one try a second. Starting from 0, the first frame already presses, and
                // later ones give a lost answer or a new connection time to settle.
                if (platform::Clock::Time() >= next) {
                    next = platform::Clock::Time() + 1;
                    if (Reach("menuListBtn")) UIMgr::OpenPanel<UIRuneEnchant>(rune);  // a new connection closes it
                    if (ui::Node* button = Reach("enchantBtn")) ui::test::Press(*button);
                }
                // The record is checked first because Grade dereferences it. Several attempts may
                // have gone through, so both sides are compared with each other and not with a
                // fixed grade.
                return NetData::GetRuneInfo(rune) && Gold() < gold && Reach("enchantBtn") && Gold() == TheirGold() &&
                       Grade() == Theirs().EnchantGrade;
            },
            kFrame));
    });
}
