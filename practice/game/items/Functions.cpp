// What items do that belong to no feature of their own.
#include <algorithm>

#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Gacha.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Gacha_ResultTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/rows/Teleport_PointTable.h"
#include "gamedata/table/Table.h"
#include "platform/math/Random.h"
#include "practice/PracticeServer.h"
#include "practice/game/Giving.h"
#include "practice/game/Stats.h"
#include "practice/game/items/ItemFunctions.h"
#include "practice/game/lobby/Lobby.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_world.h"

using namespace GameCoreGroupLowData;
using namespace projectvosk_messages;
using namespace practice;
using enum projectvosk_enum::eItemFunctionType;

namespace {

// Teaches the skill named by the first function value. Both checks come before the list is
// touched, so a refused book leaves the character as it was.
ItemFunction learn{ItemFunctionType_AquireSkill, [](ItemUse& use) {
                       const uint32_t skill = use.row.ItemFunctionValue.Get(0);
                       auto& known = use.player.State().listSkillInfo;
                       Require(GetSkillInfoSkillID(skill), eServerErrorCode::UseItem_WrongFunction);
                       Require(std::ranges::none_of(known, [=](const auto& each) { return each->SkillTid == skill; }),
                               eServerErrorCode::UseItem_AreadyLearnSkill);
                       auto& learned = protocol::Add(known);
                       // A skill learned from a book begins at level 1.
                       learned.SkillTid = skill;
                       learned.SkillLevel = 1;
                       use.answer.SkillId = skill;
                       // The stats are told after the skill has joined the list, so that they can
                       // count it.
                       TellStats(use.player, projectvosk_enum::eCalcStatReason::CalcStatReason_Skill);
                   }};

// ---- abilities

// Home is where new characters begin; the wind carries one to any place of the stage.
void TravelByScroll(Player& player, bool goesHome) {
    constexpr uint32_t kHome = 1;
    // The places are those of the stage the character was last in.
    const auto places = gamedata::Group<&Teleport_PointTable::StageID>(player.character->Info().LastStageId);
    // A stage without any places would leave nothing to choose from, so the wind leads home as
    // well.
    if (goesHome || places.empty()) return TravelToPoint(player, kHome);
    // The upper bound must be left out by Range: with 3 places the index may be 0, 1 or 2.
    TravelToPoint(player, places[size_t(platform::Random::Range(0, int(places.size())))]->TID);
}

// The skill's first ability decides the way. The two kinds of travel are handled here and return
// early, without needing a living actor; the rest is released in the stage like a skill in combat.
ItemFunction useSkill{ItemFunctionType_UseSkill, [](ItemUse& use) {
                          using enum projectvosk_enum::eSkillAbilityType;
                          const Skill_InfoTable* skill = GetSkillInfoByTid(use.row.ItemFunctionValue.Get(0));
                          Require(skill, eServerErrorCode::UseItem_WrongFunction);
                          use.taken = 1;  // however many were offered
                          // There may be no such ability, in which case the skill is simply
                          // released.
                          const Skill_AbilityTable* first = GetSkillAbilityByTid(skill->CallAbility.Get(0));
                          if (first && (first->AbilityType == Teleport_ReturnHome ||
                                        first->AbilityType == Teleport_RandomPosInStage))
                              return TravelByScroll(use.player, first->AbilityType == Teleport_ReturnHome);
                          Actor* user = ActorOf(use.player);
                          Require(user, eServerErrorCode::NotAlivePlayer);
                          // Release answers false when the skill cannot be used on the target that
                          // was asked for, and that becomes the refusal.
                          Require(Release(*StageOf(use.player), *user, *skill, use.request.TargetOID),
                                  eServerErrorCode::SetAttackTarget_DisableTarget);
                      }};

// ---- slots, points, alignment

ItemFunction moreSlots{ItemFunctionType_ExtendCharacterSlot, [](ItemUse& use) {
                           // The slots belong to the account, not to the character who uses the
                           // item. The reference lets the increase below reach it.
                           uint32_t& slots = use.player.account->characterSlots;
                           // Checked for the whole count before adding: with 4 slots and 2 more, 6
                           // is compared with the limit, and reaching it exactly is allowed.
                           Require(int64_t(slots + use.count) <= GetConfigValue1_Tid(config::CharacterSlotMax),
                                   eServerErrorCode::ExtendCharacterSlot_Max);
                           slots += uint32_t(use.count);
                           use.answer.UserSlotInfo = UserSlots(*use.player.account);
                       }};

// The answer carries what TakeBackStatPoints returns, so the client need not work out its points.
ItemFunction resetStats{ItemFunctionType_InitCharacterStat,
                        [](ItemUse& use) { use.answer.StatPoint = TakeBackStatPoints(use.player); }};

ItemFunction alignment{ItemFunctionType_Tendency, [](ItemUse& use) {
                           // Both factors are widened before they are multiplied, so several items
                           // used at once count in full: 300 with a count of 4 gives 1200.
                           GiveTendency(use.player, int64_t(use.row.ItemFunctionValue.Get(0)) * int64_t(use.count));
                           // Read back after the change, so the client gets the alignment that now
                           // holds and not the amount added.
                           use.answer.result_tendency = use.player.character->Info().Tendency;
                       }};

// ---- boxes: everything in them comes out

ItemFunction box{ItemFunctionType_GiftBox, [](ItemUse& use) {
                     constexpr uint8_t kItem = 1;
                     // One number names two groups, goods in the shop's table and results in the
                     // gacha table, and a box may draw on either or both.
                     const uint32_t group = use.row.ItemFunctionValue.Get(0);
                     const auto rewards = GetGachaResultListByGroup(group);
                     std::vector<Gain> gains;
                     // Counts are multiplied by the boxes opened: 5 of a thing from 3 boxes make
                     // one gain of 15.
                     for (const Shop_ProductListTable* goods : GetShopProductListTablesByGroup(group))
                         gains.push_back({goods->ItemID, goods->ItemCount * use.count});
                     for (const Gacha_ResultTable* reward : rewards)
                         if (reward->RewardType == kItem)
                             gains.push_back({reward->RewardID, reward->RewardCount * use.count});
                     // A box with nothing but forms or pets has no gains and is still valid; it is
                     // refused when both groups are empty.
                     Require(!gains.empty() || !rewards.empty(), eServerErrorCode::UseItem_GachaResultGroup);
                     // Room is asked for all gains together, because each could fit alone and the
                     // sum still be too much.
                     RequireRoom(*use.player.character, gains);
                     for (const Gain& gain : gains)
                         GiveItem(use.player, gain.tid, gain.count, use.answer.ResultGetItem.Ensure());
                     // Nothing is drawn here: each reward comes out once for each box. Hatch
                     // passes over the items, which were already given above, so they are not
                     // given twice.
                     for (uint64_t each = 0; each < use.count; ++each)
                         for (const Gacha_ResultTable* reward : rewards) Hatch(use, *reward);
                 }};

}  // namespace
