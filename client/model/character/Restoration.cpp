/*
 * Remembers the experience and equipment lost on death, in numbered slots, and until when each
 * loss can be restored. Server records are turned into slots, readers get copies of those still
 * open, and a removal marks its slot instead of emptying it. Badges are told of new and removed
 * losses. The counts of restorations used are kept alongside and start again from 0 on a new day.
 */
#include "client/model/character/Restoration.h"

#include <algorithm>

#include "client/model/DailyCount.h"
#include "client/model/Model.h"
#include "client/reddot/BadgeEvents.h"
#include "gamedata/lookups/Config.h"

using enum eRedDotContentsUpdateType;
using platform::DateTime;

namespace {

ModelPart<RestorationData> model;

// Both kinds number their slots from 1, so the slot number alone wouldn't identify a badge.
enum Kind : uint64_t { Experience, Equipment };  // as badges tell them apart

// The fallback serves only a row without a value; a negative setting becomes 0, as it may be used
// as a list's size.
int Configured(uint32_t row, int otherwise) {
    const int value = GameCoreGroupLowData::GetConfigValue1_Tid(row);
    return value == GameCoreGroupLowData::kNoConfigValue ? otherwise : std::max(0, value);
}

// Deadlines and the present moment both pass through here, so they are compared on the same scale
// of whole seconds.
int64_t Seconds(DateTime moment) { return moment.ticks / platform::TimeSpan::kTicksPerSecond; }
// An unreadable date becomes the earliest moment, which makes the loss count as over.
DateTime Read(std::string_view date) { return DateTime::Parse(date).value_or(DateTime::Min()); }

template <class Slot>
std::optional<Slot>* At(std::vector<std::optional<Slot>>& slots, uint32_t number) {
    // Numbers start at 1: of five slots, 1 is the first and 5 the last, while 0 and 6 give null.
    return number >= 1 && number <= slots.size() ? &slots[number - 1] : nullptr;
}

// The badge follows a loss that is new or has a new end.
template <class Slot>
void Put(std::optional<Slot>& place, const Slot& slot, Kind kind) {
    // Must be worked out before the slot is overwritten. A first record is news; after that only a
    // changed deadline is, unless it is the default one, which a slot without lost experience has.
    const bool isNews = !place || (slot.deathDT != place->deathDT && slot.deathDT != RestoreInfo().deathDT);
    place = slot;
    if (isNews) Tell(events::RestoreUpdateByRedDot, Add, kind, slot.slotNum);
}
template <class Slot>
void Remove(std::optional<Slot>* place, Kind kind) {
    // Null stands for a number out of range, an empty optional for a slot never filled.
    if (!place || !*place) return;
    (*place)->isInfo = false;
    (*place)->type = RestoreType::MAX;
    Tell(events::RestoreUpdateByRedDot, Delete, kind, (*place)->slotNum);
}

// Deadlines pass without any call, so each reading compares them with the present; one that ends
// in this very second is already left out.
template <class Slot>
std::vector<Slot> Alive(const std::vector<std::optional<Slot>>& slots) {
    std::vector<Slot> list;
    for (const auto& slot : slots)
        if (slot && slot->isInfo && slot->deathDT > Seconds(ServerTime::Now())) list.push_back(*slot);
    return list;
}
template <class Slot>
std::optional<Slot> Find(const std::vector<Slot>& slots, int32_t number) {
    // Returns a copy, because the callers pass a temporary list.
    auto found = std::ranges::find(slots, number, &Slot::slotNum);
    return found == slots.end() ? std::nullopt : std::optional(*found);
}

}  // namespace

RestorationData& NetData::GetRestorationData() { return *model; }

// The number of slots is fixed here, five where nothing is configured; records with a higher
// number are ignored.
RestorationData::RestorationData()
    : expList(Configured(config::LossesOfExp, 5)), equipList(Configured(config::LossesOfEquipment, 5)) {}

