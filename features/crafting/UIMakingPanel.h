#pragma once
#include "features/crafting/MakingSlots.h"
#include "platform/ui/Slider.h"
#include "ui/doors/Crafting.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Section.h"
#include "ui/kit/Tabs.h"
#include "ui/panel/UIBasePanel.h"
#include "views/items/CountStepper.h"

// Makes things of materials. A press brings what lies in the storage, fills a gauge, and only then asks for it: until
// then cancelling, another recipe, another tab or closing spends nothing.
class UIMakingPanel : public UIBasePanel {
public:
    UIMakingPanel();
    void AwakeInit() override;
    void LateInit(uint32_t recipeTid);
    void Refresh() override;
    void Close(float delayTime = 0) override;
    void OnPanelDisable() override;

    ui::Text makingTitleText{this, "title", "ContentsMenu_142"}, goodsText{this, "goldText"};
    ui::Button backButton{this, "closeBtn"};
    ui::Tabs mainCategoryButtons{this, "mainTabs"}, subCategoryButtons{this, "subTabs"};

    ui::Section recipeSide{this, "recipeSide", "Making_Recipes"};
    RondoRect<UIMakingItemSlot> itemSlotScrollRect{recipeSide, "itemSlotScrollRect"};

    ui::Section makeSide{this, "makeSide", "CommonUI_0579"};
    InvenObject selectedItem{makeSide, "selectedItem"};
    FontColor itemNameText{makeSide, "itemNameText"};
    ui::Text makingLimit{makeSide, "limitText"};
    ui::Button makingFailNoticeButton{makeSide, "failureBtn", "CommonUI_1727"};
    ui::Text resourceTitleText{makeSide, "resourceTitleText", "ItemKindName_1000_0057"};
    RondoRect<UIMakingResourceSlot> resourceSlots{makeSide, "resourceSlots"};
    CountStepper makingAmount{makeSide, "count"};
    ui::Group progress{makeSide, "progress"};  // in the place of the count
    ui::Gauge progressBarImage{progress, "progressBar"};
    UISimpleCostGroup makingCost{makeSide, "costGroup"};

    ui::Button makingCancelButton{this, "cancelBtn", "CommonUI_1728"};
    ui::Button makingButton{this, "makeBtn", "ContentsMenu_142"};

private:
    using Recipe = const MakeItem_InfoTable;
    void ShowMain(int tab, Recipe* wanted = nullptr);
    void ShowSub(int tab, uint32_t firstTid = 0);
    void Select(Recipe* to);
    void ShowCount();
    void Replace(size_t at);

    Routine Make();
    void Ask(uint32_t times);
    void StopMaking();
    bool RefuseWhileAsking() const;  // and says so
    // What was pressed is on its way: count and materials stay as they were then.
    bool IsBusy() const { return isFilling || fetching || asking; }

    std::vector<std::string> mains, subs;  // text keys
    int main = 0, sub = 0;
    std::vector<Recipe*> recipes;  // as they are listed
    Recipe* recipe = nullptr;
    SpareItems spare;
    Crafting::Materials materials;
    bool isReplaced = false;  // the player chose among them
    bool isPossible = false;  // once at least
    platform::RoutineHandle making;
    bool isFetched = false, isFilling = false;  // the gauge
    OneRequest fetching{[this] { Refresh(); }}, asking{[this] { Refresh(); }, OneRequest::Sign::None};
};
