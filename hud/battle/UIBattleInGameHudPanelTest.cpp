/*
 * Checks when the battle HUD lets the player attack or fight automatically. A test opens the HUD
 * in a chosen mode with Begin, moves the battle on with SetState, and presses the HUD's buttons or
 * calls AutoAttakc. It then reads the outcome from the main player's attack target and from
 * CharacterMgr::AutoMode.
 */
#include "hud/battle/UIBattleInGameHudPanel.h"

#include "client/model/contents/ContentsMode.h"
#include "client/model/pvp/BattleState.h"
#include "client/settings/SettingDataSet.h"
#include "hud/panel/TestHud.h"
#include "platform/base/TestBind.h"
#include "world/play/AutoPlay.h"

using projectvosk_enum::eBattleState;
using Mode = projectvosk_enum::eContentsType;

namespace {

struct ContestTest : TestHud, platform::TestBinds {
    // Both answers are fixed, so the state of the battle and of the player is what decides in the
    // tests.
    ContestTest() {
        Answer(ports::IsInGameActive, [] { return true; });
        Answer(ports::IsFighterVisible, [](uint64_t) { return true; });
    }
    UIBattleInGameHudPanel& Begin(Mode mode) {
        NetData::gameModeType = mode;
        UIBattleInGameHudPanel* hud = UIMgr::OpenPanel<UIBattleInGameHudPanel>();
        // Lets a moment of game time pass, so that the test doesn't act in the very instant of
        // opening.
        world.Play(0.2);
        return *hud;
    }
    static void SetState(eBattleState state) {
        NetData::ChangeBattleStateData notice;
        notice.state_id = state;
        NetData::GetChangeBattleState(notice);
    }
};

}  // namespace

// One fights only while a round runs.
TEST_F(ContestTest, AllowsToFightInRoundsOnly) {
    auto& hud = Begin(Mode::eContentsType_1vs1AI);
    Wolf();
    // The wolf is selected beforehand, so a missing target can't be why the attack doesn't start.
    CharacterMgr::m_MainPlayer->SetTarget(kWolf);
    hud.fight.OnClickBtn_Attack();
    EXPECT_FALSE(CharacterMgr::m_MainPlayer->GetAttackTargetSuid());
    hud.fight.OnClickBtn_AutoAttack();
    EXPECT_FALSE(CharacterMgr::AutoMode());
    SetState(eBattleState::eBattleState_Round);
    EXPECT_TRUE(CharacterMgr::AutoMode()) << "a round begins by itself";
    // The round has switched automatic mode on. It goes off and the targets are cleared, so that
    // the attack target checked below can come from the button alone.
    hud.fight.AutoAttakc(false);
    CharacterMgr::m_MainPlayer->AllTargetClear(0);
    CharacterMgr::m_MainPlayer->SetTarget(kWolf);
    hud.fight.OnClickBtn_Attack();
    EXPECT_EQ(CharacterMgr::m_MainPlayer->GetAttackTargetSuid(), kWolf);
    hud.fight.OnClickBtn_AutoAttack();
    EXPECT_TRUE(CharacterMgr::AutoMode());
    SetState(eBattleState::eBattleState_Result);
    hud.fight.OnClickBtn_AutoAttack();
    EXPECT_FALSE(CharacterMgr::AutoMode()) << "the round is over";
}

// Those who wait for their turn don't fight by themselves.
TEST_F(ContestTest, LeavesAloneWhoWaitsForATurn) {
    auto& hud = Begin(Mode::eContentsType_5vs5);
    SetState(eBattleState::eBattleState_Round);
    // The call is the same in both passes and only the flag differs, so the flag must be what
    // decides.
    for (bool isFighting : {false, true}) {
        CharacterMgr::m_MainPlayer->SetBattlewaitVisible(isFighting);
        hud.fight.AutoAttakc(true);
        EXPECT_EQ(CharacterMgr::AutoMode(), isFighting);
    }
}
