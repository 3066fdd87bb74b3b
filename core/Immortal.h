#pragma once
#include <utility>

#include "core/EventListner.h"
#include "platform/base/TypeName.h"
#include "platform/scene/FrameLoop.h"
#include "platform/scene/Object.h"
#include "platform/scene/Scene.h"

// Which managers outlive their scene: only those made at their first use, or those found in a scene too.
enum class Survivors : uint8_t { None, Made, All };

// A manager that lives on a scene object of its own, one of its type: found in the loaded scenes or made at the first
// use. Destroying its object drops it, and the next use builds a fresh one.
template <class T, Survivors survivors>
class SceneSingleton : public platform::Component {
public:
    // None only while the program ends: hooks that may run then must look before they use it.
    static T* instance() {
        if (T* alive = m_Instance.Get()) return alive;
        return FindOrMake();
    }
    static T* Existing() { return m_Instance.Get(); }
    static void Drop() {
        if (T* alive = m_Instance.Get()) alive->Owner()->DestroyNow();
    }

    void OnQuit() override { quitSeen = platform::FrameLoop::Lives(); }

protected:
    static inline platform::Ref<T> m_Instance;

private:
    static T* FindOrMake() {
        T* found = platform::Scenes::FindComponent<T>();
        if (found) {
            m_Instance = found;
            if constexpr (survivors == Survivors::All) found->Init();
        } else if (quitSeen != platform::FrameLoop::Lives()) {
            const platform::WakesAtOnce whole;  // even a scene that is being built gets it ready for use
            platform::Object* holder = platform::Object::Create(platform::TypeName<T>());
            if constexpr (survivors != Survivors::None) holder->SurviveSceneLoads();
            m_Instance = found = holder->Add<T>();
        }
        return found;
    }
    static inline uint32_t quitSeen = ~0u;
};

template <class T = void>
class Immortal : public SceneSingleton<T, Survivors::All> {
public:
    // Overrides of these two call the base's first.
    void WakeUp() override { Init(); }
    // A second one of a type is neither registered nor destroyed.
    virtual void Init() {
        T* self = static_cast<T*>(this);
        if (!this->m_Instance) this->m_Instance = self;
        this->Owner()->SurviveSceneLoads();
        if (this->m_Instance.Get() != self || std::exchange(isListening, true)) return;
        EventListner::AfterReset({this, [this] { Listen(); }});
        Listen();
    }

protected:
    // The place to register for events: runs at the first Init, and again each time that the event bus was cleared, as
    // it is with every change of scene.
    virtual void Listen() {}

private:
    bool isListening = false;
};

// Keeps its own object across scene loads; of several objects of one name the first to wake stays.
template <>
class Immortal<void> : public platform::Component {
public:
    void WakeUp() override { SetImmortal(); }
    void SetImmortal();
};
