/*
 * Fills the places of the item collections: at login from the stored records, later one by one as
 * registrations come in. Both ways pass EmptyPlace before Register, so a place is counted once.
 * Only the later way checks item and grade and tells the player and the badges.
 */
#include "ui/actions/ItemCollections.h"

#include <algorithm>

#include "client/model/Login.h"
#include "client/reddot/BadgeEvents.h"
#include "gamedata/lookups/ItemCollection.h"
#include "gamedata/lookups/Locale.h"
#include "rules/skills/Abilities.h"
#include "ui/message/Messages.h"

using namespace GameCoreGroupLowData;

// Null if the collection has no such slot or if it is filled already.
static ItemCollectionItemIconData* EmptyPlace(const ItemCollectionSlotData& collection, uint32_t slotId) {
    for (const auto& place : collection.itemIconData)
        if (place->slotId == slotId && !place->isRegiste) return place.get();
    return nullptr;
}

static void Register(ItemCollectionSlotData& collection, ItemCollectionItemIconData& place) {
    place.isRegiste = true;
    ++collection.registerAmount;
}

void UILogic::InitItemCollectionData() {
    // The qualifier is needed: the bare name would mean this very function.
    for (const auto& category : GameCoreGroupLowData::InitItemCollectionData())
        for (const auto& collection : category)
            for (const auto& registered : NetData::GetItemCollectionInfos(collection->tid))
                if (auto* place = EmptyPlace(*collection, registered->slot_id)) Register(*collection, *place);
}

void UILogic::UpdateItemCollectionComplete(const NetData::ItemCollectionData& registered) {
    const auto collection = GetItemCollectionSlotDataByTid(registered.collection_id);
    auto* place = collection ? EmptyPlace(*collection, registered.slot_id) : nullptr;
    // The grade must match exactly: a place that wants 5 takes neither 4 nor 6.
    if (!place || registered.enchant_grade != place->enchantCondition) return;
    if (registered.item_id != place->conditionItemID &&
        !std::ranges::count(place->subConditionItemID, uint32_t(registered.item_id)))
        return;
    Register(*collection, *place);
    // Asked after Register, so that the last place counts.
    if (collection->IsComplete())
        UIMgr::ShowSystemMessage(GetLocaleFormatByTid("CommonUI_1094", collection->collectionName),
                                 SkillTableHelper::GetOptionsString(collection->collectionOptionList));
    Tell(events::ItemCollectionUpdate, registered.collection_id, registered.slot_id);
}

static LoginHook login{LoginHook::After, [](auto&) { UILogic::InitItemCollectionData(); }};
