/*
 * Common steps for guild tests that work the client's own windows: getting into a guild by joining
 * or founding one, opening its window on a tab, and finding a guild in the lobby. Join and Found
 * return normally once the client's data names a guild and the guild window is open, so tests can
 * press its buttons right after.
 */
#pragma once
#include <string>

#include "client/model/guild/Guild.h"
#include "features/guild/lobby/UIGuild_LobbyPanel.h"
#include "features/guild/panel/UIGuild_GuildPanel.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/guild/Guilds.h"
#include "ui/panel/UIMgr.h"

namespace practice {

// Ways through the guild's windows.
struct GuildPlay : PlayTest {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        Await("menuListBtn");
    }
    static bool IsIn() { return NetData::GetGuildDataGsn(); }
    void OpenGuild() {
        Press("menuListBtn");
        Press("guildBtn");
        Wait();
    }
    void Open(eGuildTab tab) {
        // Closed first, so that the window opens anew on this tab even if it was showing another.
        UIMgr::Close<UIGuild_GuildPanel>();
        UIMgr::OpenPanel<UIGuild_GuildPanel>(tab);
        Wait();
        ClosePopups();  // the notice
    }
    void ClosePopups() {
        // Works from the top down and stops when the guild window is uppermost, so that window
        // must already be open.
        while (UIMgr::GetLastSiblingAndEnablePanel() != UIMgr::GetPanel<UIGuild_GuildPanel>()) {
            UIMgr::GetLastSiblingAndEnablePanel()->Close();
            Wait(0.3);
        }
    }
    // The row of that guild, in the lobby's list.
    GuildRow& RowOf(std::string_view name) {
        GuildRow* found = nullptr;
        practice.Until(
            [&] {
                const auto panel = UIMgr::GetPanel<UIGuild_LobbyPanel>();
                for (GuildRow* row : panel->guilds.GetItemList())
                    if (row->nameText.Value().find(name) != std::string::npos) found = row;
                return found;
            },
            kFrame);
        // A reference can't be returned for a missing row, and ASSERT macros need a void function,
        // so this throws.
        if (!found) throw ui::test::Missed("no row of " + std::string(name));
        return *found;
    }
    static UIGuild_GuildPanel& Window() { return *UIMgr::GetPanel<UIGuild_GuildPanel>(); }
    void Join(std::string_view name) {
        UIMgr::OpenPanel<UIGuild_LobbyPanel>();
        ui::test::Press(RowOf(name).firstBtn);
        ASSERT_TRUE(practice.Until([] { return IsIn() && UIMgr::isOpenPanel<UIGuild_GuildPanel>(); }, kFrame));
    }
    void Found(std::string_view name) {
        DropItem(Me(), 2, 10'000);
        UIMgr::OpenPanel<UIGuild_LobbyPanel>();
        Press("createBtn");
        Type("nameInput", name);
        Look("guild-founding");
        Press("createOkBtn");
        ASSERT_TRUE(practice.Until([] { return IsIn() && UIMgr::isOpenPanel<UIGuild_GuildPanel>(); }, kFrame));
        Wait();
    }
};

}  // namespace practice
