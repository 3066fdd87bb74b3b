/*
 * Decides whether an item may be used at this moment and returns the verdict as a Refusal, without
 * sending anything. The stack check goes from the general to the special: the player's state, the
 * rules for the item, the stage, what is owned, cool times, and last MayDo, which asks what the
 * item's function type needs. MayDo also picks the target that the caller hands on to the use. The
 * piece check shares the early steps but ends with whether the function type is known. Nothing is
 * remembered between calls, so a verdict holds only for the moment.
 */
#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Characters.h"
#include "client/model/character/Stats.h"
#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/requests/Ports.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/ConfigTable.h"
#include "gamedata/rows/ContentsMenuOpenTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "platform/base/Log.h"
#include "rules/items/ItemUse.h"
#include "startup/core/GameCoreManager.h"
#include "ui/actions/UseItem.h"

using namespace GameCoreGroupLowData;
using enum projectvosk_enum::eItemFunctionType;
using projectvosk_enum::eItemFunctionType;

namespace {

bool InWorld() { return ports::IsInGameActive() && ports::GetMainPlayer().isUsable; }

// Actor 0 stands for no unit, so GetUnit is not asked about it.
bool IsUsable(uint64_t actor) { return actor && ports::GetUnit(actor).isUsable; }

// What an item does of itself may still be impossible now.

Refusal MayUseSkill(const Item_NormalTable& item, const ports::MainPlayer& player, uint64_t& target) {
    constexpr uint32_t kOnItself = 1;
    const Skill_InfoTable* skill = GetSkillInfoByTid(item.ItemFunctionValue.Get(0));
    if (!skill) return Refusal::Silent();
    // A skill for oneself takes the player's own actor. Otherwise the chosen target goes before
    // the attack target, and one that is not usable is passed over: with target 7 unusable and
    // attackTarget 9 usable, the result is 9. If neither will do, 0 remains and the use is
    // refused.
    target = skill->NeedTargetType == kOnItself ? player.actorId
             : IsUsable(player.target)          ? player.target
             : IsUsable(player.attackTarget)    ? player.attackTarget
                                                : 0;
    return target ? Refusal() : Refusal::Silent();
}

// An unreadable time is logged and counts as hour 0, so a bad row does not stop the check.
int HourOf(std::string_view time, const char* column, uint32_t row) {
    const auto moment = platform::DateTime::Parse(time);
    if (!moment) platform::Log::Error("UILogic", "ContentsOpenInfo 테이블 {} 에러 : {} , {}", column, row, time);
    return moment ? moment->Hour() : 0;
}

// Whole hours; from the first on and up to the last.
bool IsOpenNow(const ContentsMenuOpenTable& contents) {
    const platform::DateTime now = ServerTime::Now();
    // DayWeek holds one bit per weekday. For day 3 the mask is 8, so a DayWeek of 10 is open on
    // that day and on day 1.
    if (!(contents.DayWeek & 1u << uint32_t(now.DayOfWeek()))) return false;
    const std::string_view from = contents.OpenTime.Get(0), to = contents.EndTime.Get(0);
    // A "0" in either column lifts the limit on hours altogether, not just on its own side.
    if (from == "0" || to == "0") return true;
    // Minutes do not count: with hours 10 and 12 it is open from 10:00 to 12:59. Both hours belong
    // to the same day, so OpenTime has to be the smaller one.
    return now.Hour() >= HourOf(from, "OpenTime", contents.TID) && now.Hour() <= HourOf(to, "EndTime", contents.TID);
}

// Missing rows refuse silently, while a dungeon that fails today's check and one outside its hours
// share the same message.
Refusal MayRestoreRewards(const Item_NormalTable& item) {
    const Stage_DungeonTable* dungeon = GetStageDungeonInfoByDungeonGroup(item.ItemFunctionValue.Get(0));
    if (!dungeon) return Refusal::Silent();
    if (CheckStageDungeonInfoTodayUse(dungeon->TID)) {
        const ContentsMenuOpenTable* contents = GetContentsOpenInfoByContentsType(dungeon->ContentsType);
        if (!contents) return Refusal::Silent();
        if (IsOpenNow(*contents)) return {};
    }
    return Refusal::Always(said::NotUsableAtThisTime);
}

// ConfigValue_1 lists the classes that may change, and the first ConfigValue_2 is the lowest
// level: with 40 there, level 40 passes and 39 is refused. Battle comes last, so a player with the
// wrong class or level hears of that first.
Refusal MayChangeClass(const ports::MainPlayer& player) {
    const ConfigTable* limits = GetConfigByTid(config::ClassChangeItem);
    if (!limits || !player.isUsable) return Refusal::Silent();
    if (!limits->ConfigValue_1.Contains(int32_t(NetData::GetMyClassType())))
        return Refusal::With("ClassTypeChange_0102");
    if (float(NetData::GetCharInfoCurrentLevel()) < limits->ConfigValue_2.Get(0))
        return Refusal::With(said::NotAtYourLevel);
    return player.isInBattle ? Refusal::With(said::NoClassChangeInBattle) : Refusal();
}

// Only the skill case and the default write target; the others leave the 0 that OnTryUseStackItem
// put there.
Refusal MayDo(const Item_NormalTable& item, uint64_t& target) {
    const ports::MainPlayer player = ports::GetMainPlayer();
    const auto function = item.ItemFunctionType;
    switch (function) {
        case ItemFunctionType_UseSkill:
            return MayUseSkill(item, player, target);
        case ItemFunctionType_DungeonLimitRewardContentGroup:
            return MayRestoreRewards(item);
        case ItemFunctionType_ExtendCharacterSlot:
            // The count must be below the maximum: with a maximum of 5, 4 slots pass and 5 are
            // refused.
            return int64_t(NetData::GetUserSlotInfo().CharSlotCount) < GetConfigValue1_Tid(config::CharacterSlotMax)
                       ? Refusal()
                       : Refusal::With("CommonSMG_0059");
        case ItemFunctionType_InitCharacterStat:
            return NetData::GetCharInfoTotalBaseStatPoints() ? Refusal() : Refusal::With(said::NoStatPointsSpent);
        case ItemFunctionType_ClassChange:
            return MayChangeClass(player);
        default:
            // A function type that IsMember does not know still passes for a roulette item.
            // Whatever passes here is aimed at the player.
            if (!IsMember(function) && !ports::IsRouletteItem(item.TID))
                return Refusal::Always(said::UseUnknown, int64_t(function));
            target = player.actorId;
            return {};
    }
}

// The lock belongs to one item and is held by Use while its request is under way, so a second
// press is dropped silently. The cool time belongs to a group, so another item can have caused it,
// and the player is told to wait.
Refusal CheckCoolTime(uint32_t itemTid, const Item_NormalTable& item) {
    if (GameCoreManager::instance()->isCoolTimeLock(itemTid)) return Refusal::Silent();
    return GameCoreManager::instance()->HasCoolTime(item.CoolTimeGroup) ? Refusal::With(said::WaitAMoment) : Refusal();
}

// The row of a stack of which some is left.
const Item_NormalTable* OwnedRow(uint32_t itemTid) {
    // Null stands both for an empty stack and for a missing row, so callers need one test.
    return NetData::GetStackableItemCount(itemTid) ? GetItemNormalByTid(itemTid) : nullptr;
}

}  // namespace

