/*
 * Decides which tips hold and keeps them with the times they were registered and seen. Changes
 * reach Hear through the dots rule and are only gathered there; OnLate then asks the concerned
 * rows of the tip table once, and Add and Remove adjust the list. If anything visible may have
 * changed, it has the dots counted again and tells the panels. Add stamps tips with the member
 * now, so whoever leads to it must set now first.
 */
#include "hud/tips/TipRegister.h"

#include <algorithm>

#include "client/model/Login.h"
#include "client/model/Model.h"
#include "client/time/ServerTime.h"
#include "client/time/TimeEventAlarm.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/ContentsMenuOpenTable.h"
#include "gamedata/rows/ContentsTipAlertTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/items/FittingGear.h"
#include "rules/quest/QuestEvents.h"
#include "ui/actions/OpenContent.h"

using namespace GameCoreGroupLowData;
using enum eEventType;
using platform::DateTime;
using platform::TimeSpan;
using projectvosk_enum::eItemKind;

namespace {

constexpr auto kTips = eReddotContentsType::ContentsUseAlarm;
constexpr size_t kMostListed = 100;

TimeSpan Seconds(uint32_t config) { return TimeSpan::FromSeconds(ConfigNumber(config)); }
TimeSpan SeenStays() { return Seconds(config::SecondsThatSeenTipsStay); }
TimeSpan StaysRegistered() { return Seconds(config::SecondsUntilATipIsNewsAgain); }  // before it counts as news again

// Rules are added by static objects in several source files, whose order of construction isn't
// fixed. The list lives inside the function so that it exists as soon as the first of them asks
// for it.
std::vector<std::pair<eContentsTipType, TipRule::Check>>& Rules() {
    static std::vector<std::pair<eContentsTipType, TipRule::Check>> rules;
    return rules;
}

// An id of 0 asks whether there is any badge at that place, another id whether that very one is
// there. The binary search relies on the ids being sorted. Main and Sub restrict the look to one
// of the two lists; any other value accepts either.
bool Holds(const TipRow::Badge& badge) {
    const auto has = [&](const ReddotMgr::Ids& ids) {
        return badge.id ? std::ranges::binary_search(ids, badge.id) : !ids.empty();
    };
    return (badge.of != TipRow::Badge::Sub && has(ReddotMgr::GetContenstUpdateValue(badge.place))) ||
           (badge.of != TipRow::Badge::Main && has(ReddotMgr::GetContenstUpdateValueSub(badge.place)));
}

bool IsOfItems(eEventType event) { return event == ItemAdd || event == ItemUpdate || event == ItemDelete; }

// The dots stand for what the player hasn't seen yet. Every change passes here.
ReddotMgr::Rule dots{kTips, {}, [](const ReddotMgr::Change& change, ReddotMgr::Values& unseen) {
                         TipRegister* tips = TipRegister::instance();
                         // Hearing only notes the change, so the dots set here still show the
                         // earlier state. They are brought up to date when OnLate sends its own
                         // event after asking.
                         tips->Hear(change);
                         unseen.main = tips->Unseen();
                         unseen.NextUpdateTime = 15;
                     }};
LoginHook forget{LoginHook::Before, [](auto&) { TipRegister::instance()->Forget(); }};

}  // namespace

TipRule::TipRule(eContentsTipType kind, Check check) { Rules().emplace_back(kind, check); }
TipRule::Check TipRule::Find(eContentsTipType kind) {
    // If a kind was registered twice, the first one found wins. Null tells Ask to go by the badge
    // instead.
    const auto found = std::ranges::find(Rules(), kind, &std::pair<eContentsTipType, Check>::first);
    return found == Rules().end() ? nullptr : found->second;
}

// ---- what has changed

void TipRegister::Forget() {
    tips.clear();
    changes = {};
    // Makes the next OnLate tell everybody that the list is empty, although no change is left to
    // ask about.
    isChanged = true;
}

