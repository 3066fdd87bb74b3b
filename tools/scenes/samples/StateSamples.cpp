/*
 * Walks two sets of three states through their keys by time, and each state logs its own name and
 * what happened to it. WakeUp registers the states, so that the routine begun in OnStart finds
 * each key that it sets. One set owns plain objects, the other refers to components on the same
 * object.
 */
#include "tools/scenes/samples/StateSamples.h"

#include <cstring>

#include "platform/base/Log.h"
#include "platform/base/TypeName.h"
#include "platform/scene/Object.h"

using namespace platform;

using QVState_Sample = TellingState<QVState>;
// These types add nothing; they differ only so that the log can tell the states apart.
struct QVState_Sample_A final : QVState_Sample {};
struct QVState_Sample_B final : QVState_Sample {};
struct QVState_Sample_C final : QVState_Sample {};

struct QVState_Sample_Mono_State_A final : TellingState<QVMonoState> {};
struct QVState_Sample_Mono_State_B final : TellingState<QVMonoState> {};
struct QVState_Sample_Mono_State_C final : TellingState<QVMonoState> {};

void QVState_Sample_Helper::WriteIdentText(const QVIStateable& caller, const char* method) {
    constexpr const char* kText = "Classes: {} / Method: {}";
    // Taken from the object itself, so it names the final state and not the interface.
    const std::string name = TypeName(typeid(caller));
    // strcmp gives 0 for equal texts, so this branch is for all methods but OnUpdate.
    if (std::strcmp(method, "OnUpdate"))
        Log::Info("Samples", kText, name, method);
    else
        Log::Debug("Samples", kText, name, method);  // each frame
}

// The routine keeps a reference, so the set has to live as long as it runs. The last state stays
// after the end.
static Routine WalkThrough(auto& states, double seconds) {
    for (const int key : {0, 1, 2}) {
        states.SetState(key);
        co_await Seconds(seconds);
    }
}

void QVState_Sample_Object::WakeUp() {
    collectorSample.RegisterState(0, std::make_unique<QVState_Sample_A>());
    collectorSample.RegisterState(1, std::make_unique<QVState_Sample_B>());
    collectorSample.RegisterState(2, std::make_unique<QVState_Sample_C>());
}
void QVState_Sample_Object::OnStart() { Run(WalkThrough(collectorSample, 2)); }

void QVState_Sample_Mono::WakeUp() {
    RegisterState(0, *Owner()->Add<QVState_Sample_Mono_State_A>());
    RegisterState(1, *Owner()->Add<QVState_Sample_Mono_State_B>());
    RegisterState(2, *Owner()->Add<QVState_Sample_Mono_State_C>());
}
void QVState_Sample_Mono::OnStart() { Run(WalkThrough(*this, 3)); }
