/*
 * Plays the meadow scene with keys, the on-screen stick and buttons, and watches where the hero
 * and the boar get to. SetUp waits for the panel and keeps a pointer to the hero, through which
 * the helpers read the place and the tests move the figure. The boar is led by putting the hero
 * somewhere and waiting for the sequence that should follow. Time goes in steps of 0.02 for the
 * most part, so that short sequences are not missed.
 */
#include "platform/window/Input.h"
#include "practice/Pictures.h"
#include "practice/PlayTest.h"
#include "startup/core/Ports.h"
#include "tools/scenes/ToolScene.h"
#include "tools/scenes/stage/SampleHero.h"
#include "tools/scenes/stage/StageSamplePanel.h"
#include "world/actors/controllers/StageCharacterController.h"

using namespace platform;

namespace {

// The boar's meadow, in the scene that stands where the lobby would.
struct StageSampleTest : PlayTest {
    void SetUp() override {
        ToolScene::Open("StageSample");
        ASSERT_TRUE(practice.Until(
            [this] {
                walker.Step();
                return Scenes::FindComponent<StageSamplePanel>() && !ports::IsLoadingPanelOpen();
            },
            0.1));
        hero = Scenes::FindComponent<SampleHero>();
    }
    Vector3 Place() const { return hero->Owner()->Position(); }
    // The key stays down for the whole time played. The frame at the end lets the release take
    // effect before the caller reads the place.
    void Hold(Key key, double seconds) {
        Input::Push({.kind = InputEvent::Kind::KeyDown, .key = key});
        practice.world.Play(seconds, 0.02);
        Input::Push({.kind = InputEvent::Kind::KeyUp, .key = key});
        practice.world.Frame();
    }
    Pictures pictures{practice.world};
    SampleHero* hero = nullptr;
};

// An empty scene to go to, so that the last test can leave the meadow and load it anew.
SceneContent elsewhere{"Elsewhere", [] {}};

}  // namespace

TEST_F(StageSampleTest, TheFigureWalksOnItsGroundAndThroughGates) {
    const Vector3 begin = Place();
    Hold(Key::A, 1);
    // One second to the left covers 5 units, give or take 0.5.
    EXPECT_NEAR(Distance(Place(), begin + Vector3{-5, 0, 0}), 0, 0.5f);
    Hold(Key::W, 4);  // against the fence
    // At that speed 4 seconds would carry the figure 20 units, so ending between 4 and 6 shows
    // that the fence held it.
    EXPECT_LT(Place().z, 6);
    EXPECT_GT(Place().z, 4);
    pictures.Take("sample-fence");

    ui::Screen& screen = *ui::Screen::Main();
    ui::Vector2 middle = Await("joyStick").Bounds().Centre();
    // Bounds and pointer count height from opposite edges. On a screen 1000 high, 200 becomes 800.
    middle.y = screen.Size().y - middle.y;
    screen.PointerDown(0, middle);
    screen.PointerMove(0, middle + ui::Vector2{-50, -75});
    // A pull of -75 in pointer height leads forward, and passing 10 means that the figure has gone
    // beyond the fence.
    EXPECT_TRUE(practice.Until([this] { return Place().z > 10; }, 0.02)) << Place().x << " " << Place().z;
    screen.PointerUp(0, middle);
    practice.world.Frame(0.02);
    const Vector3 beyond = Place();
    practice.world.Play(1, 0.02);
    // Exactly equal, not nearly: once the stick is let go the figure may not slide on.
    EXPECT_EQ(Place(), beyond);
    pictures.Take("sample-gate");
}

