#include "hud/states/PotionAlarm.h"

#include "client/model/items/Items.h"
#include "client/model/presets/QuickSlots.h"
#include "client/settings/SettingDataSet.h"
#include "client/settings/SettingPanelFunction.h"

void PotionAlarm::Refresh(HUDType) {
    panel.StopRoutine("PotionAlarm");
    panel.Every(0, 10, "PotionAlarm", Check);
}
void PotionAlarm::Stop() { panel.StopRoutine("PotionAlarm"); }

void PotionAlarm::Check() {
    const auto* slot = NetData::GetQuickSlotInfoBySlotIndex(NetData::eQuickSlotPosType::QuickSlotPosType_Left, 0);
    if (!slot || !slot->AutoType) return;
    const uint64_t left = NetData::GetStackableItemCount(uint32_t(slot->IDData));
    const SettingNoticeTabData& wanted = SettingDataSet::GetSettingPanelData().noticeData;
    if (wanted.isHpPotionWarningMute && left < uint64_t(std::max(wanted.hpPotionCnt, 0)))
        SettingPanelFunction::HPPotionCountAlarmNotice(left);
}
