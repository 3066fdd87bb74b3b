// What entered the book of creatures, and the collections that it completed.
#include <algorithm>

#include "client/receive/RecvHandler.h"
#include "client/reddot/ReddotMgr.h"
#include "features/creatures/KindViews.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/skills/Abilities.h"
#include "ui/message/UIUpdate.h"

using namespace projectvosk_messages;
using GameCoreGroupLowData::GetLocaleByTid;
using enum eEventType;

namespace {

template <class Kind>
void Announce(const NetData::SummonBookInfoData& entry) {
    using Tables = creatures::TablesOf<Kind>;
    const auto* info = gamedata::Find<typename Kind::Info>(entry.summon_id);
    const auto* row = Tables::Lookup::StarGradeOf(entry.summon_id, entry.star_grade);
    // Without its rows an entry has neither name nor bonus to show. It goes unannounced, but the
    // caller still stores it.
    if (!info || !row) return;
    const std::string title = PortraitCards::GetSummonBookGrade(entry.star_grade, GetLocaleByTid(info->Name)),
                      bonus = SkillTableHelper::GetCollectionRewardSkillAbilityString(row->*Tables::bookSkill);
    // After one banner the others of a batch stand in the chat, so that they don't cover the window for long.
    if (UIUpdate::instance()->HasMessageTypeData(eMessageTypeNew::System))
        UIMgr::AddSystemChatting(platform::Format("{0}: {1}", title, bonus));
    else
        UIMgr::ShowSystemMessage(title, bonus);
}

RecvHandler::On<NotiSummonBook> entered{[](NotiSummonBook& notice) {
    const auto& entry = notice.summon_book_info;
    if (!entry) return;
    // Two kinds are told apart here: whatever isn't a pet is announced as a polymorph.
    const bool isPet = entry->summon_type == NetData::eSummonBookType::SummonBookDbType_Pet;
    // Has to be asked before the entry is added below. Afterwards each one would be found in the
    // book and none would be announced.
    if (!NetData::GetSummonBookInfo(entry->summon_id, entry->star_grade))
        isPet ? Announce<creatures::Pets>(*entry) : Announce<creatures::Polymorphs>(*entry);
    // Done for known entries too, and before the event, so that whoever hears it finds the entry
    // in the book.
    NetData::AddSummonBookInfo(entry);
    Tell(events::SummonBookUpdateByRedDot, uint64_t(entry->summon_type), uint64_t(entry->summon_id));
}};

template <class Kind>
void Complete(const std::vector<uint32_t>& collections) {
    using View = creatures::ViewOf<Kind>;
    for (const uint32_t tid : collections) {
        // Stands before the lookup, so a collection without a table row is still recorded and
        // still reaches the badge; it merely gets no message.
        View::addCollection(tid);
        if (const auto* row = gamedata::Find<typename creatures::TablesOf<Kind>::Collection>(tid))
            UIMgr::ShowSystemMessage(
                GameCoreGroupLowData::GetLocaleFormatByTid(View::collected, GetLocaleByTid(row->CollectionName)),
                SkillTableHelper::GetOptionsString(SkillTableHelper::GetAbilityOptionTableList(
                    SkillTableHelper::OptionsOfAllAbilities(row->CollectionRewardOption))));
        Tell(*View::collectedBadge, uint64_t(tid));
    }
}
RecvHandler::On<NotiPetCollection> pets{
    [](NotiPetCollection& notice) { Complete<creatures::Pets>(notice.collection_tid_array); }};
RecvHandler::On<NotiPolymorphCollection> polymorphs{
    [](NotiPolymorphCollection& notice) { Complete<creatures::Polymorphs>(notice.collection_tid_array); }};

// ---- badges: what is new until it is looked at

template <class Kind>
void NewInBook(const ReddotMgr::Change& change, ReddotMgr::Values& unseen) {
    using View = creatures::ViewOf<Kind>;
    // Both kinds of creature share this one event, so each rule has to pick out its own by the
    // book type in value. The creature's id comes in subValue.
    if (change.event != SummonBookUpdate || change.value != uint64_t(creatures::TablesOf<Kind>::book)) return;
    constexpr auto content = View::contents[int(CreatureContentType::Encyclopedia)];
    // While the content is closed nothing is noted, and this rule doesn't make up for it when it
    // opens.
    if (!GameCoreGroupLowData::GetContentsIsOpenByContentsType(content)) return;
    // An id can arrive once for each star grade. If creature 501 enters with grades 1 and 2, it is
    // still listed once.
    if (!std::ranges::count(unseen.main, change.subValue)) unseen.main.push_back(change.subValue);
}
ReddotMgr::Rule petBook{eReddotContentsType::Pet_SummonBook, {SummonBookUpdate}, NewInBook<creatures::Pets>};
ReddotMgr::Rule polymorphBook{
    eReddotContentsType::Polymorph_SummonBook, {SummonBookUpdate}, NewInBook<creatures::Polymorphs>};

template <class Kind>
void NewlyComplete(const ReddotMgr::Change& change, ReddotMgr::Values& unseen) {
    // Collections have an event type for each kind, so comparing that is enough and value can
    // carry the collection's TID.
    constexpr auto added = std::is_same_v<Kind, creatures::Pets> ? PetCollectionAdd : PolymorphCollectionAdd;
    constexpr auto content = creatures::ViewOf<Kind>::contents[int(CreatureContentType::Collection)];
    // Both kinds run through this template, and the content tested is the collection page of the
    // kind in question, not the kind as a whole. A closed page thus gets no badge even if the
    // creatures themselves are open.
    if (change.event == added && GameCoreGroupLowData::GetContentsIsOpenByContentsType(content))
        unseen.main.push_back(change.value);
}
ReddotMgr::Rule petCollections{eReddotContentsType::Pet_Collection, {PetCollectionAdd}, NewlyComplete<creatures::Pets>};
ReddotMgr::Rule polymorphCollections{
    eReddotContentsType::Polymorph_Collection, {PolymorphCollectionAdd}, NewlyComplete<creatures::Polymorphs>};

}  // namespace
