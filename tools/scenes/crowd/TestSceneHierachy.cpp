/*
 * Sets up the crowd scene and works its panel. The controls write straight into the fields of
 * TestUnitSetting, which the units of TestUnitBase read as well, and Refresh carries the values
 * back into labels and buttons. Create passes the two inputs to the Creator, while a change of
 * quality goes through the panel's own DrawWish.
 */
#include "tools/scenes/crowd/TestSceneHierachy.h"

#include "client/settings/InGameEnvironmentMgr.h"
#include "client/settings/TestUnitSetting.h"
#include "platform/stages/StageGround.h"
#include "platform/text/Format.h"
#include "platform/text/Number.h"
#include "tools/scenes/ToolScene.h"
#include "tools/scenes/crowd/TestUnitPerformanceInfo.h"
#include "ui/layout/LayoutFile.h"

using namespace platform;

namespace {

constexpr std::string_view kMeadow = R"(
    size   160
    grass  5F7E3E 82964C
    hills  1.2 90
    level  0 0 24
    rim    56 14
    sun    0.45 -0.6 0.66
    fog    BCD0DE 45 190
    sky    4A7EC4 CEDEE6
    clear  0 0 7
    clear  0 -14 14
    strew  24 0 0 26 Bush Rock Bush
    strew  90 0 0 78 Oak Pine Oak Bush
)";

ToolScene scene{"TestPerformanceScene", ToolScene::Needs::Content, [] {
                    BuildStage(kMeadow);
                    // The function bound to StartUnitTestScene finds this object by its name to
                    // aim the camera, so the name must stay the same in both places.
                    Object::Create("TargetCameraPos");
                    Object::Create("Crowd")->Add<TestSceneHierachy>();
                }};

constexpr int kQualities = 4;
// Judges the level by shadows alone, from the highest down to the first that asks for no more than
// is drawn now. If the levels had shadows 0, 1, 2 and 4 and the current value were 2, level 3
// would be passed over and 2 returned. Level 0 is the answer when none fits.
int QualityNow() {
    int level = kQualities - 1;
    while (level > 0 && InGameEnvironmentMgr::DetailOf(level).shadows > DrawWish::Now().detail.shadows) --level;
    return level;
}

const ui::LayoutFile layout{"TestSceneHierachy", R"(
    top-left     14,14   controls
    top-right    14,14   column 10 measured settings
)"};
// The names here are those given to the widgets in the header, not their members' names: model is
// UnitPrefabnameInput. Renaming one means changing both.
const ui::LayoutFile controlsLayout{"TestSceneHierachy.controls", R"(
    size         292x466 frame.window
    top-left     20,14   heading~title.window 252x34
    top-left     20,56   column 4 modelText~text.caption 252x20 model~input 252x38
    top-left     20,126  column 4 countText~text.caption 252x20 count~input 252x38
    top-left     20,200  row 8 monsterBtn~button.gold 122x38 playerBtn~button.blue 122x38
    top-left     20,254  column 6 random~check 252x24 animations~check 252x24 shadows~check 252x24 numbers~check 252x24
    top-left     20,374  column 6 framesBtn~button.small 252x34 qualityBtn~button.small 252x34
)"};
const ui::LayoutFile measuredLayout{"TestSceneHierachy.measured", R"(
    size         330x256 hud.plate
    top-left     14,12   text~hud.text 302x232
)"};
const ui::LayoutFile settingsLayout{"TestSceneHierachy.settings", R"(
    size         330x188 hud.plate
    top-left     14,12   text2~hud.text 302x164
)"};

}  // namespace

TestSceneHierachy::TestSceneHierachy() : ScenePanel({.form = Form::Hud}) {}

void TestSceneHierachy::AwakeInit() {
    ScenePanel::AwakeInit();
    UnitPrefabnameInput.Set("Mon_Wolf");
    UnitCountCreateInput.Set("300");
    UnitCountCreateInput.SetLimit(4);  // more would only hold up the program
    monsterBtn.OnClick(ui::Sound::Press, [this] { Create(TestUnitCreator::eUnitType::Monster); });
    playerBtn.OnClick(ui::Sound::Press, [this] { Create(TestUnitCreator::eUnitType::Player); });

    const auto wire = [this](ui::Toggle& toggle, bool& setting) {
        toggle.SetOnSilent(setting);
        // The handler keeps a reference to the setting, so wire may be given only variables that
        // outlive the toggle, as those of TestUnitSetting do.
        toggle.OnChange(ui::Sound::Press, [this, &setting](bool on) {
            setting = on;
            Refresh();
        });
    };
    wire(random, TestUnitSetting::isRandomUnitCreate);
    wire(animations, TestUnitSetting::isPlayAnimation);
    wire(shadows, TestUnitSetting::isAllUnitShadows);
    wire(numbers, TestUnitSetting::isShowingPerformanceUI);
    // A second handler beside the one from wire. A unit reads the setting only in InitUnit, so the
    // Creator has to be told of later changes.
    shadows.AddChange([this](bool on) { Creator.OnAllEnableShadow(on); });

    framesBtn.OnClick(ui::Sound::Press, [this] {
        int& frames = TestUnitSetting::LegacyAnimFrameCount;
        // Goes from 1 to 8 and then back to 1. It must not become 0, because TestUnitBase::OnFrame
        // divides by it.
        frames = frames < 8 ? frames + 1 : 1;
        Refresh();
    });
    qualityBtn.OnClick(ui::Sound::Press, [this] { SetQuality((TestUnitSetting::CurrentQuallity + 1) % kQualities); });
    // Only the number for the label is set, not quality.detail, so opening the panel doesn't ask
    // for another quality.
    TestUnitSetting::CurrentQuallity = QualityNow();
    Owner()->Add<TestUnitPerformanceInfo>(text, text2);
}

void TestSceneHierachy::SetQuality(int level) {
    TestUnitSetting::CurrentQuallity = level;
    quality.detail = InGameEnvironmentMgr::DetailOf(level);
    Refresh();
}

void TestSceneHierachy::Refresh() {
    const int frames = TestUnitSetting::LegacyAnimFrameCount;
    framesBtn.Set(frames == 1 ? "Move in each frame" : Format("Move in 1 of {0} frames", frames));
    measured.SetActive(TestUnitSetting::isShowingPerformanceUI);
    monsterBtn.SetInteractable(!TestUnitSetting::isRandomUnitCreate);  // they have but one form
    qualityBtn.Set(Format("Quality {0} of {1}", TestUnitSetting::CurrentQuallity + 1, kQualities));
}

void TestSceneHierachy::Create(TestUnitCreator::eUnitType kind) {
    // Text that is no number counts as 0, and 0 becomes 1 below, so an empty input still brings
    // one unit.
    const int count = ReadNumber<int>(UnitCountCreateInput.Value()).value_or(0);
    Creator.CreateTestUnit(kind, TestUnitSetting::isRandomUnitCreate, UnitPrefabnameInput.Value(), count ? count : 1);
}
