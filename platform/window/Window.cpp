/*
 * Gives the program a real window if one is wanted and can be opened, and otherwise one that
 * merely remembers its size, mode and clipboard and draws off-screen. Both kinds register through
 * Window's constructor, so Main finds the newest one, whichever it is.
 */
#include "platform/window/Window.h"

#include <cstdlib>

#include "platform/window/Input.h"

namespace platform {

std::unique_ptr<Window> OpenSdlWindow(const Window::Options& options);

namespace {

class NoWindow final : public Window {
public:
    explicit NoWindow(const Options& options) : width(options.width), height(options.height) {}

    std::unique_ptr<GraphicsContext> MakeContext() override { return GraphicsContext::Offscreen(); }
    bool IsOffscreen() const override { return true; }
    int Width() const override { return width; }
    int Height() const override { return height; }
    std::pair<int, int> Size() const override { return {width, height}; }
    bool IsFullScreen() const override { return fullScreen; }
    void SetSize(int toWidth, int toHeight, bool toFullScreen) override {
        width = toWidth, height = toHeight, fullScreen = toFullScreen;
        // Sent even if the size is the same as before, so listeners must bear a Resize that
        // changes nothing.
        Input::Push({.kind = InputEvent::Kind::Resize, .position = {float(width), float(height)}});
    }
    void Poll() override {}
    std::string Clipboard() const override { return clipboard; }
    void SetClipboard(std::string_view text) override { clipboard = text; }
    void StartText(const Rect&) override {}
    void StopText() override {}

private:
    int width, height;
    bool fullScreen = false;
    std::string clipboard;
};

}  // namespace

Window::Window() { main = this; }
Window::~Window() {
    // A newer window may have taken the place meanwhile, and it must stay there when an older one
    // goes.
    if (main == this) main = nullptr;
}

std::unique_ptr<Window> Window::Open(const Options& options) {
    if (!options.offscreen)
        if (auto window = OpenSdlWindow(options)) return window;
    return std::make_unique<NoWindow>(options);
}

}  // namespace platform
