/*
 * Fills one row of goods that players sell. ShowPricedItem handles the icon, its press and the
 * name, and needs no row, while Show adds the currency and price and hides the optional parts. A
 * list therefore calls ShowProceeds, or turns on the button, after Show.
 */
#include "views/market/PricedItemSlot.h"

#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Market.h"
#include "ui/kit/ItemLook.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"

using platform::Format;

static const ui::LayoutFile layout{"PricedItemSlot", R"(
    size   0x60    plate
    left   8,0     row 12  itemIcon@46 nameText~text.name 190x40
    right  12,0    row 8   stateText~text.muted 130x24 priceIcon@20 priceText~text.value 86x24 proceedsIcon@20 proceedsText~text.value 86x24 actionBtn~button.small 104x38
)"};
// The columns repeat the row's widths: 66 is 8 + 46 + 12, where the name starts, and 114 is an
// icon of 20, a gap of 8 and a text of 86.
static const ui::LayoutFile titles{"PricedItemTitles", R"(
    size   0x22
    left   66,0    itemText~text.caption 190x22
    right  12,0    row 8   stateText~text.caption 130x22 priceText~text.caption 114x22 lastText~text.caption 114x22
)"};

void ShowPricedItem(const PricedItem& thing, InvenObject& icon, FontColor& name) {
    icon.Init_View(thing.item);
    // The press holds its own copy, as the caller's reference may be gone by then.
    icon.OnClick(ui::Sound::Item, [thing] {
        UIMgr::OpenPanel<UIItemInfoPanel>(
            ItemView{.item = thing.item,
                     .opener = OpenInfoPanelType::ExchangeMarket,
                     .magicOptions = {thing.magicOptions.begin(), thing.magicOptions.end()},
                     .elementType = thing.elementType,
                     .elementGrade = thing.elementGrade});
    });
    ui::ShowItemName(name, thing.item);
}

void PricedItemSlot::Show(const PricedItem& thing) {
    ShowPricedItem(thing, invenObj, itemNameText);
    ui::ShowItem(priceIcon, thing.currency);
    priceText.Set(Format("{0:N0}", thing.price));
    // A row filled before may still show these.
    proceedsIcon.SetActive(false);
    proceedsText.SetActive(false);
    actionBtn.SetActive(false);
}

void PricedItemSlot::ShowProceeds(uint32_t currency, uint64_t count) {
    ui::ShowItem(proceedsIcon, currency);
    proceedsText.SetActive(true);
    proceedsText.Set(Format("{0:N0}", count));
}
