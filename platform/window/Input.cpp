/*
 * Collects input events and turns them into the state that the rest of the program asks for. Push
 * merely queues; StartFrame, hooked into the Input phase, polls the window, clears what held for
 * one frame, then applies the queued events with Take and tells each to the listeners. The answers
 * of Input therefore change at the start of a frame, apart from UseUp and Reset. All of it rests
 * on one `state` for the whole program.
 */
#include "platform/window/Input.h"

#include <algorithm>
#include <bitset>
#include <vector>

#include "platform/base/Listeners.h"
#include "platform/scene/FrameLoop.h"
#include "platform/window/Window.h"

namespace platform {

namespace {

struct State {
    std::vector<InputEvent> waiting;
    std::bitset<kKeyCount> down, wentDown, wentUp;
    std::vector<Input::Pointer> pointers;
    bool focused = true, paused = false;
} state;
// Kept outside `state`, so Reset leaves the listeners in place.
Listeners<const InputEvent&> listeners;

Input::Pointer& PointerOf(const InputEvent& event) {
    for (Input::Pointer& known : state.pointers)
        if (known.pointer == event.pointer) return known;
    // A new pointer starts at the event's position, so its first delta is zero.
    state.pointers.push_back({event.pointer, event.position});
    std::sort(state.pointers.begin(), state.pointers.end(),
              [](const Input::Pointer& a, const Input::Pointer& b) { return a.pointer < b.pointer; });
    // Sorting may have moved the new entry, so it is looked up again; this time it is found.
    return PointerOf(event);
}

void ReleaseKeys() {
    state.wentUp |= state.down;
    state.down.reset();
}

void Take(const InputEvent& event) {
    using Kind = InputEvent::Kind;
    const size_t key = size_t(event.key);
    switch (event.kind) {
        case Kind::KeyDown:
            // A held key sends more of these, which must not count as new presses.
            if (key < kKeyCount && !state.down[key]) state.wentDown[key] = state.down[key] = true;
            break;
        case Kind::KeyUp:
            // Ignores the release of a key that isn't down, such as one let go by the loss of
            // focus.
            if (key < kKeyCount && state.down[key]) {
                state.wentUp[key] = true;
                state.down[key] = false;
            }
            break;
        case Kind::PointerDown:
        case Kind::PointerMove:
        case Kind::PointerUp: {
            Input::Pointer& pointer = PointerOf(event);
            // Adds up over the frame: from 50 to 55 and on to 57 makes 7.
            pointer.delta += event.position - pointer.position;
            pointer.position = event.position;
            // One bit for each number: 0 gives 1, 2 gives 4. The mask keeps the shift within the
            // byte.
            const uint8_t button = uint8_t(1 << (event.button & 7));
            if (event.kind == Kind::PointerDown) pointer.buttons |= button;
            if (event.kind == Kind::PointerUp) pointer.buttons &= uint8_t(~button);
            break;
        }
        case Kind::PointerLeave:
            std::erase_if(state.pointers, [&](const Input::Pointer& p) { return p.pointer == event.pointer; });
            break;
        case Kind::Focus:
            // The keys' release goes to another window: nobody keeps running because of that.
            if (!event.on) ReleaseKeys();
            if (state.focused != event.on) FrameLoop::Focus(event.on);
            state.focused = event.on;
            break;
        case Kind::Pause:
            if (state.paused != event.on) FrameLoop::Pause(event.on);
            state.paused = event.on;
            break;
        case Kind::Quit:
            FrameLoop::AskToQuit();
            break;
        // These leave no state; the listeners alone learn of them.
        case Kind::Wheel:
        case Kind::Text:
        case Kind::Compose:
        case Kind::Resize:
            break;
    }
}

void StartFrame() {
    // First, so that what the window pushes counts in this very frame.
    if (Window* window = Window::Main()) window->Poll();
    state.wentDown.reset();
    state.wentUp.reset();
    for (Input::Pointer& pointer : state.pointers) pointer.delta = {};
    std::vector<InputEvent> events;
    events.swap(state.waiting);  // a listener may push more, for the next frame
    for (const InputEvent& event : events) {
        // Before the listeners, so that one who asks IsDown finds this event already applied.
        Take(event);
        listeners.Tell("Input", event);
    }
}

FrameHook hook(Phase::Input, "Input", StartFrame);

}  // namespace

void Input::Push(InputEvent event) { state.waiting.push_back(std::move(event)); }
void Input::Listen(Bound<void(const InputEvent&)> listener) { listeners.Add(std::move(listener)); }

bool Input::IsDown(Key key) { return size_t(key) < kKeyCount && state.down[size_t(key)]; }
bool Input::WentDown(Key key) { return size_t(key) < kKeyCount && state.wentDown[size_t(key)]; }
bool Input::WentUp(Key key) { return size_t(key) < kKeyCount && state.wentUp[size_t(key)]; }
void Input::UseUp(Key key) {
    // Leaves `down` alone: the key still counts as held.
    if (size_t(key) < kKeyCount) state.wentDown[size_t(key)] = false;
}
bool Input::HasFocus() { return state.focused; }

std::span<const Input::Pointer> Input::Pointers() { return state.pointers; }
// The lowest number comes first, so the mouse or first finger when it is known.
Vector2 Input::MousePosition() { return state.pointers.empty() ? Vector2{} : state.pointers.front().position; }

void Input::Reset() { state = {}; }

}  // namespace platform
