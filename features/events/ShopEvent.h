#pragma once
#include "features/events/EventContent.h"
#include "ui/kit/InvenObject.h"

// Something that an event's own money buys.
struct UIShopEventSlot : ui::View {
    void Show(uint32_t product);

    InvenObject item{this, "item"};
    ui::Text Text_RewardName{this, "Text_RewardName"}, LimitLabelValue{this, "LimitLabelValue"},
        TextSoldOut{this, "TextSoldOut", "CommonUI_1779"};
    ui::Icon jaehwaImage{this, "jaehwaImage"};
    ui::Text count{this, "count"};
    ui::Button BuyBtn{this, "BuyBtn", "CommonUI_0101"};
};

// The shop of an event: how much of its money there is, where to get more, and what it buys.
class UIShopEventContent : public UIEventContentBase {
public:
    UIShopEventContent(ui::Node* parent, const char* name);
    void Show(const Event_InfoTable& event) override;

    ui::Group purse{this, "purse"};
    InvenObject jaehwaImageMain{&purse, "jaehwaImageMain"};
    ui::Text moneyTitle{purse, "moneyTitle", "CommonUI_1778"}, jaehwaINameText{purse, "jaehwaINameText"};
    ui::Text ItemCntTitleText{purse, "ItemCntTitleText", "CommonUI_0366"}, jaehwaCount{purse, "jaehwaCount"};
    ui::Text PlaceTitleText{purse, "PlaceTitleText", "CommonUI_0179"}, procurement{purse, "procurement"};
    RondoVerticalRect<UIShopEventSlot> products{this, "products"};
};
