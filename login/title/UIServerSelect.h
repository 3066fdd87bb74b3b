/*
 * Declares the server dialog and the two kinds of row that its lists repeat. The dialog owns a
 * snapshot of slot data and group numbers, which Refresh rebuilds, and the mark, which outlasts a
 * refresh.
 */
#pragma once
#include "login/Doors.h"
#include "login/title/ServerList.h"
#include "ui/panel/UIBasePanel.h"

// One server's row. It holds no data of its own: UIServerSelect::Fill sets what varies, and the
// texts with a key here are only shown or hidden.
struct UIServerSlot : ui::View {
    ui::Mark serverlimitColor{this, "serverlimitColor"};
    ui::Text nameText{this, "nameText"};
    ui::Group lockObj{this, "lockObj"};
    ui::Text lockText{this, "lockText"};
    ui::Text newText{this, "newText", "CommonUI_1419"};
    ui::Text recommendText{this, "recommendText", "Ranking_Category_5008"};
    ui::Text characterCountText{this, "characterCountText"};
    ui::Group slotSelect{this, "slotSelect"};
    ui::Button slotSelectBtn{this, "slotSelectBtn"};
};

// A list inside a list: each group row carries its own server rows, of the same type as in the
// flat view.
struct UIServerGroupSlot : ui::View {
    ui::Text serverNameText{this, "serverNameText"};
    ui::List<UIServerSlot> slotParentTr{this, "slotParentTr"};
};

// All game servers, by group or in one list, and the way to the marked one.
class UIServerSelect : public UIBasePanel {
public:
    UIServerSelect() : UIBasePanel({.form = Form::Dialog, .width = 820, .height = 580}) {}
    void AwakeInit() override;
    void Refresh() override;
    void Close(float delayTime = 0) override;

private:
    // Serves both views, so a change to how a server looks belongs there once.
    void Fill(ui::List<UIServerSlot>& list, const std::vector<ServerSlotData>& slots);
    void ShowView(bool isByGroup);
    void OnClickBtn_SlotSelect(int32_t server);
    void OnClickBtn_ServerConnect();

    ui::Text title{this, "title", "PCCreationUI_0001"};
    ui::Text serverText{this, "serverText", "PCCreationUI_0009"};
    ui::Text serverNameText{this, "serverNameText"};
    ui::Button serverGroupBtn{this, "serverGroupBtn", "CommonUI_1042"};
    ui::Button serverListBtn{this, "serverListBtn", "CommonUI_1043"};
    ui::Group serverGroupObj{this, "serverGroupObj"};
    ui::List<UIServerGroupSlot> serverGroupScrollRect{serverGroupObj, "serverGroupScrollRect"};
    ui::Group serverListObj{this, "serverListObj"};
    ui::List<UIServerSlot> serverListScrollRect{serverListObj, "serverListScrollRect"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Button connetServerBtn{this, "connetServerBtn", "CommonUI_1885"};

    // -1 means that no server is marked; connecting is then disabled.
    int32_t selectServerID = -1;
    // Has all servers, in the order of the flat view. The group rows get filtered copies.
    std::vector<ServerSlotData> slotDataList;
    std::vector<uint32_t> serverGroupList;
};
