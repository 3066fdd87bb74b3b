/*
 * Lists the actions with their keys and lets the player give an action another key. Choose marks
 * an action as waiting, OnFrame then watches for a key that goes down, and TakeKey refuses it,
 * warns about it or stores it. Two members carry the state: chosen is the waiting action, warnedOf
 * the key that was last warned about. While an action waits, isSetting in the shared key set and
 * isBlockPrevBtn are on, and LetGo clears them one frame after the waiting ends.
 */
#include "features/settings/keys/ControlKeyPopup.h"

#include <algorithm>

#include "gamedata/lookups/Locale.h"
#include "platform/window/Input.h"
#include "rules/texts/KeyTexts.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;
using platform::Input;
using enum eControlKeySet;

namespace {

PanelFactory<ControlKeyPopup> factory;

struct Line {
    eControlKeySet action;  // none: a heading
    const char* name;
};
// Rows appear in this order, and a row's index is its index here. An entry with none starts a
// group and has no key of its own.
constexpr Line kLines[] = {
    {none, "Option_0629"},
    {move_forward, "Option_0633"},
    {move_back, "Option_0634"},
    {move_left, "Option_0635"},
    {move_right, "Option_0636"},
    {none, "Option_0630"},
    {panel_character, "Option_0637"},
    {panel_buff, "Option_0638"},
    {panel_chatting, "Option_0639"},
    {panel_sleep, "Option_0640"},
    {panel_camera, "Option_0641"},
    {panel_shop, "Option_0642"},
    {panel_inven, "Option_0643"},
    {panel_menu, "Option_0644"},
    {panel_worldmap, "Option_0645"},
    {panel_attackbtn, "Option_0646"},
    {panel_scanbtn, "Option_0647"},
    {panel_autobtn, "Option_0648"},
    {none, "Option_0631"},
    {quick_left_1, "Option_0649"},
    {quick_left_2, "Option_0650"},
    {quick_left_3, "Option_0651"},
    {quick_left_4, "Option_0652"},
    {quick_left_5, "Option_0653"},
    {quick_right_1, "Option_0654"},
    {quick_right_2, "Option_0655"},
    {quick_right_3, "Option_0656"},
    {quick_right_4, "Option_0657"},
    {quick_right_5, "Option_0658"},
    {none, "CommonUI_0088"},
    {talk_skip, "Option_0659"},
    {panel_close, "Option_0660"},
    {controlkey_popup_show, "Option_0661"},
    {panel_PartyTarget, "Option_0690"},
    {panel_GuildAttackTarget, "Option_0691"},
    {hud_preset_1, "Option_0694"},
    {hud_preset_2, "Option_0695"},
    {hud_preset_3, "Option_0696"},
};

const ui::LayoutFile layout{"ControlKeyRow", R"(
    size   0x42
    left   4,6    heading~heading 400x26
    fill   0,0    btn~plate
    fill   0,0    selectObj~selected
    left   14,0   controlKeyTypeLocale~text.line 190x24
    left   210,0  warningText~text.lock 260x24
    right  16,0   text~text.value 110x24
)"};

ControlKeySetData& Keys() { return NetClientData::g_ControlKeySetData; }

// The test for none is needed because the search would otherwise stop at the first heading and
// return its caption. An action that is not in the table gives an empty name.
std::string_view NameOf(eControlKeySet action) {
    const auto line = std::ranges::find(kLines, action, &Line::action);
    return action == none || line == std::end(kLines) ? std::string_view() : GetLocaleByTid(line->name);
}

}  // namespace

void ControlKeyPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    Btn_close.OnClick(ui::Sound::Close, [this] { Close(); });
    RefreshOn(events::ControlKeyUpdate);
    Refresh();
}

