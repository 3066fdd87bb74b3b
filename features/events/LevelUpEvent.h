#pragma once
#include "features/events/EventContent.h"
#include "views/rewards/RewardCell.h"

// A level and what it gives.
struct UILevelUpEventSlot : ui::View {
    void Show(uint32_t questTid);

    ui::Text txtLv{this, "txtLv"};
    RondoHorizontalRect<RewardCell> rewards{this, "rewards"};
    ui::Text stateText{this, "stateText"};
    ui::Button btnRewardGet{this, "btnRewardGet", "CommonUI_0108"};
};

// Rewards for levels, one after another: those that wait first, those that were taken last.
class UILevelUpEventContent : public UIEventContentBase {
public:
    using UIEventContentBase::UIEventContentBase;
    void Show(const Event_InfoTable& event) override;
    void Hide(const Event_InfoTable& event) override;

    ui::Text txtTitle{this, "txtTitle", "CommonUI_1766"}, txtGuideDes{this, "txtGuideDes", "CommonUI_1767"};
    RondoVerticalRect<UILevelUpEventSlot> scrollRect{this, "scrollRect"};
};
