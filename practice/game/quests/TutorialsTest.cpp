/*
 * Follows tours step by step against the practice server and checks that doing what they show
 * leads to their ends. The tests first give the character the goods, creatures or quests that the
 * tours need, then hand their groups to FollowAll, where Follow does the steps and CloseAll clears
 * the windows before the next tour. Other tests look at what a tour's press costs, at tours that
 * quests begin, and at tours that must end early because the gold is gone or the character has
 * logged out.
 */
#include "client/model/character/Skills.h"
#include "client/model/creatures/Creatures.h"
#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/requests/Contents.h"
#include "client/settings/SettingDataSet.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/rows/LevelTable.h"
#include "hud/quests/UIHUDQuest.h"
#include "practice/game/quests/Quests.h"
#include "practice/game/quests/TutorialPlay.h"
#include "rules/creatures/KindTables.h"
#include "rules/quest/QuestRecords.h"
#include "ui/actions/QuestActions.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Shop.h"
#include "ui/kit/TutorialMark.h"

using namespace practice;

namespace {

// Its tours are played by the character that the SetUp of TutorialPlay has brought to level 8.
struct TutorialsTest : TutorialPlay {
    // Does one tour from its first step to its end. Each round waits for a step, obeys it at most
    // twice and demands that another step, or none, has taken its place. A tour that is already
    // active must be the one asked for, as the group is checked before the first step.
    void Follow(uint32_t group) {
        SCOPED_TRACE(group);
        TutorialMgr& tutorials = *TutorialMgr::instance();
        if (!tutorials.IsActive()) ports::StartTutorial(group);  // otherwise its quest has begun it
        ASSERT_EQ(tutorials.CurrentGroup(), group) << "it can't begin";
        for (int count = 1; tutorials.IsActive(); ++count) {
            // Between two steps there may be nothing to do for a while, so it waits for either the
            // next step or the end.
            ASSERT_TRUE(practice.Until([&] { return !tutorials.IsActive() || Step(); }));
            if (!tutorials.IsActive()) break;
            const TutorialStep* step = Step();
            SCOPED_TRACE(step->tag);
            Wait(0.4);
            Look(std::to_string(group) + "-" + std::to_string(count));
            // Somebody may stand in the way: then once more.
            for (int time = 0; time < 2 && Step() == step; ++time) {
                Obey(*step);
                // The deadline ends only this wait, not the test: after five seconds without a
                // change the step is obeyed a second time, and the check below the loop reports a
                // step that still stands.
                const double late = platform::Clock::Time() + 5;
                ASSERT_TRUE(practice.Until([&] { return Step() != step || platform::Clock::Time() > late; }, kFrame));
            }
            ASSERT_NE(Step(), step) << "step " << count << " can't be done by pressing "
                                    << ui::test::PathOf(ui::FindForTutorial(step->tag, step->target)) << " under "
                                    << ui::test::CoverOf(*UIMgr::GetPanel<TutorialPanel>()->Hole());
            last = step;
        }
        // Searched from the back, since a script may close with steps that wait for a custom
        // event. Step never yields those, so the last step done can't be one of them.
        const auto steps = TutorialScript::Find(group)->steps;
        const auto end = std::ranges::find_if(steps.rbegin(), steps.rend(), [](const TutorialStep& step) {
            return step.ready != eTutorialReadyEventType::CustomEventUpdate;
        });
        // Compared by address, not by content, so two steps that look alike are still told apart.
        EXPECT_EQ(last, &*end) << "it broke off after " << (last ? last->tag : "");
    }
    // Some windows stay until they know what was made, or ask whether to drop it.
    void CloseAll() {
        // Each look does one thing: it says yes to a question that is in reach, or else closes the
        // panels. It is over once the menu button can be reached.
        const auto close = [] {
            if (ui::Node* yes = Reach("twoBtnYesComp"))
                ui::test::Press(*yes);
            else
                UIMgr::PanelsAllClose();
            return Reach("menuListBtn") != nullptr;
        };
        ASSERT_TRUE(practice.Until(close, kFrame));
    }
    // The tours share one character, so what an earlier one spends is missing in a later one. A
    // tour that fails in Follow doesn't stop the list: EndTutorial drops what is left of it, so
    // that the next can begin. Only windows that won't close break off the whole run.
    void FollowAll(std::initializer_list<uint32_t> groups) {
        for (uint32_t group : groups) {
            Follow(group);
            TutorialMgr::instance()->EndTutorial();
            ASSERT_NO_FATAL_FAILURE(CloseAll());
        }
    }
    // The step that was done last. It isn't emptied between tours, so each Follow overwrites what
    // the tour before has left.
    const TutorialStep* last = nullptr;
};

// Skips the experience that TutorialPlay gives in its SetUp, so that the tests raise the level
// themselves.
struct BeginnersToursTest : TutorialsTest {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        Await("menuListBtn");
    }
    // Gives only what is missing to the total of that level, so calling it again with a level
    // already reached adds nothing. It can't lower a level, and it returns after the client has
    // seen the new one.
    void RiseTo(uint32_t level) {
        const uint64_t total = GameCoreGroupLowData::GetLevelByLevel(level)->TotalExp, now = Mine().Info().Exp;
        // Both totals are unsigned, so without the comparison the difference would wrap around for
        // a character who has more already.
        if (total > now) GiveExp(Me(), int64_t(total - now));
        ASSERT_TRUE(Comes([=] { return uint32_t(NetData::GetPlayerLevel()) >= level; }));
        Wait(6);  // the new contents are shown
        UIMgr::PanelsAllClose();
    }
};

}  // namespace

