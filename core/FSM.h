#pragma once
#include <stdexcept>

#include "core/EventChannel.h"
#include "platform/base/Log.h"
#include "platform/base/OrderedMap.h"
#include "platform/scene/Component.h"
#include "platform/scene/RayHit.h"

struct POINTER_INFO {
    enum class INPUT_EVENT : uint8_t { NO_CHANGE, PRESS, RELEASE, CLICK, DOUBLECLICK, DRAG };
    INPUT_EVENT evt = INPUT_EVENT::NO_CHANGE;
    platform::Ray ray;
    platform::RayHit hitInfo;
};

// One state of a machine: a component that is enabled exactly while it is the current state.
template <class PARENT>
class BaseState : public platform::Component {
public:
    // Tells the machine that a step is done; may be empty. Overrides may keep it and call it later, once.
    using Done = platform::Callback<void()>;

    BaseState() { SetEnabled(false); }

    virtual void OnInitialize(PARENT* _parent) { parent = _parent; }
    virtual void OnEnter(Done callback) {
        SetEnabled(true);
        if (callback) callback();
    }
    virtual void OnExit(Done callback) {
        SetEnabled(false);
        if (callback) callback();
    }
    virtual void OnRelease() {
        SetEnabled(false);
        Destroy();
    }
    virtual void OnEvent(IBaseEvent& evt) {}
    virtual void Dev_OnDraw() {}
    virtual void InputEvent(const POINTER_INFO& pointer) {}

protected:
    platform::Ref<PARENT> parent;
};

// A finite state machine. A change lets the current state exit, then the target enter; until both have reported, every
// further change is refused with false.
//
// Where EVENT and STATE are one type, ChangeState means the event; use ChangeStateByState for the state.
template <class EVENT, class STATE, class PARENT>
class FSM final : public IEventHandler, public platform::Entity {
public:
    using State = BaseState<PARENT>;

    explicit FSM(PARENT* parent) : mParent(parent) {}

    // Throws when the id is taken.
    void AddState(STATE _state, State* _stateinterface) {
        if (!StateMap.Add(_state, _stateinterface)) throw std::invalid_argument("the state is there already");
        _stateinterface->OnInitialize(mParent);
    }
    void RegistEvent(STATE _state, EVENT _event, STATE _targetstate) {
        if (TransitionMap[_state].Add(_event, _targetstate)) return;
        platform::Log::Error("FSM", "[CustomMsg] FiniteStateMap Add Error : {}\nException : {}", int64_t(_event),
                             "the state has this event already");
    }

    bool HasState(STATE state) const { return Find(state) != nullptr; }
    // The first event that leads from one state to the other, or the event 0.
    EVENT GetEvent(STATE _BaseState, STATE _TargetState) const {
        if (const auto* events = TransitionMap.Find(_BaseState))
            for (auto& [event, target] : *events)
                if (target == _TargetState) return event;
        return EVENT{};
    }
    bool CheckEvent(EVENT _event) const {
        const STATE* target = Target(_event);
        return target && *target != current;
    }

    bool ChangeState(EVENT _event) {
        const STATE* target = Target(_event);
        return target && ChangeStateByState(*target);
    }
    bool ChangeState(STATE _state) requires(!std::is_same_v<EVENT, STATE>) { return ChangeStateByState(_state); }
    bool LogChangeState(STATE _state) { return ChangeStateByState(_state); }
    bool ChangeStateByState(STATE _state) {
        State* from = Find(current);
        if (isEntering || _state == current || !Find(_state)) return false;
        isEntering = true;
        auto enter = Step([this, _state] {
            current = _state;
            auto entered = Step([this] { isEntering = false; });
            if (State* to = Find(_state))
                to->OnEnter(std::move(entered));
            else
                entered();
        });
        try {
            if (from)
                from->OnExit(std::move(enter));
            else
                enter();
        } catch (...) {
            isEntering = false;  // a state that failed must not hold the machine for ever
            throw;
        }
        return true;
    }

    void Enable(bool flag) {
        if (flag == EnableFlag) return;
        EnableFlag = flag;
        if (flag)
            for (auto& [id, state] : StateMap)
                if (state) state->SetEnabled(false);
        State* state = Find(current);
        if (!state) return;
        if (flag)
            state->OnEnter(nullptr);
        else
            state->OnExit(nullptr);
    }
    void Enable(STATE state) {
        if (EnableFlag) {
            ChangeStateByState(state);
        } else {
            current = state;
            Enable(true);
        }
    }
    bool IsEnable() const { return EnableFlag; }

    STATE Current_State() const { return current; }
    // Throws when the current state has no object.
    State* Current() const {
        if (State* state = Find(current)) return state;
        throw std::out_of_range("the current state has no object");
    }

    // Ends the machine and its states.
    void Release() {
        auto release = Step([this] {
            auto states = std::move(StateMap);
            TransitionMap.Clear();
            for (auto& [id, state] : states)
                if (state) state->OnRelease();
        });
        if (State* state = Find(current))
            state->OnExit(std::move(release));
        else
            release();
    }

    void OnEvent(IBaseEvent& evt) override {
        if (State* state = Find(current)) state->OnEvent(evt);
    }
    void InputEvent(const POINTER_INFO& pointer) { Current()->InputEvent(pointer); }
    void OnDraw_Dev() { Current()->Dev_OnDraw(); }

private:
    State* Find(STATE state) const {
        const platform::Ref<State>* found = StateMap.Find(state);
        return found ? found->Get() : nullptr;
    }
    const STATE* Target(EVENT event) const {
        const auto* events = TransitionMap.Find(current);
        return events ? events->Find(event) : nullptr;
    }
    // A report that comes twice, or after the machine's end, does nothing.
    template <class F>
    typename State::Done Step(F next) {
        return [self = platform::Ref<FSM>(this), step = ++steps, next] {
            if (!self || self->steps != step) return;
            ++self->steps;
            next();
        };
    }

    PARENT* mParent;
    STATE current{};
    bool isEntering = false;
    bool EnableFlag = false;
    uint32_t steps = 0;
    platform::OrderedMap<STATE, platform::OrderedMap<EVENT, STATE>> TransitionMap;
    platform::OrderedMap<STATE, platform::Ref<State>> StateMap;
};
