/*
 * Shows one reward and what became of it. Show fills the item and hands the state to Mark, which
 * sets stamp, lock, dimming and highlight anew, so nothing of an earlier reward lingers when a
 * cell is reused.
 */
#include "views/rewards/RewardCell.h"

#include "platform/ui/Motion.h"
#include "ui/layout/LayoutFile.h"

static const ui::LayoutFile layout{"RewardCell", R"(
    size       62x62
    fill       0,0    item
    centre     0,0    takenMark=u:2713@40
    topleft    3,3    lockMark=lock@18
)"};

void RewardCell::Show(uint64_t id, const InvenSlotData& reward, State state) {
    item.Explain(reward);
    item.SetActive(reward.tid);
    Mark(reward.tid ? state : State::Later);
    // The fall needs the same id as last time with another state, so a reward first shown as taken
    // has its stamp at rest. It follows Mark, which resets the scale to 1.
    if (state == State::Taken && shown == id && last != state) {
        constexpr float kHigh = 2.4f;
        constexpr double kFall = 0.3;
        takenMark.SetScale(kHigh);
        ui::ScaleTo(&takenMark, {1, 1}, kFall);
    }
    shown = id;
    last = state;
}

void RewardCell::Clear() {
    item.Clear();
    Mark(State::Later);
    shown = 0;
}

void RewardCell::Mark(State state) {
    constexpr float kOver = 0.45f;
    takenMark.SetRole(ui::Role::Cover);
    takenMark.SetActive(state == State::Taken);
    takenMark.SetColor(ui::colour::kGood);
    takenMark.SetScale(1);
    lockMark.SetActive(state == State::Locked);
    item.SetAlpha(state == State::Taken || state == State::Locked ? kOver : 1);
    item.SetChosen(state == State::Waiting);
}
