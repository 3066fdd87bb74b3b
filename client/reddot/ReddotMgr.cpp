/*
 * Keeps the ids that make each contents type shine and raises ReddotUpdate when they change. Rules
 * link themselves into a list when constructed, and StartCachingData turns that list into places
 * and an index from event type to followers. A change reaches a place through Hear: a rule with a
 * state function is just marked stale and recomputed later by Ask, while one with news edits a
 * copy of the values at once. Both end in Take, which notes differences for OnLate to announce.
 * Before StartCachingData and after OnDestroy, changes are ignored and reads give empty lists.
 */
#include "client/reddot/ReddotMgr.h"

#include <algorithm>
#include <deque>

#include "client/reddot/ReddotState.h"
#include "client/time/TimeEventAlarm.h"
#include "core/GameCoreSetting.h"
#include "platform/base/Log.h"
#include "platform/text/Format.h"
#include "platform/time/Clock.h"
#include "startup/core/GameCoreManager.h"
#include "startup/scenes/Ports.h"

using enum eEventType;
using platform::Clock;
using platform::Log;

namespace {

constexpr auto kTips = eReddotContentsType::ContentsUseAlarm;
constexpr double kUsualWait = 60, kSlowMilliseconds = 0.05;
constexpr size_t kKeptLines = 20;

std::deque<std::string> TimeStrQueue;
// A local static is ready on first use, so rules that are globals in other files can link in
// whatever the order of initialisation.
ReddotMgr::Rule*& FirstRule() {
    static ReddotMgr::Rule* first = nullptr;
    return first;
}

// A rule that fails is logged and darkens no other.
template <class Call>
void Evaluate(eReddotContentsType contents, Call call) {
    const double start = Clock::RealSeconds();
    try {
        call();
    } catch (const std::exception& error) {
        Log::Error("Reddot", "the rule of {} failed: {}", int32_t(contents), error.what());
    }
    if (!GameCoreManager::isTestMode) return;
    const double milliseconds = (Clock::RealSeconds() - start) * 1000;
    if (GameCoreSetting::instance()->IsRedDotDebug)
        Log::Info("Reddot", "ReddotContentsType {} / time {}", int32_t(contents), milliseconds);
    // In test mode a run of 0.06 ms is queued and one of 0.04 ms is not; the queue keeps the
    // latest 20.
    if (milliseconds <= kSlowMilliseconds) return;
    TimeStrQueue.push_back(platform::Format("ReddotContentsType {0} / time {1}", int32_t(contents), milliseconds));
    if (TimeStrQueue.size() > kKeptLines) TimeStrQueue.pop_front();
}

// Turns {5, 2, 5} into {2, 5}. The binary search in HasReddotValue and the comparison in Take both
// rely on sorted, unique ids.
void Tidy(ReddotMgr::Ids& ids) {
    std::ranges::sort(ids);
    ids.erase(std::ranges::unique(ids).begin(), ids.end());
}

platform::Bind bindings[] = {
    {ports::HasReddotValue,
     [](eReddotContentsType contents, uint64_t value, bool isSub) {
         const ReddotMgr::Ids& ids =
             isSub ? ReddotMgr::GetContenstUpdateValueSub(contents) : ReddotMgr::GetContenstUpdateValue(contents);
         // A value of 0 asks whether there is any id at all.
         return value ? std::ranges::binary_search(ids, value) : !ids.empty();
     }},
    {ports::SendReddotEvent,
     [](eReddotContentsType contents, eEventType event, uint64_t value, uint64_t subValue) {
         ReddotMgr::SendEvent(contents, {event, value, subValue});
     }},
    {ports::RemoveReddotContentsValue, ReddotMgr::RemoveReddotContentsValue},
    {ports::DropRedDots, ReddotMgr::Drop},
};

}  // namespace

// Becomes the new head of the list and is not taken out again, so a rule must outlive every use of
// the manager.
ReddotMgr::Rule::Rule(eReddotContentsType contents, std::vector<eEventType> events, State state, News news)
    : contents(contents), events(std::move(events)), state(state), news(news), next(std::exchange(FirstRule(), this)) {}

