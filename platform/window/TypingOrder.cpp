/*
 * Puts keys and written text back in the order of typing before they reach Input. While something
 * is being composed, a key that is no modifier starts a queue, and what comes after it lines up
 * behind. The awaited text goes past the queue and frees it; failing that, a new composition,
 * Abandon or enough calls of EndPoll do.
 */
#include "platform/window/TypingOrder.h"

#include <utility>

namespace platform {

using Kind = InputEvent::Kind;

// They end nothing.
static bool IsModifier(Key key) { return key >= Key::Numlock && key <= Key::AltGr; }

void TypingOrder::Add(InputEvent event) {
    switch (event.kind) {
        case Kind::Compose:
            composing = !event.text.empty();
            if (composing) {
                Release();
                composed = event.text;
                abandoned.clear();
            } else {
                // The next EndPoll makes this 5, which still holds the queue, and the one after
                // makes it 6 and releases.
                polls = kMostPolls - 1;  // what it wrote comes at once, if at all
            }
            return Input::Push(std::move(event));
        case Kind::Text:
            if (!abandoned.empty() && std::exchange(abandoned, {}) == event.text) return;
            // Keys write plain letters here, input methods others or what was being composed.
            if (!waiting.empty() && (event.text[0] & 0x80 || event.text == composed)) {
                Input::Push(std::move(event));
                return Release();
            }
            break;
        case Kind::KeyDown:
            abandoned.clear();
            if (waiting.empty() && composing && !IsModifier(event.key)) return waiting.push_back(std::move(event));
            break;
        default:
            break;
    }
    if (waiting.empty())
        Input::Push(std::move(event));
    else
        waiting.push_back(std::move(event));
}

void TypingOrder::EndPoll() {
    if (!waiting.empty() && ++polls > kMostPolls) Release();
}

void TypingOrder::Release() {
    for (InputEvent& event : std::exchange(waiting, {})) Input::Push(std::move(event));
    polls = 0;
}

void TypingOrder::Abandon() {
    if (std::exchange(composing, false)) abandoned = composed;
    Release();
}

void TypingOrder::Keep() {
    // Must come before Abandon, which releases the keys typed after this text and remembers it, so
    // that a late copy is dropped.
    if (composing) Input::Push({.kind = Kind::Text, .text = composed});
    Abandon();
}

}  // namespace platform
