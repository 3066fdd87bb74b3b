#pragma once
#include "features/dungeon/boss/UIBossContent.h"
#include "platform/ui/Picture.h"
#include "ui/doors/Dungeon.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/UIDynamicTab.h"
#include "ui/panel/UIBasePanel.h"

struct Boss_InfoTable;
struct MonsterTable;

// A boss: where it lives, and whether it is there or how long one waits for it.
struct UIBossSlot : ui::View {
    UIBossSlot();
    void SetData(const Boss_InfoTable& of, size_t at);
    void RefreshUI();

    ui::Picture ground{this, "ground"}, BossImage{this, "bossImage"};
    ui::Text TextTitleName{this, "titleText"}, TextBossName{this, "nameText"};
    ui::Text TextLevel{this, "levelText"}, TextPlace{this, "placeText"};
    ui::Text TextTimeTitle{this, "timeTitle", "CommonUI_0107"}, TextTime{this, "timeText"};
    ui::Text TextBossAppear{this, "hereText", "CommonUI_1721"};
    ui::Button slotDetailBtn{this, "infoBtn"};
    ui::Button slotAutoMoveBtn{this, "walkBtn", "CommonUI_0193"}, slotMoveBtn{this, "teleportBtn", "CommonUI_0044"};
    ui::Button slotMoveOnceBtn{this, "dungeonBtn", "CommonUI_1511"};

private:
    void Go(bool walks);
    const MonsterTable* monster = nullptr;
    uint32_t spawn = 0;
};

// The bosses of the field, a tab for each kind and one below it for each land; then those that parties go to.
class UIBossPanel : public UIBasePanel {
public:
    UIBossPanel() : UIBasePanel({.form = Form::Full}) {}
    void AwakeInit() override;
    void LateInit(uint32_t contentType, uint32_t subTab);
    void OnPanelEnable() override;
    void OnPanelDisable() override;

    ui::Text TitleText{this, "title", "ContentsMenu_133"};
    ui::Button CloseButton{this, "closeBtn"};
    UIDynamicTab TabMain{this, "tabMain"}, TabSub{this, "tabSub"};
    RondoHorizontalRect<UIBossSlot> ScrollItem{this, "scrollItem"};
    UIBossContent content{this, "content"};

private:
    void CallBackMainTab(int kind);
    void CallBackSubTab(int land);
    void RefreshBossList();
    void Leave();  // what was listed is known now

    const Boss_InfoTable *chosen = nullptr, *listed = nullptr;
    eContentsType shown{};  // none for the field
    uint32_t wanted = 0;    // the step that the window was opened for
};
