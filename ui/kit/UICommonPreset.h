#pragma once
#include "platform/ui/Button.h"
#include "platform/ui/Slider.h"
#include "protocol/enum.h"
#include "ui/kit/Countdown.h"

// The presets of one kind, of which one is in use; a press brings another into use. After a change it takes a while
// until the next, which shows below the new one.
//
//     commonPreset.Init(projectvosk_enum::ePresetType::PresetType_Equip);
class UICommonPreset : public ui::Group {
public:
    using ePresetType = projectvosk_enum::ePresetType;

    UICommonPreset(Node* parent, const char* name);
    UICommonPreset(Node& parent, const char* name) : UICommonPreset(&parent, name) {}

    // Whoever has something to ask first takes the press and changes the preset itself.
    void Init(ePresetType kind, ui::Callback<void(uint32_t index)> pressed = {});
    virtual void UpdateUI();

    // As the keys do it, without a button.
    static void PrestChangeStatic(ePresetType kind, uint32_t index, bool showMessage);

    ui::Many<ui::Button, 3> presetBtns{this, "presetBtns"};
    ui::Many<ui::Gauge, 3> presetBtnCooltimeImgs{this, "presetBtnCooltimeImgs"};

protected:
    ePresetType presetType = ePresetType::PresetType_Equip;
    uint32_t curIdx = 0;

private:
    void OnClickPresetIdxChangeBtn(uint32_t index);
    ui::Callback<void(uint32_t)> clickCB;
    ui::Countdown coolTime{*this, [this](float rest, const std::string&) { ShowRest(rest); }};
    void ShowRest(float rest);
};

// With the name of the one in use, which may be changed.
class UINamedPreset : public UICommonPreset {
public:
    UINamedPreset(Node* parent, const char* name);
    UINamedPreset(Node& parent, const char* name) : UINamedPreset(&parent, name) {}
    void UpdateUI() override;

    ui::Text presetTypeLocaleText{this, "presetTypeLocaleText"};
    ui::Text presetNameText{this, "presetNameText"};
    ui::Button presetNameChangeBtn{this, "presetNameChangeBtn"};
};
