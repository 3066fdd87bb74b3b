// A boar in its meadow and a figure to tease it with: what a stage, a level, its volumes and controllers do together.
#include "platform/stages/StageGround.h"
#include "tools/scenes/ToolScene.h"
#include "tools/scenes/stage/GameStageSample.h"
#include "tools/scenes/stage/StageSamplePanel.h"
#include "world/actors/level/QVLevelVolumeGizmo.h"
#include "world/camera/InGameCameraMgr.h"

using namespace platform;
using enum QVLevelVolumeType;

namespace {

// The two rows of fence leave x -3 to 3 open at z 6, between the hero's spot at z -4 and the
// boar's at z 12.
constexpr std::string_view kMeadow = R"(
    size   90
    grass  5F7E3E 82964C
    hills  0.8 60
    level  0 8 26
    rim    30 12
    sun    0.45 -0.6 0.66
    fog    BCD0DE 45 150
    sky    4A7EC4 CEDEE6
    row    Fence -9 6  -3 6
    row    Fence 3 6  9 6
    Rock   -6 13 40 1.6 2
    Rock   5 17 10 1.4 3
    Pillar -14 2 0 0.8
    Pillar 14 22 0 0.8
    strew  0 0 40 260 Grass
    strew  0 0 44 50 Oak Pine Bush
    clear  0 10 24
)";

QVLevelVolumeShape Ball(float x, float z, float across) {
    return {{{x, 0, z}, {}, {across, across, across}}, QVLevelVolumeShape::ShapeType::Type_Sphere};
}
// The centre is raised by half the height so that the bottom lies at y 0: a height of 0.5 puts it
// at 0.25.
QVLevelVolumeShape Box(float x, float z, Vector3 size) {
    return {{{x, size.y / 2, z}, {}, size}, QVLevelVolumeShape::ShapeType::Type_Cube};
}

// The spots of Hero and Boar lie 16 apart, beyond the 9 at which SampleBoar notices somebody. Even
// a stroll of 4 toward the hero leaves 12, so the figure has to go there first.
void PlaceVolumes(QVLevelVolumeAgent& agent) {
    const QVLevelVolumeAttribute all[] = {
        {Type_SectionArea, "Meadow", "", Box(0, 14, {24, 0.5f, 16})},
        {Type_SpawnSpot, "Hero", "", Ball(0, -4, 0.5f)},
        {Type_SpawnSpot, "Boar", "", Ball(0, 12, 0.5f)},
        {Type_TeleportSpot, "West", "", Ball(-8, 1, 2)},
        {Type_TeleportSpot, "East", "", Ball(9, 18, 2)},
    };
    // One data object for each type: it is offered the whole list, and the volumes are made from
    // what it gives back. It is moved to the agent last, after that reading.
    for (const QVLevelVolumeType type : {Type_SectionArea, Type_SpawnSpot, Type_TeleportSpot}) {
        QVLevelVolumeData data(type);
        for (const QVLevelVolumeAttribute& each : all) data.AddAttribute(each);
        for (const QVLevelVolumeAttribute& each : data.GetAttributes())
            agent.volumes[type].push_back(VolumeClasses::CreateClass(each.volumeClasses, each));
        agent.SetVolumeData(std::move(data));
    }
}

// The volumes are in place before GameStageSample is added. The panel goes on the same object, as
// it looks the stage up through its owner.
ToolScene scene{"StageSample", ToolScene::Needs::Content, [] {
                    BuildStage(kMeadow);
                    InGameCameraMgr::InitCamera();
                    auto info = std::make_shared<GameStageInfo>();
                    // These have to be names of registered controllers; SampleHero.cpp and
                    // SampleBoar.cpp register theirs during static initialization.
                    info->playerController = "SampleHero";
                    info->monsterController = "SampleBoar";
                    info->shadowDistance = 24;
                    Object* stage = Object::Create("Stage");
                    PlaceVolumes(stage->Add<Level>()->levelVolumeAgent);
                    stage->Add<GameStageSample>()->stageInfo = std::move(info);
                    stage->Add<QVLevelVolumeGizmo>();
                    stage->Add<StageSamplePanel>();
                }};

}  // namespace
