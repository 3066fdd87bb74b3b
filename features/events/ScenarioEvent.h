#pragma once
#include "features/events/EventContent.h"
#include "views/rewards/RewardCell.h"

// A quest of the story and what its end gives here.
struct UIScenarioClearEventSlot : ui::View {
    void Show(uint32_t questTid);

    ui::Text TextContents{this, "TextContents"};
    RondoHorizontalRect<RewardCell> rewards{this, "rewards"};
    ui::Text TextIng{this, "TextIng", "CommonUI_0195"};
    ui::Button BtnReward{this, "BtnReward", "CommonUI_0276"};
};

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
    RondoVerticalRect<UIScenarioClearEventSlot> ScrollRect{this, "ScrollRect"};

private:
    uint32_t moveQuestTid = 0;
    platform::Callback<void()> leave;
};
