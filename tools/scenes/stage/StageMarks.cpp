// A stage with all that its text marks, for those who write it: areas, sounds, the way through a dungeon's steps,
// spawns and gates, each with its number.
#include <algorithm>

#include "gamedata/rows/Stage_InfoTable.h"
#include "gamedata/table/Table.h"
#include "libs/common/QVGizmoUtility.h"
#include "platform/assets/AssetBundleName.h"
#include "platform/assets/Assets.h"
#include "platform/scene/Object.h"
#include "platform/scene/Scene.h"
#include "platform/stages/StageGround.h"
#include "platform/text/Format.h"
#include "platform/time/Clock.h"
#include "platform/ui/Screen.h"
#include "platform/window/Input.h"
#include "startup/scenes/Ports.h"
#include "tools/scenes/ScenePanel.h"
#include "tools/scenes/ToolScene.h"
#include "ui/layout/LayoutFile.h"
#include "ui/theme/Looks.h"
#include "world/camera/CameraView.h"
#include "world/camera/InGameCameraMgr.h"

using namespace platform;

namespace {

// Two names for the same content; the button loads whichever isn't showing.
constexpr char kScene[] = "StageMarks", kOther[] = "StageMarks_Next";  // a scene isn't loaded while it shows
// It lives outside the panel because the panel goes with its scene, and the next one reads here
// which stage to show.
std::string shown;  // the stage

const ui::LayoutFile layout{"StageMarks", R"(
    top-left      14,14   told
)"};
const ui::LayoutFile toldLayout{"StageMarks.told", R"(
    size          300x206 hud.plate
    top-left      14,10   stageText~hud.head 272x28
    top-left      14,42   column 2 areaText~hud.line 272x20 soundText~hud.line 272x20 pathText~hud.line 272x20 spawnText~hud.line 272x20 walkText~hud.line 272x20
    top-left      14,158  nextBtn~button.small 150x34
)"};

// Several rows may name one scene, so each name is taken once, and only if its asset exists.
// Sorting gives the button a fixed order to go through.
std::vector<std::string> AllStages() {
    std::vector<std::string> names;
    for (const Stage_InfoTable* row : gamedata::All<Stage_InfoTable>())
        if (const std::string name(row->SceneName); std::ranges::find(names, name) == names.end() &&
                                                        Assets::Has(AssetBundleName::ToABName("scene/", name), name))
            names.push_back(name);
    std::ranges::sort(names);
    return names;
}

struct Mark {
    Vector3 place;
    float radius;
    Color color;
    ui::NodeRef number;
    float above;  // each kind has a line of its own, as many lie in one place
};

// AwakeInit reads one stage's text, builds it and turns its marks into a list; OnFrame then moves
// the eye and draws the marks anew, with their numbers brought to the screen.
class StageMarks final : public ScenePanel {
public:
    StageMarks() : ScenePanel({.form = Form::Hud}) {}

private:
    void AwakeInit() override {
        ScenePanel::AwakeInit();
        const std::vector<std::string> all = AllStages();
        // The eye stays null then, and OnFrame does nothing, as it would have no ground to ask.
        if (all.empty()) return stageText.Set("There is no stage.");
        const auto now = std::ranges::find(all, shown);
        // The name is empty at first, and an unknown one is treated alike: both begin with the
        // first stage.
        const size_t at = now == all.end() ? 0 : size_t(now - all.begin());
        shown = all[at];
        // The name is captured by value, as the list is gone when the button is pressed. After the
        // last stage comes the first: of 3 stages, index 2 gives (2 + 1) % 3 = 0.
        nextBtn.OnClick(ui::Sound::Press, [next = all[(at + 1) % all.size()]] {
            // Set before the load, since the new panel reads it on waking.
            shown = next;
            Scenes::Load(Scenes::Active()->Name() == kScene ? kOther : kScene);
            ports::StartUnitTestScene();
        });
        stageText.Set(shown);
        const auto text = Assets::Load<TextAsset>(AssetBundleName::ToABName("scene/", shown), shown);
        const StagePlan plan = StagePlan::Read(text->text);
        BuildStage(text->text);
        // Add asks it for heights, so it has to be there before the first mark.
        ground = std::make_unique<StageGround>(plan);
        // The order of these calls sets the rows of numbers: areas at 0, sounds at 20, steps at
        // 40, spawns at 60, gates at 80.
        Add(plan.areas, Color::Hex(0xF0D060), "area {0}");
        Add(plan.sounds, Color::Hex(0x60D070), "sound {0}");
        Add(plan.path, Color::Hex(0x60B0F0), "step {0}, {1}");
        Add(plan.spawns, Color::Hex(0xF07060), "spawn {0}: {1}");
        Add(plan.gates, Color::Hex(0xC080F0), "gate {0}");
        eye = Object::Create("TargetCameraPos");
    }
    void Add(const std::vector<StagePlan::Marked>& marks, Color color, std::string_view form) {
        for (const StagePlan::Marked& each : marks) {
            auto* number = Node::Add<ui::Text>("number");
            number->SetLook(ui::look::kHudText);
            number->SetAnchors({0, 0});
            number->SetColor(color);
            number->Set(Format(form, each.id, each.number));
            number->SetSizeDelta({number->PreferredWidth() + 4, 22});
            all.push_back({{each.x, ground->Height(each.x, each.z), each.z}, each.radius, color, number, above});
        }
        above += 20;
    }

