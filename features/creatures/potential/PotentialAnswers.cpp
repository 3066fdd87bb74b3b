// What became of a creature's potentials, and who can go further.
#include <algorithm>

#include "client/model/items/Items.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/ReddotMgr.h"
#include "features/creatures/KindViews.h"
#include "gamedata/lookups/Contents.h"
#include "rules/items/Gains.h"
#include "startup/core/GameCoreManager.h"
#include "startup/platform/GameCoreNative.h"

using namespace projectvosk_messages;
using enum eEventType;

namespace {

// Items are stored first and regardless of the creature, so an answer without one still updates
// them. The badge is told last, when the creature's new record has been handed over.
template <class Kind>
void Keep(const auto& creature, const auto& items, const events::BadgeValue& badge) {
    for (const auto& item : items) NetData::AddItemData(item);
    if (!creature) return;
    creatures::ViewOf<Kind>::add(creature, true);
    Tell(badge, uint64_t(creature->Gsn));
}

template <class Kind>
void Enhanced(const auto& creature, const auto& items) {
    Keep<Kind>(creature, items, *creatures::ViewOf<Kind>::enhancedBadge);
}
// The lambdas pick the field that differs between the messages, PetInfo or PolymorphInfo, so that
// one template serves both kinds.
RecvHandler::On<ResPetEnchantPotential> pet{
    [](ResPetEnchantPotential& answer) { Enhanced<creatures::Pets>(answer.PetInfo, answer.Items); }};
RecvHandler::On<ResPolymorphEnchantPotential> polymorph{
    [](ResPolymorphEnchantPotential& answer) { Enhanced<creatures::Polymorphs>(answer.PolymorphInfo, answer.Items); }};

// What comes back is told in the chat.
template <class Kind>
void TakenBack(const auto& creature, const auto& items) {
    // The chat hears of an item when AddItemData reports a gain above 0, and the gain is the
    // number told, not the count in the answer.
    for (const auto& item : items)
        if (const int64_t gain = NetData::AddItemData(item); gain > 0)
            UILogic::ShowItemGetChatMsg(item->Tid, uint64_t(gain));
    // The items are stored by the loop above, so an empty list is passed on; otherwise Keep would
    // store them a second time.
    Enhanced<Kind>(creature, std::vector<protocol::Shared<NetData::StackableItemData>>());
}
RecvHandler::On<ResPetInitialPotential> petReset{
    [](ResPetInitialPotential& answer) { TakenBack<creatures::Pets>(answer.PetInfo, answer.Items); }};
RecvHandler::On<ResPolymorphInitialPotential> polymorphReset{
    [](ResPolymorphInitialPotential& answer) { TakenBack<creatures::Polymorphs>(answer.PolymorphInfo, answer.Items); }};

// What would come back is shown by the one who asked.
RecvHandler::On<ResPetInitialPotentialInfo> petAsked;
RecvHandler::On<ResPolymorphInitialPotentialInfo> polymorphAsked;

template <class Kind>
void Broke(const auto& creature, const auto& items) {
    Keep<Kind>(creature, items, *creatures::ViewOf<Kind>::brokenBadge);
    // Steps count from 1, so LimitBreakLevel 4 is step 5 and sends the event, as do steps 10 and
    // 15. Without a creature step is 1, no multiple of 5, and nothing is sent.
    constexpr uint32_t kMilestone = 5;
    if (const uint32_t step = creature ? creature->LimitBreakLevel + 1 : 1; step % kMilestone == 0)
        GameCoreManager::instance()->GetGameCoreNative()->SendTrakkaEvent(
            platform::Format(creatures::ViewOf<Kind>::milestone, step));
}
RecvHandler::On<ResPetEnchantLimitBreak> petBroke{
    [](ResPetEnchantLimitBreak& answer) { Broke<creatures::Pets>(answer.PetInfo, answer.Items); }};
RecvHandler::On<ResPolymorphEnchantLimitBreak> polymorphBroke{
    [](ResPolymorphEnchantLimitBreak& answer) { Broke<creatures::Polymorphs>(answer.PolymorphInfo, answer.Items); }};

// Of those that serve the character: the companion or form, and the souls in main slots.
template <class Kind>
ReddotMgr::Values Ready() {
    using Tables = creatures::TablesOf<Kind>;
    ReddotMgr::Values values;
    constexpr auto content = creatures::ViewOf<Kind>::contents[int(CreatureContentType::Potential)];
    // While the content is closed the list stays empty, so no creature is marked.
    if (!GameCoreGroupLowData::GetContentsIsOpenByContentsType(content)) return values;
    std::vector<uint64_t> serving;
    for (const auto& creature : Tables::AllOwned())
        if (Tables::IsInPreset(creature->Gsn, NetData::GetPresetIndex())) serving.push_back(creature->Gsn);
    for (const auto& slot : NetData::GetMainSoulSlotInfos(Tables::soulSlot)) serving.push_back(slot->equiped_gsn);
    // A creature can be in the preset and in a main slot at once. unique drops just neighbouring
    // repeats, hence the sort: 7, 3, 7 becomes 3, 7, 7 and then 3, 7.
    std::ranges::sort(serving);
    const auto rest = std::ranges::unique(serving);
    serving.erase(rest.begin(), rest.end());
    using Rules = CreaturePotential<Kind>;
    // Follows the same order as the tab's button: where a breakthrough is due, that alone decides,
    // otherwise one possible try is enough.
    for (const uint64_t gsn : serving)
        if (Rules::CanLimitBreakCondition(gsn) ? Rules::CanLimitBreak(gsn) : Rules::CanPotentialEnchant(gsn, 1, true))
            values.main.push_back(gsn);
    return values;
}
// The preset and soul events are listed since they can change who is serving, the item and
// creature events since they can change what is possible. Whatever else Ready comes to depend on
// needs its event here too.
ReddotMgr::Rule pets{eReddotContentsType::Pet_Potential,
                     {PresetChange, PetSoulUpdate, ItemAdd, ItemUpdate, PetChange, PetEvolution, PetBatchEvolution,
                      PetPotential, PetLimitBreakEnchant, ItemDelete},
                     Ready<creatures::Pets>};
ReddotMgr::Rule polymorphs{eReddotContentsType::Polymorph_Potential,
                           {PresetChange, PolySoulUpdate, ItemAdd, ItemUpdate, PolymorphChange, PolymorphEvolution,
                            PolymorphBatchEvolution, PolymorphPotential, PolymorphLimitBreakEnchant, ItemDelete},
                           Ready<creatures::Polymorphs>};

}  // namespace
