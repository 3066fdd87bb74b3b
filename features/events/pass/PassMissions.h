#pragma once
#include <vector>

#include "rules/events/MissionPass.h"
#include "ui/panel/Doors.h"

struct Pass_InfoTable;

namespace PassMissions {
std::vector<Record_MissinPassInfo> Of(const Pass_InfoTable& pass);
std::vector<uint32_t> ToTake(const Pass_InfoTable& pass);  // quests that wait with their points
}  // namespace PassMissions

class UIEventMissionInfoPopup;  // the missions of a pass
template <>
struct OpenArgs<UIEventMissionInfoPopup> : Takes<uint32_t> {};
