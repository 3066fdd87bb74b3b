/*
 * Runs a stage with a hero, a boar and gates that carry the hero on. On entering, it makes the
 * layer for characters, then spawns the hero, points the camera at it and brings the boar. Each
 * frame OnFrame looks for a gate around the hero, and lastGate remembers the one it stood in, so
 * that each entry carries it only once.
 */
#include "tools/scenes/stage/GameStageSample.h"

#include "tools/scenes/stage/SampleHero.h"
#include "world/camera/InGameCameraMgr.h"

using namespace platform;
using enum QVLevelVolumeType;

void GameStageSample::OnStageEnter() {
    GameStage::OnStageEnter();
    currentLevel()->CreateAssetLayer(QVLevelAssetLayerType::Type_Characters, "Characters");
    hero = dynamic_cast<SampleHero*>(Spawn(stageInfo->playerController, "Hero"));
    InGameCameraMgr::SetTargetCamera(hero->Owner());
    BringBoar();
}

void GameStageSample::BringBoar() {
    // The old boar goes first, so a repeated call leaves one and not two.
    if (boar) boar->Owner()->DestroyNow();
    boar = Spawn(static_cast<const GameStageInfo&>(*stageInfo).monsterController, "Boar");
}

QVController* GameStageSample::Spawn(std::string_view controller, std::string_view spot) {
    QVLevel& level = *currentLevel();
    QVController* made = level.SpawnController(controller, spot);
    if (!made) return nullptr;
    level.AddAssetToLayer(QVLevelAssetLayerType::Type_Characters, *made);
    level.AddRelationAsset(QVLevelAssetLayerType::Type_Characters, *made);
    const auto* place = level.levelVolumeAgent.GetVolumeData(Type_SpawnSpot)->GetAttribute(spot);
    made->Owner()->SetPosition(level.GetNearNavigationPoint(place->volumeShape.position));
    return made;
}

void GameStageSample::OnFrame() {
    if (!hero) return;
    const auto& gates = currentLevel()->levelVolumeAgent.volumes[Type_TeleportSpot];
    const auto at = std::ranges::find_if(gates, [this](const auto& gate) {
        // The scale is the gate's full width: with 4, the hero has to be nearer than 2 to its
        // middle.
        const QVLevelVolumeShape& shape = gate->attribute.volumeShape;
        return Distance(hero->Owner()->Position(), shape.position) < shape.scale.x / 2;
    });
    const QVLevelVolume* now = at == gates.end() ? nullptr : at->get();
    // The gate is noted in any case, even when it is none. Only a change into a gate goes on from
    // here.
    if (std::exchange(lastGate, now) == now || !now) return;
    // The last gate leads back to the first, and a single gate leads to itself.
    const auto next = at + 1 == gates.end() ? gates.begin() : at + 1;
    hero->Owner()->SetPosition(currentLevel()->GetNearNavigationPoint((*next)->attribute.volumeShape.position));
    // The hero now stands at this gate, and without the note the next frame would send it on
    // again.
    lastGate = next->get();
}
