/*
 * Declares the rename dialog; LateInit has to set the kind and index before Rename can name the
 * right preset.
 */
#pragma once
#include "ui/doors/Presets.h"
#include "ui/kit/OneRequest.h"
#include "ui/panel/UIBasePanel.h"

class PresetNameSetPanel : public UIBasePanel {
public:
    PresetNameSetPanel() : UIBasePanel({.form = Form::Dialog, .width = 460}) {}
    void AwakeInit() override;
    void LateInit(projectvosk_enum::ePresetType kind, uint32_t index);
    void Refresh() override;

    ui::Text mainNoticeText{this, "titleText", "CommonUI_2041"};
    ui::InputField inputField{this, "inputField", "CommonUI_2042"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"}, okBtn{this, "okBtn", "CommonUI_0027"};

private:
    void Rename();
    projectvosk_enum::ePresetType presetType{};
    uint32_t idx = 0;
    /* Its callback runs Refresh, which reads this same object to decide whether okBtn can be
       pressed. */
    OneRequest asking{[this] { Refresh(); }};
};
