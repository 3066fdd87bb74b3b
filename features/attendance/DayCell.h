#pragma once
#include "views/rewards/RewardCell.h"

struct Attend_InfoTable;
struct Attend_RewardTable;

// A day of an attendance and what it gives.
struct UIDaily_Daily_DailyRewardSlot : ui::View {
    UIDaily_Daily_DailyRewardSlot() = default;
    UIDaily_Daily_DailyRewardSlot(ui::Node* parent, const char* name) : View(parent, name) {}
    void Show(const Attend_InfoTable& row, const Attend_RewardTable* day, const char* titleKey = nullptr);
    void ShowEachDay(const Attend_InfoTable& row);  // what comes with every day

    ui::Text TitleLabel{this, "TitleLabel"};
    RewardCell cell{this, "cell"};
};

namespace UIDailyHelper {
// In their order, whatever the table's is.
std::vector<const Attend_RewardTable*> DaysOf(const Attend_InfoTable& row);
}  // namespace UIDailyHelper
