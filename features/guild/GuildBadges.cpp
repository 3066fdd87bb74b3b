// Which of the guild's places deserve a badge.
#include "features/guild/GuildBadges.h"

#include <algorithm>
#include <utility>

#include "client/model/Login.h"
#include "client/model/character/CharInfo.h"
#include "client/model/guild/Guild.h"
#include "client/model/guild/GuildJoining.h"
#include "client/model/items/Items.h"
#include "client/reddot/ReddotMgr.h"
#include "client/reddot/Seen.h"
#include "client/settings/OfCharacter.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Guild.h"
#include "gamedata/rows/Guild_DonationTable.h"
#include "gamedata/rows/Guild_PointBuffTable.h"
#include "hud/tips/Tips.h"
#include "rules/guild/GuildDays.h"
#include "rules/guild/GuildShelves.h"
#include "rules/guild/MyGuild.h"
#include "ui/doors/Testers.h"

using namespace GameCoreGroupLowData;
using Dots = eReddotContentsType;
using News = eEventType;
using Values = ReddotMgr::Values;
using enum eEventType;

namespace {

// The single value of a badge that is just on or off.
constexpr uint64_t kThere = 1;  // 0 would stand for all values

bool IsOpen() { return GetContentsIsOpenByContentsType(eContentsType::Guild); }
// For badges that make sense to members only. Those that also concern players without a guild ask
// IsOpen instead.
bool IsIn() { return UIGuildManager::IsGuildSpecified() && IsOpen(); }
Values Of(ReddotMgr::Ids ids) {
    Values values;
    values.main = std::move(ids);
    return values;
}
// Empty values mean that there is nothing to light.
Values When(bool isLit) { return isLit ? Of({kThere}) : Values(); }

// ---- once a day

struct Daily {
    eReddotContentsType place;
    SeenToday seen;
};
// Each place has its own key for the day it was last seen. A place that isn't listed here has no
// daily memory, and TodayOf gives null for it.
Daily daily[] = {{Dots::GuildBenefit, SeenToday{"GuildBenefitShowDT_"}},
                 {Dots::GuildAttendanceInfo, SeenToday{"GuildAttendanceInfoShowDT_"}},
                 {Dots::GuildDonation, SeenToday{"GuildDonationShowDT_"}},
                 {Dots::GuildRanking, SeenToday{"GuildRankingShowDT_"}},
                 {Dots::CreateGuild, SeenToday{"CreateGuildDt_"}}};
SeenToday* TodayOf(eReddotContentsType place) {
    const auto found = std::ranges::find(daily, place, &Daily::place);
    return found == std::end(daily) ? nullptr : &found->seen;
}
// For places listed in daily only, as the pointer from TodayOf is used unchecked.
bool IsUnseenToday(eReddotContentsType place) { return !TodayOf(place)->IsSeen(); }

// Asks only whether guilds are open, so players without a guild get this badge as well.
ReddotMgr::Rule benefit{
    Dots::GuildBenefit, {TimeUpdate, LevelUp}, [] { return When(IsOpen() && IsUnseenToday(Dots::GuildBenefit)); }};
ReddotMgr::Rule attendanceInfo{Dots::GuildAttendanceInfo, {TimeUpdate, GuildJoin, LeaveGuild}, [] {
                                   return When(IsIn() && IsUnseenToday(Dots::GuildAttendanceInfo));
                               }};
// Two contents have to be open here, the guild and the ranking. LevelUp is among the events since
// either may open with a level.
ReddotMgr::Rule ranking{Dots::GuildRanking, {LevelUp, TimeUpdate}, [] {
                            return When(IsOpen() && GetContentsIsOpenByContentsType(eContentsType::Ranking) &&
                                        IsUnseenToday(Dots::GuildRanking));
                        }};
// The reverse of the member badges: it is for players without a guild whose class may lead one,
// and joining a guild puts it out.
ReddotMgr::Rule mayFound{Dots::CreateGuild, {LevelUp, GuildJoin, TimeUpdate}, [] {
                             return When(!UIGuildManager::IsGuildSpecified() && IsOpen() &&
                                         MayLeadGuild(NetData::GetMyClassType()) && IsUnseenToday(Dots::CreateGuild));
                         }};
// Items are among the events because the badge depends on whether the player can pay for a
// donation.
ReddotMgr::Rule donation{
    Dots::GuildDonation, {TimeUpdate, GuildJoin, LeaveGuild, GuildDonation, ItemAdd, ItemUpdate, ItemDelete}, [] {
        Values values;
        // Set before the early return, so that the time of the next update is handed over even
        // when nothing is lit now.
        values.NextUpdateTime = UIGuildManager::SecondsUntilDonation();
        if (!IsIn() || !IsUnseenToday(Dots::GuildDonation) || !UIGuildManager::GetGuildRemainDonationCnt())
            return values;
        // Every donation the player can afford gets a value of its own. If one costs 100 of an
        // item and the player holds 100, it counts; with 99 it doesn't.
        for (const auto* row : GetGuildDonationDataAll())
            if (NetData::GetStackableItemCount(row->DonationCostItem) >= row->DonationCostCount)
                values.main.push_back(row->TID);
        return values;
    }};
// No daily memory is asked here: the rule gives a value for as long as attendance is possible,
// whether or not the player has looked.
ReddotMgr::Rule attendance{Dots::GuildAttendance, {TimeUpdate, GuildJoin, LeaveGuild, GuildAttendance}, [] {
                               Values values = When(IsIn() && UIGuildManager::CanAttendance());
                               values.NextUpdateTime = UIGuildManager::SecondsUntilAttendance();
                               return values;
                           }};

TipRule mayAttend{eContentsTipType::CanGuildAttendance, UIGuildManager::CanAttendance};
TipRule mayDonate{eContentsTipType::CanGuildDonation, [] { return UIGuildManager::GetGuildRemainDonationCnt() > 0; }};

// Forgetting has to come first, since the event makes the rule ask again whether the place was
// seen today. Works for places listed in daily only.
void LightAgain(eReddotContentsType place) {
    TodayOf(place)->Forget();
    ReddotMgr::SendEvent(place, {News::CachingData});
}
platform::Bind rankingAgain{ports::ResetGuildRankingReddot, [] { LightAgain(Dots::GuildRanking); }};
platform::Bind foundingAgain{ports::ResetCreatGuildReddot, [] { LightAgain(Dots::CreateGuild); }};

// ---- until it is looked at

struct Thing {
    uint64_t id;      // for the badge
    uint64_t seenAs;  // by its date as well, where another may come with the same id
    Thing(uint64_t id) : id(id), seenAs(id) {}
    // The id stays plain for the badge, while the mark also carries the date. Something with id 7
    // that was seen with one date is therefore news again when it comes with another.
    Thing(uint64_t id, int64_t date) : id(id), seenAs(SeenIds::Dated(id, date)) {}
};
using Things = std::vector<Thing>;

// Turns model records into things in the same order, with the given function choosing the id and,
// where needed, the date.
template <class Record>
Things Each(const RecordList<Record>& records, auto thing) {
    Things things;
    for (const auto& record : records) things.push_back(thing(*record));
    return things;
}

// Ties a place to the marks the player has left there and to a function that reads the model when
// it is called, so the list is as fresh as the model.
struct Lasting {
    Dots place;
    SeenIds seen;
    Things (*things)();  // what is there now

