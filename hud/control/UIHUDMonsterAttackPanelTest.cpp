/*
 * Fights a wolf while another player is selected, and checks that both panels show without
 * overlapping and that the player's goes with the selection or the unit.
 */
#include "hud/panel/TestHud.h"

TEST_F(TestHud, ShowsAPlayerWhoIsSelectedBelowTheMonsterThatOneFights) {
    constexpr uint64_t kRowan = 71;
    UIHUDPanel& hud = Open();
    Wolf();
    Add({Info(kRowan, 2, 101, {})});
    world.Play(0.1);
    const auto select = [&](uint64_t suid) {
        CharacterMgr::m_MainPlayer->SetTarget(suid);
        world.Play(0.1);
    };
    CharacterMgr::m_MainPlayer->SetAttackTarget(kWolf, false);
    select(kRowan);
    EXPECT_TRUE(hud.selectPlayerInfoPanel.IsVisible());
    EXPECT_TRUE(hud.MonsterAttackPopup.IsVisible());
    screen.Draw();
    EXPECT_GE(hud.selectPlayerInfoPanel.Bounds().y, hud.MonsterAttackPopup.Bounds().Bottom());
    // Ends the selection alone; the attack target was set separately, so the wolf's panel has to
    // stay.
    select(0);
    EXPECT_FALSE(hud.selectPlayerInfoPanel.IsVisible());
    EXPECT_TRUE(hud.MonsterAttackPopup.IsVisible());

    select(kRowan);
    // Choosing the same unit again turns the selection into an attack, so the removal is tested on
    // a player who is both.
    select(kRowan);  // and attacked
    Remove(kRowan);
    world.Play(0.1);
    EXPECT_FALSE(hud.selectPlayerInfoPanel.IsVisible()) << "nobody is there any more";
}
