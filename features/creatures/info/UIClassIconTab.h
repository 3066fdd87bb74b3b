#pragma once
#include <vector>

#include "platform/ui/List.h"
#include "ui/kit/Item.h"

// What a form fights with, as bits.
enum class ePolymorphType : uint16_t {
    None = 0,
    Hand = 1,
    OneHandSword = 2,
    Bow = 4,
    Dagger = 8,
    Staff = 16,
    Universal = 31,
    TwoHandSword = 32,
    Orb = 64,
    OneHandMaces = 128,
    TwoHandMaces = 256,
};

// These types as signs, of which one is chosen.
class UIClassIconTab : public ui::List<ui::Item> {
public:
    using Chosen = ui::Callback<void(ePolymorphType type)>;
    UIClassIconTab(Node* parent, const char* name);
    UIClassIconTab(Node& parent, const char* name) : UIClassIconTab(&parent, name) {}

    // Taps the one of the first type, or else the first one. A tap on the chosen one counts only if it is asked for.
    void OnInit(std::vector<ePolymorphType> types, Chosen action, ePolymorphType first = ePolymorphType::None,
                bool isTabOverlapClickCall = false);
    // Nothing is tapped; all look on, or off.
    void OnInitNonFirstSelect(std::vector<ePolymorphType> types, Chosen action, bool isTabOverlapClickCall, bool isOn);
    ePolymorphType PrevType() const { return prevType; }

private:
    void Tap(ePolymorphType type);
    void Show(std::vector<ePolymorphType> on);
    std::vector<ePolymorphType> types;
    Chosen chosen;
    ePolymorphType prevType = ePolymorphType::None;
    bool tellsAgain = false;
};
