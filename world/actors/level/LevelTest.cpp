/*
 * Exercises the agent together with stages, levels and volumes in a small world whose frames are
 * run by hand. Levels announce themselves as soon as they are made, stages only when a frame
 * starts them, so the tests call Frame() where a stage has to be current. The stages write their
 * hooks into a shared log, from which the order of a change of scene is read.
 */
#include <gmock/gmock.h>

#include "platform/nav/NavMesh.h"
#include "platform/scene/TestWorld.h"
#include "world/actors/level/QVGameAgent.h"
#include "world/actors/level/QVGameStage.h"
#include "world/actors/level/QVLevel.h"

using namespace platform;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> told;

struct Act final : QVGameStage {
    explicit Act(std::string name) : name(std::move(name)) {}
    void OnAttachedStage() override { told.push_back(name + " attached"); }
    void OnStageEnter() override { told.push_back(name + " entered"); }
    void OnStageLeave() override { told.push_back(name + " left"); }
    std::string name;
};
struct Room final : QVLevel {
    void OnUpdate() override { ++updates; }
    int updates = 0;
};
struct Lamp : Component {};

struct Levels : testing::Test {
    // The agent is a singleton and would carry its stage and level into the next test. This body
    // runs before the world member is destroyed.
    ~Levels() override { QVGameAgent::Drop(); }
    template <class T, class... A>
    static T* Make(A&&... arguments) {
        return Object::Create("made")->Add<T>(std::forward<A>(arguments)...);
    }
    TestWorld world;
    // The log is global and outlives each fixture.
    Levels() { told.clear(); }
};

// Registered under its name, so that Scenes::Load can build it in the first test.
SceneContent nextScene{"NextScene", [] { Object::Create("stage")->Add<Act>("second"); }};

}  // namespace

TEST_F(Levels, EachStageIsLeftBeforeTheNextIsEntered) {
    Make<Act>("first");
    // Made but not started: a stage attaches itself in OnStart, which needs a frame.
    EXPECT_FALSE(QVGameAgent::currentStage());
    world.Frame();
    Scenes::Load("NextScene");
    world.Frame();
    // "first left" stands there once, although both the old stage's end and the new one's start
    // can cause it: whichever comes first replaces the agent's reference.
    EXPECT_THAT(told,
                ElementsAre("first attached", "first entered", "first left", "second attached", "second entered"));
    QVGameAgent::Instance()->AttachStage(nullptr);
    EXPECT_EQ(told.back(), "second left");
    EXPECT_FALSE(QVGameAgent::currentStage());
}

TEST_F(Levels, AnotherLevelTakesOverOnlyWhereAStageAllowsIt) {
    Room* first = Make<Room>();
    Make<Room>();
    // Without a stage nobody can allow the change, so the second room is ignored.
    EXPECT_EQ(QVGameAgent::currentLevel(), first);
    world.Frame();
    EXPECT_GT(first->updates, 0);

    Make<Act>("stage");
    world.Frame();
    Room* second = Make<Room>();
    // The stage keeps the default OnOverriddenLevel, which hands over to the newcomer at once.
    EXPECT_EQ(QVGameAgent::currentLevel(), second);
    second->DestroyNow();
    // The first room still lives but isn't taken back. With no current level, the third is then
    // accepted without asking the stage.
    EXPECT_FALSE(QVGameAgent::currentLevel());
    Room* third = Make<Room>();
    EXPECT_EQ(QVGameAgent::currentLevel(), third);
}

TEST_F(Levels, LayersHaveRootsAndKnowWhatBelongsToThem) {
    Room* level = Make<Room>();
    constexpr int16_t kLamps = 7;
    level->CreateAssetLayer(kLamps, "lamps");
    Object* root = level->GetAssetLayer(kLamps);
    ASSERT_TRUE(root);
    EXPECT_EQ(root->Parent(), level->GetAssetLayer(QVLevelAssetLayerType::Type_LayerRoot));
    EXPECT_EQ(root->Parent()->Name(), "LevelLayerRoot");

    Lamp *first = Make<Lamp>(), *second = Make<Lamp>(), *third = Make<Lamp>();
    for (Lamp* each : {first, second, third}) {
        level->AddAssetToLayer(kLamps, *each);
        // Two separate steps: the first hangs the object below the layer's root, the second enters
        // the lamp in the layer's list.
        level->AddRelationAsset(kLamps, *each);
    }
    // Enters the object beside its lamp in the same list. It adds no child, and asking for Lamp
    // passes over it.
    level->AddRelationAsset(kLamps, *first->Owner());
    EXPECT_EQ(root->Children().size(), 3u);
    EXPECT_THAT(level->GetRelationAsset<Lamp>(kLamps), ElementsAre(first, second, third));
    // Detaching clears both parent and list entry, while the destroyed second lamp drops out
    // because its reference no longer holds.
    level->DetachAssetFromLayer(kLamps, *first);
    EXPECT_FALSE(first->Owner()->Parent());
    level->DestroyFromAssetLayer(kLamps, *second);
    EXPECT_THAT(level->GetRelationAsset<Lamp>(kLamps), ElementsAre(third));
    EXPECT_THAT(level->GetRelationAsset<Lamp>(8), IsEmpty());
    // Layer 8 doesn't exist, so the lamp stays where it is.
    level->DetachAssetFromLayer(8, *third);
    EXPECT_EQ(third->Owner()->Parent(), root);
}

