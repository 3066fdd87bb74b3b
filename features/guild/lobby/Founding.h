/*
 * Declares the dialogs for founding a guild and for changing its emblem. Each holds a MarkChoice,
 * whose icon and background are read on confirming. The founding dialog also collects a name, an
 * introduction and the way to join, and lets its requests through a single OneRequest.
 */
#pragma once
#include "features/guild/lobby/MarkChoice.h"
#include "platform/ui/InputField.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/OneRequest.h"
#include "ui/panel/UIBasePanel.h"

class UIGuild_CreateGuildPopup : public UIBasePanel {
public:
    UIGuild_CreateGuildPopup() : UIBasePanel({.form = Form::Dialog, .width = 560}) {}
    void AwakeInit() override;
    void LateInit();
    void Refresh() override;

    ui::Text titleText{this, "title", "GuildUI_007"};
    MarkChoice mark{this, "mark"};
    ui::Text nameInfoText{this, "nameText", "CommonUI_1668"};
    ui::InputField nameInput{this, "nameInput", "GuildUI_011"};
    ui::Text introduceInfoText{this, "introduceText", "GuildUI_006"};
    ui::InputField introduceInput{this, "introduceInput", "GuildUI_012"};
    ui::Text joinInfoText{this, "joinTypeText", "CommonUI_0170"};
    ui::Choice joinType{this, "joinType"};
    UISimpleCostGroup cost{this, "costGroup"};
    ui::Button closeBtn{this, "cancelBtn", "CommonUI_0026"}, createBtn{this, "createOkBtn", "CommonUI_0012"};

private:
    /* Does not check the name again; the button's handler does that before it calls. */
    void Create();
    /* Gets Refresh as its callback, since createBtn depends on whether a request is running. */
    OneRequest asking{[this] { Refresh(); }};
};

class UIGuild_GuildMarkChangePopup : public UIBasePanel {
public:
    UIGuild_GuildMarkChangePopup() : UIBasePanel({.form = Form::Dialog, .width = 560}) {}
    void AwakeInit() override;
    void LateInit();

    ui::Text titleText{this, "title", "GuildUI_022"};
    MarkChoice mark{this, "mark"};
    ui::Text noticeText{this, "noticeText", "CommonUI_1802"};
    ui::Button closeBtn{this, "cancelBtn", "CommonUI_0026"}, acceptBtn{this, "okBtn", "CommonUI_0022"};
};
