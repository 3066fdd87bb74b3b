/*
 * Checks the order of calls in a component's life and how scenes, copies and the object tree
 * behave when callbacks change them midway. Speaker writes each call to the shared list said and
 * can run a callback that destroys, creates or loads something. Said() empties the list as it
 * answers, so each comparison covers only what happened since the one before. The small scenes
 * registered here are what the tests load by name.
 */
#include "platform/scene/Scene.h"

#include <gmock/gmock.h>

#include "platform/scene/TestWorld.h"

using namespace platform;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> said;

std::vector<std::string> Said() { return std::exchange(said, {}); }

// Says what happens to it.
struct Speaker : Component {
    Callback<void()> onWake, onFrame, onDisable, onDestroy;
    Speaker() = default;
    // Copies only the Component part. The callbacks stay behind, since they may capture the
    // original and would act on it when the clone is called.
    Speaker(const Speaker& other) : Component(other) {}
    void Say(const char* what) { said.push_back(Owner()->Name() + " " + what); }
    void WakeUp() override {
        Say("wakes");
        if (onWake) onWake();
    }
    void OnEnable() override { Say("enabled"); }
    void OnStart() override { Say("starts"); }
    void OnFrame() override {
        if (onFrame) onFrame();
    }
    void OnDisable() override {
        Say("disabled");
        if (onDisable) onDisable();
    }
    void OnDestroy() override {
        Say("destroyed");
        if (onDestroy) onDestroy();
    }
};

// Leaves its object while it wakes, as a second copy of something does.
struct Passenger : Component {
    // Stands before a Speaker on the same object in TestInn, so the components shrink while they
    // are being woken and the Speaker must still get its turn.
    void WakeUp() override { DestroyNow(); }
};

SceneContent town{"TestTown", [] {
                      Object::Create("well")->Add<Speaker>();
                      Object::Create("inn")->Add<Speaker>();
                  }};
SceneContent road{"TestRoad", [] { Object::Create("cart"); }};
SceneContent inn{"TestInn", [] {
                     Object* inn = Object::Create("inn");
                     inn->Add<Passenger>();
                     inn->Add<Speaker>();
                     Object* door = Object::Create("door", inn);
                     // Can be set after Add because nothing wakes while a scene is being built.
                     // Outside a build, Add on an active object wakes the Speaker before it
                     // returns, too early for onWake.
                     door->Add<Speaker>()->onWake = [door] { door->DestroyNow(); };
                     Object::Create("window", inn)->Add<Speaker>();
                 }};

class SceneTest : public testing::Test {
protected:
    TestWorld world;
    // The list outlives each test, and objects that die with the previous world may still have
    // spoken.
    SceneTest() { said.clear(); }
};

}  // namespace

TEST_F(SceneTest, AComponentLivesThroughItsCallsInOrder) {
    Object* tree = Object::Create("tree");
    Ref<Speaker> speaker = tree->Add<Speaker>();
    EXPECT_THAT(Said(), ElementsAre("tree wakes", "tree enabled"));
    world.Frame();
    EXPECT_THAT(Said(), ElementsAre("tree starts"));
    tree->SetActive(false);
    tree->SetActive(true);
    world.Frame();
    EXPECT_THAT(Said(), ElementsAre("tree disabled", "tree enabled"));  // it starts only once

    tree->Destroy();
    EXPECT_TRUE(speaker);
    world.Frame();
    EXPECT_FALSE(speaker);
    EXPECT_THAT(Said(), ElementsAre("tree disabled", "tree destroyed"));
    EXPECT_THROW(speaker->Say("boo"), DeadReference);
}

TEST_F(SceneTest, AComponentThatDisablesItselfWhileWakingIsNeverEnabled) {
    Object* tree = Object::Create("tree");
    // Inactive, so that Add doesn't wake the Speaker before onWake is set. SetActive(true) then
    // wakes it.
    tree->SetActive(false);
    auto* speaker = tree->Add<Speaker>();
    speaker->onWake = [speaker] { speaker->SetEnabled(false); };
    tree->SetActive(true);
    world.Frame();
    EXPECT_THAT(Said(), ElementsAre("tree wakes"));
}

