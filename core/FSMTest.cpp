/*
 * Drives a state machine of two lamp states through changes, refusals, late reports and a failure,
 * and reads the order of calls from a log. Each LampState appends to `said` on the shared Lamp:
 * "+red" on entering, "-red" on leaving, and the number of an event it gets. A slow state
 * withholds the callback from its base and keeps it in `later`, so the test itself decides when
 * the state reports.
 */
#include "core/FSM.h"

#include <gtest/gtest.h>

#include <memory>
#include <string>

#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"

using namespace platform;

namespace {

enum class Light { Red, Green, Off, Broken };
enum class Signal { None, Go, Stop, Fail };

struct Lamp : Component {
    std::string said;
};

struct LampState : BaseState<Lamp> {
    explicit LampState(const char* name) : name(name) {}
    void OnEnter(Done callback) override {
        parent->said += std::string("+") + name;
        if (failsToEnter) throw std::runtime_error("no bulb");
        // When slow, the base gets no callback and `later` takes it whole. Otherwise the base gets
        // it, and `later` holds only what the move left, so tests call `later` on slow states
        // only.
        BaseState::OnEnter(slow ? nullptr : std::move(callback));
        later = std::move(callback);
    }
    void OnExit(Done callback) override {
        parent->said += std::string("-") + name;
        BaseState::OnExit(slow ? nullptr : std::move(callback));
        later = std::move(callback);
    }
    void OnEvent(IBaseEvent& evt) override { parent->said += std::to_string(evt.eventID); }
    const char* name;
    bool slow = false, failsToEnter = false;
    Done later;
};

class FSMTest : public testing::Test {
protected:
    FSMTest() {
        machine->AddState(Light::Red, red);
        machine->AddState(Light::Green, green);
        machine->RegistEvent(Light::Red, Signal::Go, Light::Green);
        machine->RegistEvent(Light::Green, Signal::Stop, Light::Red);
        machine->RegistEvent(Light::Red, Signal::Fail, Light::Broken);  // which has no object
    }
    // The order of these members matters: the world stands before the objects are created, and the
    // machine takes the finished lamp. Destruction runs backwards, so the machine goes before the
    // world.
    TestWorld world;
    Lamp* lamp = Object::Create("lamp")->Add<Lamp>();
    LampState* red = lamp->Owner()->Add<LampState>("red");
    LampState* green = lamp->Owner()->Add<LampState>("green");
    std::unique_ptr<FSM<Signal, Light, Lamp>> machine = std::make_unique<FSM<Signal, Light, Lamp>>(lamp);
};

}  // namespace

TEST_F(FSMTest, ChangesByEventAndKeepsOnlyTheCurrentStateEnabled) {
    EXPECT_FALSE(red->IsEnabled());
    machine->Enable(Light::Red);
    EXPECT_TRUE(machine->CheckEvent(Signal::Go));
    // Three refusals, each for its own reason: Stop isn't registered from Red, Fail leads to a
    // state without an object, and Red is already current. None of them leaves a trace in the log.
    EXPECT_FALSE(machine->ChangeState(Signal::Stop));
    EXPECT_FALSE(machine->ChangeState(Signal::Fail));
    EXPECT_FALSE(machine->ChangeState(Light::Red));
    EXPECT_TRUE(machine->ChangeState(Signal::Go));
    EXPECT_EQ(lamp->said, "+red-red+green");
    EXPECT_TRUE(green->IsEnabled() && !red->IsEnabled());
    EXPECT_EQ(machine->Current(), green);
    IBaseEvent event;
    event.eventID = 7;
    machine->OnEvent(event);
    machine->Enable(false);
    EXPECT_EQ(lamp->said, "+red-red+green7-green");
    EXPECT_EQ(machine->GetEvent(Light::Green, Light::Red), Signal::Stop);
    EXPECT_EQ(machine->GetEvent(Light::Green, Light::Off), Signal::None);
}

TEST_F(FSMTest, RefusesEveryChangeUntilBothStatesHaveReported) {
    machine->Enable(true);
    red->slow = green->slow = true;
    EXPECT_TRUE(machine->ChangeState(Signal::Go));
    // Red has been told to leave but hasn't reported, so it still counts as current, and a second
    // change is refused.
    EXPECT_EQ(machine->Current_State(), Light::Red);
    EXPECT_FALSE(machine->ChangeStateByState(Light::Green));
    red->later();
    EXPECT_EQ(machine->Current_State(), Light::Green);
    // Green is current from here on, yet its own report is still due, and that alone blocks the
    // change.
    EXPECT_FALSE(machine->ChangeState(Signal::Stop));
    red->later();  // once more, by mistake
    green->later();
    EXPECT_EQ(lamp->said, "+red-red+green");
    EXPECT_TRUE(machine->ChangeState(Signal::Stop));
    machine.reset();
    // Had the late report still been obeyed, "+red" would follow in the log.
    green->later();  // after the machine's end
    EXPECT_EQ(lamp->said, "+red-red+green-green");
}

TEST_F(FSMTest, AStateThatFailsDoesntHoldTheMachine) {
    machine->Enable(true);
    green->failsToEnter = true;
    EXPECT_THROW(machine->ChangeState(Signal::Go), std::runtime_error);
    // Stop is registered only from Green, so this passes only if the machine moved on to Green
    // despite the exception and waits for no report.
    EXPECT_TRUE(machine->ChangeState(Signal::Stop));
    EXPECT_EQ(machine->Current(), red);
}

TEST_F(FSMTest, TheFirstOfTwoEqualRegistrationsStays) {
    // Had this replaced the first entry, Go would lead from Red to Red, and that change is
    // refused.
    machine->RegistEvent(Light::Red, Signal::Go, Light::Red);
    machine->Enable(true);
    EXPECT_TRUE(machine->ChangeState(Signal::Go));
    EXPECT_THROW(machine->AddState(Light::Red, green), std::invalid_argument);
    machine->Release();
    world.Frame();
    EXPECT_FALSE(machine->HasState(Light::Red));
    EXPECT_EQ(lamp->Owner()->Get<LampState>(), nullptr);
}