    // The marks of all that is there now, seen or not. LookedAt adds them, and ForgetGone keeps
    // them and drops the rest.
    ReddotMgr::Ids Marks() const {
        ReddotMgr::Ids marks;
        for (const Thing& thing : things()) marks.push_back(thing.seenAs);
        return marks;
    }
};
// Every place that Unseen is used with needs an entry here, because Unseen doesn't check for null.
// The lambdas capture nothing, which lets them be stored as plain function pointers.
Lasting lasting[] = {
    {Dots::GuildPointBuff, SeenIds{"GuildPointBuff_"},
     [] {
         // One thing at most: the row that the guild's points reach now. Reaching another row
         // gives another TID, and so something unseen.
         const auto* row = GetGuildPointBuffDataByGuildPoint(UIGuildManager::MyGuildPoint());
         return row ? Things{uint64_t(row->TID)} : Things{};
     }},
    {Dots::GuildInvitation, SeenIds{"GuildInvitation_"},
     [] {
         return Each(NetData::GetGuildInvitationInfoListForCharacters(), [](auto& record) {
             const auto& letter = *record.GuildInvitationInfo;
             // Dated, so a second invitation from the same guild is news although the guild's id
             // is the same.
             return Thing(letter.GuildGsn, letter.RegDT);
         });
     }},
    {Dots::GuildJoinRequire, SeenIds{"GuildJoinRequire_"},
     [] {
         // Who may not accept applicants has an empty list, and so no badge for them.
         if (!UIGuildManager::GetAuthority(GuildAuthorityType::JoinAccept)) return Things();
         return Each(NetData::GetGuildRequireInfoListForGuild(), [](auto& record) {
             const auto& letter = *record.GuildRequireInfo;
             return Thing(letter.Cuid, letter.RegDT);
         });
     }},
    {Dots::GuildStorageItem, SeenIds{"GuildStorageItem_"},
     [] { return Each(NetData::GetGuildStorageItemInfos(), [](auto& item) { return Thing(item.ItemId); }); }},
    {Dots::GuildStorageEquip, SeenIds{"GuildStorageEquip_"},
     [] {
         return Each(NetData::GetGuildStorageEquipmentInfos(),
                     [](auto& item) { return Thing(item.EquipmentGsn, item.GuildStorageRegDT); });
     }},
    {Dots::GuildStorageSellInfo, SeenIds{"GuildStorageSell_"},
     [] {
         return Each(UIGuildManager::GetValidGuildStorageSellInfoList(),
                     [](auto& sale) { return Thing(sale.GuildStorageSellGsn); });
     }},
    {Dots::GuildStorageCalcInfo, SeenIds{"GuildStorageCalc_"},
     [] {
         return Each(UIGuildManager::GetValidGuildStorageAddfareInfoList(),
                     [](auto& sale) { return Thing(sale.GuildStorageSellGsn); });
     }},
    {Dots::GuildStorageAcquireHistoryInfo, SeenIds{"GuildStorageReceived_"},
     [] {
         return Each(UIGuildManager::GetValidGuildStorageAcquireHistoryInfoList(),
                     [](auto& record) { return Thing(record.GuildStorageAcquireGsn); });
     }},
    {Dots::GuildStorageCalcHistoryInfo, SeenIds{"GuildStorageSettled_"}, [] {
         return Each(NetData::GetGuildStorageAddfareInfos(),
                     [](auto& record) { return Thing(record.GuildStorageSellGsn); });
     }}};

// Gives null for places without lasting marks. LookedAt and ForgetGone rely on that to take any
// place.
Lasting* LastingOf(Dots place) {
    const auto found = std::ranges::find(lasting, place, &Lasting::place);
    return found == std::end(lasting) ? nullptr : found;
}
// The place is a template argument so that each instance is a function without parameters, which a
// rule can take as it is.
template <Dots place>
Values Unseen() {
    // Invitations are for players without a guild, all the other places here for members. A member
    // asking for invitations compares true with false and gets nothing, as does a player without a
    // guild asking for the storage.
    const bool isForMembers = place != Dots::GuildInvitation;
    if (!IsOpen() || UIGuildManager::IsGuildSpecified() != isForMembers) return {};
    Lasting& kept = *LastingOf(place);
    Values values;
    // Marks are compared by seenAs, but the badge receives the id, the same value that LookedAt
    // uses to take a single one away.
    for (const Thing& thing : kept.things())
        if (!kept.seen.IsSeen(thing.seenAs)) values.main.push_back(thing.id);
    return values;
}
ReddotMgr::Rule buff{
    Dots::GuildPointBuff, {GuildJoin, GuildMemberAdd, GuildMemberRemove, LeaveGuild}, Unseen<Dots::GuildPointBuff>};
ReddotMgr::Rule invited{
    Dots::GuildInvitation, {GuildJoin, GuildInvitationAdd, GuildInvitationRemove}, Unseen<Dots::GuildInvitation>};
ReddotMgr::Rule applicants{
    Dots::GuildJoinRequire, {LeaveGuild, GuildJoinRequireUpdate, GuildMemberAppoint}, Unseen<Dots::GuildJoinRequire>};
ReddotMgr::Rule items{
    Dots::GuildStorageItem, {LeaveGuild, GuildStorageItemAdd, GuildStorageItemRemove}, Unseen<Dots::GuildStorageItem>};
ReddotMgr::Rule equipment{Dots::GuildStorageEquip,
                          {LeaveGuild, GuildStorageEquipAdd, GuildStorageEquipRemove},
                          Unseen<Dots::GuildStorageEquip>};
ReddotMgr::Rule sales{Dots::GuildStorageSellInfo,
                      {LeaveGuild, GuildStorageSellInfoAdd, GuildStorageSellInfoUpdate, GuildStorageSellInfoRemove},
                      Unseen<Dots::GuildStorageSellInfo>};
// Whoever may settle them is reminded for as long as there are any.
ReddotMgr::Rule toSettle{Dots::GuildStorageCalcInfo,
                         {LeaveGuild, GuildStorageCalcInfoAdd, GuildStorageCalcInfoUpdate, GuildStorageCalcInfoRemove},
                         [] {
                             Values values = Unseen<Dots::GuildStorageCalcInfo>();
                             // The sub value doesn't depend on the marks, so it comes back at each
                             // evaluation while there is something to settle and the player has
                             // the right to do so. The main values list only what is unseen.
                             if (IsIn() && UIGuildManager::GetAuthority(GuildAuthorityType::GuildStorageSellAddfare) &&
                                 !UIGuildManager::GetValidGuildStorageAddfareInfoList().empty())
                                 values.sub = {kThere};
                             return values;
                         }};
ReddotMgr::Rule drops{
    Dots::GuildStorageAcquireInfo,
    {LeaveGuild, GuildStorageAcquireInfoAdd, GuildStorageAcquireInfoUpdate, GuildStorageAcquireInfoRemove},
    [] {
        Values values;
        // No marks are kept for these. Each one counts until it leaves the list, and only for
        // those with the right to receive.
        if (IsIn() && UIGuildManager::GetAuthority(GuildAuthorityType::GuildStorageReceive))
            for (const auto& drop : UIGuildManager::GetValidGuildStorageAcquireInfoList())
                values.main.push_back(drop->GuildStorageAcquireGsn);
        return values;
    }};
ReddotMgr::Rule received{Dots::GuildStorageAcquireHistoryInfo,
                         {LeaveGuild, GuildStorageAcquireHistoryAdd},
                         Unseen<Dots::GuildStorageAcquireHistoryInfo>};
ReddotMgr::Rule settled{Dots::GuildStorageCalcHistoryInfo,
                        {LeaveGuild, GuildStorageCalcHistoryAdd},
                        Unseen<Dots::GuildStorageCalcHistoryInfo>};

// In another guild all of it is news, and in this one as well after having left it.
OfCharacter<int64_t> seenIn{"GuildSeenIn_", NetData::GetCharInfoCuid};
// The guild's id is saved per character, so a guild that changed between two sessions is noticed
// at login as well.
LoginHook follow{LoginHook::After, [](auto&) { FollowGuild(); }};

// ---- news of this session

void Follow(const ReddotMgr::Change& change, ReddotMgr::Ids& unseen, eEventType added, eEventType removed) {
    // An id that is already waiting isn't added again: 5 added twice gives one entry, and a single
    // removal of 5 clears it. Leaving the guild empties the list whatever it holds.
    if (change.event == added && !std::ranges::count(unseen, change.value)) unseen.push_back(change.value);
    if (change.event == removed) std::erase(unseen, change.value);
    if (change.event == News::LeaveGuild) unseen.clear();
}
// Unlike the rules above, which work out their values anew, this one and the next two change the
// list they are handed, one event at a time.
ReddotMgr::Rule members{Dots::GuildMember,
                        {LeaveGuild, GuildMemberAdd, GuildMemberRemove, GuildMemberAppoint},
                        [](const ReddotMgr::Change& change, Values& unseen) {
                            Follow(change, unseen.main, News::GuildMemberAdd, News::GuildMemberRemove);
                        }};
ReddotMgr::Rule watched{Dots::GuildAlert,
                        {TimeUpdate, LeaveGuild, GuildAlertAdd, GuildAlertRemove},
                        [](const ReddotMgr::Change& change, Values& unseen) {
                            Follow(change, unseen.main, News::GuildAlertAdd, News::GuildAlertRemove);
                        }};
ReddotMgr::Rule recommended{Dots::GuildRecommand,
                            {TimeUpdate, GuildJoin, RecommandGuildDataGet},
                            [](const ReddotMgr::Change& change, Values& unseen) {
                                // Recommended guilds are of no use once the player has joined one.
                                if (change.event == News::GuildJoin) unseen.main.clear();
                                // There is no event for a single recommendation going away, so
                                // LeaveGuild stands in its place. Follow clears the whole list on
                                // it anyway.
                                Follow(change, unseen.main, News::RecommandGuildDataGet, News::LeaveGuild);
                            }};

}  // namespace

