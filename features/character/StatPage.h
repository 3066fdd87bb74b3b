#pragma once
#include "rules/units/BaseStats.h"
#include "ui/framework/kit/FontColor.h"
#include "ui/framework/kit/RondoRect.h"
#include "ui/framework/kit/Tabs.h"

// A base stat, and what it does for others.
struct UIStatSetSlot : ui::View {
    FontColor statNameText{this, "nameText"}, statValueText{this, "valueText"};
    ui::Text effectsText{this, "effectsDesc"};
    ui::Button minusBtn{this, "minusBtn"}, plusBtn{this, "plusBtn"};
};
struct StatLine : ui::View {
    ui::Text nameText{this, "nameText"}, valueText{this, "valueText"};
};

// Spends the points of new levels on the four base stats, and lists all that the character can. What isn't applied is
// dropped on every way out.
class StatPage : public ui::View {
public:
    StatPage(Node* parent, const char* name);
    void Refresh();
    void SelectPage(int page);  // 0: points, 1: all stats
    void CancleStatSetting();

    ui::Text haveStatText{this, "haveStatText", "CommonUI_1916"}, haveStatNumText{this, "haveStatNumText"};
    ui::Choice pages{this, "pages"};
    RondoRect<UIStatSetSlot> statSetScroll{this, "statSetScroll"};
    RondoRect<StatLine> statDetailScroll{this, "statDetailScroll"};
    ui::Button resetButton{this, "resetBtn", "CommonUI_0007"}, cancleButton{this, "undoBtn", "CommonUI_1919"},
        decideButton{this, "applyBtn", "CommonUI_1920"};

private:
    void ShowPoints();
    void ShowDetails();
    void ShowButtons();
    void Change(int stat, int by);
    bool MayAdd(int stat) const;
    void SendAddStats();
    void ResetStatSetting();
    int page = 0;
    bool isAsking = false;  // one request at a time
};
