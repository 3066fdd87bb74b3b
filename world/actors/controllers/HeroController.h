#pragma once
#include "libs/common/QVScheduler.h"
#include "world/actors/controllers/StageCharacterController.h"

// Drives a player's character, which does nothing by itself. It counts the seconds until the weapon is put away.
class HeroController : public StageCharacterController, public QVISchedulable {
public:
    float GetRemainTime() const { return waitWeaponReleaseTime; }
    bool HasWaitWeaponReleaseTime() const { return waitWeaponReleaseTime != 0; }
    void SetWaitWeaponReleaseTime(float seconds) {
        if (seconds >= 0) waitWeaponReleaseTime = seconds;
    }

protected:
    void OnRegisterSequences() override {}
    void OnAttachedActor(QVActor& attached) override {
        OnDetachedActor(attached);  // nobody tells of a body that went by itself
        schedulerKey = QVScheduler::Instance()->AddSchedule(this);
    }
    void OnDetachedActor(QVActor&) override { QVScheduler::Instance()->RemoveSchedule(std::exchange(schedulerKey, 0)); }

private:
    float GetIntervalTime() override { return 0.1f; }
    float GetDurationTime() override { return -1; }
    void OnScheduleEvent(ScheduleEventType, float eventTime) override {
        waitWeaponReleaseTime = std::clamp(waitWeaponReleaseTime - eventTime, 0.f, 30.f);
    }
    void OnRemove() override {}

    int32_t schedulerKey = 0;
    float waitWeaponReleaseTime = 0;
};

class LocalHeroController : public HeroController {};
