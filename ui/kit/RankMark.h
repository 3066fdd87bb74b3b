#pragma once
#include "platform/ui/Text.h"

// A place in a ranking: a medal for the first three, else the number; "-" for none.
class RankMark : public ui::Text {
public:
    RankMark(Node* parent, const char* name) : Text(parent, name) {}
    RankMark(Node& parent, const char* name) : RankMark(&parent, name) {}
    void Set(uint32_t rank);
    uint32_t Rank() const { return rank; }

private:
    void Paint(platform::Canvas& canvas) const override;
    uint32_t rank = 0;
};
