/*
 * Shows the partition test and lets the user steer its cube and change the kind of tree. The scene
 * at the end puts the test and this panel on one object, where the panel finds it. Each frame the
 * panel moves the cube by stick and keys and shows the count of the test's last query; the button
 * plants a new tree of the other kind.
 */
#include "platform/render/Views.h"
#include "platform/text/Format.h"
#include "platform/time/Clock.h"
#include "platform/window/Input.h"
#include "tools/scenes/ScenePanel.h"
#include "tools/scenes/ToolScene.h"
#include "tools/scenes/samples/PartitionSample.h"
#include "ui/kit/ThumbStick.h"
#include "ui/layout/LayoutFile.h"

using namespace platform;
using enum QVPartitionTest::PartitionType;

// Moves the cube, and tells how much it found.
class PartitionPanel final : public ScenePanel {
public:
    PartitionPanel() : ScenePanel({.form = Form::Hud}) {}
    void AwakeInit() override {
        ScenePanel::AwakeInit();
        stick.dissolveTime = 0;
        test = Owner()->Get<QVPartitionTest>();
        keysText.SetWrap(true);
        flatBtn.OnClick(ui::Sound::Press, [this] {
            // The flag turns first, so the tree is of the new kind, while the label names the one
            // that the next press brings.
            isFlat = !isFlat;
            test->Plant(isFlat ? Type_QuadTree : Type_OcTree);
            flatBtn.Set(isFlat ? "In space" : "On the ground");
        });
    }

private:
    void OnFrame() override {
        constexpr float kSpeed = 120;
        // One key gives 1 or -1, and both together give 0.
        const auto axis = [](Key less, Key more) { return float(Input::IsDown(more)) - float(Input::IsDown(less)); };
        const ui::Vector2 push = stick.GetCurrentInputLoc();
        // Stick and keys add up, so using both moves the cube faster. The stick's y goes along z,
        // and height comes from Q and E alone.
        const Vector3 way{push.x + axis(Key::A, Key::D), axis(Key::Q, Key::E), push.y + axis(Key::S, Key::W)};
        // The test makes the cube in its OnEnable, which has to have run by now.
        Object& cube = *test->overappedBound;
        cube.SetPosition(cube.Position() + way * (kSpeed * float(Clock::Delta())));
        foundText.Set(Format("{0} points in the boxes that it touches", test->Found()));
    }

    UISpotStick stick{this, "stick"};
    ui::Group told{this, "told"};
    ui::Text heading{told, "heading", "=Partition test"}, foundText{told, "foundText"},
        keysText{told, "keysText", "=The stick or WASD move the cube, Q and E lower and lift it."};
    ui::Button flatBtn{told, "flatBtn", "=On the ground"};
    // Has to agree with the Type_OcTree that the scene below starts with, and with the button's
    // first label.
    bool isFlat = false;
    Ref<QVPartitionTest> test;
};

// The rows go by the names that the panel gives its members, so a renamed member needs its row
// renamed too.
static const ui::LayoutFile layout{"PartitionPanel", R"(
    top-left      14,14   told
    bottom-left   48,48   stick@150~none
)"};
static const ui::LayoutFile toldLayout{"PartitionPanel.told", R"(
    size          330x176 hud.plate
    top-left      14,10   heading~hud.head 302x28
    top-left      14,42   foundText~hud.text 302x22
    top-left      14,70   keysText~text.muted 302x48
    top-left      14,128  flatBtn~button.small 150x34
)"};

namespace {

ToolScene scene{"PartitionTest", ToolScene::Needs::Nothing, [] {
                    auto* camera = Object::Create("camera")->Add<CameraView>();
                    const Camera eye = Camera::LookingAt({-150, 330, -560}, {0, -20, 0}, 50);
                    camera->Owner()->SetWorld(eye.placement);
                    // The eye is about 667 from the middle and the farthest corner of the points
                    // about 346, so some 1013 has to be in sight.
                    camera->lens.farthest = 2000;
                    // An object of its own, so that hiding the sky does not change the shared
                    // surroundings.
                    camera->surroundings = std::make_shared<Surroundings>();
                    camera->surroundings->showsSky = false;
                    camera->background = Color::Hex(0x10141C);
                    Object* test = Object::Create("QVPartitionTest");
                    test->Add<QVPartitionTest>(Type_OcTree);
                    test->Add<PartitionPanel>();
                }};

}  // namespace
