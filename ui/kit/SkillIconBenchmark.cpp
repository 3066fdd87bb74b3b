/*
 * Times a frame of sixty skill icons, update and drawing together, with their cool time at rest
 * (argument 0) or running (argument 1). Tables, character, theme and main screen are shared state,
 * set up before the icons are made and taken down after the inner scope has destroyed them.
 */
#include <benchmark/benchmark.h>

#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "client/model/character/Skills.h"
#include "client/time/ServerTime.h"
#include "gamedata/table/TestTables.h"
#include "platform/draw/DrawList.h"
#include "platform/scene/TestWorld.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Theme.h"
#include "startup/core/GameCoreManager.h"
#include "ui/kit/UISkillIcon.h"
#include "ui/theme/BrassTheme.h"

// A frame, drawn too, in which sixty skills count down; their share is the second less the first, where they rest.
static void SkillsThatCountDown(benchmark::State& state) {
    platform::TestWorld world;
    gamedata::TestTables tables;
    tables.Set("Character", R"([{"TID": 1, "ClassType": 1}])")
        .Set("Skill_Info", R"([{"TID": 5, "SkillID": 5, "SkillLevel": 1, "SkillGrade": 2, "CoolTimeGroup": 7,
                                "UseConditionClass": 1, "NeedEquipItemKind": "0"}])");
    NetData::GetCharInfo().CharacterTid = 1;
    ui::Theme::Use(&ui::BrassTheme());
    ui::Screen screen;
    ui::Screen::Main(&screen);
    screen.SetWindow(1280, 720);
    // Group 7 is the one the skill above belongs to. 9,000,000 ms are two and a half hours, so the
    // count doesn't run out while it is measured.
    if (state.range(0))
        GameCoreManager::instance()->AddCoolTime(7, ServerTime::Now(), ServerTime::Now().AddMilliseconds(9'000'000));
    {
        ui::Node page{&screen, "page", ui::Kind::Group};
        std::vector<std::unique_ptr<UISkillIcon>> icons;
        for (int i = 0; i < 60; ++i) {
            auto& icon = *icons.emplace_back(std::make_unique<UISkillIcon>(page, "icon"));
            icon.SetSizeDelta({54, 54});
            // Twelve to a row, 60 apart: icon 13 is in column 1 of row 1, at {100, 100}.
            icon.SetPosition({float(i % 12) * 60 + 40, float(i / 12) * 60 + 40});
            icon.Init(5);
        }
        world.Frame(0.016);
        screen.Draw();
        // One untimed frame has run by now. The last icon must wait exactly when the argument is
        // 1, or the two results would not compare what they claim to.
        if (bool(state.range(0)) != (icons.back()->Face().waiting > 0)) state.SkipWithError("they don't count");
        for (auto _ : state) {
            world.Frame(0.016);
            benchmark::DoNotOptimize(screen.Draw().indices.size());
        }
    }
    GameCoreManager::instance()->ClearCoolTime();
    ui::Screen::Main(nullptr);
    ui::Theme::Use(nullptr);
    NetData::DestroyGameObject();
}
BENCHMARK(SkillsThatCountDown)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);
