#pragma once
#include <span>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "platform/math/Vector.h"
#include "platform/scene/Component.h"

namespace platform {

class Scene;

class Object final : public Entity {
public:
    // In the active scene, or below a parent.
    static Object* Create(std::string_view name, Object* parent = nullptr);
    // The first active one of that name in all loaded scenes.
    static Object* Find(std::string_view name);
    // Below this one and itself, inactive ones too.
    Object* FindBelow(std::string_view name);
    // A deep copy named "...(Clone)", awake when this returns.
    Object* Clone(Object* parent = nullptr) const;

    void Destroy();  // at the end of this frame; alive until then
    void DestroyNow();

    const std::string& Name() const { return name; }
    void SetName(std::string_view to) { name = to; }
    const std::string& Tag() const { return tag; }
    void SetTag(std::string_view to) { tag = to; }
    int Layer() const { return layer; }  // 0 to 31
    void SetLayer(int to, bool wholeSubtree = false);

    bool IsSwitchedOn() const { return switchedOn; }  // its own flag
    bool IsActive() const { return active; }          // with all its parents
    void SetActive(bool on);
    // Wakes the components of a subtree that is still hidden.
    void WakeHidden();

    Scene* GetScene() const;
    void SurviveSceneLoads();  // moves the whole tree out of its scene

    Object* Parent() const { return parent; }
    std::span<Object* const> Children() const { return children; }
    void SetParent(Object* to, bool keepWorldPlacement = true);
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetFirstSibling() { SetSiblingIndex(0); }
    void SetLastSibling() { SetSiblingIndex(1 << 30); }

    const Placement& Local() const { return local; }
    void SetLocal(const Placement& to);
    const Placement& World() const;
    void SetWorld(const Placement& to);
    Vector3 Position() const { return World().position; }
    Quaternion Rotation() const { return World().rotation; }
    void SetPosition(Vector3 to);
    void SetRotation(Quaternion to);
    void SetLocalPosition(Vector3 to) { SetLocal({to, local.rotation, local.scale}); }
    void SetLocalRotation(Quaternion to) { SetLocal({local.position, to, local.scale}); }
    void SetScale(Vector3 to) { SetLocal({local.position, local.rotation, to}); }

    template <class T, class... A>
    T* Add(A&&... arguments) {
        T* made = new T(std::forward<A>(arguments)...);
        if constexpr (std::is_copy_constructible_v<T>)
            Attach(made, [](const Component& from) -> Component* { return new T(static_cast<const T&>(from)); });
        else
            Attach(made, nullptr);
        return made;
    }
    std::span<Component* const> Components() const { return components; }

    template <class T>
    T* Get() const {
        for (Component* component : components)
            if (T* found = dynamic_cast<T*>(component)) return found;
        return nullptr;
    }
    template <class T>
    T* GetOrAdd() {
        T* found = Get<T>();
        return found ? found : Add<T>();
    }
    // Itself first, then below in order, inactive ones too.
    template <class T>
    T* GetBelow() const {
        if (T* found = Get<T>()) return found;
        for (Object* child : children)
            if (T* found = child->GetBelow<T>()) return found;
        return nullptr;
    }
    template <class T>
    void GetAllBelow(std::vector<T*>& into) const {
        for (Component* component : components)
            if (T* found = dynamic_cast<T*>(component)) into.push_back(found);
        for (Object* child : children) child->GetAllBelow<T>(into);
    }

private:
    friend class Component;
    friend class Scene;
    friend class Scenes;
    friend class World;

    explicit Object(std::string_view name) : name(name) {}
    ~Object() override = default;

    void Attach(Component* component, Component* (*copy)(const Component&));
    Object* CopyTree(Object* parent, class CloneMap& map) const;
    void Enter(Object* newParent, Scene* newScene);
    void Leave();
    void RefreshActive();
    void MarkMoved();

    std::string name, tag;
    Object* parent = nullptr;
    Scene* scene = nullptr;  // of the topmost object only
    std::vector<Object*> children;
    std::vector<Component*> components;
    Placement local;
    mutable Placement world;
    mutable bool worldKnown = false;
    bool switchedOn = true, active = false, ending = false;
    int8_t layer = 0;
};

// What became of each object and component of a template in its copy.
class CloneMap {
public:
    template <class T>
    Ref<T> operator()(const Ref<T>& old) const {
        auto found = copies.find(old.Get());
        return found == copies.end() ? old : Ref<T>(static_cast<T*>(found->second));
    }

private:
    friend class Object;
    std::unordered_map<const Entity*, Entity*> copies;
};

}  // namespace platform
