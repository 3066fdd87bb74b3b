// Where blows will fall, and where they fell, on the ground.
#include <cmath>

#include "client/receive/VectorChange.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_EffectFXTable.h"
#include "gamedata/rows/Skill_RangeTable.h"
#include "platform/render/Views.h"
#include "world/effects/EffectGauge.h"
#include "world/effects/EffectManager.h"
#include "world/units/UnitBase.h"

using namespace platform;
using namespace GameCoreGroupLowData;
using enum projectvosk_enum::eSkillAbilityType;

namespace {

enum Shape : uint32_t { kRound = 1, kStraight = 3 };
// Used for every indicator, however long its charge, and for area effects whose group has no
// ticking Aoe row.
constexpr double kSeconds = 10;
constexpr Vector3 kAboveGround{0, 0.3f, 0};

// Signs are a metre wide on each side.
float SizeOf(const Skill_RangeTable& range) { return range.Radius ? float(range.Radius) / 100 : 1; }

// Leaves out the height, so that a sign lies flat. A direction that is zero or points straight up
// has no length left to normalize, and the caller's fallback is taken.
Quaternion Along(Vector3 direction, Quaternion otherwise) {
    direction.y = 0;
    return direction.SquareLength() > 0 ? Quaternion::LookRotation(direction.Normalized()) : otherwise;
}

struct Charge {
    double elapsed = 0, total = 0;
};
// How far the blow has come when its sign appears. An Indicator starts at zero and takes its
// length from its first value, in milliseconds: 1500 gives {0, 1.5}. The others follow the ability
// that the unit is already using: begun 1,000,000 microseconds ago with 500 ms remaining, it gives
// {1, 1.5}.
Charge ChargeOf(const Skill_AbilityTable& ability, const UnitBase& unit) {
    if (ability.AbilityType == Indicator) return {0, ability.AbilityValue.Get(0) / 1000.};
    const auto& info = *unit.GetActorBaseInfo();
    const uint64_t told = unit.GetServerTickMicroSec(), began = info.AbilityStartTickMcrosec;
    // The ticks are unsigned, so a start later than the told time would wrap to a huge number.
    // Anything less than 1000 microseconds past the start counts as zero.
    const double elapsed = told >= began + 1000 ? double(told - began) / 1e6 : 0;
    return {elapsed, elapsed + double(info.AbilityRemainMs) / 1000};
}

// Takes the first Aoe row of the group with a TickTime; a zero is passed over before it can become
// a divisor.
double SecondsOf(const Skill_AbilityTable& ability) {
    if (ability.AbilityType != RangeTargetSearch) return kSeconds;
    for (const Skill_AbilityTable* each : GetAbilityGroupListByGroupId(ability.AbilityGroup))
        if (each->AbilityType == Aoe && each->TickTime) return 1000. / each->TickTime;
    return kSeconds;
}

}  // namespace

// Returns the numbers of the signs that were started, so that the caller can end them. The list is
// empty for an unknown ability or one of another type; a range without a row or an effect is left
// out.
std::vector<int32_t> EffectManager::SpawnIndiCatorEffect(uint32_t abilityTid, UnitBase& unit, Vector3 direction) {
    std::vector<int32_t> numbers;
    const Skill_AbilityTable* ability = GetSkillAbilityByTid(abilityTid);
    if (!ability || (ability->AbilityType != Indicator && ability->AbilityType != Indicator_Objcet)) return numbers;
    // Reckoned once, so that all signs of the ability show the same progress.
    const Charge charge = ChargeOf(*ability, unit);
    for (uint32_t tid : ability->Range) {
        const Skill_RangeTable* range = GetSkillRangeByTid(tid);
        const Skill_EffectFXTable* row = range ? GetSkillEffectFXByTid(range->IndicatorEffect) : nullptr;
        if (!row) continue;
        unit.PlaySound(row->EffectSound);
        const Effect effect{.name = row->EffectResource, .seconds = kSeconds, .size = SizeOf(*range)};
        Started begin{&unit, [&unit, direction, charge](Object& sign) {
                          sign.SetRotation(Along(direction, unit.Owner()->Rotation()));
                          sign.SetPosition(sign.Position() + kAboveGround);
                          EffectGauge::FillBelow(sign, charge.elapsed, charge.total);
                      }};
        // Only a round sign of this type is put at the place where the unit is now; the others are
        // given the unit's object instead.
        const bool stays = ability->AbilityType == Indicator_Objcet && range->RangeType == kRound;
        const int32_t number = stays ? Spawn_NormalStatic(effect, unit.Position(), std::move(begin))
                                     : Spawn_Normal(effect, unit.Owner(), std::move(begin));
        // Where nothing was started there is nothing to end, so kNone stays out of the list.
        if (number != kNone) numbers.push_back(number);
    }
    return numbers;
}

// The types are tested as a span from the first to the last, so this relies on their order in the
// enum.
void EffectManager::SpawnRangeTargetEffect(uint32_t abilityTid, const RangeTarget& where) {
    const Skill_AbilityTable* ability = GetSkillAbilityByTid(abilityTid);
    if (!ability || ability->AbilityType < RangeTargetSearch || ability->AbilityType > RangeTargetSearchOnSkillTarget)
        return;
    const double seconds = SecondsOf(*ability);
    for (uint32_t rangeTid : ability->Range) {
        const Skill_RangeTable* range = GetSkillRangeByTid(rangeTid);
        if (!range) continue;
        // The chosen unit makes the sound and lends its socket. With any other position type, or
        // if that unit is null, the range shows nothing.
        UnitBase* chosen = range->RangePositionType == 2                                    ? where.target
                           : range->RangePositionType == 1 || range->RangePositionType == 3 ? where.caster
                                                                                            : nullptr;
        if (!chosen) continue;
        const Quaternion turned = Along(where.direction, {});
        for (uint32_t effectTid : range->AreaEffect) {
            const Skill_EffectFXTable* row = GetSkillEffectFXByTid(effectTid);
            if (!row) continue;
            chosen->PlaySound(row->EffectSound);
            const Object* socket = row->BaseSocketType ? SocketOf(*chosen, row->BaseSocketType) : nullptr;
            // A socket that is the unit's own object counts as none, and the given place is used.
            Vector3 at = socket && socket != chosen->Owner() ? socket->Position() : where.place;
            // Moves a straight sign along its own axis by half its length, from centimetres to
            // metres: a length of 600 gives -3. The range's Direction turns the sign afterwards,
            // not this shift.
            if (range->RangeType == kStraight) at = at + turned * Vector3{0, 0, -float(range->length / 2) / 100};
            Spawn_NormalStatic(
                {.name = row->EffectResource, .seconds = seconds, .size = SizeOf(*range)}, at + kAboveGround,
                {chosen, [rotation = turned * Quaternion::Euler({0, float(range->Direction), 0})](Object& sign) {
                     sign.SetRotation(rotation);
                 }});
        }
    }
}
