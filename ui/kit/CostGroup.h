#pragma once
#include "platform/ui/Button.h"
#include "ui/kit/FontColor.h"

// What something costs: the item's sign and name, and the price, red when the player owns too little.
class UISimpleCostGroup : public ui::View {
public:
    using View::View;

    struct Record_SimpleCostGroup {
        uint32_t costItemTid = 0;
        uint64_t cost = 0, haveCnt = 0;
        bool needHaveCnt = false;  // the owned amount before the cost: "250 / 1,000"
    };
    // With the preset for too little. A short count fits where a large one doesn't: "12K".
    void Init(const Record_SimpleCostGroup& record, int cantColorIdx = 1, bool isShort = false);
    void InitSimple(const Record_SimpleCostGroup& record);                    // the cost alone, in no colour
    void ScrollCellContent(int index, const Record_SimpleCostGroup& record);  // as the row of a list
    void InitAtExchangeMarket(uint32_t costItemTid, double cost);
    void InitHave(uint32_t itemTid, uint64_t count, int colorIdx = -1);  // only what is owned
    void SetCostTextColor(int preset) { costText.OnColorChanger(preset); }
    const Record_SimpleCostGroup& Data() const { return data; }

    ui::Icon costItemIcon{this, "costItemIcon"};
    ui::Text costItemNameText{this, "costItemNameText"};
    FontColor costText{this, "costText"};

private:
    void ShowItem(uint32_t tid);
    Record_SimpleCostGroup data;
};

class UISimpleTextGroup : public ui::View {
public:
    using View::View;
    struct Record_SimpleTextGroup {
        std::string titleText, descText;
    };
    void Init(std::string_view title, std::string_view desc) {
        titleText.Set(title);
        descText.Set(desc);
    }
    void ScrollCellContent(int index, const Record_SimpleTextGroup& record) { Init(record.titleText, record.descText); }
    ui::Text titleText{this, "titleText"}, descText{this, "descText"};
};

// Up to four currencies under a title.
class UIGoodsGroup : public ui::View {
public:
    using View::View;
    void InitGoodsGroup(std::string_view title, uint64_t gold, uint64_t silver, uint64_t bronze, uint64_t cp,
                        bool isShort, bool hidesEmpty);

    ui::Text titleText{this, "titleText"};
    struct Amount : ui::View {
        Amount(UIGoodsGroup* parent, const char* name) : View(parent, name), image(this, name) {}
        ui::Icon image;
        ui::Text text{this, "text"};
    };
    Amount goldGroup{this, "goldGroup"}, silverGroup{this, "silverGroup"}, bronzeGroup{this, "bronzeGroup"},
        cpGroup{this, "cpGroup"};
};

// The player's currencies and summon tickets at the top of a shop, always up to date.
class UITopGoods : public ui::View {
public:
    UITopGoods(Node* parent, const char* name);
    UITopGoods(Node& parent, const char* name) : UITopGoods(&parent, name) {}
    void GoodsRefresh();
    void GachaEventGood(bool isAvatar);  // only what a summon costs

    ui::Text goldText{this, "goldText"}, diaText{this, "diaText"};
    ui::Text avatarTicketText{this, "avatarTicketText"}, servantText{this, "servantTicketText"};
    ui::Button infoBtn{this, "infoBtn"};
};
