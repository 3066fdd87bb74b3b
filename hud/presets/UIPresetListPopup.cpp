/*
 * Lists the preset kinds and lets the player choose which one the HUD shows. Refresh picks and
 * sorts the kinds, and the scroll list has UIPresetListSlot::Init fill a slot for each. A toggle
 * writes the choice to NetClientData; the change event then refreshes the cells, which read the
 * choice back.
 */
#include "hud/presets/UIPresetListPopup.h"

#include <algorithm>

#include "client/model/session/NetClientData.h"
#include "client/requests/PresetKinds.h"
#include "gamedata/lookups/Contents.h"
#include "rules/texts/ContentsTexts.h"
#include "ui/kit/FollowLocks.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"

using namespace GameCoreGroupLowData;

namespace {

PanelFactory<UIPresetListPopup> factory;

const ui::LayoutFile row{"UIPresetListSlot", R"(
    size          700x92 plate
    top-left      16,12   typeLocaleText~text.card
    top-right     16,8    toggle~check
    bottom-left   16,8    commonPreset
    bottom-left   16,14   row 8  lockObj@20 lockText~text.lock
)"};

constexpr const char* kLabels[] = {"CommonUI_2047", "CommonUI_2048", "CommonUI_2049", "CommonUI_2050", "CommonUI_2051"};

}  // namespace

UIPresetListSlot::UIPresetListSlot() {
    // The new toggle value is ignored: switching off the chosen kind just sets that kind again.
    // The type is read at the time of the press, so a slot filled anew passes on its present kind.
    toggle.OnChange(ui::Sound::Toggle, [this](bool) { NetClientData::SetHudPresetType(presetType); });
}

void UIPresetListSlot::Init(const PresetKind& kind) {
    presetType = kind.type;
    typeLocaleText.SetKey(kLabels[int(presetType) - 1]);
    commonPreset.Init(presetType);
    // Set silently, since filling a slot must not count as the player's choice.
    toggle.SetOnSilent(presetType == NetClientData::GetHudPresetType());

    const bool isLocked = kind.contents != eContentsType::None && !GetContentsIsOpenByContentsType(kind.contents);
    commonPreset.SetActive(!isLocked);
    lockObj.SetActive(isLocked);
    lockText.SetActive(isLocked);
    if (isLocked) lockText.Set(UILogic::GetContentsLimitLocale(kind.contents));
}

void UIPresetListPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    Listen(events::HudPresetTypeChangeEvent, [this] { scrollRect.RefreshCells(); });
    ui::FollowLocks(*this, [this] { RefreshLater(); });
}

void UIPresetListPopup::Refresh() {
    std::vector<const PresetKind*> kinds;
    for (const PresetKind& kind : PresetKind::All())
        if (kind.contents == eContentsType::None ||
            GetContentsStateByContentsType(kind.contents) != eContentsOpenState::Hide)
            kinds.push_back(&kind);
    // Sorts by opening level, with None as 0: levels 30, None, 10 become None, 10, 30. Equal
    // levels keep the order of PresetKind::All().
    std::ranges::stable_sort(kinds, {}, [](const PresetKind* kind) {
        return kind->contents == eContentsType::None ? 0 : GetContentsOpenLvByContentsType(kind->contents);
    });
    // The callback keeps its own copy of the vector, as slots are filled after Refresh has
    // returned.
    scrollRect.SetScrollItems(int(kinds.size()),
                              [kinds](int index, UIPresetListSlot& slot) { slot.Init(*kinds[size_t(index)]); });
}
