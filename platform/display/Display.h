#pragma once
#include "platform/render/Frame.h"
#include "platform/render/Image.h"
#include "platform/window/Window.h"

namespace platform {

// The window and what is seen in it: the scenes' cameras, and the user interface above them. Joined to the frame loop,
// so a program opens it once:
//
//     Display::Open({.title = "Vosk"});
//     Display::RunUntilQuit();
class Display {
public:
    static void Open(const Window::Options& options);
    static void Close();

    // Frames until the window is closed or the program asks to quit, no more of them in a second than wanted.
    static void RunUntilQuit();
    static void RunFrame();  // one, in its time

    static void Draw();  // once more, also when this frame isn't drawn (platform/display/DrawWish.h)
    // What was drawn last, as a picture without holes.
    static Image Picture();
};

}  // namespace platform
