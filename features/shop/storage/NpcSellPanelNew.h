#pragma once
#include "features/shop/BesideBag.h"
#include "features/shop/storage/Picked.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/QuickSlotRoom.h"

// Sells what the player picks from the bag beside it, all at once. A first press on a thing explains it, each further
// one puts one more on the list, or takes it off there.
class NpcSellPanelNew : public BesideBag {
public:
    NpcSellPanelNew();
    void AwakeInit() override;
    void LateInit();
    void Refresh() override;
    void OnPanelDisable() override;

    ui::Text txtTopBack{this, "title", "CommonUI_1565"};
    ui::Button btnTopBack{this, "closeBtn"};
    ui::Text Text_Message{this, "notiText", "CommonUI_1566"};
    RondoRect<InvenObject> ScrollRect{this, "ScrollRect"};
    ui::Many<ui::Button, 4> AddCntButtons{this, "addBtn"};
    ui::Text weightLocaleText{this, "weightLocaleText", "CommonUI_0144"};
    FontColor Text_WeightNum{this, "weightText"};
    ui::Text sellCostLocaleText{this, "sellCostLocaleText", "CommonUI_0095"};
    ui::Text SellText_Num{this, "sellCostText"};
    ButtonComponent Btn_Setting{this, "settingBtn", "Option_0113"}, Btn_Keep{this, "keepBtn", "CommonUI_0507"},
        Btn_Sell{this, "sellBtn", "CommonUI_0091"};

private:
    void Tapped(const InvenSlotData& item, bool isAtOnce);
    void TappedPicked(const InvenSlotData& item);
    void TakeBack(const InvenSlotData& item);
    void Add(uint64_t count);
    void Changed();
    void Keep();
    void Ask();
    static Routine Sell(platform::Ref<NpcSellPanelNew> panel, std::vector<InvenSlotData> things);
    void Sold();

    Picked picked{30};
    std::optional<InvenSlotData> last, lastPicked;  // in the bag, and on the list
};
