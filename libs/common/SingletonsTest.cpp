/*
 * Checks how long singletons live: across scene loads for one found in a scene or made on demand,
 * and in which order DropAll ends them.
 */
#include "libs/common/Singletons.h"

#include <gtest/gtest.h>

#include <string>

#include "platform/scene/TestWorld.h"

using namespace platform;

namespace {

struct Guest : QVMonoSingleton<Guest> {};
SceneContent empty{"SingletonsTestEmpty", [] {}};

}  // namespace

TEST(QVMonoSingletonTest, FoundInASceneItGoesWithThatScene) {
    TestWorld world;
    Ref<Guest> placed = Object::Create("inn")->Add<Guest>();
    EXPECT_EQ(Guest::Instance(), placed.Get());
    EXPECT_TRUE(Scenes::Load("SingletonsTestEmpty"));
    EXPECT_FALSE(placed);
    // With none left, Instance() makes one, and that one outlasts the load.
    Ref<Guest> made = Guest::Instance();
    EXPECT_TRUE(Scenes::Load("SingletonsTestEmpty"));
    EXPECT_TRUE(made);
}

TEST(LazySingletonTest, IsInitializedOnceAndEndsInReverseOrder) {
    // Static, as the local structs can't reach the function's automatic variables; cleared in case
    // the test is repeated.
    static std::string said;
    said.clear();
    struct First : ISingleton {
        void Initialize() override { said += "first made, "; }
        ~First() override { said += "first gone"; }
    };
    struct Second {
        ~Second() { said += "second gone, "; }
    };
    LazySingleton<First>::Instance();
    Singleton<Second>::instance();
    EXPECT_EQ(LazySingleton<First>::Instance(), LazySingleton<First>::Instance());
    // Second was made last and goes first, though the two come from different templates.
    Singletons::DropAll();
    EXPECT_EQ(said, "first made, second gone, first gone");
    EXPECT_EQ(Singleton<Second>::Existing(), nullptr);
}
