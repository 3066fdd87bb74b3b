/*
 * Declares the tower's tab with its list of floors, the dialog that offers a party two floors, and
 * the result panel with its way to the next floor. The tab hands its open and selected floors to
 * the slots, which hold no floor of their own. The dialog and the result panel keep a pointer to a
 * table row that they do not own, and both allow for it being null.
 */
#pragma once
#include "features/dungeon/run/Results.h"
#include "ui/doors/Dungeon.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/RondoRect.h"

// The header uses the row only through pointers and references, so the declaration is enough and
// the table's header stays out of it.
struct Stage_InfiniteTowerTable;

// A floor in the list, and what became of it.
struct UIProveFloorSlot : ui::View {
    void SetData(const Stage_InfiniteTowerTable& row, uint32_t openFloor, bool isSelected);

    ui::Text txtFloor{this, "nameText"}, clearText{this, "clearText", "CommonUI_1142"};
    ui::Group selectFrame{this, "selectFrame"};
    ui::Button btnFloor{this, "slotButton"};
};

// The proving tower's tab: parties climb it, and its rewards come back with each reset.
class UIProveTowerContent : public ui::View {
public:
    UIProveTowerContent(Node* parent, const char* name);
    UIProveTowerContent(Node& parent, const char* name) : UIProveTowerContent(&parent, name) {}
    void RefreshUI();
    void ChooseOpenFloor();
    void Leave();  // its badges go until tomorrow

    RondoVerticalRect<UIProveFloorSlot> scrollFloor{this, "scrollFloor"};
    ui::Text txtInfoFloor{this, "txtInfoFloor"};
    ui::Button btnInfo{this, "btnInfo"};
    ui::Text timeTitle{this, "timeTitle", "CommonUI_1634"}, txtTimeValue{this, "txtTimeValue"};
    ui::Text missionTitle{this, "missionTitle", "TowerUI_021"}, txtMission{this, "txtMission"};
    ui::Text powerTitle{this, "powerTitle", "CommonUI_1908"}, powerText{this, "powerText"};
    ui::Text hintTitle{this, "hintTitle", "CommonUI_1644"}, txtHint{this, "txtHint"};
    ui::Text rewardTitle{this, "rewardTitle", "CommonUI_0256"}, txtRewardCountInfo{this, "txtRewardCountInfo"};
    RondoRect<InvenObject> scrollReward{this, "scrollReward"};
    ui::Text txtResetInfo{this, "txtResetInfo", "TowerUI_036"};
    ui::Text txtOpenInfoTitle{this, "openTitle", "TowerUI_037"}, txtOpenInfo{this, "openText", "TowerUI_035"};
    ButtonComponent btnParty{this, "btnParty", "ContentsMenu_107"}, btnEnter{this, "btnEnter", "CommonUI_0297"};

private:
    void Select(uint32_t floor);
    void OnClickBtn_Enter();
    void OnClickBtn_Party();
    // selectFloor stays 0 until ChooseOpenFloor or Select sets it, so ChooseOpenFloor should come
    // before a plain RefreshUI.
    uint32_t openFloor = 1, selectFloor = 0;
};

// Which floor a party climbs: the leader's, or the lowest of the others.
class UIProveFloorSelectPopup : public UIBasePanel {
public:
    UIProveFloorSelectPopup() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}
    void AwakeInit() override;
    // Pass 0 to offer the leader's own floor first; another number takes its place, up to the last
    // floor.
    void LateInit(uint32_t floor);

    ui::Text txtNotice{this, "title", "CommonUI_1645"};
    ui::Choice floorChoice{this, "floorChoice"};
    ui::Text txtRewardCountInfo{this, "rewardText"}, txtWeight{this, "weightText", "CommonUI_0662"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"}, okBtn{this, "okBtn", "CommonUI_0027"};

private:
    void Offer(int choice);
    void Choose(int at);
    // floors[0] is the wanted or the leader's floor, floors[1] the lowest of the others; the
    // indices match the positions in floorChoice.
    uint32_t wanted = 0, floors[2] = {};
    // Null when no row was found for the choice, and okBtn then does nothing.
    const Stage_InfiniteTowerTable* chosen = nullptr;
};

// Shows what a run in the tower gave. Btn_Next appears only in dungeon mode, with enough members
// and a floor above, and only the leader can press it.
class UIProveSuccessResultPanel : public RunResultPanel {
public:
    void AwakeInit() override;
    void LateInit(const RunResult& result);

    ui::Text expTitle{this, "expTitle", "CommonUI_1320"}, expText{this, "expText"},
        rewardTitle{this, "rewardTitle", "CommonUI_0023"};
    RondoRect<InvenObject> rewards{this, "rewardList"};
    ui::Text emptyText{this, "emptyText", "TowerUI_017"};
    ui::Text timeText{this, "timeText"};
    ui::Button Btn_Exit{this, "exitBtn", "CommonUI_0174"}, Btn_Next{this, "okBtn", "TowerUI_002"};

private:
    // Gives the base panel access to this panel's own text.
    ui::Text& TimeText() override { return timeText; }
    void GoUp();
    // Null counts as the top floor and leaves the name empty.
    const Stage_InfiniteTowerTable* floor = nullptr;
};
