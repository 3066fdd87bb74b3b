#pragma once
#include <cstdint>

#include "ui/framework/panel/Doors.h"

class UISkillPanel;

// The player's own skills, or a look at those of a class that could be chosen.
struct SkillView {
    uint32_t classTid = 0;  // a character's row; 0: the player's own
    bool isOnlyShowMyClass = false;
    bool isClassChange = false;
    int tab = 0;  // the class's own skills first
};
template <>
struct OpenArgs<UISkillPanel> : Takes<SkillView> {};
