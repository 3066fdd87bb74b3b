/*
 * Drives the testers' panels as a person would and checks the outcome in the client's data, in the
 * server's state, or in both. The fixture lets testers in before it goes to town, and its helpers
 * type commands, read messages and press digits. Since answers take time, results are waited for
 * and not read at once. The last test stands outside the fixture, because it needs a server that
 * has not let testers in.
 */
#include <gmock/gmock.h>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/Dungeons.h"
#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/GMCommands.h"
#include "features/ranking/RankingLists.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/world/Travel.h"
#include "tools/gm/GMCommandPanel.h"
#include "tools/gm/GMTool.h"
#include "tools/gm/TestModels.h"
#include "ui/layout/LayoutCheck.h"
#include "ui/layout/ScreenPicture.h"
#include "ui/panel/UIMgr.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

class UIHUDPanel;

using testing::HasSubstr;

namespace {

constexpr uint32_t kPotion = 220101;

class TestersTest : public PlayTest {
protected:
    void SetUp() override {
        practice.LetTestersIn();
        ASSERT_TRUE(practice.GoToTown());
    }
    void Run(std::string_view command) {
        Type("gmcommand", command);
        Press("gmcommandBtn");
    }
    // The message on the screen, which is then confirmed.
    std::string Message() {
        // Copied before the press, as the window may be gone after it.
        const std::string text = static_cast<ui::Text&>(Await("titleText")).Value();
        Press("onBtnComp");
        return text;
    }
    // The key of the pad that shows this digit.
    void PressDigit(const char* digit) {
        ui::test::Press(Await(digit, [=] { return Saying(digit, *ui::Screen::Main()); }));
    }
    // Searches depth first for a button with exactly this text that nothing covers. A node that is
    // switched off hides all below it. Null means not yet, so the caller can go on waiting.
    static ui::Node* Saying(std::string_view text, ui::Node& node) {
        if (!node.IsSwitchedOn()) return nullptr;
        for (ui::Node* child : node.Children())
            if (ui::Node* found = Saying(text, *child)) return found;
        auto* button = dynamic_cast<ui::Button*>(&node);
        return button && button->Value() == text && ui::test::CoverOf(*button).empty() ? button : nullptr;
    }
    // A wait that runs out marks the test as failed but does not stop it, so the lines after it
    // still run.
    template <class Condition>
    void Wait(Condition holds) {
        EXPECT_TRUE(practice.Until(holds, kFrame));
    }
    // Grades of the unworn pieces with this tid, one entry for each piece, so the size is also
    // their number.
    std::vector<uint32_t> GradesOf(uint32_t tid) {
        std::vector<uint32_t> grades;
        for (const auto& item : Mine().state.EquipmentInfos)
            if (item->Tid == tid && !practice::IsWorn(Mine(), item->Gsn)) grades.push_back(item->EnchantGrade);
        return grades;
    }
};

}  // namespace

TEST_F(TestersTest, GetWhatTheyAskForByCommand) {
    const uint64_t before = NetData::GetStackableItemCount(kPotion);
    Press("cheatBtn");
    // Both lines together must add 5 and not 10, so just one of the two spellings may give
    // anything.
    Run("ITEM tid 220101 5");
    Run("item tid 220101 5");
    EXPECT_THAT(Message(), HasSubstr("Healing Potion // Count"));
    EXPECT_EQ(NetData::GetStackableItemCount(kPotion), before + 5);

    // Emptied first, so that the text found afterwards can only have come from the history.
    Type("gmcommand", "");
    Press("button");  // of the history
    EXPECT_EQ(static_cast<ui::InputField&>(Await("gmcommand")).Value(), "item tid 220101 5");
    practice.Restart();
    EXPECT_EQ(practice::CountOf(Mine(), kPotion), before + 5);
}

