/*
 * Grows a character through the client's windows against the practice server, then checks that the
 * growth belongs to that character and survives both a cut connection and a new login. Grow does
 * the work in a fixed order: experience, traits, preset, rune, remembered place. After a request
 * it waits until the client's own data show the result, because the next step builds on it.
 * ExpectGrown reads back the same values, and Leave returns to where another character can be
 * chosen or the login repeated.
 */
#include <gmock/gmock.h>

#include "client/model/character/SkillTraits.h"
#include "client/model/contents/MemoryPositions.h"
#include "client/model/items/Gear.h"
#include "client/model/presets/Presets.h"
#include "client/reddot/ReddotMgr.h"
#include "features/runes/UIRuneEnchant.h"
#include "features/traits/CharacteristicPanel.h"
#include "hud/panel/UIHUDPanel.h"
#include "hud/tips/Tips.h"
#include "practice/game/Giving.h"
#include "practice/game/lobby/LobbyPlay.h"
#include "rules/items/Gains.h"
#include "ui/kit/InvenObject.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

namespace {

// All that makes a character stronger, one after the other.
class GrowthTest : public LobbyPlay {
protected:
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        Await("menuListBtn");
    }

    void Meanwhile() override { UIMgr::CloseRaw("UIQuestAcceptPopUp", 0); }  // the new level's quests aren't wanted now
    void Open(const char* button) {
        Wait();
        Press("menuListBtn");
        Press(button);
        Wait();
    }
    // Counts the chosen trait preset only: 2 after the two presses of btnPlus in Grow.
    static uint32_t Spent() { return NetData::GetTotalSkillTraitPoint(NetData::GetSkillTraitPresetIdx()); }
    static platform::Vector3 Here() { return CharacterMgr::m_MainPlayer->Position(); }

    // Expects a fresh character in town with the menu in reach, and ends in the same place, so the
    // test can run it for a second character.
    void Grow() {
        // Looked up by the id that the client plays now, so the experience goes to whichever
        // character was chosen last.
        Player& me = *practice.server->game.FindPlayer(NetData::GetCharInfoCuid());
        practice::GiveExp(me, 12'000);  // to level 8
        ASSERT_TRUE(practice.Until([] { return NetData::GetPlayerLevel() == 8; }));
        Wait(6);
        EXPECT_THAT(tips::Listed(),
                    testing::IsSupersetOf({eContentsTipType::RemainStatPoints, eContentsTipType::RemainTraitPoints}));
        Open("characteristicBtn");
        ui::test::Press(UIMgr::GetPanel<CharacteristicPanel>()->lines.GetItemList()[0]->icons[1]);
        Press("btnPlus");
        Press("btnPlus");
        // Closing with unsaved points raises a question. The no keeps the panel open, which the
        // press of saveBtn below needs.
        Press("closeBtn");
        Press("twoBtnNoComp");  // not without saving
        Press("saveBtn");
        ASSERT_TRUE(practice.Until([] { return Spent() == 2; }));
        Wait();
        Press("closeBtn");
        Wait();

        ui::test::Press(UIMgr::GetPanel<UIHUDPanel>()->preset.commonPreset.presetBtns[1]);
        ASSERT_TRUE(practice.Until([] { return NetData::GetPresetIndex() == 1; }));

        Open("runeEnchantBtn");
        // Fetches the first cell anew for every use, so no reference to it is held across the
        // waits.
        const auto rune = []() -> InvenObject& {
            return *UIMgr::GetPanel<UIRuneEnchant>()->invenScrollRect.GetItemList()[0];
        };
        const uint64_t gsn = rune().Data()->gsn;
        ui::test::Press(rune());  // to look at it
        Wait();
        ui::test::Press(rune());
        Wait();
        Press("enchantBtn");
        // The rune is found again by its gsn, not by its place in the list.
        ASSERT_TRUE(practice.Until([=] { return NetData::GetRuneInfo(gsn)->EnchantGrade == 1; }));
        Await("enchantBtn");
        Press("closeBtn");
        Wait();

        const platform::Vector3 home = Here();
        Press("MemoryBtn");
        Type("inputText", "Market");
        Press("notiButton");
        ASSERT_TRUE(practice.Until([] { return NetData::GetMemoryPositionInfosCnt() == 1; }));
        Press("closeBtn");
        ports::StartAutoMove(home + platform::Vector3{12, 0, 0});
        // Being more than 6 away first makes the check after the teleport mean something: a
        // distance below 2 can't be left over from before.
        ASSERT_TRUE(practice.Until([&] { return Distance(Here(), home) > 6; }, kFrame));
        Press("MemoryOpenBtn");
        Press("teleportButton");
        Press("twoBtnYesComp");
        // The main player may be null on the way, and Here() would dereference it, so the pointer
        // is tested first.
        ASSERT_TRUE(practice.Until([&] { return CharacterMgr::m_MainPlayer && Distance(Here(), home) < 2; }, kFrame));
        Await("menuListBtn");
    }
    void Leave() {
        practice.Until([] { return !ports::GetMainPlayer().isInBattle; });
        GoBack();
    }
    // The stat point tip stays listed for a grown character because Grow spends trait points but
    // no stat points.
    void ExpectGrown(bool isGrown) {
        Wait(2);
        EXPECT_EQ(NetData::GetPlayerLevel(), isGrown ? 8 : 1);
        EXPECT_EQ(Spent(), isGrown ? 2 : 0);
        EXPECT_EQ(NetData::GetPresetIndex(), isGrown ? 1 : 0);
        EXPECT_EQ(NetData::GetMemoryPositionInfosCnt(), isGrown ? 1 : 0);
        EXPECT_EQ(std::ranges::count(tips::Listed(), eContentsTipType::RemainStatPoints), isGrown ? 1 : 0);
    }
};

}  // namespace

TEST_F(GrowthTest, IsEachCharactersOwnAndOutlastsALostConnection) {
    Grow();
    Leave();
    Choose();
    Create("Isabel");
    Await("menuListBtn");
    ExpectGrown(false);
    Grow();

    practice.server->game.faults.Misbehave("", Fault::Cut);
    EXPECT_TRUE(practice.Until([&] { return practice.server->game.faults.AreOver(); }, kFrame));
    Wait(2);
    // Names nothing to press, so this just waits until the game is active again and the menu can
    // be reached.
    PressWhatUntil([]() -> ui::Node* { return nullptr; },
                   [] { return ports::IsInGameActive() && Reach("menuListBtn"); });
    ExpectGrown(true);
    Leave();
    Press("loginButton");
    Await("menuListBtn");
    ExpectGrown(true);
}
