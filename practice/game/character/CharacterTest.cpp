/*
 * Plays the character window and the change of class through the real client panels against the
 * practice server in the same process. Tests put experience, items or quest progress straight into
 * the server's record, log in again so that the client learns of them, then press widgets and
 * compare what the client shows with what the server holds. Pictures are taken on the way. Since
 * answers take time, results are awaited with Until or Comes rather than read right after a press.
 */
#include "client/model/character/CharInfo.h"
#include "client/model/character/Stats.h"
#include "client/model/presets/Presets.h"
#include "client/requests/Contents.h"
#include "features/character/UICharacterInfoPanel.h"
#include "features/classes/ClassByItem.h"
#include "features/classes/ClassNotices.h"
#include "features/classes/UIChangeClassInfoPanel_Last.h"
#include "platform/time/Clock.h"
#include "practice/Pictures.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "rules/quest/QuestRecords.h"
#include "ui/panel/UIMgr.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace practice;
using projectvosk_enum::eActorTotalStat;

namespace {

class CharacterTest : public PlayTest {
protected:
    // Experience brings the points that the tests spend, and the two items fill the bag. Both are
    // given at the server, so the login at the end is needed before the client can count on them.
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        GiveExp({*practice.server, Mine()}, 5000);
        for (uint32_t tid : {101002u, 301001u}) {
            ResultGetItem got;
            GiveItem({*practice.server, Mine()}, tid, 1, got);
        }
        ComeBack();
    }
    void ComeBack() {  // with what the server has added
        GoBack();
        Press("loginButton");
        // The menu can be reached before everything else is there. The tests read totals right
        // after this, so it waits for the stats as well as for a usable main player.
        ASSERT_TRUE(practice.Until(
            [] {
                return Reach("menuListBtn") && ports::IsInGameActive() && ports::GetMainPlayer().isUsable &&
                       NetData::HasCharacterStat(eActorTotalStat::TotalSTR);
            },
            kFrame));
    }
    // By the widget itself, once it can be reached.
    template <class Find>
    void PressThe(Find find) {
        // The widget is looked up anew at each try and once more for the press, as lists may not
        // be filled yet. It has to be a ui::Button, for the cast below doesn't check. A failed
        // ASSERT leaves only this function, so the test itself goes on.
        ASSERT_TRUE(practice.Until(
            [&] {
                ui::Node* node = find();
                return node && ui::test::CoverOf(*node).empty();
            },
            kFrame));
        ui::test::Press(static_cast<ui::Button&>(*find()));
    }
    static UICharacterInfoPanel& Panel() { return *UIMgr::GetPanel<UICharacterInfoPanel>(); }
    void Look(const char* name) {
        PlayTest::Look(name);
        pictures.Take(name);  // with the character in its window
    }
    Pictures pictures{practice.world};
};

}  // namespace

TEST_F(CharacterTest, TakesOffWhatIsTappedTwice) {
    UIMgr::OpenPanel<UICharacterInfoPanel>();
    Await("equipSlotList");
    Look("character-gear");
    // Without a weapon at the start, its absence at the end would prove nothing.
    ASSERT_TRUE(NetData::GetCurrentPresetBySlotType(projectvosk_enum::eEquipSlotType::EquipSlotType_Weapon));
    // The first press explains the item and the second takes it off. In between, another slot is
    // chosen and then the first again, so the presses go to slots 0, 2, 0 and 0. Only the last
    // finds its slot chosen already.
    for (int press : {1, 2}) {
        PressThe([] { return Panel().gear.equipSlotList.GetItemList().at(0); });
        if (press == 1) Look("character-item");
        // Nobody but the one that is explained looks chosen.
        if (press == 1) {
            PressThe([] { return Panel().gear.equipSlotList.GetItemList().at(2); });
            EXPECT_FALSE(Panel().gear.equipSlotList.GetItemList().at(0)->Face().chosen);
            EXPECT_TRUE(Panel().gear.equipSlotList.GetItemList().at(2)->Face().chosen);
            PressThe([] { return Panel().gear.equipSlotList.GetItemList().at(0); });
        }
    }
    EXPECT_TRUE(practice.Until(
        [] { return !NetData::GetCurrentPresetBySlotType(projectvosk_enum::eEquipSlotType::EquipSlotType_Weapon); }));
    PressThe([] { return &Panel().equipPages[1]; });
    Look("character-creatures");
    PressThe([] { return &Panel().mainTab[UICharacterInfoPanel::Rune]; });
    Look("character-runes");
    Press("runeGuideBtn");
    Look("character-rune-guide");
}