TEST_F(TestersTest, GetItInTheEndWhateverGoesWrong) {
    ForEachFault({"res_GMCommand_AddStackableItem"}, [this] {
        const uint64_t before = practice::CountOf(Mine(), kPotion);
        double next = 0;
        Wait([&] {
            const uint64_t now = practice::CountOf(Mine(), kPotion);
            // Both sides must agree. If the answer is lost, the server may have given the potion
            // while the client still shows the old count, and then the test goes on trying.
            if (now > before && NetData::GetStackableItemCount(kPotion) == now) return true;
            // Tries are at least 5 seconds apart; next starts at 0, so the first is made at once.
            if (platform::Clock::Time() < next) return false;
            next = platform::Clock::Time() + 5;
            // A message left by the last try would be in the way of the panel.
            if (ui::Node* message = Reach("onBtnComp")) ui::test::Press(*message);
            // Opening the panel uses up this try, and the command follows with the next one.
            if (!Reach("gmcommandBtn")) return Press("cheatBtn"), false;
            // No amount is given and none is expected: a repeated command may give more than once,
            // so any growth will do.
            return Run("item tid 220101"), false;
        });
    });
}

TEST_F(TestersTest, ClearAFloorAtOnceAndLightDotsAgain) {
    // Given on the server directly, to get a ranking dot that can be put out and lit again.
    practice::GiveExp(Me(), 100'000);
    const auto tabs = [] { return ReddotMgr::GetContenstUpdateValue(eReddotContentsType::Ranking); };
    Wait([&] { return !tabs().empty(); });
    const uint64_t tab = tabs()[0];
    const auto isLit = [&] { return std::ranges::count(tabs(), tab) > 0; };
    UIRankingManager::LookAtTab(uint32_t(tab));
    // The dot has to be out first, or the wait at the end would prove nothing.
    Wait([&] { return !isLit(); });

    UIMgr::PanelsAllClose();  // what the new levels opened
    UIMgr::OpenPanel<GMCommandPanel>();
    Press("worldBtn");
    Type("infinityFloor", "1");
    Press("infinityFloorBtn");
    // The command's own answer carries no floor. The client learns it from the
    // ResTowerInfinityHarvest that the server sends besides.
    Wait([] { return NetData::GetTowerInfinityInfos().LastClearFloor == 1; });
    Press("samplesBtn");
    Look("testers-samples");
    Press("copiesBtn");
    EXPECT_TRUE(TestModels::RemoveAll());
    Press("rankingDotsBtn");
    Wait(isLit);
}

TEST_F(TestersTest, FindAndMakeItemsWithTheirTool) {
    Press("cheatBtn");
    Press("itemToolBtn");
    Type("searchText", "grade:1, sword");
    Press("lookupBtn");
    GMTool* tool = UIMgr::GetPanel<GMTool>();
    ASSERT_TRUE(tool);
    // The same search made directly, to learn the TID of its first hit. The button pressed below
    // is the first one found in the tool, so both must list in the same order.
    const auto sword = ItemSearch::Find("grade:1, sword", 0);
    ASSERT_FALSE(sword.empty());
    const uint32_t tid = sword[0]->TID;
    ui::test::Press(Await("the sword", [&]() -> ui::Node* {
        ui::Node* row = tool->Find("selectBtn");
        return row && ui::test::CoverOf(*row).empty() ? row : nullptr;
    }));
    Press("gradeBtn");
    PressDigit("7");
    Press("amountBtn");
    PressDigit("2");
    Press("createBtn");
    // Waits for both pieces before the grades are compared, because Each also holds for an empty
    // list.
    Wait([&] { return GradesOf(tid).size() == 2; });
    EXPECT_THAT(GradesOf(tid), testing::Each(7u));
}

TEST_F(TestersTest, EmptyTheBag) {
    constexpr uint32_t kGold = 2;
    MClient::ReqGMCommandAddStackableItem(kPotion, 5);
    Message();
    // Without runes to begin with, the check that they are gone would say nothing.
    ASSERT_FALSE(Mine().state.listRuneInfo.empty());
    const uint64_t gold = practice::CountOf(Mine(), kGold);
    // Counts all equipment that is there before the clean-up, and the same number must be left
    // after it.
    const size_t worn = Mine().state.EquipmentInfos.size();
    UIMgr::PanelsAllClose();
    UIMgr::OpenPanel<GMTool>();
    practice.world.Play(0.5);
    // Children holds pointers, so [2] picks the third tab and [0] merely dereferences it.
    ui::test::Press((*UIMgr::GetPanel<GMTool>()->Find("mainDynamicTab")).Children()[2][0]);
    Press("cleanUpBtn");
    Wait([this] { return !practice::CountOf(Mine(), kPotion) && Mine().state.listRuneInfo.empty(); });
    EXPECT_EQ(Mine().state.EquipmentInfos.size(), worn);
    EXPECT_EQ(practice::CountOf(Mine(), kGold), gold);
}

TEST_F(TestersTest, HaveRoomOnEveryPage) {
    // Saves a picture before checking the layout, so there is something to look at when a page has
    // faults.
    const auto look = [](const UIBasePanel* panel, const char* name) {
        ui::test::SavePicture(*ui::Screen::Main(), name);
        EXPECT_THAT(ui::test::FaultsIn(*panel, panel->GetFrame().form), testing::IsEmpty()) << name;
    };
    Press("cheatBtn");
    for (const char* page : {"characterBtn", "worldBtn", "programBtn"}) {
        Press(page);
        // Half a second for the page to settle, so that it is not judged halfway through opening.
        practice.world.Play(0.5);
        look(UIMgr::GetPanel<GMCommandPanel>().Base(), page);
    }
    UIMgr::OpenPanel<GMTool>();
    practice.world.Play(0.5);
    ui::test::Press((*UIMgr::GetPanel<GMTool>()->Find("mainDynamicTab")).Children()[2][0]);
    practice.world.Play(0.5);
    look(UIMgr::GetPanel<GMTool>().Base(), "functions");
}

TEST_F(TestersTest, RaiseTheLevel) {
    Press("cheatBtn");
    Press("characterBtn");
    Press("level10Btn");
    Wait([] { return NetData::GetPlayerLevel() == 10; });
    // Leaves and signs in again, so that the level must also be right in the character data of a
    // new entry.
    UIMgr::PanelsAllClose();
    GoBack();
    Press("loginButton");
    Wait([] { return ports::IsInGameActive(); });
    EXPECT_EQ(NetData::GetCharInfoCurrentLevel(), 10u);
}

TEST_F(TestersTest, SummonAMonsterAndKillAll) {
    constexpr uint32_t kWolf = 1003;
    Player& me = *practice.server->game.Players().at(0);
    // The count below dereferences ActorOf without a check, so the actor must be there first.
    ASSERT_TRUE(practice.Until([&] { return practice::ActorOf(me); }));
    // Counts on the server the living wolves within 5 of the player. The summoning places them
    // within 3, which leaves some room for steps taken since.
    const auto wolves = [&] {
        return std::ranges::count_if(practice::StageOf(me)->All(), [&](const auto& entry) {
            const practice::Actor& actor = *entry.second;
            return actor.info.TableID == kWolf && !actor.IsDead() &&
                   platform::Distance(actor.position, practice::ActorOf(me)->position) < 5;
        });
    };
    Press("cheatBtn");
    Press("worldBtn");
    Type("monsterTid", std::to_string(kWolf));
    Press("monsterAngleBtn");
    Wait([&] { return wolves() == 1; });
    const auto isSeen = [] {
        return std::ranges::any_of(CharacterMgr::GetUnitList(), [](const UnitBase* unit) {
            return unit->GetUnitType() == eUnitType::Monster && unit->GetCid() == kWolf;
        });
    };
    // The server's count alone is not enough; the client must have been told of the wolf as well.
    Wait(isSeen);
    // Noted before the kill, since death by command must bring experience too.
    const uint64_t exp = Mine().Info().Exp;
    Press("killAllBtn");
    Wait([&] { return wolves() == 0; });
    EXPECT_GT(Mine().Info().Exp, exp);
}

// Without the servers' permission there is no button, and the request itself is refused.
TEST(Testers, AreLikeAllOthersElsewhere) {
    TestPractice practice;
    ASSERT_TRUE(practice.GoToTown());
    // Waits for the panel first: a missing button means nothing while the screen is still being
    // built.
    ASSERT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<UIHUDPanel>(); }));
    EXPECT_FALSE(ui::Screen::Main()->Find("cheatBtn"));
    // Sent past the panels, so that it is the server's own check that refuses it.
    const auto reply = practice.Await(
        []() -> platform::Task<bool> { co_return bool(co_await MClient::ReqGMCommandAddStackableItem(kPotion, 5)); }());
    EXPECT_EQ(reply, false);
}
