#pragma once
#include <string>

#include "platform/ui/Button.h"
#include "ui/framework/kit/Kinds.h"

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
    void SetWaiting(float rest);
    void SetChosen(bool on);
    const ItemFace& Face() const { return face; }

private:
    ItemFace face;
};

}  // namespace ui
