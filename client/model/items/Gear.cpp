/*
 * Keeps the owned equipment, accessories, crests and runes by serial and tells the rest of the
 * client when one is added, changed, moved, locked or deleted. One template does the work for the
 * four kinds, each set up with its own category, badge event and tab, and the NetData functions
 * mostly forward to it. Records are changed in the store before the events go out, so a handler
 * that looks up the serial finds the new state. The shared isWeightUpdate flag makes the next
 * weight query sum again.
 */
#include "client/model/items/Gear.h"

#include "client/model/Model.h"
#include "client/model/items/InventorySort.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"

using enum eRedDotContentsUpdateType;
using projectvosk_enum::eItemCategory;
using namespace NetData;

namespace {

// What all worn things share. They differ in the badges that follow them.
template <auto key>
struct Worn : Records<key, uint64_t> {
    using Record = typename Records<key>::Record;

    // Besides naming the kind in position events, this picks who gets an extra badge update:
    // crests on a move, equipment on a lock.
    eItemCategory category;
    // Held by reference, so it must be bound to an event that outlives this store.
    const events::BadgeChangeOf& badge;
    // With None, Delete sends no removal for a tab.
    eReddotContentsType contents;  // the inventory's tab with its badge

    Worn(eItemCategory category, const events::BadgeChangeOf& badge, eReddotContentsType contents)
        : category(category), badge(badge), contents(contents) {}

    // Move passes false too, so leaving the inventory is told as a removal although the record is
    // still kept.
    static void TellAlarm(uint32_t tid, uint64_t gsn, bool isThere) {
        if (isThere)
            Tell(ports::ChangeOrAddItemEvent, tid, gsn, true);
        else
            Tell(ports::RemoveItemEvent, tid, gsn);
    }

    // A null record is ignored. Whether the serial was new decides between Add and Update for the
    // badge, while the sort entry is handed over in both cases.
    void Add(const protocol::Shared<Record>& info) {
        if (!info) return;
        auto [item, isNew] = this->Keep(info);
        AddSortItem(item->Tid, item->Gsn);
        // The enum's Add is written in full because the plain name would find this class's own
        // method; the same goes for Delete further down.
        TellChange(item->Tid, item->Gsn, isNew ? eRedDotContentsUpdateType::Add : Update);
    }
    void TellChange(uint32_t tid, uint64_t gsn, eRedDotContentsUpdateType change) {
        // Raised before the events, so a handler that asks for the weight already gets a fresh
        // sum.
        isWeightUpdate = true;
        Tell(badge, change, gsn, tid);
        Tell(events::EquipmentUpdate, gsn, tid);
        TellAlarm(tid, gsn, true);
    }

    void Delete(uint64_t gsn) {
        Record* item = this->Find(gsn);
        if (!item) return;
        // Read before Remove, which may free the record that item points to; the steps after it
        // still need the id.
        const uint32_t tid = item->Tid;
        this->Remove(gsn);
        RemoveSortItem(tid, gsn);
        isWeightUpdate = true;
        Tell(badge, eRedDotContentsUpdateType::Delete, gsn, tid);
        Tell(events::EquipmentUpdate, gsn, tid);
        Tell(events::RefreshQuickslots);
        if (contents != eReddotContentsType::None) Tell(ports::RemoveReddotContentsValue, contents, gsn);
        TellAlarm(tid, gsn, false);
    }

    // Rewrites the position in the stored record and keeps the record wherever it goes. A rune
    // brought from storage to the inventory is told to the position badge as an Add, and one taken
    // back as a Delete. An unknown serial changes nothing and tells nothing.
    void Move(uint64_t gsn, eItemPosition position) {
        Record* item = this->Find(gsn);
        if (!item) return;
        // The cast goes to the field's declared type, so the line compiles for each of the four
        // record kinds whatever type they store the position as.
        item->ItemPosition = decltype(item->ItemPosition)(position);
        isWeightUpdate = true;
        const uint32_t tid = item->Tid;
        const bool isThere = position == eItemPosition::ItemPosition_Inventory;
        Tell(events::EquipmentUpdate, gsn, tid);
        TellAlarm(tid, gsn, isThere);
        Tell(events::PositionChangeByReddot,
             isThere ? eRedDotContentsUpdateType::Add : eRedDotContentsUpdateType::Delete, category, gsn);
        if (category == eItemCategory::ItemCategory_Crest) Tell(badge, Update, gsn, tid);
    }

    // A lock doesn't change what is carried, so the weight flag is left alone.
    void Lock(uint64_t gsn, bool isLock) {
        Record* item = this->Find(gsn);
        if (!item) return;
        item->IsLock = isLock;
        const uint32_t tid = item->Tid;
        if (category == eItemCategory::ItemCategory_Equip) Tell(badge, Update, gsn, tid);
        Tell(events::EquipmentUpdate, gsn, tid);
    }
};

// Accessories share the equipment's badge event and have no tab of their own; the other three
// kinds each name a tab.
struct State {
    Worn<&EquipmentData::Gsn> equipment{eItemCategory::ItemCategory_Equip, events::EquipmentUpdateByRedDot,
                                        eReddotContentsType::InventoryEquip};
    Worn<&AccessoryInfoData::Gsn> accessories{eItemCategory::ItemCategory_Accessory, events::EquipmentUpdateByRedDot,
                                              eReddotContentsType::None};
    Worn<&CrestInfoData::Gsn> crests{eItemCategory::ItemCategory_Crest, events::CrestUpdateByRedDot,
                                     eReddotContentsType::InventoryCrest};
    Worn<&RuneInfoData::Gsn> runes{eItemCategory::ItemCategory_Rune, events::RuneUpdateByRedDot,
                                   eReddotContentsType::InventoryRune};
};
ModelPart<State> model;

}  // namespace

