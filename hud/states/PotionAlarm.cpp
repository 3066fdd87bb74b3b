/*
 * Hands the count of the item in the left bar's first slot to the low-potion notice, again and
 * again while the part runs.
 */
#include "hud/states/PotionAlarm.h"

#include "client/model/items/Items.h"
#include "client/model/presets/QuickSlots.h"
#include "client/settings/SettingPanelFunction.h"

void PotionAlarm::Refresh(HUDType) {
    // A repeated Refresh would otherwise leave the earlier routine running.
    panel.StopRoutine("PotionAlarm");
    panel.Every(0, 10, "PotionAlarm", Check);
}
void PotionAlarm::Stop() { panel.StopRoutine("PotionAlarm"); }

void PotionAlarm::Check() {
    const auto* slot = NetData::GetQuickSlotInfoBySlotIndex(NetData::eQuickSlotPosType::QuickSlotPosType_Left, 0);
    // Without automatic use nothing is told.
    if (!slot || !slot->AutoType) return;
    SettingPanelFunction::HPPotionCountAlarmNotice(NetData::GetStackableItemCount(uint32_t(slot->IDData)));
}
