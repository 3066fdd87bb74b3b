/*
 * Declares the views for the two overall accessory scores: a page with one block per score, and a
 * popup with all steps of one of them. The page derives from TryingPage but has nothing to
 * attempt. ShowTotal writes into a power display and a list owned by the caller, so the total can
 * stand outside the page.
 */
#pragma once
#include "features/enhancement/EnhanceWindow.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Section.h"
#include "views/enhance/UIEquipEnchantOptionSlot.h"
#include "views/items/UICommonCombatPower.h"
#include "views/items/UINameValuePairSlot.h"

// One of the two scores of all slots together: how far it has come, and what the next step brings.
class AccessoryScore : public ui::View {
public:
    AccessoryScore(ui::Node* parent, const char* name) : View(parent, name) {}
    AccessoryScore(ui::Node& parent, const char* name) : AccessoryScore(&parent, name) {}
    // The caller supplies the value; type decides which steps it is measured against.
    void Show(uint8_t type, const char* titleKey, uint32_t value);

    ui::Text scoreTitle{this, "scoreTitle"}, scoreValue{this, "scoreValue"};
    ui::Text stepText{this, "stepText"}, nextText{this, "nextText"};
    ui::List<UIEquipEnchantOptionSlot> statList{this, "statList"};
    ui::Button allInfoBtn{this, "allInfoBtn", "CommonUI_0422"};
};

class AccessoryScorePage : public ui::Section, public TryingPage {
public:
    AccessoryScorePage(EnhanceWindow* window, const char* name, const char* titleKey)
        : Section(window, name, titleKey) {}
    void Show() override;
    void ShowTotal(UICommonCombatPower& power, RondoRect<UINameValuePairSlot>& list);
    // Refuses every attempt; the Attempt below is there to complete the interface.
    bool MayTry() override { return false; }
    platform::Task<bool> Attempt() override { co_return false; }

    AccessoryScore grades{this, "grades"}, completions{this, "completions"};
};

// All steps of a score.
struct AccessoryStepSlot : ui::View {
    // Mind that valueText is bound to the node scoreValue, unlike its neighbours, which share
    // their node's name.
    ui::Text nameText{this, "nameText"}, valueText{this, "scoreValue"}, statsDesc{this, "statsDesc"};
};
class UIAccessoryCompletionAllPopup : public UIBasePanel {
public:
    UIAccessoryCompletionAllPopup() : UIBasePanel({.form = Form::Dialog, .width = 560}) {}
    void AwakeInit() override;
    void LateInit(uint8_t type, uint32_t value);

    // Has no fixed text, since LateInit picks the title by score.
    ui::Text titleText{this, "title"};
    ui::Button closeBtn{this, "closeBtn"};
    RondoRect<AccessoryStepSlot> stepList{this, "stepList"};
};
// Has to list the same types in the same order as the parameters of LateInit.
template <>
struct OpenArgs<UIAccessoryCompletionAllPopup> : Takes<uint8_t, uint32_t> {};
