#pragma once
#include "client/model/Model.h"
#include "client/reddot/BadgeEvents.h"
#include "client/reddot/Seen.h"

// The quest window points at the change of class once a day, until the window of that change was opened.
inline SeenToday ClassUpNotice{"ClassUpRedDotInfo_"};

inline void OnOpenClassUpPanel() {
    if (ClassUpNotice.IsSeen()) return;
    ClassUpNotice.Look();
    Tell(events::QuestUpdateByRedDot, eRedDotContentsUpdateType::Update, 0, 0);
    Tell(events::ClassChange, eRedDotContentsUpdateType::Update, 0);
}
