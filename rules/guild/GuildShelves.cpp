/*
 * Tells what lies in the guild's storage, what may be done with it and how long it stays. Each
 * list starts from all records of its kind and drops those that are finished; for sales, proceeds
 * and loot this includes those whose time is up. The ends are computed from a time stamp and a
 * period in the config, so entries vanish from the lists as the clock moves on, without a change
 * to the records. Rights depend on the item as well as on the member's authority.
 */
#include "rules/guild/GuildShelves.h"

#include <algorithm>

#include "client/model/guild/Guild.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/rows/ConfigTable.h"
#include "rules/guild/MyGuild.h"

using namespace NetData;
using GameCoreGroupLowData::ConfigNumber;

namespace {

// Stamps are in milliseconds, the config in seconds. Widening before the multiplication matters:
// from 4,294,968 seconds on, about 50 days, the product no longer fits into 32 bits.
int64_t After(int64_t stamp, uint32_t secondsTid) { return stamp + int64_t(ConfigNumber(secondsTid)) * 1000; }

// The end itself is already too late.
bool IsToCome(int64_t end) { return ServerTime::NowMilliseconds() < end; }

// Gets its list by value and erases from that, so the caller's list keeps its entries. `which`
// says what stays.
template <class T>
RecordList<T> Those(RecordList<T> records, auto which) {
    std::erase_if(records, [&](const auto& record) { return !which(*record); });
    return records;
}

}  // namespace

bool UIGuildManager::CanBeShared(uint32_t itemTid) {
    const ConfigTable* row = GameCoreGroupLowData::GetConfigByTid(config::GuildSharedItems);
    // The config value is a list of item TIDs; without the row nothing can be shared.
    return row && std::ranges::count(row->ConfigValue_1, int32_t(itemTid));
}
bool UIGuildManager::MayUseGuildStorage(GuildStorageUse use, uint32_t itemTid) {
    // Sharing and selling exclude each other: an item on the shared list can be distributed but
    // not sold, others the reverse. Deleting depends on authority alone.
    switch (use) {
        case GuildStorageUse::Distribute:
            return CanBeShared(itemTid) && GetAuthority(GuildAuthorityType::GuildStorageProfitDistribution);
        case GuildStorageUse::Sell:
            return !CanBeShared(itemTid) && GetAuthority(GuildAuthorityType::GuildStorageSell);
        case GuildStorageUse::Delete:
            return GetAuthority(GuildAuthorityType::GuildStorageDel);
    }
    return false;
}

uint32_t UIGuildManager::GuildStorageMaxSlotCnt() { return ConfigNumber(config::GuildStorageMostSlots); }
uint32_t UIGuildManager::OpenSlotCnt() {
    // The guild's own number comes on top of the slots from the config.
    return GetGuildDataStorageSlotCnt() + ConfigNumber(config::GuildStorageSlots);
}
uint32_t UIGuildManager::GuildStorageSlotUnlockCostItemTid() { return ConfigNumber(config::GuildStorageSlotCostItem); }
uint64_t UIGuildManager::GuildStorageSlotUnlockEACost() { return ConfigNumber(config::GuildStorageSlotCost); }
uint64_t UIGuildManager::CommissionOf(uint64_t price) {
    constexpr uint64_t kWhole = 10'000;
    const uint64_t rate = ConfigNumber(config::GuildSaleCommission);
    // The rate is in parts of 10,000. Whole parts and the rest are charged apart, since price *
    // rate could overflow for large prices. For 12,345 at 500: 1 * 500 + 2345 * 500 / 10,000 = 500
    // + 117 = 617, rounded down.
    return price / kWhole * rate + price % kWhole * rate / kWhole;
}

int64_t UIGuildManager::EndOf(const GuildStorageSellData& sale) {
    return After(sale.SellRegDT, config::SecondsOfGuildSale);
}
int64_t UIGuildManager::EndOf(const GuildStorageSellHistoryData& sold) {
    return After(sold.ListRegDT, config::SecondsOfGuildProceeds);
}
int64_t UIGuildManager::EndOf(const GuildStorageAcquireData& drop) {
    return After(drop.AcquireRegDT, config::SecondsOfGuildLoot);
}

std::vector<InvenSlotData> UIGuildManager::GetValidGuildStorageItemAtGuildStorageInventoryPos() {
    std::vector<InvenSlotData> items;
    // Used-up stacks stay in the records with a count of 0 and are left out here.
    for (const auto& item : GetGuildStorageItemInfos())
        if (item->ItemCnt) items.emplace_back(item->ItemId, item->ItemCnt);
    // Equipment has no count, so a piece enters as 1 and carries its own number, grade and power
    // along. Pieces with a state or a position set are skipped.
    for (const auto& item : GetGuildStorageEquipmentInfos())
        if (!item->StateType && !item->ItemPosition)
            items.emplace_back(item->EquipmentId, 1, item->EquipmentGsn, item->EnchantGrade, item->PowerId);
    return items;
}

RecordList<GuildStorageSellData> UIGuildManager::GetValidGuildStorageSellInfoList() {
    return Those(GetGuildStorageSellInfos(), [](const GuildStorageSellData& sale) {
        return !sale.SellType && !sale.StateType && IsToCome(EndOf(sale));
    });
}
RecordList<GuildStorageSellData> UIGuildManager::GetValidGuildStorageAddfareInfoList() {
    return Those(GetGuildStorageSellInfos(), [](const GuildStorageSellData& sale) {
        // The time for the proceeds runs from the history entry, not from the start of the sale.
        // Until that entry is there, the sale isn't listed.
        const auto* sold = GetGuildStorageSellHistoryInfo(sale.GuildStorageSellGsn);
        return !sale.StateType && sale.AddfareType == 1 && sold && IsToCome(EndOf(*sold));
    });
}
RecordList<GuildStorageAcquireData> UIGuildManager::GetValidGuildStorageAcquireInfoList() {
    return Those(GetGuildStorageAcquireInfos(),
                 [](const GuildStorageAcquireData& drop) { return !drop.StateType && IsToCome(EndOf(drop)); });
}
RecordList<GuildStorageAcquireHistoryData> UIGuildManager::GetValidGuildStorageAcquireHistoryInfoList() {
    // History has no time limit here; the state alone decides, with 0 and 1 kept.
    return Those(GetGuildStorageAcquireHistoryInfos(),
                 [](const GuildStorageAcquireHistoryData& taken) { return taken.StateType < 2; });
}
