/*
 * Carries out the use of an item once the checks have passed. UseStackItem sorts by action and
 * function type: it opens a window, refuses, asks the player or goes on to OnTypeActionUse, which
 * either opens a box window or starts Use. Use sends one of two requests, waits for the reply and
 * hands it to callBack before it shows what changed. Charging dungeon time wraps callBack, so that
 * the local time is raised before the caller hears of it. The two binds at the end let other code
 * reach the item checks through ports.
 */
#include "ui/actions/UseItem.h"

#include "client/model/character/CharInfo.h"
#include "client/model/character/Stats.h"
#include "client/model/contents/Dungeons.h"
#include "client/model/items/Items.h"
#include "client/requests/Items.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "platform/scene/Answer.h"
#include "rules/dungeons/TimeDungeon.h"
#include "rules/items/ItemUse.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Popup.h"
#include "ui/actions/OpenContent.h"
#include "ui/actions/Refusals.h"
#include "ui/actions/SpendItem.h"
#include "ui/actions/UITeleportHelper.h"
#include "ui/doors/Inventory.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using enum projectvosk_enum::eItemFunctionType;
using enum projectvosk_enum::eItemKind;
using platform::Routine;
using projectvosk_enum::eItemFunctionType;
using projectvosk_enum::eItemKind;
using UILogic::OnUsed;
using Used = Reply<protocol::Message>;