bool MayLeadGuild(uint32_t classType) {
    const int32_t classes = GetConfigValue1_Tid(config::GuildClasses);
    // The value is a set of bits. With 6, classes 2 and 4 may lead and class 1 may not, since 6 &
    // 1 is 0. Zero or a negative value lets nobody lead.
    return classes > 0 && uint32_t(classes) & classType;
}

// A place may have a daily memory, lasting marks or neither. Whichever it has is marked first, so
// that the next evaluation doesn't light the badge again, and then its values are taken away.
void LookedAt(eReddotContentsType place) {
    if (SeenToday* today = TodayOf(place)) today->Look();
    if (Lasting* kept = LastingOf(place)) kept->seen.Add(kept->Marks());
    ReddotMgr::AllRemoveContentsValueByMainValue(place);
}
// Marks every thing with this id under its dated form, where it has one. The daily memory isn't
// touched, so a place listed in daily isn't seen for today through this call.
void LookedAt(eReddotContentsType place, uint64_t id) {
    if (Lasting* kept = LastingOf(place))
        for (const Thing& thing : kept->things())
            if (thing.id == id) kept->seen.Add({thing.seenAs});
    ReddotMgr::RemoveReddotContentsValue(place, id);
}
void ForgetGone(eReddotContentsType place) {
    // If the model held only part of the list at this point, the marks of the absent things would
    // be lost and those would light again once they arrive.
    if (Lasting* kept = LastingOf(place)) kept->seen.ForgetOthers(kept->Marks());
    ReddotMgr::SendEvent(place, {News::CachingData});
}
void FollowGuild() {
    const int64_t guild = int64_t(NetData::GetGuildDataGsn());
    // The new id is stored and the old one compared in one step. Going from guild 12 to 15 forgets
    // the marks, and a second call with 15 returns here without saving.
    if (std::exchange(seenIn.Get(), guild) == guild) return;
    seenIn.Save();
    // Invitations are left out because they belong to the character and not to the guild that was
    // joined or left.
    for (Lasting& kept : lasting)
        if (kept.place != Dots::GuildInvitation) kept.seen.ForgetAll();
}
