/*
 * Turns key presses into game actions and keeps the player's bindings. The frame hook runs
 * KeySetClickUpdate, which finds the actions of a pressed key and hands them to SendKeyDownEvent;
 * that one checks the game mode and the open panels, then raises an event or calls a port of the
 * UI. Bindings are read from KeySetting.json at the first call of Keys() and written as a whole by
 * SaveAtLocal. To move a key to another action, ClearSameKeyCode comes first and SetKeyCode
 * second, because only the latter saves.
 */
#include "client/settings/ControlKeySetData.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "client/model/Model.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/session/NetClientData.h"
#include "client/settings/KeyPorts.h"
#include "platform/base/Log.h"
#include "platform/scene/FrameLoop.h"
#include "platform/storage/Folders.h"
#include "platform/storage/KeptFile.h"
#include "platform/storage/StoredSettings.h"
#include "platform/ui/Screen.h"
#include "platform/window/Input.h"

using enum eControlKeySet;
using platform::Input;
using platform::Key;

namespace {

// The name is what KeySetting.json is searched for, so renaming an enumerator drops the player's
// binding for it and the default comes back.
struct Action {
    eControlKeySet action;
    const char* name;  // in the file of bindings
    Key key;           // unless the player chose another one
};
// The enumerator also becomes the text: ACTION(move_forward, W) gives {move_forward,
// "move_forward", Key::W}.
#define ACTION(action, key) \
    { action, #action, Key::key }
// Defaults, loading and saving all walk this table, so an action that is missing here has no
// default key and is neither read nor written.
constexpr Action kActions[] = {
    ACTION(move_forward, W),
    ACTION(move_back, S),
    ACTION(move_left, A),
    ACTION(move_right, D),
    ACTION(panel_character, P),
    ACTION(panel_buff, T),
    ACTION(panel_chatting, C),
    ACTION(panel_chattingInputEnable, Return),
    ACTION(panel_sleep, V),
    ACTION(panel_camera, B),
    ACTION(panel_shop, U),
    ACTION(panel_inven, I),
    ACTION(panel_menu, O),
    ACTION(panel_worldmap, M),
    ACTION(panel_attackbtn, F),
    ACTION(panel_scanbtn, Tab),
    ACTION(panel_autobtn, H),
    ACTION(panel_PartyTarget, G),
    ACTION(panel_GuildAttackTarget, Y),
    ACTION(quick_left_1, Alpha1),
    ACTION(quick_left_2, Alpha2),
    ACTION(quick_left_3, Alpha3),
    ACTION(quick_left_4, Alpha4),
    ACTION(quick_left_5, Alpha5),
    ACTION(quick_right_1, Alpha6),
    ACTION(quick_right_2, Alpha7),
    ACTION(quick_right_3, Alpha8),
    ACTION(quick_right_4, Alpha9),
    ACTION(quick_right_5, Alpha0),
    ACTION(hud_preset_1, J),
    ACTION(hud_preset_2, K),
    ACTION(hud_preset_3, L),
    ACTION(talk_skip, Space),
    ACTION(panel_close, Escape),
    ACTION(controlkey_popup_show, BackQuote),
};
#undef ACTION

struct Move {
    eControlKeySet action;
    const Event<>&start, &stop;
};
const Move kMoves[] = {{move_forward, events::StartMoveForward, events::StopMoveForward},
                       {move_back, events::StartMoveBack, events::StopMoveBack},
                       {move_left, events::StartMoveLeft, events::StopMoveLeft},
                       {move_right, events::StartMoveRight, events::StopMoveRight}};
// Null for an action that isn't a movement. Callers use that to tell the two sorts apart, since
// only movements care about the release of a key.
const Move* FindMove(eControlKeySet action) {
    auto move = std::ranges::find(kMoves, action, &Move::action);
    return move == std::end(kMoves) ? nullptr : move;
}

const char kShowKeyValue[] = "ControlKeySetDataByShowKeyValue";
// Has no path until Keys() gives it one, so anything that writes must go through Keys() first.
platform::KeptFile file;

platform::FrameHook poll{platform::Phase::Frame, "ControlKeySetData",
                         [] { NetClientData::g_ControlKeySetData.KeySetClickUpdate(); }};

}  // namespace

// Built once, at the first call. Keys without a name are left out, and so are the codes listed as
// shifted: 60 is skipped, while 61 stays if it has a name.
const std::vector<Key>& ControlKeySetData::KeyCodeList() {
    static const auto keys = [] {
        std::vector<Key> list;
        for (int key = 8; key < platform::kKeyCount; ++key) {
            const bool isShifted = (key >= 33 && key <= 37) || (key >= 40 && key <= 42) || key == 60 ||
                                   (key >= 62 && key <= 64) || key == 94 || (key >= 123 && key <= 125);
            if (!isShifted && !platform::NameOf(Key(key)).empty()) list.push_back(Key(key));
        }
        return list;
    }();
    return keys;
}
// The order matters: KeySetClickUpdate acts on the first key of this list that went down, so Tab,
// Return and Space win over the others in the same frame. Both ranges include their last key.
const std::vector<Key>& ControlKeySetData::VaildKeyCodeList() {
    static const auto keys = [] {
        std::vector<Key> list{Key::Tab, Key::Return, Key::Space};
        for (auto [first, last] : {std::pair(Key::Quote, Key::Tilde), std::pair(Key::Keypad0, Key::LeftArrow)})
            for (int key = int(first); key <= int(last); ++key)
                if (!platform::NameOf(Key(key)).empty()) list.push_back(Key(key));
        return list;
    }();
    return keys;
}
const ControlKeySetData::Bindings& ControlKeySetData::DefaultDic() {
    static const auto bindings = [] {
        Bindings all;
        for (const Action& action : kActions) all.Set(action.action, action.key);
        return all;
    }();
    return bindings;
}

// Access to the bindings goes through here, so that nobody sees them before they are loaded. The
// defaults are laid down first and the file only overrides them; an action the file doesn't
// mention keeps its default.
ControlKeySetData::Bindings& ControlKeySetData::Keys() {
    if (std::exchange(isLoaded, true)) return m_keySetDic;
    m_keySetDic = DefaultDic();
    file = platform::KeptFile(platform::DataFolder() + "/KeySetting.json");
    nlohmann::json stored;
    const bool isRead = file.Read([&](const std::string& text) {
        // Parsing without exceptions turns broken text into a discarded value, which is no object,
        // so a damaged file counts as unread and the defaults stay.
        stored = nlohmann::json::parse(text, nullptr, false);
        return stored.is_object();
    });
    if (!isRead) return m_keySetDic;
    for (const Action& action : kActions) {
        const auto key = stored.find(action.name);
        // Compared as 64 bits before it is narrowed, so a huge number can't wrap into a valid key.
        // Text, negative numbers and codes from kKeyCount on leave the default. 0 is accepted: it
        // keeps an action without a key across restarts.
        if (key != stored.end() && key->is_number_unsigned() && key->get<uint64_t>() < platform::kKeyCount)
            m_keySetDic.Set(action.action, Key(key->get<int>()));
    }
    return m_keySetDic;
}
// The call of Keys() in the loop also sets the file's path if nothing was loaded yet. The ordered
// object keeps the entries in the order of kActions.
void ControlKeySetData::SaveAtLocal() {
    nlohmann::ordered_json text = nlohmann::ordered_json::object();
    for (const Action& action : kActions)
        if (const Key* key = Keys().Find(action.action)) text[action.name] = int(*key);
    file.Write(text.dump(4));
}

Key ControlKeySetData::GetKeyCode(eControlKeySet action) { return Keys().Get(action); }
// Returns a copy, so ClearSameKeyCode can change the bindings while it walks the result.
std::vector<eControlKeySet> ControlKeySetData::GetSameKeySets(Key key) {
    std::vector<eControlKeySet> actions;
    for (const auto& [action, bound] : Keys())
        if (bound == key) actions.push_back(action);
    return actions;
}
// Doesn't take the key away from other actions; two may end up sharing it unless ClearSameKeyCode
// ran before.
void ControlKeySetData::SetKeyCode(eControlKeySet action, Key key) {
    Keys().Set(action, key);
    SaveAtLocal();
    Tell(events::ControlKeyUpdate, action, key);
}
void ControlKeySetData::ClearSameKeyCode(Key key) {
    // Every action without a key is bound to None, so without this check each of them would be
    // cleared and announced again.
    if (key == Key::None) return;
    for (const eControlKeySet action : GetSameKeySets(key)) {
        Keys().Set(action, Key::None);
        Tell(events::ControlKeyUpdate, action, Key::None);
    }
}
// Raises one event for the whole view instead of a ControlKeyUpdate for each action. Whether keys
// are shown is stored apart from the bindings and stays as it was.
void ControlKeySetData::SetDefault() {
    Keys() = DefaultDic();
    SaveAtLocal();
    Tell(events::ShowControlKeyView, ShowKeyValue());
}

void ControlKeySetData::SetIsPossibleInputKey(bool to) {
    // Goes out only on a real change, and before isPossible takes the new value.
    if (to != isPossible) Tell(events::InputKeyValueDirtyCheckEvent);
    isPossible = to;
}
bool ControlKeySetData::ShowKeyValue() { return platform::StoredSettings::GetInt(kShowKeyValue) == 1; }
void ControlKeySetData::SetShowKeyValue(bool to) {
    platform::StoredSettings::SetInt(kShowKeyValue, to);
    Tell(events::ShowControlKeyView, to);
}

// The focus flag counts only while the chat panel is open, so one left over from a closed panel
// doesn't block the keys.
bool ControlKeySetData::IsChatisEnableInputField() const {
    return isChattingPanelOpen && NetClientData::isChatPanelInputFocused;
}

// The player is writing, so keys are letters.
static bool IsTyping() {
    const ui::Screen* screen = ui::Screen::Main();
    return screen && screen->Focused();
}

// Movements are looked at first and all four in one frame, so two can be held together for a
// diagonal. The other keys follow, and at most one of them is handled. While a key is being chosen
// or the photo settings are open, nothing is read, and a pending isInputLock waits for the next
// frame that gets past the first check.
void ControlKeySetData::KeySetClickUpdate() {
    if (!Input::HasFocus() || isSetting || ports::IsPhotoSettingOpen()) return;
    // The press that sent a line means nothing else: it would lead back into the field.
    if (std::exchange(NetClientData::isInputLock, false) && isChattingPanelOpen) return;
    const bool isTyping = IsTyping();
    if (isPossible && !IsChatisEnableInputField())
        for (const Move& move : kMoves) {
            const Key key = GetKeyCode(move.action);
            // Typing holds back the start but not the stop: a key that was held when a field got
            // the focus must still end its movement on release.
            if (Input::WentDown(key) && !isTyping) SendKeyDownEvent(move.action, true);
            if (Input::WentUp(key)) SendKeyDownEvent(move.action, false);
        }
    if (isTyping) return;
    // One other key a frame.
    for (const Key key : VaildKeyCodeList()) {
        if (!Input::WentDown(key)) continue;
        const auto actions = GetSameKeySets(key);
        // Movements were handled above. If several actions share the key, only the first in the
        // order of the bindings counts. The loop ends here even if the key has no action.
        if (!actions.empty() && !FindMove(actions.front())) SendKeyDownEvent(actions.front(), true);
        return;
    }
}

// Carries out one action. The release matters to movements alone; the other actions would run on
// it as well, so KeySetClickUpdate sends them only for a press. Activity is told before any check,
// so a press that is then refused still counts.
void ControlKeySetData::SendKeyDownEvent(eControlKeySet action, bool keyDown) {
    Tell(ports::TellActivity);
    const bool isFree = IsPossiblePanelOpen();
    const bool isPvp = NetData::isPVPMode();
    const bool canControl = !NetData::canNotUseControllMode();

    // An open panel can be closed whatever mayOpen says; the condition limits opening only.
    auto toggle = [&](bool mayOpen) {
        const bool isOpen = ports::IsKeyPanelOpen(action);
        if (isOpen || mayOpen) Tell(ports::ShowKeyPanel, action, !isOpen);
    };
    auto press = [&](bool may) {
        if (may) Tell(ports::PressHudButton, action);
    };
    // The quick slot actions lie 10 apart, so the distance to the first one gives the slot:
    // quick_right_3 is (420 - 400) / 10 = 2. Slots don't react while the inventory is open.
    auto useQuickSlot = [&](const Event<int32_t>& event, eControlKeySet first) {
        if (isFree && !ports::IsKeyPanelOpen(panel_inven)) Tell(event, (int32_t(action) - int32_t(first)) / 10);
    };

    if (const Move* move = FindMove(action)) {
        if (canControl) Tell(keyDown ? move->start : move->stop);
        return;
    }
    switch (action) {
        case panel_character:
        case panel_buff:
        case panel_sleep:
        case panel_inven:
            return toggle(!isPvp && isFree);
        case panel_shop:
            return toggle(!isPvp && isFree && !ports::IsMainPlayerInstanceDungeon());
        case panel_menu:
            // Here the conditions stand before toggle, so they apply to closing the menu too,
            // unlike for the panels above.
            if (!isPvp && isFree && !ports::IsMainPlayerInstanceDungeon() && ports::HasFieldHud()) toggle(true);
            return;
        case panel_worldmap:
            return toggle(!isPvp && isFree);
        case panel_chatting:
            // isFree is false while the chat is open, so toggle can then only close it. It does so
            // only when the input field has no focus; otherwise the key is a letter of the
            // message.
            if (!ports::IsKeyPanelOpen(action) || (isChattingPanelOpen && !IsChatisEnableInputField()))
                toggle(!isPvp && isFree);
            return;
        case panel_chattingInputEnable:
            // Only leads into the field of an open chat. With the focus already there, the key
            // belongs to the field.
            if (!isChattingPanelOpen || IsChatisEnableInputField()) return;
            Tell(events::OnChattingInputEnableEvent);
            return Tell(events::InputKeyValueDirtyCheckEvent);

        case panel_camera:
        case panel_PartyTarget:
            return press(isFree);
        case panel_GuildAttackTarget:
            return press(isFree && ports::HasFieldHud());
        case panel_attackbtn:
        case panel_autobtn:
            return press(isFree && (canControl || ports::HasFieldHud()));
        case panel_scanbtn:
            return press(!isPvp && isFree && canControl && ports::HasFieldHud());

        case quick_left_1:
        case quick_left_2:
        case quick_left_3:
        case quick_left_4:
        case quick_left_5:
            return useQuickSlot(events::QuickSlotkEventClick_Middle, quick_left_1);
        case quick_right_1:
        case quick_right_2:
        case quick_right_3:
        case quick_right_4:
        case quick_right_5:
            return useQuickSlot(events::QuickSlotkEventClick_Right, quick_right_1);
        case hud_preset_1:
        case hud_preset_2:
        case hud_preset_3:
            // The presets are numbered without gaps, so the difference is the index: hud_preset_3
            // gives 502 - 500 = 2.
            if (isFree && !isPvp)
                Tell(ports::PrestChangeStatic, NetClientData::GetHudPresetType(),
                     uint32_t(action) - uint32_t(hud_preset_1), true);
            return;
        case talk_skip:
            return Tell(ports::SkipTalk);
        case controlkey_popup_show:
            return SetShowKeyValue(!ShowKeyValue());
        default:
            return;
    }
}
