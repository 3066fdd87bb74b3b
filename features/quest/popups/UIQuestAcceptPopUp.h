#pragma once
#include "features/quest/popups/UIQuestObjectiveItem.h"
#include "ui/doors/Quest.h"
#include "ui/kit/InvenObject.h"
#include "ui/panel/UIBasePanel.h"

// Offers a quest, or shows how far it is and gives its reward. The line's own place counts, whichever of its quests was
// asked for.
class UIQuestAcceptPopUp : public UIBasePanel {
public:
    UIQuestAcceptPopUp() : UIBasePanel({.form = Form::Dialog, .width = 560}) {}
    void AwakeInit() override;
    void LateInit(uint32_t quest) {
        questTid = quest;
        isShown = false;
        Refresh();
    }
    void Refresh() override;

    ui::Text TitleText{this, "TitleText"};
    ui::Text SubTitleText{this, "SubTitleText"};
    ui::List<UIQuestObjectiveItem> ObjectiveTrans{this, "ObjectiveTrans"};
    ui::Text CompleteRewartText{this, "CompleteRewartText", "CommonUI_1715"};
    ui::List<InvenObject> RewardTrans{this, "RewardTrans"};
    ui::Button CancelButton{this, "CancelButton", "CommonUI_0026"};
    ui::Button AcceptButton{this, "AcceptButton", "CommonUI_0018"};
    ui::Button RewardButton{this, "RewardButton", "CommonUI_0276"};

private:
    void Accept();
    uint32_t questTid = 0;
    bool isShown = false;
};