TEST_F(CharacterTest, SpendsItsPointsOnceWhateverGoesWrong) {
    const uint32_t points = NetData::GetCharInfoStatPoint();
    ASSERT_GT(points, 3u);
    UIMgr::OpenPanel<UICharacterInfoPanel>(CharInfoPanelShortCutType::Stat);
    const auto plus = [] {
        // There are no rows until the panel has filled its list. The null pointer makes PressThe
        // wait on.
        const auto rows = Panel().stats.statSetScroll.GetItemList();
        return rows.empty() ? nullptr : &rows[0]->plusBtn;
    };
    PressThe(plus);
    Look("character-stats");
    PressThe([] { return &Panel().stats.statSetScroll.GetItemList().at(0)->statBtn; });
    EXPECT_EQ(Panel().stats.getStatInfo.basicInfo.Value(), "12");
    // The server's own record is the measure here: the point set by the plus button is known to
    // the client alone until it is applied.
    EXPECT_EQ(Panel().stats.getStatInfo.divisionInfo.Value(), std::to_string(uint32_t(Mine().Info().StrStat)))
        << "what is pending isn't spent";
    Look("character-sources");
    // Takes the pending point back, so that the next plus and apply spend exactly one.
    Press("undoBtn");
    EXPECT_EQ(NetData::GetTempStatCount(), 0);
    const int32_t strength = NetData::GetCharacterStatType(eActorTotalStat::TotalSTR);
    PressThe(plus);
    Press("applyBtn");
    // Waits for the total that the server tells, not for the client's own preview. One point has
    // to raise strength by one and leave one point fewer.
    EXPECT_TRUE(
        practice.Until([&] { return NetData::GetCharacterStatType(eActorTotalStat::TotalSTR) == strength + 1; }));
    EXPECT_EQ(NetData::GetCharInfoStatPoint(), points - 1);
    PressThe([] { return &Panel().stats.pages[1]; });
    Look("character-details");
    PressThe([] { return &Panel().stats.pages[0]; });
    Press("resetBtn");
    Press("twoBtnYesComp");
    // Both sides have to agree after the reset: nothing is spent at the client, and its free
    // points equal those of the server's record.
    EXPECT_TRUE(practice.Until([&] { return NetData::GetCharInfoTotalBaseStatPoints() == 0; }));
    EXPECT_EQ(NetData::GetCharInfoStatPoint(), Mine().Info().StatPoint);
}

TEST_F(CharacterTest, ComesBackUnderItsNewName) {
    constexpr uint32_t kNameItem = 800301;
    // Two are given so that the count of 1 at the end shows that one was used, and not both.
    GiveStack({*practice.server, Mine()}, kNameItem, 2);
    ComeBack();
    UIMgr::OpenPanel<UICharacterInfoPanel>();
    Press("nameChangeBtn");
    Type("inputField", "Rowan7");
    Look("character-name");
    Press("okButton");
    // The new name leads back to the login, so the test has to enter again before it can read it.
    Press("loginButton");
    Await("menuListBtn");
    EXPECT_EQ(NetData::GetCharInfoNickName(), "Rowan7");
    EXPECT_EQ(CountOf(Mine(), kNameItem), 1u);
}

TEST_F(CharacterTest, BecomesAnotherByABook) {
    constexpr uint32_t kBook = 800302, kElementalLord = 121;
    GiveStack({*practice.server, Mine()}, kBook, 1);
    GiveExp({*practice.server, Mine()}, 10'000'000);  // beginners may not
    // The record gets a skill of the old class and a trait. Without the trait, the check for an
    // empty list at the end would hold from the start.
    auto& skill = protocol::Add(Mine().state.listSkillInfo);
    skill.SkillTid = 12101;
    skill.SkillLevel = 1;
    protocol::Add(Mine().state.listSkillTraitInfo);
    ComeBack();
    UIMgr::OpenPanel<UIClassChangePanel>(NetData::GetCharInfoCharacterTid(), kBook);
    Await("closeBtn");
    Look("class-cautions");
    Press("closeBtn");  // the cautions come by themselves, and again by their button
    Press("cautionBtn");
    Press("closeBtn");
    Press("selectBtn");
    Look("class-choice");
    Press("okBtn");
    Await("selectAllToggle");
    Look("class-skills");
    Press("okBtn");
    ASSERT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<UIClassChangeLast>(); }));
    Look("class-last");
    Press("okBtn");
    Press("loginButton");
    Await("menuListBtn");
    EXPECT_EQ(NetData::GetCharInfoCharacterTid(), kElementalLord);
    EXPECT_EQ(CountOf(Mine(), kBook), 0u);
    EXPECT_EQ(CountOf(Mine(), 330101), 5u);
    EXPECT_TRUE(Mine().state.listSkillTraitInfo.empty()) << "they were the other class's";
    constexpr uint32_t kReward = 3002;
    // This test never touched the oath's quest, so the reward has to be ready through the book
    // alone.
    MClient::QuestAccept(kReward);
    EXPECT_TRUE(Comes([] { return UIQuestHelper::GetQuestState(kReward) == eQuestState::RewardReady; }));
}

