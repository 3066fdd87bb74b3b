#include "hud/menu/HudBadges.h"

#include "client/reddot/ReddotRows.h"
#include "ui/kit/ReddotObject.h"

std::vector<eReddotContentsType> BadgesOf(BadgeRange range) {
    std::vector<eReddotContentsType> contents;
    for (const reddot::Row& row : reddot::Rows())
        if (row.contents >= range.first && row.contents <= range.last) contents.push_back(row.contents);
    return contents;
}
void ShowBadges(ui::Button& button, BadgeRange range) { UIMgr::CreateReddotObject(&button, BadgesOf(range)); }
