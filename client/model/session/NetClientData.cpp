/*
 * Keeps client state that many views share: callbacks held back during a teleport, when each kind
 * of preset last changed, the kind that the HUD changes, and the push consent that a port
 * delivers. The teleport's part belongs to the model and goes with it, while the preset state is
 * held in plain globals that last until their clear functions are called. KeepsDisplayChange
 * stands apart: a coroutine that asks the player and waits.
 */
#include "client/model/session/NetClientData.h"

#include "client/Notices.h"
#include "client/model/character/CharInfo.h"
#include "client/model/presets/Presets.h"
#include "client/requests/PresetKinds.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "platform/scene/Answer.h"
#include "platform/storage/StoredSettings.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Popup.h"
#include "startup/platform/Ports.h"

using NetClientData::ePresetType;

namespace {

// Gone with the rest when the player signs in again: what waits is of the connection before.
struct Teleport {
    bool isOn = false;
    platform::OrderedMap<int32_t, std::vector<platform::Bound<void()>>> waiting;
};
ModelPart<Teleport> teleport;

platform::OrderedMap<ePresetType, platform::DateTime> presetChanges;
// Empty until the setting has been read for the present character.
std::optional<ePresetType> hudPreset;

platform::Bind pushConsent{ports::SetPushConsent, [](bool push, bool pushAtNight) {
                               NetClientData::PushActive = push;
                               NetClientData::PushNightActive = pushAtNight;
                           }};

std::string HudPresetTypeKey() { return "HudPresetType_" + std::to_string(NetData::GetCharInfoCuid()); }

}  // namespace

bool NetClientData::isTeleport() { return teleport->isOn; }
void NetClientData::SetIsTeleport(bool on) {
    teleport->isOn = on;
    if (on) return;
    decltype(Teleport::waiting) waiting;
    // The queue is emptied before the first callback runs. A second call with false then finds
    // nothing to repeat, and a callback that adds another one doesn't change the map being walked.
    waiting.Swap(teleport->waiting);
    for (const auto& [slot, callBacks] : waiting)
        for (const auto& callBack : callBacks) callBack();
}
void NetClientData::AddTeleportReadyPacket(int32_t slot, platform::Bound<void()> callBack) {
    teleport->waiting[slot].push_back(std::move(callBack));
}

void NetClientData::SetPresetCooltimeStartDt(ePresetType type) {
    presetChanges.Set(type, ServerTime::Now());
    Tell(events::PresetEvent, type);
}
platform::DateTime NetClientData::GetPresetCooltimeStartDt(ePresetType type) { return presetChanges.Get(type); }
void NetClientData::ClearPrestCooltime() { presetChanges.Clear(); }

// Reads the setting once and then answers from hudPreset, so ClearHudPresetTypeInfo has to run
// when the character changes, or the former one's kind stays.
ePresetType NetClientData::GetHudPresetType() {
    constexpr auto kDefault = ePresetType::PresetType_Equip;
    if (hudPreset) return *hudPreset;
    hudPreset = ePresetType(platform::StoredSettings::GetInt(HudPresetTypeKey(), int(kDefault)));
    const PresetKind* kind = PresetKind::Find(*hudPreset);
    // Hidden contents change only the remembered value, not the stored one, so the player's choice
    // comes back when the contents are shown and the setting is read again.
    if (kind && kind->contents != eContentsType::None &&
        GameCoreGroupLowData::GetContentsStateByContentsType(kind->contents) == eContentsOpenState::Hide)
        hudPreset = kDefault;
    return *hudPreset;
}
void NetClientData::SetHudPresetType(ePresetType type) {
    hudPreset = type;
    platform::StoredSettings::SetInt(HudPresetTypeKey(), int(type));
    platform::StoredSettings::Save();
    Tell(events::HudPresetTypeChangeEvent, type);
}
void NetClientData::ClearHudPresetTypeInfo() { hudPreset.reset(); }

platform::Task<bool> NetClientData::KeepsDisplayChange() {
    GameCoreManager* owner = GameCoreManager::instance();
    // One answer serves all five rounds, and the buttons hold copies that lead to it, so a press
    // counts whichever popup it came from.
    platform::Answer<bool> answer;
    for (int secondsLeft = 5; secondsLeft > 0; --secondsLeft) {
        ports::SetPopup({.text = GameCoreGroupLowData::GetLocaleFormatByTid("Option_0671", secondsLeft),
                         .style = PopUpBtnStyle::YESNO,
                         .ok = {owner, [answer] { answer.Give(true); }},
                         .no = {owner, [answer] { answer.Give(false); }}});
        // Waits a second at most; with no answer by then, the next round asks again with one
        // second less.
        if (const auto keeps = co_await answer.Wait(1)) co_return *keeps;
    }
    // No button was pressed, so the popup still stands and is closed here.
    ports::ClosePanel("UIPopUpPanel");
    co_return false;
}
