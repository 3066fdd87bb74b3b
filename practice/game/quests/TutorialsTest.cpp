#include "client/model/character/Skills.h"
#include "client/model/creatures/Creatures.h"
#include "client/requests/Contents.h"
#include "practice/game/quests/Quests.h"
#include "practice/game/quests/TutorialPlay.h"
#include "ui/doors/Shops.h"
#include "ui/kit/TutorialMark.h"

using namespace practice;

namespace {

struct TutorialsTest : TutorialPlay {
    void Follow(uint32_t group) {
        SCOPED_TRACE(group);
        TutorialMgr& tutorials = *TutorialMgr::instance();
        ports::StartTutorial(group);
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

TEST_F(TutorialsTest, EndWithTheCharacter) {
    constexpr uint32_t kMap = 11200;  // it goes on through changes of stage
    ports::StartTutorial(kMap);
    ASSERT_TRUE(practice.Until([] { return Step(); }, kFrame));
    ports::LogOutToCharacters({});
    Press("loginButton");
    Await("menuListBtn");
    EXPECT_FALSE(TutorialMgr::instance()->IsActive());
}
