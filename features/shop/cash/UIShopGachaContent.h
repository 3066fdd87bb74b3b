#pragma once
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RondoRect.h"

struct Shop_InfoTable;

// One kind of summon, once or ten times: for tickets as long as there are enough, then for the other price.
struct UIShopGachaContentSlot : ui::View {
    UIShopGachaContentSlot();
    void SetData(const Shop_InfoTable& product);

    ui::Icon bgImage{this, "productIcon"};
    ui::Text titleText{this, "nameText"};
    ui::Icon cardImage{this, "ticketIcon"};
    FontColor cardCount{this, "ticketText"};
    ui::Button infoBtn{this, "infoBtn"};
    ui::Many<ButtonComponent, 2> BuyBtn{this, "buyBtn"};
    ui::Text noPriceTag{this, "noTicketsText", "CommonUI_1818"};
    ui::Group m_lockObj{this, "lockObj"};
    ui::Text lockText{m_lockObj, "lockText"};

private:
    void ShowPrice(int button);
    void BuyItem(int button);
    std::vector<const Shop_InfoTable*> group;  // once, ten times
    OneRequest buying{[] {}};
};

class UIShopGachaContent : public ui::View {
public:
    UIShopGachaContent(Node& parent, const char* name);
    void Refresh();
    void SetSkipToggle();  // as it is stored

    RondoHorizontalRect<UIShopGachaContentSlot> ShopGachaScrollRect{this, "ShopGachaScrollRect"};
    ui::Toggle SkipToggle{this, "SkipToggle", "GachaUI_001_01"};
};
