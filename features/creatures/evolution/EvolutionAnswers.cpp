// What evolving and dismantling did to the player's creatures.
#include "client/model/items/Items.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/ReddotMgr.h"
#include "features/creatures/KindViews.h"
#include "gamedata/lookups/Contents.h"

using namespace projectvosk_messages;

namespace {

// One that evolved alone is news of its own; several are told of once.
template <class Kind>
void Evolve(const auto& evolved, const auto& answer) {
    using View = creatures::ViewOf<Kind>;
    const bool isOne = evolved.size() < 2;
    for (const auto& creature : evolved) {
        View::add(creature, isOne);
        Tell(*View::evolutionBadge, uint64_t(creature->Gsn));
    }
    for (const uint64_t gsn : answer.DeletedGsns) View::remove(gsn, isOne);
    for (const auto& item : answer.Items) NetData::RemoveConsumeItem(item->Tid, item->Cnt, true);
    if (!isOne) ReddotMgr::SendEvent(View::badges[int(CreatureContentType::Evolution)], {View::batchEvolved});
    EventListner::TriggerEvent(View::Evolution());
}
RecvHandler::On<ResPetStarEnchant> pets{
    [](ResPetStarEnchant& answer) { Evolve<creatures::Pets>(answer.PetInfos, answer); }};
RecvHandler::On<ResPolymorphStarEnchant> polymorphs{
    [](ResPolymorphStarEnchant& answer) { Evolve<creatures::Polymorphs>(answer.PolymorphInfos, answer); }};

template <class Kind>
void Dismantle(const auto& creature, const auto& answer) {
    if (creature) creatures::ViewOf<Kind>::add(creature, true);
    for (const auto* items : {&answer.MaterialItems, &answer.RewardItems})
        for (const auto& item : *items) NetData::AddItemData(item);
}
RecvHandler::On<ResPetDecomposition> petDismantled{
    [](ResPetDecomposition& answer) { Dismantle<creatures::Pets>(answer.PetInfo, answer); }};
RecvHandler::On<ResPolymorphDecomposition> polymorphDismantled{
    [](ResPolymorphDecomposition& answer) { Dismantle<creatures::Polymorphs>(answer.PolymorphInfo, answer); }};

// ---- badges: all that can evolve now

template <class Kind>
ReddotMgr::Values Evolvable() {
    ReddotMgr::Values values;
    constexpr auto content = creatures::ViewOf<Kind>::contents[int(CreatureContentType::Evolution)];
    if (!GameCoreGroupLowData::GetContentsIsOpenByContentsType(content)) return values;
    values.main = CreatureEvolution<Kind>::AllThatCanEvolve();
    return values;
}
ReddotMgr::Rule petsEvolve{eReddotContentsType::Pet_Evolution, Evolvable<creatures::Pets>};
ReddotMgr::Rule polymorphsEvolve{eReddotContentsType::Polymorph_Evolution, Evolvable<creatures::Polymorphs>};

}  // namespace