void ReddotMgr::Init() {
    Immortal::Init();
    // Ends the routine of an earlier Init, so that the tick does not run twice.
    StopRoutine("TimeUpdate");
    Every(1, "TimeUpdate", [this] { CallTimeUpdateEvent(); });
}

void ReddotMgr::Listen() {
    reddot::Listen(this);
    // What can be had once a day shines at once, also in a window that is open.
    EventListner::RegisterListner(events::NewDay, {this, [this] {
                                                       // Reaches state rules even if they do not list
                                                       // TimeUpdate. The event that follows goes out
                                                       // without looking at due times.
                                                       for (Place& place : places)
                                                           place.isStale |= place.rule && place.rule->state;
                                                       CallEvent({TimeUpdate});
                                                   }});
}

std::vector<eReddotContentsType> ReddotMgr::PlacesBetween(eReddotContentsType first, eReddotContentsType last) {
    std::vector<eReddotContentsType> places;
    for (const Rule* rule = FirstRule(); rule; rule = rule->next)
        if (rule->contents >= first && rule->contents <= last) places.push_back(rule->contents);
    // The list follows construction order, which differs between files, so it is sorted for a
    // stable result.
    std::ranges::sort(places);
    return places;
}

void ReddotMgr::StartCachingData() {
    ReddotMgr* mgr = instance();
    // Repeated calls do nothing until OnDestroy has emptied the places.
    if (!mgr->places.empty()) return;
    mgr->Build();
    CallEvent({CachingData});
}

void ReddotMgr::Build() {
    // One list of followers per event type; this needs None to be the highest enumerator.
    followers.resize(size_t(eEventType::None) + 1);
    for (const Rule* rule = FirstRule(); rule; rule = rule->next) {
        const size_t at = places.size();
        if (!indices.try_emplace(rule->contents, at).second) {
            Log::Error("Reddot", "{} has two rules", int32_t(rule->contents));
            continue;
        }
        places.push_back({.contents = rule->contents, .rule = rule});
        // Every place follows CachingData, listed or not, and gets its first values from it.
        followers[size_t(CachingData)].push_back(at);
        for (const eEventType event : rule->events) followers[size_t(event)].push_back(at);
    }
}

ReddotMgr::Place* ReddotMgr::Find(eReddotContentsType contents) {
    const auto found = indices.find(contents);
    return found == indices.end() ? nullptr : &places[found->second];
}

// The tips look at all the others, so they hear of everything, last.
void ReddotMgr::CallEvent(const Change& change) {
    ReddotMgr* mgr = Existing();
    if (!mgr || mgr->followers.empty() || change.event == None) return;
    for (const size_t index : mgr->followers[size_t(change.event)])
        if (mgr->places[index].contents != kTips) Hear(mgr->places[index], change);
    if (Place* tips = mgr->Find(kTips)) Hear(*tips, change);
}

void ReddotMgr::SendEvent(eReddotContentsType contents, const Change& change) {
    ReddotMgr* mgr = Existing();
    if (Place* place = mgr ? mgr->Find(contents) : nullptr) Hear(*place, change);
}

void ReddotMgr::CallTimeUpdateEvent() {
    if (followers.empty()) return;
    const auto look = [](Place& place) {
        if (place.due <= Clock::Time()) Hear(place, {TimeUpdate});
    };
    for (const size_t index : followers[size_t(TimeUpdate)]) look(places[index]);
    if (Place* tips = Find(kTips)) look(*tips);
}

void ReddotMgr::Hear(Place& place, const Change& change) {
    if (!place.rule) return;
    if (place.rule->state) {
        place.isStale = true;
        return;
    }
    // The rule edits a copy so that Take can compare old with new. The wait is zeroed so that only
    // one set by this call counts.
    Values fresh = place.values;
    fresh.NextUpdateTime = 0;
    Evaluate(place.contents, [&] { place.rule->news(change, fresh); });
    // NextUpdateTime is a wait, not a point in time: 10 makes the place due 11 from now, and 0
    // falls back to 60. Other events leave the due time alone.
    if (change.event == TimeUpdate || change.event == CachingData)
        place.due = Clock::Time() + (fresh.NextUpdateTime ? fresh.NextUpdateTime + 1 : kUsualWait);
    Take(place, std::move(fresh));
}

