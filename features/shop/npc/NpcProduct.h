#pragma once
#include "platform/ui/Slider.h"
#include "rules/items/Price.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/InvenObject.h"

struct Shop_InfoTable;

// A village's product: what it brings, its price, and how often it may still be bought or why it may not.
struct NpcProduct : ui::View {
    NpcProduct(Node* parent, const char* name);
    void Show(const Shop_InfoTable& product);
    void ShowPrice(Cost price);  // without an item there is none
    bool IsBarred() const { return isBarred; }

    InvenObject item{this, "item"};
    FontColor nameText{this, "nameText"};
    ui::Text limitText{this, "limitText"}, lockText{this, "lockText"};
    ui::Icon priceIcon{this, "priceIcon"};
    FontColor priceText{this, "priceText"};

private:
    bool isBarred = false;
};

// How many of a product are bought each time: by a slider, ten more, or typed.
class BoughtEachTime : public ui::View {
public:
    BoughtEachTime(Node* parent, const char* name);
    static uint32_t MostOf(const Shop_InfoTable& product);
    void Init(uint32_t now, uint32_t most, platform::Callback<void(uint32_t count)> changed);
    uint32_t Count() const { return count; }

    ui::Slider slider{this, "autoSlider"};
    ui::Button tenMoreBtn{this, "tenMoreBtn", "=+10"}, countBtn{this, "autoCountBtn"};

private:
    void Change(uint64_t to);
    void Show();

    uint32_t count = 0, most = 1;
    platform::Callback<void(uint32_t)> changed;
};

// How both lie in a row of a list that can be pressed.
inline constexpr const char* kNpcProductRow = R"(
    size      400x64   plate
    fill      0,0      selectObj~selected
    fill      0,0      btnCliCk~dim.clear
    fill      0,0      product~none
    bottomright 12,4   eachTime~none 280x28
)";
