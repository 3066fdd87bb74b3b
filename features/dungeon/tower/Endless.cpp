/*
 * Works out how the endless tower stands: the last cleared and the next floor, what the store has
 * gathered, and what the next instant harvest costs. It all comes from the tower's record in
 * NetData and the tables, reckoned anew at each call, so that windows and badges agree.
 * LastClearFloor carries most of it; 0 means that no floor is cleared yet, and then there is no
 * store. The badge rules at the end build on the same functions and run again on the events they
 * name.
 */
#include "features/dungeon/tower/Endless.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/Dungeons.h"
#include "client/model/items/Items.h"
#include "client/reddot/BadgeEvents.h"
#include "client/reddot/ReddotMgr.h"
#include "client/reddot/Seen.h"
#include "client/time/ServerTime.h"
#include "gamedata/Types.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Stage_InfiniteTowerTable.h"
#include "gamedata/rows/Stage_InstantResourceTable.h"
#include "platform/text/Format.h"
#include "rules/texts/TimeTexts.h"

using namespace GameCoreGroupLowData;
using platform::TimeSpan;
using enum eEventType;

namespace Endless {

namespace {

constexpr eContentsType kTower = eContentsType::InfiniteTower;

// Looks through all rows, so their order doesn't matter; without rows it is 0.
uint32_t TopFloor() {
    uint32_t top = 0;
    for (const auto* row : GetStageTowerInfoListByContentsType(kTower)) top = std::max(top, uint32_t(row->Floor));
    return top;
}

}  // namespace

const Stage_InfiniteTowerTable* ClearedFloor() {
    const uint32_t floor = NetData::GetTowerInfinityInfos().LastClearFloor;
    return floor ? GetStageTowerInfoByFloor(kTower, floor) : nullptr;
}
const Stage_InfiniteTowerTable* NextFloor() {
    const uint32_t cleared = NetData::GetTowerInfinityInfos().LastClearFloor;
    // Held at the top: with 100 floors and all cleared, the smaller of 101 and 100 is 100. It is
    // null if the table lacks that floor, so callers check.
    return GetStageTowerInfoByFloor(kTower, std::min(cleared + 1, TopFloor()));
}
bool IsTopCleared() { return NetData::GetTowerInfinityInfos().LastClearFloor >= TopFloor(); }

uint32_t AbyssResource() { return ConfigNumber(config::TowerResource4); }
int64_t MostAbyssResource() { return ConfigNumber(config::MostTowerResource4); }
TimeSpan Period() { return TimeSpan::FromMilliseconds(double(ConfigNumber(config::TowerStorePeriod))); }

// No floor gives a span of zero, which Store::Share guards against.
TimeSpan FullAfter(const Stage_InfiniteTowerTable* floor) {
    return TimeSpan::FromMilliseconds(floor ? floor->IncResourceGatherTime : 0);
}
std::string Duration(TimeSpan span) { return StringHelper::GetSkillDurationTimeText(span.TotalSeconds(), true); }
std::string PerPeriod(const char* title) {
    return platform::Format("{0} ({1})", GetLocaleByTid(title),
                            GetLocaleFormatByTid("CommonUI_1985", Duration(Period())));
}

// The list has the same resources in the same order for any floor, and for none, with amounts of
// 0. UIEndlessTowerContent::UpdateData relies on that when it subtracts two lists by index.
std::vector<Resource> ResourcesOf(const Stage_InfiniteTowerTable* floor) {
    std::vector<Resource> resources;
    for (const uint32_t config : {104004u, 104005u, 104006u, 104007u})
        if (const uint32_t item = ConfigNumber(config))
            resources.push_back({item, floor ? int64_t(floor->IncResourceItemVAlue.Get(resources.size())) : 0});
    return resources;
}

// Rounds down to whole periods: 35 minutes at 10 minutes each are 3. A period of zero gives 0
// instead of a division by it.
int64_t Store::Periods() const { return Period().ticks ? gathered.ticks / Period().ticks : 0; }
double Store::Share() const { return whole.ticks ? double(gathered.ticks) / double(whole.ticks) : 0; }

Store StoreNow() {
    const auto& tower = NetData::GetTowerInfinityInfos();
    const Stage_InfiniteTowerTable* floor = ClearedFloor();
    if (!floor) return {};
    // Counts from the later of the two, so the tower's registration serves until there is a
    // harvest after it.
    const int64_t began = std::max<int64_t>(tower.LastHarvestDt, tower.TowerInfinityRegDt);
    const TimeSpan whole = FullAfter(floor);
    // Held between nothing and full: with 8 hours to fill, 10 hours gone count as 8, and a start
    // that lies ahead of the server's time counts as 0. Share so stays between 0 and 1.
    return {std::clamp(ServerTime::Now() - ServerTime::ToDatatime(began), TimeSpan(), whole), whole};
}

Instant InstantNow() {
    Instant instant;
    instant.used = int(NetData::GetTowerInfinityInfos().PeriodInstantCompleteCnt);
    // With 3 free and 1 used, 2 are left; more used than free gives 0, not a negative number.
    instant.free = std::max(0, int(ConfigNumber(config::TowerStoreFreeInstants)) - instant.used);
    instant.most = int(ConfigNumber(config::MostInstants));
    // How many store periods one use is worth: two hours at 10 minutes each are 12.
    instant.periods =
        Period().ticks
            ? TimeSpan::FromMilliseconds(double(ConfigNumber(config::TowerStoreInstantTime))).ticks / Period().ticks
            : 0;
    // As long as one is free, the item stays 0 and the price counts as known.
    if (instant.free) return instant;
    // The price is looked up by the number already used, so it can differ from one use to the
    // next.
    const auto* price = GetStageInstantResourceByaccrueCnt(uint8_t(instant.used));
    instant.isKnown = price;
    // The item is 0 here too, as for a free one; isKnown is what tells them apart.
    if (!price) return instant;
    // The price is paid in one kind, not in both: with 4 of 5 needed items, the other item is
    // asked for at its full count.
    const bool hasItem = NetData::GetStackableItemCount(price->NeedItem) >= price->NeedItemValue;
    instant.item = hasItem ? price->NeedItem : price->NeedCashItem;
    instant.count = hasItem ? price->NeedItemValue : price->NeedCashItemalue;
    return instant;
}

namespace {

using Dot = eReddotContentsType;

SeenToday lookedAt{"EndlessTowerContent_NextFloorOpen_"};
ReddotMgr::Rule floor{Dot::InfinityTower, {LevelUp, DungeonClear, InfinityTowerUpdate}, [] {
                          ReddotMgr::Values values;
                          const Stage_InfiniteTowerTable* next = NextFloor();
                          // The check for the top is needed because NextFloor keeps giving the top
                          // floor after it is cleared.
                          if (next && !IsTopCleared() && NetData::GetCharInfoCurrentLevel() >= next->OpenLv &&
                              GetContentsIsOpenByContentsType(kTower) && !lookedAt.IsSeen())
                              values.main.push_back(0);
                          return values;
                      }};

ReddotMgr::Rule store{Dot::InfinityReward, {TimeUpdate, DungeonClear, InfinityTowerUpdate}, [] {
                          constexpr double kWorthIt = 3600;
                          ReddotMgr::Values values;
                          if (!ClearedFloor()) return values;
                          const double gathered = StoreNow().gathered.TotalSeconds();
                          // Below an hour the rule asks to be run again when the hour is full:
                          // 3000 seconds gathered leave 600.
                          if (gathered >= kWorthIt)
                              values.main.push_back(0);
                          else
                              values.NextUpdateTime = kWorthIt - gathered;
                          return values;
                      }};
ReddotMgr::Rule instant{Dot::InfinityImmediatelyReward, {TimeUpdate, DungeonClear, InfinityTowerUpdate}, [] {
                            ReddotMgr::Values values;
                            // Instant harvests that cost something raise no badge.
                            if (ClearedFloor() && InstantNow().free) values.main.push_back(0);
                            return values;
                        }};

}  // namespace

void LookAtNextFloor() {
    if (lookedAt.IsSeen()) return;
    // Marked before the event goes out, so that whoever listens already finds it seen.
    lookedAt.Look();
    Tell(events::TowerInfinityInfoUpdateByRedDot, 0);
}

}  // namespace Endless
