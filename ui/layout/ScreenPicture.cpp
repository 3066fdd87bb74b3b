/*
 * Draws a screen into a PNG, or prints a panel's layout to a file, when VOSK_PICTURES names a
 * folder; without it both functions do nothing. One renderer is kept between pictures, resized for
 * each, and made anew once there is no main renderer.
 */
#include "ui/layout/ScreenPicture.h"

#include <cstdlib>
#include <fstream>

#include "platform/render/GraphicsContext.h"
#include "platform/render/Renderer.h"
#include "platform/text/Format.h"
#include "ui/layout/LayoutFile.h"

namespace ui::test {

void SavePicture(Screen& screen, std::string_view name) {
    const char* folder = std::getenv("VOSK_PICTURES");
    if (!folder) return;
    // From units to pixels, rounded to the nearest: 1279.6 becomes 1280. The width also goes into
    // the file's name.
    const int width = int(screen.Size().x * screen.PixelsPerUnit() + 0.5f);
    const int height = int(screen.Size().y * screen.PixelsPerUnit() + 0.5f);
    static std::unique_ptr<platform::Renderer> renderer;
    if (!renderer || !platform::Renderer::Main()) {  // another test's display takes the graphics with it
        renderer.reset();
        renderer = platform::Renderer::Create(platform::GraphicsContext::Offscreen(), width, height);
    }
    if (!platform::Renderer::Main()) platform::Renderer::SetMain(renderer.get());  // who shows a picture asks it
    renderer->Resize(width, height);
    platform::Frame frame;
    platform::Pass& pass = frame.passes.emplace_back();
    pass.clearsColor = true;
    pass.clear = platform::Color::Hex(0x3A4A34);
    // The pass keeps only a pointer, so the draw list must live until Draw has returned.
    pass.list = &screen.Draw();
    renderer->Draw(frame);
    renderer->Read().SavePng(platform::Format("{0}/{1}-{2}.png", folder, name, width));
}

void SaveLayout(const View& panel, std::string_view name) {
    if (const char* folder = std::getenv("VOSK_PICTURES"))
        std::ofstream(platform::Format("{0}/{1}.layout", folder, name)) << PrintLayout(panel);
}

}  // namespace ui::test
