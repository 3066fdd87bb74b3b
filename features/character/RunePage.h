#pragma once
#include "features/character/GearPage.h"
#include "ui/panel/UIBasePanel.h"

struct RuneBonusLine : ui::View {
    ui::Text bonusText{this, "bonusDesc"};
};

// The six runes of the current preset, and which sets are complete. Runes that count for one shine.
class RunePage : public ui::View {
public:
    RunePage(Node* parent, const char* name);
    void Refresh();
    void ShineOn(uint64_t rune) { justWorn = rune; }  // when it shows next

    RondoRect<UIChaEquipSlot> runeSlotList{this, "runeSlotList"};
    ui::Text runeSetEffectText{this, "setTitleText", "Rune_CategoryTitle_001"};
    RondoRect<RuneBonusLine> runeSetEffectRondo{this, "setScroll"};
    ui::Text runeSetEffectEmptyText{this, "setEmptyText", "CommonUI_1921"};
    ui::Button runeDetailInfoBtn{this, "runeDetailBtn", "CommonUI_1318"}, runeAllInfoBtn{this, "runeGuideBtn"};

private:
    void OnRune(const InvenSlotData& rune);
    uint64_t selected = 0, justWorn = 0;
};

// What each equipped rune gives, and the sum of all sub-options.
class UIRuneDetailInfoPopup : public UIBasePanel {
public:
    UIRuneDetailInfoPopup() : UIBasePanel({.form = Form::Dialog, .width = 480}) {}
    void AwakeInit() override;
    void Refresh() override;

    struct Line : ui::View {
        ui::Text nameText{this, "nameText"}, valueText{this, "valueText"};
    };
    ui::Text titleText{this, "title", "CommonUI_1314"};
    ui::Button closeBtn{this, "closeBtn"};
    RondoRect<Line> statScroll{this, "statScroll"};
    ui::Text emptyText{this, "statEmptyText", "CommonUI_1316"};
};
