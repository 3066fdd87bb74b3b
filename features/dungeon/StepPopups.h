/*
 * Lays a dungeon's steps out side by side, one card to a step, in two kinds of window. Both
 * windows share a base that holds the title, the close button and the dungeon being shown, and
 * that reaches the scroll list through a hook which each window answers with its own member. The
 * rune window adds tabs and texts of its own on top of that.
 */
#pragma once
#include "features/dungeon/Doors.h"
#include "platform/ui/Picture.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/UIDynamicTab.h"
#include "ui/panel/UIBasePanel.h"

struct Stage_DungeonSubTable;
struct Stage_DungeonTable;

// A step of a dungeon that parties enter.
struct UIDungeonCommonListSlot : ui::View {
    UIDungeonCommonListSlot();
    void SetData(const Stage_DungeonTable& dungeon, const Stage_DungeonSubTable& step);

    ui::Picture imgDungeon{this, "imgDungeon"};
    ui::Text txtTitle{this, "txtTitle"}, txtPower{this, "txtPower"}, txtRewardLimit{this, "txtRewardLimit"};
    ui::Text txtLock{this, "txtLock"};
    ui::Button btnInfo{this, "btnInfo"};
    ButtonComponent btnParty{this, "btnParty", "ContentsMenu_107"}, btnEnter{this, "btnEnter", "CommonUI_0297"};

private:
    void OnClickBtn_Enter();
    const Stage_DungeonTable* dungeon = nullptr;
    const Stage_DungeonSubTable* step = nullptr;
};

// The steps of one dungeon, side by side.
class DungeonStepPopup : public UIBasePanel {
public:
    DungeonStepPopup() : UIBasePanel({.form = Form::Dialog, .width = 1000}) {}
    void AwakeInit() override;
    void Refresh() override;

    ui::Text txtTitle{this, "title"};
    ui::Button btnClose{this, "btnClose"};

protected:
    void ShowSteps(const Stage_DungeonTable* to, uint32_t step);  // closes without any

    const Stage_DungeonTable* dungeon = nullptr;

private:
    // Lets the base work on a list that belongs to the derived window. That list is a member of
    // the derived class, so it does not exist yet while the base constructor runs: call this after
    // construction, for instance from AwakeInit or later.
    virtual RondoHorizontalRect<UIDungeonCommonListSlot>& List() = 0;
};

class UIDungeonAccessoryDungeonPopup : public DungeonStepPopup {
public:
    void LateInit(uint32_t dungeonTid, uint32_t step);
    RondoHorizontalRect<UIDungeonCommonListSlot> scrollList{this, "scrollList"};

private:
    RondoHorizontalRect<UIDungeonCommonListSlot>& List() override { return scrollList; }
};

// Runes have a dungeon for each day, crests a single one.
class UIDungeonRuneDungeonPopup : public DungeonStepPopup {
public:
    void AwakeInit() override;
    void OnPanelEnable() override;
    void LateInit(uint32_t dungeonTid, uint32_t step);
    void Refresh() override;

    ui::Tabs contentMenuTab{this, "contentMenuTab"};
    ui::Text txtOpenDay{this, "txtOpenDay"}, txtRewardLimit{this, "txtRewardLimit"};
    RondoHorizontalRect<UIDungeonCommonListSlot> scrollList{this, "scrollList"};

private:
    RondoHorizontalRect<UIDungeonCommonListSlot>& List() override { return scrollList; }
    void ChooseTab(int tab);
};
