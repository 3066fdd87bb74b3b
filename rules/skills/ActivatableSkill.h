#pragma once
#include <functional>

#include "client/model/items/InventoryItem.h"
#include "libs/common/QVScheduler.h"

struct Skill_InfoTable;

// A skill as a slot holds it. It counts its cool-down, tells whoever listens what is left, and knows whether it may be
// asked for now.
class ActivatableSkill final : public IActivatableFrame, public QVISchedulable {
public:
    ActivatableSkill(uint32_t skillId, uint32_t skillLevel);
    ~ActivatableSkill() override { RemoveSchedule(); }

    const Skill_InfoTable* SkillInfo() const { return skillinfo; }
    uint64_t TargetOid() const { return targetOid; }  // of the last request that was allowed; all bits set for none

    void SlotActivate(float seconds) { Count(seconds, seconds, seconds > 0); }
    void SetCoolTime(float durationTime, float progressTime) { Count(durationTime, progressTime, true); }
    void RemoveSchedule();

    bool SlotTryActivate() const override { return progressTime <= 0; }
    bool TryRequest() const override;
    void SlotRequest(uint64_t = 0, uint32_t = 0) override { isRequestSkill = true; }
    float GetRemainTime() const override { return progressTime; }
    float GetDurationTime() const override { return durationTime; }
    bool ActivatableSkillUseDistance(uint64_t targetOid) const;

    // What is left, about every fortieth of a second, and the end.
    std::function<void(float remaining)> onInterval;
    std::function<void()> onEnd;

private:
    void Count(float duration, float left, bool starts);
    // As the scheduler asks.
    float GetIntervalTime() override { return 0.025f; }
    float GetDurationTime() override { return durationTime; }
    void OnScheduleEvent(ScheduleEventType, float eventTime) override;
    void OnRemove() override;

    static constexpr int32_t kNone = INT32_MAX;
    const Skill_InfoTable* skillinfo = nullptr;
    static constexpr uint64_t kNobody = ~0ull;
    mutable uint64_t targetOid = kNobody;
    int32_t schedulerKey = kNone;
    float progressTime = 0, durationTime = 0;
    bool isRequestSkill = false;
};
