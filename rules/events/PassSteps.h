#pragma once
#include <vector>

#include "rules/events/MissionPass.h"

struct Pass_InfoTable;

// How far the player is on a pass. Its steps open one after another with its points; each has something for everybody,
// and something for those who bought the premium rewards, also later.
class PassSteps {
public:
    PassSteps() = default;
    explicit PassSteps(const Pass_InfoTable& pass);

    std::vector<Record_MissionPassGroup> steps;  // none when the rows don't go in pairs
    uint32_t points = 0;
    bool isOwned = false;            // the premium rewards are bought
    std::vector<uint32_t> possible;  // rewards that can be taken now, in their order

    // The first step that needs more points than there are; none at the end.
    const Record_MissionPassGroup* Next() const { return StepOf(points + 1ull); }
    // The first that so many points don't go beyond.
    const Record_MissionPassGroup* StepOf(uint64_t total) const;
    uint32_t PointsMissing(const Record_MissionPassGroup& step) const;

private:
    void Pair(const Pass_InfoTable& pass);
    void Judge(Record_MissionPassNewSlot& slot, uint32_t lastTaken, bool isLocked);
};
