#pragma once
#include "platform/math/Color.h"
#include "world/actors/QVActor.h"

// The body of a unit. Beside its movements plays what is its own ("Mon_Wolf_Attack"), else what belongs to its weapon
// ("1hand_Attack"), else what is for everybody ("Attack").
class StageCharacter : public QVActor {
public:
    // What a controller has it do. Bodies that only units move ignore it.
    virtual void SetAnimationIdle() {}
    virtual void SetAnimationMove(float weight) {}  // 0.5 walks, 1 runs
    virtual void SetAnimationStun() {}
    virtual void SetAnimationAttack(int32_t actionType) {}
    virtual void SetAnimationSkill(uint32_t skillTid, int32_t castingType) {}
    virtual void SetAnimationDamage(int32_t damageType) {}
    virtual void SetAnimationDeath() {}
    virtual void OnFinishedDamageAction() { SetAnimationIdle(); }
    // It melts away, or comes back: from the first strength to the last, of which 1 leaves nothing.
    virtual void SetDissolve(platform::Color color, float begin, float end, float duration, float entryDelay);
    // Whatever hangs on these sockets of its body.
    void SetVisibleItem(const std::vector<std::string>& sockets, bool visible);

    // Its blows have numbers: the first one, and how many follow each other.
    virtual uint32_t GetAniNormalAttackBegin() const { return 0; }
    virtual int32_t GetAniNormalAttackEndCount() const { return 1; }

protected:
    platform::AssetRef<platform::Timeline> OnLoadDirectorAsset(const std::string& clip) override;
};
