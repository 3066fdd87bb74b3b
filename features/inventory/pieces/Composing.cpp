#include "features/inventory/pieces/Composing.h"

#include <algorithm>

#include "client/model/items/Items.h"
#include "client/requests/Items.h"
#include "features/inventory/Room.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "protocol/enum.h"
#include "rules/items/BagItems.h"
#include "ui/framework/actions/Refusals.h"
#include "ui/framework/actions/UseItem.h"
#include "ui/framework/message/Messages.h"

using namespace GameCoreGroupLowData;
using projectvosk_enum::eItemFunctionType;

Composing::Composing() {
    for (const auto& item : NetData::GetItemDatas()) before[item->Tid] = item->Cnt;
}

static bool IsTooHeavy(const Item_NormalTable& row, uint64_t wholes) {
    if (eItemFunctionType(row.ItemFunctionType) != eItemFunctionType::ItemFunctionType_PieceShopProduct) return false;
    const auto products = GetShopProductListTablesByGroup(row.ItemFunctionValue.Get(1));
    const Item_InfoTable* whole = products.empty() ? nullptr : GetItemInfoByTid(products[0]->ItemID);
    return whole && NetData::inventoryShopWeightRatio(double(whole->ItemWeight) * double(wholes)) > 1;
}

static void TellError(const char* key) { UIMgr::ShowToastMessage(eToastType::Type_Error, GetLocaleByTid(key)); }

void Composing::Tell(const Room& room) {
    constexpr const char* kFull[] = {"StorageSystemMsg_0002", "StorageSystemMsg_0002", "CommonUI_1416",
                                     "CommonUI_1417"};
    if (!std::exchange(told[room.kind], true)) TellError(kFull[room.kind]);
}

platform::Routine Composing::Compose(uint32_t pieceTid, uint64_t wholes, Refused then) {
    const Item_NormalTable* row = GetItemNormalByTid(pieceTid);
    const uint64_t need = ItemHelper::GetPieceNeed(pieceTid), atOnce = uint64_t(GetConfigValue1_Tid(4302));
    if (!row || !need || !atOnce) co_return;
    while (wholes) {
        wholes = std::min(wholes, NetData::GetStackableItemCount(pieceTid) / need);
        const auto kind = std::ranges::find(row->InventoryCountCheck, 1);
        if (!wholes || kind == row->InventoryCountCheck.end()) co_return;
        const size_t at = size_t(kind - row->InventoryCountCheck.begin());
        const Room room{at, FreeRoom().at(at)};
        constexpr size_t kPolymorphs = 2;
        if (at < kPolymorphs && IsTooHeavy(*row, wholes)) co_return TellError("StorageSystemMsg_0002");
        if (!room.left) co_return Tell(room);
        if (!UILogic::Passes(UILogic::OnTryUsePieceItem(pieceTid, true))) co_return;

        const uint64_t count = std::min({wholes, room.left, atOnce});
        const auto reply = co_await MClient::OnReqPieceItemCompose(pieceTid, count).Soon();
        if (reply) {
            Keep(*reply);
            if (room.left < wholes) Tell(room);
        } else if (then == Refused::Leave)
            co_return;
        if (count < atOnce) co_return;
        wholes -= count;
    }
}

void Composing::Keep(const projectvosk_messages::ResUseStackableItem& answer) {
    for (const auto& one : answer.gacha_polymorphInfo) done.polymorphs.push_back({one->Tid, one->Grade});
    for (const auto& one : answer.gacha_petinfo) done.pets.push_back({one->Tid, one->Grade});
    const auto keep = [this](const auto&... lists) {
        const auto each = [this](const auto& list) {
            for (const auto& one : list) {
                uint32_t enchant = 0;
                if constexpr (requires { one->EnchantGrade; }) enchant = one->EnchantGrade;
                done.items.emplace_back(one->Tid, 1, one->Gsn, enchant);
            }
        };
        (each(lists), ...);
    };
    const auto keepStacks = [this](const auto& list) {
        for (const auto& one : list)
            if (std::ranges::find(done.items, uint32_t(one->Tid), &InvenSlotData::tid) == done.items.end())
                done.items.emplace_back(one->Tid, 0);
    };
    keep(answer.gacha_equipInfo);
    keepStacks(answer.gacha_iteminfo);
    keep(answer.gacha_unique_iteminfo, answer.gacha_runeinfo, answer.gacha_accessoryinfo, answer.gacha_crestinfo);
    if (!answer.ResultGetItem) return;
    const auto& got = *answer.ResultGetItem;
    keep(got.recv_equip_array);
    keepStacks(got.recv_stackitem_array);
    keep(got.recv_uniqueitem_array, got.recv_rune_array, got.recv_accessory_array, got.recv_crest_array);
}

Composed Composing::Done() const {
    Composed all = done;
    for (InvenSlotData& item : all.items)
        if (!item.gsn) {
            const auto known = before.find(item.tid);
            const uint64_t now = NetData::GetStackableItemCount(item.tid),
                           then = known == before.end() ? 0 : known->second;
            item.cnt = now > then ? now - then : 0;
        }
    return all;
}
