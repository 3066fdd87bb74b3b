#pragma once
#include "features/quest/popups/UIQuestObjectiveItem.h"
#include "gamedata/Types.h"
#include "rules/quest/Episodes.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/Icon.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Section.h"

// A chapter, with the quests of the open one below it.
struct UIQuestTabActItem : ui::View {
    using View::View;
    void Show(const Record_QuestEpisode& episode, bool isOpen);

    ui::Button CurrentButton{this, "CurrentButton"};
    ui::Icon icon{this, "icon"};
    ui::Text QuestNameText{this, "QuestNameText"}, QuestValueText{this, "QuestValueText"};
    ui::Icon ArrowTrans{this, "ArrowTrans"};
};
struct UIQuestTabActContentsItem : ui::View {
    using View::View;
    void Show(const Quest_InfoTable& quest, bool isChosen);

    ui::Button CurrentButton{this, "CurrentButton"};
    ui::Effect SelectObj{this, "SelectObj"};
    ui::Icon icon{this, "icon"};
    ui::Text QuestNameText{this, "QuestNameText"}, QuestValueText{this, "QuestValueText"};
};
struct UIQuestActItem : ui::View {
    UIQuestTabActItem MainItem{this, "MainItem"};
    UIQuestTabActContentsItem ContentsItem{this, "ContentsItem"};
};

// The chapters of one tab, and the quest that is chosen among them with all that can be done for it.
class UIQuestDefault : public ui::View {
public:
    UIQuestDefault(ui::Node* parent, const char* name);
    void Show(eQuestType type, uint32_t questTid = 0);  // 0: the one that runs
    void Refresh();
    void OnLeave(platform::Callback<void()> action) { leave = std::move(action); }  // for the world, or a popup

    ui::Section chapters{this, "chapters", "CommonUI_0192"};
    RondoVerticalRect<UIQuestActItem> questScroll{chapters, "questScroll"};

    ui::Section story{this, "story", nullptr};
    ui::Text StoryQuestTypeNameText{story, "StoryQuestTypeNameText"};
    ui::Text StoryContentsText{story, "StoryContentsText"};
    ui::Text StoryChangeClassCautionText{story, "StoryChangeClassCautionText"};
    ui::List<UIQuestObjectiveItem> QuestObjectiveGrid{story, "QuestObjectiveGrid"};
    ui::Text rewardTitle{story, "rewardTitle", "CommonUI_1715"};
    ui::List<InvenObject> RewardInfoTrans{story, "RewardInfoTrans"};
    ui::Button ChangeClassButtonCpnt{story, "ChangeClassButtonCpnt", "Quest_020"};
    ui::Button TeleportButtonCpnt{story, "TeleportButtonCpnt", "CommonUI_0044"};
    ui::Button AutoMoveButtonCpnt{story, "AutoMoveButtonCpnt", "CommonUI_0193"};
    ButtonComponent AcceptButton{story, "AcceptButton", "CommonUI_0018"};
    ui::Button RewardButtonCpnt{story, "RewardButtonCpnt", "CommonUI_0276"};
    ui::Button CompleteButtonCpnt{story, "CompleteButtonCpnt", "CommonUI_1716"};

private:
    void Accept();
    void ShowList();
    void ShowQuest();
    void OnClickChapter(uint32_t chapter, uint32_t firstQuest);
    void OnClickQuest(uint32_t quest);

    eQuestType questType{};
    uint32_t chosen = 0, openChapter = 0;
    bool hadReward = false;  // the chosen one, when it was drawn last: once that is taken, the next quest shows
    std::vector<Record_QuestEpisode> episodes;
    platform::Callback<void()> leave;
};
