#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace ui {

// What the words of a widget's name say about it. The table in Names.cpp gives the words.
enum class Word : uint8_t {
    Unseen,  // helpers that have no place on the screen
    Lock,    // covers what is closed
    Badge,   // a small mark beside a name
    Select,  // the frame of what is chosen
    Close,   // leaves the panel
    Answer,  // a dialog's buttons
    Act,     // the button for which the panel is there
    Money,   // what the player owns, shown in the header
    Notice,  // a remark above the buttons
    Empty,   // stands in for a list that has nothing to show
    Title,
    Name,
    Price,
    Power,
    Plus,
    Minus,
    Least,  // to the smallest or the largest number
    Most,
    Keypad,
    Count,  // the number between minus and plus
    Health,
    Mana,
    Level,
    Class,  // a character's sign
    Map,
};

struct NameInfo {
    std::string stem;   // without a type word at either end: serverGroupBtn and serverGroupObj are both "server group"
    std::string first;  // its first word
    uint32_t meanings = 0;

    bool Has(Word word) const { return meanings >> int(word) & 1; }
    template <class... W>
    bool Has(Word word, W... more) const {
        return Has(word) || Has(more...);
    }
};

// Remembered for every name that was ever asked.
const NameInfo& ReadName(std::string_view name);

// camelCase and snake_case apart, digits too, in lower case.
std::vector<std::string> SplitWords(std::string_view name);

}  // namespace ui
