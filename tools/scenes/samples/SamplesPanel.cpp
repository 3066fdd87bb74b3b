/*
 * Shows what the samples are doing and passes the user's input on to them. AwakeInit builds the
 * cards, looks up the cube and the sample components, and connects the stick, the buttons and the
 * switch. From then on OnFrame reads the components' states into texts, while events move the
 * cube, change the view or go through Tell to the log and the screen. The components found are
 * used unchecked, so the scene has to hold them all.
 */
#include "tools/scenes/samples/SamplesPanel.h"

#include "platform/base/Log.h"
#include "platform/scene/Scene.h"
#include "platform/text/Format.h"
#include "platform/time/Clock.h"
#include "tools/scenes/samples/CameraSample.h"
#include "ui/layout/LayoutFile.h"

using namespace platform;

static const ui::LayoutFile layout{"SamplesPanel", R"(
    top-left      14,14   told
    bottom-left   48,48   stick@150~none
)"};
static const ui::LayoutFile toldLayout{"SamplesPanel.told", R"(
    size          430x206 hud.plate
    top-left      14,10   heading~hud.head 402x28
    top-left      14,42   column 4 statesText~hud.text 402x22 monoText~hud.text 402x22 viewText~hud.text 402x22
    top-left      14,124  eventText~text.muted 402x22
    top-left      14,158  row 8 viewBtn~button.small 126x34 eventBtn~button.small 126x34 eventToggle~check 126x34
)"};

// No layout has them, as it would put them into its own order.
static void ShowFrames(ui::Node& panel) {
    auto* frames = panel.Add<UIFrame_Sibling>("frames");
    // Three cards of 96 by 60, each 60 further right and 14 lower, reach 216 by 88 and so fit into
    // 220 by 96.
    frames->Place({14, 234, 220, 96});
    float step = 0;
    for (auto [name, depth] : {std::pair{"high", 2}, {"low", 0}, {"middle", 1}}) {
        // Made without a parent, then given to frames by Adopt.
        auto* card = new UIFrame_Cache(nullptr, name, depth);
        frames->Adopt(card);
        card->SetLook("hud.plate");
        card->Place({60 * step, 14 * step, 96, 60});
        ++step;
    }
    // They were added as high, low, middle, and now stand as low, middle, high.
    frames->Order();
}

void SamplesPanel::AwakeInit() {
    ScenePanel::AwakeInit();
    ShowFrames(*this);
    stick.dissolveTime = 0;
    target = Object::Find("cube");
    states = Scenes::FindComponent<QVState_Sample_Object>();
    mono = Scenes::FindComponent<QVState_Sample_Mono>();
    camera = Scenes::FindComponent<CameraViewAgent_Sample>();
    stick.SetHandleCallback([this](ui::Vector2 at) { OnStickEvent(at); }, {}, {});
    viewBtn.OnClick(ui::Sound::Press, [this] { camera->NextView(); });
    eventBtn.OnClick(ui::Sound::Press, [this] { Tell("CheckButtonEvent - tagString: eventBtn"); });
    eventToggle.OnChange(ui::Sound::Press, [this](bool on) {
        Tell(Format("ToggleValueChanged(bool) - changed: {0}", on ? "True" : "False"));
        // Replaces the line before it on the screen, so both can be read only in the log.
        Tell(Format("CheckToggleEvent - status: {0}, tagString: eventToggle", on ? "True" : "False"));
    });
}

void SamplesPanel::OnFrame() {
    // Key 0 reads as A, 1 as B and 2 as C. A set that has no state yet reads as A too.
    const auto name = [](const auto& set) { return std::string(1, char('A' + set.GetCurrentStateKey().value_or(0))); };
    statesText.Set("The set is in state " + name(states->collectorSample));
    monoText.Set("The object is in state " + name(*mono));
    viewText.Set(
        Format("The camera's view is {0}{1}", camera->ViewName(), camera->IsShaking() ? ", and it shakes" : ""));
}

// A metre a second, however far it is pushed.
void SamplesPanel::OnStickEvent(ui::Vector2 stickPosition) {
    // Pushes of 0.1 and 0.9 to the right both give (1, 0, 0). The stick's y goes along z, so the
    // cube stays at its height.
    const Vector3 way = Vector3{stickPosition.x, 0, stickPosition.y}.Normalized();
    // The step is that of one frame, so the speed holds as long as the stick calls this once in
    // each.
    target->SetPosition(target->Position() + way * float(Clock::Delta()));
}

void SamplesPanel::Tell(const std::string& text) {
    Log::Info("Samples", "{}", text);
    eventText.Set(text);
}
