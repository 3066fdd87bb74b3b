#pragma once
#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Theme.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/BrassTheme.h"
#include "world/units/TestActors.h"
#include "world/units/Units.h"

namespace test {

// A field with the player in it, and a screen, for what is measured among others.
struct Field {
    Field() {
        tables.Set("Stage_Info", R"([{"TID": 1}])").Set("Character", R"([{"TID": 1, "ClassType": 1}])");
        NetData::m_CurrentStageTid = 1;
        ui::Theme::Use(&ui::BrassTheme());
        ui::Screen::Main(&screen);
        screen.SetWindow(1280, 720);
        UIMgr::Init();
        NetData::SetActorBaseInfo(Actor(1, kPlayerType, 1, {}));
        CharacterMgr::Init({});
    }
    ~Field() {
        UIMgr::DestroyAllPanels();
        CharacterMgr::Drop();
        ui::Screen::Main(nullptr);
        ui::Theme::Use(nullptr);
        NetData::DestroyGameObject();
    }
    Field(const Field&) = delete;

    // Others in rows of thirty, until there are so many with the player.
    void Fill(uint64_t count, float apart) {
        for (uint64_t suid = 2; suid <= count; ++suid)
            CharacterMgr::AddCreateUnitReadyData(
                Actor(suid, kPlayerType, 1, {float(suid % 30) * apart, 0, float(suid / 30) * apart}), {});
        while (CharacterMgr::GetUnitList().size() < count) world.Frame(0.05);
    }
    void Frame() {
        world.Frame(0.02);
        screen.Draw();
    }

    platform::TestWorld world;
    gamedata::TestTables tables;
    ui::Screen screen;
};

}  // namespace test
