#include <benchmark/benchmark.h>

#include "client/model/character/CharInfo.h"
#include "client/model/social/Chat.h"
#include "gamedata/table/TestTables.h"
#include "hud/panel/UIHUDPanel.h"
#include "platform/scene/TestWorld.h"
#include "platform/text/Format.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Theme.h"
#include "ui/doors/Chat.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/BrassTheme.h"
#include "world/units/TestActors.h"
#include "world/units/Units.h"

// A thousand lines come in one frame, are taken over, and drawn once: without the chat, on the HUD's strip, and in the
// open window too. Goal: 16 ms. A second argument of 1 is the same frame with a single line.
static void AThousandLines(benchmark::State& state) {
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
    if (state.range(0) > 0) UIMgr::OpenPanel<UIHUDPanel>();
    if (state.range(0) > 1) UIMgr::OpenPanel<UIChatPanel>();
    world.Play(1);

    int said = 0;
    for (auto _ : state) {
        for (int i = state.range(1) ? 1 : 1000; i > 0; --i) {
            auto line = protocol::New<razevazurov_urediv::ChatInfo>();
            line->eChattingType = projectvosk_enum::eChattingType::eChattingType_Normal;
            line->NickName = "Rowan";
            line->Msg = platform::Format("Has anybody seen my other boot? I lost {0} of them.", ++said);
            NetData::AddChatInfo(line, true, true);
        }
        world.Frame(0.02);
        screen.Draw();
    }
    UIMgr::DestroyAllPanels();
    CharacterMgr::Drop();
    ui::Screen::Main(nullptr);
    ui::Theme::Use(nullptr);
    NetData::DestroyGameObject();
}
BENCHMARK(AThousandLines)->ArgsProduct({{0, 1, 2}, {0, 1}})->Unit(benchmark::kMicrosecond);
