/*
 * Counts down a copy of each schedule's times, held under a random key. OnFixed advances the
 * handles, Advance raises the events, and ended registrations are removed after that. Since events
 * may change the registry, handles are looked up again by key.
 */
#include "libs/common/QVScheduler.h"

#include "libs/common/QVUIDUtility.h"
#include "platform/time/Clock.h"

using EventType = QVISchedulable::ScheduleEventType;

int32_t QVScheduler::AddSchedule(QVISchedulable* schedule) {
    int32_t key = QVUIDUtility::GenerateInt(9);
    while (handleRegistry.Contains(key)) key = QVUIDUtility::GenerateInt(9);
    handleRegistry.Add(
        key, ProgressHandle{schedule, &schedule->life, schedule->GetDurationTime(), schedule->GetIntervalTime()});
    return key;
}

void QVScheduler::UpdateSchedule(QVISchedulable* schedule, int32_t scheduleKey) {
    ProgressHandle* handle = handleRegistry.Find(scheduleKey);
    if (!handle) return;
    handle->duration = schedule->GetDurationTime();
    handle->interval = schedule->GetIntervalTime();
}

void QVScheduler::RemoveSchedule(int32_t scheduleKey) {
    ProgressHandle* handle = handleRegistry.Find(scheduleKey);
    if (!handle) return;
    // A copy, so that the entry is gone before OnRemove runs: removing the same key in there does
    // nothing, and the call comes only once.
    ProgressHandle removed = *handle;
    handleRegistry.Remove(scheduleKey);
    if (removed.life) removed.schedule->OnRemove();
}

void QVScheduler::OnFixed() {
    // The keys are noted first because events may add or remove entries during the loop. One added
    // now starts counting with the next step.
    present.clear();
    for (auto& [key, handle] : handleRegistry) present.push_back(key);
    for (int32_t key : present) Advance(key, float(platform::Clock::kFixedStep));
    for (int32_t key : present)
        if (ProgressHandle* handle = handleRegistry.Find(key); handle && (handle->finished || !handle->life))
            RemoveSchedule(key);
}

void QVScheduler::Advance(int32_t key, float step) {
    ProgressHandle* handle = handleRegistry.Find(key);
    if (!handle || !handle->life) return;
    // With an interval of 1, 0.01 left and a step of 0.02, the event is told 1.01.
    if (handle->interval > 0 && (handle->interval -= step) <= 0) {
        QVISchedulable* schedule = handle->schedule;
        schedule->OnScheduleEvent(EventType::Type_Interval, -handle->interval + schedule->GetIntervalTime());
        handle = handleRegistry.Find(key);  // the event may have removed it
        if (!handle || !handle->life) return;
        handle->interval = schedule->GetIntervalTime();
    }
    if (handle->duration > 0 && (handle->duration -= step) <= 0) {
        // Only marked here; OnFixed removes it after all have advanced. The handle isn't touched
        // after the event, which may have removed it.
        handle->finished = true;
        handle->schedule->OnScheduleEvent(EventType::Type_Duration,
                                          -handle->duration + handle->schedule->GetDurationTime());
    }
}
