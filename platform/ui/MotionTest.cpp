/*
 * Checks that WhileShown starts a pulse once while its node stays visible, halts it when hidden
 * and starts it afresh afterwards.
 */
#include "platform/ui/Motion.h"

#include <gtest/gtest.h>

#include "platform/scene/TestWorld.h"

namespace ui {

TEST(Motion, APulseBeatsOnlyWhileItIsSeen) {
    platform::TestWorld world;
    Node panel, glow{&panel, "glow"};
    int starts = 0;
    WhileShown(&glow, [&] {
        ++starts;
        glow.SetAlpha(0);
        return FadeTo(&glow, 1, 0.5).PingPong();
    });
    world.Play(0.4);
    EXPECT_GT(glow.Alpha(), 0);
    world.Play(10);
    EXPECT_EQ(starts, 1);

    // Hides the parent, so visibility has to be judged up the tree.
    panel.SetActive(false);
    world.Frame();
    float stopped = glow.Alpha();
    world.Play(0.3);
    EXPECT_EQ(glow.Alpha(), stopped);

    panel.SetActive(true);
    world.Frame();
    EXPECT_EQ(starts, 2);
    EXPECT_EQ(glow.Alpha(), 0);
}

}  // namespace ui
