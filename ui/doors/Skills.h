#pragma once
#include <cstdint>

#include "ui/panel/Doors.h"

class UISkillPanel;
class UISkillDetailedInfoPanel;

// The player's own skills, or a look at those of a class that could be chosen.
struct SkillView {
    uint32_t classTid = 0;  // a character's row; 0: the player's own
    bool isOnlyShowMyClass = false;
    bool isClassChange = false;
    int tab = 0;            // the class's own skills first
    uint32_t skillTid = 0;  // the one to have in sight
};
template <>
struct OpenArgs<UISkillPanel> : Takes<SkillView> {};

// What a skill is, beside the window that asks: UIMgr::OpenPanel<UISkillDetailedInfoPanel>(row.TID);
template <>
struct OpenArgs<UISkillDetailedInfoPanel> : Takes<uint32_t> {};
