#pragma once
#include <vector>

#include "client/model/character/Buffs.h"
#include "protocol/enum.h"

class UnitBase;
struct Skill_AbilityTable;

// What works on a unit for a time, and what it forbids meanwhile. An ability may work several times at once: its buff
// ends with the last of them.
class UnitBuffCtrl {
public:
    explicit UnitBuffCtrl(UnitBase& unit) : unit(unit) {}

    void Init();  // the main player keeps its passive ones from stage to stage
    void Clear();

    static constexpr int32_t kUnchanged = -1;  // a duration or stack count that stays as it is
    void AddBuff(uint64_t abilityOID, uint32_t abilityTid, int32_t milliseconds, int32_t stackCount, bool isNew);
    void UpdateBuff(uint64_t abilityOID, int32_t milliseconds, int32_t stackCount, bool isNewOnceEffect);
    void DeleteBuff(uint64_t abilityOID);
    void DeleteBuffEffects();  // what one sees of them
    void ShowBuffEffects();    // those that went with the body before, or with a death

    const Buffs& GetBuffDataDic() const { return buffs; }
    bool HasBuffByAbilityTid(uint32_t abilityTid) const { return buffs.Contains(abilityTid); }
    bool HasBuffAbilityKind(uint32_t kind) const;
    bool HasAutoAttackRestrictions() const;
    bool HasPvpProtectedMode() const;
    bool IsTaunted() const;
    bool HasBehaviorRestrictions() const;  // to skills
    static bool IsBehaviorRestrictions(uint32_t kind, projectvosk_enum::eSkillAbilityType abilityType);
    uint32_t GetFirstDeBuffAbilityKind() const;  // of the strongest; 0: nothing weakens it
    // These tell the player why, if they shall.
    bool HasBehaviorRestrictionsUseSkill(uint32_t skillTid, bool sayWhy) const;
    bool HasBehaviorRestrictionsUseItem(uint32_t normalItemTid, bool sayWhy) const;

private:
    struct Instance {
        uint64_t oid;
        const Skill_AbilityTable* ability;
        platform::DateTime began, ends;  // both the same: until the server says so
    };
    Instance* Find(uint64_t oid);
    const Instance* LastOf(auto belongs) const;
    void Follow(BuffData& buff) const;  // the instance that ends last

    void ShowEffect(const Instance& instance, bool isNew);
    void MaintainEffect(uint64_t key, const Instance& instance, bool isNew);
    void KeepUp(uint64_t key, const Instance& instance);
    void EndEffect(uint64_t key);

    UnitBase& unit;
    Buffs buffs;
    std::vector<Instance> instances;
    platform::OrderedMap<uint64_t, int32_t> effects;  // by instance, or one for all of a group
};
