#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "client/model/collections/Collections.h"
#include "core/EventListner.h"

struct ItemCollectionItemIconData;

// How far the character's collections of items are. The collections themselves are those of
// gamedata/lookups/ItemCollection.h, made anew at each login.
namespace UILogic {

void InitItemCollectionData();
// The places that are still empty.
std::vector<std::shared_ptr<ItemCollectionItemIconData>> GetNotComplteItemCollectionDataListByCollTid(uint32_t collTid);
// An item has gone that could have been registered there.
void CheckNotComplteItemCollectionDataItemList(uint32_t collTid, uint64_t gsn);
void UpdateItemCollectionComplete(const NetData::ItemCollectionData& registered);

}  // namespace UILogic
