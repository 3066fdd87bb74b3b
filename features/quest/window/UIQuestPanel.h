#pragma once
#include "features/quest/window/UIQuestAchievements.h"
#include "features/quest/window/UIQuestDefault.h"
#include "ui/doors/Quest.h"
#include "ui/kit/UIDynamicTab.h"
#include "ui/panel/UIBasePanel.h"

// All quests: the main line, side quests, the change of class, achievements.
class UIQuestPanel : public UIBasePanel {
public:
    void AwakeInit() override;
    void LateInit(uint32_t questTid, eQuestTab tab);
    void Refresh() override;

    ui::Text TitleText{this, "TitleText", "CommonUI_0192"};
    ui::Text GoodsGoldText{this, "GoodsGoldText"};
    ui::Button CloseButton{this, "closeBtn"};
    UIDynamicTab MainTab{this, "MainTab"};
    UIQuestDefault episodePage{this, "episodePage"};
    UIQuestAchievements achievementPage{this, "achievementPage"};

private:
    void OnClickMainTab(eQuestTab tab);
    std::vector<Record_DyanmicTabInfo> tabs;
    uint32_t OpenSelectQuestTid = 0;  // for the next tab that shows
};
