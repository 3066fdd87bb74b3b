/*
 * Declares a page for the missions of an event, and the slot that one mission fills. The children
 * are members that hand themselves to their parent node by name as they are constructed, so the
 * page's tree stands once its constructor has run. The event reaches the page through Open and
 * Show.
 */
#pragma once
#include "features/events/EventContent.h"
#include "ui/kit/Tabs.h"
#include "views/rewards/RewardCell.h"

struct UIMissionClearEventSlot : ui::View {
    void Show(uint32_t questTid, bool isClosed);

    ui::Text TextTitle{this, "TextTitle"}, aboutText{this, "aboutText"}, TextCount{this, "TextCount"};
    RewardCell reward{this, "reward"};
};

// Missions for each day of an event. A day opens with its reset; whoever has done all of them gets something more.
class UIMissionClearEventContent : public UIEventContentBase {
public:
    UIMissionClearEventContent(ui::Node* parent, const char* name);
    void Open(const Event_InfoTable& event) override;
    void Show(const Event_InfoTable& event) override;

    // Groups stand before the members that take them as parent, because members are constructed in
    // the order of declaration.
    ui::Group head{this, "head"};
    ui::Text Title1Text{head, "Title1Text", "CommonUI_1773"};
    ui::Tabs dayTabs{*this, "dayTabs"};
    RondoVerticalRect<UIMissionClearEventSlot> missions{this, "missions"};
    ui::Group foot{this, "foot"};
    ui::Text LastRewardTitleText{foot, "LastRewardTitleText", "CommonUI_0211"}, lastCountText{foot, "lastCountText"};
    RewardCell FinalReward{&foot, "FinalReward"};
    ui::Button BtnQuestComplete{foot, "BtnQuestComplete", "CommonUI_0109"};

private:
    size_t day = 0;
    std::vector<uint32_t> possible;
};
