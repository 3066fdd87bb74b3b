#pragma once
#include <utility>
#include <vector>

#include "protocol/Message.h"

// Answers whose outcome is shown before it counts. While one of these lives, they wait in it: until they were shown, or
// at the latest until it goes, for whatever reason. Without one they count at once.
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
        for (const auto& due : std::exchange(held, {})) apply(*due);
    }
    static void Take(Answer& answer) {
        if (!waiting) return apply(answer);
        waiting->held.emplace_back(&answer);
    }

private:
    std::vector<protocol::Shared<Answer>> held;
    ShownFirst* const before;
    static inline ShownFirst* waiting = nullptr;
};
