#include "client/model/character/Skills.h"
#include "client/model/creatures/Creatures.h"
#include "client/requests/Contents.h"
#include "practice/game/quests/Quests.h"
#include "practice/game/quests/TutorialPlay.h"
#include "rules/quest/QuestRecords.h"
#include "ui/actions/QuestActions.h"
#include "ui/doors/Shop.h"
#include "ui/kit/TutorialMark.h"

using namespace practice;

namespace {

struct TutorialsTest : TutorialPlay {
    void Follow(uint32_t group) {
        SCOPED_TRACE(group);
        TutorialMgr& tutorials = *TutorialMgr::instance();
        if (!tutorials.IsActive()) ports::StartTutorial(group);  // otherwise its quest has begun it
        ASSERT_EQ(tutorials.CurrentGroup(), group) << "it can't begin";
        for (int count = 1; tutorials.IsActive(); ++count) {
            ASSERT_TRUE(practice.Until([&] { return !tutorials.IsActive() || Step(); }));
            if (!tutorials.IsActive()) break;
            const TutorialStep* step = Step();
            SCOPED_TRACE(step->tag);
            Wait(0.4);
            Look(std::to_string(group) + "-" + std::to_string(count));
            // Somebody may stand in the way: then once more.
            for (int time = 0; time < 2 && Step() == step; ++time) {
                Obey(*step);
                const double late = platform::Clock::Time() + 5;
                ASSERT_TRUE(practice.Until([&] { return Step() != step || platform::Clock::Time() > late; }, kFrame));
            }
            ASSERT_NE(Step(), step) << "step " << count << " can't be done by pressing "
                                    << ui::test::PathOf(ui::FindForTutorial(step->tag, step->target)) << " under "
                                    << ui::test::CoverOf(*UIMgr::GetPanel<TutorialPanel>()->Hole());
            last = step;
        }
        const auto steps = TutorialScript::Find(group)->steps;
        const auto end = std::ranges::find_if(steps.rbegin(), steps.rend(), [](const TutorialStep& step) {
            return step.ready != eTutorialReadyEventType::CustomEventUpdate;
        });
        EXPECT_EQ(last, &*end) << "it broke off after " << (last ? last->tag : "");
    }
    void FollowAll(std::initializer_list<uint32_t> groups) {
        for (uint32_t group : groups) {
            Follow(group);
            TutorialMgr::instance()->EndTutorial();
            const auto close = [] {  // a shop stays until it knows what was bought
                UIMgr::PanelsAllClose();
                return !UIMgr::isOpenPanel<NpcShopPanelNew>();
            };
            ASSERT_TRUE(practice.Until(close, kFrame));
        }
    }
    const TutorialStep* last = nullptr;
};

}  // namespace

TEST_F(TutorialsTest, LeadToTheirEnds) {
    constexpr uint32_t kPotion = 220101, kBooks[] = {200103, 201103, 202103, 203103};
    Give(kPotion, 10);
    for (uint32_t book : kBooks) Give(book, 1);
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

// Each is begun by its quest.
TEST_F(TutorialsTest, LeadToPeopleAndPlaces) {
    constexpr uint32_t kGold = 2;
    Give(kGold, 100'000);
    for (const auto& [group, quest] : {std::pair{205000u, 2407u}, {206000u, 2408u}}) {
        MClient::QuestAccept(quest);
        ASSERT_TRUE(practice.Until([&] { return TutorialMgr::instance()->CurrentGroup() == group; }, kFrame));
        TutorialMgr::instance()->EndTutorial();
        FollowAll({group});
    }
    for (uint32_t quest = 2401; quest <= 2406; ++quest) SetQuestProgress(Me(), quest, {});
    FollowAll({10200, 10300, 10800, 11500, 11600, 11200, 11700});
}

// As a player meets them: what one quest brings, the next one's tour begins with; and what it shows is then done.
TEST_F(TutorialsTest, LeadThroughTheirQuests) {
    GiveExp(Me(), 100'000);
    struct {
        uint32_t quest, group;
        std::vector<const char*> toPress = {};
        uint32_t errand = 0;
    } const lessons[] = {
        {2402, 10300},
        {2414, 10000},
        {2407, 205000, {}, 5001},
        {2415, 205020, {"Polymorph_Btn_Polymorph"}},
        {2416, 205040},
        {2408, 206000, {}, 5101},
        {2417, 206020, {"Pet_Btn_Pet"}},
        {2418, 206070, {"Pet_Btn_AutoRegist", "Pet_Btn_Evoution"}},
        {2419, 206090, {"Pet_Btn_PotentialEnchant"}},
        {2420, 210010, {"iteminfopanel_btn_equip"}},
        {2421, 210020, {"CrestPanel_Btn_Enchant"}},
    };
    const auto complete = [&](uint32_t quest) {
        const auto becomes = [&](eQuestState state) {
            return practice.Until([=] { return UIQuestHelper::GetQuestState(quest) == state; }, kFrame);
        };
        ASSERT_TRUE(becomes(eQuestState::RewardReady));
        MClient::QuestComplete(quest);
        ASSERT_TRUE(becomes(eQuestState::Done));
    };
    for (const auto& [quest, group, toPress, errand] : lessons) {
        SCOPED_TRACE(quest);
        UIQuestHelper::FollowQuest(quest);  // tapped in the list
        Await("AcceptButton");
        Look(std::to_string(quest));
        Press("AcceptButton");
        ASSERT_TRUE(practice.Until([&] { return TutorialMgr::instance()->IsActive(); }, kFrame));
        ASSERT_NO_FATAL_FAILURE(Follow(group));
        for (const char* tag : toPress) ui::test::Press(Await(tag, [&] { return ui::FindForTutorial(tag); }));
        if (errand) SetQuestProgress(Me(), errand, {1});
        if (errand) ASSERT_NO_FATAL_FAILURE(complete(errand));
        ASSERT_NO_FATAL_FAILURE(complete(quest));
    }
}

TEST_F(TutorialsTest, EndWithTheCharacter) {
    constexpr uint32_t kMap = 11200;  // it goes on through changes of stage
    ports::StartTutorial(kMap);
    ASSERT_TRUE(practice.Until([] { return Step(); }, kFrame));
    ports::LogOutToCharacters({});
    Press("loginButton");
    Await("menuListBtn");
    EXPECT_FALSE(TutorialMgr::instance()->IsActive());
}
