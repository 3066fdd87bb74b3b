#pragma once
#include "ui/doors/Restoration.h"
#include "ui/kit/FighterFace.h"
#include "ui/kit/InvenObject.h"
#include "ui/panel/UIBasePanel.h"

// One thing that a death cost.
struct UIDeathPanelSlot : ui::View {
    ui::Icon lostIcon{this, "icon"};
    ui::Text lostText{this, "nameText"}, lostNumberText{this, "valueText"};
};

// Who killed the player and what it cost. Its button asks the server to let the character rise; the answer closes it.
// In some dungeons one rises by oneself after a while.
class UIDeathPanel : public UIBasePanel {
public:
    UIDeathPanel() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}
    void AwakeInit() override;
    void LateInit(DeathPanelData death);

    ui::Text titleText{this, "title", "CommonUI_1325"};
    GuildMark guildMark{this, "guildMark"};  // the killer's
    ui::Text murdererInfoText{this, "mainText"}, serverNameText{this, "serverText"};
    ui::Text lossTitleText{this, "lossTitleText", "Pvp_Record_0017"};
    ui::List<UIDeathPanelSlot> lostInfoSlot{this, "lostInfoList"};
    ui::List<InvenObject> lostItemList{this, "lostItemList"};
    ui::Text lostItemZeroText{this, "lostItemZeroText", "CommonUI_1326"};
    ui::Text notiText{this, "noticeText"};
    ui::Button closeBtn{this, "okBtn", "CommonUI_0024"};

private:
    void ShowKiller();
    void ShowLosses();
    void ShowItems();
    void Wait();
    void PanelClose();
    Routine CountDown(double seconds);
    DeathPanelData data;
};
