#pragma once
#include <functional>
#include <string>
#include <vector>

#include "platform/base/Bound.h"
#include "platform/scene/Object.h"

namespace platform {

class Scene final : public Entity {
public:
    const std::string& Name() const { return name; }
    std::span<Object* const> Roots() const { return roots; }

private:
    friend class Object;
    friend class Scenes;
    friend class World;
    explicit Scene(std::string_view name) : name(name) {}
    std::string name;
    std::vector<Object*> roots;
    bool dropped = false;
};

// What a scene holds when it is loaded. Registers itself:
//     static SceneContent lobby{"Lobby", [] { Object::Create("Camera")->Add<LobbyCamera>(); }};
class SceneContent {
public:
    SceneContent(const char* name, void (*build)());

private:
    friend class Scenes;
    const char* name;
    void (*build)();
    SceneContent* next;
};

// Where scenes come from that aren't code, such as files. Answers what builds the scene, or nothing when it has none of
// that name. Code comes first.
class SceneSource {
public:
    using Build = std::function<void()>;
    explicit SceneSource(Build (*find)(std::string_view name));

private:
    friend class Scenes;
    Build (*find)(std::string_view name);
    SceneSource* next;
};

// While one of these stands, what is added wakes at once, though a scene or a copy is being built.
class WakesAtOnce {
public:
    WakesAtOnce();
    WakesAtOnce(const WakesAtOnce&) = delete;
    ~WakesAtOnce();

private:
    const int before;
};

class Scenes {
public:
    enum class Mode { Single, Additive };

    // All objects of the scene are built and can be found, then all wake, then all start, then the listeners hear of
    // it. Single destroys everything that doesn't survive scene loads. Asking for the active scene again does nothing;
    // a name without content is an error and changes nothing.
    static bool Load(std::string_view name, Mode mode = Mode::Single);
    static bool Unload(std::string_view name);
    static bool Exists(std::string_view name);
    static Scene* Active();
    static void OnLoaded(Bound<void(Scene&)> listener);

    // The first active component of the type in all loaded scenes.
    template <class T>
    static T* FindComponent() {
        for (Scene* scene : All())
            for (Object* root : scene->Roots())
                if (T* found = FindActive<T>(root)) return found;
        return nullptr;
    }
    template <class T>
    static std::vector<T*> FindComponents() {
        std::vector<T*> found, active;
        for (Scene* scene : All())
            for (Object* root : scene->Roots()) root->GetAllBelow<T>(found);
        for (T* component : found)
            if (component->IsObjectActive()) active.push_back(component);
        return active;
    }
    // Loaded ones in order, the surviving objects' last.
    static std::vector<Scene*> All();

private:
    static SceneSource::Build Find(std::string_view name);
    template <class T>
    static T* FindActive(const Object* at) {
        if (!at->IsActive()) return nullptr;
        if (T* found = at->Get<T>()) return found;
        for (Object* child : at->Children())
            if (T* found = FindActive<T>(child)) return found;
        return nullptr;
    }
};

}  // namespace platform
