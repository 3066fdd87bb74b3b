/*
 * Plays the warning sound and shakes the device when a warning the player switched on comes due.
 * Each public notice tests its own condition against the notice options, then hands two switches
 * and two keys to Alert. The keys name pauses that TimeEventAlarm keeps in the stored settings, so
 * sound and shaking run on separate pauses.
 */
#include "client/settings/SettingPanelFunction.h"

#include "client/model/character/Vitals.h"
#include "client/model/items/Inventory.h"
#include "client/settings/SettingDataSet.h"
#include "client/time/TimeEventAlarm.h"
#include "platform/window/Window.h"
#include "startup/sound/SoundMgr.h"

namespace {

constexpr uint32_t kAlertSound = 999990001;
constexpr int64_t kPause = 10'000;  // ms

bool IsTime(const char* key) { return !TimeEventAlarm::GetRefreshTime(kPause, key).isCoolTime; }

// Asks the switch before IsTime, because IsTime itself starts the pause when none is running. The
// other way round, a switched-off alert would use up pauses and could stay silent just after the
// player turned it on.
void Alert(bool hasSound, const char* soundKey, bool shakes, const char* shakeKey) {
    if (hasSound && IsTime(soundKey)) SoundMgr::instance()->PlayAudio(kAlertSound);
    if (shakes && IsTime(shakeKey)) SettingPanelFunction::VibrationNotice();
}
const SettingNoticeTabData& Options() { return SettingDataSet::GetSettingPanelData().noticeData; }

}  // namespace

void SettingPanelFunction::HPPotionCountAlarmNotice(uint64_t hpPotionCount) {
    const auto& options = Options();
    // Strictly fewer: with a limit of 10, ten potions stay silent and nine alert.
    if (hpPotionCount < uint64_t(options.hpPotionCnt))
        Alert(options.isHpPotionWarningMute, "SettingPanelHPPotionCountAlarmNotice", options.isHpPotionVibration,
              "SettingPanelHPPotionCountVibrationNotice");
}
void SettingPanelFunction::HPAlarmNotice() {
    const auto& options = Options();
    if (NetData::CharacterHpFillAmount() < options.hpDangerWarningValue)
        Alert(options.isHPDangerWarningMute, "SettingPanelHPAlarmNotice", options.isHPDangerVibration,
              "SettingPanelVibrationNotice");
}
void SettingPanelFunction::DamageAlarmNotice() {
    const auto& options = Options();
    Alert(options.isEncounterWarningMute, "SettingPanelDamageAlarmNotice", options.isEncounterVibration,
          "SettingPanelDamageVibrationNotice");
}
void SettingPanelFunction::InvenAlarmNotice() {
    const auto& options = Options();
    if (NetData::InventoryWeightFillAmount() >= options.weightWarningValue)
        Alert(options.isWeightWarningMute, "SettingPanelInvenAlarmNotice", options.isWeightVibration,
              "SettingPanelInvenVibrationNotice");
}

// Shakes at once, without a pause of its own; Alert does the limiting.
void SettingPanelFunction::VibrationNotice() {
    if (platform::Window* window = platform::Window::Main()) window->Shake();
    ports::TrembleScreen();
}
