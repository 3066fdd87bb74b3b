/*
 * Declares the dialog of a village's residents and the row that shows one of them: picture, name,
 * frame and a button over it. The panel keeps who lives there and who is chosen, and its rows are
 * drawn from these two.
 */
#pragma once
#include "ui/doors/WorldMap.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/panel/UIBasePanel.h"

struct UIPopUpWorldMapLandSlot : ui::View {
    ui::Icon residentIcon{this, "residentIcon"};
    ui::Text residentNameText{this, "residentNameText"};
    ui::Group selectFrame{this, "selectFrame"};
    ui::Button slotButton{this, "slotButton"};
};

// Who lives in the village that is chosen on the world map, and the way to each.
class UIPopUpWorldMapLand : public UIBasePanel {
public:
    UIPopUpWorldMapLand() : UIBasePanel({.form = Form::Dialog, .width = 480}) {}
    void AwakeInit() override;
    void LateInit(uint32_t npcTid);

    ui::Text placeNameText{this, "placeNameText"};
    ui::Button closeButton{this, "closeBtn"};
    RondoVerticalRect<UIPopUpWorldMapLandSlot> listScroll{this, "listScroll"};
    ButtonComponent autoMoveButton{this, "autoMoveButton", "CommonUI_0193"};
    ButtonComponent immediMoveButton{this, "immediMoveButton", "CommonUI_0044"};

private:
    void Refresh() override;
    void Go(bool onFoot);

    // Rows of the game's tables, not owned here. A row's index in the scroll list is its index
    // here.
    std::vector<const struct Npc_InfoTable*> residents;
    // 0 means nobody is chosen; both move buttons are locked then.
    uint32_t m_selectNpcTid = 0;
};
