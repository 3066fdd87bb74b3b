#pragma once
#include "features/attendance/DayCell.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RondoRect.h"
#include "views/rewards/PassView.h"

// An attendance with a reward for each day. Some have to be bought first.
class UIDaily_Daily : public ui::View {
public:
    UIDaily_Daily(ui::Node* parent, const char* name);
    void Show(const Attend_InfoTable& row);

    ui::Group side{this, "side"};
    ui::Text TitleLabel{side, "TitleLabel"}, TitleDateLabel{side, "TitleDateLabel"},
        InfomationLabel{side, "InfomationLabel"};
    UIDaily_Daily_DailyRewardSlot DailyRewardSlot{&side, "DailyRewardSlot"}, FinalRewardSlot{&side, "FinalRewardSlot"};
    ui::Button totalRewardBtn{side, "totalRewardBtn", "CommonUI_0212"};
    ui::Button RewardGetButton{side, "RewardGetButton", "CommonUI_1789"};
    ButtonComponent DailyBuyButton{side, "DailyBuyButton", "CommonUI_0101"};
    ui::Group days{this, "days"};
    RondoRect<UIDaily_Daily_DailyRewardSlot> Scroll{days, "Scroll"};

private:
    void ShowButtons();
    void Take();
    void Buy();
    const Attend_InfoTable* event = nullptr;
    OneRequest asking{[this] { ShowButtons(); }};
};

// An attendance that brings a pass forward.
class UIDaily_Pass : public ui::View {
public:
    UIDaily_Pass(ui::Node* parent, const char* name);
    void Show(const Attend_InfoTable& row, bool isOpening);
    // The day's check-in, if it is due; it comes before all rewards.
    void CheckIn();
    void OnTake(platform::Callback<void(platform::Routine)> action) { take = std::move(action); }

    ui::Group head{this, "head"};
    ui::Text TitleText{head, "TitleText"}, PeriodDesText{head, "PeriodDesText"}, GuideDesText{head, "GuideDesText"};
    ui::Text TodayLoginTime{head, "TodayLoginTime", "CommonUI_1788"}, TodayLoginTimeText{head, "TodayLoginTimeText"};
    ui::Button helpButton{head, "helpButton"};
    PassView pass{this, "pass", "EventSMG_0003"};

private:
    const Attend_InfoTable* event = nullptr;
    platform::Callback<void(platform::Routine)> take;
    OneRequest asking{[] {}};
};
