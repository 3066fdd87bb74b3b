/*
 * Declares the trait window with its widgets and the state that its methods share. Saved points
 * aren't kept here but read from NetData; the members hold the trial changes, their sum with the
 * saved points, and the tree being shown. Whoever alters changes, preset or treeClass has to call
 * Refresh afterwards or, as Change does, renew levels and redraw the parts concerned.
 */
#pragma once
#include "features/traits/CharacteristicSlot.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/UICommonPreset.h"
#include "ui/panel/UIBasePanel.h"
#include "views/items/UICommonCombatPower.h"

// The trait trees of the character's classes. Points are tried out here and count once they are saved; whoever leaves
// a tree with unsaved ones is asked first.
class CharacteristicPanel : public UIBasePanel {
public:
    CharacteristicPanel() : UIBasePanel({.form = Form::Full}) {}
    void AwakeInit() override;
    void LateInit();
    void Refresh() override;
    void Close(float delayTime = 0) override;
    void OnPanelDisable() override;

    ui::Text Text_Title{this, "title", "ContentsMenu_147"};
    ui::Button CloseBtn{this, "closeBtn"};
    ui::Tabs classTab{this, "classTab"};

    ui::Section treeSide{this, "treeSide", "CommonUI_0506"};
    UINamedPreset commonPreset{treeSide, "commonPreset"};
    RondoRect<CharacteristicSlot> lines{treeSide, "lines"};

    ui::Section pointSide{this, "pointSide", "MakeItemSubCategory_7006"};
    ui::Group points{pointSide, "points"};
    ui::Text useTitle{points, "useTitle", "CommonUI_1796"}, useText{points, "useText"};
    ui::Text leftTitle{points, "leftTitle", "CommonUI_1797"}, leftText{points, "leftText"};
    ui::Text extraTitle{points, "extraTitle", "CommonUI_1798"}, extraText{points, "extraText"};
    ui::Item skillIcon{pointSide, "skillIcon"};
    ui::Text nameText{pointSide, "nameText"};
    FontColor levelText{pointSide, "lvText"};
    ui::Button InfoButton{pointSide, "helpBtn"};
    UICommonCombatPower combatPower{pointSide, "combatPower"};
    ui::Button btn_minus{pointSide, "btnMinus"};
    ui::Text levelNumText{pointSide, "levelNumText"};
    ui::Button btn_plus{pointSide, "btnPlus"};
    FontColor warningText{pointSide, "warningText"};
    ui::Button Btn_Source{pointSide, "sourceBtn", "CommonUI_0179"};
    ui::Text conditionHeader{pointSide, "conditionHeader", "CommonUI_1288"}, conditionText{pointSide, "conditionText"};
    ui::Text effectHeader{pointSide, "effectHeader", "CommonUI_0593"}, effectText{pointSide, "effectText"};
    ui::Text nextHeader{pointSide, "nextHeader", "CommonUI_2007"}, nextText{pointSide, "nextText"};

    ui::Button Btn_AllReset{this, "resetBtn", "CommonUI_2004"}, Btn_Save{this, "saveBtn", "CommonUI_1799"};

private:
    using Leave = platform::Callback<void()>;
    void AddPointCheck(Leave leave);  // asks first when something isn't saved
    bool IsChanged() const;
    int FreePoints() const;  // with those that are being tried out
    void Change(int by);
    Routine Save();
    Routine Reset();
    Routine SwitchPreset(uint32_t index);
    // A template through its auto parameter, with its body in CharacteristicPanel.cpp, so it can
    // be called only from there.
    void Settle(const auto& reply, const char* toast);

    void BuildTree();
    void Choose(uint32_t trait);
    void ShowTabs();
    void SelectTab(int tab);
    void ShowPoints();
    void ShowSelected();
    void ShowSkill(const Skill_TraitTable& trait);
    void ShowTrait(const Skill_TraitTable& trait);
    void Show(ui::Text& header, ui::Text& text, std::string_view what);

    // Signed differences to the saved points of the current preset. Entries of 0 may remain.
    Traits::Changes changes;  // of points, by trait
    // Always computed anew from the saved points and the changes, never edited by itself.
    Traits::Points levels;    // with them
    // Renewed with each BuildTree; the conditions of a trait are checked against it.
    Traits::Bearer bearer;
    // The class type of the tree on show, and the id of the chosen trait, with 0 for none.
    uint32_t preset = 0, treeClass = 0, selected = 0;
    // Lines of table rows as they are shown, none of them empty.
    std::vector<std::vector<const Skill_TraitTable*>> tree;
    // The slots are given its address, so it has to stay in place as long as they do.
    ui::Callback<void(uint32_t)> select;
    // Tells Close that the question about unsaved points has been dealt with.
    bool isLeaving = false;
};
