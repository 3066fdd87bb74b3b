#pragma once
#include <cstdint>
#include <string>

// Why the player can't do something now. Checks answer it and show nothing; who asked tells the player, or not:
//
//     if (Refusal refusal = ItemHelper::ReturnItemUseable(tid); refusal.IsRefused()) return refusal;  // in a window:
//     if (!UILogic::Passes(ItemHelper::ReturnItemUseable(tid))) return;
struct Refusal {
    enum class Tells : uint8_t { Nothing, Player, AutomaticUseToo };

    bool refused = false;
    Tells tells = Tells::Nothing;
    bool isError = true;    // otherwise just a hint
    bool isUrgent = false;  // goes before other messages
    const char* textKey = "";
    int64_t argument = 0;  // {0} of the text
    int64_t second = 0;    // {1}

    static constexpr Refusal Silent() { return {.refused = true}; }
    static constexpr Refusal With(const char* textKey, int64_t argument = 0) {
        return {.refused = true, .tells = Tells::Player, .textKey = textKey, .argument = argument};
    }
    static constexpr Refusal Urgent(const char* textKey) {
        Refusal refusal = With(textKey);
        refusal.isUrgent = true;
        return refusal;
    }
    static constexpr Refusal Hint(const char* textKey) {
        Refusal refusal = With(textKey);
        refusal.isError = false;
        return refusal;
    }
    // For what the player has to know even while the quick slots use things by themselves.
    static constexpr Refusal Always(const char* textKey, int64_t argument = 0) {
        Refusal refusal = With(textKey, argument);
        refusal.tells = Tells::AutomaticUseToo;
        return refusal;
    }

    // Asked by name, since a check that answers a truth value reads as "may".
    constexpr bool IsRefused() const { return refused; }
    std::string Text() const;  // empty when there is nothing to tell
};
