/*
 * Passes input one way and news the other: each frame the stick's position goes to the hero, and
 * the boar's sequence and the hero's wounds come back as text. The buttons call the hero's Strike
 * and the stage's BringBoar, the stage being found on the panel's own object.
 */
#include "tools/scenes/stage/StageSamplePanel.h"

#include "platform/text/Format.h"
#include "tools/scenes/stage/GameStageSample.h"
#include "tools/scenes/stage/SampleHero.h"
#include "ui/layout/LayoutFile.h"

using platform::Format;

static const ui::LayoutFile layout{"StageSamplePanel", R"(
    top-left      14,14   told
    bottom-left   48,48   joyStick@150~none
    bottom-right  60,60   attackBtn@92
)"};
static const ui::LayoutFile toldLayout{"StageSamplePanel.told", R"(
    size          300x232 hud.plate
    top-left      14,10   heading~hud.head 272x28
    top-left      14,42   column 4 boarText~hud.text 272x22 heroText~hud.text 272x22
    top-left      14,98   column 2 walkText~hud.line 272x22 strikeText~hud.line 272x22 gateText~hud.line 272x22
    top-left      14,182  boarBtn~button.small 150x34
)"};

StageSamplePanel::StageSamplePanel() : ScenePanel({.form = Form::Hud}) {}

GameStageSample& StageSamplePanel::Stage() const { return *Owner()->Get<GameStageSample>(); }

void StageSamplePanel::AwakeInit() {
    ScenePanel::AwakeInit();
    joyStick.dissolveAlpha = 0.45f;
    attackBtn.OnClick(ui::Sound::Press, [this] { Stage().hero->Strike(); });
    boarBtn.OnClick(ui::Sound::Press, [this] { Stage().BringBoar(); });
}

void StageSamplePanel::OnFrame() {
    const GameStageSample& stage = Stage();
    // Before there is a hero, neither stick nor texts are touched.
    if (!stage.hero) return;
    stage.hero->stick = joyStick.GetCurrentInputLoc();
    // The order is that of the sequence numbers. No boar, no sequence or a number beyond these six
    // all give the other text; a negative one becomes huge as size_t and fails the same test.
    static constexpr const char* kDoes[] = {"stands", "walks", "strikes", "is stunned", "is dead", "runs"};
    const int* now = stage.boar ? stage.boar->sequences.Current() : nullptr;
    boarText.Set(now && size_t(*now) < std::size(kDoes) ? Format("The boar {0}.", kDoes[*now]) : "There is no boar.");
    heroText.Set(Format("Hits on the figure: {0}", stage.hero->WoundsTaken()));
}
