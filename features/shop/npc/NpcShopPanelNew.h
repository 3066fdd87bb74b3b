#pragma once
#include "features/shop/BesideBag.h"
#include "features/shop/npc/NpcShopPanelObject.h"
#include "features/shop/npc/ShoppingList.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/QuickSlotRoom.h"

// A village's shop: a press chooses a product, the next puts one of it on the list, and the list is bought as a whole.
// What one needs each time can be set up, and then fills the list.
class NpcShopPanelNew : public BesideBag {
public:
    NpcShopPanelNew();
    void AwakeInit() override;
    void LateInit(uint32_t shopGroup, std::string titleKey);
    void Refresh() override;
    void Close(float delayTime = 0) override;

    ui::Text txtTopBack{this, "title", "CommonUI_0142"};
    ui::Text goodsText{this, "goodsText"};  // what the player has to pay with
    ui::Button btnTopBack{this, "closeBtn"};
    ui::Section productSide{this, "productSide", "CommonUI_1489"};
    RondoRect<NpcShopPanelObject> ShopItemScrollRect{productSide, "ShopItemScrollRect"};
    ui::Section listSide{this, "listSide", "CommonUI_0143"};
    RondoRect<InvenObject> SelectItemScrollRect{listSide, "SelectItemScrollRect"};
    ui::Many<ui::Button, 6> AddButtons{&listSide, "addBtn"};
    ui::Text weightLocaleText{listSide, "weightLocaleText", "CommonUI_0144"};
    FontColor weightText{listSide, "weightText"};
    ui::Text priceLocaleText{listSide, "priceLocaleText", "CommonUI_1498"};
    FontColor priceText{listSide, "priceText"};
    ButtonComponent Btn_Setting{this, "settingBtn", "Option_0113"}, Btn_Keep{this, "keepBtn", "ShopUI_001"},
        Btn_Reset{this, "resetBtn", "CommonUI_0007"}, Btn_Save{this, "saveBtn", "CommonUI_0684"};
    ButtonComponent BtnMoney{this, "buyBtn", "CommonUI_0101"};

protected:
    void BatchEnded() override;

private:
    void OnProduct(const Shop_InfoTable& product, bool isBarred);
    void OnEntry(size_t at);
    void Explain(const Shop_InfoTable& product);
    void AddMore(size_t button);
    void Put(const Shop_InfoTable& product, uint32_t count, double fullness);
    void Keep();
    void Reset();
    void Save();
    void Ask();
    void ShowList();
    void ShowSums();

    std::vector<const Shop_InfoTable*> products;
    ShoppingList list;
    const Shop_InfoTable* selected = nullptr;
    uint32_t group = 0;
    bool isSettingMode = false;
};
