#pragma once
#include <cstdint>
#include <vector>

#include "client/model/Model.h"
#include "core/EventListner.h"
#include "protocol/enum_stat.h"
#include "ui/panel/Doors.h"

struct LevelUpPanelData {
    int32_t newLevel = 0;
    int32_t divisionStatPoint = 0;  // stat points gained
    bool isRestore = false;         // a level that was lost and came back brings no points
    int32_t levelBefore = 0;        // several may come at once
};
class UILevelUpPanel;
template <>
struct OpenArgs<UILevelUpPanel> : Takes<LevelUpPanelData> {};

// What the level did to the stats. It comes with a notice of its own, before or after the level's.
struct LevelUpStateSlotData {
    projectvosk_enum::eActorStat statType{};
    int64_t beforStat = 0, afterStat = 0;
};
inline ModelValue<std::vector<LevelUpStateSlotData>> levelUpStats;

namespace events {
inline const Event<> LevelUpStats{"UILevelUpPanel::SetStatList"};
}
