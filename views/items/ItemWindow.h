#pragma once
#include "ui/doors/Inventory.h"
#include "ui/kit/InvenObject.h"
#include "ui/panel/UIBasePanel.h"
#include "views/items/ItemOptionRows.h"
#include "views/items/UICommonCombatPower.h"
#include "views/items/UIItemInfoCollectionSlot.h"

// All that there is to know of an item. The window of an item and the one that it is compared with add their buttons.
class ItemWindow : public UIBasePanel {
public:
    const ItemView& Shown() const { return shown; }

protected:
    // A caption with its value; without a value it isn't there.
    struct Fact : ui::View {
        Fact(ui::Node* window, const char* name, const char* textKey)
            : View(window, name), titleText(this, "titleText", textKey) {}
        void Set(std::string_view value) {
            SetActive(!value.empty());
            text.Set(value);
        }
        ui::Text titleText, text{this, "text"};
    };

    explicit ItemWindow(ui::Frame frame) : UIBasePanel(frame) {}
    void TakePlace();
    void ShowItem();  // what `shown` names, as it is now
    void Close(float delayTime = 0) override;

    ItemView shown;
    ItemOptions options;

    InvenObject itemIcon{this, "itemIcon"};
    ui::Text itemGradeMainText{this, "itemGradeMainText"}, itemNameMainText{this, "itemNameMainText"};
    ui::Button lockBtn{this, "lockBtn"};
    UICommonCombatPower combatPower{this, "combatPower"};
    ui::Text combatPowerComparsionText{this, "combatPowerComparsionText"};
    Fact itemGrade{this, "ItemGrade", "CommonUI_1661"}, itemType{this, "ItemType", "CommonUI_1846"},
        itemClass{this, "ItemClass", "PCCreationUI_0006"}, itemLevel{this, "ItemLevelObj", "ShopSCName_1600001"};
    OptionSection mainOption{this, "mainOption", "CommonUI_1848"}, subOption{this, "subOption", "CommonUI_1852"};
    Fact setOption{this, "setOption", "CommonUI_1853"};
    OptionSection magicOption{this, "magicOption", "ContentsMenu_123"};
    Fact attribute{this, "attribute", "CommonUI_0500"}, volume{this, "volume", "CommonUI_1855"},
        weight{this, "weight", "CommonUI_1856"},
        itemClasses{this, "ItemClasses", "PCCreationUI_0006"},  // many of them leave room for the options first
        explanation{this, "explanationDesc", "CommonUI_1382"};
    UIItemInfoCollectionSlot collectionSlot{this, "belongsTo"};  // not the page of the button of its name
    Fact safeEnchant{this, "safeEnchant", "CommonUI_1360"};
    Fact price{this, "price", "CommonUI_0095"}, limit{this, "limit", "CommonUI_1857"};
    ui::Text remainTimeLocaleText{this, "remainTimeLocaleText"};

private:
    void ShowHead(const struct Item_InfoTable& row);
    void ShowOptions(const Item_InfoTable& row);
    void ShowPower(const Item_InfoTable& row);
    void ShowLimits(const Item_InfoTable& row);
    uint64_t lastSerial = 0;
    uint32_t lastTid = 0;
};