TEST_F(CharacterTest, ChoosesItsSecondClassAfterTheOath) {
    constexpr uint32_t kOath = 3001, kReward = 3002, kElementalLord = 121;
    GiveExp({*practice.server, Mine()}, 10'000'000);
    // The oath counts as done through its progress and, below, its date of completion. Both are
    // written into the server's record, which spares the test from playing the quest.
    SetQuestProgress({*practice.server, Mine()}, kOath, {20});
    for (const auto& quest : Mine().state.listQuestNormalInfo)
        if (quest->quest_tid == kOath) quest->quest_complete_dt = Accounts::Now();
    ComeBack();
    Press("charInfoBtn");
    Press("classInfoBtn");
    Press("selectBtn");
    // The condition counts its own calls and turns true on the 201st. It checks nothing and only
    // lets time pass.
    practice.Until([n = 0]() mutable { return ++n > 200; });  // its model comes from the content server
    EXPECT_FALSE(UIMgr::isOpenPanel<UICharacterInfoPanel>()) << "it would show through";
    EXPECT_FALSE(Reach("charInfoBtn")) << "nor can what is hidden be pressed";
    Look("class-info");
    Press("classFixBtn");
    Look("class-confirm");
    Press("okBtn");
    ASSERT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<UIClassChangeComplete>(); }, kFrame));
    EXPECT_EQ(NetData::GetCharInfoCharacterTid(), kElementalLord);
    EXPECT_EQ(CharacterMgr::m_MainPlayer->GetCid(), kElementalLord) << "and all see it";
    Look("class-complete");
    Press("okBtn");
    ASSERT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<UIClassChangeRewardPopup>(); }, kFrame));
    Look("class-reward");
    // The reward is declined here, so that the second half can take it from the other window.
    Press("cancelBtn");

    // It can be taken later. The window shows the model that the player has itself by now.
    UIMgr::OpenPanel<UIChangeClassInfoPanel_Last>(0u);
    practice.Until([n = 0]() mutable { return ++n > 50; });
    Look("class-mine");
    const auto window = UIMgr::GetPanel<UIChangeClassInfoPanel_Last>();
    // A copy of the text as it is before the reward is taken, to be compared once the label has
    // changed.
    const std::string ready(window->rewardNotiText.Value());
    PressThe([&] { return window->rewards.GetItemList().at(0); });
    Press("okBtn");
    // First the server has to note the quest as completed, then the window has to show it.
    EXPECT_TRUE(practice.Until([this] {
        return std::ranges::any_of(Mine().state.listQuestNormalInfo, [](const auto& quest) {
            return quest->quest_tid == kReward && quest->quest_complete_dt != kNoDate;
        });
    }));
    EXPECT_TRUE(practice.Until([&] { return window->rewardNotiText.Value() != ready; })) << "received";
    UIMgr::Close<UIChangeClassInfoPanel_Last>();
    // Some time passes after closing, then the player in the world has to have a model, whatever
    // the window did with it.
    practice.Until([n = 0]() mutable { return ++n > 10; });
    EXPECT_TRUE(practice.Until([] { return CharacterMgr::m_MainPlayer->GetUnitModel(); }));
}

// An answer is lost, late or doubled: no point is spent twice, and no window stays locked.
TEST_F(CharacterTest, AgreesOnItsPointsWhateverGoesWrong) {
    GiveExp({*practice.server, Mine()}, 10'000'000);
    ComeBack();
    // The body runs once for each fault of the answer. What was spent before is read anew each
    // time, as earlier rounds have raised it.
    ForEachFault({"res_AddStat"}, [&] {
        const uint32_t before = Mine().Info().StrStat;
        double next = 0;
        EXPECT_TRUE(practice.Until(
            [&] {
                const auto rows = UIMgr::isOpenPanel<UICharacterInfoPanel>() ? Panel().stats.statSetScroll.GetItemList()
                                                                             : std::vector<UIStatSetSlot*>();
                // Tries at most once a second, and no more once the server has the point. Pressing
                // on while only the answer was lost would spend another.
                if (platform::Clock::Time() >= next && Mine().Info().StrStat == before) {
                    next = platform::Clock::Time() + 1;
                    if (rows.empty() && Reach("menuListBtn"))  // a new connection closes it
                        UIMgr::OpenPanel<UICharacterInfoPanel>(CharInfoPanelShortCutType::Stat);
                    else if (!rows.empty() && ui::test::CoverOf(rows[0]->plusBtn).empty()) {
                        // A point that is still pending is applied again rather than joined by a
                        // second one, which would spend two at once.
                        if (!NetData::GetTempStatCount()) ui::test::Press(rows[0]->plusBtn);
                        if (ui::Node* apply = Reach("applyBtn")) ui::test::Press(*apply);
                    }
                }
                // The server has to hold one point more, and the client has to agree on both the
                // spent and the free points. A point spent twice makes before + 2, which isn't
                // accepted.
                return Mine().Info().StrStat == before + 1 && ports::IsInGameActive() &&
                       NetData::GetCharInfo().StrStat == before + 1 &&
                       NetData::GetCharInfoStatPoint() == Mine().Info().StatPoint;
            },
            kFrame));
    });
}
