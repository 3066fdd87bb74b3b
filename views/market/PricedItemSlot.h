#pragma once
#include "ui/doors/Market.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/RondoRect.h"

// The thing with its name, and a press on it for its window.
void ShowPricedItem(const PricedItem& thing, InvenObject& icon, FontColor& name);

// What the columns of such rows are, over their list.
struct PricedItemTitles : ui::View {
    using View::View;
    ui::Text itemText{this, "itemText", "CommonUI_1487"};
    ui::Text stateText{this, "stateText"};
    ui::Text priceText{this, "priceText", "CommonUI_0095"};
    ui::Text lastText{this, "lastText"};  // over the proceeds, or the button
};

// A row of whatever players sell one another: the thing, a word about it, its price, and perhaps what is left of that,
// and a button. What a list doesn't need it hides.
struct PricedItemSlot : ui::View {
    void Show(const PricedItem& thing);
    void ShowProceeds(uint32_t currency, uint64_t count);

    uint64_t id = 0;  // by which the list knows what it shows

    InvenObject invenObj{this, "itemIcon"};
    FontColor itemNameText{this, "nameText"};
    FontColor stateText{this, "stateText"};
    ui::Icon priceIcon{this, "priceIcon"};
    ui::Text priceText{this, "priceText"};
    ui::Icon proceedsIcon{this, "proceedsIcon"};
    ui::Text proceedsText{this, "proceedsText"};
    ButtonComponent actionBtn{this, "actionBtn"};
};
