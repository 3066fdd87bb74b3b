/*
 * Keeps the character's polymorphs and pets in two instances of one template, each holding its
 * records twice: by serial and grouped by grade. The NetData functions forward to these instances,
 * which change both stores together and, where wanted, tell the badge and update events.
 * Polymorphs have one thing more, a dirty flag for each grade, which adding and deleting set and
 * IsDirtyGrade clears. Those flags are set before the store changes, because the old grade is read
 * from the record still held.
 */
#include "client/model/creatures/Creatures.h"

#include "client/model/Model.h"
#include "client/model/items/InvenSlotData.h"
#include "client/reddot/BadgeEvents.h"
#include "platform/base/Log.h"
#include "startup/core/GameCoreManager.h"
#include "startup/platform/GameCoreNative.h"

using enum eRedDotContentsUpdateType;

namespace {

// Polymorphs and pets are twins.
template <auto gsn>
struct Creatures {
    using Store = Records<gsn>;
    using Record = typename Store::Record;

    Store all;
    // A record stands here only under its present grade, so whoever changes the grade has to move
    // it as well.
    platform::OrderedMap<uint32_t, Store> byGrade;  // the same records

    const events::BadgeChangeOf& badge;
    const Event<uint64_t>& update;
    const char* milestone;

    Creatures(const events::BadgeChangeOf& badge, const Event<uint64_t>& update, const char* milestone)
        : badge(badge), update(update), milestone(milestone) {}

    void Add(const protocol::Shared<Record>& info, bool needEvent) {
        const Record* held = all.Find(info->Gsn);
        // Copied before Keep puts the new values in place of the held ones; afterwards the old
        // grade could no longer be told.
        const uint32_t gradeBefore = held ? held->Grade : 0;
        auto [record, isNew] = all.Keep(info);
        // A pet that goes from grade 3 to 4 is taken out of 3 here and put into 4 by the next
        // line.
        if (!isNew && gradeBefore != record->Grade) byGrade[gradeBefore].Remove(record->Gsn);
        byGrade[record->Grade].Keep(record);
        if (!needEvent) return;
        Tell(badge, isNew ? eRedDotContentsUpdateType::Add : Update, record->Gsn, record->Tid);
        // Only a first arrival in grades 6 to 15 is reported: a new polymorph of grade 7 sends
        // "transform_lv7", but one that reaches 7 through an update sends nothing.
        if (isNew && record->Grade >= 6 && record->Grade <= 15)
            GameCoreManager::instance()->GetGameCoreNative()->SendTrakkaEvent(milestone +
                                                                              std::to_string(record->Grade));
        Tell(update, record->Gsn);
    }
    void Delete(uint64_t serial, bool needEvent) {
        // Holds the record past both removals, since its Tid still goes into the event.
        const protocol::Shared<Record> record(all.Find(serial));
        if (!record) return;
        byGrade[record->Grade].Remove(serial);
        all.Remove(serial);
        if (needEvent) Tell(badge, eRedDotContentsUpdateType::Delete, serial, record->Tid);
    }
    void Lock(uint64_t serial, bool isLock) {
        Record* record = all.Find(serial);
        if (!record) return;
        // Both stores share the record, so the grade lists show the lock too.
        record->IsLock = isLock;
        Tell(badge, Update, serial, record->Tid);  // what others may be made of
        Tell(update, serial);
    }
    RecordList<Record> OfGrade(uint32_t grade) const {
        // Find rather than the index operator, so that asking for a grade nobody has gives an
        // empty list and adds no entry.
        const Store* found = byGrade.Find(grade);
        return found ? found->All() : RecordList<Record>();
    }
    std::optional<InvenSlotData> View(uint64_t serial, eInvenItemType type) const {
        const Record* record = all.Find(serial);
        if (!record) return {};
        return InvenSlotData(type, record->Tid, 1, serial);
    }
};

struct State {
    Creatures<&NetData::PolymorphData::Gsn> polymorphs{events::PolymorphUpdateByRedDot, events::PolymorphUpdate,
                                                       "transform_lv"};
    Creatures<&NetData::PetData::Gsn> pets{events::PetUpdateByRedDot, events::PetUpdate, "magicdoll_lv"};
    platform::OrderedMap<uint32_t, bool> dirtyPolymorphGrades;
};
ModelPart<State> model;

}  // namespace