TEST_F(SceneTest, ObjectsMayVanishAndAppearInsideTheirOwnUpdate) {
    int frames = 0;
    auto* first = Object::Create("first")->Add<Speaker>();
    auto* second = Object::Create("second")->Add<Speaker>();
    first->onFrame = [&] {
        ++frames;
        second->Owner()->DestroyNow();
        first->Owner()->DestroyNow();
        // Uses a plain pointer after DestroyNow: the memory must last at least until the running
        // call returns.
        first->Say("still has its memory");
        Object::Create("third")->Add<Speaker>()->onFrame = [&] { frames += 10; };
    };
    second->onFrame = [&] { frames += 100; };
    world.Frame();
    // Only first had its turn. second was destroyed before its own, which would have added 100,
    // and third, created during the frame, waits for the next one and makes it 1 + 10 = 11.
    EXPECT_EQ(frames, 1);
    world.Frame();
    EXPECT_EQ(frames, 11);
}

TEST_F(SceneTest, WhatVanishesTakesNobodyElsesTurn) {
    EXPECT_TRUE(Scenes::Load("TestInn"));
    // The door dies while waking, before it was enabled, so it is destroyed without being
    // disabled. The window behind it still wakes.
    EXPECT_THAT(Said(), ElementsAre("inn wakes", "door wakes", "door destroyed", "window wakes", "inn enabled",
                                    "window enabled", "inn starts", "window starts"));

    Object* inn = Object::Find("inn");
    auto* first = inn->Get<Speaker>();
    inn->Add<Speaker>();
    first->onDisable = [first] { first->DestroyNow(); };
    // Drops what the added Speaker said while waking, so that only the switching off is compared.
    Said();
    inn->SetActive(false);
    EXPECT_THAT(Said(), ElementsAre("inn disabled", "inn destroyed", "inn disabled", "window disabled"));
}

TEST_F(SceneTest, ADyingObjectMayLoadTheNextScene) {
    EXPECT_TRUE(Scenes::Load("TestTown"));
    Object::Find("well")->Get<Speaker>()->onDestroy = [] { Scenes::Load("TestRoad"); };
    Object::Find("well")->DestroyNow();
    world.Frame();
    EXPECT_FALSE(Object::Find("inn"));
    EXPECT_TRUE(Object::Find("cart"));

    auto* speaker = Object::Find("cart")->Add<Speaker>();
    // The owner's destruction meets a component that is already being destroyed, and must not
    // destroy it a second time.
    speaker->onDestroy = [speaker] { speaker->Owner()->DestroyNow(); };
    speaker->DestroyNow();
    EXPECT_FALSE(Object::Find("cart"));

    EXPECT_TRUE(Scenes::Load("TestTown"));
    Object* well = Object::Find("well");
    well->Get<Speaker>()->onDestroy = [well] {
        Scenes::Load("TestRoad");
        Object::Create("bucket", well);
    };
    well->DestroyNow();
    world.Frame();
    EXPECT_EQ(Object::Find("bucket")->GetScene(), Scenes::Active());  // it came too late to die with the well

    EXPECT_TRUE(Scenes::Load("TestTown"));
    Object::Find("well")->Get<Speaker>()->onDestroy = [] { Scenes::Load("TestRoad"); };
    // Dropping the town kills the well, whose callback loads the road and drops the inn's scene
    // before it was built. The outer Load notices this, builds nothing and still answers true.
    EXPECT_TRUE(Scenes::Load("TestInn"));
    EXPECT_EQ(Scenes::Active()->Name(), "TestRoad");
    EXPECT_FALSE(Object::Find("inn"));  // which would stand at the road
}

TEST_F(SceneTest, ADestroyedComponentStartsNothingAnyMore) {
    auto* speaker = Object::Create("tree")->Add<Speaker>();
    bool ran = false;
    speaker->onFrame = [&] {
        speaker->DestroyNow();
        // The component is already destroyed here, so the timer must neither run nor stay in the
        // count.
        speaker->After(1, "later", [&] { ran = true; });
    };
    world.Play(2);
    EXPECT_FALSE(ran);
    EXPECT_EQ(Routines::Count(), 0);
}

TEST_F(SceneTest, AFailingCallEndsAlone) {
    int later = 0;
    // Created before good, so its exception comes first in both frames and would cost good its
    // turn if it ended the whole round.
    Object::Create("bad")->Add<Speaker>()->onFrame = [] { throw std::runtime_error("on purpose"); };
    Object::Create("good")->Add<Speaker>()->onFrame = [&] { ++later; };
    world.Frame();
    world.Frame();
    EXPECT_EQ(later, 2);
}

