/*
 * Carries input events to the user interface, and the place of the caret back to the window. The
 * constructor registers Hand as listener; Hand turns an event's position from pixels into the
 * screen's units and passes the event to the screen or to the focused field. FollowCaret goes the
 * other way: it compares the focused field and its caret with what it last reported, and starts or
 * stops the window's text input when they differ. The two Bind objects connect the clipboard of
 * the user interface with that of the main window.
 */
#include "platform/display/ScreenInput.h"

#include <optional>

#include "platform/render/Renderer.h"
#include "platform/ui/Screen.h"
#include "platform/window/Input.h"
#include "platform/window/Window.h"

namespace platform {

namespace {

// Control with A, C, X or V is looked up first. Any other key falls through to the second switch
// with or without control, so control with the left arrow still gives Left, and Hand passes the
// control flag on to Press.
std::optional<ui::EditKey> EditKeyOf(const InputEvent& event) {
    using ui::EditKey;
    if (event.control) {
        switch (event.key) {
            case Key::A:
                return EditKey::SelectAll;
            case Key::C:
                return EditKey::Copy;
            case Key::X:
                return EditKey::Cut;
            case Key::V:
                return EditKey::Paste;
            default:
                break;
        }
    }
    switch (event.key) {
        case Key::LeftArrow:
            return EditKey::Left;
        case Key::RightArrow:
            return EditKey::Right;
        case Key::UpArrow:
            return EditKey::Up;
        case Key::DownArrow:
            return EditKey::Down;
        case Key::Home:
            return EditKey::Home;
        case Key::End:
            return EditKey::End;
        case Key::Backspace:
            return EditKey::Backspace;
        case Key::Delete:
            return EditKey::Delete;
        case Key::Return:
        case Key::KeypadEnter:
            return EditKey::Enter;
        case Key::Escape:
            return EditKey::Escape;
        default:
            return std::nullopt;
    }
}

// The window is looked up at each call and not kept, so a read without a main window gives an
// empty text.
Bind readClipboard{ui::ReadClipboard, [] { return Window::Main() ? Window::Main()->Clipboard() : std::string(); }};
Bind writeClipboard{ui::WriteClipboard, [](std::string_view text) {
                        if (Window::Main()) Window::Main()->SetClipboard(text);
                    }};

}  // namespace

ScreenInput::ScreenInput() {
    Input::Listen({this, [this](const InputEvent& event) { Hand(event); }});
}

void ScreenInput::FollowCaret() {
    Window* window = Window::Main();
    ui::Screen* screen = ui::Screen::Main();
    if (!window || !screen) return;
    ui::InputField* field = screen->Focused();
    // Written as a negated comparison of the kept reference with the plain pointer. It is also
    // true when focus goes from a field to none.
    const bool isOther = !(written == field);
    if (isOther || !field) window->StopText();  // what was being composed in one field doesn't go on in the next
    // Has to come after the comparison above, which needs the previous field.
    written = field;
    if (!field) return;
    const float unit = screen->PixelsPerUnit();
    const Rect bounds = field->CaretBounds();
    // The caret comes in units of the screen, while the window is told pixels: at 1.5 pixels per
    // unit, x = 20 becomes 30.
    const Rect pixels{bounds.x * unit, bounds.y * unit, bounds.width * unit, bounds.height * unit};
    // Called again only for a new field or a caret that moved, and the assignment in the argument
    // remembers what was reported.
    if (isOther || !(pixels == caret)) window->StartText(caret = pixels);
}

void ScreenInput::Hand(const InputEvent& event) {
    using Kind = InputEvent::Kind;
    // A resize carries the new size in its position. The renderer gets it before the check for a
    // screen, so it follows the window even while there is no screen.
    if (event.kind == Kind::Resize && Renderer::Main())
        Renderer::Main()->Resize(int(event.position.x), int(event.position.y));
    ui::Screen* screen = ui::Screen::Main();
    if (!screen) return;
    const Vector2 at = screen->FromPixels(event.position);
    ui::InputField* field = screen->Focused();
    switch (event.kind) {
        case Kind::Resize:
            screen->SetWindow(int(event.position.x), int(event.position.y));
            break;
        case Kind::PointerDown:
            screen->PointerDown(event.pointer, at, event.button);
            break;
        case Kind::PointerMove:
            screen->PointerMove(event.pointer, at);
            break;
        case Kind::PointerUp:
            screen->PointerUp(event.pointer, at, event.button);
            break;
        case Kind::PointerLeave:
            screen->PointerLeave(event.pointer);
            break;
        case Kind::Wheel:
            screen->PointerWheel(at, event.wheel);
            break;
        case Kind::Focus:
            // Once the window loses focus, presses under way are cancelled; gaining focus needs
            // nothing.
            if (!event.on) screen->PointerCancel();
            break;
        case Kind::Text:
            if (field) field->Type(event.text);
            break;
        case Kind::Compose:
            if (field) field->Compose(event.text);
            break;
        case Kind::KeyDown:
            // The key is used up only when it is an editing key and the field's Press answers
            // true. Without a focused field no key is taken here.
            if (auto key = field ? EditKeyOf(event) : std::nullopt;
                key && field->Press(*key, event.shift, event.control))
                Input::UseUp(event.key);  // Escape lets go of the field, and closes nothing besides
            break;
        case Kind::KeyUp:
        case Kind::Pause:
        case Kind::Quit:
            break;
    }
}

}  // namespace platform
