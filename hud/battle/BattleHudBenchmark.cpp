/*
 * Measures a frame of a ten-fighter battle with and without the HUD panel. Tell brings the battle
 * into a state with both teams filled, and the timed loop then sends one health and one damage
 * notice before each frame.
 */
#include <benchmark/benchmark.h>

#include "client/model/contents/ContentsMode.h"
#include "client/model/pvp/BattleState.h"
#include "hud/battle/UIBattleInGameHudPanel.h"
#include "startup/core/GameCoreManager.h"
#include "world/HudPorts.h"
#include "world/units/TestField.h"
#include "world/units/UnitEvents.h"

constexpr uint64_t kFighters = 10;

static void Tell(projectvosk_enum::eBattleState state) {
    NetData::ChangeBattleStateData notice;
    notice.state_id = state;
    auto& teams = notice.pvp_mode_load_ui_info.Ensure();
    for (uint64_t cuid = 1; cuid <= kFighters; ++cuid) {
        // Fighters 1 to 5 make up the first team, 6 to 10 the second.
        auto& who = protocol::Add(cuid <= kFighters / 2 ? teams.ateam_cha_info : teams.bteam_cha_info);
        who.cuid = cuid;
        who.NickName = "Fighter";
    }
    NetData::GetChangeBattleState(notice);
}

// A frame of a battle of ten, drawn too, with a hundred notices a second of strokes and health; the HUD's share is the
// second less the first, which is without it.
static void AFrameOfABattle(benchmark::State& state) {
    test::Field field;
    NetData::GetCharInfo().Cuid = 1;
    NetData::gameModeType = projectvosk_enum::eContentsType::eContentsType_5vs5;
    field.Fill(kFighters, 2);
    Tell(projectvosk_enum::eBattleState::eBattleState_WaitPlayer);
    if (state.range(0)) UIMgr::OpenPanel<UIBattleInGameHudPanel>();
    // Lets the field and the panel settle outside the timed loop.
    field.world.Play(1);
    Tell(projectvosk_enum::eBattleState::eBattleState_Round);

    uint64_t strokes = 0;
    projectvosk_messages::NotiHpMp health;
    health.hp_info.Ensure().MaxHp = 100;
    for (auto _ : state) {
        // The victim is always on the other side: 1 strikes 6, and 6 strikes 1.
        const uint64_t attacker = strokes % kFighters + 1, victim = (attacker + 4) % kFighters + 1;
        health.actor_oid = int64_t(victim);
        // Health runs between 11 and 100, so nobody dies during the measurement.
        health.hp_info->CurHp = 100 - int64_t(++strokes % 90);
        EventListner::TriggerEvent(events::InGamePvpUpdateHPMP, health);
        EventListner::TriggerEvent(events::BattleFieldDmgEvent, attacker, victim);
        field.Frame();
    }
}
BENCHMARK(AFrameOfABattle)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);
