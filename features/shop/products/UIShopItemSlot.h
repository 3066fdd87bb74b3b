#pragma once
#include "platform/ui/Button.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/Icon.h"

struct Shop_InfoTable;

// "New", "hot", or nothing.
void ShowLabel(ui::Icon& icon, const Shop_InfoTable& product);

// A product's card in the shop: what it costs, how often it may still be bought, and why it may not.
struct UIShopItemSlot : ui::View {
    UIShopItemSlot();
    void SetData(const Shop_InfoTable& product);
    void OnClickBtn_Buy();  // also for who came for this product

    ui::Button buyBtn{this, "btn"};
    ui::Icon ImageMainIcon{this, "productIcon"}, IconTagImage{this, "labelIcon"};
    ui::Text textName{this, "nameText"}, textCount{this, "limitText"};
    ui::Text textNumber{this, "stepBadge"}, textSaleNumber{this, "saleBadge"};
    struct Price : ui::View {
        Price(Node* parent, const char* name) : View(parent, name) {}
        void Set(uint32_t item, const std::string& count, bool isMissing);
        ui::Icon icon{this, "icon"};
        FontColor text{this, "text"};
    };
    Price price{this, "price"}, otherPrice{this, "otherPrice"}, mileage{this, "mileage"};
    ui::Button detailBtn{this, "detailBtn"};
    ui::Group lockObj{this, "lockObj"};
    ui::Text textLVOut{lockObj, "lockText"};

private:
    const Shop_InfoTable* shopInfoData = nullptr;
};
