#pragma once
#include <vector>

#include "client/reddot/ReddotTypes.h"
#include "platform/ui/Button.h"

// The red dots of the HUD's buttons. Contents are numbered by topic, so a button has those of a range.
struct BadgeRange {
    eReddotContentsType first{}, last = first;
};
std::vector<eReddotContentsType> BadgesOf(BadgeRange range);
void ShowBadges(ui::Button& button, BadgeRange range);