TEST_F(Levels, ThingsAreUsedAgain) {
    Room* level = Make<Room>();
    constexpr int16_t kKind = QVLevelAssetCacheType::Type_AIActors, kLayer = 0;
    // Before a cache is created for the kind, there is nothing to take and the result is null.
    EXPECT_FALSE(level->PopFromAssetCache<Lamp>(kLayer, kKind));
    // The three functions make a new lamp, put one to rest and wake it for its next use.
    level->CreateAssetCache<Lamp>(
        kKind, [](QVReferenceKey) { return Make<Lamp>(); },
        [](const Ref<Lamp>& idle, QVReferenceKey) { idle->Owner()->SetActive(false); },
        [](const Ref<Lamp>& used, QVReferenceKey) { used->Owner()->SetActive(true); });
    level->CreateAssetLayer(kLayer, "characters");
    Lamp* lamp = level->PopFromAssetCache<Lamp>(kLayer, kKind);
    // Taking from the cache also enters the lamp in the layer's list; giving it back removes it.
    EXPECT_THAT(level->GetRelationAsset<Lamp>(kLayer), ElementsAre(lamp));
    level->PushToAssetCache(kLayer, kKind, *lamp);
    EXPECT_THAT(level->GetRelationAsset<Lamp>(kLayer), IsEmpty());
    EXPECT_FALSE(lamp->IsLive());
    // The same lamp comes back instead of a newly made one.
    EXPECT_EQ(level->PopFromAssetCache<Lamp>(kLayer, kKind), lamp);
    EXPECT_TRUE(lamp->IsLive());
}

TEST_F(Levels, HandlersHearOfAnEventByItsName) {
    Room* level = Make<Room>();
    int sum = 0;
    const auto add = [&](const std::any& number) { sum += std::any_cast<int>(number); };
    level->AddEventAction("bell", {level, add});
    level->AddEventAction("bell", {level, add});
    level->OnNotifyEventAction("bell", 3);
    level->OnNotifyEventAction("gong", 5);
    // Both handlers hear "bell", 3 + 3 = 6; "gong" has none and adds nothing.
    EXPECT_EQ(sum, 6);
    level->ClearEventActions();
    level->OnNotifyEventAction("bell", 3);
    EXPECT_EQ(sum, 6);
}

TEST(LevelVolumes, HaveEachNameOnceAndTurnIntoTheirClass) {
    using enum QVLevelVolumeType;
    QVLevelVolumeData spots(Type_SpawnSpot);
    spots.AddAttribute({Type_SpawnSpot, "den", "boars"});
    spots.AddAttribute({Type_SpawnSpot, "den", "wolves"});
    spots.AddAttribute({Type_TeleportSpot, "gate"});
    // Only the first "den" is kept: the second repeats its name, and "gate" is of another type
    // than the data.
    ASSERT_EQ(spots.GetAttributes().size(), 1u);

    QVLevelVolumeAgent agent;
    agent.SetVolumeData(spots);
    const QVLevelVolumeAttribute* den = agent.GetVolumeData(Type_SpawnSpot)->GetAttribute("den");
    EXPECT_EQ(den->volumeGroup, "boars");
    const auto made = VolumeClasses::CreateClass(den->volumeClasses, *den);
    // The attribute was given no class, yet volumeClasses names the one that fits its type.
    ASSERT_TRUE(dynamic_cast<QVLevelVolumeSpotSpawn*>(made.get()));
    EXPECT_EQ(made->attribute.volumeName, "den");
    EXPECT_FALSE(VolumeClasses::CreateClass("NoSuchVolume", *den));

    spots.RemoveAttribute("den");
    EXPECT_FALSE(spots.GetAttribute("den"));
    agent.SetVolumeData(spots);
    // Setting data of the same type again replaces it. An emptied type still has data, unlike one
    // that was never set, which gives null.
    EXPECT_TRUE(agent.GetVolumeData(Type_SpawnSpot)->GetAttributes().empty());
    EXPECT_FALSE(agent.GetVolumeData(Type_SectionArea));
}
