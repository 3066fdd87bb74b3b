#include <benchmark/benchmark.h>

#include "client/model/social/Chat.h"
#include "hud/panel/UIHUDPanel.h"
#include "platform/text/Format.h"
#include "ui/doors/Social.h"
#include "world/units/TestField.h"

// A thousand lines come in one frame, are taken over, and drawn once: without the chat, on the HUD's strip, and in the
// open window too. Goal: 16 ms. A second argument of 1 is the same frame with a single line.
static void AThousandLines(benchmark::State& state) {
    test::Field field;
    if (state.range(0) > 0) UIMgr::OpenPanel<UIHUDPanel>();
    if (state.range(0) > 1) UIMgr::OpenPanel<UIChatPanel>();
    field.world.Play(1);

    int said = 0;
    for (auto _ : state) {
        for (int i = state.range(1) ? 1 : 1000; i > 0; --i) {
            auto line = protocol::New<razevazurov_urediv::ChatInfo>();
            line->eChattingType = projectvosk_enum::eChattingType::eChattingType_Normal;
            line->NickName = "Rowan";
            line->Msg = platform::Format("Has anybody seen my other boot? I lost {0} of them.", ++said);
            NetData::AddChatInfo(line, true, true);
        }
        field.Frame();
    }
}
BENCHMARK(AThousandLines)->ArgsProduct({{0, 1, 2}, {0, 1}})->Unit(benchmark::kMicrosecond);
