#include "client/model/creatures/Creatures.h"

#include "client/model/Model.h"
#include "client/reddot/BadgeEvents.h"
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
    platform::OrderedMap<uint32_t, Store> byGrade;  // the same records

    const events::BadgeChangeOf& badge;
    const Event<uint64_t>& update;
    const char* milestone;

    Creatures(const events::BadgeChangeOf& badge, const Event<uint64_t>& update, const char* milestone)
        : badge(badge), update(update), milestone(milestone) {}

    void Add(const protocol::Shared<Record>& info, bool needEvent) {
        const Record* held = all.Find(info->Gsn);
        const uint32_t gradeBefore = held ? held->Grade : 0;
        auto [record, isNew] = all.Keep(info);
        if (!isNew && gradeBefore != record->Grade) byGrade[gradeBefore].Remove(record->Gsn);
        byGrade[record->Grade].Keep(record);
        if (!needEvent) return;
        Tell(badge, isNew ? eRedDotContentsUpdateType::Add : Update, record->Gsn, record->Tid);
        if (isNew && record->Grade >= 6 && record->Grade <= 15)
            GameCoreManager::instance()->GetGameCoreNative()->SendTrakkaEvent(milestone +
                                                                              std::to_string(record->Grade));
        Tell(update, record->Gsn);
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
    UpdatePolymorphGrade(record->Grade, true);
    model->polymorphs.Add(record, needEvent);
}
void NetData::AddPetInfo(const protocol::Shared<PetData>& record, bool needEvent) {
    if (record) model->pets.Add(record, needEvent);
}

NetData::PolymorphData* NetData::GetPolymorphData(uint64_t gsn) { return model->polymorphs.all.Find(gsn); }
NetData::PetData* NetData::GetPetData(uint64_t gsn) { return model->pets.all.Find(gsn); }
RecordList<NetData::PolymorphData> NetData::GetPolymorphDatas() { return model->polymorphs.all.All(); }
RecordList<NetData::PetData> NetData::GetPetDatas() { return model->pets.all.All(); }

bool NetData::IsDirtyGrade(uint32_t grade) {
    bool* isDirty = model->dirtyPolymorphGrades.Find(grade);
    return isDirty && std::exchange(*isDirty, false);
}
void NetData::UpdatePolymorphGrade(uint32_t grade, bool isDirty) { model->dirtyPolymorphGrades.Set(grade, isDirty); }
