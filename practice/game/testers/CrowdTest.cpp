/*
 * Plays the crowd scene through its own fields and buttons and checks the test units that come of
 * it. SetUp opens the scene and waits until it can be used; the tests then type a model or a
 * count, press a button and look at the whole crowd. Time passes only as the tests play frames,
 * which lets them count in how many frames a figure's animation moves. Checked are the swings, odd
 * input, and the switches for frames, animations, shadows and drawing quality.
 */
#include "client/settings/TestUnitSetting.h"
#include "platform/display/DrawWish.h"
#include "practice/PlayTest.h"
#include "startup/core/Ports.h"
#include "tools/scenes/ToolScene.h"
#include "tools/scenes/crowd/TestSceneHierachy.h"
#include "world/models/UnitModelCtrl.h"

using namespace platform;
using enum TestUnitBase::eTestUnitState;

namespace {

// In the scene that stands where the lobby would.
struct CrowdTest : PlayTest {
    void SetUp() override {
        ToolScene::Open("TestPerformanceScene");
        ASSERT_TRUE(practice.Until(
            [this] {
                walker.Step();
                return Scenes::FindComponent<TestSceneHierachy>() && !ports::IsLoadingPanelOpen();
            },
            0.1));
    }
    static std::vector<TestUnitBase*> Crowd() { return Scenes::FindComponents<TestUnitBase>(); }
    // Returns the whole crowd, not just the newcomers, so the sizes that a test expects add up
    // from one call to the next.
    std::vector<TestUnitBase*> Create(std::string_view count, std::string_view button = "monsterBtn") {
        Type("count", count);
        Press(button);
        return Crowd();
    }
    // How many of so many frames move the figure.
    int Moves(const TestUnitBase& unit, int frames) {
        int moves = 0;
        for (int i = 0; i < frames; ++i) {
            const float before = unit.View()->Seconds();
            practice.world.Frame(0.01);
            // Compared for difference and not for growth, so a clip that starts over from its
            // beginning still counts as moving.
            moves += unit.View()->Seconds() != before;
        }
        return moves;
    }
};

}  // namespace

TEST_F(CrowdTest, StandsThenFightsForEver) {
    const auto crowd = Create("30");
    ASSERT_EQ(crowd.size(), 30u);
    for (const TestUnitBase* unit : crowd) {
        EXPECT_EQ(unit->State(), Idle);
        EXPECT_LT(Distance(unit->Owner()->Position(), {}), 4.5f);
    }
    // Idle has to last beyond 2.5 seconds and be over by 3.3, when the record of swings begins.
    practice.world.Play(2.5);
    EXPECT_EQ(crowd[0]->State(), Idle);
    practice.world.Play(0.8);
    std::string swings;
    for (int i = 0; i < 70; ++i) {
        const std::string swing = crowd[0]->View()->Playing()->name;
        // Notes a clip only when it differs from the last one noted. The 70 looks, 0.1 seconds
        // apart, thus shrink to the order of the swings, each with a space before it.
        if (!swings.ends_with(swing)) swings += " " + swing;
        practice.world.Play(0.1);
    }
    EXPECT_TRUE(swings.starts_with(" Attack_01 Attack_02 Attack_03 Attack_01 Attack_02")) << swings;
    EXPECT_EQ(crowd[29]->State(), Attack);
    Look("crowd");
}

TEST_F(CrowdTest, SwingsAsItsWeaponIsSwungAndStandsStillAtNoSpeed) {
    TestUnitBase& unit = *Create("1").at(0);
    EXPECT_EQ(unit.AniFxAction(0), "") << "without a weapon";
    unit.WeaponTid = 101001;
    unit.m_GenderType = 1;
    EXPECT_NE(unit.AniFxAction(0), "");
    EXPECT_GT(Moves(unit, 5), 0);
    unit.SetAnimatorSpeed(0);
    EXPECT_EQ(Moves(unit, 5), 0);
}

TEST_F(CrowdTest, ComesAsItIsAskedFor) {
    using TestUnitSetting::CurrentCreateUnitCnt;
    const int before = CurrentCreateUnitCnt;
    EXPECT_EQ(Create("-3").size(), 0u);
    EXPECT_EQ(CurrentCreateUnitCnt, before);
    // Each of these makes one unit: zero, nothing and a word all count as one, while the -3 above
    // makes none.
    for (const char* one : {"0", "", "wolves"}) Create(one);
    EXPECT_EQ(Crowd().size(), 3u);
    Type("model", "Mon_Unknown");
    EXPECT_EQ(Create("2").size(), 3u);
    // The counter goes by what was asked: 3 units that came and 2 of an unknown model that did
    // not.
    EXPECT_EQ(CurrentCreateUnitCnt, before + 5) << "so many were asked for";

    // The spaces around the name must not hinder the search for the model.
    Type("model", " PC_HumanKnight ");
    EXPECT_EQ(Create("2", "playerBtn").size(), 5u);
    Press("random");
    EXPECT_EQ(Create("4", "playerBtn").size(), 9u);
    practice.world.Play(4);
    for (const TestUnitBase* unit : Crowd())
        EXPECT_TRUE(unit->View()->Playing()->name.find("Attack_0") != std::string::npos)
            << unit->View()->Playing()->name;
    Press("random");
}

TEST_F(CrowdTest, CostsLessWithEachSwitch) {
    const TestUnitBase& wolf = *Create("1")[0];
    EXPECT_EQ(Moves(wolf, 16), 16);
    // Three presses leave one moving frame in four, so 4 of 16. Five more make eight, which comes
    // round to every frame again.
    for (int i = 1; i < 4; ++i) Press("framesBtn");
    EXPECT_EQ(Moves(wolf, 16), 4);
    for (int i = 4; i < 9; ++i) Press("framesBtn");
    EXPECT_EQ(Moves(wolf, 16), 16);
    Press("animations");
    EXPECT_EQ(Moves(wolf, 16), 0);
    Press("animations");

    const auto* mesh = wolf.Owner()->GetBelow<MeshView>();
    EXPECT_TRUE(mesh->material.castsShadow);
    Press("shadows");
    EXPECT_FALSE(mesh->material.castsShadow);
    // The newcomer stands at index 1, behind the wolf. Units made after the press must obey the
    // switch too.
    EXPECT_FALSE(Create("1")[1]->Owner()->GetBelow<MeshView>()->material.castsShadow);
    Press("shadows");

    const Drawing before = DrawWish::Now();
    EXPECT_EQ(before.perSecond, 0);
    for (int i = 0; i < 4; ++i) {
        const float shadows = DrawWish::Now().detail.shadows;
        Press("qualityBtn");
        EXPECT_NE(DrawWish::Now().detail.shadows, shadows);
    }
    Press("qualityBtn");
    // Whatever quality the fifth press has left, leaving the scene must bring back the shadows
    // noted at the start.
    Scenes::Load("StartScene");
    practice.world.Frame();
    EXPECT_EQ(DrawWish::Now().detail.shadows, before.detail.shadows);
    EXPECT_GT(DrawWish::Now().perSecond, 0);
}
