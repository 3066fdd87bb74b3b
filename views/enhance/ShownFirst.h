#pragma once
#include <utility>

#include "protocol/Message.h"

// An answer whose outcome is shown before it counts. While one of these lives, answers wait in it: until they were
// shown, or at the latest until it goes, for whatever reason. Without one they count at once.
//
//     using RuneShownFirst = ShownFirst<ResEnchantRune, KeepRune>;
//     static RecvHandler::On<ResEnchantRune> enchanted{RuneShownFirst::Take};
template <class Answer, void (*apply)(Answer&)>
class ShownFirst {
public:
    ShownFirst() : before(std::exchange(waiting, this)) {}
    ShownFirst(const ShownFirst&) = delete;
    ~ShownFirst() {
        waiting = before;
        Apply();
    }
    void Apply() {
        if (const protocol::Shared<Answer> due = std::exchange(held, {})) apply(*due);
    }
    static void Take(Answer& answer) {
        if (!waiting) return apply(answer);
        waiting->Apply();
        waiting->held = protocol::Shared<Answer>(&answer);
    }

private:
    protocol::Shared<Answer> held;
    ShownFirst* const before;
    static inline ShownFirst* waiting = nullptr;
};
