#pragma once
#include "platform/ui/Button.h"
#include "ui/kit/Icon.h"

// The sign of a class on a tab, where there is no room for its name. One that is closed to the player is pale and has a
// lock, but can be looked at.
//
//     TabLeftIconSlot::Of(classTab[i]).Init(row.ClassType, isClosed);
class TabLeftIconSlot : public ui::Icon {
public:
    // Two things have tabs like classes: what polymorphs lend, and what pets lend.
    static constexpr uint32_t kPolymorphs = 10000, kPets = 20000;

    TabLeftIconSlot(Node* parent, const char* name);
    static TabLeftIconSlot& Of(ui::Button& tab);  // made when it has none
    void Init(uint32_t classType, bool isClosed);

private:
    ui::Icon lockIcon{this, "lockIcon"};
};
