// What the server answers about crests. But for slots, counts are what is left.
#include "features/enhancement/crest/CrestAnswers.h"

#include "client/model/character/CharInfo.h"
#include "client/model/items/Gear.h"
#include "client/model/items/Inventory.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "client/requests/Ports.h"
#include "client/settings/StoredSets.h"
#include "gamedata/lookups/Locale.h"
#include "rules/texts/RichNames.h"
#include "ui/message/Messages.h"

using namespace projectvosk_messages;
namespace CrestRefineOptionLockList = InGameHelper::CrestRefineOptionLockList;
using RecvHandler::On;

// Applies a held answer once its result was shown. An answer without a crest leaves the stored one
// alone, unless the result is destruction, which removes it.
void KeepEnchantedCrest(ResEnchantCrest& answer) {
    if (answer.Crest) NetData::AddCrestInfoData(answer.Crest);
    const bool isLost =
        answer.EnchantResultType == projectvosk_enum::eEnchantResultType::eEnchantResultType_Destruction;
    if (const NetData::CrestInfoData* crest = isLost ? NetData::GetCrestInfoData(answer.Gsn) : nullptr) {
        // Copied before the deletion, since the crest must not be read once it has been removed.
        const uint32_t tid = crest->Tid;
        NetData::DeleteCrestInfo(answer.Gsn);
        // Each preset that names the crest has to let go of it, or it would go on pointing at a
        // gsn that no longer exists.
        NetData::RemoveEquipPresetAtAllPresetIdx(tid, answer.Gsn);
    }
    // Rewards are stored whatever the result was, but only those gained from a destroyed crest are
    // told in the chat, and only when the count really rose.
    for (const auto& reward : answer.DestroyRewardItems)
        if (const int64_t gained = NetData::AddItemData(reward); gained > 0 && isLost)
            UIMgr::AddSystemChatting(GameCoreGroupLowData::GetLocaleFormatByTid(
                                         "CommonUI_1194", UILogic::StrRichItemName(reward->Tid, 0), gained),
                                     true);
}

void KeepSmeltedCrest(ResSmeltCrest& answer) {
    if (answer.Crest) NetData::AddCrestInfoData(answer.Crest);
}

namespace {

// For answers that carry what remains of an item, not what was spent.
void Left(const auto& items) {
    for (const auto& left : items) NetData::AddItemData(left);
}

// The item counts are stored at once, while the crest goes through ShownFirst so that the screen
// can't give away the result before the staging ends.
On<ResEnchantCrest> enchanted{[](ResEnchantCrest& answer) {
    Left(answer.Items);
    CrestEnchantShownFirst::Take(answer);
}};
On<ResSmeltCrest> smelted{[](ResSmeltCrest& answer) {
    Left(answer.Items);
    CrestSmeltShownFirst::Take(answer);
}};
On<ResSmeltCrestConfirm> kept{[](ResSmeltCrestConfirm& answer) {
    // Without a crest nothing was kept, so the locked options stay remembered too.
    if (!answer.Crest) return;
    NetData::AddCrestInfoData(answer.Crest);
    CrestRefineOptionLockList::RemoveData(answer.Crest->Gsn);
}};
// Unlike keeping, dropping leaves the remembered locks as they are.
On<ResSmeltCrestCancel> dropped{[](ResSmeltCrestCancel& answer) {
    if (answer.Crest) NetData::AddCrestInfoData(answer.Crest);
}};
On<ResAwakeCrest> awakened{[](ResAwakeCrest& answer) {
    if (answer.Crest) NetData::AddCrestInfoData(answer.Crest);
    Left(answer.Items);
}};

On<ResExtendCrestSlot> extended{[](ResExtendCrestSlot& answer) {
    // Here the counts are what was spent, so they are subtracted; passing them to Left would store
    // the price as the amount owned.
    for (const auto& spent : answer.Items) NetData::RemoveConsumeItem(spent->Tid, spent->Cnt, false);
    NetData::SetCharCrestSlotCount(answer.SlotType, answer.SlotCnt);
    NetData::TriggerGlobalEvent(GlobalEventType::Goods);
    ports::ChangeSlotEvent(answer.SlotType, 0, true);
    Tell(events::CrestSlotOpenByRedDot, uint64_t(answer.SlotType), uint64_t(answer.SlotCnt));
}};

}  // namespace
