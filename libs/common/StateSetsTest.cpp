/*
 * Checks through a log which callbacks a state gets and in what order. Noting writes '+' and its
 * name on entering, '-' and its name on leaving, and the bare name on an update, and the tests
 * compare the whole string, so a missing, doubled or misplaced call shows.
 */
#include "libs/common/StateSets.h"

#include <gtest/gtest.h>

#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"

template <class Base>
struct Noting : Base {
    Noting(std::string& said, char name) : said(said), name(name) {}
    void OnEnter() override { said += {'+', name}; }
    void OnLeave() override { said += {'-', name}; }
    void OnUpdate() override { said += name; }
    std::string& said;
    const char name;
};

TEST(StateSets, LeaveTheCurrentStateBeforeTheyEnterAnother) {
    // Declared before the set, so that it outlives the states, which hold a reference to it.
    std::string said;
    QVStateSet<int> set;
    set.RegisterState(1, std::make_unique<Noting<QVState>>(said, 'a'));
    set.RegisterState(2, std::make_unique<Noting<QVState>>(said, 'b'));
    EXPECT_THROW(set.RegisterState(2, std::make_unique<Noting<QVState>>(said, 'c')), std::invalid_argument);
    EXPECT_EQ(set.GetCurrentStateKey(), 1);
    set.OnUpdateState();
    EXPECT_EQ(said, "") << "it is current, but not entered";
    // Key 1 enters a, though it was current already; 2 leaves a for b; the second 2 leaves b and
    // enters it again; 3 is not registered, so b is left and nothing follows.
    for (const int key : {1, 2, 2, 3}) set.SetState(key);
    set.OnUpdateState();
    EXPECT_EQ(said, "+a-a+b-b+b-b");
    EXPECT_EQ(set.GetCurrentState<QVState>(), nullptr);
}

TEST(StateSets, StatesOnObjectsDriveThemselves) {
    platform::TestWorld world;
    std::string said;
    platform::Object& owner = *platform::Object::Create("states");
    auto& state = *owner.Add<Noting<QVMonoState>>(said, 'a');
    using States = QVMonoStateCollector<int>;
    auto& states = *owner.Add<States>(std::vector<States::QVMonoStateAwakeRegistry>{{1, &state}});
    EXPECT_EQ(states.GetState<QVMonoState>(1), nullptr) << "none is current";
    states.SetState(1);
    world.Frame();
    EXPECT_EQ(said, "+aa");
    state.DestroyNow();
    states.SetState(1);
    EXPECT_EQ(said, "+aa");
}
