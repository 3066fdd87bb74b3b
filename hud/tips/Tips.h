#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "core/EventListner.h"

// What the player could do right now, each in one line: points to spend, something better to wear, a reward to take.
enum class eContentsTipType : uint32_t {
    None = 0,
    RemainStatPoints = 101,
    NewSkill = 201,
    RemainTraitPoints = 301,
    CanEvolutionPolymorph = 401,
    CanOpenSoulSlotPolymorph,
    EmptySoulSlotPolymorph,
    CanLimitBreakPolymorph,
    CanEvolutionPet = 501,
    CanOpenSoulSlotPet,
    EmptySoulSlotPet,
    CanLimitBreakPet,
    HallOfGod = 601,
    EmptyEquipSlot = 701,
    BetterEquipExist,
    CanEquipEnchant = 801,
    CanEquipElementEnchant = 901,
    CanEquipMagicEnchant = 1001,
    EmptyAccessorySlot = 1101,
    BetterAccessoryExist,
    CanAccessorySlotEnchant = 1201,
    CanAccessorySmelt,
    EmptyRuneSlot = 1301,
    BetterRuneExist,
    CanRuneEnchant,
    EmptyMainCrestSlot = 1401,
    BetterGradeMainCrestExist,
    EmptySubCrestSlot,
    BetterGradeSubCrestExist,
    CanCrestEnchant,
    CanCrestSmelt,
    CanCrestAwake,
    CanRegistCollection = 1501,
    GoblinScout = 1601,
    Verazidedoru = 1701,
    WorldBoss = 1801,
    AccessoryDungeon = 1901,
    RuneDungeon = 2001,
    CrestDungeon = 2101,
    InfinityTower = 2201,
    ResourceHarvestingCheck = 2301,
    AbyssExploration = 2401,
    CanGetAbyssExplorationReward,
    TimeDungeon = 2501,
    TowerOfProof = 2601,
    CanEnterDualfit = 2701,
    RemainDualfitRankReward,
    CanEnterClassDualfit = 2801,
    RemainClassDualfitReward,
    CanEnterBattleArena = 2901,
    RemainBattleArenaReward,
    CanEnterBattlefieldOfHero = 3001,
    RemainBattlefieldofHeroReward,
    CanEnterBattlefieldOfHonor = 3101,
    RemainBattlefieldOfHonorReward,
    NeedEnterArena = 3201,
    ArenaBettingInProgress,
    CanGetCitizenRankingReward = 3301,
    CanGuildAttendance = 3401,
    CanGuildDonation,
    CanGetMissionReward = 3501,
    CanGetAchievementReward = 3601,
    PolymorphRoulletRemain = 3701,
    PetRoulletRemain = 3801,
    SubjugationQuestNotEnd = 3901,
    ExchangeMarketSellComplete = 4001,
    ExchangeMarketSellFail,
    CanMakeSomething = 4101,
    CanReceiveMail = 4201,
};

// When a tip holds is asked after the events in TipTable.cpp. The condition stands with its feature and registers
// itself; a tip without one never shows:
//
//     static TipRule attend{eContentsTipType::CanGuildAttendance, [] { return UIGuildManager::CanAttendance(); }};
class TipRule {
public:
    using Check = bool (*)();
    TipRule(eContentsTipType kind, Check check);
    static Check Find(eContentsTipType kind);  // or null
};

namespace tips {

std::vector<eContentsTipType> Listed();  // the newest first
eContentsTipType Current();              // the first of them, or None
std::string TextOf(eContentsTipType kind);

void MarkSeen();                      // all of them; they stay for a while
void Dismiss(eContentsTipType kind);  // until tomorrow
void DismissAll();

}  // namespace tips

namespace events {
inline const Event<> TipsUpdate{"UIHUDPanel::UseNoticeSlotRefresh"};
}
