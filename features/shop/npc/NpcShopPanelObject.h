#pragma once
#include "platform/ui/Slider.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/InvenObject.h"

struct Shop_InfoTable;

// A product in a village's shop, with its price, or while the player sets up what is bought each time, with that count.
struct NpcShopPanelObject : ui::View {
    NpcShopPanelObject();
    void Init(const Shop_InfoTable& product, bool isSelected, bool isSetting);
    bool IsBarred() const { return isBarred; }  // and says why

    ui::Effect selectObj{this, "selectObj"};
    ui::Button btnCliCk{this, "btnCliCk"};
    InvenObject item{this, "item"};
    FontColor TextGradeName{this, "nameText"};
    ui::Text LimitLabelName{this, "limitText"}, lockText{this, "lockText"};
    ui::Icon PriceIcon{this, "priceIcon"};
    FontColor PriceLabel{this, "priceText"};
    ui::Slider AutoSlider{this, "autoSlider"};
    ui::Button Img_Calculator{this, "autoCountBtn"};

private:
    void InitSettingMode();
    void SetAutoCount(uint32_t count);
    uint32_t MostEachTime() const;

    const Shop_InfoTable* table = nullptr;
    bool isBarred = false;
};
