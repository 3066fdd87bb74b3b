#pragma once
#include <cstdint>

class UnitBase;

// Whom a unit has selected, and whom it attacks.
class UnitAttackTargetCtrl {
public:
    explicit UnitAttackTargetCtrl(UnitBase& unit) : unit(unit) {}

    uint64_t GetTargetSuid() const { return selected; }
    uint64_t GetAttackTargetSuid() const { return attacked; }
    // Null, and forgotten, once the unit is gone.
    UnitBase* GetCurrentTarget();
    UnitBase* GetCurrentAttackTarget();

    void SetSelectTarget(uint64_t suid);
    // NotSameCheck: the server is asked again though the target stays.
    void SetAttackTarget(uint64_t suid, bool NotSameCheck);
    // As the server has it, unless the player has chosen anew since then.
    void FollowServer(uint64_t suid);
    void Answered();  // the oldest choice that it was told of
    void AllTargetClear();
    void Clear() { selected = attacked = 0; }

private:
    UnitBase& unit;
    uint64_t selected = 0, attacked = 0;
    int unanswered = 0;
    double askedAt = 0;  // real time
};