void TipRegister::Hear(const ReddotMgr::Change& change) {
    // OnLate sends None to have the dots counted again. Noting it as a change would set off
    // another round of asking in the next frame.
    if (change.event == None) return;  // its own
    if (change.event == CachingData) {
        tips.clear();
        changes.all = true;
    } else if (change.event == ContentsValueRemove || change.event == ContentsValueSubRemove)
        changes.removal = true;
    else
        changes.events.insert(change.event);
    // These events carry the item's tid as their value. It is kept so that Ask can pass over rows
    // that use another kind of material.
    if (IsOfItems(change.event)) changes.items.insert(uint32_t(change.value));
}

void TipRegister::Listen() {
    const auto on = [this](auto& event, auto action) {
        EventListner::RegisterListner(event, {this, [this, action](eQuestType quest) {
                                                  // These events arrive outside OnLate, so the time
                                                  // that Add stamps has to be set here.
                                                  now = ServerTime::Now();
                                                  if (quest == eQuestType::PolymorphSummonQuest)
                                                      (this->*action)(eContentsTipType::PolymorphRoulletRemain);
                                                  if (quest == eQuestType::PetSummonQuest)
                                                      (this->*action)(eContentsTipType::PetRoulletRemain);
                                              }});
    };
    on(events::QuestRoulettePossibleEventUpdate, &TipRegister::AddNews);
    on(events::QuestFreeRouletteUseEventUpdate, &TipRegister::Remove);
    EventListner::RegisterListner(events::NewDay, {this, [this] {
                                                       for (Tip& tip : tips) tip.isDismissed = false;
                                                       isChanged = true;
                                                   }});
}

void TipRegister::OnLate() {
    if (!changes.isEmpty()) {
        now = ServerTime::Now();
        // Emptied before the asking begins, so a change heard meanwhile is kept for the next frame
        // instead of being lost.
        const Changes heard = std::exchange(changes, {});
        isChanged |= heard.events.contains(TimeUpdate);  // what was seen fades
        const FittingGear::Sharing sharing;
        for (const TipRow& row : TipTable()) Ask(row, heard);
    }
    // Cleared before the events go out, so a listener that dismisses or marks tips gets its own
    // update in the next frame.
    if (!std::exchange(isChanged, false)) return;
    ReddotMgr::SendEvent(kTips, {None});
    Tell(events::TipsUpdate);
}

// Asks one row again if something it depends on was heard. isByTime and isByItems stay true only
// while every matching event is of that sort: TimeUpdate together with ItemAdd clears both. With
// all or removal set there may be no matching event at all, so both flags are then disregarded.
void TipRegister::Ask(const TipRow& row, const Changes& heard) {
    bool isConcerned = heard.all || heard.removal, isByTime = true, isByItems = true;
    for (const eEventType event : row.events)
        if (heard.events.contains(event)) {
            isConcerned = true;
            isByTime &= event == TimeUpdate;
            isByItems &= IsOfItems(event);
        }
    if (!isConcerned) return;
    // If only item events concern the row, its material decides whether asking is worthwhile.
    // Items of another kind leave the tip as it was, ItemKind_CP counts for every material, and a
    // tid without a table row drops the tip unasked.
    if (row.material != eItemKind() && isByItems && !heard.all && !heard.removal) {
        bool isUnknown = false, concerns = false;
        for (const uint32_t tid : heard.items) {
            const Item_InfoTable* item = GetItemInfoByTid(tid);
            const auto kind = item ? item->ItemKind : eItemKind();
            isUnknown |= !item;
            concerns |= kind == row.material || kind == eItemKind::ItemKind_CP;
        }
        if (isUnknown) return Remove(row.kind);
        if (!concerns) return;
    }
    const TipRule::Check check = TipRule::Find(row.kind);
    // A row with neither a check nor a badge can't be judged here. Leaving it alone keeps the
    // roulette tips, which come and go by quest events.
    if (!check && row.badge.place == eReddotContentsType()) return;
    if (check ? check() : Holds(row.badge))
        Add(row.kind, isByTime && !heard.all && !heard.removal);
    else
        Remove(row.kind);
}

// ---- what is kept

