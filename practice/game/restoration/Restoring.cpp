// Gives back what deaths took, once and in time: some experience for free each day, the rest for its price.
#include <algorithm>

#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Restore.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/LevelTable.h"
#include "gamedata/rows/RestoreEXPTable.h"
#include "gamedata/rows/RestoreEquipTable.h"
#include "platform/text/Format.h"
#include "platform/time/DateTime.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Resets.h"
#include "practice/game/Stats.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_character.h"
#include "protocol/message_social.h"

using namespace GameCoreGroupLowData;
using namespace projectvosk_messages;
using namespace practice;

namespace {

// One code for all refusals made here: a loss that is unknown or too old, a missing price row, or
// no free restoration left today.
constexpr auto kGone = eServerErrorCode::GameServerError;

// Fixed width with the largest unit first, so comparing two of these texts as strings orders them
// by time. Find relies on that.
std::string Text(int64_t milliseconds) {
    return platform::Format("{0:yyyy-MM-dd HH:mm:ss}", platform::DateTime::FromUnixMilliseconds(milliseconds));
}

// What was lost in that place, if it can still be had back.
template <class Loss>
Shared<Loss> Find(const std::vector<Shared<Loss>>& losses, uint32_t slot, uint32_t secondsTid) {
    const auto found = std::ranges::find_if(losses, [&](const auto& loss) { return loss->SlotId == slot; });
    // With a limit of 3600 seconds, at 12:00:00 the oldest is 11:00:00: a loss of that very second
    // can still be had back, one of 10:59:59 cannot. The factor is 64 bits wide so that the
    // milliseconds do not overflow.
    const std::string oldest = Text(Accounts::Now() - GetConfigValue1_Tid(secondsTid) * int64_t(1000));
    Require(found != losses.end() && oldest <= std::string((*found)->DeathDT), kGone);
    return *found;
}

auto& CountsOfToday(Player& player) {
    auto& counts = player.State().RestoreExpCountinfo.Ensure();
    const auto last = platform::DateTime::Parse(counts.LastUpdateDT);
    // A date that cannot be parsed counts as an earlier day, and testing for it first keeps it
    // from being dereferenced. The new stamp below stops a later call on the same day from
    // clearing the counts again.
    if (!last || HasReset(eResetTimeType::Day, last->UnixMilliseconds())) counts.FreeCnt = counts.CashCnt = 0;
    counts.LastUpdateDT = Text(Accounts::Now());
    return counts;
}

On<ReqRestoreExp> restoreExp{[](Player& player, auto& request, auto& answer) {
    const auto loss = Find(player.State().listRestoreExpInfo, request.SlotId, config::SecondsToRestoreExp);
    auto& counts = CountsOfToday(player);
    // Free and paid restorations of today count together: after two free and one paid, the row for
    // 3 applies. It is looked up before either count rises.
    const RestoreEXPTable* price = GetRestoreEXPByLevelNCashCnt(loss->DeathLevel, counts.FreeCnt + counts.CashCnt);
    Require(price, kGone);
    if (request.UseCP) {
        const auto left = TakeStack(player, price->RestoreCostItem, price->RestoreCostCount);
        answer.UseItemId = price->RestoreCostItem;
        answer.UseItemCnt = uint32_t(left->Cnt);
        counts.CashCnt = counts.CashCnt + 1;
    } else {
        // The free limit follows the level the character has now, while the price row follows the
        // level at death.
        const LevelTable* level = GetLevelByLevel(GetLevelByTotalExp(player.character->Info().Exp));
        Require(level && counts.FreeCnt < level->FreeRestoreCount, kGone);
        counts.FreeCnt = counts.FreeCnt + 1;
    }
    const uint32_t rate = request.UseCP ? price->RestoreEXPRate : price->FreeRestoreEXPRate;
    // Once erased, the loss cannot be claimed by a repeated request. The local pointer keeps it
    // alive for the lines below.
    std::erase(player.State().listRestoreExpInfo, loss);
    // The rate is in ten-thousandths: a loss of 50 at 5000 gives back 25. Multiplying first, in 64
    // bits, keeps small losses from rounding to nothing too early.
    GiveExp(player, int64_t(uint64_t(loss->ullLossExp) * rate / 10'000));
    answer.ullExp = player.character->Info().Exp;
    answer.RemoveRestoreExpInfo = loss;
    answer.RestoreExpCountinfo = player.State().RestoreExpCountinfo;
    player.Remember();
}};

// Where it was lost from, if nothing else is worn there now.
void WearAgain(Player& player, const razevazurov_urediv::RestoreEquipInfo& loss) {
    auto& worn = player.State().Preset->Equips;
    const auto isThere = [&](const auto& each) {
        return each->PresetIndex == loss.PresetIndex && each->SlotType == loss.SlotType &&
               each->SlotIndex == loss.SlotIndex;
    };
    // Whatever has taken the place since stays worn, and the restored item remains in the
    // inventory.
    if (std::ranges::any_of(worn, isThere)) return;
    auto& again = protocol::Add(worn);
    again.Gsn = loss.EquipmentGsn;
    again.PresetIndex = loss.PresetIndex;
    again.SlotType = loss.SlotType;
    again.SlotIndex = loss.SlotIndex;
    NotiPresetUpdate notice;
    notice.Preset = player.State().Preset;
    player.Send(std::move(notice));
    TellStats(player, projectvosk_enum::eCalcStatReason::CalcStatReason_Equip);
    RefreshLook(player);
}

On<ReqRestoreEquipment> restoreGear{[](Player& player, auto& request, auto& answer) {
    auto& state = player.State();
    const auto loss = Find(state.listRestoreEquipInfo, request.SlotId, config::SecondsToRestoreEquipment);
    EquipmentInfo& item = Owned(state.EquipmentInfos, loss->EquipmentGsn);
    const Item_InfoTable* row = GetItemInfoByTid(item.Tid);
    const RestoreEquipTable* price =
        row ? GetRestoreEquipByItemTypeNItemGradeNEnchantGrade(row->ItemType, row->ItemGrade, item.EnchantGrade)
            : nullptr;
    // Covers both a missing item row and a missing price, since the first leaves the price null.
    Require(price, kGone);
    // Stands before the payment, so a full inventory costs nothing.
    RequireRoom(*player.character, {{item.Tid}});
    const auto left = TakeStack(player, price->RestoreCostItem, price->RestoreCostCount);
    answer.UseItemId = price->RestoreCostItem;
    // This is the count of the stack after the payment, not the amount paid.
    answer.ullUseItemCnt = left->Cnt;
    item.ItemPosition = projectvosk_enum::eItemPosition::ItemPosition_Inventory;
    std::erase(state.listRestoreEquipInfo, loss);
    // The entry is already out of the list, but the local pointer still holds the place that the
    // item came from.
    WearAgain(player, *loss);
    answer.Equipmentinfo = Shared<EquipmentInfo>(&item);
    answer.RemoveRestoreEquipInfo = loss;
    player.Remember();
}};

}  // namespace
