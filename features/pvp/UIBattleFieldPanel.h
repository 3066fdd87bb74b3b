/*
 * Declares the contest panel, its tree of views and the state that steers it. Views are
 * constructed with their parent, so a group has to be declared before what lies in it. What is
 * visible follows from contest, isLoaded and closed: Load clears isLoaded, a good reply sets it,
 * and Refresh then works out closed.
 */
#pragma once
#include "features/pvp/ContestPages.h"
#include "ui/kit/UIDynamicTab.h"
#include "ui/panel/UIBasePanel.h"

// The contests between players, a tab each: one's standing, its rewards, and the way into a battle.
class UIBattleFieldPanel : public UIBasePanel {
public:
    UIBattleFieldPanel() : UIBasePanel({.form = Form::Full}) {}
    void AwakeInit() override;
    // Call it on each opening with the wanted tab; it forgets the contest of the last visit and
    // may close the panel if none can be chosen.
    void LateInit(BattleFieldContentType tab);
    void Refresh() override;
    void Close(float delayTime = 0) override;
    void OnPanelEnable() override;

    ui::Text titleText{this, "titleText", "CommonUI_0235"}, goldText{this, "goldText"};
    ui::Button closeBtn{this, "closeBtn"};
    UIDynamicTab contentMenuTab{this, "contentMenuTab"};

    ui::Group contents{this, "contents"};
    ui::Group bar{contents, "bar"};
    ui::Icon ticketImage{bar, "ticketImage"};
    ui::Text countText{bar, "countText"};
    ui::Button ticketInfoButton{bar, "ticketInfoButton"}, helpButton{bar, "helpButton"};
    ui::Group main{contents, "main"};
    UIBattleFieldPlayerInfoSlot playerInfoSlot{main, "playerInfoSlot"};
    UICartelContents duelPage{main, "duelPage"};
    UIBattleArenaContent arenaPage{main, "arenaPage"};
    ui::Group closedPage{main, "closedPage"};
    ui::Text dimLockText{closedPage, "dimLockText"};

    ui::Group dataRefresh{this, "dataRefresh"};
    ui::Text refreshTitle{dataRefresh, "refreshTitle", "ContestUI_001"};
    ui::Text refreshText{dataRefresh, "refreshText", "ContestUI_002"};
    ui::Button refreshButton{dataRefresh, "refreshButton", "CommonUI_0265"};

private:
    void ClickContentMenuBtn(int tab);
    void Load();
    Routine FollowTime();
    void ShowTickets();

    const Contest* contest = nullptr;  // whose tab is on
    // True from a good reply until the next Load or LateInit; while it is true, contest isn't
    // null.
    bool isLoaded = false;
    // FollowTime compares this with the present reason to notice a change, so Refresh must keep it
    // up to date.
    std::string closed;  // why, when it is
    OneRequest asking{[this] { Refresh(); }};
};
