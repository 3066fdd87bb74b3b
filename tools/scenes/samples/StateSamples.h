#pragma once
#include "libs/common/StateSets.h"

// States that say what happens to them: of a set that its owner drives, and on objects, where they drive themselves.
struct QVState_Sample_Helper {
    static void WriteIdentText(const QVIStateable& caller, const char* method);
};

template <class Base>
struct TellingState : Base {
    void OnEnter() override { QVState_Sample_Helper::WriteIdentText(*this, "OnEnter"); }
    void OnLeave() override { QVState_Sample_Helper::WriteIdentText(*this, "OnLeave"); }
    void OnUpdate() override { QVState_Sample_Helper::WriteIdentText(*this, "OnUpdate"); }
};

// Two seconds in each of its states.
struct QVState_Sample_Object final : platform::Component {
    void WakeUp() override;
    void OnStart() override;
    void OnFrame() override { collectorSample.OnUpdateState(); }
    QVStateSet<int> collectorSample;
};

// Three seconds in each.
struct QVState_Sample_Mono final : QVMonoStateCollector<int> {
    void WakeUp() override;
    void OnStart() override;
};
