/*
 * Stores registered items by collection and slot, and pets and polymorphs as plain lists of
 * collection ids. Adding an id goes through the matching Has check first, so the lists hold no
 * duplicates and keep the order of arrival.
 */
#include "client/model/collections/Collections.h"

using NetData::ItemCollectionData;

namespace {

struct State {
    RecordGroups<&ItemCollectionData::collection_id, &ItemCollectionData::slot_id> items;
    std::vector<uint32_t> polymorphs, pets;
};
ModelPart<State> model;

}  // namespace

void NetData::AddItemCollectionInfo(const protocol::Shared<ItemCollectionData>& record) {
    // A record is identified by collection and slot together; the same slot number may occur in
    // several collections.
    if (record) model->items.Keep(record);
}
const RecordList<ItemCollectionData>& NetData::GetItemCollectionInfos(uint32_t collectionId) {
    return model->items.Group(collectionId);
}

void NetData::AddPolymorphCollection(uint32_t collectionTid) {
    if (!HasPolymorphCollectionTid(collectionTid)) model->polymorphs.push_back(collectionTid);
}
void NetData::AddPetCollection(uint32_t collectionTid) {
    if (!HasPetCollectionTid(collectionTid)) model->pets.push_back(collectionTid);
}
const std::vector<uint32_t>& NetData::GetPolymorphCollection() { return model->polymorphs; }
const std::vector<uint32_t>& NetData::GetPetCollection() { return model->pets; }
