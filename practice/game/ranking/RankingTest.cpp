/*
 * Plays the rankings, the citizens' week and the recommendation book through the client's panels
 * against a practice server in the same process. The tests press what a player would press, then
 * compare the server's character with what the client believes. A second group repeats the paid or
 * rewarded requests under faults in the answers and checks that goods change hands once. Both
 * groups start from the same character, raised to level 6 with some gold.
 */
#include "client/model/character/CharInfo.h"
#include "client/model/contents/GameOptions.h"
#include "client/model/items/Items.h"
#include "client/model/social/Recommendations.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/rows/LevelTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/RankingInfoTable.h"
#include "gamedata/table/Table.h"
#include "platform/ui/Hand.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/guild/Guilds.h"
#include "practice/game/guild/People.h"
#include "practice/game/neighbours/Neighbours.h"
#include "practice/game/ranking/Ranked.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Travel.h"
#include "ui/actions/RecommendationBook.h"
#include "ui/doors/Quest.h"
#include "ui/doors/Ranking.h"
#include "ui/kit/Tabs.h"
#include "ui/panel/UIMgr.h"

class UICitizenshipPanel;
class UIQuestAcceptPopUp;
class UIRecommendationRankPanel;

using namespace practice;
using enum projectvosk_enum::eRankingType;

