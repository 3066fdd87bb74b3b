/*
 * Plays prayers, choices, locks and resets through the panel and compares what the client shows
 * with the character's state in the practice game. The fixture supplies candles and gold, and its
 * helpers either press through a whole prayer or write a set of relics directly to both sides. The
 * fault tests keep pressing whatever the screen offers until both sides agree, then check that the
 * price was taken exactly once. One small test checks the relic widget alone, without a game.
 */
#include "client/model/character/CharInfo.h"
#include "client/model/collections/Relics.h"
#include "client/model/items/Items.h"
#include "client/requests/Ports.h"
#include "features/relics/RelicSlots.h"
#include "platform/ui/Hand.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/Stats.h"
#include "practice/game/world/Travel.h"
#include "ui/kit/Tabs.h"
#include "ui/panel/UIMgr.h"

class UIHallOfGodPanel;

using namespace practice;

namespace {

struct RelicsTest : PlayTest {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        ASSERT_TRUE(practice.Until([this] { return ActorOf(Me()); }));
        // By the price that TakeNoCandleTwice expects, eleven prayers cost 5 + 8 + ... + 35 = 220
        // candles, so these last for the longest test.
        DropItem(Me(), kCandle, 500);
        DropItem(Me(), kGold, 50'000);
        ASSERT_TRUE(practice.Until([] { return NetData::GetStackableItemCount(kCandle) >= 500; }));
    }
    static int Count() { return NetData::GetHallOfGodPrayLv(); }
    // Compares the client's level with the length of the character's list, so it notices a missing
    // or doubled relic but not a wrong one.
    bool Agree() { return Count() == int(Mine().state.listPrayRelicInfo.size()); }
    // Those below 200 are locked.
    void Have(std::initializer_list<uint32_t> tids) {
        auto& relics = Mine().state.listPrayRelicInfo;
        relics.clear();
        for (const uint32_t tid : tids) {
            // Each relic goes into the character's state and to the client in the same step, so a
            // test can go on without waiting for an answer.
            auto& relic = protocol::Add(relics);
            relic.relicid = tid;
            relic.is_lock = tid < 200;
            relic.active_dt = tid;
            NetData::AddPrayRelicInfo(relics.back(), false);
        }
    }
    void ChooseOne() {
        Press("relicBtn");
        Press("acceptBtn");
    }
    void PrayOnce() {
        // Read before the press, as the wait below needs the old level. It also waits for the
        // choice to vanish, so that the next prayer does not press a relic of this one.
        const int before = Count();
        Press("prayBtn");
        Await("relicBtn");
        ChooseOne();
        EXPECT_TRUE(Comes([=] { return Count() == before + 1 && !Reach("relicBtn"); }));
    }
    static constexpr uint32_t kGold = 2, kCandle = 239201;
};

TEST_F(RelicsTest, OffersThreeUntilOneIsChosenAndKeepsLockedOnes) {
    const int64_t power = CombatPowerOf(Mine());
    UIMgr::OpenPanel<UIHallOfGodPanel>();
    Look("relics-none");
    Press("prayBtn");
    Await("relicBtn");
    EXPECT_EQ(NetData::GetSelectRelicList().size(), 3u);
    Look("relics-choice");
    // The offer lives in the character's state, so it must be there again when the panel is
    // reopened, without a second prayer.
    UIMgr::PanelsAllClose();
    UIMgr::OpenPanel<UIHallOfGodPanel>();
    Await("relicBtn");
    ChooseOne();
    EXPECT_TRUE(Comes([] { return Count() == 1 && !Reach("relicBtn"); }));
    EXPECT_GT(CombatPowerOf(Mine()), power);
    while (Count() < 11 && !HasFailure()) PrayOnce();
    Look("relics-many");

    Press("lockBtn");
    Look("relics-lock");
    Press("confirmBtn");
    EXPECT_TRUE(Comes([] {
        return std::ranges::any_of(NetData::GetPrayRelicInfos(),
                                   [](const auto& relic) { return bool(relic->is_lock); });
    }));
    Press("resetBtn");
    Look("relics-reset");
    Press("positiveBtn");
    // Of the eleven relics just the locked one stays, and the level falls with the list.
    EXPECT_TRUE(Comes([] { return Count() == 1; }));
    EXPECT_TRUE(Agree());
    Look("relics-kept");
    static_cast<ui::Tabs&>(Await("tabs")).Select(1);
    Look("relics-book");
}

TEST(RelicObjectTest, LeavesPressesToItsRowUnlessItWasToldWhatToDo) {
    UIRelicObject relic;
    EXPECT_FALSE(relic.Hears(ui::PointerAct::Click));
    int pressed = 0;
    relic.SetClickAction([&] { ++pressed; });
    EXPECT_TRUE(relic.Hears(ui::PointerAct::Click));
    relic.Click();
    EXPECT_EQ(pressed, 1);
}

// As many faults as there are places, nearly.
struct RelicFaultsTest : RelicsTest, testing::WithParamInterface<const char*> {};
INSTANTIATE_TEST_SUITE_P(Answers, RelicFaultsTest,
                         testing::Values("res_HallOfGodPray", "res_HallOfGodPrayRelicSelect"));
TEST_P(RelicFaultsTest, TakeNoCandleTwice) {
    ForEachFault({GetParam()}, [&] {
        const size_t before = Mine().state.listPrayRelicInfo.size();
        const uint64_t candles = practice::CountOf(Mine(), kCandle);
        UIMgr::PanelsAllClose();
        // Looks at the screen anew for each press, since a fault may leave it at any step. An open
        // offer comes first, because pray refuses while there is one.
        PressWhatUntil(
            []() -> ui::Node* {
                if (ui::Node* relic = Reach("relicBtn")) {
                    ui::test::Press(*relic);
                    return Reach("acceptBtn");
                }
                if (!ports::IsInGameActive() || !Reach("menuListBtn")) return Reach("prayBtn");
                UIMgr::OpenPanel<UIHallOfGodPanel>();
                return nullptr;
            },
            [&] { return Mine().state.listPrayRelicInfo.size() > before && Agree(); });
        // The price grows with the level: with two relics held it is 5 + 3 * 2 = 11 candles.
        // Paying twice for one relic would break the equality.
        EXPECT_EQ(candles - practice::CountOf(Mine(), kCandle), 5 + 3 * before);
    });
}

// Those that stay would be enough for another reset.
TEST_F(RelicsTest, IsResetOnceHoweverLateTheAnswer) {
    constexpr uint64_t kPrice = 800 + 200 + 500;
    DropItem(Me(), 1, 1000);
    ForEachFault({"res_HallOfGodPrayRelicInit"}, [&] {
        Wait();  // an answer that comes twice has come before there are others
        // Set again for each fault, so that every round starts with three locked relics and two
        // that a reset removes.
        Have({102, 103, 104, 201, 301});
        const uint64_t gold = practice::CountOf(Mine(), kGold);
        PressWhatUntil(
            []() -> ui::Node* {
                if (ui::Node* confirm = Reach("positiveBtn")) return confirm;
                if (!ports::IsInGameActive() || !Reach("menuListBtn")) return Reach("resetBtn");
                UIMgr::OpenPanel<UIHallOfGodPanel>();
                return nullptr;
            },
            [&] { return Mine().state.listPrayRelicInfo.size() == 3 && Agree(); });
        // After the reset three of three are locked, so a repeated request is refused for want of
        // an unlocked relic and the gold falls by one price.
        EXPECT_EQ(gold - practice::CountOf(Mine(), kGold), kPrice);
    });
}

TEST_F(RelicsTest, WithAllLockedThereIsNothingToReset) {
    Have({102, 103, 104});
    UIMgr::OpenPanel<UIHallOfGodPanel>();
    Press("resetBtn");
    Look("relics-locked");
    // With nothing to remove, the client must not even ask for confirmation.
    EXPECT_FALSE(Reach("positiveBtn"));
}

}  // namespace
