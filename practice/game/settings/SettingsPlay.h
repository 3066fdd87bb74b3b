/*
 * Lets a test work the settings window as a player would: open a tab, find a line by its caption,
 * wait until nothing covers it, and press it. SetUp leaves the window open in town. Whatever can't
 * be found is thrown as Missed, which ends the test unless it is caught to try again.
 */
#pragma once
#include "features/settings/UISettingPanel.h"
#include "practice/game/lobby/LobbyPlay.h"
#include "ui/panel/UIMgr.h"

// Chooses options by hand in the settings' window.
struct SettingsTest : LobbyPlay {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        Await("menuListBtn");
        Open();
    }
    void Open(int tab = 0) {
        UIMgr::OpenPanel<UISettingPanel>();
        Await("optionList");
        // Also works when the window is already open, so tests call this to change tabs.
        Panel().tabToggleGroup.Select(tab);
        Wait(0.2);
    }
    static UISettingPanel& Panel() {
        UISettingPanel* panel = UIMgr::GetPanel<UISettingPanel>();
        if (!panel) throw ui::test::Missed("the settings are closed");
        return *panel;
    }
    // The line of that name, scrolled into sight.
    UIOptionRow& Row(std::string_view name) {
        UIOptionRow* found = nullptr;
        const auto isIt = [=](const UIOptionRow& row) {
            // A line can be found by its caption or by the name of its part, and the first match
            // wins.
            return row.caption.Value() == name || row.part.Value() == name;
        };
        for (int index = 0; index < Panel().optionList.Count() && !found; ++index) {
            Panel().optionList.ScrollTo(index);
            // The list needs a frame after scrolling to fill its rows; At may still give null.
            practice.world.Frame();
            if (UIOptionRow* row = Panel().optionList.At(index); row && isIt(*row)) found = row;
        }
        if (!found) throw ui::test::Missed(std::string(name) + " isn't in the list");
        return *found;
    }
    // Once nothing covers it any more.
    void Tap(const std::function<ui::Node&()>& find) {
        // The search runs again on each try, because a row may have moved or been rebuilt while
        // something covered it.
        ui::test::Press(Await("the option", [&]() -> ui::Node* {
            ui::Node& node = find();
            return ui::test::CoverOf(node).empty() ? &node : nullptr;
        }));
        Wait(0.5);
    }
    uint32_t Theirs(projectvosk_enum::eGameOptionType type) {
        for (const auto& option : Mine().state.listGameOptionInfo)
            if (option->GameOptionType == type) return option->OptionValue;
        // Differs from both 0 and 1, so an option that was never saved isn't mistaken for one
        // switched off.
        return ~0u;
    }
};
