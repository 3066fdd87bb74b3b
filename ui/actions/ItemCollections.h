#pragma once
#include "client/model/collections/Collections.h"

// How far the character's collections of items are. The collections themselves are those of
// gamedata/lookups/ItemCollection.h, made anew at each login.
namespace UILogic {

void InitItemCollectionData();
void UpdateItemCollectionComplete(const NetData::ItemCollectionData& registered);

}  // namespace UILogic
