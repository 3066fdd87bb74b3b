#pragma once
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <vector>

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

template <class Key, class Holder>
class QVStates {
public:
    void SetState(const Key& key) {
        if (QVIStateable* now = Current(); now && now->IsEntered()) now->_Leave();
        currentStateKey = key;
        if (QVIStateable* next = Current()) next->_Enter();
    }
    const std::optional<Key>& GetCurrentStateKey() const { return currentStateKey; }

    // None as long as no state is current.
    template <class State>
    State* GetState(const Key& key) const {
        return currentStateKey ? dynamic_cast<State*>(Find(key)) : nullptr;
    }
    template <class State>
    State* GetCurrentState() const {
        return dynamic_cast<State*>(Current());
    }
    template <class State>
    std::vector<State*> GetStatesToArray() const {
        std::vector<State*> states;
        for (const auto& [key, state] : stateRegistry) states.push_back(dynamic_cast<State*>(Get(state)));
        return states;
    }
    std::vector<Key> GetStateKeys() const {
        std::vector<Key> keys;
        for (const auto& [key, state] : stateRegistry) keys.push_back(key);
        return keys;
    }

protected:
    void Register(const Key& key, Holder state) {
        if (!stateRegistry.emplace(key, std::move(state)).second) throw std::invalid_argument("the key is taken");
    }
    QVIStateable* Current() const { return currentStateKey ? Find(*currentStateKey) : nullptr; }

    std::optional<Key> currentStateKey;

private:
    static QVIStateable* Get(const Holder& state) {
        if constexpr (requires { state.Get(); })
            return state.Get();
        else
            return state.get();
    }
    QVIStateable* Find(const Key& key) const {
        const auto found = stateRegistry.find(key);
        return found == stateRegistry.end() ? nullptr : Get(found->second);
    }
    std::map<Key, Holder> stateRegistry;
};

// The first one becomes current, but isn't entered yet.
template <class Key>
class QVStateSet : public QVStates<Key, std::unique_ptr<QVState>> {
public:
    void RegisterState(const Key& key, std::unique_ptr<QVState> state) {
        this->Register(key, std::move(state));
        if (!this->currentStateKey) this->currentStateKey = key;
    }
    void OnUpdateState() {
        if (QVIStateable* now = this->Current()) now->_Update();
    }
};

// Of states on a scene's objects. None is current before the first SetState; one whose object has gone counts as none.
template <class Key>
class QVMonoStateCollector : public platform::Component, public QVStates<Key, platform::Ref<QVMonoState>> {
public:
    void RegisterState(const Key& key, QVMonoState& state) { this->Register(key, platform::Ref<QVMonoState>(&state)); }
    void OnUpdateState() {
        if (QVIStateable* now = this->Current(); now && now->IsEntered()) now->_Update();
    }
};
