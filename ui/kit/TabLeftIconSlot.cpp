/*
 * Puts a class icon in the middle of a tab, half transparent and with a lock when the class is
 * closed. Of reuses the icon a tab already has, so Init can be repeated on it without stacking a
 * second one.
 */
#include "ui/kit/TabLeftIconSlot.h"

#include "rules/texts/IconNames.h"
#include "ui/theme/Looks.h"

TabLeftIconSlot::TabLeftIconSlot(Node* parent, const char* name) : Icon(parent, name) {
    SetLook(ui::look::kSymbol);
    SetWish({.ignored = true});
    SetAnchors({0.5f, 0.5f});
    SetPivot({0.5f, 0.5f});
    SetSizeDelta({26, 26});
    lockIcon.SetLook(ui::look::kLockMark);
    lockIcon.SetAnchors({1, 0});
    lockIcon.SetPivot({0.5f, 0.5f});
    lockIcon.SetSizeDelta({18, 18});
}

TabLeftIconSlot& TabLeftIconSlot::Of(ui::Button& tab) {
    // Looked up by type, so other children of the tab are passed over.
    for (Node* child : tab.Children())
        if (auto* slot = dynamic_cast<TabLeftIconSlot*>(child)) return *slot;
    return *tab.Add<TabLeftIconSlot>("tabIcon");
}

void TabLeftIconSlot::Init(uint32_t classType, bool isClosed) {
    // The two special values are no classes, so they are sorted out before the lookup by class.
    SetSprite(classType == kPolymorphs ? "polymorph"
              : classType == kPets     ? "pet"
                                       : ResourcesLoader::GetClassIconByClassType(classType, true));
    SetAlpha(isClosed ? 0.5f : 1);
    lockIcon.SetActive(isClosed);
}
