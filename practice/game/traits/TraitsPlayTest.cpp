/*
 * Plays the trait window as a player would, against the practice server. The fixture brings a
 * character to level 8 in town, and its two counters tell the points spent as the client knows
 * them and as the server keeps them. One test goes from trying points out through saving and a new
 * login to the reset; the other saves again and again while the server's answer goes wrong, until
 * both counters agree.
 */
#include <gtest/gtest.h>

#include "client/model/character/CharInfo.h"
#include "client/model/character/SkillTraits.h"
#include "client/reddot/ReddotMgr.h"
#include "features/traits/CharacteristicPanel.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Quest.h"
#include "ui/layout/ScreenPicture.h"
#include "ui/panel/UIMgr.h"

namespace {

struct TraitsPlayTest : PlayTest {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        Await("menuListBtn");
        practice::GiveExp(*practice.server->game.FindPlayer(Mine().Cuid()), 12'000);  // to level 8
        ASSERT_TRUE(practice.Until([] { return NetData::GetPlayerLevel() == 8; }));
        Wait(6);
    }
    void Meanwhile() override { UIMgr::CloseRaw("UIQuestAcceptPopUp", 0); }  // the new level's quests aren't wanted now
    static uint32_t Spent() { return NetData::GetTotalSkillTraitPoint(NetData::GetSkillTraitPresetIdx()); }
    static bool HasBadge() { return !ReddotMgr::GetContenstUpdateValue(eReddotContentsType::Characteristic).empty(); }
    // Adds up the current preset from the server's own state, independently of what the client was
    // told.
    uint32_t Theirs() {
        Traits::Points points;
        for (const auto& preset : Mine().state.listSkillTraitInfo)
            if (preset->PresetIndex == Mine().state.currentSkillTraitIndex)
                for (const auto& entry : preset->TraitMap) points.Set(entry->key, entry->value);
        return Traits::Spent(points);
    }
};

}  // namespace

TEST_F(TraitsPlayTest, AreTriedOutAndSaved) {
    EXPECT_TRUE(HasBadge());
    UIMgr::OpenPanel<CharacteristicPanel>();
    Look("traits");
    const platform::Ref<CharacteristicPanel> window = UIMgr::GetPanel<CharacteristicPanel>();
    const auto choose = [&](int line, int place) {
        ui::test::Press(window->lines.GetItemList()[size_t(line)]->icons[place]);
        Wait();
    };
    choose(0, 1);
    for (int i = 0; i < 3; ++i) Press("btnPlus");
    choose(0, 3);
    Press("btnPlus");
    Look("traits-changed");
    // Three points on the first trait and one on the second make 4 of the 7 that level 8 gives, so
    // 3 are left.
    EXPECT_EQ(window->leftText.Value(), "3");
    choose(0, 4);
    Look("traits-excluded");
    // Points that are tried out live in the window alone; the client's count moves once they are
    // saved.
    EXPECT_EQ(Spent(), 0);
    const int64_t power = NetData::GetTotalComBatPower();

    Press("closeBtn");
    // Closing with unsaved points asks first. No keeps the window open, so that saveBtn can still
    // be pressed.
    Press("twoBtnNoComp");  // not yet
    Press("saveBtn");
    ASSERT_TRUE(practice.Until([] { return Spent() == 4; }));
    Wait();
    EXPECT_EQ(NetData::GetTotalComBatPower(), power + 45 + 15) << "as the window says";
    Press("closeBtn");
    EXPECT_TRUE(practice.Until([] { return !UIMgr::isOpenPanel<CharacteristicPanel>(); }));
    EXPECT_FALSE(HasBadge()) << "the player has seen how many are left";
    Look("traits-closed");
    // After a new login the count has to be 4 again, which shows that the points outlast the
    // session.
    GoBack();
    Press("loginButton");
    Await("menuListBtn");
    EXPECT_EQ(Spent(), 4);

    UIMgr::OpenPanel<CharacteristicPanel>();
    Press("resetBtn");
    Press("twoBtnYesComp");
    EXPECT_TRUE(practice.Until([&] { return Spent() == 0 && Theirs() == 0; }));
    EXPECT_TRUE(HasBadge());

    Press("sourceBtn");
    Wait();
    ASSERT_TRUE(UIMgr::isOpenPanel<SourceInfoPanel>());
    ui::test::Press(UIMgr::GetPanel<CharacteristicPanel>()->CloseBtn);
    Wait();
    EXPECT_FALSE(UIMgr::isOpenPanel<SourceInfoPanel>()) << "it belongs to the trait that was shown";
}

TEST_F(TraitsPlayTest, AgreeWithTheServerWhateverGoesWrong) {
    ForEachFault({"res_SkillTraitSave"}, [&] {
        // The points of earlier rounds stay, so each round aims at one more than it found.
        const uint32_t before = Spent();
        double next = 0;
        EXPECT_TRUE(practice.Until(
            [&] {
                // Tries once a second, from whatever screen the fault has led to: the window is
                // opened again when the town's menu can be reached.
                if (platform::Clock::Time() >= next) {
                    next = platform::Clock::Time() + 1;
                    UIMgr::CloseRaw("UIQuestAcceptPopUp", 0);
                    if (Reach("menuListBtn")) UIMgr::OpenPanel<CharacteristicPanel>();
                    if (CharacteristicPanel* window = UIMgr::GetPanel<CharacteristicPanel>())
                        if (!window->lines.GetItemList().empty()) {
                            window->lines.GetItemList()[before < 5 ? 2 : 0]->icons[1].Click();
                            // Adds a point when none is pending: with 2 spent, "5" is left. If a
                            // former try has already added one, the text says "4" and this try
                            // just saves again.
                            if (window->leftText.Value() == std::to_string(7 - before)) window->btn_plus.Click();
                            window->Btn_Save.Click();
                        }
                }
                // Equality matters on both sides: a repeated save must not spend a second point.
                return Spent() == before + 1 && Theirs() == before + 1;
            },
            kFrame))
            << Spent() << " " << Theirs();
        Look("traits-agree");
    });
}
