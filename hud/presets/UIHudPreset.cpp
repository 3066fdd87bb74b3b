/*
 * Shows the preset kind chosen for the HUD, with either its presets or the reason why it is
 * locked. Refresh finds the kind through Current and sets the parts from it; Open asks Current
 * again when the button is pressed. Changes of the chosen type and of the locks both lead to a
 * redraw.
 */
#include "hud/presets/UIHudPreset.h"

#include "client/model/session/NetClientData.h"
#include "gamedata/lookups/Contents.h"
#include "hud/panel/OpensPanel.h"
#include "rules/texts/ContentsTexts.h"
#include "ui/actions/OpenContent.h"
#include "ui/kit/FollowLocks.h"
#include "ui/kit/UICommonLockClick.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/Ports.h"

class UICharacterInfoPanel;
class UIPresetListPopup;

namespace {

struct PresetKind {
    const char* name;
    eContentsType content;  // None: always open
};
// The order carries meaning: Current takes the preset type minus one as the index into this table.
constexpr PresetKind kKinds[] = {{"CommonUI_2053", eContentsType::Characteristic},
                                 {"CommonUI_2054", eContentsType::PolymorphSoul},
                                 {"CommonUI_2055", eContentsType::PetSoul},
                                 {"CommonUI_2056", eContentsType::None},
                                 {"CommonUI_2057", eContentsType::Crest}};

// Types count from 1, so type 2 gives kKinds[1], the PolymorphSoul row. Type 0 or 6 lies outside
// the five rows and gives null, on which Refresh hides the part and Open opens no window.
const PresetKind* Current() {
    const size_t type = size_t(NetClientData::GetHudPresetType());
    return type >= 1 && type <= std::size(kKinds) ? &kKinds[type - 1] : nullptr;
}

const ui::LayoutFile layout{"UIHudPreset", R"(
    size          300x34
    left          0,0     row 6  presetListBtn=format-list-bulleted@30 presetTypeLocaleText presetOpenBtn=open-in-new@30 commonPreset presetLockObj=lock@30 presetLockText
)"};

}  // namespace

void UIHudPreset::Wire() {
    OpensPanel<UIPresetListPopup>(presetListBtn, ui::Sound::Press);
    presetOpenBtn.OnClick(ui::Sound::Press, [this] { Open(); });
    UICommonLockClick(presetLockObj);
    Listen(events::HudPresetTypeChangeEvent, [this] { Redraw(); });
    ui::FollowLocks(*this, [this] { Redraw(); });
}

void UIHudPreset::Refresh(HUDType) {
    const PresetKind* kind = Current();
    SetActive(kind);
    if (!kind) return;
    presetTypeLocaleText.SetKey(kind->name);
    // None is no content to look up, so it is tested first and counts as open.
    const bool isOpen = kind->content == eContentsType::None ||
                        GameCoreGroupLowData::GetContentsIsOpenByContentsType(uint32_t(kind->content));
    commonPreset.Init(NetClientData::GetHudPresetType());
    commonPreset.SetActive(isOpen);
    presetLockObj.SetActive(!isOpen);
    presetLockText.SetActive(!isOpen);
    if (!isOpen) presetLockText.Set(UILogic::GetContentsLimitLocale(kind->content));
    // This doesn't depend on isOpen, so the button can show for a locked kind. Open therefore
    // tests the lock itself.
    presetOpenBtn.SetActive(kind->content == eContentsType::None ? UIMgr::HasPanel<UICharacterInfoPanel>()
                                                                 : UILogic::HasContent(uint32_t(kind->content)));
}

void UIHudPreset::Open() {
    ports::CloseHudMenu();
    ports::CloseHudPopups();
    const PresetKind* kind = Current();
    if (!kind) return;
    if (kind->content == eContentsType::None)
        UIMgr::OpenPanel<UICharacterInfoPanel>();
    else if (GameCoreGroupLowData::GetContentsIsOpenByContentsType(uint32_t(kind->content), true))
        UILogic::OpenContent(uint32_t(kind->content));
}
