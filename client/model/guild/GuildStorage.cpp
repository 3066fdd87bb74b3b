/*
 * Keeps the guild's storage as collections of records, each found by its own id, in one shared
 * state that the free functions read and change. Most changes pass through a wrapper that first
 * stores or removes the record and then tells the badge events bound to that collection. Two paths
 * differ: replacing the whole equipment list tells no badge, and the acquire history tells its
 * badge only when a record it already held comes again.
 */
#include "client/model/guild/GuildStorage.h"

#include "client/model/Model.h"
#include "client/reddot/BadgeEvents.h"
#include "platform/base/Log.h"

using namespace NetData;
using enum eRedDotContentsUpdateType;

namespace {

// Records whose changes some badges follow.
template <auto key, const events::BadgeChange&... badges>
struct Followed : Records<key> {
    using typename Records<key>::Held;
    using typename Records<key>::Wanted;

    // An id that wasn't held yet is told as Add, a held one as Update, so the same id sent twice
    // gives first one and then the other. Nothing is stored or told for a null record.
    void Change(const Held& record) {
        if (!record) return;
        // Storing has to come first, as only its answer tells whether the id is new. The base
        // depends on the template's arguments, so its members are reached through this.
        const auto change = this->Keep(record).isNew ? Add : Update;
        (Tell(badges, change, (*record).*key), ...);
    }
    // The badges are told even if no record had this id. Within this method the plain name Delete
    // means the method itself, which is why the enum value is written in full.
    void Delete(Wanted id) {
        this->Remove(id);
        (Tell(badges, eRedDotContentsUpdateType::Delete, id), ...);
    }
    template <class List>
    void Set(const List& records) {
        // Records that drop out here aren't told as deleted. Those in the new list are told one by
        // one, as Add, or as Update if an id comes twice in it.
        this->Clear();
        for (const Held& record : records) Change(record);
    }
};

// The first argument of each collection is the column that holds its id, and the rest are the
// badge events told of its changes.
struct State {
    Followed<&GuildStorageEquipmentData::EquipmentGsn, events::GuildStorageEquipUpdateByReddot> equipment;
    Followed<&GuildStorageItemData::ItemId, events::GuildStorageItemUpdateByReddot> items;
    Followed<&GuildStorageAcquireData::GuildStorageAcquireGsn, events::GuildStorageAcquireInfoUpdateByReddot> acquired;
    // Has no badge event of its own here, because AddGuildStorageAcquireHistoryInfo decides when
    // to tell one.
    Records<&GuildStorageAcquireHistoryData::GuildStorageAcquireGsn> acquireHistory;
    // One change of a sale tells two events, the second of which the sale history shares.
    Followed<&GuildStorageSellData::GuildStorageSellGsn, events::GuildStorageSellInfoUpdateByReddot,
             events::GuildStorageCalcInfoUpdateByReddot>
        sales;
    Followed<&GuildStorageSellHistoryData::GuildStorageSellGsn, events::GuildStorageCalcInfoUpdateByReddot> saleHistory;
    Followed<&GuildStorageAddfareData::GuildStorageSellGsn, events::GuildStorageCalcHistoryUpdateByReddot> settlements;
};
ModelPart<State> model;

}  // namespace

// Drops all the collections at once without telling any badge.
void NetData::ClearGuildStorage() { *model = {}; }

void NetData::AddGuildStorageEquipmentInfo(const protocol::Shared<GuildStorageEquipmentData>& record) {
    model->equipment.Change(record);
}
void NetData::RemoveGuildStorageEquipmentInfo(uint64_t gsn) { model->equipment.Delete(gsn); }
// Goes around Change, so no badge is told. Of two records with one serial the first stays and the
// second is only logged: with serial 7 for equipment 1 and then 2, equipment 1 is kept.
void NetData::SetGuildStorageEquipmentInfo(const RecordList<GuildStorageEquipmentData>& records) {
    model->equipment.Clear();
    for (const auto& record : records) {
        if (model->equipment.Contains(record->EquipmentGsn))
            platform::Log::Error("NetData", "[ERROR][SetGuildStorageEquipmentInfo] ContainsKey {}",
                                 record->EquipmentGsn);
        else
            model->equipment.Keep(record);
    }
}
RecordList<GuildStorageEquipmentData> NetData::GetGuildStorageEquipmentInfos() { return model->equipment.All(); }
GuildStorageEquipmentData* NetData::GetGuildStorageEquipInfo(uint64_t gsn) { return model->equipment.Find(gsn); }