TEST_F(StageSampleTest, TheBoarFollowsStrikesIsStunnedAndDies) {
    using Type = StageCharacterSequenceType;
    // Held as a Ref and not a bare pointer, since the test later checks that it has become empty
    // when the boar is replaced.
    const Ref<QVController> boar = Scenes::FindComponent<MonsterController>();
    ASSERT_TRUE(boar);
    const auto isAt = [&boar](int sequence) { return *boar->sequences.Current() == sequence; };
    const auto until = [&](int sequence) { return practice.Until([&] { return isAt(sequence); }, 0.02); };
    practice.world.Play(1, 0.02);
    EXPECT_TRUE(isAt(Type::Type_Move));
    pictures.Take("boar-strolls");

    hero->Owner()->SetPosition({6, 0, 9});
    ASSERT_TRUE(until(Type::Type_MoveAttack));
    for (int i = 0; i < 4; ++i) pictures.Take("boar-runs-" + std::to_string(i), 0.2);
    ASSERT_TRUE(until(Type::Type_Attack));
    for (int i = 0; i < 4; ++i) pictures.Take("boar-strikes-" + std::to_string(i), 0.15);
    // More than one wound, so the boar must strike repeatedly.
    EXPECT_TRUE(practice.Until([this] { return hero->WoundsTaken() > 1; }, 0.02));

    // Beyond the fence, which it can only pass by its gap.
    hero->Owner()->SetPosition({-6, 0, 4});
    ASSERT_TRUE(until(Type::Type_MoveAttack));
    const auto isOnGround = [&boar] {
        Vector3 ground;
        return NavMesh::Main()->Nearest(boar->Owner()->Position(), 0.3f, ground);
    };
    // Ends as soon as the boar leaves the ground or begins to strike. The check below tells which
    // it was, so a short cut through the fence fails the test.
    EXPECT_TRUE(practice.Until([&] { return !isOnGround() || isAt(Type::Type_Attack); }, 0.02));
    EXPECT_TRUE(isOnGround());
    pictures.Take("boar-beyond-fence");

    const auto strikeUntil = [&](int sequence) {
        return practice.Until(
            [&] {
                // Turned anew before each blow, because the boar may have moved since the last
                // one.
                hero->SetFaceAngle(boar->Owner()->Position() - Place());
                hero->Strike();
                return isAt(sequence);
            },
            0.02);
    };
    ASSERT_TRUE(strikeUntil(Type::Type_Stun));
    pictures.Take("boar-is-hit", 0.05);
    // Taken at the start of the stun: for the next 1.5 seconds the boar must do no harm.
    const int wounds = hero->WoundsTaken();
    practice.world.Play(1.5, 0.02);
    EXPECT_EQ(hero->WoundsTaken(), wounds);
    pictures.Take("boar-is-stunned");
    ASSERT_TRUE(until(Type::Type_Attack));
    ASSERT_TRUE(strikeUntil(Type::Type_Death));
    for (int i = 0; i < 5; ++i) pictures.Take("boar-dies-" + std::to_string(i), 0.5);

    Press("boarBtn");
    EXPECT_FALSE(boar);
    const auto* next = Scenes::FindComponent<MonsterController>();
    ASSERT_TRUE(next);
    EXPECT_TRUE(next->allowAttack());
}

TEST_F(StageSampleTest, AllComeAnewWhenTheSceneIsLoadedAgain) {
    Scenes::Load("Elsewhere");
    practice.world.Frame();
    EXPECT_FALSE(Scenes::FindComponent<StageSamplePanel>());
    Scenes::Load("StageSample");
    practice.world.Frame();
    // The pointer from SetUp belongs to the scene that is gone, so it has to be found again before
    // Place or Hold is used.
    hero = Scenes::FindComponent<SampleHero>();
    ASSERT_TRUE(hero);
    EXPECT_TRUE(Scenes::FindComponent<MonsterController>());
    Press("attackBtn");
    const Vector3 begin = Place();
    practice.world.Play(2, 0.02);
    Hold(Key::A, 1);
    // A walk of one second covers about 5, so more than 3 shows that the attack before it has not
    // left the figure stuck.
    EXPECT_GT(Distance(Place(), begin), 3);
}