void RestorationData::SetRestoreExpSlotInfo(const protocol::Shared<RestoreExpInfo>& loss) {
    auto* place = loss ? At(expList, loss->SlotId) : nullptr;
    // Such a record leaves the slot as it was.
    if (!place || loss->DeathLevel == 0u || loss->DeathLevel == ~0u) return;
    RestoreExpSlotInfo slot;
    slot.slotNum = int32_t(loss->SlotId);
    slot.type = RestoreType::EXP;
    // Without lost experience the slot is still replaced, but keeps the default deadline.
    if (loss->ullLossExp) {
        slot.isInfo = true;
        // With 3600 configured, a death at second 1000 can be restored until 4600; with nothing
        // configured it is over at once.
        slot.deathDT = Seconds(Read(loss->DeathDT)) + Configured(config::SecondsToRestoreExp, 0);
        slot.deathLevel = loss->DeathLevel;
        slot.loseExp = loss->ullLossExp;
    }
    Put(*place, slot, Experience);
}
void RestorationData::SetRestoreExpListInfo(const RecordList<RestoreExpInfo>& losses) {
    for (const auto& loss : losses) SetRestoreExpSlotInfo(loss);
}
void RestorationData::SetRemoveExpInfo(const protocol::Shared<RestoreExpInfo>& restored) {
    if (restored) Remove(At(expList, restored->SlotId), Experience);
}
std::vector<RestoreExpSlotInfo> RestorationData::GetRestoreExpList() const { return Alive(expList); }
std::optional<RestoreExpSlotInfo> RestorationData::GetRestoreExpBySlotID(int32_t slot) const {
    return Find(GetRestoreExpList(), slot);
}

void RestorationData::SetRestoreEquipItemSlotInfo(const protocol::Shared<RestoreEquipInfo>& loss) {
    auto* place = loss ? At(equipList, loss->SlotId) : nullptr;
    if (!place) return;
    RestoreEquipItemSlotInfo slot;
    slot.slotNum = int32_t(loss->SlotId);
    slot.type = RestoreType::ITEM;
    // Asked once, now: if the answer is false, the slot is stored but the readers skip it, so the
    // equipment has to be known before its losses arrive.
    slot.isInfo = NetData::HaveEquipmentInfo(loss->EquipmentGsn);
    slot.deathDT = Seconds(Read(loss->DeathDT)) + Configured(config::SecondsToRestoreEquipment, 0);
    slot.gsn = loss->EquipmentGsn;
    Put(*place, slot, Equipment);
}
void RestorationData::SetRestoreEquipItemListInfo(const RecordList<RestoreEquipInfo>& losses) {
    for (const auto& loss : losses) SetRestoreEquipItemSlotInfo(loss);
}
void RestorationData::SetRemoveEquipItemInfo(const protocol::Shared<RestoreEquipInfo>& restored) {
    if (restored) Remove(At(equipList, restored->SlotId), Equipment);
}
std::vector<RestoreEquipItemSlotInfo> RestorationData::GetRestoreItemList() const { return Alive(equipList); }
std::optional<RestoreEquipItemSlotInfo> RestorationData::GetRestoreItemBySlotID(int32_t slot) const {
    return Find(GetRestoreItemList(), slot);
}
bool RestorationData::HasRestorationEquip(uint64_t gsn) const {
    return std::ranges::any_of(equipList, [=](const auto& slot) { return slot && slot->gsn == gsn; });
}

bool RestorationData::HasRestorationData() const {
    return !GetRestoreExpList().empty() || !GetRestoreItemList().empty();
}

void RestorationData::SetRestoreExp(const protocol::Shared<razevazurov_urediv::RestoreExpCountInfo>& counts) {
    if (!counts) return;
    freeUsedExpCount = counts->FreeCnt;
    cashUsedExpCount = counts->CashCnt;
    lastExpUpdateDT = *counts->LastUpdateDT;
}
// SetRestoreExp stores the counts as they come, so call this before relying on them; otherwise
// those of an earlier day would still count.
void RestorationData::UpdataUsedCount() {
    if (lastExpUpdateDT.empty() || IsFromEarlierDay(Read(lastExpUpdateDT).UnixMilliseconds()))
        freeUsedExpCount = cashUsedExpCount = 0;
}
