/*
 * Finds scenes by name and takes them in and out of the World, which holds the loaded scenes, the
 * active one and the count of builds under way. SceneContent and SceneSource link themselves into
 * two lists when constructed, and Load searches these through Find. It then replaces or adds a
 * scene, builds it, and wakes, enables and starts its objects before the listeners hear of it.
 */
#include "platform/scene/Scene.h"

#include <algorithm>

#include "platform/base/Log.h"
#include "platform/scene/World.h"

namespace platform {

// Constant-initialised, so both lists are already null when static registrars of other source
// files link themselves in, in whatever order those run.
static SceneContent* contents = nullptr;
static SceneSource* sources = nullptr;

SceneContent::SceneContent(const char* name, void (*build)()) : name(name), build(build), next(contents) {
    contents = this;
}

SceneSource::SceneSource(Build (*find)(std::string_view name)) : find(find), next(sources) { sources = this; }

// Keeps the count instead of lowering it, so a depth of 2 becomes 0 here and 2 again afterwards.
WakesAtOnce::WakesAtOnce() : before(std::exchange(World::Get().building, 0)) {}
WakesAtOnce::~WakesAtOnce() { World::Get().building = before; }

std::vector<Scene*> Scenes::All() {
    World& world = World::Get();
    std::vector<Scene*> all = world.scenes;
    if (world.surviving) all.push_back(world.surviving);
    return all;
}

Scene* Scenes::Active() { return World::Get().ActiveScene(); }

SceneSource::Build Scenes::Find(std::string_view name) {
    for (SceneContent* content = contents; content; content = content->next)
        if (content->name == name) return content->build;
    for (SceneSource* source = sources; source; source = source->next)
        if (auto build = source->find(name)) return build;
    return {};
}

bool Scenes::Exists(std::string_view name) { return bool(Find(name)); }

void Scenes::OnLoaded(Bound<void(Scene&)> listener) { World::Get().loadListeners.Add(std::move(listener)); }

bool Scenes::Load(std::string_view name, Mode mode) {
    World& world = World::Get();
    Scene* const former = world.ActiveScene();
    if (former->name == name) return true;
    const SceneSource::Build build = Find(name);
    if (!build) {
        Log::Error("Scenes", "there is no scene {}", name);
        return false;
    }

    auto* scene = new Scene(name);
    std::vector<Scene*> before;
    // The new scene must be listed and active before the old ones drop, because dying objects may
    // create others or call Load themselves.
    if (mode == Mode::Single) before.swap(world.scenes);
    world.scenes.push_back(scene);
    world.active = scene;
    for (Scene* old : before) world.Drop(old);
    if (scene->dropped) return true;  // what died there has loaded another one

    ++world.building;
    try {
        build();
    } catch (const std::exception& error) {
        Log::Error("Scenes", "{} is not whole: {}", name, error.what());
    }
    --world.building;
    // Refs in a copied list, because waking one root may destroy another or add new ones.
    std::vector<Ref<Object>> built;
    for (const Scene* part : {scene, world.Surviving()})  // some may have left it while it was built
        built.insert(built.end(), part->roots.begin(), part->roots.end());
    for (const Ref<Object>& root : built)
        if (root) world.Wake(root.Get());
    for (const Ref<Object>& root : built)
        if (root) world.Enable(root.Get());
    world.RunStarts();
    // The new scene was active until now so that what its objects create joins it. former may have
    // been unloaded meanwhile.
    if (mode == Mode::Additive && std::ranges::find(world.scenes, former) != world.scenes.end()) world.active = former;
    world.loadListeners.Tell("Scenes", *scene);
    return true;
}

bool Scenes::Unload(std::string_view name) {
    World& world = World::Get();
    auto found = std::ranges::find(world.scenes, name, &Scene::name);
    // The last scene stays, so back() below has something to answer.
    if (found == world.scenes.end() || world.scenes.size() == 1) return false;
    Scene* scene = *found;
    world.scenes.erase(found);
    if (world.active == scene) world.active = world.scenes.back();
    world.Drop(scene);
    return true;
}

}  // namespace platform
