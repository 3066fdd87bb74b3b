/*
 * Declares a dialog with one row for each seller found by LateInit, and GoTo for the press on a
 * row.
 */
#pragma once
#include "ui/doors/Inventory.h"
#include "ui/panel/UIBasePanel.h"

struct Npc_InfoTable;

// The people who have something, and the way to each on the world map.
class NpcListPopup : public UIBasePanel {
public:
    struct Slot : ui::View {
        ui::Icon Icon{this, "Icon"};
        ui::Text Text_Name{this, "Text_Name"}, Text_Place{this, "Text_Place"};
        ui::Button button{this, "button"};
    };

    NpcListPopup() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}
    // The type is the number of SourceInfoPanel's way, 8 or 11 for sellers; the value is what the
    // sellers are looked up by.
    void LateInit(uint8_t locationType, uint32_t value);

    ui::Text titleText{this, "titleText"};
    ui::Button closeBtn{this, "closeBtn"};
    RondoVerticalRect<Slot> scroll{this, "scroll"};
    ui::Text emptyText{this, "emptyText", "CommonUI_0765"};

private:
    void GoTo(const Npc_InfoTable& npc);
};
