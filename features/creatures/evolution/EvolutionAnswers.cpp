// What evolving and dismantling did to the player's creatures.
#include <algorithm>

#include "client/model/items/Items.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/ReddotMgr.h"
#include "features/creatures/KindViews.h"
#include "gamedata/lookups/Contents.h"

using namespace projectvosk_messages;
using enum eEventType;

namespace {

// One that evolved alone is news of its own; several are told of once.
template <class Kind>
void Evolve(const auto& evolved, const auto& answer) {
    using View = creatures::ViewOf<Kind>;
    // An empty list counts as one too, so the batch event below needs at least two creatures.
    const bool isOne = evolved.size() < 2;
    for (const auto& creature : evolved) {
        View::add(creature, isOne);
        // Told for each creature by its serial, in a batch as well.
        Tell(*View::evolutionBadge, uint64_t(creature->Gsn));
    }
    // The creatures that were spent go the same way, with the same flag as the evolved ones.
    for (const uint64_t gsn : answer.DeletedGsns) View::remove(gsn, isOne);
    for (const auto& item : answer.Items) NetData::RemoveConsumeItem(item->Tid, item->Cnt, true);
    // In a batch, add and remove were called with false above; this single event speaks for all of
    // them.
    if (!isOne) ReddotMgr::SendEvent(View::badges[int(CreatureContentType::Evolution)], {View::batchEvolved});
    // Comes last, so that whoever listens finds creatures and items already brought up to date.
    Tell(View::Evolution());
}
// The two answers name their creature lists differently; the lambda picks the list and the
// template does the rest.
RecvHandler::On<ResPetStarEnchant> pets{
    [](ResPetStarEnchant& answer) { Evolve<creatures::Pets>(answer.PetInfos, answer); }};
RecvHandler::On<ResPolymorphStarEnchant> polymorphs{
    [](ResPolymorphStarEnchant& answer) { Evolve<creatures::Polymorphs>(answer.PolymorphInfos, answer); }};

template <class Kind>
void Dismantle(const auto& creature, const auto& answer) {
    // The answer may come without a creature; the items are booked either way.
    if (creature) creatures::ViewOf<Kind>::add(creature, true);
    // Returned materials and rewards are separate lists in the answer but are added alike.
    for (const auto* items : {&answer.MaterialItems, &answer.RewardItems})
        for (const auto& item : *items) NetData::AddItemData(item);
}
RecvHandler::On<ResPetDecomposition> petDismantled{
    [](ResPetDecomposition& answer) { Dismantle<creatures::Pets>(answer.PetInfo, answer); }};
RecvHandler::On<ResPolymorphDecomposition> polymorphDismantled{
    [](ResPolymorphDecomposition& answer) { Dismantle<creatures::Polymorphs>(answer.PolymorphInfo, answer); }};

// ---- badges: all that can evolve now, until the tab was visited

// Items light none, or each potion would light them all again; only fewer of them put some out.
template <class Kind>
void Evolvable(const ReddotMgr::Change& change, ReddotMgr::Values& unseen) {
    using enum eEventType;
    constexpr eEventType kNoNews[] = {ContentsValueRemove, ContentsValueSubRemove, PetChange, PolymorphChange, ItemAdd};
    // Leaves the marks exactly as they are. ItemAdd is among the events of both rules below and
    // ends here.
    if (std::ranges::count(kNoNews, change.event)) return;
    constexpr auto content = creatures::ViewOf<Kind>::contents[int(CreatureContentType::Evolution)];
    // While the content is closed no creature may be marked, so old marks go as well.
    if (!GameCoreGroupLowData::GetContentsIsOpenByContentsType(content)) return unseen.main.clear();
    const bool isItem = change.event == ItemUpdate || change.event == ItemDelete;
    // An item event can only take marks away. With none left there is nothing to do, and the
    // search through all creatures is spared.
    if (isItem && unseen.main.empty()) return;
    std::vector<uint64_t> able = CreatureEvolution<Kind>::AllThatCanEvolve();
    // With marks 11 and 12 while 12 and 13 can evolve, an item event leaves only 12, but any other
    // event that gets this far sets 12 and 13.
    if (isItem)
        std::erase_if(unseen.main, [&](uint64_t gsn) { return !std::ranges::count(able, gsn); });
    else
        unseen.main = std::move(able);
}
// ItemUpdate and ItemDelete are needed here, since spent materials can put marks out.
ReddotMgr::Rule petsEvolve{eReddotContentsType::Pet_Evolution,
                           {LevelUp, ItemAdd, ItemUpdate, ItemDelete, PetAdd, PetUpdate, PetDelete, PetSoulUpdate,
                            PetChange, PetBatchEvolution},
                           Evolvable<creatures::Pets>};
ReddotMgr::Rule polymorphsEvolve{eReddotContentsType::Polymorph_Evolution,
                                 {LevelUp, ItemAdd, ItemUpdate, ItemDelete, PolymorphAdd, PolymorphUpdate,
                                  PolymorphDelete, PolySoulUpdate, PolymorphChange, PolymorphBatchEvolution},
                                 Evolvable<creatures::Polymorphs>};

}  // namespace
