#pragma once
#include <vector>

#include "core/EventListner.h"
#include "platform/base/OrderedMap.h"
#include "platform/window/Key.h"

// What the player can do with a key.
enum class eControlKeySet : int32_t {
    none = 0,
    move_forward = 10,
    move_back = 11,
    move_left = 12,
    move_right = 13,
    panel_character = 30,
    panel_buff = 40,
    panel_chatting = 50,
    panel_chattingInputEnable = 51,
    panel_sleep = 60,
    panel_camera = 70,
    panel_shop = 80,
    panel_inven = 90,
    panel_menu = 100,
    panel_worldmap = 110,
    panel_attackbtn = 120,
    panel_scanbtn = 130,
    panel_autobtn = 140,
    panel_PartyTarget = 150,
    panel_GuildAttackTarget = 151,
    quick_left_1 = 300,
    quick_left_2 = 310,
    quick_left_3 = 320,
    quick_left_4 = 330,
    quick_left_5 = 340,
    quick_right_1 = 400,
    quick_right_2 = 410,
    quick_right_3 = 420,
    quick_right_4 = 430,
    quick_right_5 = 440,
    hud_preset_1 = 500,
    hud_preset_2 = 501,
    hud_preset_3 = 502,
    talk_skip = 600,
    panel_close = 610,
    controlkey_popup_show = 620,
};

// The keys of all actions, the same for every character of this machine. They are asked for once a frame.
class ControlKeySetData {
public:
    using KeyCode = platform::Key;
    using Bindings = platform::OrderedMap<eControlKeySet, KeyCode>;

    static const std::vector<KeyCode>& KeyCodeList();       // what can be recognised
    static const std::vector<KeyCode>& VaildKeyCodeList();  // what can be bound
    static const Bindings& DefaultDic();

    KeyCode GetKeyCode(eControlKeySet action);  // None for an action without a key
    std::vector<eControlKeySet> GetSameKeySets(KeyCode key);
    void SetKeyCode(eControlKeySet action, KeyCode key);
    void ClearSameKeyCode(KeyCode key);  // before an action takes it
    void SetDefault();

    bool isSetting = false;            // a key is being chosen, so keys do nothing else
    bool isChattingPanelOpen = false;  // set by the chat panel
    bool isPossibleInputKey() const { return isPossible; }
    void SetIsPossibleInputKey(bool to);  // whether the open panels leave keys to the game
    bool IsPossiblePanelOpen() const { return isPossible && !isChattingPanelOpen; }

    bool ShowKeyValue();  // the HUD shows each button's key
    void SetShowKeyValue(bool to);

    void KeySetClickUpdate();
    void SendKeyDownEvent(eControlKeySet action, bool keyDown);

private:
    Bindings& Keys();  // read when first asked for
    void SaveAtLocal();
    bool IsChatisEnableInputField() const;

    Bindings m_keySetDic;
    bool isLoaded = false;
    bool isPossible = false;
};

namespace NetClientData {
inline ControlKeySetData g_ControlKeySetData;
}

namespace events {
inline const Event<eControlKeySet, platform::Key> ControlKeyUpdate{"ControlKeyUpdate"};
inline const Event<bool> ShowControlKeyView{"ShowControlKeyView"};
inline const Event<> InputKeyValueDirtyCheckEvent{"InputKeyValueDirtyCheckEvent"};
inline const Event<> OnChattingInputEnableEvent{"OnChattingInputEnableEvent"};
inline const Event<> ChatWindowUpdate{"ChatWindowUpdate"};  // the chat panel opens or closes
inline const Event<> StartMoveForward{"SendKeySetDataUpdate_StartMoveForward"};
inline const Event<> StopMoveForward{"SendKeySetDataUpdate_StopMoveForward"};
inline const Event<> StartMoveBack{"SendKeySetDataUpdate_StartMoveBack"};
inline const Event<> StopMoveBack{"SendKeySetDataUpdate_StopMoveBack"};
inline const Event<> StartMoveLeft{"SendKeySetDataUpdate_StartMoveLeft"};
inline const Event<> StopMoveLeft{"SendKeySetDataUpdate_StopMoveLeft"};
inline const Event<> StartMoveRight{"SendKeySetDataUpdate_StartMoveRight"};
inline const Event<> StopMoveRight{"SendKeySetDataUpdate_StopMoveRight"};
inline const Event<int32_t> QuickSlotkEventClick_Middle{"QuickSlotkEventClick_Middle"};  // the slot, from 0
inline const Event<int32_t> QuickSlotkEventClick_Right{"QuickSlotkEventClick_Right"};
}  // namespace events
