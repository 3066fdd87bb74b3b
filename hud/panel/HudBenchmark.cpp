#include <benchmark/benchmark.h>

#include "client/model/Model.h"
#include "client/model/character/Buffs.h"
#include "client/model/character/CharInfo.h"
#include "client/model/items/ItemEvents.h"
#include "gamedata/table/TestTables.h"
#include "hud/panel/UIHUDPanel.h"
#include "platform/scene/TestWorld.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Theme.h"
#include "rules/quest/QuestEvents.h"
#include "startup/core/GameCoreManager.h"
#include "ui/panel/Events.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/BrassTheme.h"
#include "world/units/TestActors.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

// A frame among a thousand units, drawn too, with a hundred notices a second; the HUD's share is the second less the
// first, which is without it.
static void ABusyFrame(benchmark::State& state) {
    platform::TestWorld world;
    gamedata::TestTables tables;
    tables.Set("Stage_Info", R"([{"TID": 1}])").Set("Character", R"([{"TID": 1, "ClassType": 1}])");
    NetData::m_CurrentStageTid = 1;
    ui::Theme::Use(&ui::BrassTheme());
    ui::Screen screen;
    ui::Screen::Main(&screen);
    screen.SetWindow(1280, 720);
    UIMgr::Init();
    NetData::SetActorBaseInfo(test::Actor(1, test::kPlayerType, 1, {}));
    CharacterMgr::Init({});
    for (uint64_t suid = 2; suid <= 1000; ++suid)
        CharacterMgr::AddCreateUnitReadyData(
            test::Actor(suid, test::kPlayerType, 1, {float(suid % 30) * 5, 0, float(suid / 30) * 5}), {});
    while (CharacterMgr::GetUnitList().size() < 1000) world.Frame(0.05);
    if (state.range(0)) UIMgr::OpenPanel<UIHUDPanel>();
    world.Play(1);

    int notices = 0;
    const auto tell = [&] {
        switch (notices++ % 5) {
            case 0:
                return EventListner::TriggerEvent(events::RefreshCharacterInfoPanel);
            case 1:
                return EventListner::TriggerEvent(events::ItemUpdate, 5u);
            case 2:
                return EventListner::TriggerEvent(events::UpdateExp);
            case 3:
                return EventListner::TriggerEvent(events::BuffAddEventName, 1, 1);
            default:
                return EventListner::TriggerEvent(events::QuestNetRecordUpdate, eQuestType::Main);
        }
    };
    for (auto _ : state) {
        tell();
        tell();
        world.Frame(0.02);
        screen.Draw();
    }
    UIMgr::DestroyAllPanels();
    CharacterMgr::Drop();
    ui::Screen::Main(nullptr);
    ui::Theme::Use(nullptr);
    NetData::DestroyGameObject();
}
BENCHMARK(ABusyFrame)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);