void ControlKeyPopup::Refresh() {
    // The same row can be filled again after a refresh, so its parts are switched off as well as
    // on.
    const auto fill = [this](int index, ControlKeyRow& row) {
        const auto [action, name] = kLines[size_t(index)];
        // Nothing waiting is also stored as none, so without the heading test all headings would
        // look chosen at that moment.
        const bool isHeading = action == none, isChosen = !isHeading && action == chosen;
        row.heading.SetActive(isHeading);
        for (ui::Node* part : std::initializer_list<ui::Node*>{&row.btn, &row.controlKeyTypeLocale, &row.text})
            part->SetActive(!isHeading);
        row.selectObj.SetActive(isChosen);
        row.heading.SetKey(name);
        row.controlKeyTypeLocale.SetKey(name);
        row.text.SetAlign(ui::Along::Right);
        row.text.SetPlain(GetKeyCodeStr(Keys().GetKeyCode(action)));
        row.warningText.SetActive(isChosen);
        if (isChosen && warnedOf == Key::None) row.warningText.SetKey("Settings_PressKey");
        // The warning names the first holder of the key. TakeKey sets warnedOf just when there is
        // a holder, so front() has something to return.
        if (isChosen && warnedOf != Key::None)
            row.warningText.Set(GetLocaleFormatByTid("Option_0628", NameOf(Keys().GetSameKeySets(warnedOf).front())));
        row.btn.OnClick(ui::Sound::Toggle, [this, action] { Choose(action); });
    };
    keyList.SetScrollItems(int(std::size(kLines)), fill, false);
}

void ControlKeyPopup::Choose(Action action) {
    // This action is listed so that its key can be seen, but it can't be given another.
    if (action == panel_close) return UIMgr::Refuse("Option_0687");
    // A second tap on the waiting action lets it go; a tap on another moves the waiting there.
    // Either way an earlier warning is dropped.
    chosen = chosen == action ? none : action;
    warnedOf = Key::None;
    isBlockPrevBtn = Keys().isSetting = chosen != none;
    RefreshLater();
}

void ControlKeyPopup::OnFrame() {
    if (chosen == none || !Input::HasFocus()) return;
    // Escape ends the waiting before the key list is searched, so it can't be assigned here.
    if (Input::WentDown(Key::Escape)) {
        Run(LetGo());
        return;
    }
    const auto& keys = ControlKeySetData::KeyCodeList();
    // If several keys go down in one frame, the first in the order of KeyCodeList is taken.
    const auto pressed = std::ranges::find_if(keys, [](Key key) { return Input::WentDown(key); });
    if (pressed != keys.end()) TakeKey(*pressed);
}

void ControlKeyPopup::TakeKey(Key key) {
    const auto& allowed = ControlKeySetData::VaildKeyCodeList();
    // Return is refused even if the allowed list has it. The action goes on waiting, so another
    // key can be pressed right away.
    if (key == Key::Return || std::ranges::find(allowed, key) == allowed.end()) return UIMgr::Refuse("Option_0670");
    const std::vector<Action> holders = Keys().GetSameKeySets(key);
    // Say key A belongs to another action. The first press finds warnedOf different from A, stores
    // A and stops; the second finds them equal and goes on. Pressing B in between, if another
    // action holds it, starts a new warning for B. A free key, or one whose first holder is the
    // chosen action, passes at once.
    if (warnedOf != key && !holders.empty() && holders.front() != chosen) {
        warnedOf = key;
        UIMgr::Say("Option_0689");
        return RefreshLater();
    }
    // Clearing comes first: after SetKeyCode the chosen action would itself be a holder of this
    // key.
    Keys().ClearSameKeyCode(key);
    Keys().SetKeyCode(chosen, key);
    Run(LetGo());
}

Routine ControlKeyPopup::LetGo() {
    chosen = none;
    warnedOf = Key::None;
    RefreshLater();
    co_await platform::NextFrame();
    // The player may have chosen another action during that frame; then the flags belong to the
    // new waiting and must stay on.
    if (chosen == none) isBlockPrevBtn = Keys().isSetting = false;
}

void ControlKeyPopup::OnPanelDisable() {
    chosen = none;
    // The flag lies in the shared key set and outlives this popup, so it has to be cleared here if
    // the popup goes away while an action waits.
    Keys().isSetting = false;
    UIBasePanel::OnPanelDisable();
}