    void OnFrame() override {
        if (!eye) return;
        constexpr float kSpeed = 40;
        const auto axis = [](Key less, Key more) { return float(Input::IsDown(more)) - float(Input::IsDown(less)); };
        const CameraView* camera = InGameCameraMgr::GetCurrentCamera();
        const float yaw = camera ? camera->Owner()->Rotation().EulerAngles().y : 0;
        Vector3 at = eye->Position() + Quaternion::Euler({0, yaw, 0}) *
                                           Vector3{axis(Key::A, Key::D), 0, axis(Key::S, Key::W)} *
                                           (kSpeed * float(Clock::Delta()));
        // The eye follows the hills, whatever height it had before.
        at.y = ground->Height(at.x, at.z);
        eye->SetPosition(at);
        for (const Mark& mark : all) {
            // A mark with radius 0 would shrink to a point, so spheres are drawn with at least 1.
            QVGizmoUtility::OnDrawWireSphere(mark.color, mark.place, std::max(1.f, mark.radius));
            // The number hangs 2 above the mark's ground, and IsNearScreen decides from this point
            // whether it shows at all. Without a camera a point of depth -1 is handed over.
            const Vector3 pixels = camera ? camera->ToScreen(mark.place + Vector3{0, 2, 0}) : Vector3{0, 0, -1};
            mark.number->SetActive(InGameCameraMgr::IsNearScreen(pixels));
            mark.number->SetPosition(GetScreen()->FromPixels({pixels.x, pixels.y}) + ui::Vector2{0, mark.above});
        }
    }

    ui::Group told{this, "told"};
    ui::Text stageText{told, "stageText"}, areaText{told, "areaText", "=Yellow: areas"},
        soundText{told, "soundText", "=Green: sounds"}, pathText{told, "pathText", "=Blue: the way, and its steps"},
        spawnText{told, "spawnText", "=Red: spawns, and how many. Violet: gates"},
        walkText{told, "walkText", "=WASD: move"};
    ui::Button nextBtn{told, "nextBtn", "=Next stage"};
    std::unique_ptr<StageGround> ground;
    std::vector<Mark> all;
    // Grows by 20 with each call of Add, even for a kind that has no marks.
    float above = 0;
    Ref<Object> eye;
};

void Build() { Object::Create("marks")->Add<StageMarks>(); }
ToolScene scene{kScene, ToolScene::Needs::Content, Build};
SceneContent other{kOther, Build};

}  // namespace