void ReddotMgr::Ask(Place& place) {
    // Cleared before the rule runs, so a rule that reads its own contents gets the old values
    // instead of recursing without end.
    place.isStale = false;
    Values fresh;
    Evaluate(place.contents, [&] { fresh = place.rule->state(); });
    place.due = Clock::Time() + (fresh.NextUpdateTime ? fresh.NextUpdateTime + 1 : kUsualWait);
    Take(place, std::move(fresh));
}

void ReddotMgr::Take(Place& place, Values fresh) {
    Tidy(fresh.main);
    Tidy(fresh.sub);
    // Combined with the old flag, so a change not yet announced survives a later one that alters
    // nothing.
    place.isChanged |= fresh.main != place.values.main || fresh.sub != place.values.sub;
    place.values = std::move(fresh);
}

const ReddotMgr::Values& ReddotMgr::Read(eReddotContentsType contents) {
    static const Values none;
    ReddotMgr* mgr = Existing();
    Place* place = mgr ? mgr->Find(contents) : nullptr;
    if (!place) return none;
    // Lets a reader see current ids without waiting for OnLate.
    if (place->isStale) Ask(*place);
    return place->values;
}

void ReddotMgr::OnLate() {
    // Everything stale is settled before the first event, so a listener that reads other contents
    // finds them current.
    for (Place& place : places)
        if (place.isStale) Ask(place);
    // Each flag is cleared before its event, so a change a listener makes to that same place is
    // announced by the next OnLate.
    for (size_t i = 0; i < places.size(); ++i)
        if (std::exchange(places[i].isChanged, false))
            EventListner::TriggerEvent(events::ReddotUpdate, places[i].contents);
}

// What belonged to the last character goes dark at once.
void ReddotMgr::OnDestroy() {
    indices.clear();
    followers.clear();
    // The places are already gone when the events go out, so a listener that reads back gets empty
    // lists.
    for (const Place& place : std::exchange(places, {}))
        if (!place.values.main.empty() || !place.values.sub.empty())
            EventListner::TriggerEvent(events::ReddotUpdate, place.contents);
}

// The member pointer selects the main or sub list, and a null value empties it. The tips get the
// same removal, once, even when they are the target.
void ReddotMgr::Remove(eReddotContentsType contents, Ids Values::*from, const uint64_t* value) {
    ReddotMgr* mgr = Existing();
    if (!mgr) return;
    const auto removeAt = [&](Place* place) {
        if (!place) return;
        // Computed before the removal, or the pending Ask would bring the removed id back.
        if (place->isStale) Ask(*place);
        Ids& ids = place->values.*from;
        if (value ? std::erase(ids, *value) > 0 : !std::exchange(ids, {}).empty()) place->isChanged = true;
        if (place->rule && place->rule->news)
            Hear(*place, {from == &Values::main ? ContentsValueRemove : ContentsValueSubRemove, value ? *value : 0});
    };
    removeAt(mgr->Find(contents));
    if (contents != kTips) removeAt(mgr->Find(kTips));
}

void ReddotMgr::RemoveReddotContentsValue(eReddotContentsType contents, uint64_t value) {
    Remove(contents, &Values::main, &value);
}
void ReddotMgr::RemoveReddotContentsValueSub(eReddotContentsType contents, uint64_t value) {
    Remove(contents, &Values::sub, &value);
}
void ReddotMgr::AllRemoveReddotContentsValue(eReddotContentsType contents) {
    AllRemoveContentsValueByMainValue(contents);
    AllRemoveContentsValueBySubValue(contents);
}
void ReddotMgr::AllRemoveContentsValueByMainValue(eReddotContentsType contents) {
    Remove(contents, &Values::main, nullptr);
}
void ReddotMgr::AllRemoveContentsValueBySubValue(eReddotContentsType contents) {
    Remove(contents, &Values::sub, nullptr);
}

// Writes the kept lines as one log entry; outside test mode none are collected.
void ReddotMgr::ShowTimeStrs() {
    std::string all;
    for (const std::string& line : TimeStrQueue) all += line + "\n";
    Log::Info("Reddot", "{}", all);
}
