/*
 * Declares a full panel with tabs, a strip about the chosen event and one content for each type of
 * event it can show. The contents are members and live as long as the panel, so a change of tab
 * only alters which one is active and what it shows.
 */
#pragma once
#include "features/events/LevelUpEvent.h"
#include "features/events/MissionClearEvent.h"
#include "features/events/NoticeEvent.h"
#include "features/events/ScenarioEvent.h"
#include "features/events/ShopEvent.h"
#include "features/events/pass/MissionPassEvent.h"
#include "rules/events/GameEvents.h"
#include "ui/kit/UIDynamicTab.h"
#include "views/items/BatchPanel.h"

// The events that run now, a tab for each.
class UIEventPanel : public BatchPanel {
public:
    UIEventPanel() : BatchPanel({.form = Form::Full}) {}
    void AwakeInit() override;
    void LateInit(uint32_t event);
    void Refresh() override;
    void OnPanelDisable() override;

    ui::Text titleText{this, "titleText", "ContentsMenu_103"};
    ui::Button closeBtn{this, "closeBtn"};
    UIDynamicTab categoryTabs{this, "categoryTabs"};

    // Parents come before children: page is constructed ahead of about and the contents, and about
    // ahead of its picture and texts.
    ui::Group page{this, "page"};
    ui::Group about{page, "about"};
    ui::Picture bgImg{about, "bgImg"};
    ui::Text periodText{about, "periodText"}, noticeText{about, "noticeText"};
    UINoticeAndMakingEventContent notice{&page, "notice"};
    UIShopEventContent shop{&page, "shop"};
    UILevelUpEventContent levelUp{&page, "levelUp"};
    UIScenarioClearEventContent story{&page, "story"};
    UIMissionClearEventContent missions{&page, "missions"};
    UIMissionPassEventContentsNew pass{&page, "pass"};
    ui::Text noneText{this, "noneText", "EventUI_None"};

private:
    UIEventContentBase* ContentOf(const Event_InfoTable& event);
    void CreateTabs(uint32_t preferred);
    void ShowTab(uint32_t event);
    // The row of the event on show, not owned, or null when there is none. ShowTab compares it by
    // address.
    const Event_InfoTable* shown = nullptr;
};
