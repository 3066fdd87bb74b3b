#pragma once
#include <memory>

#include "core/EventListner.h"
#include "platform/base/OrderedMap.h"
#include "platform/base/Port.h"
#include "platform/time/DateTime.h"

struct Skill_AbilityTable;
struct Skill_InfoTable;

// An effect that works on a unit.
class BuffData {
public:
    const Skill_InfoTable* m_Skill_InfoTable = nullptr;  // what made it, if a skill did
    const Skill_AbilityTable* m_Skill_AbilityTable = nullptr;
    uint64_t abilityOID = 0;
    int32_t stackCount = 0;
    bool IsToggleSkill = false;
    platform::DateTime m_StartDT, m_EndDT;  // the server's time

    uint32_t GetSkillKind() const;
    double GetRemainTime() const;  // seconds, never below 0
    bool HasRemainTime() const { return GetRemainTime() > 0; }
};

using Buffs = platform::OrderedMap<uint32_t, std::shared_ptr<BuffData>>;  // by ability

namespace events {
// Of the main player; the instance is 0 when the ability's effect ended.
inline const Event<uint32_t, uint64_t> BuffAddEventName{"UnitBuffAdd"};
}  // namespace events
namespace ports {
inline platform::Port<const Buffs*()> MainPlayerBuffs{"MainPlayerBuffs"};  // null without a main player
}