Refusal UILogic::OnTryUseEquipmentItem(uint32_t itemTid, uint64_t gsn) {
    constexpr uint32_t kFromReceipt = 1;
    const NetData::EquipmentData* item = NetData::GetEquipmentInfo(gsn);
    const Item_InfoTable* row = item ? GetItemInfoByTid(item->Tid) : nullptr;
    // The expiry counts only if LifeTime is not 0 and the receipt bit is set. Without an entry for
    // gsn, row is null and ReturnItemUseable alone decides.
    if (row && row->LifeTime && row->LifeTimeType & kFromReceipt &&
        ServerTime::Now() > ServerTime::ToDatatime(item->ExpireDT))
        return Refusal::With(said::ItemExpired);
    return ItemHelper::ReturnItemUseable(itemTid);
}

Refusal UILogic::OnTryUseStackItem(uint32_t itemTid, uint64_t& targetOid, bool isAutoUse) {
    // Cleared before the first return, so that a refused caller is not left with the target of an
    // earlier call.
    targetOid = 0;
    if (!InWorld()) return Refusal::Silent();
    if (const Refusal refusal = ItemHelper::UsePossibleStackItemTendency(itemTid); refusal.IsRefused()) return refusal;
    if (Refusal refusal = ItemHelper::ReturnItemUseable(itemTid); refusal.IsRefused()) {
        // A refusal with something to say is told during automatic use as well; a silent one stays
        // silent.
        if (refusal.tells != Refusal::Tells::Nothing) refusal.tells = Refusal::Tells::AutomaticUseToo;
        return refusal;
    }
    if (ItemHelper::TryUseCurrentStageByItemTid(itemTid).IsRefused()) return Refusal::With(said::NotUsableHere);
    const Item_NormalTable* item = OwnedRow(itemTid);
    if (!item) return Refusal::Silent();
    if (const Refusal refusal = CheckCoolTime(itemTid, *item); refusal.IsRefused()) return refusal;
    if (!item->ItemUseActionType) return Refusal::Always(said::ItemNotUsable);
    // The flag is turned round for the port, which gets true when the player uses the item by
    // hand. Nothing else in this check depends on isAutoUse.
    if (ports::IsItemUseBarred(itemTid, !isAutoUse)) return Refusal::Silent();
    return MayDo(*item, targetOid);
}

Refusal UILogic::OnTryUsePieceItem(uint32_t itemTid, bool isLumpCompose) {
    if (!InWorld()) return Refusal::Silent();
    // A silent refusal gets a message here, whereas the stack check keeps it silent.
    if (const Refusal refusal = ItemHelper::ReturnItemUseable(itemTid); refusal.IsRefused())
        return refusal.tells == Refusal::Tells::Nothing ? Refusal::With(said::ItemNotUsable) : refusal;
    if (ItemHelper::TryUseCurrentStageByItemTid(itemTid).IsRefused()) return Refusal::With(said::NotUsableHere);
    const Item_NormalTable* item = OwnedRow(itemTid);
    if (!item) return Refusal::Silent();
    // Composing in a lump is not held back by the lock or the cool time.
    if (!isLumpCompose)
        if (const Refusal refusal = CheckCoolTime(itemTid, *item); refusal.IsRefused()) return refusal;
    if (!item->ItemUseActionType) return Refusal::With(said::ItemNotUsable);
    return IsMember(item->ItemFunctionType) ? Refusal()
                                            : Refusal::With(said::UseUnknown, int64_t(item->ItemFunctionType));
}
