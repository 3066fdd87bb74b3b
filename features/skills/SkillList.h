#pragma once
#include <cstdint>
#include <vector>

#include "client/settings/SkillTimers.h"

struct Skill_InfoTable;

// Which skills the window lists, and in which order.
namespace SkillList {

// A tab is a class's type, or one of these: the skills that souls lend.
constexpr uint32_t kPolymorphSouls = 10000, kPetSouls = 20000;

struct Group {
    uint32_t classTid = 0;
    uint32_t own = 0, base = 0, second[2] = {};  // class types
    static Group Of(uint32_t classTid);          // without an own type there is no such class
    std::vector<uint32_t> Tabs() const { return {base, second[0], second[1], kPolymorphSouls, kPetSouls}; }
};

struct SkillSlotData {
    const Skill_InfoTable* row = nullptr;  // of the level that is owned, and of what holds now
    uint32_t level = 1;
    bool skillOpen = false;      // the player's own
    bool skillAllOpen = false;   // in the preview of a class
    SkillTimerData timer{};      // where none was chosen, off and as long as the cool-down
};

struct Rows {
    std::vector<SkillSlotData> skills;
    std::vector<uint32_t> watched;  // abilities that change which row holds
};
Rows Of(const Group& group, uint32_t tab, bool isPreview);

// All that the tab could list, for its badge.
std::vector<uint64_t> IdsOf(const Group& group, uint32_t tab);
std::vector<uint32_t> SoulSkills(uint32_t tab);

}  // namespace SkillList
