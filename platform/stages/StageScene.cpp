/*
 * Builds a scene from a stage's text. Both ways in read the plan, make the ground and call
 * BuildLand; BuildStage also places the other things and sets the NavMesh at once, while the
 * source in stages leaves them out. LoadStageFrom goes through that source by setting chosen for
 * the length of one Scenes::Load.
 */
#include "platform/stages/StageScene.h"

#include "platform/assets/AssetBundleName.h"
#include "platform/assets/Assets.h"
#include "platform/models/Landscape.h"
#include "platform/nav/NavMesh.h"
#include "platform/scene/Object.h"
#include "platform/stages/StageGround.h"

namespace platform {

// The ground, the light, and what is seen from everywhere. All else comes from the stage's other files as the player
// gets near.
static Landscape* BuildLand(const StagePlan& plan, const std::shared_ptr<const StageGround>& ground) {
    Surroundings::Shared() = plan.around;
    // Both functions hold the shared pointer, so the ground lives as long as the land can ask it.
    auto* land = Object::Create("land")->Add<Landscape>(
        plan.size, [ground](float x, float z) { return ground->Height(x, z); },
        [ground](float x, float z) { return ground->ColorAt(x, z); });
    for (const auto& lamp : plan.lamps) land->PlaceLamp(lamp.place, lamp.color, lamp.reach);
    for (const auto& thing : plan.things)
        if (thing.isFar) land->Place(thing.prop, {thing.x, 0, thing.z}, thing.turn, thing.scale, thing.seed);
    return land;
}

void BuildStage(std::string_view text) {
    const StagePlan plan = StagePlan::Read(text);
    const auto ground = std::make_shared<const StageGround>(plan);
    Landscape* land = BuildLand(plan, ground);
    const auto things = ThingsOn(plan, *ground);
    // The list has the far things too, which BuildLand has already placed.
    for (const auto& thing : things)
        if (!thing.isFar) land->Place(thing.prop, {thing.x, 0, thing.z}, thing.turn, thing.scale, thing.seed);
    NavMesh::SetMain(NavMesh::Load(WaysBetween(things, *ground)));
}

static std::string chosen;  // the bundle that counts in place of the scene's own

static SceneSource stages{[](std::string_view scene) -> SceneSource::Build {
    const std::string bundle = chosen.empty() ? AssetBundleName::ToABName("scene/", scene) : chosen;
    if (!Assets::Has(bundle, scene)) return {};
    // Keeps its own copies of both names: chosen is cleared once Scenes::Load returns, and scene
    // is only a view.
    return [bundle, scene = std::string(scene)] {
        const auto text = Assets::Load<TextAsset>(bundle, scene);
        if (!text) throw std::runtime_error("its file can't be read");
        const StagePlan plan = StagePlan::Read(text->text);
        BuildLand(plan, std::make_shared<const StageGround>(plan));
    };
}};

bool LoadStageFrom(std::string_view bundle, std::string_view scene, Scenes::Mode mode) {
    chosen = bundle;
    const bool found = Scenes::Load(scene, mode);
    chosen.clear();
    return found;
}

}  // namespace platform
