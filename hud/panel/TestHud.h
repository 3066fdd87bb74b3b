/*
 * Prepares a stage, a character and a themed screen before the panel manager starts, so that a
 * test can open the HUD, act on it and read back what it sent.
 */
#pragma once
#include "client/model/character/CharInfo.h"
#include "hud/panel/UIHUDPanel.h"
#include "platform/storage/Folders.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Theme.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/BrassTheme.h"
#include "world/units/TestUnits.h"

// The HUD over a world without art, in which the test is the server.
struct TestHud : TestUnits {
    TestHud() {
        tables.Set("Stage_Info", R"([{"TID": 1}])");
        NetData::m_CurrentStageTid = 1;
        NetData::GetCharInfo().Cuid = kMe;
        NetData::GetCharInfo().CharacterTid = 101;
        ui::Theme::Use(&ui::BrassTheme());
        ui::Screen::Main(&screen);
        screen.SetWindow(1280, 720);
        UIMgr::Init();
    }
    // The panels are destroyed while their screen and theme are still set.
    ~TestHud() override {
        UIMgr::DestroyAllPanels();
        ui::Screen::Main(nullptr);
        ui::Theme::Use(nullptr);
    }
    UIHUDPanel& Open() {
        UIHUDPanel* hud = UIMgr::OpenPanel<UIHUDPanel>();
        world.Play(0.2);
        return *hud;
    }
    // Picks the requests of one type, in the order of their sending. The pointers lead into the
    // server's list and hold only as long as its messages do.
    template <class Message>
    std::vector<const Message*> Sent() const {
        std::vector<const Message*> sent;
        for (const auto& request : server.sent)
            if (const auto* message = dynamic_cast<const Message*>(request.message.Get())) sent.push_back(message);
        return sent;
    }

    platform::TemporaryFolders folders;  // no pauses of earlier runs
    ui::Screen screen;
};
