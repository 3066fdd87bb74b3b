#pragma once
#include "client/reddot/ReddotTypes.h"
#include "platform/ui/Button.h"
#include "ui/kit/RondoRect.h"
#include "views/rewards/RewardCell.h"

// A quest of an event and what it gives: in progress, waiting for the player, or received.
struct RewardLine : ui::View {
    void Show(uint32_t questTid, std::string_view title, bool isWaiting, eReddotContentsType badge);

    ui::Text titleText{this, "titleText"};
    RondoHorizontalRect<RewardCell> rewards{this, "rewards"};
    ui::Text stateText{this, "stateText"};
    ui::Button takeBtn{this, "takeBtn", "CommonUI_0108"};
};
