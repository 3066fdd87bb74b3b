/*
 * Opens the SDL window with its OpenGL context and translates SDL's events into InputEvents.
 * OpenSdlWindow sets up the library and returns null if nothing can be seen, so that the caller
 * can draw off-screen. Once a frame Input calls Poll, which sends each waiting event through
 * Translate. Keys and text go by way of TypingOrder, which puts composed text before the key that
 * ended it; the others go straight to Input::Push. SDL measures in window units from the top left,
 * Input in pixels from the lower left, and ToPixels converts between them.
 */
#include <SDL.h>

#include <algorithm>
#include <vector>

#include "platform/base/Log.h"
#include "platform/window/Input.h"
#include "platform/window/SdlKeys.h"
#include "platform/window/TypingOrder.h"
#include "platform/window/Window.h"

namespace platform {

namespace {

using Kind = InputEvent::Kind;

// Owns the context but not the window, so it has to be gone before the SdlWindow that made it.
class SdlContext final : public GraphicsContext {
public:
    SdlContext(SDL_Window* window, SDL_GLContext context, bool gles) : window(window), context(context), gles(gles) {}
    ~SdlContext() override { SDL_GL_DeleteContext(context); }
    bool IsGles() const override { return gles; }
    bool HasScreen() const override { return true; }
    void Present() override { SDL_GL_SwapWindow(window); }

private:
    SDL_Window* window;
    SDL_GLContext context;
    bool gles;
};

class SdlWindow final : public Window {
public:
    explicit SdlWindow(SDL_Window* window) : window(window) {}
    ~SdlWindow() override {
        SDL_DestroyWindow(window);
        // Shuts down the whole library, not just this window, so two of these can't live side by
        // side.
        SDL_Quit();
    }

    // Older and smaller cards only have the second.
    std::unique_ptr<GraphicsContext> MakeContext() override {
        // Tries core 3.3 first, then ES 3.0. The major version 3 is already set in OpenSdlWindow.
        for (bool gles : {false, true}) {
            SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK,
                                gles ? SDL_GL_CONTEXT_PROFILE_ES : SDL_GL_CONTEXT_PROFILE_CORE);
            SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, gles ? 0 : 3);
            if (SDL_GLContext context = SDL_GL_CreateContext(window)) {
                // Possible from here on: the swap interval belongs to the current context, and
                // creating one makes it current.
                WaitForScreen(true);
                return std::make_unique<SdlContext>(window, context, gles);
            }
        }
        Log::Error("Window", "no OpenGL: {}", SDL_GetError());
        return nullptr;
    }
    bool IsOffscreen() const override { return false; }
    bool IsHidden() const override { return SDL_GetWindowFlags(window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN); }

