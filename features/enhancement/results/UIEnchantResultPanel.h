#pragma once
#include "features/enhancement/results/EnchantResults.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/RondoRect.h"
#include "ui/panel/UIBasePanel.h"
#include "views/enhance/UIEquipEnchantOptionSlot.h"
#include "views/items/UICommonCombatPower.h"

// How an enchantment ended. It waits for a touch before it tells. Several are cards, which are turned one by one, or
// all.
class UIEnchantResultPanel : public UIBasePanel {
public:
    UIEnchantResultPanel();
    void AwakeInit() override;
    void LateInit(std::vector<EnchantResult> results, bool asCards);
    void OnPanelDisable() override;

    ui::Text title{this, "title", "CommonUI_1934"};
    InvenObject itemSlot{this, "itemSlot"};
    FontColor itemNameText{this, "itemNameText"};
    ui::Text gradeText{this, "gradeText"};
    FontColor outcomeText{this, "outcomeText"};
    ui::List<UIEquipEnchantOptionSlot> optionList{this, "optionList"};
    UICommonCombatPower combatPower{this, "combatPower"};
    ui::Text rewardText{this, "rewardText"};
    RondoRect<InvenObject> cards{this, "cards"};
    ui::Button openAllBtn{this, "openAllBtn", "CommonUI_1952"}, touchBtn{this, "okBtn", "CommonUI_0024"};

protected:
    struct Sounds {
        uint32_t touch, success, failure;
        uint32_t great = 0;  // besides, for two grades at once; the next one, too, for three
    };
    virtual Sounds GetSounds() const { return {50205, 50206, 50204, 50207}; }
    virtual const char* TextFor(const EnchantResult& result) const;

private:
    void ShowItem(const InvenSlotData& item);  // the single one
    void Tell();
    void ShowStats(const EnchantResult& result);
    void ShowCard(int index, InvenObject& cell);
    void Turn(size_t index);
    Routine TurnAll();
    bool IsSettled() const { return told.size() == results.size(); }

    std::vector<EnchantResult> results;
    std::vector<size_t> told;
    bool asCards = false;
};

// The same for artefacts, which may be kept or used up.
class UIArtefactResultPanel : public UIEnchantResultPanel {
    Sounds GetSounds() const override { return {50243, 50244, 50245}; }
    const char* TextFor(const EnchantResult& result) const override;
};
