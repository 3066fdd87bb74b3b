/*
 * Declares the docked window that lists sources and uses of an item. LateInit chooses the group
 * and the tab, SetType changes the tab, and Refresh builds the rows from these two fields.
 */
#pragma once
#include "ui/doors/Inventory.h"
#include "ui/panel/UIBasePanel.h"

struct GetLocationInfoTable;

// Where something comes from and what it is good for: a list of places, each with a way there.
class SourceInfoPanel : public UIBasePanel {
public:
    // The numbers go into the table lookup as they are, so they must match its type column.
    enum class SourceInfoType : uint8_t { None, Source, Use };
    struct SourceInfoSlot : ui::View {
        ui::Icon SourceIcon{this, "SourceIcon"};
        ui::Text Text_Title{this, "Text_Title"}, Text_Info{this, "Text_Info"};
        ui::Icon leadsOn{this, "leadsOn"};
        ui::Button Btn_Tel{this, "Btn_Tel"};
    };

    SourceInfoPanel();
    using UIBasePanel::SetDock;  // beside whoever opens it
    void AwakeInit() override;
    // closed runs once, either when the panel is disabled or when another LateInit takes its
    // place.
    void LateInit(uint32_t locationGroup, platform::Bound<void()> closed);
    void Refresh() override;
    void OnPanelDisable() override;

    SourceInfoType curType() const { return _curType; }
    void SetType(SourceInfoType type);

    ui::Text panelTitleLocaleText{this, "panelTitleLocaleText", "GetUseLocation_0001"};
    ui::Button Btn_Close{this, "Btn_Close"};
    ui::Tabs btnComponets{this, "btnComponets"};
    RondoVerticalRect<SourceInfoSlot> ScrollRect{this, "ScrollRect"};
    ui::Text emptyText{this, "emptyText", "CommonUI_0765"};

private:
    void ClickUpdate(const GetLocationInfoTable& row);

    // LateInit sets it directly; later changes go through SetType, which also refreshes the list.
    SourceInfoType _curType = SourceInfoType::None;
    uint32_t getLocationId = 0;
    platform::Bound<void()> EndCb;
};