// With events on this is the template's full Add. With them off the badge and equipment events are
// left out, the alarm is still told, and a sort entry is added only for a new serial.
void NetData::AddEquipmentData(const protocol::Shared<EquipmentData>& record, bool isEnableEvent) {
    if (isEnableEvent) return model->equipment.Add(record);
    if (!record) return;
    auto [item, isNew] = model->equipment.Keep(record);
    if (isNew) AddSortItem(item->Tid, item->Gsn);
    Tell(ports::ChangeOrAddItemEvent, item->Tid, item->Gsn, true);
}
// The flag only decides how the record is added; the global inventory event goes out either way.
void NetData::AddEquipmentInfo(const protocol::Shared<EquipmentData>& record, bool isRefreshEvent) {
    AddEquipmentData(record, isRefreshEvent);
    TriggerGlobalEvent(GlobalEventType::Inventory);
}
// Unlike AddEquipmentInfo, false holds back the global inventory event as well.
void NetData::AddEquipmentInfoRefreshEvent(const protocol::Shared<EquipmentData>& record, bool isRefreshEvent) {
    AddEquipmentData(record, isRefreshEvent);
    if (isRefreshEvent) TriggerGlobalEvent(GlobalEventType::Inventory);
}
// Runs the announcing half of Add on its own, with the badge change chosen by the caller. Nothing
// is looked up, so the serial and item id are passed on as given.
void NetData::OnEquipmentEventCall(uint32_t tid, uint64_t gsn, eRedDotContentsUpdateType updateType) {
    model->equipment.TellChange(tid, gsn, updateType);
    TriggerGlobalEvent(GlobalEventType::Inventory);
}
void NetData::AddAccessoryInfoData(const protocol::Shared<AccessoryInfoData>& record) {
    model->accessories.Add(record);
}
// Works on the caller's record before it is stored, in both option lists. Ids 7, 0, 9 become 7, 9
// with their order kept, so an index into the list isn't the number of the place.
void NetData::AddCrestInfoData(const protocol::Shared<CrestInfoData>& record) {
    // Options without an id are places still to be filled.
    if (record)
        for (auto* options : {&record->Options, &record->SmeltOptions})
            std::erase_if(*options, [](auto& option) { return option->SubOpitonId == 0; });
    model->crests.Add(record);
}
void NetData::AddRuneInfoData(const protocol::Shared<RuneInfoData>& record) { model->runes.Add(record); }

void NetData::DeleteEquipmentInfo(uint64_t gsn) { model->equipment.Delete(gsn); }
void NetData::DeleteAccessoryInfo(uint64_t gsn) { model->accessories.Delete(gsn); }
void NetData::DeleteCrestInfo(uint64_t gsn) { model->crests.Delete(gsn); }
void NetData::DeleteRuneInfoData(uint64_t gsn) { model->runes.Delete(gsn); }

void NetData::EquipmentChangeeItemPosition(uint64_t gsn, eItemPosition position) {
    model->equipment.Move(gsn, position);
}
void NetData::AccessoryChangeItemPosition(uint64_t gsn, eItemPosition position) {
    model->accessories.Move(gsn, position);
}
void NetData::CrestChangeItemPosition(uint64_t gsn, eItemPosition position) { model->crests.Move(gsn, position); }
void NetData::RuneChangeItemPosition(uint64_t gsn, eItemPosition position) { model->runes.Move(gsn, position); }

void NetData::SetEquipmentLock(uint64_t gsn, bool isLock) { model->equipment.Lock(gsn, isLock); }
void NetData::SetAccessoryLock(uint64_t gsn, bool isLock) { model->accessories.Lock(gsn, isLock); }
void NetData::SetCrestLock(uint64_t gsn, bool isLock) { model->crests.Lock(gsn, isLock); }
void NetData::SetRuneLock(uint64_t gsn, bool isLock) { model->runes.Lock(gsn, isLock); }

EquipmentData* NetData::GetEquipmentInfo(uint64_t gsn) { return model->equipment.Find(gsn); }
AccessoryInfoData* NetData::GetAccessoryInfo(uint64_t gsn) { return model->accessories.Find(gsn); }
CrestInfoData* NetData::GetCrestInfoData(uint64_t gsn) { return model->crests.Find(gsn); }
RuneInfoData* NetData::GetRuneInfo(uint64_t gsn) { return model->runes.Find(gsn); }

RecordList<EquipmentData> NetData::GetEquipmentInfos() { return model->equipment.All(); }
RecordList<AccessoryInfoData> NetData::GetAccessoryInfos() { return model->accessories.All(); }
RecordList<CrestInfoData> NetData::GetCrestInfos() { return model->crests.All(); }
RecordList<RuneInfoData> NetData::GetRuneInfoList() { return model->runes.All(); }
// Counts single pieces for which item id, enchant grade and place all match, so a piece of the
// right id and grade that lies in storage isn't counted for the inventory.
int NetData::GetEquipmentInfoCnt(uint32_t tid, uint32_t grade, eItemPosition position) {
    return model->equipment.CountIf(
        [=](auto& item) { return item.Tid == tid && item.EnchantGrade == grade && item.ItemPosition == position; });
}

// The 0 for an unknown crest can't be told from a crest at grade 0; look the crest up first where
// that matters.
uint32_t NetData::GetEnchantIndex(uint64_t crestGsn) {
    const CrestInfoData* crest = GetCrestInfoData(crestGsn);
    return crest ? crest->EnchantGrade : 0;
}
uint32_t NetData::GetAwakeIndex(uint64_t crestGsn) {
    const CrestInfoData* crest = GetCrestInfoData(crestGsn);
    return crest ? crest->AwakeGrade : 0;
}
