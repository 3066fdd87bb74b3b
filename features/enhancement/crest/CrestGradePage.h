/*
 * Declares the tab that raises a crest's grade and the dialog that shows what the grades give. The
 * tab's own state is two numbers, the serial of the taken crest and the grade to aim for. IsChosen
 * answers from the first, and Clear resets both, so a goal doesn't outlast its crest there. MayTry
 * and Attempt come from TryingPage, Attempt handing its result back later as a task. The dialog is
 * opened with a crest's tid.
 */
#pragma once
#include "features/enhancement/crest/CrestPage.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Section.h"
#include "ui/panel/UIBasePanel.h"
#include "views/enhance/UIEnchantSet.h"
#include "views/enhance/UIEquipEnchantOptionSlot.h"
#include "views/enhance/UIMaterialItemSlot.h"
#include "views/items/UICommonCombatPower.h"
#include "views/items/UINameValuePairSlot.h"

// Raises a crest's grade, once or up to a goal. From some grade on a failure can lower or destroy it.
class CrestGradePage : public ui::Section, public CrestPage, public TryingPage {
public:
    CrestGradePage(UICrestPanel* window, const char* name, const char* titleKey);

    // Worn crests stay in the bag here, whichever slot holds them, unlike on a CrestSlotPage,
    // which leaves out those worn in the other page's slots.
    bool Lists(const NetData::CrestInfoData&) const override { return true; }
    bool IsChosen(uint64_t gsn) const override { return gsn == chosen; }
    void Take(uint64_t gsn) override;
    void Clear() override { chosen = goal = 0; }
    uint32_t TakeSound() const override { return 50601; }
    void Show() override;
    bool MayTry() override;
    platform::Task<bool> Attempt() override;

    InvenObject targetSlot{this, "targetSlot"};
    FontColor targetNameText{this, "targetNameText"};
    ui::Text gradeText{this, "gradeText"};
    UICommonCombatPower combatPower{this, "combatPower"};
    ui::Text effectText{this, "effectText", "CrestEnchant_001"};
    ui::Button infoBtn{this, "infoBtn"};
    ui::List<UIEquipEnchantOptionSlot> optionList{this, "optionList"};
    FontColor cautionText{this, "cautionText"};
    UIEnchantSet targets{this, "targets"};
    UIMaterialItemSlot materialSlot{this, "materialSlot"};
    ui::Text costText{this, "costText", "CommonUI_0076"};
    UISimpleCostGroup costGroup{this, "costGroup"};
    ui::Button autoEnchantBtn{this, "autoEnchantBtn", "CommonUI_0078"},
        autoStopBtn{this, "autoStopBtn", "CommonUI_0026"}, enchantBtn{this, "enchantBtn", "CommonUI_0077"};

private:
    void ShowStep(const NetData::CrestInfoData& crest, uint32_t most);
    void ShowCaution(const NetData::CrestInfoData& crest, uint32_t most);
    void SetGoal(uint32_t grade);

    UICrestPanel& window;
    // A serial, 0 while no crest is taken.
    uint64_t chosen = 0;
    uint32_t goal = 0;  // at which a series stops; 0: none is chosen
};

// What each grade of a crest gives.
class UICrestOptionPopup : public UIBasePanel {
public:
    UICrestOptionPopup() : UIBasePanel({.form = Form::Dialog, .width = 480}) {}
    void AwakeInit() override;
    void LateInit(uint32_t crestTid);

    ui::Text titleText{this, "title", "CrestInfo_Desc_007"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Text infoText{this, "infoText", "CreatMainOptionInfoText_0001"},
        infoText2{this, "infoText2", "CreatMainOptionInfoText_0002"};
    RondoRect<UINameValuePairSlot> gradeList{this, "gradeList"};
};
// The argument type given when the dialog is opened; it has to match the parameter of LateInit, so
// change both together.
template <>
struct OpenArgs<UICrestOptionPopup> : Takes<uint32_t> {};
