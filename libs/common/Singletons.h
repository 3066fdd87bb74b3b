#pragma once
#include "core/Immortal.h"
#include "core/Singleton.h"

// The libraries' own kinds of what core/Singleton.h and core/Immortal.h offer.

namespace detail {
struct MakeInitialized {
    template <class T>
    static T* Make() {
        T* made = new T;
        made->Initialize();
        return made;
    }
};
struct MakeInstantiated {
    template <class T>
    static T* Make() {
        T* made = new T;
        made->OnInstantiated();
        return made;
    }
};
}  // namespace detail

struct ISingleton {
    virtual ~ISingleton() = default;
    virtual void Initialize() = 0;
};

// Initialized once, before the first Instance() returns.
template <class T>
class LazySingleton {
public:
    static T* Instance() { return OneOf<T, detail::MakeInitialized>::Get(); }
    static T* Existing() { return OneOf<T, detail::MakeInitialized>::Existing(); }
    static void Drop() { OneOf<T, detail::MakeInitialized>::Drop(); }
};

template <class T>
class QVSingleton {
public:
    static T* Instance() { return OneOf<T, detail::MakeInstantiated>::Get(); }
    static T* GetInstance() { return Instance(); }
    static void Drop() { OneOf<T, detail::MakeInstantiated>::Drop(); }

protected:
    virtual ~QVSingleton() = default;

private:
    friend detail::MakeInstantiated;
    virtual void OnInstantiated() = 0;
};

// One that was found in a scene goes with that scene.
template <class T>
class QVMonoSingleton : public SceneSingleton<T, Survivors::Made> {
public:
    static T* Instance() { return QVMonoSingleton::instance(); }
    static T* GetInstance() { return QVMonoSingleton::instance(); }
};
