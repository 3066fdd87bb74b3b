#include "platform/display/Display.h"

#include <algorithm>
#include <chrono>
#include <thread>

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
int frameRate = 60, drawInterval = 1, textureLimit = 0;

void DrawFrame() {
    if (!renderer || window->IsHidden() || Clock::Frame() % uint64_t(drawInterval) != 0) return;
    frame.Clear();
    AddCameraPasses(frame);

    Pass& top = frame.Add();
    top.clearsColor = frame.passes.size() == 1;  // no camera did
    if (ui::Screen* screen = ui::Screen::Main()) {
        Atlas::Main().Tidy();
        input->FollowCaret();
        top.list = &screen->Draw();
    }
    renderer->Draw(frame);
    renderer->Present();
}

FrameHook hook(Phase::Draw, "Display", DrawFrame);

}  // namespace

void Display::Open(const Window::Options& options) {
    Close();
    window = Window::Open(options);
    renderer = Renderer::Create(window->MakeContext(), window->Width(), window->Height());
    Renderer::SetMain(renderer.get());
    renderer->SetTextureLimit(textureLimit);
    input = std::make_unique<ScreenInput>();
    Input::Push({.kind = InputEvent::Kind::Resize, .position = {float(window->Width()), float(window->Height())}});
}

void Display::Close() {
    Renderer::SetMain(nullptr);
    input.reset();
    renderer.reset();
    window.reset();
}

void Display::RunFrame() {
    using Time = std::chrono::steady_clock;
    static Time::time_point next = Time::now();
    FrameLoop::Run();
    next += std::chrono::nanoseconds(1'000'000'000 / frameRate);
    const Time::time_point now = Time::now();
    if (next < now)
        next = now;  // late: no hurry afterwards
    else
        std::this_thread::sleep_until(next);
}

void Display::RunUntilQuit() {
    while (!FrameLoop::IsAskedToQuit()) RunFrame();
}

void Display::SetFrameRate(int perSecond) { frameRate = std::max(perSecond, 1); }
int Display::FrameRate() { return frameRate; }

void Display::SetDrawInterval(int frames) { drawInterval = std::max(frames, 1); }
int Display::DrawInterval() { return drawInterval; }

void Display::SetTextureLimit(int steps) {
    textureLimit = std::max(steps, 0);
    if (renderer) renderer->SetTextureLimit(textureLimit);
}
int Display::TextureLimit() { return textureLimit; }

Image Display::Picture() { return renderer ? renderer->Read() : Image(); }

}  // namespace platform
