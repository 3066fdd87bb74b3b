#pragma once
#include <string>

#include "platform/ui/Button.h"
#include "ui/kit/Kinds.h"

namespace ui {

// What an item's cell shows.
struct ItemFace {
    std::string sprite;  // empty: an empty slot
    int grade = 0;
    std::string text;       // "+7" stands above, a count below
    float waiting = 0;      // the rest of a cool-down, 1 to 0
    std::string countdown;  // in its middle meanwhile
    bool equipped = false, locked = false, better = false, unusable = false;
    bool closed = false;  // a slot that isn't open yet
    bool chosen = false;
    bool isNew = false;

    std::string note;        // across it: why it can't be used, or what pressing the chosen one does
    std::string level;       // above, where the text is a count
    bool highest = false;    // there is no higher level
    std::string kind;        // a sprite in its corner: which kind of its own it is
    uint32_t stars = 0;      // a creature's star grade
    float filled = -1;       // of a piece: how much of the whole there is
    uint8_t runeSlot = 0;    // the corner in which a rune stands, from 1 on
    uint8_t presets = 0;     // those that wear it, as bits
    uint8_t subPresets = 0;  // of these, those that wear it in a sub slot
    bool usedUp = false;     // none is left
    bool barred = false;     // not in this place
    enum class Ends : uint8_t { Never, Later, Soon } ends = Ends::Never;

    bool operator==(const ItemFace&) const = default;
};

// The square in which an item stands, everywhere. Pressing it is pressing a button.
class Item : public Button {
public:
    Item() : Item(nullptr, "item") {}
    Item(Node* parent, const char* name) : Button(parent, name, kItem, nullptr) {}
    Item(Node& parent, const char* name) : Item(&parent, name) {}

    void Set(ItemFace to);
    void Clear() { Set({}); }
    void SetWaiting(float rest, std::string_view countdown = {});
    void SetChosen(bool on);
    const ItemFace& Face() const { return face; }

private:
    ItemFace face;
};

}  // namespace ui
