/*
 * Declares the page that enchants one accessory slot, and the row it fills for each grade of that
 * slot. The page draws the worn item, its stats and the price itself, while the rows go into a
 * list that the caller hands to ShowGrades. Choose must name a slot before anything is shown or
 * tried.
 */
#pragma once
#include "features/enhancement/EnhanceWindow.h"
#include "features/enhancement/accessory/AccessorySlots.h"
#include "platform/ui/Picture.h"
#include "platform/ui/Slider.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Section.h"
#include "views/enhance/UIMaterialItemSlot.h"
#include "views/items/UICommonCombatPower.h"
#include "views/items/UINameValuePairSlot.h"

// A grade of a slot: how complete it is, or what opens it.
struct AccessoryGradeSlot : ui::View {
    // stateText holds either the hint that the grade may be opened or the condition it still waits
    // for.
    ui::Text gradeText{this, "nameText"}, stateText{this, "stateDesc"};
    ui::Gauge gauge{this, "gauge"};
    ui::Text completionText{this, "completionValue"};
    ui::Button slotSelectBtn{this, "slotSelectBtn"};
    ui::Picture SlotSelect{this, "selectFrame"};
};

// Enchants a slot. Each success completes its grade a little more and raises what is worn there.
class AccessoryGradePage : public ui::Section, public TryingPage {
public:
    AccessoryGradePage(EnhanceWindow* window, const char* name, const char* titleKey);
    void Choose(accessories::eEquipSlotType slot);
    void ShowGrades(RondoRect<AccessoryGradeSlot>& list);
    void Show() override;
    bool MayTry() override;
    platform::Task<bool> Attempt() override;
    void Ended() override;

    InvenObject targetSlot{this, "targetSlot"};
    FontColor targetNameText{this, "targetNameText"};
    UICommonCombatPower combatPower{this, "combatPower"};
    ui::Text riseText{this, "riseText", "CommonUI_1309"}, riseValue{this, "riseValue"};
    ui::List<UINameValuePairSlot> optionList{this, "optionList"};
    ui::Text emptyText{this, "emptyText", "CommonUI_2014"};
    // This slot, costText and costGroup form the price and are shown or hidden together.
    UIMaterialItemSlot materialSlot{this, "materialSlot"};
    ui::Text costText{this, "costText", "CommonUI_0076"};
    UISimpleCostGroup costGroup{this, "costGroup"};
    ButtonComponent enchantBtn{this, "enchantBtn", "CommonUI_0077"};

private:
    void ShowOptions(uint32_t accessoryTid);
    void ShowGrade(uint32_t at, AccessoryGradeSlot& row);
    std::string Condition(uint32_t at) const;
    void Take(uint32_t at);
    bool IsComplete() const;

    // Bound to the pointer given to the constructor, which must therefore not be null and has to
    // outlive the page.
    EnhanceWindow& window;
    accessories::eEquipSlotType slot{};
    // Counted from 1; 0 stands for a slot without an open grade.
    uint32_t grade = 0;
    // Set by Take, read by MayTry, and cleared by Attempt and again by Ended.
    bool opens = false;  // the next attempt only opens the grade
};
