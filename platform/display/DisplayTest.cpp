/*
 * Runs the display from input to picture on an offscreen window, and checks apart from it how
 * cameras turn objects into passes. Input is queued first and takes effect in the next
 * world.Frame(), so the expectations follow a frame.
 */
#include <gtest/gtest.h>

#include "platform/display/Display.h"
#include "platform/render/Views.h"
#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"
#include "platform/ui/Button.h"
#include "platform/ui/Screen.h"
#include "platform/window/Input.h"

namespace platform {
namespace {

using Kind = InputEvent::Kind;

TEST(Display, WhatThePlayerDoesReachesTheWidgetsAtAnySize) {
    TestWorld world;
    Input::Reset();
    ui::Screen screen;
    // Main answers the former screen, which the end of the test puts back.
    ui::Screen* before = ui::Screen::Main(&screen);
    ui::Button button{&screen, "button"};
    ui::InputField field{&screen, "field"};
    button.Place({0, 0, 100, 40});
    field.Place({0, 100, 300, 40});
    int clicks = 0;
    button.OnClick([&] { ++clicks; });

    Display::Open({.width = 2560, .height = 1440, .offscreen = true});
    world.Frame();
    EXPECT_EQ(screen.PixelsPerUnit(), 2);
    // Positions are in pixels, counted from the bottom. At 2 pixels a unit, 60 across and 40 below
    // the top is the point (30, 20), inside the button.
    for (Kind kind : {Kind::PointerDown, Kind::PointerUp}) Input::Push({.kind = kind, .position = {60, 1440 - 40}});
    world.Frame();
    EXPECT_EQ(clicks, 1);

    // 240 pixels below the top is 120 units, inside the field at 100 to 140; this click makes the
    // text below go there.
    for (Kind kind : {Kind::PointerDown, Kind::PointerUp}) Input::Push({.kind = kind, .position = {60, 1440 - 240}});
    Input::Push({.kind = Kind::Text, .text = "용사 a"});
    // Takes away the "a" and leaves the space, so the copy must keep a trailing blank as well as
    // the Korean letters.
    Input::Push({.kind = Kind::KeyDown, .key = Key::Backspace});
    Input::Push({.kind = Kind::KeyDown, .key = Key::A, .control = true});
    Input::Push({.kind = Kind::KeyDown, .key = Key::C, .control = true});
    world.Frame();
    EXPECT_EQ(field.Value(), "용사 ");
    EXPECT_EQ(Window::Main()->Clipboard(), "용사 ");

    Window::Main()->SetSize(640, 360, false);
    // The picture has the new size only after another frame.
    world.Frame();
    Image picture = Display::Picture();
    EXPECT_EQ(picture.width, 640);
    Display::Close();
    ui::Screen::Main(before);
}

TEST(Views, CamerasSeeTheirLayersInTheirOrder) {
    TestWorld world;
    auto add = [](const char* name, int layer) {
        Object* object = Object::Create(name);
        object->SetLayer(layer);
        // The layer serves as position and as number of joints too, so a draw shows which object
        // it came from.
        object->SetPosition({float(layer), 0, 0});
        object->Add<MeshView>(MeshId(1))->joints.resize(size_t(layer));
        return object;
    };
    add("hero", 2);
    // Inactive, so it must be missing from the first pass although its layer is seen.
    add("tree", 0)->SetActive(false);
    add("rock", 0);
    add("model in a panel", 5);
    // Created first but with the higher order, so its pass must come second. It sees layer 5
    // alone, the other camera all but that.
    Object::Create("models")->Add<CameraView>(1, 1u << 5);
    Object::Create("world")->Add<CameraView>(0, ~(1u << 5));

    Frame frame;
    // The second round shows that a cleared frame keeps nothing of the first.
    for (int round = 0; round < 2; ++round) {
        frame.Clear();
        AddCameraPasses(frame);
        ASSERT_EQ(frame.passes.size(), 2u);
        ASSERT_EQ(frame.passes[0].draws.size(), 2u);
        EXPECT_EQ(frame.passes[0].draws[0].placement.position.x, 2);
        // The rock's joints begin after the hero's two; the second pass counts its own from the
        // start.
        EXPECT_EQ(frame.passes[0].draws[1].firstJoint, 2u);
        ASSERT_EQ(frame.passes[1].draws.size(), 1u);
        EXPECT_EQ(frame.passes[1].draws[0].jointCount, 5u);
        EXPECT_EQ(frame.passes[1].joints.size(), 5u);
    }
}

}  // namespace
}  // namespace platform
