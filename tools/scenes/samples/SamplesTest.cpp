/*
 * Opens the developers' scenes in a test world and checks them by playing time and pressing
 * widgets. The fixture provides the world and a main renderer, and each test opens its scene by
 * name before it looks for components or widgets. The tests cover the timing of the samples, the
 * order of the cards, the queries of both trees, and the change from one scene to another.
 */
#include <gtest/gtest.h>

#include "platform/render/GraphicsContext.h"
#include "platform/render/Renderer.h"
#include "platform/scene/TestWorld.h"
#include "platform/ui/Hand.h"
#include "tools/scenes/ToolScene.h"
#include "tools/scenes/samples/CameraSample.h"
#include "tools/scenes/samples/PartitionSample.h"
#include "tools/scenes/samples/SamplesPanel.h"
#include "tools/scenes/samples/StateSamples.h"

using namespace platform;

namespace {

struct ScenesForDevelopers : testing::Test {
    ScenesForDevelopers() { Renderer::SetMain(renderer.get()); }
    // Runs before the members are destroyed, so that no pointer to the dead renderer remains.
    ~ScenesForDevelopers() override { Renderer::SetMain(nullptr); }
    void Open(const char* name) {
        // A failure here leaves only Open, and the test that called it goes on.
        ASSERT_TRUE(ToolScene::Open(name));
        world.Frame();
    }
    // The result of Find is used unchecked, so the name has to be on the screen.
    static ui::Node& Widget(const char* name) { return *ui::Screen::Main()->Find(name); }
    TestWorld world;
    std::unique_ptr<Renderer> renderer = Renderer::Create(nullptr, 1280, 720);  // draws nothing
};

}  // namespace

TEST_F(ScenesForDevelopers, SamplesGoThroughTheirStatesWhileAStickMovesACube) {
    Open("Samples");
    const auto* states = Scenes::FindComponent<QVState_Sample_Object>();
    const auto* mono = Scenes::FindComponent<QVState_Sample_Mono>();
    auto* camera = Scenes::FindComponent<CameraViewAgent_Sample>();
    const Object* cube = Object::Find("cube");
    struct {
        double after;
        int state, mono;
        bool shakes;
    } steps[] = {{1, 0, 0, false}, {1.5, 1, 0, false}, {1, 1, 1, true}, {1, 2, 1, true}, {2, 2, 2, false}};
    for (const auto& step : steps) {
        world.Play(step.after);
        EXPECT_EQ(states->collectorSample.GetCurrentStateKey(), step.state) << step.after;
        EXPECT_EQ(mono->GetCurrentStateKey(), step.mono);
        EXPECT_EQ(camera->IsShaking(), step.shakes);
    }

    const ui::Node& stick = Widget("stick");
    for (const float push : {0.1f, 0.9f}) {  // however far
        const Vector3 before = cube->Position();
        const ui::Vector2 half = stick.Size() / 2;
        // Pressed right of the middle by a tenth, then by nine tenths, of half the width.
        ui::Screen::Main()->PointerDown(0, stick.ToCanvas(half + ui::Vector2{push * half.x, 0}));
        world.Play(2);
        ui::Screen::Main()->PointerUp(0, {});
        // Two seconds at a metre a second, for the weak push as for the strong one.
        EXPECT_NEAR(Distance(cube->Position(), before + Vector3{2, 0, 0}), 0, 0.1f) << push;
    }
}

TEST_F(ScenesForDevelopers, FramesStandInTheOrderOfTheirDepths) {
    Open("Samples");
    world.Play(0.1);
    auto& frames = static_cast<UIFrame_Sibling&>(Widget("frames"));
    ui::Node other(&frames, "other");
    // The second depth of 1 shows that equals keep their order, and -1 has to pass all the others.
    // The plain node between the cards has to stay fourth.
    UIFrame_Cache alike(&frames, "alike", 1), first(&frames, "first", -1);
    frames.Order();
    std::string order;
    for (const ui::Node* child : frames.Children()) order += std::string(child->Name()) + " ";
    EXPECT_EQ(order, "first low middle other alike high ");
}

TEST_F(ScenesForDevelopers, TheCubeFindsPointsOnlyWhereThereAreSome) {
    Open("PartitionTest");
    auto* test = Scenes::FindComponent<QVPartitionTest>();
    // The first round asks the octree that the scene starts with, and the press at its end plants
    // the quadtree for the second.
    for (int kind = 0; kind < 2; ++kind) {
        world.Frame();
        EXPECT_GT(test->Found(), 0);
        // The cube reaches 50 to each side, so it begins at 950, far from the points, which end at
        // 200.
        test->overappedBound->SetPosition({1000, 0, 0});
        // The count changes only with the query of the next frame.
        world.Frame();
        EXPECT_EQ(test->Found(), 0);
        test->overappedBound->SetPosition({});
        ui::test::Press(Widget("flatBtn"));
    }
}

TEST_F(ScenesForDevelopers, TakeTheirPanelsWithThem) {
    // Each scene is opened twice, and a panel left over from the one before would make the count
    // 2.
    for (const char* name : {"Samples", "PartitionTest", "Samples", "PartitionTest"}) {
        Open(name);
        const auto panels = UIMgr::GetUIMainFrame()->Children();
        ASSERT_EQ(panels.size(), 1u) << name;
        EXPECT_EQ(dynamic_cast<SamplesPanel*>(panels[0]) != nullptr, name == std::string_view("Samples"));
    }
}
