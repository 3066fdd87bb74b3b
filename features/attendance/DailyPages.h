/*
 * Declares the attendance pages, by the way an attendance runs: checked in by hand, counted by
 * itself in two forms, or moving a pass forward. A page is filled through Show with a table row,
 * which it or its scroll goes on using, so the row has to outlive that use. Members are built in
 * the order they stand, so a group has to come before the texts and buttons that are made on it.
 */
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
    // May be called again with the same row as a refresh; only a different row makes the list
    // scroll to the next day.
    void Show(const Attend_InfoTable& row);

    ui::Group side{this, "side"};
    ui::Text TitleLabel{side, "TitleLabel"}, TitleDateLabel{side, "TitleDateLabel"},
        InfomationLabel{side, "InfomationLabel"};
    // These stand apart from the list: what comes with every day, and the last day, which Show
    // takes out of the list.
    UIDaily_Daily_DailyRewardSlot DailyRewardSlot{&side, "DailyRewardSlot"}, FinalRewardSlot{&side, "FinalRewardSlot"};
    ui::Button totalRewardBtn{side, "totalRewardBtn", "CommonUI_0212"};
    // Shares its spot in the layout with DailyBuyButton, so ShowButtons must never have both
    // active.
    ui::Button RewardGetButton{side, "RewardGetButton", "CommonUI_1789"};
    ButtonComponent DailyBuyButton{side, "DailyBuyButton", "CommonUI_0101"};
    ui::Group days{this, "days"};
    RondoRect<UIDaily_Daily_DailyRewardSlot> Scroll{days, "Scroll"};

private:
    void ShowButtons();
    // Take and Buy read event straight away, so Show has to come before either.
    void Take();
    void Buy();
    // The row of the last Show, not owned; null until then, which ShowButtons and the
    // totalRewardBtn handler check.
    const Attend_InfoTable* event = nullptr;
    OneRequest asking{[this] { ShowButtons(); }};
};

// Attendances that count each day by themselves and send what it brings: what they are about, and their days.
class UIDailyCounted : public ui::View {
public:
    using View::View;
    // For the derived pages, which call it first in their own Show.
    void ShowTexts(const Attend_InfoTable& row);

    ui::Group side{this, "side"};
    ui::Text TitleText{side, "TitleText"}, PeriodDesText{side, "PeriodDesText"}, GuideDesText{side, "GuideDesText"};
    ui::Group days{this, "days"};
};

struct UIDaily_Accumulate_DailyCheckSlot : ui::View {
    void Show(const Attend_InfoTable& row, const Attend_RewardTable& day);

    ui::Text TitleLabel{this, "TitleLabel"};
    RewardCell reward{this, "reward"};
};
class UIDaily_Accumulate : public UIDailyCounted {
public:
    using UIDailyCounted::UIDailyCounted;
    void Show(const Attend_InfoTable& row);

    RondoVerticalRect<UIDaily_Accumulate_DailyCheckSlot> Scroll{days, "Scroll"};
};

// A day, and what every day brings besides.
struct UIDaily_Login_DailyCheckSlot : ui::View {
    void Show(const Attend_InfoTable& row, const Attend_RewardTable& day);

    ui::Text OrderNumberText{this, "OrderNumberText"};
    RewardCell reward{this, "reward"}, everyDay{this, "everyDay"};
};
class UIDaily_Login : public UIDailyCounted {
public:
    using UIDailyCounted::UIDailyCounted;
    void Show(const Attend_InfoTable& row);

    // The last day, which the list shows too.
    UIDaily_Daily_DailyRewardSlot FinalRewardSlot{&side, "FinalRewardSlot"};
    ui::Text TodayLoginTime{side, "TodayLoginTime", "CommonUI_1788"}, TodayLoginTimeText{side, "TodayLoginTimeText"};
    RondoVerticalRect<UIDaily_Login_DailyCheckSlot> Scroll{days, "Scroll"};
};

// An attendance that brings a pass forward.
class UIDaily_Pass : public ui::View {
public:
    UIDaily_Pass(ui::Node* parent, const char* name);
    // isOpening also scrolls the pass to its open step, so give false for a refresh that should
    // leave the player's place alone.
    void Show(const Attend_InfoTable& row, bool isOpening);
    // The day's check-in, if it is due; it comes before all rewards.
    void CheckIn();
    // The action is handed the routine that takes the rewards and shows them. Until one is set,
    // the take-all button does nothing.
    void OnTake(platform::Callback<void(platform::Routine)> action) { take = std::move(action); }

    ui::Group head{this, "head"};
    ui::Text TitleText{head, "TitleText"}, PeriodDesText{head, "PeriodDesText"}, GuideDesText{head, "GuideDesText"};
    ui::Text TodayLoginTime{head, "TodayLoginTime", "CommonUI_1788"}, TodayLoginTimeText{head, "TodayLoginTimeText"};
    ui::Button helpButton{head, "helpButton"};
    PassView pass{this, "pass", "EventSMG_0003"};

private:
    const Attend_InfoTable* event = nullptr;
    platform::Callback<void(platform::Routine)> take;
    // The callback is empty because no button here depends on whether a check-in is under way.
    OneRequest asking{[] {}};
};
