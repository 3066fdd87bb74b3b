// Looks around for the player every few seconds, if it wants that.
#include "client/model/character/CharInfo.h"
#include "client/settings/SettingDataSet.h"
#include "core/Immortal.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "startup/scenes/Ports.h"
#include "ui/panel/Ports.h"
#include "world/HudPorts.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

namespace {

// The routine is known by its name alone, so starting and stopping must use the same one.
class InGameAutoScanMgr final : public Immortal<InGameAutoScanMgr> {
public:
    void OnInitAutoScan() {
        // A run from an earlier stage or setting ends first, so calling this again leaves one
        // routine at most. Where the new stage allows no scan, such as HUDType 4, it stays stopped
        // and the effect off.
        StopAutoScan();
        const auto* stage = GameCoreGroupLowData::GetStageInfoByTid(NetData::m_CurrentStageTid);
        if (stage && (stage->HUDType <= 3 || stage->HUDType == 7)) StartAutoScan();
    }
    void StopAutoScan() {
        StopRoutine("OnAutoScan");
        EventListner::TriggerEvent(events::HudAutoScanEffectEvent, false);
    }

private:
    void StartAutoScan() {
        constexpr double kSeconds[] = {3, 5, 10, 15};
        const auto& wanted = SettingDataSet::GetSettingPanelData().scanData;
        if (!wanted.isEnableAutoScan) return;
        EventListner::TriggerEvent(events::HudAutoScanEffectEvent, true);
        // AutoScanTerm is an index and must lie within 0 to 3: 1 means every 5 seconds. It is read
        // once here, so a change counts from the next start.
        Every(kSeconds[size_t(int32_t(wanted.AutoScanTerm))], "OnAutoScan", [] {
            const UnitBase* player = CharacterMgr::m_MainPlayer.Get();
            if (player && player->Usable() && !ports::IsTutorialActive()) ports::ScanUnits();
        });
    }
};

platform::Bind bindings[] = {
    {ports::InitAutoScan, [] { InGameAutoScanMgr::instance()->OnInitAutoScan(); }},
    {ports::StopAutoScan, [] { InGameAutoScanMgr::instance()->StopAutoScan(); }},
};

}  // namespace