TEST_F(TutorialsTest, LeadToTheirEnds) {
    constexpr uint32_t kPotion = 220101, kBooks[] = {200103, 201103, 202103, 203103};
    Give(kPotion, 10);
    for (uint32_t book : kBooks) Give(book, 1);
    // Tour 102000 leads to somebody and needs this quest in progress.
    SetQuestProgress(Me(), 1005, {});
    FollowAll({101000, 102000, 103000, 104000, 201000, 202000, 202010, 202020, 202030, 202070});
}

TEST_F(TutorialsTest, ShowWhatMakesGearBetter) {
    constexpr uint32_t kEarrings = 302001;
    Give(kEarrings, 1);
    FollowAll({207000, 207010, 207020, 208000, 208010, 209000, 209010, 208040});
}

TEST_F(TutorialsTest, IntroduceCreatures) {
    constexpr uint32_t kGold = 2, kBundle = 310301, kBasket = 310302;
    Give(kGold, 100'000);
    Give(kBundle, 5);
    Give(kBasket, 5);
    // The record that was made for the player is put into the client's data right here, so the
    // tours needn't wait for a message about it.
    NetData::AddPolymorphInfo(GivePolymorph(Me(), 4001), true);
    NetData::AddPetInfo(GivePet(Me(), 5001), true);
    FollowAll({205020, 205070, 205090, 205040, 10600, 206020, 206070, 206090, 206040, 10700});
}

// Through what the menu opens.
TEST_F(TutorialsTest, LeadThroughTheContents) {
    constexpr uint32_t kCrest = 601001;
    Give(kCrest, 1);
    OpenAll();
    FollowAll({203000, 203010, 203020, 203030, 203040, 203050, 203060, 203070, 203080, 204000, 204030, 204050, 210000,
               210010, 210020, 210040, 210110, 210140, 211000, 211050, 211100, 211150, 211200, 212000, 212020});
}

TEST_F(TutorialsTest, SortTheBag) {
    constexpr uint32_t kGold = 2, kCrate = 310303, kSmallCrest = 603001, kHelmet = 201002;
    Give(kGold, 100'000);
    for (uint32_t tid : {kCrate, kSmallCrest, kHelmet}) Give(tid, 1);
    Await("equipBtn");  // for the helmet
    FollowAll({10000, 10100, 10400, 10500, 10900, 11000, 11100, 11300, 11400, 11800});
}

// The last tap presses the button that it points at, but not where the player may lose something.
TEST_F(TutorialsTest, PressOnlyWhatCostsNothingButItsPrice) {
    constexpr uint32_t kGold = 2, kStone = 330101, kLead = 123101, kCrest = 601001, kBasket = 310302, kKit = 5001,
                       kDrakeling = 5002;
    Give(kGold, 100'000);
    for (uint32_t tid : {kStone, kLead, kBasket}) Give(tid, 20);
    Give(kCrest);
    for (uint32_t pet : {kKit, kDrakeling}) NetData::AddPetInfo(GivePet(Me(), pet), true);
    // Makes the same change to the server's records and to the client's, since no message carries
    // it. Changed on one side alone, the lesson would show one state and the server would reckon
    // with another.
    const auto both = [](const auto& theirs, const auto& ours, auto change) {
        for (const auto& each : theirs) change(*each);
        for (const auto& each : ours) change(*each);
    };
    // The first number is the grade of the kit, the second that of every other pet. So the two
    // lessons for 206070 make first the one and then the other grade the risky one.
    const auto growPets = [&](uint32_t kits, uint32_t drakelings) {
        both(Mine().state.listPetInfo, creatures::TablesOf<creatures::Pets>::AllOwned(),
             [=](auto& pet) { pet.Grade = pet.Tid == kKit ? kits : drakelings; });
    };
    // A lesson is followed twice, and prepare sets the state for either round. A group may stand
    // here more than once, with another reason for the risk.
    const struct {
        uint32_t group;
        std::function<void(bool isRisky)> prepare;
    } lessons[] = {
        {202070,
         [&](bool isRisky) {
             both(Mine().state.listSkillInfo, NetData::GetSkillInfos(),
                  [=](auto& skill) { skill.SkillLevel = isRisky ? 3 : 1; });
         }},
        {210020,
         [&](bool isRisky) {
             both(Mine().state.listCrestInfo, NetData::GetCrestInfos(),
                  [=](auto& crest) { crest.EnchantGrade = isRisky ? 5 : 0; });
         }},
        {206070, [&](bool isRisky) { growPets(isRisky ? 2 : 1, 2); }},
        {206070, [&](bool isRisky) { growPets(1, isRisky ? 1 : 2); }},
        {206090,
         [&](bool isRisky) {
             both(Mine().state.listPetInfo, creatures::TablesOf<creatures::Pets>::AllOwned(), [=](auto& pet) {
                 // Emptied in both rounds, so that the value added for the risky round is gone in
                 // the next.
                 pet.PotentialValues.clear();
                 if (isRisky) protocol::Add(pet.PotentialValues).value = 5;
             });
         }},
    };
    for (const auto& [group, prepare] : lessons)
        for (const bool isRisky : {true, false}) {
            SCOPED_TRACE(isRisky);
            prepare(isRisky);
            // Counted anew for each round, as the gold spent in earlier ones is already missing.
            const uint64_t gold = CountOf(Mine(), kGold);
            const auto isPressed = [&] { return CountOf(Mine(), kGold) < gold; };
            ASSERT_NO_FATAL_FAILURE(Follow(group));
            // A payment that should not happen can't be awaited, so it gets two seconds in which
            // to show itself.
            if (isRisky) Wait(2);
            // The two sides must differ. In the risky round true stands against isPressed, which
            // must be false: no gold has gone. In the other, false stands against Comes, which
            // must be true: the gold gets less in time.
            EXPECT_NE(isRisky ? isPressed() : Comes(isPressed), isRisky) << group;
            ASSERT_NO_FATAL_FAILURE(CloseAll());
        }
}

// Each is begun by its quest.
TEST_F(TutorialsTest, LeadToPeopleAndPlaces) {
    constexpr uint32_t kGold = 2;
    Give(kGold, 100'000);
    for (const auto& [group, quest] : {std::pair{205000u, 2407u}, {206000u, 2408u}}) {
        MClient::QuestAccept(quest);
        ASSERT_TRUE(practice.Until([&] { return TutorialMgr::instance()->CurrentGroup() == group; }, kFrame));
        // Only the beginning by the quest was to be seen here. The tour is dropped so that
        // FollowAll can start it afresh and follow it from the first step.
        TutorialMgr::instance()->EndTutorial();
        FollowAll({group});
    }
    // Quests 2401 to 2406 are all put in progress beforehand; Follow then starts the tours below
    // by their numbers.
    for (uint32_t quest = 2401; quest <= 2406; ++quest) SetQuestProgress(Me(), quest, {});
    FollowAll({10200, 10300, 10800, 11500, 11600, 11200, 11700});
}

// As a beginner meets them, level by level, from the quest window: what one quest brings, the next one's tour begins
// with; and what it shows is then done. No lesson is held where beginners don't live long.
TEST_F(BeginnersToursTest, LeadThroughTheirQuests) {
    constexpr uint32_t kGold = 2, kRats = 2409;
    struct {
        // The level to reach first, the quest to accept, and the tour that must begin with it. The
        // rows stand in rising order of level, because RiseTo can't take experience away.
        uint32_t level, quest, group;
        uint32_t errand = 0, toDo = 0;  // what the tour leaves to be done
    } const lessons[] = {
        {2, 2407, 205000, 5001}, {2, 2408, 206000, 5101}, {3, 2401, 10200},  {3, 2403, 10800, 0, 1},
        {3, kRats, 11200, 0, 6}, {4, 2402, 10300},        {4, 2414, 10000},  {4, 2410, 207000},
        {5, 2411, 10100, 0, 5},  {5, 2422, 10000},        {5, 2412, 10400},  {6, 2404, 11500},
        {6, 2405, 11600},        {6, 2413, 11400},        {8, 2406, 11700},  {8, 2415, 205020},
        {8, 2416, 205040},       {8, 2417, 206020},       {8, 2418, 206070}, {8, 2419, 206090},
        {8, 2420, 210010},       {8, 2421, 210020},
    };
    const auto becomes = [&](uint32_t quest, eQuestState state) {
        return practice.Until([=] { return UIQuestHelper::GetQuestState(quest) == state; }, kFrame);
    };
    // Asks for the reward only when the client sees it as ready, and then waits until the quest is
    // done, so that the next lesson doesn't begin with this one half finished.
    const auto complete = [&](uint32_t quest) {
        ASSERT_TRUE(becomes(quest, eQuestState::RewardReady));
        MClient::QuestComplete(quest);
        ASSERT_TRUE(becomes(quest, eQuestState::Done));
    };
    Give(kGold, 10'000);
    SettingDataSet::GetSettingPanelData().gameData.character.showNPCName = false;
    for (const auto& [level, quest, group, errand, toDo] : lessons) {
        SCOPED_TRACE(quest);
        RiseTo(level);
        FindHudPart<UIHUDQuest>()->InitGroup(eHudQuestSelectType::UnitScan);
        // Gives the button to press, or null for this look. While there is no button and the quest
        // can be accepted, it follows the quest, so that a later look may find one.
        const auto accept = [&] {
            ui::Node* button = Reach("AcceptButton");
            // Tapped in the list, once the level is known.
            if (!button && UIQuestHelper::GetQuestState(quest) == eQuestState::Acceptable)
                UIQuestHelper::FollowQuest(quest);
            return button;
        };
        PressWhatUntil(accept, [] { return TutorialMgr::instance()->IsActive(); });
        ASSERT_NO_FATAL_FAILURE(Follow(group));
        // With {2, 2407, 205000, 5001}, quest 5001 gets a progress of 1 and is completed, and only
        // then must 2407 be ready for its reward.
        if (errand) SetQuestProgress(Me(), errand, {1});
        if (errand) ASSERT_NO_FATAL_FAILURE(complete(errand));
        if (quest == kRats)
            EXPECT_EQ(UIQuestHelper::GetCurrentSelectQuestTid(), kRats) << "not back to whoever waits for a talk";
        if (toDo) SetQuestProgress(Me(), quest, {toDo});
        ASSERT_NO_FATAL_FAILURE(complete(quest));
    }
}

TEST_F(BeginnersToursTest, EndWhenTheGoodsAreTooDear) {
    constexpr uint32_t kGold = 2, kPotion = 2401;
    RiseTo(3);
    UIQuestHelper::FollowQuest(kPotion);
    Press("AcceptButton");
    ASSERT_TRUE(Comes([] { return TutorialMgr::instance()->IsActive(); }));
    Give(kGold, 100);  // for the way
    bool isPoor = false;
    ASSERT_TRUE(Comes([&] {
        // The purse is emptied once, at the first look that finds the shop open, and before that
        // look obeys a step, so that the purchase finds no gold.
        if (!isPoor && UIMgr::isOpenPanel<NpcShopPanelNew>()) {
            isPoor = true;
            // The gold goes from the server's character here and from the client's data in the
            // next line; both have to know that there is none.
            TakeStack({*practice.server, Mine()}, kGold, CountOf(Mine(), kGold));
            NetData::AddItemData(kGold, 0, false);
        }
        if (const TutorialStep* step = Step()) Obey(*step);
        return !TutorialMgr::instance()->IsActive();
    }));
    EXPECT_TRUE(isPoor);
    EXPECT_TRUE(UIMgr::isOpenPanel<NpcShopPanelNew>()) << "and nothing is dark";
}

TEST_F(TutorialsTest, EndAtOnceWhenAPlaceForSoulsIsTooDear) {
    constexpr uint32_t kGold = 2, kBundle = 310301, kBasket = 310302;
    Give(kBundle, 1);
    Give(kBasket, 1);
    NetData::AddPolymorphInfo(GivePolymorph(Me(), 4001), true);
    NetData::AddPetInfo(GivePet(Me(), 5001), true);
    for (const uint32_t group : {205040, 10600, 206040, 10700}) {
        SCOPED_TRACE(group);
        ports::StartTutorial(group);
        // The time of the last press, from which the tour has two seconds to end. If no step ever
        // came, it stays 0 and the check below fails once the clock is past 2.
        double pressed = 0;
        ASSERT_TRUE(Comes([&] {
            if (const TutorialStep* step = Step()) {
                // Taken before every press, so it makes no difference which step is the one that
                // asks for the price.
                TakeStack({*practice.server, Mine()}, kGold, CountOf(Mine(), kGold));
                NetData::AddItemData(kGold, 0, false);
                Obey(*step);
                pressed = platform::Clock::Time();
            }
            return !TutorialMgr::instance()->IsActive();
        }));
        EXPECT_LT(platform::Clock::Time() - pressed, 2);
        EXPECT_TRUE(UIMgr::isOpenPanel<UIItemInfoPanel>()) << "it says where gold comes from";
        UIMgr::PanelsAllClose();
    }
}

TEST_F(TutorialsTest, EndWithTheCharacter) {
    constexpr uint32_t kMap = 11200;  // it goes on through changes of stage
    ports::StartTutorial(kMap);
    // One step has to be there before the logout, or the tour might not have begun and the last
    // check would prove nothing.
    ASSERT_TRUE(practice.Until([] { return Step(); }, kFrame));
    ports::LogOutToCharacters({});
    Press("loginButton");
    // Looked at only when the HUD is back after the new login, since a tour that had outlived the
    // logout would go on there.
    Await("menuListBtn");
    EXPECT_FALSE(TutorialMgr::instance()->IsActive());
}
