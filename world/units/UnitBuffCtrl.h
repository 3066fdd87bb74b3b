#pragma once
#include <cstdint>

class UnitBase;

// What works on a unit for a time, and what it forbids meanwhile.
class UnitBuffCtrl {
public:
    explicit UnitBuffCtrl(UnitBase& unit) : unit(unit) {}

    static constexpr int32_t kUnchanged = -1;  // a duration or stack count that stays as it is
    void AddBuff(uint64_t abilityOID, uint32_t abilityTid, int32_t milliseconds, int32_t stackCount, bool isNew);
    void UpdateBuff(uint64_t abilityOID, int32_t milliseconds, int32_t stackCount, bool isNewOnceEffect);
    void DeleteBuff(uint64_t abilityOID);
    void DeleteBuffEffects();  // what one sees of them

    bool HasBuffByAbilityTid(uint32_t abilityTid) const;
    bool HasBuffAbilityKind(uint32_t kind) const;
    bool HasAutoAttackRestrictions() const;
    bool HasBehaviorRestrictionsUseSkill(uint32_t skillTid) const;
    bool HasBehaviorRestrictionsUseItem(uint32_t normalItemTid) const;
    bool HasPvpProtectedMode() const;

private:
    [[maybe_unused]] UnitBase& unit;
};
