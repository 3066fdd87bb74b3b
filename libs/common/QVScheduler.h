#pragma once
#include "libs/common/Singletons.h"
#include "platform/base/OrderedMap.h"

// Something that time is counted for. Its registrations end with it.
class QVISchedulable {
public:
    enum class ScheduleEventType : int32_t { Type_Interval, Type_Duration };

    virtual ~QVISchedulable() = default;
    virtual float GetIntervalTime() = 0;  // seconds; 0 or less: no interval events
    virtual float GetDurationTime() = 0;  // seconds; 0 or less: until it is removed
    virtual void OnScheduleEvent(ScheduleEventType eventType, float eventTime) = 0;
    virtual void OnRemove() = 0;  // once, when a registration ends

private:
    friend class QVScheduler;
    struct Life : platform::Entity {};
    Life life;
};

// Counts down in fixed steps. An event's time is what has passed since the one before, with the part of the last step
// that went beyond. Registrations may come and go inside every call.
class QVScheduler final : public QVMonoSingleton<QVScheduler> {
public:
    // Answers the key: 0 to 999999999.
    int32_t AddSchedule(QVISchedulable* schedule);
    template <class TSchedule>
    TSchedule* GetSchedule(int32_t scheduleKey) const {
        const ProgressHandle* handle = handleRegistry.Find(scheduleKey);
        return handle && handle->life ? dynamic_cast<TSchedule*>(handle->schedule) : nullptr;
    }
    // Starts the times again as this one states them.
    void UpdateSchedule(QVISchedulable* schedule, int32_t scheduleKey);
    void RemoveSchedule(int32_t scheduleKey);

    void OnFixed() override;

private:
    struct ProgressHandle {
        QVISchedulable* schedule;
        platform::Ref<QVISchedulable::Life> life;
        float duration, interval;  // seconds left
        bool finished = false;
    };
    void Advance(int32_t scheduleKey, float step);

    platform::OrderedMap<int32_t, ProgressHandle> handleRegistry;
    std::vector<int32_t> present;  // when a step began
};
