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
    static void RunFrame();                   // one, in its time
    static void SetFrameRate(int perSecond);  // at least 1
    static int FrameRate();

    // Draws only every so manieth frame, at least every first; the game goes on at its own rate.
    static void SetDrawInterval(int frames);
    static int DrawInterval();
    // Leaves out that many of the finest steps of the world's textures, at least none.
    static void SetTextureLimit(int steps);
    static int TextureLimit();

    // Draws the scene in fewer pixels, as a share of the window's width and height; what lies over it stays sharp.
    static void SetSceneScale(float share);
    static float SceneScale();

    // What was drawn last, as a picture without holes.
    static Image Picture();
};

}  // namespace platform