    int Width() const override { return Pixels().first; }
    int Height() const override { return Pixels().second; }
    // In window units, unlike Width and Height, which count pixels. On a fine screen 1280 here may
    // be 2560 there.
    std::pair<int, int> Size() const override {
        int width = 0, height = 0;
        SDL_GetWindowSize(window, &width, &height);
        return {width, height};
    }
    bool IsFullScreen() const override { return SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN_DESKTOP; }
    // The size is in window units and is left unused for full screen, which takes the desktop's.
    void SetSize(int width, int height, bool fullScreen) override {
        SDL_SetWindowFullscreen(window, fullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
        if (!fullScreen) SDL_SetWindowSize(window, width, height);
    }
    void WaitForScreen(bool on) override {
        // -1 asks for a wait that lets a late picture through at once. Not every driver has it;
        // SDL then returns non-zero, and the plain wait takes its place.
        if (SDL_GL_SetSwapInterval(on ? -1 : 0)) SDL_GL_SetSwapInterval(1);
    }
    void Shake() override { SDL_FlashWindow(window, SDL_FLASH_BRIEFLY); }

    std::string Clipboard() const override {
        // SDL's text has to be given back with SDL_free, so a copy is returned; null becomes an
        // empty string.
        char* text = SDL_GetClipboardText();
        std::string copy = text ? text : "";
        SDL_free(text);
        return copy;
    }
    // The view may lack the closing zero that SDL needs.
    void SetClipboard(std::string_view text) override { SDL_SetClipboardText(std::string(text).c_str()); }
    void StartText(const Rect& caret) override {
        const float points = PointsPerPixel();
        SDL_Rect at{int(caret.x * points), int(caret.y * points), int(caret.width * points),
                    int(caret.height * points)};
        // Set at each call, so that the input method's window can follow the caret, while text
        // input itself is started just once.
        SDL_SetTextInputRect(&at);
        if (!SDL_IsTextInputActive()) SDL_StartTextInput();
    }
    void StopText() override {
        if (SDL_IsTextInputActive()) SDL_StopTextInput();
        // What was being composed belonged to the field that is left, and must not turn up in the
        // next one.
        typing.Abandon();
    }

    void Poll() override {
        SDL_Event event;
        while (SDL_PollEvent(&event)) Translate(event);
        // Marks the end of what came together. TypingOrder needs it to let go of a key that it
        // held back for a text that never came.
        typing.EndPoll();
    }

private:
    std::pair<int, int> Pixels() const {
        int width = 0, height = 0;
        SDL_GL_GetDrawableSize(window, &width, &height);
        return {width, height};
    }
    // On screens with a fine grain the window is measured in larger steps than pixels.
    float PointsPerPixel() const {
        // A width of 1280 units over 2560 pixels gives 0.5. A window without width gives 1, as
        // ToPixels divides by the result.
        const int width = Size().first;
        return width > 0 && Width() > 0 ? float(width) / float(Width()) : 1;
    }
    Vector2 ToPixels(float x, float y) const {
        // At 0.5 points and a height of 1440 pixels, (100, 100) becomes (200, 1240).
        const float points = PointsPerPixel();
        return {x / points, float(Height()) - y / points};
    }

    void PushKey(const SDL_KeyboardEvent& key) {
        const int held = key.keysym.mod;
        // Ctrl and the GUI key both count as control, so shortcuts work with either.
        typing.Add({.kind = key.type == SDL_KEYDOWN ? Kind::KeyDown : Kind::KeyUp,
                    .key = KeyOf(key.keysym.sym, key.keysym.scancode),
                    .repeated = key.repeat != 0,
                    .shift = (held & KMOD_SHIFT) != 0,
                    .control = (held & (KMOD_CTRL | KMOD_GUI)) != 0,
                    .alt = (held & KMOD_ALT) != 0});
    }

    void PushButton(const SDL_MouseButtonEvent& button) {
        // SDL counts left 1, middle 2, right 3; InputEvent wants 0, 2, 1. Further buttons move
        // down by one, so 4 becomes 3.
        const int number = button.button == SDL_BUTTON_RIGHT    ? 1
                           : button.button == SDL_BUTTON_MIDDLE ? 2
                           : button.button == SDL_BUTTON_LEFT   ? 0
                                                                : button.button - 1;
        // The pointer stays ours while it drags beyond the edge.
        SDL_CaptureMouse(SDL_bool(button.type == SDL_MOUSEBUTTONDOWN));
        Input::Push({.kind = button.type == SDL_MOUSEBUTTONDOWN ? Kind::PointerDown : Kind::PointerUp,
                     .button = number,
                     .position = ToPixels(float(button.x), float(button.y))});
    }

    // SDL's finger ids are arbitrary, so the index in `fingers` serves as the pointer's number.
    // Slots are freed but not erased, which keeps the numbers of the other fingers: when finger 0
    // lifts, finger 1 stays 1, and the next to touch becomes 0.
    void PushFinger(const SDL_TouchFingerEvent& finger) {
        auto at = std::find(fingers.begin(), fingers.end(), finger.fingerId);
        if (at == fingers.end()) {  // the lowest free number
            at = std::find(fingers.begin(), fingers.end(), kNoFinger);
            // No slot is free: one is added at the end, and `at` must follow the insertion.
            if (at == fingers.end()) at = fingers.insert(at, kNoFinger);
            *at = finger.fingerId;
        }
        const int pointer = int(at - fingers.begin());
        // SDL gives shares of the window from its top left: y 0.25 in a height of 1000 is 750 from
        // below.
        const Vector2 position{finger.x * float(Width()), (1 - finger.y) * float(Height())};
        const Kind kind = finger.type == SDL_FINGERDOWN ? Kind::PointerDown
                          : finger.type == SDL_FINGERUP ? Kind::PointerUp
                                                        : Kind::PointerMove;
        Input::Push({.kind = kind, .pointer = pointer, .position = position});
        if (kind != Kind::PointerUp) return;
        // After the PointerUp, so that Input takes the button's release before it drops the
        // pointer.
        Input::Push({.kind = Kind::PointerLeave, .pointer = pointer, .position = position});
        *at = kNoFinger;
    }

    void Translate(const SDL_Event& event) {
        switch (event.type) {
            case SDL_KEYDOWN:
            case SDL_KEYUP:
                PushKey(event.key);
                break;
            case SDL_TEXTINPUT:
                typing.Add({.kind = Kind::Text, .text = event.text.text});
                break;
            case SDL_TEXTEDITING:
                typing.Add({.kind = Kind::Compose, .text = event.edit.text});
                break;
            case SDL_TEXTEDITING_EXT:
                typing.Add({.kind = Kind::Compose, .text = event.editExt.text ? event.editExt.text : ""});
                // For this kind of event SDL leaves the text to whoever receives it. The line
                // before has already copied it.
                SDL_free(event.editExt.text);
                break;
            case SDL_MOUSEMOTION:
                Input::Push(
                    {.kind = Kind::PointerMove, .position = ToPixels(float(event.motion.x), float(event.motion.y))});
                break;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP:
                PushButton(event.button);
                break;
            case SDL_MOUSEWHEEL:
                Input::Push({.kind = Kind::Wheel,
                             .position = ToPixels(float(event.wheel.mouseX), float(event.wheel.mouseY)),
                             .wheel = {event.wheel.preciseX, event.wheel.preciseY}});
                break;
            case SDL_FINGERDOWN:
            case SDL_FINGERMOTION:
            case SDL_FINGERUP:
                PushFinger(event.tfinger);
                break;
            case SDL_QUIT:
                Input::Push({.kind = Kind::Quit});
                break;
            // Told on systems that put apps in the background. Minimizing a window leads to the
            // same Pause, and Input drops a repeated one.
            case SDL_APP_WILLENTERBACKGROUND:
                Input::Push({.kind = Kind::Pause, .on = true});
                break;
            case SDL_APP_DIDENTERFOREGROUND:
                Input::Push({.kind = Kind::Pause, .on = false});
                break;
            case SDL_WINDOWEVENT:
                TranslateWindow(event.window);
                break;
            default:
                break;
        }
    }

    void TranslateWindow(const SDL_WindowEvent& event) {
        switch (event.event) {
            // Comes for changes by the player and by the program alike. The size is asked for
            // again because the event has it in window units, not pixels.
            case SDL_WINDOWEVENT_SIZE_CHANGED:
                Input::Push({.kind = Kind::Resize, .position = {float(Width()), float(Height())}});
                break;
            case SDL_WINDOWEVENT_FOCUS_GAINED:
                Input::Push({.kind = Kind::Focus, .on = true});
                break;
            case SDL_WINDOWEVENT_FOCUS_LOST:
                // Before the focus event, so that a syllable still being composed can be kept
                // ahead of the loss.
                typing.Keep();
                Input::Push({.kind = Kind::Focus, .on = false});
                break;
            case SDL_WINDOWEVENT_MINIMIZED:
            case SDL_WINDOWEVENT_RESTORED:
                Input::Push({.kind = Kind::Pause, .on = event.event == SDL_WINDOWEVENT_MINIMIZED});
                break;
            case SDL_WINDOWEVENT_LEAVE:
                // No number given, so this is pointer 0, the mouse. Its next motion enters it
                // anew, without a jump in its delta.
                Input::Push({.kind = Kind::PointerLeave});
                break;
            default:
                break;
        }
    }

    // Marks a slot in `fingers` as free.
    static constexpr SDL_FingerID kNoFinger = -1;
    SDL_Window* window;
    TypingOrder typing;
    std::vector<SDL_FingerID> fingers;
};

}  // namespace

