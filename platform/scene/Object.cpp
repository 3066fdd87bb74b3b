/*
 * Keeps the tree of objects: where each one stands, whether it is active, which components it has,
 * and how it is copied and destroyed. An object is listed either among its parent's children or
 * among its scene's roots, and Enter and Leave move it between these lists. Whether it is active
 * and where it is in the world are stored results, which RefreshActive and MarkMoved keep in step
 * with the parents. Calls to components may change the tree, so the order of steps matters
 * throughout.
 */
#include "platform/scene/Object.h"

#include <algorithm>

#include "platform/base/Log.h"
#include "platform/base/TypeName.h"
#include "platform/scene/World.h"

namespace platform {

namespace {

Object* FindActive(std::span<Object* const> objects, std::string_view name) {
    for (Object* object : objects) {
        // Nothing below an inactive object is active, so its whole subtree can be skipped.
        if (!object->IsActive()) continue;
        if (object->Name() == name) return object;
        if (Object* found = FindActive(object->Children(), name)) return found;
    }
    return nullptr;
}

}  // namespace

Object* Object::Create(std::string_view name, Object* parent) {
    auto* object = new Object(name);
    object->Enter(parent, parent ? nullptr : World::Get().ActiveScene());
    // Set directly: a new object has no components or children that would have to hear of it.
    object->active = !parent || parent->active;
    return object;
}

Object* Object::Find(std::string_view name) {
    for (Scene* scene : Scenes::All())
        if (Object* found = FindActive(scene->Roots(), name)) return found;
    return nullptr;
}

Object* Object::FindBelow(std::string_view wanted) {
    if (name == wanted) return this;
    for (Object* child : children)
        if (Object* found = child->FindBelow(wanted)) return found;
    return nullptr;
}

void Object::Enter(Object* newParent, Scene* newScene) {
    parent = newParent;
    // A dropped scene takes in nothing more; the active scene takes its place. Below a parent the
    // scene stays null, and GetScene asks the topmost object.
    scene = newScene && newScene->dropped ? World::Get().ActiveScene() : newScene;
    (parent ? parent->children : scene->roots).push_back(this);
}

void Object::Leave() {
    std::erase(parent ? parent->children : scene->roots, this);
    parent = nullptr;
    scene = nullptr;
}

Scene* Object::GetScene() const {
    const Object* top = this;
    while (top->parent) top = top->parent;
    return top->scene;
}

void Object::SurviveSceneLoads() {
    Object* top = this;
    while (top->parent) top = top->parent;
    Scene* surviving = World::Get().Surviving();
    if (top->scene == surviving || top->ending) return;
    top->Leave();
    top->Enter(nullptr, surviving);
}

void Object::SetParent(Object* to, bool keepWorldPlacement) {
    // A loop in the tree would keep every walk up to the top from ending.
    for (Object* above = to; above; above = above->parent)
        if (above == this) {
            Log::Error("Object", "{} can't stand below itself", name);
            return;
        }
    if (to == parent) return;
    // Placement and scene are read while the old parent is still there. An object that is set free
    // of its parent stays in the scene it was in.
    Placement before = World();
    Scene* from = GetScene();
    Leave();
    Enter(to, to ? nullptr : from);
    if (keepWorldPlacement)
        SetWorld(before);
    else
        MarkMoved();
    RefreshActive();
}

int Object::SiblingIndex() const {
    const auto& siblings = parent ? parent->children : scene->roots;
    return int(std::ranges::find(siblings, this) - siblings.begin());
}

void Object::SetSiblingIndex(int index) {
    auto& siblings = parent ? parent->children : scene->roots;
    // Taken out first, so the index counts among the others. Clamping lets SetLastSibling pass a
    // huge number.
    std::erase(siblings, this);
    siblings.insert(siblings.begin() + std::clamp(index, 0, int(siblings.size())), this);
}

void Object::SetLayer(int to, bool wholeSubtree) {
    // Layers serve as bit numbers in 32-bit masks, as in HitShape::Along.
    if (to < 0 || to > 31) throw std::out_of_range("a layer is 0 to 31");
    layer = int8_t(to);
    if (wholeSubtree)
        for (Object* child : children) child->SetLayer(to, true);
}

void Object::SetActive(bool on) {
    switchedOn = on;
    RefreshActive();
}

void Object::RefreshActive() {
    bool now = switchedOn && !ending && (!parent || parent->active);
    if (now == active) return;
    // Changed before the calls, so that components see the new state and a switch back from within
    // a call is noticed.
    active = now;
    auto& shared = World::Get();
    // A call may switch this object back, which takes care of the rest itself.
    World::Each(components, [&](Component* component) {
        if (active != now) return;
        // While a copy is being built, waking waits until Clone has finished the whole tree.
        if (now && !shared.building) World::WakeOne(component);
        World::RefreshLive(component);
        // Routines that were started to run while hidden go on.
        if (!now) Routines::StopAll(component, false);
    });
    World::Each(children, [&](Object* child) {
        if (active == now) child->RefreshActive();
    });
}

void Object::WakeHidden() {
    World::Each(components, World::WakeOne);
    World::Each(children, [](Object* child) { child->WakeHidden(); });
}

void Object::Attach(Component* component, Component* (*copy)(const Component&)) {
    // An object that is being destroyed takes no more components. The new one is buried at once,
    // and throwing keeps Add from returning it.
    if (ending) {
        component->ending = true;
        Routines::StopAll(component);  // that its constructor began
        component->Forget();
        World::Get().Bury(component);
        throw DeadReference();
    }
    component->object = this;
    component->copy = copy;
    components.push_back(component);
    if (active && !World::Get().building) {
        World::WakeOne(component);
        World::RefreshLive(component);
    }
}

Object* Object::Clone(Object* below) const {
    auto& shared = World::Get();
    CloneMap map;
    // A count, not a flag, since OnCloned may clone in turn. Above 0, neither Attach nor
    // RefreshActive wakes anything.
    ++shared.building;
    Object* made = nullptr;
    try {
        made = CopyTree(nullptr, map);
        made->name += "(Clone)";
        made->SetParent(below, false);  // only now, since it may belong to what was copied
        // Comes after the whole tree is copied, so the map can already translate a reference to
        // any part of it.
        for (auto& [from, to] : map.copies)
            if (auto* component = dynamic_cast<Component*>(to)) component->OnCloned(map);
    } catch (...) {
        --shared.building;
        throw;
    }
    // Only the outermost Clone wakes, and it wakes the whole copy before enabling it.
    if (--shared.building == 0) {
        shared.Wake(made);
        shared.Enable(made);
    }
    return made;
}

Object* Object::CopyTree(Object* below, CloneMap& map) const {
    // Add stores no copy function for a type without a copy constructor, such as HitShape. Asking
    // before Create avoids a copy of this object with parts missing.
    for (const Component* component : components)
        if (!component->copy) throw std::logic_error(TypeName(typeid(*component)) + " of " + name + " can't be copied");
    Object* made = Create(name, below);
    map.copies[this] = made;
    made->tag = tag;
    made->layer = layer;
    made->local = local;
    made->switchedOn = switchedOn;
    // Create took over the parent's state; its own switch is added here, before there are
    // components to tell.
    made->active = made->active && switchedOn;
    for (const Component* component : components) {
        Component* copied = component->copy(*component);
        map.copies[component] = copied;
        made->Attach(copied, component->copy);
    }
    for (const Object* child : children) child->CopyTree(made, map);
    return made;
}

void Object::Destroy() { World::Get().markedObjects.push_back(this); }

void Object::DestroyNow() {
    if (ending) return;
    // Set first: a second call returns at once, RefreshActive now switches the object off, and
    // Attach refuses newcomers.
    ending = true;
    // References, since a child may be destroyed or moved elsewhere while the components go; only
    // those still here are destroyed below.
    std::vector<Ref<Object>> present(children.begin(), children.end());
    // Switches off the whole subtree before any part of it is destroyed.
    RefreshActive();
    World::DestroyAll(components);
    for (const Ref<Object>& child : present)
        if (child && child->parent == this) child->DestroyNow();
    // Children that came while the others died go on living.
    while (!children.empty()) children.back()->SetParent(nullptr);
    Leave();
    Forget();
    World::Get().Bury(this);
}

void Object::MarkMoved() {
    // World computes the parent's placement before the child's, so if this one is unknown, all
    // below it are unknown too and the walk can stop.
    if (!worldKnown) return;
    worldKnown = false;
    for (Object* child : children) child->MarkMoved();
}

void Object::SetLocal(const Placement& to) {
    local = to;
    MarkMoved();
}

const Placement& Object::World() const {
    if (!worldKnown) {
        world = parent ? parent->World() * local : local;
        worldKnown = true;
    }
    return world;
}

// Placements are stored relative to the parent, so this one is first converted into the parent's
// space.
void Object::SetWorld(const Placement& to) { SetLocal(parent ? parent->World().ToLocal(to) : to); }
void Object::SetPosition(Vector3 to) { SetWorld({to, World().rotation, World().scale}); }
void Object::SetRotation(Quaternion to) { SetWorld({World().position, to, World().scale}); }

}  // namespace platform
