#pragma once
#include "features/pvp/ContestSlots.h"
#include "ui/kit/RondoRect.h"

// Duels: opponents to choose from, and others for them after a while.
class UICartelContents : public ui::View {
public:
    UICartelContents(ui::Node* parent, const char* name);
    UICartelContents(ui::Node& parent, const char* name) : UICartelContents(&parent, name) {}
    void Show(const Contest& contest);
    void Draw(bool isChange = false);  // asks for opponents; others for those who are there only now and then
    void ShowTime();

    ui::Group head{this, "head"};
    ui::Text listTitle{head, "listTitle", "Pvp_Record_0002"};
    ui::Button changeInfoButton{head, "changeInfoButton", "CommonUI_0274"};
    RondoVerticalRect<UICommonBattlePlayerSlot> opponents{this, "opponents"};
    ui::Text emptyText{this, "emptyText", "CommonUI_1783"};

private:
    const Contest* contest = nullptr;
    OneRequest asking{[this] { Show(*contest); }};
};

// Battles of teams: the way from joining the queue to the moment in which everybody is ready.
class UIBattleArenaContent : public ui::View {
public:
    UIBattleArenaContent(ui::Node* parent, const char* name);
    UIBattleArenaContent(ui::Node& parent, const char* name) : UIBattleArenaContent(&parent, name) {}
    void Show(const Contest& contest);
    void ShowTime();

    ui::Text infoText{this, "infoText"};
    ui::Text matchingStateText{this, "matchingStateText"}, matchingCntText{this, "matchingCntText"};
    ui::Button matchingStartBtn{this, "matchingStartBtn", "CommonUI_0289"};
    ui::Button matchingBtn{this, "matchingBtn", "CommonUI_0292"};
    ui::Button matchingReadyBtn{this, "matchingReadyBtn"};
    ui::Button matchingReadyCancleBtn{this, "matchingReadyCancleBtn", "CommonUI_0292"};

private:
    void Join();
    const Contest* contest = nullptr;
    OneRequest asking{[this] { Show(*contest); }};
};