void NetData::AddGuildStorageItemInfo(const protocol::Shared<GuildStorageItemData>& record) {
    model->items.Change(record);
}
void NetData::RemoveGuildStorageItemInfo(uint32_t ItemId) { model->items.Delete(ItemId); }
// An item with a count of 0 is left out, so a list of item 1 with 5 and item 2 with 0 leaves only
// item 1 and tells one Add. AddGuildStorageItemInfo itself doesn't look at the count.
void NetData::SetGuildStorageItemInfo(const RecordList<GuildStorageItemData>& records) {
    model->items.Clear();
    for (const auto& record : records)
        if (record->ItemCnt) AddGuildStorageItemInfo(record);
}
GuildStorageItemData* NetData::GetGuildStorageItemInfo(uint32_t tid) { return model->items.Find(tid); }
RecordList<GuildStorageItemData> NetData::GetGuildStorageItemInfos() { return model->items.All(); }
// An item that isn't held and one held with a count of 0 both answer 0.
uint64_t NetData::GetGuildStorageStackableItemCnt(uint32_t tid) {
    const GuildStorageItemData* item = GetGuildStorageItemInfo(tid);
    return item ? item->ItemCnt : 0;
}

void NetData::AddGuildStorageAcquireInfo(const protocol::Shared<GuildStorageAcquireData>& record) {
    model->acquired.Change(record);
}
void NetData::SetGuildStorageAcquireInfo(const RecordList<GuildStorageAcquireData>& records) {
    model->acquired.Set(records);
}
GuildStorageAcquireData* NetData::GetGuildStorageAcquireInfo(uint64_t acquireGsn) {
    return model->acquired.Find(acquireGsn);
}
RecordList<GuildStorageAcquireData> NetData::GetGuildStorageAcquireInfos() { return model->acquired.All(); }

void NetData::AddGuildStorageAcquireHistoryInfo(const protocol::Shared<GuildStorageAcquireHistoryData>& record) {
    // The null check must stand first, since Keep runs within the condition. The record is stored
    // either way, but a new id stays silent, unlike in the other collections.
    if (record && !model->acquireHistory.Keep(record).isNew)
        Tell(events::GuildStorageAcquireHistoryUpdateByReddot, record->GuildStorageAcquireGsn);
}
void NetData::SetGuildStorageAcquireHistoryInfo(const RecordList<GuildStorageAcquireHistoryData>& records) {
    model->acquireHistory.Clear();
    model->acquireHistory.KeepAll(records);
}
RecordList<GuildStorageAcquireHistoryData> NetData::GetGuildStorageAcquireHistoryInfos() {
    return model->acquireHistory.All();
}
int NetData::GetGuildStorageAcquireHistoryInfosCnt() { return model->acquireHistory.Count(); }

void NetData::AddGuildStorageSellInfo(const protocol::Shared<GuildStorageSellData>& record) {
    model->sales.Change(record);
}
// Only the sale goes. History and settlement records with the same id stay, and both events bound
// to sales are told.
void NetData::RemoveGuildStorageSellInfo(uint64_t gsn) { model->sales.Delete(gsn); }
void NetData::SetGuildStorageSellInfo(const RecordList<GuildStorageSellData>& records) { model->sales.Set(records); }
GuildStorageSellData* NetData::GetGuildStorageSellInfo(uint64_t guildStorageSellGsn) {
    return model->sales.Find(guildStorageSellGsn);
}
RecordList<GuildStorageSellData> NetData::GetGuildStorageSellInfos() { return model->sales.All(); }

void NetData::AddGuildStorageSellHistoryInfo(const protocol::Shared<GuildStorageSellHistoryData>& record) {
    model->saleHistory.Change(record);
}
void NetData::SetGuildStorageSellHistoryInfo(const RecordList<GuildStorageSellHistoryData>& records) {
    model->saleHistory.Set(records);
}
GuildStorageSellHistoryData* NetData::GetGuildStorageSellHistoryInfo(uint64_t sellGsn) {
    return model->saleHistory.Find(sellGsn);
}
RecordList<GuildStorageSellHistoryData> NetData::GetGuildStorageSellHistoryInfos() { return model->saleHistory.All(); }

void NetData::AddGuildStorageAddfareInfo(const protocol::Shared<GuildStorageAddfareData>& record) {
    model->settlements.Change(record);
}
void NetData::SetGuildStorageAddfareInfo(const RecordList<GuildStorageAddfareData>& records) {
    model->settlements.Set(records);
}
RecordList<GuildStorageAddfareData> NetData::GetGuildStorageAddfareInfos() { return model->settlements.All(); }