void NetData::AddPolymorphInfo(const protocol::Shared<PolymorphData>& record, bool needEvent) {
    if (!record) return;
    // On a change from grade 3 to 4 both lists differ, so both are marked: the old grade here,
    // while the held record still has it, and the new one below.
    if (const PolymorphData* held = GetPolymorphData(record->Gsn)) UpdatePolymorphGrade(held->Grade, true);
    UpdatePolymorphGrade(record->Grade, true);
    model->polymorphs.Add(record, needEvent);
}
void NetData::AddPetInfo(const protocol::Shared<PetData>& record, bool needEvent) {
    if (record) model->pets.Add(record, needEvent);
}
void NetData::DeletePolymorphInfo(uint64_t gsn, bool needEvent) {
    // Has to come before the delete, after which the grade is gone. An unknown serial marks
    // nothing.
    if (const PolymorphData* held = GetPolymorphData(gsn)) UpdatePolymorphGrade(held->Grade, true);
    model->polymorphs.Delete(gsn, needEvent);
}
void NetData::DeletePetInfo(uint64_t gsn, bool needEvent) { model->pets.Delete(gsn, needEvent); }
void NetData::SetPolymorphLock(uint64_t gsn, bool isLock) { model->polymorphs.Lock(gsn, isLock); }
void NetData::SetPetLock(uint64_t gsn, bool isLock) { model->pets.Lock(gsn, isLock); }

NetData::PolymorphData* NetData::GetPolymorphData(uint64_t gsn) { return model->polymorphs.all.Find(gsn); }
NetData::PetData* NetData::GetPetData(uint64_t gsn) { return model->pets.all.Find(gsn); }
RecordList<NetData::PolymorphData> NetData::GetPolymorphDatas() { return model->polymorphs.all.All(); }
RecordList<NetData::PetData> NetData::GetPetDatas() { return model->pets.all.All(); }
NetData::PolymorphData* NetData::GetPolymorphInfoByTid(uint32_t tid) {
    return model->polymorphs.all.First([=](auto& one) { return one.Tid == tid; });
}
NetData::PetData* NetData::GetPetDataByTid(uint32_t tid) {
    return model->pets.all.First([=](auto& one) { return one.Tid == tid; });
}
RecordList<NetData::PolymorphData> NetData::GetPolymorphDataDicByStarGrade(uint32_t grade) {
    return model->polymorphs.OfGrade(grade);
}
RecordList<NetData::PetData> NetData::GetPetDataDicByStarGrade(uint32_t grade) { return model->pets.OfGrade(grade); }
int NetData::GetPolymorphInfoCnt() { return model->polymorphs.all.Count(); }
int NetData::GetPetInfoCnt() { return model->pets.all.Count(); }
std::optional<InvenSlotData> NetData::GetpolymorphInfoByInvenSlotData(uint64_t gsn) {
    return model->polymorphs.View(gsn, eInvenItemType::Polymorph);
}
std::optional<InvenSlotData> NetData::GetPetDataByInvenSlotData(uint64_t gsn) {
    return model->pets.View(gsn, eInvenItemType::Pet);
}

bool NetData::IsDirtyGrade(uint32_t grade) {
    // Reading resets the flag, so a second caller gets false until the grade is marked again.
    if (bool* isDirty = model->dirtyPolymorphGrades.Find(grade)) return std::exchange(*isDirty, false);
    platform::Log::Error("NetData", "UpdatePolymorphGrade 호출 전에 IsDirtyGrade가 먼저 호출 되었다.");
    return false;
}
void NetData::UpdatePolymorphGrade(uint32_t grade, bool isDirty) { model->dirtyPolymorphGrades.Set(grade, isDirty); }
