/*
 * Fills a card with the picture, name and description of one item. The card is hidden rather than
 * destroyed when closed, so it can be filled and shown again.
 */
#pragma once
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/ui/Button.h"
#include "rules/texts/IconNames.h"
#include "ui/kit/Icon.h"

// A card that explains something as good as money.
struct UIWealthDetail : ui::View {
    UIWealthDetail(Node* parent, const char* name) : View(parent, name) {
        btn_Close.OnClick(ui::Sound::Close, [this] { SetActive(false); });
    }
    // An item without a table row gets empty texts instead of those of the item before. Init
    // doesn't show the card; that is left to the caller.
    void Init(uint32_t itemTid) {
        const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(itemTid);
        itemImage.SetSprite(ResourcesLoader::GetItemIconSprite(itemTid));
        itemNameText.Set(row ? GameCoreGroupLowData::GetLocaleByTid(row->ItemName) : std::string_view());
        itemDecText.Set(row ? GameCoreGroupLowData::GetLocaleByTid(row->ItemDes) : std::string_view());
        // Both are emptied on each Init, so no earlier text stays.
        itemGetitDecText.Set("");
        itemUseDecText.Set("");
    }

    ui::Text titleText{this, "titleText"};
    ui::Icon itemImage{this, "itemImage"};
    ui::Text itemNameText{this, "itemNameText"}, itemDecText{this, "itemDecText"},
        itemGetitDecText{this, "itemGetitDecText"}, itemUseDecText{this, "itemUseDecText"};  // how to get and to use it
    ui::Button btn_Close{this, "closeBtn"};
};
