#pragma once
#include <memory>
#include <string>
#include <utility>

#include "platform/math/Rect.h"
#include "platform/render/GraphicsContext.h"

namespace platform {

// The program's window. With no display there is none: the program then runs all the same and draws off-screen.
class Window {
public:
    struct Options {
        const char* title = "";
        int width = 1280, height = 720;
        bool fullScreen = false;
        bool offscreen = false;  // also where there is a display
    };
    static std::unique_ptr<Window> Open(const Options& options);
    virtual ~Window();
    // The one that is open, if any. Input asks it each frame.
    static Window* Main() { return main; }

    virtual std::unique_ptr<GraphicsContext> MakeContext() = 0;
    virtual bool IsOffscreen() const = 0;
    virtual bool IsHidden() const { return false; }  // nobody sees what is drawn

    virtual int Width() const = 0;  // in pixels
    virtual int Height() const = 0;
    virtual std::pair<int, int> Size() const = 0;  // as SetSize takes it
    virtual bool IsFullScreen() const = 0;
    virtual void SetSize(int width, int height, bool fullScreen) = 0;
    virtual void WaitForScreen(bool on) {}  // otherwise pictures come faster than it shows them
    virtual void Shake() {}                 // draws the player's eye, as a phone does by vibrating

    virtual void Poll() = 0;  // hands what happened to Input

    virtual std::string Clipboard() const = 0;
    virtual void SetClipboard(std::string_view text) = 0;
    // While a field is being written in; the input method shows its choices beside the caret (pixels, y down).
    virtual void StartText(const Rect& caret) = 0;
    virtual void StopText() = 0;

protected:
    Window();

private:
    static inline Window* main = nullptr;
};

}  // namespace platform
