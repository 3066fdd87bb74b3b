/*
 * Turns a range of badge contents into a list and hangs the red dot for it on a button.
 */
#include "hud/menu/HudBadges.h"

#include "client/reddot/ReddotMgr.h"
#include "ui/kit/ReddotObject.h"

std::vector<eReddotContentsType> BadgesOf(BadgeRange range) {
    return ReddotMgr::PlacesBetween(range.first, range.last);
}
void ShowBadges(ui::Button& button, BadgeRange range) { UIMgr::CreateReddotObject(&button, BadgesOf(range)); }