namespace {

constexpr uint32_t kGold = 2, kPotion = 220101;

struct RankingTest : PlayTest {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        ASSERT_TRUE(practice.Until([this] { return ActorOf(Me()); }));
        // Set on the server only; the wait below lasts until the client has heard of both the
        // level and the gold.
        GiveExp(Me(), int64_t(GameCoreGroupLowData::GetLevelByLevel(6)->TotalExp));
        DropItem(Me(), kGold, 5'000);
        ASSERT_TRUE(practice.Until([] {
            return NetData::GetCharInfoMaxAchieveLevel() >= 6 && NetData::GetStackableItemCount(kGold) >= 5'000;
        }));
        // The popup of a quest may have opened meanwhile and would lie over the panels under test.
        UIMgr::Close<UIQuestAcceptPopUp>();
        Wait(4);  // the new contents are shown
    }
    // Compares the server's count with the client's. A lost answer shows up as a difference
    // between them.
    bool Agree(uint32_t item) { return practice::CountOf(Mine(), item) == NetData::GetStackableItemCount(item); }
    void Choose(const char* tabs, int tab) {
        static_cast<ui::Tabs&>(Await(tabs)).Select(tab);
        Wait(0.5);
    }
    // Runs the hooks of a kill without a fight, so points and the like come at once, from whatever
    // listens to Kill.
    void Hunt(int monsters) {
        const auto* rat = gamedata::Find<MonsterTable>(1001);
        for (int i = 0; i < monsters; ++i) Kill::RunAll(Me(), *rat);
    }
};

TEST_F(RankingTest, ShowsWhereOneStands) {
    Guild& guild = *Guilds::Of(*practice.server).FindByName("Lantern Watch");
    // Membership gives the player's own line a guild to show.
    Admit(*practice.server, guild, {&Mine()});
    UIMgr::OpenPanel<UIRankingPanel>();
    Look("ranking-characters");
    Choose("sortTab", 2);
    Look("ranking-guild");
    Choose("sortTab", 1);
    Look("ranking-no-friends");
    Choose("subCategoryTab", 2);
    Look("ranking-recommended");
    Choose("mainCategoryTab", 1);
    Look("ranking-fame");
    Choose("mainCategoryTab", 2);
    Look("ranking-city");
    Choose("mainCategoryTab", 6);
    Look("ranking-benefits");
    Choose("categoryTab", 2);
    Look("ranking-benefits-city");
}

TEST_F(RankingTest, OnesOwnLinesKnowTheDayBefore) {
    // Ranks are noted by a tick of 30. Waiting 31 lets it run once, so there is a rank to carry
    // over when the day changes.
    constexpr double kUntilRanksAreLookedAt = 31;
    Wait(kUntilRanksAreLookedAt);
    ComeBackAfter(1);
    int known = 0;
    for (const RankingInfoTable* row : gamedata::All<RankingInfoTable>()) {
        const auto type = projectvosk_enum::eRankingType(row->RankingType);
        for (const auto& line : RankingOf(Me(), type, PeriodOf(type))) {
            // The lines of neighbours don't matter here; their earlier places are computed and not
            // remembered.
            if (line->cuid != Mine().Cuid()) continue;
            EXPECT_NE(line->PrevRanking, 0u) << row->RankingType;
            ++known;
        }
    }
    // Keeps the test from passing when the player stands in hardly any ranking and the loop has
    // checked next to nothing.
    EXPECT_GT(known, 5);
}

// An answer that is dropped and one that fails must both end in the same button, and pressing it
// must bring the ranking.
TEST_F(RankingTest, WhatDidntComeIsAskedForAgain) {
    auto& faults = practice.server->game.faults;
    faults.Misbehave("res_get_ranking", Fault::Drop);
    UIMgr::OpenPanel<UIRankingPanel>();
    Press("againBtn");
    Wait();
    EXPECT_FALSE(Reach("againBtn"));
    faults.Misbehave("res_get_ranking", Fault::Fail);
    Choose("subCategoryTab", 1);
    Await("againBtn");
    Look("ranking-missing");
    Press("againBtn");
    Wait();
    EXPECT_FALSE(Reach("againBtn"));
}

TEST_F(RankingTest, RewardsCitizensWhenTheirWeekIsOver) {
    UIMgr::OpenPanel<UICitizenshipPanel>();
    Look("citizenship-none");
    Press("clickBtn");
    Look("citizenship-chosen");
    Press("issuedBtn");
    ASSERT_TRUE(Comes([] { return NetData::GetCharInfoCityId() != 0; }));
    const auto city = projectvosk_enum::eRankingType(NetData::GetCharInfoCityId());
    // Without points the season would end with no city and no reward.
    Hunt(60);
    UIMgr::OpenPanel<UICitizenshipPanel>();
    Look("citizenship");
    UIMgr::PanelsAllClose();

    GoBack();
    // The clock moves on while the player is away, so the login settles the season and tells the
    // client about it.
    practice.world.clock.Advance(7 * 86400);
    ASSERT_TRUE(practice.GoToTown());
    ASSERT_TRUE(Comes([this] { return ActorOf(Me()); }));
    EXPECT_EQ(NetData::GetPrevWeeklyCityExpInfo().city_id, city);
    // Taken before the button is pressed, since only the difference shows that the reward was
    // paid.
    const uint64_t gold = practice::CountOf(Mine(), kGold);
    UIMgr::OpenPanel<UIRankingPanel>(uint32_t(city) - 3);
    Look("ranking-reward-waits");
    Press("prevRankingToggle");
    Look("ranking-last-season");
    Press("getRewardBtn");
    EXPECT_TRUE(Comes([=, this] { return practice::CountOf(Mine(), kGold) > gold && Agree(kGold); }));
    Look("ranking-reward");
    Press("touchInfoText");
    // Once the reward is collected its button must be gone, otherwise it could be asked for again.
    EXPECT_TRUE(Comes([] { return !Reach("getRewardBtn"); }));
    Look("ranking-rewarded");
}

TEST_F(RankingTest, RecommendsOthersOnceADay) {
    const uint64_t potions = practice::CountOf(Mine(), kPotion);
    OpenRecommendationBook();
    Await("recommendBtn");
    Look("book-page");
    Press("recommendBtn");
    // The client's list is filled from the answer, so this also waits for the request to be
    // through.
    EXPECT_TRUE(Comes([] { return NetData::GetTodayRecommendCuids().size() == 1; }));
    Look("book-recommended");
    // One recommendation brings three potions.
    EXPECT_EQ(practice::CountOf(Mine(), kPotion), potions + 3);
    Press("commentBtn");
    Type("messageInputField", "Ask me about <b>rats</b>.");
    Look("book-comment");
    Press("okBtn");
    EXPECT_TRUE(Comes([] { return !NetData::GetRecommendThoughts().empty(); }));
    for (int page = 1; page <= 4; ++page) Press("nextBtn");
    Look("book-end");
    Press("rewardBtn");
    EXPECT_TRUE(Comes([] { return bool(NetData::is_page_reward_check); }));
    Look("book-reward");
}

// Adds nothing to the fixture; it puts the tests with faults into a suite of their own.
struct RankingFaultsTest : RankingTest {};

TEST_F(RankingFaultsTest, GiveNoSeasonsRewardTwice) {
    ForEachFault({"res_ranking_reward"}, [&] {
        auto season = protocol::New<razevazurov_urediv::WeeklyCityExpInfo>();
        season->city_id = RankingType_City_1;
        season->reward_rank = 1;
        // Server and client get the same unclaimed season, set directly so that no week has to
        // pass for each fault.
        Mine().state.PreWeeklyCityExpInfo = season;
        NetData::SetPrevWeeklyCityExpInfo(season);
        const uint64_t gold = practice::CountOf(Mine(), kGold);
        UIMgr::PanelsAllClose();
        int inVain = 0;
        PressWhatUntil(
            [&]() -> ui::Node* {
                if (ui::Node* popup = Reach("touchInfoText")) return popup;
                // Finding the button starts the count of vain tries again.
                if (ui::Node* button = Reach("getRewardBtn")) return inVain = 0, button;
                if (ports::IsInGameActive() && Reach("menuListBtn")) UIMgr::OpenPanel<UIRankingPanel>(3u);
                // On every tenth vain try the client gets the server's season again and the panels
                // close, so that the ranking opens afresh with it.
                if (++inVain % 10 == 0) {  // the week's news may have come over what was set here
                    NetData::SetPrevWeeklyCityExpInfo(Mine().state.PreWeeklyCityExpInfo);
                    UIMgr::PanelsAllClose();
                }
                // Nothing to press yet; the search is made again until the condition below holds.
                return nullptr;
            },
            [&] { return Mine().state.PreWeeklyCityExpInfo->reward_receive_dt && Agree(kGold); });
        // The button may have been pressed several times, yet the gold has to grow by exactly one
        // reward.
        EXPECT_EQ(practice::CountOf(Mine(), kGold), gold + 5'000);
    });
}

TEST_F(RankingFaultsTest, TakeAJourneysPriceOnce) {
    const uint64_t price = 50;
    ForEachFault({"res_ranker_teleport"}, [&] {
        // Neighbours are brought to the player's own stage, so that somebody in the ranking can be
        // travelled to.
        for (const Neighbour& each : AllNeighbours()) Bring(*StageOf(Me()), each, {20, 0, 20});
        const uint64_t gold = practice::CountOf(Mine(), kGold);
        UIMgr::PanelsAllClose();
        PressWhatUntil(
            [&]() -> ui::Node* {
                if (ports::IsInGameActive() && Reach("menuListBtn")) UIMgr::OpenPanel<UIRankingPanel>(3u);
                return Reach("teleportBtn");
            },
            [&] { return practice::CountOf(Mine(), kGold) < gold; });
        // The price is gone before the journey is over. The count is compared only when the player
        // stands in the world again and the client knows the new amount.
        EXPECT_TRUE(Comes([this] {
            return !practice.server->game.Players().empty() && ActorOf(Me()) && ports::IsInGameActive() && Agree(kGold);
        }));
        EXPECT_EQ(practice::CountOf(Mine(), kGold), gold - price);
    });
}

TEST_F(RankingFaultsTest, RewardEachRecommendationOnce) {
    ForEachFault({"res_greatmanbook_recommend"}, [&] {
        // A reference into the server's record, so the conditions below see each recommendation as
        // it is entered.
        auto& today = Mine().kept.Get<BookReader>().today;
        today.clear();
        const uint64_t potions = practice::CountOf(Mine(), kPotion);
        UIMgr::PanelsAllClose();
        PressWhatUntil(
            [&]() -> ui::Node* {
                if (ports::IsInGameActive() && Reach("menuListBtn")) OpenRecommendationBook();
                return Reach("recommendBtn");
            },
            [&] {
                return !today.empty() && NetData::GetTodayRecommendCuids().size() == today.size() && Agree(kPotion);
            });
        // Repeated presses may have reached more than one person. The potions must match the list:
        // two entries mean six potions, however many requests were sent.
        EXPECT_EQ(practice::CountOf(Mine(), kPotion), potions + 3 * today.size());
    });
}

}  // namespace
