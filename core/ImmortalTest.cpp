/*
 * Checks how managers on scene objects are made, found, kept across scene loads and refused at the
 * program's end, and that delayed calls end with their scene. Keeper counts its Init calls, and
 * Porter adds up what its listeners hear. The registered scenes serve as places to go: an empty
 * one, one that asks for a Keeper while it is built, and one that places a Keeper first.
 */
#include "core/Immortal.h"

#include <gtest/gtest.h>

#include "core/Singleton.h"
#include "core/TempCoroutine.h"
#include "platform/scene/TestWorld.h"

using namespace platform;

namespace {

struct Keeper : Immortal<Keeper> {
    int inits = 0;
    void Init() override {
        Immortal::Init();
        ++inits;
    }
};
const Event<int> called{"ImmortalTestCalled"};
const Event<uint64_t> lasting{"ImmortalTestLasting"};
struct Porter : Immortal<Porter> {
    int calls = 0;
    // Runs again after each reset of the bus, so it must register everything that Porter wants to
    // hear.
    void Listen() override {
        EventListner::RegisterListner(called, {this, [this](int times) { calls += times; }});
        EventListner::RegisterListner(lasting, {this, [this](uint64_t times) { calls += int(times); }});
    }
};

SceneContent empty{"ImmortalTestEmpty", [] {}};
int initsWhileBuilding;
SceneContent asking{"ImmortalTestAsking", [] { initsWhileBuilding = Keeper::instance()->inits; }};
SceneContent holding{"ImmortalTestHolding", [] {
                         Object::Create("keeper")->Add<Keeper>();
                         Keeper::instance();
                     }};

class ImmortalTest : public testing::Test {
protected:
    TestWorld world;
};

}  // namespace

TEST_F(ImmortalTest, IsMadeOnceAndFreshAfterItsObjectWasDestroyed) {
    EXPECT_EQ(Keeper::Existing(), nullptr);
    Keeper* made = Keeper::instance();
    EXPECT_EQ(made->Owner()->Name(), "(anonymous namespace)::Keeper");
    EXPECT_EQ(made->inits, 1);
    EXPECT_TRUE(Scenes::Load("ImmortalTestEmpty"));
    EXPECT_EQ(Keeper::instance(), made);
    // Compares ids and not pointers, since the new object may lie at the address of the old one.
    uint64_t before = made->Id();
    made->Owner()->DestroyNow();
    EXPECT_NE(Keeper::instance()->Id(), before);
    EXPECT_EQ(Keeper::instance()->inits, 1);
}

TEST_F(ImmortalTest, OneThatStandsInASceneIsFoundAndASecondOneChangesNothing) {
    Object* hidden = Object::Create("hidden");
    // Were the Keeper on this inactive object to register itself, it would come first and
    // instance() would return it instead of `placed`.
    hidden->SetActive(false);
    hidden->Add<Keeper>();
    auto* placed = Object::Create("placed")->Add<Keeper>();
    EXPECT_EQ(Keeper::instance(), placed);
    Ref<Keeper> second = Object::Create("second")->Add<Keeper>();
    EXPECT_EQ(Keeper::instance(), placed);
    EXPECT_TRUE(Scenes::Load("ImmortalTestEmpty"));
    // Init marks the object to survive before it finds that another one is registered, so the
    // second stays too.
    EXPECT_TRUE(second);
    EXPECT_EQ(Keeper::instance(), placed);
}

TEST_F(ImmortalTest, HearsEachEventOnceHoweverOftenTheBusIsCleared) {
    Object::Create("porter")->Add<Porter>();
    // This one's Init returns before Listen, as the first Porter is already registered.
    Object::Create("another")->Add<Porter>();
    Porter* porter = Porter::instance();
    for (int round = 0; round < 3; ++round) {
        porter->calls = 0;
        EventListner::TriggerEvent(called, 1);
        EventListner::TriggerEvent(lasting, 10);
        // 1 + 10 = 11. A listener lost in the reset would make the sum smaller, one registered
        // twice would make it larger.
        EXPECT_EQ(porter->calls, 11) << "after " << round;
        EventListner::Reset();
    }
}

TEST_F(ImmortalTest, ASceneMayUseOneWhileItIsBuilt) {
    for (const char* scene : {"ImmortalTestAsking", "ImmortalTestHolding"}) {
        Scenes::Load(scene);
        EXPECT_TRUE(Keeper::instance()->IsLive()) << scene;
        // Lets the next scene begin without a Keeper.
        Keeper::Drop();
    }
    // Init had already run when instance() returned, although the scene was still being built.
    EXPECT_EQ(initsWhileBuilding, 1);
}

TEST_F(ImmortalTest, NoneIsMadeWhileTheProgramEnds) {
    struct AsksAtItsEnd : Component {
        void OnDestroy() override { EXPECT_EQ(Keeper::instance(), nullptr); }
    };
    Object* last = Object::Create("last");
    last->Add<AsksAtItsEnd>();
    last->SurviveSceneLoads();
    // A Keeper must be alive at Quit: its OnQuit records the end, and by that record instance()
    // makes no new one.
    Keeper::instance();
    FrameLoop::Quit();
    EXPECT_EQ(Keeper::instance(), nullptr);
}

TEST_F(ImmortalTest, OfSeveralObjectsOfOneNameTheFirstStays) {
    Object* first = Object::Create("camera");
    first->Add<Immortal<>>();
    // A Ref, because the object is destroyed inside the Add below and a plain pointer would
    // dangle. While searching, it calls itself "cameradummy", so the "camera" it finds is the
    // first one.
    Ref<Object> second = Object::Create("camera");
    second->Add<Immortal<>>();
    EXPECT_FALSE(second);
    EXPECT_EQ(first->Name(), "camera");
    EXPECT_TRUE(Scenes::Load("ImmortalTestEmpty"));
    EXPECT_EQ(Object::Find("camera"), first);
}

TEST_F(ImmortalTest, DelayedCallsGoWithTheirScene) {
    std::string said;
    TempCoroutine::NextFrame([&] { said += "frame "; });
    TempCoroutine::FrameDelay(0, [&] { said += "delay "; });
    world.Frame();
    // A FrameDelay of 0 runs in the coming frame, NextFrame one frame later.
    EXPECT_EQ(said, "delay ");
    world.Frame();
    EXPECT_EQ(said, "delay frame ");
    TempCoroutine::FrameDelay(0.5, [&] { said += "never"; });
    Scenes::Load("ImmortalTestEmpty");
    // Long enough for the delay of 0.5, had the scene load not dropped the call.
    world.Play(1);
    EXPECT_EQ(said, "delay frame ");
}
