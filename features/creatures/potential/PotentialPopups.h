/*
 * Declares the dialogs for a creature's reset and its breakthrough, as class templates over the
 * kind with a named class for pets and one for polymorphs. The templates hold the widgets and the
 * state, while the panel factories and OpenArgs refer to the named classes. The member bodies are
 * in the .cpp, which instantiates both kinds.
 */
#pragma once
#include "features/creatures/KindViews.h"
#include "features/creatures/potential/PotentialRow.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/OneRequest.h"
#include "ui/panel/UIBasePanel.h"
#include "views/creatures/UIPortraitCard.h"
#include "views/items/UINameValuePairSlot.h"

using ReturnedItems = std::vector<protocol::Shared<razevazurov_urediv::StackableItemCountInfo>>;

std::string StepsText(uint32_t from, uint32_t to);  // "Step 1 > Step 2", of breakthroughs

// Is all potential to be given up for what went into it?
template <class Kind>
class PotentialResetPopup : public UIBasePanel {
public:
    PotentialResetPopup() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}
    void AwakeInit() override;
    void LateInit(uint64_t gsn, ReturnedItems items);

    ui::Text txtTitle{this, "title", "CommonUI_0518"};
    ui::Button closeBtn{this, "closeBtn"};
    UIPortraitCard card{this, "card"};
    ui::Text nameText{this, "nameText"}, levelLocaleText{this, "levelTitle", "CommonUI_2085"},
        levelText{this, "levelText"};
    ui::Text noticeText{this, "mainText", "CommonUI_0525"};
    ui::List<InvenObject> returnItemList{this, "returnItemList"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"}, okBtn{this, "okBtn", "CommonUI_0027"};

private:
    void Reset();
    uint64_t targetGsn = 0;
    // Kept after LateInit because the cells read it by index and Reset checks it against what can
    // be carried before sending.
    ReturnedItems returned;
    // The function reads asking itself, so okBtn is disabled while the reset is under way and
    // can't send it twice.
    OneRequest asking{[this] { okBtn.SetInteractable(!asking); }};
};
class UIPetPotentialResetPopup : public PotentialResetPopup<creatures::Pets> {};
class UIPolymorphPotentialResetPopup : public PotentialResetPopup<creatures::Polymorphs> {};
// The types must match the parameters of LateInit, in the same order.
template <>
struct OpenArgs<UIPetPotentialResetPopup> : Takes<uint64_t, ReturnedItems> {};
template <>
struct OpenArgs<UIPolymorphPotentialResetPopup> : Takes<uint64_t, ReturnedItems> {};

// The new limits after a breakthrough, one after the other.
template <class Kind>
class PotentialLimitPopup : public UIBasePanel {
public:
    PotentialLimitPopup() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}
    void AwakeInit() override;
    void LateInit(uint64_t gsn);
    void Refresh() override;

    ui::Text txtTitle{this, "title", "CommonUI_1258"};
    UIPortraitCard card{this, "card"};
    ui::Text nameText{this, "nameText"}, stepText{this, "stepText"};
    ui::Text limitTitleText{this, "limitTitleText", "Creature_Limits"};
    ui::List<UINameValuePairSlot> limitList{this, "limitList"};
    ui::Button okBtn{this, "okBtn", "CommonUI_0027"};

private:
    Routine Reveal();
    uint64_t targetGsn = 0;
    // How many rows of limitList are visible so far; Reveal raises it to the number of limits, and
    // LateInit sets it back to 0.
    int revealed = 0;
};
class UIPetPotentialDetailPopup : public PotentialLimitPopup<creatures::Pets> {};
class UIPolymorphPotentialDetailPopup : public PotentialLimitPopup<creatures::Polymorphs> {};
template <>
struct OpenArgs<UIPetPotentialDetailPopup> : Takes<uint64_t> {};
template <>
struct OpenArgs<UIPolymorphPotentialDetailPopup> : Takes<uint64_t> {};
