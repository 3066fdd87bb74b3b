#pragma once
#include <string>
#include <vector>

#include "platform/window/Input.h"

namespace platform {

// The window library tells what an input method has written only after the key that ended it, so that "가" and a blank
// arrive as a blank and "가". Keys and texts pass through here, and reach Input as they were typed.
class TypingOrder {
public:
    void Add(InputEvent event);
    void EndPoll();  // lets go of what waited in vain

    // Nobody composes any more: the field has kept what it saw. Some input methods write it later all the same.
    void Abandon();
    // Likewise, but the field still is there and takes it now.
    void Keep();

private:
    void Release();

    static constexpr int kMostPolls = 5;
    std::vector<InputEvent> waiting;
    std::string composed, abandoned;
    bool composing = false;
    int polls = 0;
};

}  // namespace platform