// None where there is no display.
std::unique_ptr<Window> OpenSdlWindow(const Window::Options& options) {
    // Otherwise a finger would come twice, as itself and as a mouse.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    // The click that brings the window to the front counts as a click too.
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    // Long compositions then come whole, as SDL_TEXTEDITING_EXT, instead of in pieces.
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "0");
    // SDL would otherwise catch the interrupt and termination signals and turn them into SDL_QUIT.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    // Non-zero means failure.
    if (SDL_Init(SDL_INIT_VIDEO)) {
        Log::Info("Window", "no display ({}): drawing off-screen", SDL_GetError());
        return nullptr;
    }
    // Where there is none, the library may offer a display that nobody sees.
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    if (driver == "offscreen" || driver == "dummy") {
        Log::Info("Window", "no display: drawing off-screen");
        SDL_Quit();
        return nullptr;
    }
    // SDL wants the attributes before the window is made. MakeContext adds the profile and the
    // minor version.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_DOUBLEBUFFER, 1);
    SDL_Window* window =
        SDL_CreateWindow(options.title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, options.width, options.height,
                         SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI |
                             (options.fullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0));
    if (!window) {
        Log::Warning("Window", "no window ({}): drawing off-screen", SDL_GetError());
        // No SdlWindow exists yet to do this in its destructor.
        SDL_Quit();
        return nullptr;
    }
    SDL_SetWindowMinimumSize(window, 640, 360);
    // SDL may begin with text input on; it waits for StartText, so that keys don't write where
    // there is no field.
    SDL_StopTextInput();
    return std::make_unique<SdlWindow>(window);
}

}  // namespace platform
