#include "tools/scenes/stage/StageSamplePanel.h"

#include "platform/text/Format.h"
#include "tools/scenes/stage/SampleHero.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "world/actors/level/QVGameAgent.h"
#include "world/actors/level/QVLevel.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/stage/GameStage.h"

using namespace platform;
using enum QVLevelVolumeType;

static PanelFactory<StageSamplePanel> factory;

static const ui::LayoutFile layout{"StageSamplePanel", R"(
    top-left      14,14   told
    bottom-left   48,48   joyStick@150~none
    bottom-right  60,60   attackBtn@92
)"};
static const ui::LayoutFile toldLayout{"StageSamplePanel.told", R"(
    size          330x204 hud.plate
    top-left      14,10   heading~hud.head 272x28
    top-left      14,42   column 4 boarText~hud.text 272x22 heroText~hud.text 272x22
    top-left      14,96   column 2 walkText~text.muted 272x22 strikeText~text.muted 272x22
    top-left      14,156  boarBtn~button.small 150x34
)"};

StageSamplePanel::StageSamplePanel() : UIBasePanel({.form = Form::Hud}) {}

static const GameStageInfo& Info() {
    return static_cast<const GameStageInfo&>(*QVGameAgent::currentStage()->stageInfo);
}

// On the spot of that name.
static QVController* Spawn(std::string_view controller, std::string_view name) {
    QVLevel& level = *QVGameAgent::currentLevel();
    QVController* made = level.SpawnController(controller, name);
    if (!made) return nullptr;
    level.AddAssetToLayer(QVLevelAssetLayerType::Type_Characters, *made);
    level.AddRelationAsset(QVLevelAssetLayerType::Type_Characters, *made);
    const Vector3 spot = level.levelVolumeAgent.GetVolumeData(Type_SpawnSpot)->GetAttribute(name)->volumeShape.position;
    made->Owner()->SetPosition(level.GetNearNavigationPoint(spot));
    return made;
}

void StageSamplePanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isMutePrevButton = true;
    joyStick.dissolveAlpha = 0.45f;
    QVGameAgent::currentLevel()->CreateAssetLayer(QVLevelAssetLayerType::Type_Characters, "Characters");
    hero = dynamic_cast<SampleHero*>(Spawn(Info().playerController, "Hero"));
    InGameCameraMgr::SetTargetCamera(hero->Owner());
    BringBoar();
    attackBtn.OnClick(ui::Sound::Press, [this] { hero->Strike(); });
    boarBtn.OnClick(ui::Sound::Press, [this] { BringBoar(); });
}

void StageSamplePanel::BringBoar() {
    if (boar) boar->Owner()->DestroyNow();
    boar = Spawn(Info().monsterController, "Boar");
}

void StageSamplePanel::OnFrame() {
    if (!hero) return;
    hero->stick = joyStick.GetCurrentInputLoc();
    PassGates();
    static constexpr const char* kDoes[] = {"stands", "walks", "strikes", "is stunned", "is dead", "runs"};
    const int* now = boar ? boar->sequences.Current() : nullptr;
    boarText.Set(now && size_t(*now) < std::size(kDoes) ? Format("It {0}.", kDoes[*now]) : "There is none.");
    heroText.Set(Format("Hits on the figure: {0}", hero->WoundsTaken()));
}

void StageSamplePanel::PassGates() {
    auto& gates = QVGameAgent::currentLevel()->levelVolumeAgent.volumes[Type_TeleportSpot];
    const auto at = std::ranges::find_if(gates, [this](const auto& gate) {
        const QVLevelVolumeShape& shape = gate->attribute.volumeShape;
        return Distance(hero->Owner()->Position(), shape.position) < shape.scale.x / 2;
    });
    const QVLevelVolume* now = at == gates.end() ? nullptr : at->get();
    if (std::exchange(lastGate, now) == now || !now) return;
    const auto next = at + 1 == gates.end() ? gates.begin() : at + 1;
    hero->Owner()->SetPosition((*next)->attribute.volumeShape.position);
    lastGate = next->get();
}
