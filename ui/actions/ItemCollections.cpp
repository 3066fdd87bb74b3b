#include "ui/actions/ItemCollections.h"

#include <algorithm>

#include "client/model/Login.h"
#include "client/model/items/InvenSlotData.h"
#include "client/reddot/BadgeEvents.h"
#include "gamedata/lookups/ItemCollection.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "rules/texts/StatTexts.h"
#include "ui/message/Messages.h"

using namespace GameCoreGroupLowData;

namespace {

using Place = ItemCollectionItemIconData;

void Register(ItemCollectionSlotData& collection, Place& place) {
    place.isRegiste = true;
    place.listCanRegistItems.clear();
    place.listLowEnchantItems.clear();
    ++collection.registerAmount;
}

eCollectionState StateOf(const ItemCollectionSlotData& collection) {
    if (collection.registerAmount == collection.totalAmount) return eCollectionState::Complete;
    eCollectionState state = eCollectionState::None;
    for (const auto& place : collection.itemIconData) {
        if (place->isRegiste) continue;
        if (!place->listCanRegistItems.empty()) return eCollectionState::CanRegist;
        if (!place->listLowEnchantItems.empty()) state = eCollectionState::LowEnchnatGrade;
    }
    return state;
}

void Tell(const ItemCollectionSlotData& complete) {
    std::string gains;
    for (const Skill_AbilityOptionTable* option : complete.collectionOptionList) {
        if (!gains.empty()) gains += " / ";
        gains.append(ItemHelper::ConvertStatTypeToStatName(option->StatType)) += ' ';
        gains += ItemHelper::GetStatPointTypeLocale(option->StatType, option->FixValue.Get(0));
    }
    UIMgr::ShowSystemMessage(GetLocaleFormatByTid("CommonUI_1094", complete.collectionName), gains);
}

}  // namespace

void UILogic::InitItemCollectionData() {
    for (const auto& category : GameCoreGroupLowData::InitItemCollectionData())
        for (const auto& collection : category) {
            collection->registerAmount = 0;
            for (const auto& registered : NetData::GetItemCollectionInfos(collection->tid))
                for (const auto& place : collection->itemIconData)
                    if (place->slotId == registered->slot_id && !place->isRegiste) Register(*collection, *place);
            if (collection->registerAmount == collection->totalAmount)
                collection->collectionState = eCollectionState::Complete;
        }
}

std::vector<std::shared_ptr<Place>> UILogic::GetNotComplteItemCollectionDataListByCollTid(uint32_t collTid) {
    const auto collection = GetItemCollectionSlotDataByTid(collTid);
    auto empty = collection ? collection->itemIconData : std::vector<std::shared_ptr<Place>>();
    std::erase_if(empty, [](const auto& place) { return place->isRegiste; });
    return empty;
}

void UILogic::CheckNotComplteItemCollectionDataItemList(uint32_t collTid, uint64_t gsn) {
    const auto collection = GetItemCollectionSlotDataByTid(collTid);
    if (!collection) return;
    const auto isGone = [=](const auto& item) { return item->gsn == gsn; };
    for (const auto& place : GetNotComplteItemCollectionDataListByCollTid(collTid)) {
        std::erase_if(place->listCanRegistItems, isGone);
        std::erase_if(place->listLowEnchantItems, isGone);
    }
    collection->collectionState = StateOf(*collection);
}

void UILogic::UpdateItemCollectionComplete(const NetData::ItemCollectionData& registered) {
    const auto collection = GetItemCollectionSlotDataByTid(registered.collection_id);
    const auto open = GetNotComplteItemCollectionDataListByCollTid(registered.collection_id);
    const auto found =
        std::ranges::find_if(open, [&](const auto& place) { return place->slotId == registered.slot_id; });
    if (found == open.end()) return;
    Place& place = **found;
    const uint32_t item = registered.item_id;
    if (item != place.conditionItemID &&
        std::ranges::find(place.subConditionItemID, item) == place.subConditionItemID.end())
        return;
    if (registered.enchant_grade != place.enchantCondition) return;
    Register(*collection, place);
    collection->collectionState = StateOf(*collection);
    if (collection->collectionState == eCollectionState::Complete) Tell(*collection);
    EventListner::TriggerEvent(events::ItemCollectionUpdate, registered.collection_id, registered.slot_id);
}

static LoginHook login{LoginHook::After, [](auto&) { UILogic::InitItemCollectionData(); }};
