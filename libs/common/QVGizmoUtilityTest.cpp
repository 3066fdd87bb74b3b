/*
 * Renders gizmos offscreen and reads the picture back, to see that they are lit while a component
 * asks for them in OnFrame and gone once it stops.
 */
#include "libs/common/QVGizmoUtility.h"

#include <gtest/gtest.h>

#include "platform/display/Display.h"
#include "platform/render/Views.h"
#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"

using platform::Color, platform::Vector3;

// The parameter isn't read; it only makes the test run more than once.
struct Gizmos : testing::TestWithParam<int> {};

TEST_P(Gizmos, ShowForTheFrameInWhichTheyAreAskedFor) {
    platform::TestWorld world;
    platform::Display::Open({.width = 320, .height = 240, .offscreen = true});
    auto* camera = platform::Object::Create("camera")->Add<platform::CameraView>();
    camera->surroundings = std::make_shared<platform::Surroundings>();
    // Without the sky, what is bright green in the picture comes from the gizmos.
    camera->surroundings->showsSky = false;
    // Looks at the 3 by 3 pixels around the point, since a thin line may fall beside the rounded
    // one. Screen y runs upwards and picture rows downwards, hence 239 minus y for a height of
    // 240.
    const auto isLit = [&](Vector3 point) {
        const platform::Image picture = platform::Display::Picture();
        const Vector3 at = camera->ToScreen(point);
        for (int y = -1; y <= 1; ++y)
            for (int x = -1; x <= 1; ++x)
                if (picture.At(int(at.x) + x, 239 - int(at.y) + y)[1] > 200) return true;
        return false;
    };
    constexpr Color kGreen{0, 255, 0};
    const Vector3 near{0.5f, 0.3f, 2}, far{-20, 10, 90}, body{-1, 0, 5}, ring{1.2f, -1, 6};
    struct Asker : platform::Component {
        std::function<void()> ask;
        void OnFrame() override { ask(); }
    };
    auto* asker = platform::Object::Create("asker")->Add<Asker>();
    asker->ask = [&] {
        QVGizmoUtility::OnDrawLine(kGreen, near, far);
        QVGizmoUtility::OnDrawCube(kGreen, body, {0.5f, 0.5f, 0.5f});
        QVGizmoUtility::OnDrawWireSphere(kGreen, ring, 0.5f);
        QVGizmoUtility::OnDrawFrustom(kGreen, {0, 0, 3}, 30, 1, 3, 1.5f);
    };
    world.Frame();
    world.Frame();
    for (const Vector3 point :
         {near + Vector3{-0.01f, 0, 0}, far, platform::Lerp(near, far, 0.5f), body, ring + Vector3{0.5f, 0, 0}})
        EXPECT_TRUE(isLit(point)) << point.x;
    EXPECT_FALSE(isLit(ring)) << "it is empty";
    // An inactive object gets no OnFrame, so nothing is asked for in the next frame.
    asker->Owner()->SetActive(false);
    world.Frame();
    EXPECT_FALSE(isLit(body));
    platform::Display::Close();
}
// The second run opens a display anew and draws the cube whose static mesh dates from the first.
INSTANTIATE_TEST_SUITE_P(AlsoOnASecondDisplay, Gizmos, testing::Values(1, 2));
