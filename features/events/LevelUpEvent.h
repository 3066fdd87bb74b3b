#pragma once
#include "features/events/EventContent.h"
#include "features/events/RewardLine.h"

// Rewards for levels, one after another: those that wait first, those that were taken last.
class UILevelUpEventContent : public UIEventContentBase {
public:
    using UIEventContentBase::UIEventContentBase;
    void Show(const Event_InfoTable& event) override;
    void Hide(const Event_InfoTable& event) override;

    ui::Text txtTitle{this, "txtTitle", "CommonUI_1766"}, txtGuideDes{this, "txtGuideDes", "CommonUI_1767"};
    RondoVerticalRect<RewardLine> scrollRect{this, "scrollRect"};
};
