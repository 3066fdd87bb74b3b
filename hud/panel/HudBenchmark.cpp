#include <benchmark/benchmark.h>

#include "client/model/character/Buffs.h"
#include "client/model/items/ItemEvents.h"
#include "hud/panel/UIHUDPanel.h"
#include "rules/quest/QuestEvents.h"
#include "startup/core/GameCoreManager.h"
#include "ui/panel/Events.h"
#include "world/units/TestField.h"
#include "world/units/UnitBase.h"

// A frame among a thousand units, drawn too, with a hundred notices a second; the HUD's share is the second less the
// first, which is without it.
static void ABusyFrame(benchmark::State& state) {
    test::Field field;
    field.Fill(1000, 5);
    if (state.range(0)) UIMgr::OpenPanel<UIHUDPanel>();
    field.world.Play(1);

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
        field.Frame();
    }
}
BENCHMARK(ABusyFrame)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);
