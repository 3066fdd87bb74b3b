#pragma once
#include "platform/ui/Picture.h"
#include "platform/ui/Slider.h"
#include "rules/units/BaseStats.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Tabs.h"

// One of the four base stats, as high as the highest of them lets it stand.
struct UICharacterStatInfoSlot : ui::View {
    void Init(int statType, int64_t value, int64_t maxValue);

    ui::Text statTypeText{this, "nameText"};
    FontColor statValueText{this, "valueText"};
    ui::Gauge sliderImg{this, "gauge"};
};
// It can be raised, which does something for others.
struct UIStatSetSlot : UICharacterStatInfoSlot {
    ui::Text effectsText{this, "effectsDesc"};
    ui::Button minusBtn{this, "minusBtn"}, plusBtn{this, "plusBtn"};
    ui::Button statBtn{this, "slotSelectBtn"};
    ui::Picture selectEffect{this, "selectFrame"};
};

// What one of them is made of. Only the class's share and the points are known apart.
struct StatSources : ui::View {
    using View::View;
    void Show(int stat);

    ui::Text basicText{this, "basicText", "Quest_020"}, basicInfo{this, "basicInfoValue"};
    ui::Text divisionText{this, "divisionText", "CommonUI_1749"}, divisionInfo{this, "divisionInfoValue"};
    ui::Text equipText{this, "equipText", "CommonUI_1913"}, equipInfo{this, "equipInfoValue"};
    ui::Text runeText{this, "runeText", "CommonUI_1914"}, runeInfo{this, "runeInfoValue"};
    ui::Text collectionText{this, "collectionText", "ContentsMenu_132"}, collectionInfo{this, "collectionInfoValue"};
    ui::Text polymorphText{this, "polymorphText", "CommonUI_0226"}, polymorphInfo{this, "polymorphInfoValue"};
    ui::Text petText{this, "petText", "CommonUI_0227"}, petInfo{this, "petInfoValue"};
    ui::Text buffText{this, "buffText", "Option_0638"}, buffInfo{this, "buffInfoValue"};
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
    ui::Button helpBtn{this, "helpBtn"};
    ui::Choice pages{this, "pages"};
    RondoRect<UIStatSetSlot> statSetScroll{this, "statSetScroll"};
    StatSources getStatInfo{this, "getStatInfo"};
    ui::Text huntPointText{this, "huntPointText", "Pvp_Record_0018"}, huntPoint{this, "huntPointValue"};
    ui::Text warPointText{this, "warPointText", "Pvp_Record_0019"}, warPoint{this, "warPointValue"};
    ui::Text totalPointText{this, "totalPointText", "CommonUI_1917"}, totalPoint{this, "totalPointValue"};
    ui::Text mainSubjectText{this, "mainTitleText"};
    RondoRect<StatLine> statDetailScroll{this, "statDetailScroll"};
    ui::Text subSubjectText{this, "subTitleText"};
    RondoRect<StatLine> subStatDetailScroll{this, "subStatDetailScroll"};
    ui::Button resetButton{this, "resetBtn", "CommonUI_0007"}, cancleButton{this, "undoBtn", "CommonUI_1919"},
        decideButton{this, "applyBtn", "CommonUI_1920"};

private:
    void ShowPoints();
    void ShowSources();
    void ShowDetails();
    void ShowGroup(uint32_t group, ui::Text& heading, RondoRect<StatLine>& list);
    void ShowButtons();
    void Change(int stat, int by);
    bool MayAdd(int stat) const;
    void SendAddStats();
    void ResetStatSetting();
    int page = 0;
    int source = -1;  // the stat whose sources show
    OneRequest asking{[this] { Refresh(); }};
};
