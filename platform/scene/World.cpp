/*
 * Carries components through waking, going live, starting and leaving, and frees what has died.
 * Waking comes first, since RefreshLive takes in only what is awake; Join then puts a live
 * component in the frame lists and queues its first start. Callbacks may change all of this while
 * it runs, so state is set before each call. Bury merely queues the dead, whose memory lasts until
 * EmptyGraveyard.
 */
#include "platform/scene/World.h"

#include "platform/base/Log.h"
#include "platform/base/TypeName.h"

namespace platform {

World& World::Get() {
    static auto& world = *new World;  // outlives whatever the program's own end destroys
    return world;
}

void World::LogError(const Component* component, const char* what, std::exception_ptr error) {
    const std::string origin = component ? TypeName(typeid(*component)) : "Routine";
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& known) {
        Log::Error(origin.c_str(), "{} failed: {}", what, known.what());
    } catch (...) {
        Log::Error(origin.c_str(), "{} failed", what);
    }
}

void World::WakeOne(Component* component) {
    if (component->awake || component->ending) return;
    // Set before the call, so a WakeUp that leads back here, or throws, isn't repeated.
    component->awake = true;
    Guard(component, "waking", [&] { component->WakeUp(); });
}

void World::RefreshLive(Component* component) {
    bool live = component->awake && component->enabled && !component->ending && component->object->IsActive();
    if (live == component->live) return;
    // Changed before the callbacks: one that switches the component again comes back here and must
    // find the new state.
    component->live = live;
    if (live) {
        Get().Join(component);
        Guard(component, "enabling", [&] { component->OnEnable(); });
    } else {
        for (List which : {Fixed, Frame, Late}) Get().Leave(component, which);
        Guard(component, "disabling", [&] { component->OnDisable(); });
    }
}

void World::Wake(Object* object) {
    if (!object->active) return;
    // Each may begin again after a change; those already awake return at once.
    Each(object->components, WakeOne);
    Each(object->children, [this](Object* child) { Wake(child); });
}

void World::Enable(Object* object) {
    if (!object->active) return;
    Each(object->components, RefreshLive);
    Each(object->children, [this](Object* child) { Enable(child); });
}

void World::Join(Component* component) {
    for (List which : {Fixed, Frame, Late}) {
        // Remembered so that Leave finds the slot without a search.
        component->places[which] = uint32_t(lists[which].size());
        lists[which].push_back(component);
    }
    if (!component->started && !component->startPending) {
        component->startPending = true;
        starts.push_back(component);
    }
}

void World::Leave(Component* component, List which) {
    uint32_t& place = component->places[which];
    if (place == ~0u) return;
    // Emptied, not erased, because RunList may be walking this list by index. If B leaves A, B, C,
    // the next run closes the gap and C gets place 1.
    lists[which][place] = nullptr;
    holes[which] = true;
    place = ~0u;
}

void World::RunStarts() {
    // The size is read anew each round: what OnStart adds is started in this same pass.
    for (size_t i = 0; i < starts.size(); ++i) {
        Component* component = starts[i].Get();
        if (!component) continue;
        // Cleared even if the component is off by now, so its next Join can queue it again.
        component->startPending = false;
        if (!component->live || component->started) continue;
        component->started = true;
        Guard(component, "starting", [&] { component->OnStart(); });
    }
    starts.clear();
}

void World::DestroyMarked() {
    // What is marked by the destruction of others goes with them.
    for (size_t i = 0; i < markedComponents.size(); ++i)
        if (Component* component = markedComponents[i].Get()) component->DestroyNow();
    markedComponents.clear();
    for (size_t i = 0; i < markedObjects.size(); ++i)
        if (Object* object = markedObjects[i].Get()) object->DestroyNow();
    markedObjects.clear();
}

void World::EmptyGraveyard() {
    while (!graveyard.empty()) {
        std::vector<Entity*> dead;
        // Destructors may bury more; that lands in the emptied list and is taken in the next
        // round.
        dead.swap(graveyard);
        for (Entity* entity : dead) delete entity;
        dead.clear();
        if (graveyard.empty()) graveyard.swap(dead);  // keep its memory
    }
}

Scene* World::ActiveScene() {
    if (!active) scenes.push_back(active = new Scene("Start"));
    return active;
}

Scene* World::Surviving() {
    if (!surviving) surviving = new Scene("Surviving");
    return surviving;
}

void World::Drop(Scene* scene) {
    DestroyAll(scene->roots);
    scene->dropped = true;
    Bury(scene);
}

void World::Clear() {
    for (int round = 0; round < 100; ++round)  // what dies may leave something in a scene that was empty already
        for (Scene* scene : Scenes::All()) DestroyAll(scene->roots);
    for (Scene* scene : Scenes::All()) Bury(scene);
    scenes.clear();
    active = surviving = nullptr;
    loadListeners.RemoveAll();
    markedObjects.clear();
    markedComponents.clear();
    starts.clear();
    EmptyGraveyard();
}

}  // namespace platform
