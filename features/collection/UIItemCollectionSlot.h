#pragma once
#include "rules/items/CollectionPieces.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/Item.h"
#include "ui/kit/RondoRect.h"

// A place of a collection: the item that it takes, and whether the player has one that fits.
class UIItemCollectionSlotItemIcon : public ui::Item {
public:
    void SetData(const ItemCollectionItemIconData& place, const CollectionPieces& pieces, bool isSelected);
    void Paint(platform::Canvas& canvas) const override;

private:
    std::string lackingGrade;  // "+3" in red: the player's own have still to get there
    bool isFilled = false;
};

// A collection with its places and what it gives to whoever filled them all.
struct UIItemCollectionSlot : ui::View {
    UIItemCollectionSlot();
    void SetSlot(const std::shared_ptr<ItemCollectionSlotData>& collection, const CollectionPieces& pieces);

    FontColor slotNameText{this, "slotNameText"};
    ui::Text slotOptionText{this, "slotOptionText"}, slotDeadlineText{this, "slotDeadlineText"};
    ui::List<UIItemCollectionSlotItemIcon> itemIcons{this, "itemIcons"};
    ui::Text slotRegisterText{this, "slotRegisterText"};
    ui::Button bookMarkButton{this, "bookMarkButton"};
    ui::Button btnAllRegist{this, "btnAllRegist", "CommonUI_1339"};
    ui::Icon checkObject{this, "checkObject"};
};
