/*
 * Draws the screen's draw list through an offscreen renderer, so no window is needed, and writes
 * the pixels it reads back as a PNG.
 */
#pragma once
#include <cstdlib>
#include <string>

#include "platform/render/GraphicsContext.h"
#include "platform/render/Renderer.h"
#include "platform/ui/Screen.h"

namespace ui::test {

// For the eye: VOSK_PICTURES=folder makes tests save what they show there.
inline void SavePicture(Screen& screen, const std::string& name) {
    const char* folder = std::getenv("VOSK_PICTURES");
    if (!folder) return;
    // Size is in units, so 400 units at 2 pixels per unit make 800 pixels.
    int width = int(screen.Size().x * screen.PixelsPerUnit()), height = int(screen.Size().y * screen.PixelsPerUnit());
    // Calls share one renderer. Its creation size is that of the first call, hence the Resize
    // below.
    static auto renderer = platform::Renderer::Create(platform::GraphicsContext::Offscreen(), width, height);
    renderer->Resize(width, height);
    platform::Frame frame;
    platform::Pass& pass = frame.passes.emplace_back();
    pass.clearsColor = true;
    pass.clear = platform::Color::Hex(0x3A4A34);
    pass.list = &screen.Draw();
    renderer->Draw(frame);
    renderer->Read().SavePng(std::string(folder) + "/" + name + ".png");
}

}  // namespace ui::test
