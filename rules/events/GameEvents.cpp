/*
 * Picks from the event tables what the character can take part in now, and answers questions about
 * a single event. Both lists and the search for the first purchase go through IsRunning, while the
 * view type keeps them apart: an event with its own window doesn't appear among the tabs. Nothing
 * is kept between calls, so an answer holds for the moment it is asked.
 */
#include "rules/events/GameEvents.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Event.h"
#include "gamedata/lookups/Server.h"
#include "gamedata/rows/Attend_InfoTable.h"
#include "gamedata/rows/Event_ContentTable.h"
#include "gamedata/rows/Event_InfoTable.h"
#include "rules/events/Attendance.h"

using namespace GameCoreGroupLowData;

namespace {

enum ViewType : uint8_t { kTab = 1, kOwnWindow = 2 };

}  // namespace

namespace GameEvents {

bool IsRunning(const Event_InfoTable& event) {
    return NetData::GetCharInfoCurrentLevel() >= event.OpenLv &&
           IsWithinPeriod(event.EventStartDate, event.EventEndDate) &&
           IsOfferedHere(event.ServerApplyGroup, NoServers::Nowhere) &&
           GetContentsIsOpenByContentsType(eContentsType::Event);
}

std::vector<const Event_InfoTable*> Listed() {
    std::vector<const Event_InfoTable*> events;
    for (const Event_InfoTable* event : GetEventInfoList())
        if (event->ViewType == kTab && IsRunning(*event)) events.push_back(event);
    return events;
}
std::vector<const Event_InfoTable*> Listed(Kind kind) {
    std::vector<const Event_InfoTable*> events;
    for (const Event_InfoTable* event : GetEventInfosByEventType(kind))
        if (event->ViewType == kTab && IsRunning(*event)) events.push_back(event);
    return events;
}

std::vector<uint32_t> QuestsOf(const Event_InfoTable& event) {
    std::vector<uint32_t> quests;
    // The first appearance of a quest sets its place: parts with 5, 6 and then 6, 9 give 5, 6, 9.
    for (const Event_ContentTable* part : GetEventContentInfosByGroup(event.EventContent))
        for (const uint32_t quest : part->Quest)
            if (std::ranges::find(quests, quest) == quests.end()) quests.push_back(quest);
    return quests;
}

// The TID fills the upper half, out of reach of a 32-bit quest number: 7 becomes 7 * 4294967296.
// It must be widened before the shift, as a 32-bit value can't be shifted by 32.
uint64_t BadgeOf(const Event_InfoTable& event) { return uint64_t(event.TID) << 32; }

const Event_InfoTable* GetFirstPurchase() {
    for (const Event_InfoTable* event : GetEventInfosByEventType(Kind::FirstPurchase))
        if (event->ViewType == kOwnWindow && IsRunning(*event)) return event;
    return nullptr;
}
uint32_t GetChargeQuest() {
    const Event_InfoTable* event = GetFirstPurchase();
    // No event, no attendance row and no days left all end in 0.
    const Attend_InfoTable* days = event ? GetAttendInfo(event->Attend) : nullptr;
    return days && Attendance::DaysLeft(*days) ? uint32_t(event->ClearQuest) : 0;
}

}  // namespace GameEvents
