/*
 * Lays out the window for filling or emptying a soul slot and the views it is made of.
 * SoulEquipBody sets the soul in the slot and the offered ones, both as SoulChoiceRow, beside a
 * SoulInfoView with the details. SoulEquipPopup holds the choice and the pending request for one
 * Kind, and two named classes make it a panel for pets and one for polymorphs.
 */
#pragma once
#include "features/creatures/souls/SoulKinds.h"
#include "platform/ui/Picture.h"
#include "rules/creatures/SoulWorth.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Tabs.h"
#include "ui/kit/UISkillIcon.h"
#include "ui/panel/UIBasePanel.h"
#include "views/creatures/UIPortraitCard.h"
#include "views/items/UICommonCombatPower.h"
#include "views/items/UINameValuePairSlot.h"

// A creature that could go into the slot, by what counts there.
struct SoulChoiceRow : ui::View {
    using View::View;
    UIPortraitCard card{this, "card"};
    FontColor nameText{this, "nameText"};
    ui::Text noteText{this, "noteDesc"};
    ui::Icon betterIcon{this, "betterIcon"};  // than what is in the slot
    // Shows the value of SoulRules::Decides for the slot, which is also the first thing offers are
    // ranked by.
    ui::Text potentialText{this, "potentialValue"};
    ui::Button selectBtn{this, "slotSelectBtn"};
    ui::Picture selectFrame{this, "selectFrame"};
};

// What a soul is worth in the slot, beside the one that is there now.
class SoulInfoView : public ui::View {
public:
    SoulInfoView(ui::Node* parent, const char* name);
    // The popup passes the chosen creature as soul, or the one in the slot if none is chosen. Both
    // pointers are therefore the same without a choice, and both null if the slot is empty as
    // well.
    template <class Kind>
    void Show(uint32_t slot, const typename Kind::Record* soul, const typename Kind::Record* now);

    UIPortraitCard card{this, "card"};
    FontColor nameText{this, "nameText"};
    ui::Text potentialTitle{this, "potentialTitle"}, potentialText{this, "potentialValue"};
    UICommonCombatPower combatPower{this, "combatPower"};
    ui::Text listTitle{this, "listTitle", "CommonUI_0487"};
    RondoRect<UINameValuePairSlot> potentialList{this, "potentialList"};
    ui::Text statTitle{this, "statTitle", "CommonUI_0540"};
    RondoRect<UINameValuePairSlot> statList{this, "statList"};
    ui::Tabs groupTabs{this, "groupTabs"};  // the slot's bonus, and skills
    ui::List<UINameValuePairSlot> bonusList{this, "bonusList"};
    // Has to be declared before skillList and noSkillText, which take it as their parent: members
    // are built in the order of declaration.
    ui::Group skillGroup{this, "skillGroup"};
    ui::List<UISkillIcon> skillList{&skillGroup, "skillList"};
    ui::Text noSkillText{&skillGroup, "noSkillText"};

private:
    void ShowGroup();
    void ShowStats(std::vector<EquipStatPair> stats, std::vector<EquipStatPair> before, bool isCompared);
    template <class Kind>
    void ShowBonus(const SoulWorth& worth, int only);
    template <class Kind>
    void ShowSkills(const SoulWorth& worth, uint64_t gsn);
};

struct SoulEquipBody : ui::View {
    using View::View;
    ui::Text nowTitle{this, "nowTitle", "CommonUI_0557"};
    // The same row type as in the list, so FillRow serves both.
    SoulChoiceRow nowRow{this, "nowRow"};
    ui::Text noneText{this, "noneText"};
    ui::Text listTitle{this, "listTitle", "CommonUI_1234"};
    RondoRect<SoulChoiceRow> soulList{this, "soulList"};
    ui::Text emptyText{this, "emptyText"};
    SoulInfoView info{this, "info"};
    ui::Button helpBtn{this, "helpBtn"};
};

// Chooses who goes into a slot for souls, or empties it.
template <class Kind>
class SoulEquipPopup : public UIBasePanel {
public:
    SoulEquipPopup() : UIBasePanel({.form = Form::Dialog, .width = 820}) {}
    void AwakeInit() override;
    void LateInit(uint32_t slot);
    void Refresh() override;

    ui::Text titleText{this, "title"};
    ui::Button closeBtn{this, "closeBtn"};
    SoulEquipBody body{this, "body"};
    ui::Button unequipBtn{this, "cancelBtn", "Polymorph_0018"}, equipBtn{this, "okBtn", "Polymorph_0019"};

private:
    using Tables = creatures::TablesOf<Kind>;
    using Record = typename Kind::Record;

    // Null if NetData has no entry for the slot or its soul isn't found among the owned ones, so
    // callers test it.
    const Record* Now() const;  // in the slot
    std::vector<uint64_t> Offered() const;
    void FillRow(const Record& soul, SoulChoiceRow& row);
    void Choose(uint64_t gsn);
    void Equip();
    void Ask(uint64_t gsn);  // 0 empties the slot

    uint32_t slot = 0;
    // A chosen of 0 means no choice. firstTid is a species, not a single creature, and is set by
    // the tutorial.
    uint64_t chosen = 0, firstTid = 0;
    // Gsns in the order shown. Refresh replaces them, and the list's row callback looks them up
    // here by position.
    std::vector<uint64_t> offered;
    OneRequest asking{[this] { Refresh(); }};
};
// A class of its own for each kind gives the factories, UIMgr::Close and OpenArgs a plain type to
// name.
class UIPetSoulEquipPopupNew : public SoulEquipPopup<creatures::Pets> {};
class UIPolymorphSoulEquipPopupNew : public SoulEquipPopup<creatures::Polymorphs> {};
// The one argument for opening the panel is the slot id that LateInit takes, so the two have to
// change together.
template <>
struct OpenArgs<UIPetSoulEquipPopupNew> : Takes<uint32_t> {};
template <>
struct OpenArgs<UIPolymorphSoulEquipPopupNew> : Takes<uint32_t> {};
