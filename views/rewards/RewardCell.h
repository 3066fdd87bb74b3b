#pragma once
#include "ui/kit/InvenObject.h"
#include "ui/theme/Colours.h"

// A reward and what became of it. Its stamp falls once when it is taken before the player's eyes.
//
//     cell.Show(day.TID, {day.NormalReward, day.NormalRewardCnt}, RewardCell::State::Taken);
class RewardCell : public ui::View {
public:
    enum class State : uint8_t { Later, Waiting, Locked, Taken };

    RewardCell() { Mark(State::Later); }
    RewardCell(ui::Node* parent, const char* name) : View(parent, name) { Mark(State::Later); }

    void Show(uint64_t id, const InvenSlotData& reward, State state);  // the id tells it from others that it showed
    void Clear();

    InvenObject item{this, "item"};
    ui::Icon takenMark{this, "takenMark"}, lockMark{this, "lockMark"};

private:
    void Mark(State state);
    uint64_t shown = 0;
    State last = State::Later;
};
