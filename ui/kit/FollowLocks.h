#pragma once
#include "client/model/character/CharInfo.h"
#include "platform/ui/Node.h"
#include "rules/quest/QuestEvents.h"

namespace ui {

// Runs the check after whatever may open a content to the player or close it, as long as the widget lives.
void FollowLocks(const Node& widget, auto check) {
    for (const auto* event : {&events::LevelUp, &events::LevelDown})
        EventListner::RegisterListner(*event, {widget.Life(), check});
    for (const auto* event : {&events::OnResQuestAccept, &events::OnResQuestComplete})
        EventListner::RegisterListner(*event, {widget.Life(), [check](uint32_t) { check(); }});
}

}  // namespace ui
