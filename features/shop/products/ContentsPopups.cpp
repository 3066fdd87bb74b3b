// What is in a product, or in a box.
#include "features/shop/products/Doors.h"
#include "features/shop/products/UIGetItemListInfoSlot.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Shop.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;

// Lists what a product contains and, if it has one, its description on a second tab. LateInit's
// parameter has to agree with OpenArgs in Doors.h, where the class is only declared.
class UIShopItemDetailPopUp : public UIBasePanel {
public:
    UIShopItemDetailPopUp() : UIBasePanel({.form = Form::Dialog, .width = 560}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        isLateInitializingClose = true;
    }
    void LateInit(uint32_t tid) {
        const Shop_InfoTable* product = GetShopInfoTableByID(tid);
        if (!product) return Close();
        UIShopHelper::Contents contents = UIShopHelper::ContentsOf(*product);
        // Nothing to list closes the popup, even when the product has a description.
        if (contents.items.empty()) return Close();
        // A description of "0" means none, and an empty text adds no second tab.
        const std::string_view text =
            product->DetaileDescription == "0" ? "" : GetLocaleByTid(product->DetaileDescription);
        // Names go in the order ShowTab counts: 0 for the items, 1 for the description.
        std::vector<std::string> names{std::string(UIShopHelper::GetItemTabLocale(contents.ComponentType))};
        if (!text.empty()) names.emplace_back(GetLocaleByTid("CommonUI_1382"));
        textDetaileDescription.Set(text);
        tabs.SetNames(names, [this](int tab) { ShowTab(tab); });
        tabs.SelectSilent(0);
        // Called directly, so that the first tab's views are right without relying on the silent
        // selection to run the callback.
        ShowTab(0);
        // The items are moved out, so contents.items can't be read after this.
        ScrollRect.SetScrollItems(std::move(contents.items));
    }

    ui::Text titleText{this, "title", "CommonUI_1823"};
    ui::Button closebtn{this, "closeBtn"};
    ui::Tabs tabs{this, "tabs"};
    RondoRect<UIGetItemListInfoSlot> ScrollRect{this, "ScrollRect"};
    ui::Text textDetaileDescription{this, "textDetaileDescription"};
    ui::Text notiText{this, "notiText", "ShopUI_010"};

private:
    void ShowTab(int tab) {
        ScrollRect.SetActive(tab == 0);
        notiText.SetActive(tab == 0);
        textDetaileDescription.SetActive(tab == 1);
    }
};
static PanelFactory<UIShopItemDetailPopUp> productFactory;

// Shows what a box item holds. The same tid finds its row among the normal items, without which
// the popup closes, and its general row, without which only the title stays unset.
class UIGetShopItemPopUp : public UIBasePanel {
public:
    UIGetShopItemPopUp() : UIBasePanel({.form = Form::Dialog, .width = 560}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        isLateInitializingClose = true;
    }
    void LateInit(uint32_t boxTid) {
        const Item_NormalTable* box = GetItemNormalByTid(boxTid);
        if (!box) return Close();
        if (const Item_InfoTable* item = GetItemInfoByTid(boxTid)) TitleText.Set(GetLocaleByTid(item->ItemName));
        UIShopHelper::Contents contents = UIShopHelper::ContentsOf(*box);
        DestText.Set(UIShopHelper::GetComponentTypeDestLocale(contents.ComponentType));
        ScrollRect.SetScrollItems(std::move(contents.items));
    }

    ui::Text TitleText{this, "title"};
    ui::Button CloseButton{this, "closeBtn"};
    ui::Text DestText{this, "infoText"};
    RondoRect<UIGetItemListInfoSlot> ScrollRect{this, "ScrollRect"};
};
static PanelFactory<UIGetShopItemPopUp> boxFactory;
