#pragma once
#include <memory>
#include <optional>
#include <stdexcept>
#include <vector>

#include "platform/base/OrderedMap.h"
#include "platform/scene/Component.h"

// States under keys, of which one is current. A change leaves it and enters the new one, also when that is the same.
struct QVIStateable {
    virtual ~QVIStateable() = default;
    virtual void OnEnter() = 0;
    virtual void OnLeave() = 0;
    virtual void OnUpdate() = 0;
    virtual void _Enter() = 0;
    virtual void _Leave() = 0;
    virtual void _Update() = 0;
    virtual bool IsEntered() const = 0;
};

// Its owner drives it.
class QVState : public QVIStateable {
public:
    void _Enter() override {
        _entered = true;
        OnEnter();
    }
    void _Leave() override {
        OnLeave();
        _entered = false;
    }
    void _Update() override {
        if (_entered) OnUpdate();
    }
    bool IsEntered() const override { return _entered; }

private:
    bool _entered = false;
};

// Stands on a scene's object and drives itself while it is entered, so its owner needn't.
class QVMonoState : public platform::Component, public QVIStateable {
public:
    void _Enter() override {
        OnEnter();
        _entered = true;
    }
    void _Leave() override {
        OnLeave();
        _entered = false;
    }
    void _Update() override { OnUpdate(); }
    bool IsEntered() const override { return _entered; }
    void OnFrame() override {
        if (_entered) _Update();
    }

private:
    bool _entered = false;
};

template <class Key, class State, class Holder>
class QVStates {
    using Registry = platform::OrderedMap<Key, Holder>;

public:
    using StateKey = typename Registry::Key;

    void SetState(StateKey key) {
        if (State* now = Current(); now && now->IsEntered()) now->_Leave();
        currentStateKey = Key(key);
        if (State* next = Current()) next->_Enter();
    }
    const std::optional<Key>& GetCurrentStateKey() const { return currentStateKey; }

    // None as long as no state is current.
    template <class T = State>
    T* GetState(StateKey key) const {
        return currentStateKey ? dynamic_cast<T*>(Find(key)) : nullptr;
    }
    template <class T = State>
    T* GetCurrentState() const {
        return dynamic_cast<T*>(Current());
    }
    // Those of that type, in the order in which they were registered.
    template <class T = State>
    std::vector<T*> GetStatesToArray() const {
        std::vector<T*> states;
        for (const auto& [key, state] : stateRegistry)
            if (T* wanted = dynamic_cast<T*>(Get(state))) states.push_back(wanted);
        return states;
    }
    std::vector<Key> GetStateKeys() const {
        std::vector<Key> keys;
        for (const auto& [key, state] : stateRegistry) keys.push_back(key);
        return keys;
    }

protected:
    void Register(StateKey key, Holder state) {
        if (!stateRegistry.Add(key, std::move(state))) throw std::invalid_argument("the key is taken");
    }
    State* Current() const { return currentStateKey ? Find(*currentStateKey) : nullptr; }

    std::optional<Key> currentStateKey;

private:
    static State* Get(const Holder& state) {
        if constexpr (requires { state.Get(); })
            return state.Get();
        else
            return state.get();
    }
    State* Find(StateKey key) const {
        const Holder* found = stateRegistry.Find(key);
        return found ? Get(*found) : nullptr;
    }
    Registry stateRegistry;
};

// The first one becomes current, but isn't entered yet.
template <class Key, class State = QVState>
class QVStateSet : public QVStates<Key, State, std::unique_ptr<State>> {
public:
    QVStateSet() = default;
    QVStateSet(const QVStateSet&) = delete;
    void RegisterState(typename QVStateSet::StateKey key, std::unique_ptr<State> state) {
        this->Register(key, std::move(state));
        if (!this->currentStateKey) this->currentStateKey = Key(key);
    }
    void OnUpdateState() {
        if (State* now = this->Current()) now->_Update();
    }
};

// Of states on a scene's objects. None is current before the first SetState; one whose object has gone counts as none.
template <class Key, class State = QVMonoState>
class QVMonoStateCollector : public platform::Component, public QVStates<Key, State, platform::Ref<State>> {
public:
    struct QVMonoStateAwakeRegistry {
        Key stateKey;
        platform::Ref<State> monoState;
    };
    QVMonoStateCollector() = default;
    // With states that are there already.
    explicit QVMonoStateCollector(std::vector<QVMonoStateAwakeRegistry> registry)
        : awakeRegistry(std::move(registry)) {}

    void WakeUp() override {
        for (const QVMonoStateAwakeRegistry& entry : awakeRegistry) RegisterState(entry.stateKey, *entry.monoState);
    }
    void RegisterState(typename QVMonoStateCollector::StateKey key, State& state) {
        this->Register(key, platform::Ref<State>(&state));
    }
    void OnUpdateState() {
        if (State* now = this->Current(); now && now->IsEntered()) now->_Update();
    }

private:
    std::vector<QVMonoStateAwakeRegistry> awakeRegistry;
};
