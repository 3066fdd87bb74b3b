/*
 * Plays through the skill windows by pressing their buttons, then compares what the client knows
 * (NetData, SkillTimerDataSet) with what the practice server keeps (Mine()). The fixture brings
 * the character to town and leaves the skill list open, so a test can press rows at once. Some
 * tests write straight into the server's records; the client takes such changes over at a login,
 * which is why they go back and press loginButton before looking. An answer comes some frames
 * after the press, so results are waited for with Await or practice.Until.
 */
#include "client/model/character/CharInfo.h"
#include "client/model/character/Skills.h"
#include "client/model/items/Items.h"
#include "client/model/presets/QuickSlots.h"
#include "client/settings/SettingDataSet.h"
#include "client/settings/SkillTimers.h"
#include "features/skills/UISkillDetailedInfoPanel.h"
#include "features/skills/UISkillEnchantPanel.h"
#include "features/skills/UISkillPanel.h"
#include "features/skills/UISkillTimerPanel.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "platform/time/Clock.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/world/Travel.h"
#include "rules/quest/QuestEvents.h"
#include "startup/core/CoolTimes.h"
#include "ui/layout/ScreenPicture.h"
#include "ui/panel/UIMgr.h"

namespace {

class SkillsTest : public PlayTest {
protected:
    // kStone and kOwnStone are summed where a step's price is checked, so it doesn't matter which
    // of the two is spent.
    static constexpr uint32_t kStone = 330101, kOwnStone = 330102, kGold = 2, kOakStrike = 10101;

    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        OpenSkills();
    }
    void OpenSkills() {
        Press("menuListBtn");
        Press("skillBtn");
        Await("skillScroll");
    }
    // Rows count from 0. The scroll is awaited first, because the panel and its rows are then used
    // without a check.
    void PressRow(int row) {
        Await("skillScroll");
        ui::test::Press(UIMgr::GetPanel<UISkillPanel>()->skillScroll.GetItemList().at(size_t(row))->slotSelectBtn);
    }
    // That 0 can't be mistaken for agreement with Theirs() as long as the server's level is 1 or
    // more.
    static uint32_t Level() {  // 0 while a new connection brings everything
        const auto* skill = NetData::GetSkillInfo(kOakStrike);
        return skill ? uint32_t(skill->SkillLevel) : 0;
    }
    // Takes the first record without looking for kOakStrike, so that skill has to stay first in
    // the character's list.
    uint32_t Theirs() { return Mine().state.listSkillInfo.at(0)->SkillLevel; }
    // No message is sent, so an open enchant panel has to be refreshed by hand. The client must
    // already know the skill: its record is used without a check.
    void SetLevel(uint32_t to) {  // on both sides
        Mine().state.listSkillInfo.at(0)->SkillLevel = NetData::GetSkillInfo(kOakStrike)->SkillLevel = to;
        if (auto panel = UIMgr::GetPanel<UISkillEnchantPanel>()) panel->Refresh();
    }
    // Does nothing until the menu button can be reached, so it may be called over and over while a
    // login is still under way.
    static void OpenAgain() {  // a new connection closes it
        if (Reach("menuListBtn") && !UIMgr::isOpenPanel<UISkillEnchantPanel>())
            UIMgr::OpenPanel<UISkillEnchantPanel>(kOakStrike);
    }
};

}  // namespace

TEST_F(SkillsTest, GoOnQuickSlotsAndKeepTheirPauses) {
    Look("skills");
    PressRow(0);
    Await("infoScroll");
    Look("skills-detail");
    ui::test::Press(UIMgr::GetPanel<UISkillDetailedInfoPanel>()->closeBtn);
    PressRow(0);
    Await("infoScroll");  // again
    Press("skillTimeBtn");
    Press("useCycleToggle");
    ui::test::Press(UIMgr::GetPanel<UISkillTimerPanel>()->fields[1]);
    for (const char* key : {"eraseDigit", "allDigits", "btnMinus"}) Press(key);
    Look("skills-timer");
    Press("closeBtn");
    const SkillTimerData* timer = SkillTimerDataSet::GetTimerData(kOakStrike);
    ASSERT_TRUE(timer && timer->makeTimeSetting);
    // Joined into one number, so that the check after the login covers both fields: 1 minute and
    // 30 seconds make 90.
    const int32_t seconds = timer->timerMinute * 60 + timer->timerSecond;
    EXPECT_GT(seconds, 5);
    Press("closeBtn");

    GoBack();
    Press("loginButton");
    Await("menuListBtn");
    // Asked for again, so that nothing depends on the old pointer outliving the login.
    timer = SkillTimerDataSet::GetTimerData(kOakStrike);
    ASSERT_TRUE(timer);
    EXPECT_EQ(timer->timerMinute * 60 + timer->timerSecond, seconds);
}

