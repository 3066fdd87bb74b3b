#pragma once
#include "client/model/character/CharInfo.h"
#include "client/model/contents/Dungeons.h"
#include "gamedata/lookups/Dungeon.h"
#include "platform/display/ScreenInput.h"
#include "platform/window/Input.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/dungeon/TowerRun.h"
#include "rules/items/Gains.h"
#include "ui/panel/UIMgr.h"
#include "ui/tutorial/TutorialMgr.h"
#include "ui/tutorial/TutorialPanel.h"

namespace practice {

// A tester starts them by number, and does what he is shown.
class TutorialPlay : public PlayTest {
protected:
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        Await("menuListBtn");
        GiveExp(Me(), 12'000);  // to level 8
        ASSERT_TRUE(practice.Until([] { return NetData::GetPlayerLevel() == 8; }));
        Wait(6);
        UIMgr::PanelsAllClose();
    }

    // Every content that tours show.
    void OpenAll() {
        GiveExp(Me(), 400'000);
        ClearFloor(Me(), *GameCoreGroupLowData::GetStageTowerInfoByTid(3701));
        practice.server->game.CutConnections();  // a new one tells of it
        ASSERT_TRUE(practice.Until([] { return NetData::GetTowerInfinityInfos().LastClearFloor > 0; }, kFrame));
        Await("menuListBtn");
    }

    // What there is to do now, or null.
    static const TutorialStep* Step() {
        const auto panel = UIMgr::GetPanel<TutorialPanel>();
        const TutorialStep* step = TutorialMgr::instance()->IsActive() && panel ? panel->Shown() : nullptr;
        const bool isToDo = step && step->ready != eTutorialReadyEventType::CustomEventUpdate;
        return isToDo && (step->tag.empty() || panel->Hole()) ? step : nullptr;
    }
    // Presses the middle of what it points at; the stick is held for two seconds, and a slot is swept upwards.
    void Obey(const TutorialStep& step) {
        using enum platform::InputEvent::Kind;
        const auto tell = [&](platform::InputEvent::Kind kind, ui::Vector2 at) {
            platform::Input::Push({.kind = kind, .position = at * ui::Screen::Main()->PixelsPerUnit()});
            practice.world.Frame();
        };
        const ui::Node* hole = UIMgr::GetPanel<TutorialPanel>()->Hole();
        const ui::Vector2 at = hole ? hole->ToCanvas(hole->Size() / 2) : ui::Vector2{5, 5};
        tell(PointerMove, at);
        tell(PointerDown, at);
        ui::Vector2 to = at;
        if (step.target == "HudPanel_Btn_VirtualPad") {
            const platform::Vector3 start = ports::GetMainPlayer().position;
            Wait(0.5);
            tell(PointerMove, to = at + ui::Vector2{0, 40});
            Wait(2);
            EXPECT_GT(Distance(ports::GetMainPlayer().position, start), 2) << "walks as long as the stick is held";
        }
        if (step.target == "QuickSlot_Auto_Active") tell(PointerMove, to = at + ui::Vector2{0, 40});
        tell(PointerUp, to);
    }

private:
    platform::ScreenInput mouse;  // as in a window, whoever listens to the input hears of a press within the same frame
};

}  // namespace practice