namespace {

void Tell(const char* key, float seconds = 1) {
    UIMgr::ShowToastMessage(eToastType::Type_Normal, GetLocaleByTid(key), eMsgPriority::LastIndex, seconds);
}

// ---- sending a use

bool IsTeleport(const Item_InfoTable& item) {
    const eItemKind kind = item.ItemKind;
    return kind == ItemKind_TeleportScroll || kind == ItemKind_TeleportScrollReturn ||
           kind == ItemKind_TeleportScrollTarget || kind == ItemKind_TeleportScrollBless;
}
// Both requests have their own reply type, so each reply is turned into the common Used before it
// is given on. The function returns before the reply comes: the callback holds its own copy of
// answer, and what that copy is given must reach the one returned here.
platform::Answer<Used> Ask(const Item_NormalTable& item, uint64_t count, uint64_t targetOid) {
    platform::Answer<Used> answer;
    const auto request = [&]<class Answer>(auto send) {
        send(OnReply<Answer>{GameCoreManager::instance(), [answer](const Reply<Answer>& reply) {
                                 answer.Give({reply.answer, reply.error});
                             }});
    };
    // The reply type appears in no argument and can't be deduced, hence the explicit operator()
    // call.
    if (item.ConditionCheckServerType == 1)
        request.operator()<projectvosk_messages::ResUseWorldStackableItem>(
            [&](auto onReply) { MClient::OnReqUseWorldStackableItem(item.TID, count, targetOid, std::move(onReply)); });
    else
        request.operator()<projectvosk_messages::ResUseStackableItem>([&](auto onReply) {
            MClient::OnReqUseStackableItem(item.TID, count, targetOid, false, std::move(onReply));
        });
    return answer;
}

// Runs only after a successful use. The first two cases go by the item's kind, the last by its
// function type.
void TellWhatItDid(const Item_InfoTable& item, const Item_NormalTable& row) {
    if (item.ItemKind == ItemKind_CharacterStatInit) {
        // The totals are reset before the event, so that a listener that reads them finds the new
        // values.
        NetData::ResetTotalBaseStats();
        EventListner::TriggerEvent(events::RefreshCharacterInfoPanel);
        Tell("CommonUI_1084", 3);
    } else if (item.ItemKind == ItemKind_ExtendCharacterSlot) {
        UIPopUp::SetPopup(GetLocaleByTid("CommonUI_0703"), PopUpBtnStyle::OK);
    } else if (row.ItemFunctionType == ItemFunctionType_AddSkillTraitPoint) {
        Tell("CommonUI_1085", 3);
    }
}

// No value counts as a failure, so the teleport gets a plain yes or no.
platform::Task<bool> HasWorked(platform::Answer<bool> answer) {
    co_return (co_await answer.Wait(platform::Until::kForever)).value_or(false);
}

// The rows are held by reference across the wait, so they must outlive the request. The callback
// and the numbers are taken by value and live in the coroutine.
Routine Use(const Item_InfoTable& item, const Item_NormalTable& row, uint64_t count, uint64_t targetOid,
            OnUsed callBack) {
    // From here until the reply, CheckCoolTime refuses this item silently, which keeps a second
    // request from being sent in between. Each way past the wait has to release the lock again.
    GameCoreManager::instance()->AddCoolTimeLock(row.TID, true);
    const platform::Answer<bool> hasWorked;
    // The teleport event starts before the request goes out and learns the outcome through
    // hasWorked. That must be given on failure too, or the event would wait forever.
    if (IsTeleport(item)) UITeleportHelper::StartTeloeportEvent(HasWorked(hasWorked));
    const Used reply = *co_await Ask(row, count, targetOid).Wait(platform::Until::kForever);
    hasWorked.Give(bool(reply));
    GameCoreManager::instance()->AddCoolTimeLock(row.TID, false);
    // The callback hears of failures as well, and it runs before TellWhatItDid resets the stats or
    // shows a message.
    callBack(reply);
    if (reply) TellWhatItDid(item, row);
}

// ---- uses with a question or a limit

Routine AskThenUse(const char* question, uint32_t itemTid, uint64_t count, uint64_t targetOid, OnUsed callBack) {
    // If the player says no, nothing is sent and callBack is not called.
    if (co_await AskPlayer(GetLocaleByTid(question)))
        UILogic::OnTypeActionUse(itemTid, count, targetOid, std::move(callBack));
}

// The time is the player's at once; the server then says how much it really is.
void OnCharged(uint32_t dungeonGroup, uint32_t seconds, const Used& reply, const OnUsed& callBack) {
    if (!reply) {
        callBack(reply);
        return;
    }
    // The stored entry is read-only, so a copy is raised and put in its place: 600 seconds and a
    // charge of 1800 give 2400. Without an entry nothing is added here, and the time comes from
    // the request below.
    if (const NetData::DungeonTimeData* left = NetData::GetDungeonTimeInfo(dungeonGroup)) {
        auto more = protocol::New<NetData::DungeonTimeData>();
        *more = *left;
        more->ChargeDurationSec = more->ChargeDurationSec + seconds;
        NetData::AddDungeonTimeInfo(more);
    }
    UILogic::OnReqGetDungeonTime(dungeonGroup,
                                 {GameCoreManager::instance(), [] { UIMgr::Close<class UIDungeonEntryPopUp>(); }});
    // Does not wait for the time request, so the caller may go on while the entry window is still
    // open.
    callBack(reply);
}

bool ChargeDungeonTime(const Item_NormalTable& item, uint64_t count, OnUsed callBack) {
    const uint32_t group = item.ItemFunctionValue.Get(0);
    const Stage_DungeonTable* dungeon = GetStageDungeonInfoByDungeonGroup(group);
    // The item needs exactly two values, the dungeon group and the seconds.
    if (item.ItemFunctionValue.size() != 2 || !dungeon) return false;
    const uint32_t seconds = item.ItemFunctionValue[1];
    const NetData::DungeonTimeData* left = NetData::GetDungeonTimeInfo(group);
    // The sum is made in 64 bits, so it can't wrap round and slip under the limit. Reaching the
    // limit is allowed: with a limit of 7200 and 1800 to add, 5400 passes and 5401 is refused. A
    // group without an entry is not measured against it.
    if (left && uint64_t(left->ChargeDurationSec) + seconds > dungeon->LimitMaxChargeTime) {
        UIPopUp::SetPopup(GetLocaleByTid("CommonUI_1083"), PopUpBtnStyle::OK);
        return false;
    }
    UILogic::OnTypeActionUse(item.TID, count, MClient::kNoTarget,
                             {GameCoreManager::instance(), [=, callBack = std::move(callBack)](const Used& reply) {
                                  OnCharged(group, seconds, reply, callBack);
                              }});
    return true;
}

// The first value means different things: for DungeonLimitReward it is the id of a step, which
// must first be turned into its subgroup, while for the group variant it is the subgroup already.
// Null means wrong data or a missing row.
const Stage_DungeonTable* DungeonOfReward(const Item_NormalTable& item) {
    if (item.ItemFunctionValue.size() != 2) return nullptr;
    uint32_t subGroup = item.ItemFunctionValue[0];
    if (item.ItemFunctionType == ItemFunctionType_DungeonLimitReward) {
        const Stage_DungeonSubTable* step = GetStageDungeonSubInfoByTid(subGroup);
        if (!step) return nullptr;
        subGroup = step->DungeonSubGroup;
    }
    return GetStageDungeonInfoByDungeonSubGruop(subGroup);
}

}  // namespace