// Whoever uses it by itself waits as long as the player chose, also after a new login.
TEST_F(SkillsTest, KeepTheirPausesWhenTheyAreUsedByThemselves) {
    constexpr uint32_t kBarkSkin = 10103;
    constexpr double kChosen = 90;  // it rests for half of that
    // 1 * 60 + 30 is the 90 of kChosen; the two have to be changed together.
    SkillTimerDataSet::RefreshSkillTimerData(
        {.skillID = kBarkSkin, .timerMinute = 1, .timerSecond = 30, .makeTimeSetting = true});
    // The skill and its quick slot exist only on the server until the login below brings them to
    // the client.
    auto& skill = protocol::Add(Mine().state.listSkillInfo);
    skill.SkillTid = kBarkSkin;
    skill.SkillLevel = 1;
    auto& slot = protocol::Add(Mine().state.QuickSlotInfos);
    slot.SlotPosType = NetData::eQuickSlotPosType::QuickSlotPosType_Right;
    slot.Slot = 3;
    slot.ItemType = NetData::eQuickSlotItemType::QuickSlotType_Skill;
    slot.IDData = kBarkSkin;
    slot.AutoType = true;
    practice::GiveExp({*practice.server, Mine()}, 10'000'000);  // nothing out there can harm it
    Press("closeBtn");
    GoBack();
    Press("loginButton");
    Await("menuListBtn");
    SettingDataSet::GetSettingPanelData().battleData.alwaysUseQuickBuff = true;
    practice::Travel(*practice.server->game.Players().at(0), 101, {80, 0, 20});

    std::vector<double> uses;
    platform::Entity listener;
    EventListner::RegisterListner(events::CoolTimeUpdate,
                                  {&listener, [&](uint32_t group) {
                                       const double now = platform::Clock::Time();
                                       // A report within 5 seconds of the last counted use belongs
                                       // to that use. Reports at 10, 10.2 and 100 leave two
                                       // entries, 90 apart.
                                       if (group == kBarkSkin && (uses.empty() || now > uses.back() + 5))
                                           uses.push_back(now);
                                   }});
    ASSERT_TRUE(practice.Until([&] { return uses.size() == 2; }, 0.1));
    // 87 to 93 seconds pass. Had the skill been used as soon as it was rested, after about 45,
    // this would fail.
    EXPECT_NEAR(uses[1] - uses[0], kChosen, 3);
}

TEST_F(SkillsTest, OfAnotherClassAreOnlyToLookAt) {
    constexpr uint32_t kElementalLord = 121;
    UIMgr::OpenPanel<UISkillPanel>(SkillView{.classTid = kElementalLord, .isClassChange = true});
    const auto panel = UIMgr::GetPanel<UISkillPanel>();
    // Sent while the panel is open, so that buttons switched on in answer to it would be caught
    // below.
    EventListner::TriggerEvent(events::OnResQuestComplete, 1);  // it may open contents
    // The casts give the list a single element type, whatever kinds of button the three members
    // are.
    for (const ui::Node* button :
         {static_cast<ui::Node*>(&panel->skillEnchant), static_cast<ui::Node*>(&panel->characteristicBtn),
          static_cast<ui::Node*>(&panel->classTransferInfo)})
        EXPECT_FALSE(button->IsSwitchedOn()) << button->Name();
}

TEST_F(SkillsTest, GrowAndFallAsTheServerDecides) {
    practice::GiveStack({*practice.server, Mine()}, kStone, 500);
    practice::GiveStack({*practice.server, Mine()}, kGold, 1000000);
    GoBack();
    Press("loginButton");
    Await("menuListBtn");
    OpenSkills();
    Press("skillEnchant");
    const uint64_t stones = NetData::GetStackableItemCount(kStone) + NetData::GetStackableItemCount(kOwnStone);
    Press("enchantBtn");
    ASSERT_TRUE(practice.Until([] { return Level() == 2; }, kFrame)) << "the first step never fails";
    EXPECT_EQ(NetData::GetStackableItemCount(kStone) + NetData::GetStackableItemCount(kOwnStone), stones - 1);
    Look("skills-enchant");

    ASSERT_TRUE(practice.Until([] { return Reach("autoEnchantBtn"); }, kFrame));
    // The button's index is one less than the level it aims for, as btns[2] shows below by ending
    // at 3. This one asks for 5 from level 2, so the run has further to go when it is stopped.
    ui::test::Press(UIMgr::GetPanel<UISkillEnchantPanel>()->enchantSet.btns[4]);
    Press("autoEnchantBtn");
    Press("autoStopBtn");
    ASSERT_TRUE(practice.Until([] { return Reach("autoEnchantBtn"); }, kFrame)) << "it ends after the attempt";

    // The stopped attempt may or may not have raised the level, so the next run gets a known
    // start.
    SetLevel(1);
    ui::test::Press(UIMgr::GetPanel<UISkillEnchantPanel>()->enchantSet.btns[2]);
    Press("autoEnchantBtn");
    ASSERT_TRUE(practice.Until([] { return Level() == 3 && Reach("autoEnchantBtn"); }, kFrame)) << "the chosen one";

    // The answer goes wrong: nothing is paid twice, and the window is ready for the next attempt.
    ForEachFault({"res_SkillEnchant"}, [&] {
        ASSERT_TRUE(practice.Until([this] { return Level() == Theirs(); }, kFrame));
        // At 5 a round starts over from 2; otherwise it carries on from the level the last one
        // reached.
        if (Theirs() == 5) SetLevel(2);
        const uint64_t gold = practice::CountOf(Mine(), kGold);
        double next = 0;
        EXPECT_TRUE(practice.Until(
            [&] {
                // The condition runs every frame, but a press comes at most once a second. The
                // first comes at once, because next starts at 0.
                if (platform::Clock::Time() >= next) {
                    next = platform::Clock::Time() + 1;
                    OpenAgain();
                    if (ui::Node* button = Reach("enchantBtn")) ui::test::Press(*button);
                }
                auto panel = UIMgr::GetPanel<UISkillEnchantPanel>();
                // Less gold on the server proves that an attempt really took place. The rest
                // proves that the client has caught up: the window is open and idle, and level and
                // gold are the same on both sides.
                return practice::CountOf(Mine(), kGold) < gold && panel && !panel->IsBusy() && Level() == Theirs() &&
                       NetData::GetStackableItemCount(kGold) == practice::CountOf(Mine(), kGold);
            },
            kFrame));
    });

    EXPECT_TRUE(practice.Until(
        [this] { return NetData::GetStackableItemCount(kStone) == practice::CountOf(Mine(), kStone); }, kFrame));
}
