/*
 * Owns the window, its renderer and its input, and draws a frame from the current DrawWish. The
 * hook lets the frame loop call DrawFrame, which skips frames by the interval; Draw then collects
 * the camera passes, diverts them to a smaller picture if wanted, and puts the user interface on
 * top. RunFrame runs the loop once and sleeps until the next frame is due.
 */
#include "platform/display/Display.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <thread>

#include "platform/display/DrawWish.h"
#include "platform/display/ScreenInput.h"
#include "platform/draw/Atlas.h"
#include "platform/render/Renderer.h"
#include "platform/render/Views.h"
#include "platform/scene/FrameLoop.h"
#include "platform/time/Clock.h"
#include "platform/ui/Screen.h"
#include "platform/window/Input.h"

namespace platform {

namespace {

std::unique_ptr<Window> window;
std::unique_ptr<Renderer> renderer;
std::unique_ptr<ScreenInput> input;
Frame frame;
int textureLimit = 0;
bool isPaced = true;

// The cameras of the window draw into a smaller picture, which then is spread over it.
class SmallScene {
public:
    // Answers whether there is one.
    bool Draw(Frame& passes, float sceneScale) {
        const Vector2 size = renderer->SizeOf(0),
                      wanted{std::round(size.x * sceneScale), std::round(size.y * sceneScale)};
        // A resized window or a new scale makes the old picture unfit. At scale 1 the wanted size
        // is the window's own, so a smaller picture is freed here before the answer is false.
        if (target && !(renderer->SizeOf(target) == wanted)) Drop();
        const bool isSeen = std::ranges::any_of(passes.passes, [](const Pass& pass) { return !pass.target; });
        if (sceneScale >= 1 || !isSeen) return false;
        // A window of 1280 x 720 at scale 0.5 gets a picture of 640 x 360, kept for later frames.
        if (!target) target = renderer->AddTarget(int(wanted.x), int(wanted.y));
        for (Pass& pass : passes.passes)
            if (!pass.target) pass.target = target;
        renderer->SpreadOverWindow(target);
        return true;
    }
    void Drop() {
        if (target && renderer) renderer->RemoveTexture(target);
        target = 0;
    }

private:
    // 0 means none here, while in a pass it means the window.
    TextureId target = 0;
} smallScene;

void Draw(const Drawing& how) {
    // The renderer and the window are told of a change alone; the exchange stores the new value as
    // it compares.
    if (std::exchange(textureLimit, how.textureLimit) != how.textureLimit) renderer->SetTextureLimit(textureLimit);
    if (const bool paced = how.perSecond > 0; std::exchange(isPaced, paced) != paced) window->WaitForScreen(paced);
    SceneDetail::current = how.detail;
    frame.Clear();
    AddCameraPasses(frame);
    // Must come before the top pass is added, or the user interface would be diverted into the
    // small picture too.
    const bool hasCamera = !frame.passes.empty(), isSpread = smallScene.Draw(frame, how.sceneScale);

    Pass& top = frame.Add();
    // Clears when there are no camera passes or the window's were diverted; otherwise clearing
    // would wipe what the cameras drew there.
    top.clearsColor = !hasCamera || isSpread;
    if (ui::Screen* screen = ui::Screen::Main()) {
        Atlas::Main().Tidy();
        input->FollowCaret();
        top.list = &screen->Draw();
    }
    renderer->Draw(frame);
    renderer->Present();
}

void DrawFrame() {
    if (!renderer || window->IsHidden()) return;
    const Drawing how = DrawWish::Now();
    // An interval of 5 draws frames 0, 5, 10. DrawWish::Now keeps it at 1 or more, so the division
    // holds.
    if (Clock::Frame() % uint64_t(how.interval) == 0) Draw(how);
}

FrameHook hook(Phase::Draw, "Display", DrawFrame);

}  // namespace

void Display::Open(const Window::Options& options) {
    Close();
    window = Window::Open(options);
    renderer = Renderer::Create(window->MakeContext(), window->Width(), window->Height());
    Renderer::SetMain(renderer.get());
    // Draw passes on just changes, so a new renderer must be given the limit that is already
    // stored.
    renderer->SetTextureLimit(textureLimit);
    // Takes the new window as waiting for the screen; the next Draw tells it otherwise if the rate
    // is 0.
    isPaced = true;
    input = std::make_unique<ScreenInput>();
    Input::Push({.kind = InputEvent::Kind::Resize, .position = {float(window->Width()), float(window->Height())}});
}

// The order matters: the small picture is removed while the renderer lives, and the renderer goes
// before the window that made its context. With nothing open it does no harm, so Open can begin
// with it.
void Display::Close() {
    Renderer::SetMain(nullptr);
    smallScene.Drop();
    input.reset();
    renderer.reset();
    window.reset();
}

void Display::RunFrame() {
    using Time = std::chrono::steady_clock;
    // Kept between calls. Advancing it by a fixed step, 16,666,666 ns at 60 a second, instead of
    // from the present keeps small oversleeps from adding up.
    static Time::time_point next = Time::now();
    FrameLoop::Run();
    // Asked after the frame has run, so a wish made during it already counts.
    const int perSecond = DrawWish::Now().perSecond;
    if (perSecond > 0) next += std::chrono::nanoseconds(1'000'000'000 / perSecond);
    const Time::time_point now = Time::now();
    // At rate 0 the due time isn't advanced, so there is nothing to wait for.
    if (next < now)
        next = now;  // late: no hurry afterwards
    else
        std::this_thread::sleep_until(next);
}

void Display::RunUntilQuit() {
    while (!FrameLoop::IsAskedToQuit()) RunFrame();
}

void Display::Draw() {
    // Passes over the interval and the hidden window that DrawFrame heeds. The qualified name is
    // needed because the member Draw hides the free function.
    if (renderer) platform::Draw(DrawWish::Now());
}
Image Display::Picture() { return renderer ? renderer->Read() : Image(); }

}  // namespace platform
