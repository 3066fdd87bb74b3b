#include "features/shop/npc/NpcShopPanelObject.h"

#include <algorithm>
#include <cmath>

#include "client/model/items/Items.h"
#include "client/model/shop/NpcShopSettings.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "platform/text/Format.h"
#include "rules/shop/Buying.h"
#include "ui/kit/ItemLook.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;

static const ui::LayoutFile layout{"NpcShopPanelObject", R"(
    size      400x64   plate
    fill      0,0      selectObj~selected
    fill      0,0      btnCliCk~dim.clear
    left      8,0      item@48
    topleft   66,8     nameText~text.name 250x24
    topleft   66,34    limitText~text.small 150x20
    topleft   66,34    lockText~text.lock 150x20
    bottomright 12,6   row 6  priceIcon@18 priceText~text.value 86x22
    bottomright 12,4   row 10 autoSlider~slider 130x24 autoCountBtn~button.small 56x28
)"};

NpcShopPanelObject::NpcShopPanelObject() {
    item.SetCatchesPointer(false);  // a press on it is one on the row
    AutoSlider.OnChange([this](float share) { SetAutoCount(uint32_t(std::lrint(share * float(MostEachTime())))); });
    Img_Calculator.OnClick(ui::Sound::Select, [this] {
        const auto* now = NetData::GetlocalNpcShopItemAutoSetting(table->ShopGroup, table->TID);
        UIPopUp::SetNpcShopCountPopup(GetLocaleByTid("CommonUI_0148"), 0, MostEachTime(), now ? now->cnt : 0,
                                      {Life(), [this](uint64_t count) {
                                           SetAutoCount(uint32_t(count));
                                           AutoSlider.SetValueSilent(float(count) / float(MostEachTime()));
                                       }});
    });
    ui::MarkForTutorial(btnCliCk, {.button = "NpcShopPanel_ItemClk", .tag = "npcshoppanel_firstitem"});
}

void NpcShopPanelObject::Init(const Shop_InfoTable& product, bool isSelected, bool isSetting) {
    table = &product;
    const Shop_ProductListTable* goods = GetShopProductTableByID(product.ProductListID);
    const Item_InfoTable* row = goods ? GetItemInfoByTid(goods->ItemID) : nullptr;
    if (row)
        item.Init_View(InvenSlotData(goods->ItemID, goods->ItemCount, 0, goods->EnchanteGrade));
    else
        item.Clear();
    TextGradeName.Set(row ? GetLocaleByTid(row->ItemName) : std::string_view());
    TextGradeName.OnColorChangerByGrade(row ? row->ItemGrade : 0);

    const Refusal barred = ShopHelper::BarredFrom(product);
    isBarred = barred.IsRefused() || !ShopHelper::UnitsLeft(product);
    lockText.SetActive(barred.IsRefused());
    lockText.Set(barred.Text());
    LimitLabelName.SetActive(!barred.IsRefused() && !isSetting);
    LimitLabelName.Set(ShopHelper::LimitText(product));
    SetAlpha(isBarred ? 0.55f : 1);

    const Cost price = ShopHelper::PriceOf(product);
    ui::ShowItem(PriceIcon, isSetting ? 0 : price.tid);
    PriceLabel.SetActive(!isSetting);
    PriceLabel.Set(platform::Format("{0:N0}", price.count));
    PriceLabel.OnColorChanger(NetData::GetStackableItemCount(price.tid) < price.count ? 1 : 0);
    selectObj.SetActive(isSelected && !isSetting);
    AutoSlider.SetActive(isSetting);
    Img_Calculator.SetActive(isSetting);
    if (isSetting) InitSettingMode();
}

uint32_t NpcShopPanelObject::MostEachTime() const {
    return std::max<uint32_t>(1, table->BuyLimitCount ? table->BuyLimitCount : table->NPCShopAutoBuyMaxCount);
}

// What the player is changing goes before what is kept.
void NpcShopPanelObject::InitSettingMode() {
    const auto* count = NetData::GetlocalNpcShopItemAutoSetting(table->ShopGroup, table->TID);
    if (!count) count = NetData::GetNpcShopItemAutoSetting(table->ShopGroup, table->TID);
    const uint32_t now = std::min(count ? count->cnt : 0, MostEachTime());
    AutoSlider.SetValueSilent(float(now) / float(MostEachTime()));
    Img_Calculator.Set(platform::Format("{0:N0}", now));
}

void NpcShopPanelObject::SetAutoCount(uint32_t count) {
    count = std::min(count, MostEachTime());
    NetData::AddlocalNpcShopItemAutoSetting(table->ShopGroup, table->TID, count);
    Img_Calculator.Set(platform::Format("{0:N0}", count));
}
