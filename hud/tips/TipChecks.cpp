// The conditions of tips that no badge tells. Those of features that have their own rules stand with them.
#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/character/SkillTraits.h"
#include "client/model/contents/Dungeons.h"
#include "client/model/creatures/Souls.h"
#include "client/model/items/Items.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/LevelTable.h"
#include "gamedata/rows/Pet_SoulTable.h"
#include "gamedata/rows/Polymorph_SoulTable.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/rows/Stage_InfiniteTowerTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "gamedata/table/Table.h"
#include "hud/tips/Tips.h"
#include "rules/creatures/Helpers.h"
#include "rules/dungeons/LimitedRewards.h"

using namespace GameCoreGroupLowData;
using Tip = eContentsTipType;
using NetData::eSoulSlotType;

namespace {

// ---- points

TipRule statPoints{Tip::RemainStatPoints, [] { return NetData::GetCharInfoStatPoint() != 0; }};
// Adds up what every level up to the player's own has given and compares it with the total of the
// current trait preset. If levels 1 to 3 give 0, 1 and 1 points, 2 are earned, and a preset with a
// total of 1 raises the tip.
TipRule traitPoints{Tip::RemainTraitPoints, [] {
                        uint32_t earned = 0;
                        for (const LevelTable* level : gamedata::All<LevelTable>())
                            if (level->Level <= NetData::GetPlayerLevel()) earned += level->GetTraitPoint;
                        return NetData::GetTotalSkillTraitPoint(NetData::m_CurrentSkillTraitPresetIdx) < earned;
                    }};

// ---- creatures

template <class Soul, eSoulSlotType type>
bool CanOpenSoulSlot() {
    // Asks for every slot row in the table of that creature kind and stops at the first whose
    // conditions are met.
    return std::ranges::any_of(gamedata::All<Soul>(), [](const Soul* slot) {
        return SoulSlots::CheckSoulSlotOpenConditions(type, slot->TID);
    });
}
template <eSoulSlotType type>
bool HasEmptySoulSlot() {
    // Goes by the slots the player has a record for, so a slot that hasn't got one is no empty
    // slot here. An equiped_gsn of 0 means that nothing is in it.
    return std::ranges::any_of(NetData::GetSoulSlotInfos(),
                               [](const auto& slot) { return slot->soul_slot_type == type && !slot->equiped_gsn; });
}
template <class Helper>
bool CanBreakLimit(const auto& owned) {
    // Helper decides by gsn whether one creature can go further. Since this takes the owned list
    // as an argument and a rule's check takes none, the table below wraps it in lambdas.
    return std::ranges::any_of(owned, [](const auto& creature) { return Helper::CanLimitBreak(creature->Gsn); });
}
constexpr auto kPolymorph = eSoulSlotType::SoulSlotType_Polymorph, kPet = eSoulSlotType::SoulSlotType_Pet;

TipRule creatures[] = {
    {Tip::CanEvolutionPolymorph, [] { return PolymorphHelper::PreCheckCanEvolution() != 0; }},
    {Tip::CanEvolutionPet, [] { return PetHelper::PreCheckCanEvolution() != 0; }},
    {Tip::CanOpenSoulSlotPolymorph, CanOpenSoulSlot<Polymorph_SoulTable, kPolymorph>},
    {Tip::CanOpenSoulSlotPet, CanOpenSoulSlot<Pet_SoulTable, kPet>},
    {Tip::EmptySoulSlotPolymorph, HasEmptySoulSlot<kPolymorph>},
    {Tip::EmptySoulSlotPet, HasEmptySoulSlot<kPet>},
    {Tip::CanLimitBreakPolymorph, [] { return CanBreakLimit<PolymorphHelper>(NetData::GetPolymorphDatas()); }},
    {Tip::CanLimitBreakPet, [] { return CanBreakLimit<PetHelper>(NetData::GetPetDatas()); }},
};

// ---- dungeons and towers

template <eContentsType contents>
bool HasRewardLeft() {
    // Content that isn't open yet is never advised, even if its rewards are untouched.
    if (!GetContentsIsOpenByContentsType(contents)) return false;
    for (const Stage_DungeonTable* dungeon : GetStageDungeonInfoListByContentsType(contents))
        for (const Stage_DungeonSubTable* step : GetStageDungeonSubInfoListByGroup(dungeon->DungeonSubGroup.Get(0))) {
            // Only the first sub group of each dungeon is searched. A step counts when it has a
            // clear reward and at least one is remaining, and a single such step is enough.
            const auto left = UILogic::GetDungeonLimitRewardCntInfo(dungeon->TID, step->TID);
            if (left.isClearReward && left.remaining >= 1) return true;
        }
    return false;
}
TipRule scout{Tip::GoblinScout, HasRewardLeft<eContentsType::GoblinScout>};
TipRule dragon{Tip::Verazidedoru, HasRewardLeft<eContentsType::Verazidedoru>};

constexpr auto kTower = eContentsType::InfiniteTower;

// The next floor, if the character is up to it.
TipRule nextFloor{
    Tip::InfinityTower, [] {
        // Without any cleared floor this gives 1, which need not exist in the table. The lowest
        // floor listed is taken instead: if the floors begin at 101, a new player is pointed to
        // 101, and after clearing it to 102.
        uint32_t floor = NetData::GetTowerInfinityInfos().LastClearFloor + 1;
        if (floor == 1) {
            const auto floors = GetStageTowerInfoListByContentsType(kTower);
            const auto lowest = std::ranges::min_element(floors, {}, [](const auto* row) { return row->Floor; });
            if (lowest != floors.end()) floor = (*lowest)->Floor;
        }
        const Stage_InfiniteTowerTable* row = GetStageTowerInfoByFloor(kTower, floor);
        // The stage stays null when there is no such floor, as after the last one, or when the
        // level is below OpenLv. Either way there is no tip.
        const Stage_InfoTable* stage =
            row && NetData::GetCharInfoCurrentLevel() >= row->OpenLv ? GetStageInfoByTid(row->Stage) : nullptr;
        return stage && NetData::GetTotalComBatPower() >= int64_t(stage->EncourageFightingPower);
    }};

// The share of the full amount from which both resource tips below begin to show.
constexpr double kNearlyFull = 0.8;

TipRule harvest{Tip::ResourceHarvestingCheck, [] {
                    const auto& tower = NetData::GetTowerInfinityInfos();
                    // What is gathered depends on the highest floor cleared, so there is nothing
                    // to harvest before the first.
                    const Stage_InfiniteTowerTable* row =
                        tower.LastClearFloor ? GetStageTowerInfoByFloor(kTower, tower.LastClearFloor) : nullptr;
                    if (!row) return false;
                    // Gathering counts from the last harvest or from the registration, whichever
                    // is later, so a harvest time that is missing or older doesn't stretch the
                    // span.
                    const int64_t began = std::max(tower.LastHarvestDt, tower.TowerInfinityRegDt);
                    const double gathered = (ServerTime::Now() - ServerTime::ToDatatime(began)).TotalSeconds();
                    // The table value is divided by 1000 to compare it with seconds. A value of
                    // 36000000 gives 36000 seconds, and the tip shows from 28800 seconds on, which
                    // is 8 hours.
                    return gathered >= kNearlyFull * double(row->IncResourceGatherTime / 1000);
                }};
TipRule abyss{Tip::AbyssExploration, [] {
                  const int32_t resource = GetConfigValue1_Tid(config::TowerResource4),
                                room = GetConfigValue1_Tid(config::MostTowerResource4);
                  // The test for room comes first and keeps the division from meeting a zero. With
                  // room for 1000, the tip shows from 800 on.
                  return room > 0 &&
                         float(NetData::GetStackableItemCount(uint32_t(resource))) / float(room) >= float(kNearlyFull);
              }};

}  // namespace
