#pragma once
#include <exception>
#include <vector>

#include "platform/base/Listeners.h"
#include "platform/scene/Scene.h"

namespace platform {

// What the files of this folder share: the loaded scenes, the lists of what is called each frame, and the dead whose
// memory still waits for running calls to return.
class World {
public:
    enum List { Fixed, Frame, Late };

    static World& Get();

    void Wake(Object* object);    // components that haven't woken, down the active tree
    void Enable(Object* object);  // components that may be live now, down the active tree
    void RunStarts();
    template <class Call>
    void RunList(List which, Call call);
    void Join(Component* component);
    void Leave(Component* component, List which);
    void DestroyMarked();
    void Bury(Entity* dead) { graveyard.push_back(dead); }
    void EmptyGraveyard();
    void Drop(Scene* scene);
    void Clear();

    Scene* ActiveScene();
    Scene* Surviving();

    // Calls one of the component's own functions; an error is logged and ends only that call. Without a component it is
    // a routine's that nobody owns.
    template <class Call>
    static void Guard(const Component* component, const char* what, Call call) {
        try {
            call();
        } catch (...) {
            LogError(component, what, std::current_exception());
        }
    }
    static void LogError(const Component* component, const char* what, std::exception_ptr error);

    // Gives each in the list its turn, though the calls may change the list: then it begins again from the front, so
    // whoever had a turn must not mind another.
    template <class T, class Call>
    static void Each(const std::vector<T*>& list, Call call) {
        for (size_t i = 0; i < list.size();) {
            T* one = list[i];
            call(one);
            i = i < list.size() && list[i] == one ? i + 1 : 0;
        }
    }
    // The last first. What is dying already ends by itself.
    template <class T>
    static void DestroyAll(const std::vector<T*>& list) {
        for (size_t i = list.size(); i > 0;) {
            T* one = list[i - 1];
            if (!one->ending) one->DestroyNow();
            i = i <= list.size() && list[i - 1] == one ? i - 1 : list.size();
        }
    }

    static void WakeOne(Component* component);
    static void RefreshLive(Component* component);

    int building = 0;  // while positive, new components don't wake yet
    std::vector<Scene*> scenes;
    Scene* active = nullptr;
    Scene* surviving = nullptr;
    std::vector<Ref<Object>> markedObjects;
    std::vector<Ref<Component>> markedComponents;
    Listeners<Scene&> loadListeners;

private:
    std::vector<Component*> lists[3];
    bool holes[3] = {};
    std::vector<Ref<Component>> starts;
    std::vector<Entity*> graveyard;
};

template <class Call>
void World::RunList(List which, Call call) {
    auto& list = lists[which];
    if (holes[which]) {
        holes[which] = false;
        size_t kept = 0;
        for (Component* component : list) {
            if (!component) continue;
            component->places[which] = uint32_t(kept);
            list[kept++] = component;
        }
        list.resize(kept);
    }
    Component* component = nullptr;
    for (size_t i = 0, count = list.size(); i < count;) {
        try {
            while (i < count) {
                component = list[i++];
                if (component && component->started) call(component);
            }
        } catch (...) {
            LogError(component, "an update", std::current_exception());
        }
    }
}

}  // namespace platform
