#pragma once
#include "ui/kit/UIDynamicTab.h"
#include "ui/panel/UIBasePanel.h"

struct Rune_HelpInfoTable;

struct RuneGuideCard : ui::View {
    void Init(const Rune_HelpInfoTable& row);
    ui::Item runeImg{this, "item"};
    ui::Text runeNameText{this, "nameText"}, infoText{this, "infoDesc"};
};

// What runes there are and what they can do: the sets, then the options of each grade.
class UIRuneAllInfoPopup : public UIBasePanel {
public:
    UIRuneAllInfoPopup() : UIBasePanel({.form = Form::Dialog, .width = 720}) {}
    void AwakeInit() override;
    void LateInit();

    ui::Text title{this, "title", "CommonUI_1318"};
    ui::Button closeBtn{this, "closeBtn"};
    UIDynamicTab mainDynamicTab{this, "mainTab"}, gradeDynamicTab{this, "gradeTab"};
    RondoRect<RuneGuideCard> cards{this, "guideScroll"};

private:
    void ShowCategory(uint8_t category);
    void ShowCards(uint8_t category, uint8_t subCategory);
};
