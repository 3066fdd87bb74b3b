#pragma once
#include "gamedata/lookups/ItemCollection.h"
#include "rules/items/SpareItems.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/OneRequest.h"
#include "views/items/ItemWindow.h"

// What a place of a collection takes, with the grade that it must have, and the ways to get there.
class UIItemCollectionItemInfo : public ItemWindow {
public:
    UIItemCollectionItemInfo();
    void AwakeInit() override;
    void LateInit(uint32_t collection, uint32_t slot);
    void Refresh() override;
    void OnPanelDisable() override;
    bool Shows(const ItemCollectionItemIconData& place) const;

    ui::Text title{this, "title", "CommonUI_1845"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Button exchangeBtn{this, "exchangeBtn", "ContentsMenu_141"}, searchBtn{this, "findBtn", "CommonUI_0228"},
        sourceBtn{this, "sourceBtn", "CommonUI_0179"}, enchantBtn{this, "enchantBtn", "CommonUI_0077"},
        registerBtn{this, "registerBtn", "CommonUI_1339"};

private:
    Fact found{this, "found", "CommonUI_0179"};  // where the item comes from
    void Enhance();
    std::shared_ptr<ItemCollectionItemIconData> place;
    bool canRegister = false, canEnhance = false;
};
template <>
struct OpenArgs<UIItemCollectionItemInfo> : Takes<uint32_t, uint32_t> {};  // a collection and the number of its place

// The pieces that fit a place: one of them is given away.
class UIItemCollectionRegisterPopup : public UIBasePanel {
public:
    UIItemCollectionRegisterPopup();
    void AwakeInit() override;
    void LateInit(uint32_t collection, uint32_t slot);
    void Refresh() override;

    struct Slot : ui::View {
        Slot();
        InvenObject itemIcon{this, "itemIcon"};
        FontColor itemNameText{this, "itemNameText"};
        ui::Button infoButton{this, "infoButton", "CommonUI_1845"}, selectButton{this, "selectButton"};
        ui::Group selectObj{this, "selectObj"};
    };
    ui::Text title{this, "title", "CommonUI_1849"};
    ui::Button closeBtn{this, "closeBtn"};
    RondoRect<Slot> pieceScroll{this, "pieceScroll"};
    ui::Button registerBtn{this, "registerBtn", "CommonUI_1339"};

private:
    void Register();
    std::shared_ptr<ItemCollectionItemIconData> place;
    std::vector<SpareItems::Piece> pieces;
    uint64_t selected = 0;  // a serial; 0 for none
    OneRequest asking{[this] { Refresh(); }};
};
template <>
struct OpenArgs<UIItemCollectionRegisterPopup> : Takes<uint32_t, uint32_t> {};
