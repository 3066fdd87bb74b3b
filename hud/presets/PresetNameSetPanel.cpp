#include "hud/presets/PresetNameSetPanel.h"

#include "client/model/presets/Presets.h"
#include "client/requests/Growth.h"
#include "core/Toast.h"
#include "gamedata/lookups/Locale.h"
#include "platform/text/Text.h"
#include "rules/texts/TextChecks.h"
#include "ui/panel/PanelFactory.h"

static PanelFactory<PresetNameSetPanel> factory;

void PresetNameSetPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    cancelBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    okBtn.OnClick(ui::Sound::Press, [this] {
        if (!IsRunning("Rename")) Run(Rename(), "Rename");
    });
    inputField.OnChange([this] { Refresh(); });
    inputField.SetLimit(12);
}

void PresetNameSetPanel::LateInit(projectvosk_enum::ePresetType kind, uint32_t index) {
    presetType = kind;
    idx = index;
    inputField.Focus();
}

void PresetNameSetPanel::Refresh() { okBtn.SetInteractable(!inputField.IsEmpty()); }

Routine PresetNameSetPanel::Rename() {
    const std::string name(platform::Trimmed(inputField.Value()));
    inputField.Set(name);
    if (name.empty()) co_return;
    if (UILogic::HasForbiddenLetter(name) || UILogic::GetReplaceSlangStr(name, false).find('*') != name.npos) {
        ports::ShowErrorToast(GameCoreGroupLowData::GetLocaleByTid("CommonUI_1370"));
        co_return;
    }
    if (name == NetData::GetPresetName(presetType, idx)) co_return;
    if (co_await MClient::OnReqPresetName(presetType, idx, name)) Close();
}
