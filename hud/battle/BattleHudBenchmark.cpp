#include <benchmark/benchmark.h>

#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/pvp/BattleState.h"
#include "gamedata/table/TestTables.h"
#include "hud/battle/UIBattleInGameHudPanel.h"
#include "platform/scene/TestWorld.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Theme.h"
#include "startup/core/GameCoreManager.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/BrassTheme.h"
#include "world/HudPorts.h"
#include "world/units/TestActors.h"
#include "world/units/UnitEvents.h"
#include "world/units/Units.h"

constexpr uint64_t kFighters = 10;

static void Tell(projectvosk_enum::eBattleState state) {
    NetData::ChangeBattleStateData notice;
    notice.state_id = state;
    auto& teams = notice.pvp_mode_load_ui_info.Ensure();
    for (uint64_t cuid = 1; cuid <= kFighters; ++cuid) {
        auto& who = protocol::Add(cuid <= kFighters / 2 ? teams.ateam_cha_info : teams.bteam_cha_info);
        who.cuid = cuid;
        who.NickName = "Fighter";
    }
    NetData::GetChangeBattleState(notice);
}

// A frame of a battle of ten, drawn too, with a hundred notices a second of strokes and health; the HUD's share is the
// second less the first, which is without it.
static void AFrameOfABattle(benchmark::State& state) {
    platform::TestWorld world;
    gamedata::TestTables tables;
    tables.Set("Stage_Info", R"([{"TID": 1}])").Set("Character", R"([{"TID": 1, "ClassType": 1}])");
    NetData::m_CurrentStageTid = 1;
    NetData::GetCharInfo().Cuid = 1;
    NetData::gameModeType = projectvosk_enum::eContentsType::eContentsType_5vs5;
    ui::Theme::Use(&ui::BrassTheme());
    ui::Screen screen;
    ui::Screen::Main(&screen);
    screen.SetWindow(1280, 720);
    UIMgr::Init();
    NetData::SetActorBaseInfo(test::Actor(1, test::kPlayerType, 1, {}));
    CharacterMgr::Init({});
    for (uint64_t suid = 2; suid <= kFighters; ++suid)
        CharacterMgr::AddCreateUnitReadyData(test::Actor(suid, test::kPlayerType, 1, {float(suid) * 2, 0, 0}), {});
    while (CharacterMgr::GetUnitList().size() < kFighters) world.Frame(0.05);
    Tell(projectvosk_enum::eBattleState::eBattleState_WaitPlayer);
    if (state.range(0)) UIMgr::OpenPanel<UIBattleInGameHudPanel>();
    world.Play(1);
    Tell(projectvosk_enum::eBattleState::eBattleState_Round);

    uint64_t strokes = 0;
    projectvosk_messages::NotiHpMp health;
    health.hp_info.Ensure().MaxHp = 100;
    for (auto _ : state) {
        const uint64_t attacker = strokes % kFighters + 1, victim = (attacker + 4) % kFighters + 1;
        health.actor_oid = int64_t(victim);
        health.hp_info->CurHp = 100 - int64_t(++strokes % 90);
        EventListner::TriggerEvent(events::InGamePvpUpdateHPMP, health);
        EventListner::TriggerEvent(events::BattleFieldDmgEvent, attacker, victim);
        world.Frame(0.02);
        screen.Draw();
    }
    UIMgr::DestroyAllPanels();
    CharacterMgr::Drop();
    ui::Screen::Main(nullptr);
    ui::Theme::Use(nullptr);
    NetData::DestroyGameObject();
}
BENCHMARK(AFrameOfABattle)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);
