/*
 * Gives one preset a new name. LateInit stores which preset is meant, Refresh opens okBtn
 * according to the text and the running request, and Rename trims and tests the name before it
 * asks for the change.
 */
#include "hud/presets/PresetNameSetPanel.h"

#include "client/model/presets/Presets.h"
#include "client/requests/Growth.h"
#include "gamedata/lookups/Said.h"
#include "platform/text/Text.h"
#include "rules/texts/TextChecks.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"

static PanelFactory<PresetNameSetPanel> factory;

void PresetNameSetPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    cancelBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    okBtn.OnClick(ui::Sound::Press, [this] { Rename(); });
    inputField.OnChange([this] { Refresh(); });
    inputField.SetLimit(12);
}

void PresetNameSetPanel::LateInit(projectvosk_enum::ePresetType kind, uint32_t index) {
    presetType = kind;
    idx = index;
    inputField.Focus();
}

void PresetNameSetPanel::Refresh() { okBtn.SetInteractable(!inputField.IsEmpty() && !asking); }

void PresetNameSetPanel::Rename() {
    const std::string name(platform::Trimmed(inputField.Value()));
    inputField.Set(name);
    // Trimming can leave nothing of a name made of spaces, so emptiness is tested again here.
    if (name.empty()) return;
    // The slang filter serves as a test: a star in its result refuses the name.
    if (UILogic::HasForbiddenLetter(name) || UILogic::GetReplaceSlangStr(name, false).find('*') != name.npos)
        return UIMgr::Refuse(said::TextNotAllowed);
    // An unchanged name sends no request and leaves the dialog open.
    if (name == NetData::GetPresetName(presetType, idx)) return;
    asking.Run([&] { return MClient::OnReqPresetName(presetType, idx, name); },
               [this, kind = presetType, at = idx](const auto& reply) {
                   if (reply && kind == presetType && at == idx) Close();  // it may stand open for another by now
               });
}