namespace UILogic {

void OnEquipment(uint64_t gsn, eEquipSlotType slotType, uint32_t slotIndex,
                 OnReply<projectvosk_messages::ResEquip> callBack) {
    // If the slot check fails, no request is sent and callBack is not called.
    if (Passes(CheckEquipItemSlotState(slotType) ? Refusal() : Refusal::With("CommonUI_1080")))
        MClient::OnReqEquipment(gsn, slotType, slotIndex, std::move(callBack));
}
void OnUnEquipment(uint64_t gsn, eEquipSlotType slotType, OnReply<projectvosk_messages::ResUnEquip> callBack) {
    MClient::OnReqUnEquipment(gsn, slotType, std::move(callBack));
}

// True means that the use was handed on in one of the cases that report it. False covers refusals,
// opened windows and open questions, but also the default case, which does hand the use on, so it
// can't be read as "nothing was sent".
bool UseStackItem(uint32_t itemTid, uint64_t count, uint64_t targetOid, OnUsed callBack) {
    constexpr uint32_t kOnlyUse = 1;
    const Item_NormalTable* item = GetItemNormalByTid(itemTid);
    if (!item) return false;
    if (item->ItemUseActionType != kOnlyUse) {
        // An empty reply tells the caller that a window opened; if none did, callBack stays
        // uncalled.
        if (OpenWhereSpent(*item)) callBack({});
        return false;
    }
    const auto refuse = [](const char* textKey, bool isError = false) {
        return Passes(isError ? Refusal::With(textKey) : Refusal::Hint(textKey));
    };
    // Both use and ask move callBack away, so at most one of them may run in a call.
    const auto use = [&] {
        OnTypeActionUse(itemTid, count, targetOid, std::move(callBack));
        return true;
    };
    const auto ask = [&](const char* question) {
        platform::Routines::Start(AskThenUse(question, itemTid, count, targetOid, std::move(callBack)));
        return false;
    };
    switch (item->ItemFunctionType) {
        case ItemFunctionType_Gacha11:
        case ItemFunctionType_Polymorph_Bless_Box:
        case ItemFunctionType_Pet_Bless_Box:
            return CheckCurrentStageFieldHud() ? use() : refuse(said::NotHere);
        case ItemFunctionType_ChargeDungeonTime:
            return ChargeDungeonTime(*item, count, std::move(callBack));
        case ItemFunctionType_DungeonLimitReward:
        case ItemFunctionType_DungeonLimitRewardGroup: {
            const Stage_DungeonTable* dungeon = DungeonOfReward(*item);
            if (!dungeon) return false;
            return GetContentsIsOpenByContentsType(dungeon->ContentsType) ? use() : refuse(said::NotUsableAtThisTime);
        }
        case ItemFunctionType_InitCharacterStat:
            // The points are looked at before the question, so that nobody is asked about a reset
            // with nothing to reset.
            return NetData::GetCharInfoTotalBaseStatPoints() ? ask("CommonUI_0688")
                                                             : refuse(said::NoStatPointsSpent, true);
        case ItemFunctionType_Tendency: {
            const int64_t now = NetData::GetCharInfo().Tendency, most = GetLowfulMaxTendencyPoint();
            if (now >= most) return refuse("CommonSMG_0061");
            // A gain that fits is used at once, one that would pass the maximum needs a yes first.
            // With a maximum of 1000 and a gain of 100, 900 goes straight on, 950 asks, and 1000
            // was refused above.
            return now + item->ItemFunctionValue.Get(0) <= most ? use() : ask("CommonUI_0689");
        }
        default:
            use();
            return false;
    }
}

// Each early return calls callBack with an empty reply, so a caller that waits for it is not left
// hanging.
void OnTypeActionUse(uint32_t itemTid, uint64_t count, uint64_t targetOid, OnUsed callBack) {
    enum { OneBox = 1, BoxList = 2 };
    const Item_NormalTable* row = GetItemNormalByTid(itemTid);
    const Item_InfoTable* item = GetItemInfoByTid(itemTid);
    if (!row || !item) return void(callBack({}));
    const uint64_t owned = NetData::GetStackableItemCount(itemTid);
    // A list of boxes opens its window even for a single one, while a plain box needs at least
    // two: with one there is no number to choose. The windows get no count or callback, only the
    // item and the target.
    if (owned && row->OpenAtOnce == BoxList) {
        UIMgr::OpenPanel<UIItemPaymentBoxListPopUp>(itemTid, targetOid);
        return void(callBack({}));
    }
    if (owned > 1 && row->OpenAtOnce == OneBox) {
        UIMgr::OpenPanel<UIItemPaymentBoxPopUp>(itemTid, targetOid);
        return void(callBack({}));
    }
    platform::Routines::Start(Use(*item, *row, count, targetOid, std::move(callBack)));
}

}  // namespace UILogic

// A slot or a request that is about to use an item asks here, and the player hears why not.
static platform::Bind tendency{ports::IsItemUseRefused, [](uint32_t itemTid) {
                                   return !UILogic::Passes(ItemHelper::UsePossibleStackItemTendency(itemTid));
                               }};
static platform::Bind usable{ports::IsItemBarred,
                             [](uint32_t itemTid) { return !UILogic::Passes(ItemHelper::ReturnItemUseable(itemTid)); }};
