#pragma once
#include "ui/kit/UICommonPreset.h"
#include "ui/panel/UIBasePanel.h"

struct PresetKind;

// One kind of presets. The toggle puts it on the HUD.
class UIPresetListSlot : public ui::View {
public:
    UIPresetListSlot();
    ui::Text typeLocaleText{this, "typeLocaleText"};
    UINamedPreset commonPreset{this, "commonPreset"};
    ui::Toggle toggle{this, "toggle", "CommonUI_2052"};
    ui::Icon lockObj{this, "lockObj"};
    ui::Text lockText{this, "lockText"};

    void Init(const PresetKind& kind);

private:
    projectvosk_enum::ePresetType presetType{};
};

// All kinds of presets that the player can know of.
class UIPresetListPopup : public UIBasePanel {
public:
    UIPresetListPopup() : UIBasePanel({.form = Form::Dialog, .width = 760}) {}
    void AwakeInit() override;
    void Refresh() override;

    ui::Text titleText{this, "titleText", "CommonUI_2046"};
    ui::Button closeBtn{this, "closeBtn"};
    RondoRect<UIPresetListSlot> scrollRect{this, "scrollRect"};
};
