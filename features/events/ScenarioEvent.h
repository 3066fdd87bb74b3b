#pragma once
#include "features/events/EventContent.h"
#include "features/events/RewardLine.h"

// Rewards for quests of the story, with the way to the one that comes next.
class UIScenarioClearEventContent : public UIEventContentBase {
public:
    UIScenarioClearEventContent(ui::Node* parent, const char* name);
    void Show(const Event_InfoTable& event) override;
    void Hide(const Event_InfoTable& event) override;
    void OnLeave(platform::Callback<void()> action) { leave = std::move(action); }

    ui::Group head{this, "head"};
    ui::Text TextTitle1{head, "TextTitle1", "CommonUI_1777"};
    ui::Button QuestMoveBtn{head, "QuestMoveBtn", "CommonUI_1155"};
    RondoVerticalRect<RewardLine> ScrollRect{this, "ScrollRect"};

private:
    uint32_t moveQuestTid = 0;
    platform::Callback<void()> leave;
};
