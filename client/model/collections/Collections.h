/*
 * Declares access to the registered collections and holds the recent searches for each of the
 * three kinds. Item collections are read as records, one for each slot, whereas pets and
 * polymorphs are just ids, for which the Has methods search the lists that the getters return.
 */
#pragma once
#include <algorithm>
#include <vector>

#include "client/model/Model.h"
#include "client/model/Records.h"
#include "protocol/record_contents.h"

// What the character has registered in collections of items, pets and polymorphs.
namespace NetData {

using ItemCollectionData = razevazurov_urediv::ItemCollectionInfo;

void AddItemCollectionInfo(const protocol::Shared<ItemCollectionData>& record);
const RecordList<ItemCollectionData>& GetItemCollectionInfos(uint32_t collectionId);

// Complete ones.
void AddPolymorphCollection(uint32_t collectionTid);
void AddPetCollection(uint32_t collectionTid);
const std::vector<uint32_t>& GetPolymorphCollection();
const std::vector<uint32_t>& GetPetCollection();
// Searches the whole list on each call; AddPolymorphCollection depends on it to keep ids unique.
inline bool HasPolymorphCollectionTid(uint32_t collection_tid) {
    return std::ranges::count(GetPolymorphCollection(), collection_tid);
}
inline bool HasPetCollectionTid(uint32_t collection_tid) {
    return std::ranges::count(GetPetCollection(), collection_tid);
}

inline ModelValue<std::vector<uint32_t>> itemRecentSearchTidList, petRecentSearchTidList, polymorphRecentSearchTidList;

}  // namespace NetData