TEST_F(SceneTest, ASceneWakesWholeThenStartsWholeThenIsAnnounced) {
    Object* keeper = Object::Create("keeper");
    keeper->SurviveSceneLoads();
    Object* child = Object::Create("child", keeper);
    Object* lost = Object::Create("lost");
    Ref<Object> moved = Object::Create("moved", child);
    moved->SetParent(lost);  // out of the surviving tree
    Ref<Object> survivor = keeper;

    struct Listener : Component {};
    // Sits on the keeper, because a listener in the old scene would be gone before the new one is
    // announced.
    Scenes::OnLoaded({keeper->Add<Listener>(), [](Scene& scene) { said.push_back(scene.Name() + " loaded"); }});
    EXPECT_TRUE(Scenes::Load("TestTown"));
    EXPECT_THAT(Said(), ElementsAre("well wakes", "inn wakes", "well enabled", "inn enabled", "well starts",
                                    "inn starts", "TestTown loaded"));
    EXPECT_TRUE(survivor);
    EXPECT_FALSE(moved);
    EXPECT_TRUE(Scenes::Load("TestTown"));
    EXPECT_FALSE(Scenes::Load("Nowhere"));
    EXPECT_THAT(Said(), IsEmpty());

    EXPECT_TRUE(Scenes::Load("TestRoad", Scenes::Mode::Additive));
    EXPECT_TRUE(Object::Find("well"));
    EXPECT_EQ(Scenes::Active()->Name(), "TestTown") << "what appears meanwhile would vanish with the road";
    // Unloads the active scene, so the road, the only one left, becomes active.
    Scenes::Unload("TestTown");
    EXPECT_FALSE(Object::Find("well"));
    EXPECT_TRUE(Object::Find("cart"));
}

TEST_F(SceneTest, ACopyIsDeepAndRefersToItself) {
    struct Pointer : Component {
        Ref<Object> to;
        // Exchanges the original's light for the copied one. Without this the copy would still
        // point into the original.
        void OnCloned(const CloneMap& map) override { to = map(to); }
    };
    Object* original = Object::Create("lamp");
    Object* light = Object::Create("light", original);
    light->Add<Speaker>();
    light->SetLocalPosition({0, 3, 0});
    original->Add<Pointer>()->to = light;
    Said();
    Object* copy = original->Clone();
    EXPECT_THAT(Said(), ElementsAre("light wakes", "light enabled"));
    EXPECT_EQ(copy->Name(), "lamp(Clone)");
    Ref<Object> copiedLight = copy->Get<Pointer>()->to;
    EXPECT_NE(copiedLight, Ref<Object>(light));
    EXPECT_EQ(copiedLight->Parent(), copy);
    EXPECT_EQ(copiedLight->Position(), (Vector3{0, 3, 0}));
    EXPECT_EQ(light->Clone(original)->Parent(), original);
    // original has two children by now, the light and the light's clone. Its own clone goes below
    // it too but must not be copied into itself, so the count stays 2.
    EXPECT_EQ(original->Clone(original)->Children().size(), 2u);
}

TEST_F(SceneTest, AMovedObjectKeepsItsPlaceInTheWorldWhenAsked) {
    Object* cart = Object::Create("cart");
    cart->SetLocal({{10, 0, 0}, Quaternion::Euler({0, 90, 0}), {1, 1, 1}});
    Object* sack = Object::Create("sack");
    sack->SetPosition({11, 0, 0});
    sack->SetParent(cart);
    // The sack stands 1 along x from the cart. The cart is turned by 90 degrees about y, so its
    // own z axis points along the world's x, and the distance appears as a local z of 1.
    EXPECT_NEAR(sack->Local().position.z, 1, 1e-5);
    cart->SetPosition({20, 0, 0});
    EXPECT_NEAR(sack->Position().x, 21, 1e-4);
    sack->SetParent(nullptr, false);
    // With false the local values are kept instead of the place in the world, so the local z of 1
    // becomes the world's z.
    EXPECT_NEAR(sack->Position().z, 1, 1e-5);
    cart->SetParent(sack);
    sack->SetParent(cart);  // refused: it would stand below itself
    EXPECT_EQ(sack->Parent(), nullptr);
}

TEST_F(SceneTest, SiblingsKeepTheirOrder) {
    Object* parent = Object::Create("parent");
    for (const char* name : {"a", "b", "c"}) Object::Create(name, parent);
    parent->Children()[2]->SetFirstSibling();
    // After the line above the order is c, a, b, so index 1 is a. Moving it to the end gives c, b,
    // a.
    parent->Children()[1]->SetSiblingIndex(2);
    std::string order;
    for (Object* child : parent->Children()) order += child->Name();
    EXPECT_EQ(order, "cba");
}
