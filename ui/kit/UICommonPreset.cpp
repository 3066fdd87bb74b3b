/*
 * Draws three numbered buttons for the presets of one kind and passes a press on to a callback or
 * to the kind itself. Init sets the kind and calls UpdateUI, which a preset event repeats; it
 * reads the preset in use, dims the others and starts the countdown, whose ticks come to ShowRest.
 * The named variant extends the same UpdateUI, so both ways of refreshing reach its texts.
 * PrestChangeStatic works without a widget and makes its own checks.
 */
#include "ui/kit/UICommonPreset.h"

#include "client/model/presets/Presets.h"
#include "client/model/session/NetClientData.h"
#include "client/requests/PresetKinds.h"
#include "client/settings/KeyPorts.h"
#include "core/Toast.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "ui/doors/Presets.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;
using platform::TimeSpan;

namespace {

const ui::LayoutFile buttons{"UICommonPreset", R"(
    size          98x36
    top-left      0,0     row 4  presetBtns:0@30~hud.level presetBtns:1@30~hud.level presetBtns:2@30~hud.level
    bottom-left   0,0     row 4  presetBtnCooltimeImgs 30x4
)"};
const ui::LayoutFile named{"UINamedPreset", R"(
    size          664x40
    left          0,0     row 10  presetTypeLocaleText presetNameText presetNameChangeBtn=pencil@28
    top-right     0,2     row 4   presetBtns:0@30~hud.level presetBtns:1@30~hud.level presetBtns:2@30~hud.level
    bottom-right  0,0     row 4   presetBtnCooltimeImgs 30x4
)"};

platform::Bind byKey{ports::PrestChangeStatic, UICommonPreset::PrestChangeStatic};

const char* LabelOf(projectvosk_enum::ePresetType kind) {
    using enum projectvosk_enum::ePresetType;
    switch (kind) {
        case PresetType_PolymorphSoul:
            return "CommonUI_2043";
        case PresetType_PetSoul:
            return "CommonUI_2044";
        case PresetType_Crest:
            return "CommonUI_2045";
        default:
            return "CommonUI_1795";
    }
}

// True while a change must wait. The toast appears only when asked for, so a caller can stay
// quiet.
bool IsResting(const PresetKind& kind, bool showMessage) {
    if (kind.Rest() <= 0) return false;
    if (showMessage) ports::ShowErrorToast(GetLocaleByTid("CommonUI_1279"));
    return true;
}

}  // namespace

UICommonPreset::UICommonPreset(Node* parent, const char* name) : ui::Group(parent, name) {
    for (int i = 0; i < presetBtns.size(); ++i) {
        presetBtns[i].Set(std::to_string(i + 1));
        presetBtns[i].OnClick(ui::Sound::Tab, [this, i] { OnClickPresetIdxChangeBtn(uint32_t(i)); });
        presetBtnCooltimeImgs[i].SetAlpha(0);
    }
    // An event for another kind redraws as well, since the kind it carries is not looked at.
    EventListner::RegisterListner(events::PresetEvent, {Life(), [this](ePresetType) { UpdateUI(); }});
}

void UICommonPreset::Init(ePresetType kind, ui::Callback<void(uint32_t)> pressed) {
    presetType = kind;
    clickCB = std::move(pressed);
    UpdateUI();
}

void UICommonPreset::UpdateUI() {
    const PresetKind* kind = PresetKind::Find(presetType);
    if (!kind) return;
    // Set before the countdown runs, because ShowRest picks the gauge by it.
    curIdx = kind->current();
    for (int i = 0; i < presetBtns.size(); ++i) presetBtns[i].SetAlpha(uint32_t(i) == curIdx ? 1 : 0.45f);
    const auto start = NetClientData::GetPresetCooltimeStartDt(presetType);
    coolTime.Run(start, start + TimeSpan::FromSeconds(kind->coolTime()));
}

void UICommonPreset::ShowRest(float rest) {
    // Goes through all the gauges, so that of the former preset vanishes when another comes into
    // use; at a rest of 0 none shows.
    for (int i = 0; i < presetBtnCooltimeImgs.size(); ++i) {
        const bool isIt = uint32_t(i) == curIdx && rest > 0;
        presetBtnCooltimeImgs[i].SetAlpha(isIt);  // in its place, beside the others
        if (isIt) presetBtnCooltimeImgs[i].Set(rest);
    }
}

void UICommonPreset::OnClickPresetIdxChangeBtn(uint32_t index) {
    const PresetKind* kind = PresetKind::Find(presetType);
    if (!kind || index == curIdx || IsResting(*kind, true)) return;
    // With a callback nothing is changed here: its owner does that. The press itself redraws
    // nothing; a preset event does.
    clickCB ? clickCB(index) : kind->Change(index);
}

void UICommonPreset::PrestChangeStatic(ePresetType type, uint32_t index, bool showMessage) {
    const PresetKind* kind = PresetKind::Find(type);
    if (!kind || index == kind->current()) return;
    // Asked here but not for a button press. None means that no content has to be open.
    if (kind->contents != eContentsType::None && !GameCoreGroupLowData::GetContentsIsOpenByContentsType(kind->contents))
        return;
    if (!IsResting(*kind, showMessage)) kind->Change(index);
}

// ---- with a name

UINamedPreset::UINamedPreset(Node* parent, const char* name) : UICommonPreset(parent, name) {
    // Both are read at the press, so the panel gets the kind and preset of that moment.
    presetNameChangeBtn.OnClick(ui::Sound::Press, [this] { UIMgr::OpenPanel<PresetNameSetPanel>(presetType, curIdx); });
}

void UINamedPreset::UpdateUI() {
    // Comes first, because it brings curIdx up to date for the name below.
    UICommonPreset::UpdateUI();
    presetTypeLocaleText.SetKey(LabelOf(presetType));
    const std::string_view name = NetData::GetPresetName(presetType, curIdx);
    // A preset without a name is called by its number, counted from 1: index 0 reads as 1, like
    // its button.
    presetNameText.SetPlain(!name.empty() ? std::string(name)
                                          : GameCoreGroupLowData::GetLocaleFormatByTid(
                                                "CommonUI_2058", platform::Format("{0:N0}", curIdx + 1)));
}
