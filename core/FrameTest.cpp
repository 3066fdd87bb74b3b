/*
 * Checks that frames with fifty components, their events and their coroutines stop allocating
 * after a warm-up. Each Mover raises one event a frame, which the Movers hear, while its routine
 * goes round five kinds of wait. The count comes from a hook of the address sanitizer; in other
 * builds a stub stands in and the count stays 0.
 */
#include <gtest/gtest.h>

#include "core/EventListner.h"
#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"

using namespace platform;

#if __has_feature(address_sanitizer)
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*)(const volatile void*, size_t),
                                                         void (*)(const volatile void*));
#else
static int __sanitizer_install_malloc_and_free_hooks(void (*)(const volatile void*, size_t),
                                                     void (*)(const volatile void*)) {
    return 0;
}
#endif

namespace {

int allocations = 0;
const Event<int> moved{"FrameTestMoved"};

struct Mover : Component {
    int heard = 0;
    void OnStart() override {
        EventListner::RegisterListner(moved, {this, [this](int by) { heard += by; }});
        Run(Wait());
    }
    void OnFrame() override { EventListner::TriggerEvent(moved, 1); }
    void OnLate() override {}
    Routine Wait() {
        for (;;) {
            co_await NextFrame();
            co_await Seconds(0.05);
            co_await FixedStep();
            co_await EndOfFrame();
            // `last` is taken when this wait begins, so the wait ends with the next event heard
            // after that.
            co_await Until([this, last = heard] { return heard > last; });
        }
    }
};

}  // namespace

// What runs each frame takes no memory once it has found its size.
TEST(Frame, AllocatesNothingOnceItRuns) {
    TestWorld world;
    std::vector<Mover*> movers;
    for (int i = 0; i < 50; ++i) movers.push_back(Object::Create("mover")->Add<Mover>());
    world.Play(10);
    // Static, so that a repeated run of the test doesn't install the hook twice. It follows the
    // first Play, which keeps the warm-up out of the count.
    static const bool counts =
        __sanitizer_install_malloc_and_free_hooks([](const volatile void*, size_t) { ++allocations; }, nullptr) > 0;
    const int before = allocations, heard = movers[0]->heard;
    world.Play(10);
    EXPECT_EQ(allocations, before);
    // Shows that events really ran in between; a world that stood still would allocate nothing
    // either.
    EXPECT_GT(movers[0]->heard, heard);
    movers.push_back(Object::Create("late")->Add<Mover>());
    if (counts) EXPECT_GT(allocations, before);  // else it wouldn't count at all
}