void TipRegister::Add(eContentsTipType kind, bool isByTime) {
    // A tip that already stands becomes news again only if something other than time confirms it
    // and it is old enough. With 600 seconds to pass, one registered at 0 is stamped anew at 601
    // but not at 300. The dismissal is kept either way.
    const auto tip = std::ranges::find(tips, kind, &Tip::kind);
    if (tip == tips.end())
        tips.push_back({kind, now, {}});
    else if (!isByTime && now > tip->registered + StaysRegistered())
        tip->registered = now, tip->seen = {};
    else
        return;
    needSort = isChanged = true;
}
void TipRegister::AddNews(eContentsTipType kind) { Add(kind, false); }
void TipRegister::Remove(eContentsTipType kind) {
    // Erasing leaves the rest in order, so no new sort is needed. The dismissal goes with the tip:
    // if the condition holds again later, it shows again.
    if (std::erase_if(tips, [=](const Tip& tip) { return tip.kind == kind; })) isChanged = true;
}

bool TipRegister::IsListed(const Tip& tip) const {
    const ContentsTipAlertTable* row = GetContentsTipAlertDataByTipType(tip.kind);
    if (tip.isDismissed || !row || (row->ContentsType && !GetContentsIsOpenByContentsType(row->ContentsType)))
        return false;
    if (row->OpenUIPanelType && !UILogic::HasContent(row->OpenUIPanelType)) return false;  // it would lead nowhere
    // Listed until it is looked at, and for a while after. Registered at 100 and seen at 150, with
    // 60 seconds to stay, it is gone from 210 on.
    return tip.registered > tip.seen || ServerTime::Now() < tip.seen + SeenStays();
}

std::vector<eContentsTipType> TipRegister::Listed() {
    // Newest first, and among those registered at the same moment the lower SortOrder first. A
    // kind without a row gets the highest number and so goes last among its equals.
    if (std::exchange(needSort, false))
        std::ranges::stable_sort(tips, [](const Tip& a, const Tip& b) {
            const auto order = [](const Tip& tip) {
                const ContentsTipAlertTable* row = GetContentsTipAlertDataByTipType(tip.kind);
                return row ? row->SortOrder : ~0u;
            };
            return a.registered != b.registered ? a.registered > b.registered : order(a) < order(b);
        });
    std::vector<eContentsTipType> listed;
    for (const Tip& tip : tips)
        if (listed.size() < kMostListed && IsListed(tip)) listed.push_back(tip.kind);
    return listed;
}

std::vector<uint64_t> TipRegister::Unseen() {
    std::vector<uint64_t> unseen;
    // A tip that was looked at stays listed for a while but has no dot any more, hence both tests.
    for (const Tip& tip : tips)
        if (tip.IsNew() && IsListed(tip)) unseen.push_back(uint64_t(tip.kind));
    return unseen;
}

void TipRegister::MarkSeen() {
    const DateTime now = ServerTime::Now();
    for (Tip& tip : tips)
        if (IsListed(tip) && now > tip.seen + SeenStays()) {
            tip.seen = now;
            isChanged = true;
        }
}

void TipRegister::Dismiss(const std::vector<eContentsTipType>& kinds) {
    // The tip stays in the list with its mark, so that Add finds it there and doesn't put in a
    // fresh one. The mark is lifted by NewDay.
    for (Tip& tip : tips)
        if (std::ranges::find(kinds, tip.kind) != kinds.end()) tip.isDismissed = isChanged = true;
}

// ---- for everybody

std::vector<eContentsTipType> tips::Listed() { return TipRegister::instance()->Listed(); }
eContentsTipType tips::Current() {
    const auto listed = Listed();
    return listed.empty() ? eContentsTipType::None : listed[0];
}
void tips::MarkSeen() { TipRegister::instance()->MarkSeen(); }
void tips::Dismiss(eContentsTipType kind) { TipRegister::instance()->Dismiss({kind}); }
void tips::DismissAll() { TipRegister::instance()->Dismiss(Listed()); }

std::string tips::TextOf(eContentsTipType kind) {
    const ContentsTipAlertTable* row = GetContentsTipAlertDataByTipType(kind);
    if (!row) return {};
    // Tips tied to some content have its name put into their text; the others get an empty
    // argument.
    const ContentsMenuOpenTable* contents =
        row->ContentsType ? GetContentsOpenInfoByContentsType(row->ContentsType) : nullptr;
    return GetLocaleFormatByTid(row->Locale, contents ? GetLocaleByTid(contents->ContentsLocale) : std::string_view());
}
