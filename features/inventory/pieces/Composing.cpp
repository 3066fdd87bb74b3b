/*
 * Turns pieces into wholes with one request after another and works out what was gained. The
 * constructor notes the stack counts and serials owned at that moment; Compose then sends batches
 * and keeps what is new, taken from each answer or, when an answer was lost, from the whole
 * inventory. Done compares the noted stack counts with the present ones. An object must therefore
 * be built before the first request and asked for Done after the last, and one object can serve
 * several kinds of pieces in turn.
 */
#include "features/inventory/pieces/Composing.h"

#include <algorithm>

#include "client/model/creatures/Creatures.h"
#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/receive/RecvHandler.h"
#include "client/requests/Items.h"
#include "client/requests/Ports.h"
#include "features/inventory/Room.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "protocol/enum.h"
#include "protocol/enum_error.h"
#include "rules/items/BagItems.h"
#include "ui/actions/Refusals.h"
#include "ui/actions/UseItem.h"
#include "ui/message/Messages.h"

using namespace GameCoreGroupLowData;
using projectvosk_enum::eItemFunctionType;

Composing::Composing() {
    for (const auto& item : NetData::GetItemDatas()) before[item->Tid] = item->Cnt;
    // Run here just to fill the set of known serials: everything already owned lands in done,
    // which the next line empties, while the set stays. Without this, old belongings would later
    // count as gains.
    KeepNew();
    done = {};
}

static bool IsTooHeavy(const Item_NormalTable& row, uint64_t wholes) {
    // Other function types, and groups without products, are never too heavy here. The first
    // product of the group stands for the weight of every whole.
    if (row.ItemFunctionType != eItemFunctionType::ItemFunctionType_PieceShopProduct) return false;
    const auto products = GetShopProductListTablesByGroup(row.ItemFunctionValue.Get(1));
    const Item_InfoTable* whole = products.empty() ? nullptr : GetItemInfoByTid(products[0]->ItemID);
    return whole && NetData::inventoryShopWeightRatio(double(whole->ItemWeight) * double(wholes)) > 1;
}

void Composing::Tell(const Room& room) {
    constexpr const char* kFull[] = {said::BagFullForStorage, said::BagFullForStorage, "CommonUI_1416",
                                     "CommonUI_1417"};
    // The flags live as long as the object, so a run over many kinds of pieces reports each full
    // kind of room once.
    if (!std::exchange(told[room.kind], true)) UIMgr::Refuse(kFull[room.kind]);
}

// Right after a reconnection the character isn't ready at once.
static platform::Task<void> UntilReady() {
    co_await platform::Until(
        [] {
            // Dying ends the wait too, so that MayUse can refuse with its own message instead of
            // the wait running to its limit.
            const ports::MainPlayer player = ports::GetMainPlayer();
            return player.isUsable || player.isDying;
        },
        3);
}

bool Composing::MayUse(uint32_t pieceTid) const {
    const Refusal refusal = UILogic::OnTryUsePieceItem(pieceTid, true);
    // A refusal may come without a text; the player then still gets a reason, chosen by whether
    // the character is down.
    if (refusal.IsRefused() && refusal.Text().empty())
        UIMgr::Refuse(ports::GetMainPlayer().isDying ? said::NotWhileDown : said::WaitAMoment);
    return UILogic::Passes(refusal);
}

platform::Routine Composing::Compose(uint32_t pieceTid, uint64_t wholes, Refused then) {
    const Item_NormalTable* row = GetItemNormalByTid(pieceTid);
    const uint64_t need = ItemHelper::GetPieceNeed(pieceTid), atOnce = uint64_t(ConfigNumber(config::PiecesAtOnce));
    if (!row || !need || !atOnce) co_return;
    for (bool wasLost = false; wholes;) {
        co_await UntilReady();
        const uint64_t owned = NetData::GetStackableItemCount(pieceTid);
        // Counted anew in each round, because the bag changes between requests. With 230 pieces
        // and a need of 50, any larger wish, even the highest number, becomes 4.
        wholes = std::min(wholes, owned / need);
        // The position of the first 1 in this column is the kind of room the wholes take up, and
        // it also picks the message in Tell. A row without a 1 is not composed.
        const auto kind = std::ranges::find(row->InventoryCountCheck, 1);
        if (!wholes || kind == row->InventoryCountCheck.end()) co_return;
        const size_t at = size_t(kind - row->InventoryCountCheck.begin());
        const Room room{at, FreeRoom().at(at)};
        constexpr size_t kPolymorphs = 2;
        if (at < kPolymorphs && IsTooHeavy(*row, wholes)) co_return UIMgr::Refuse(said::BagFullForStorage);
        if (!room.left) co_return Tell(room);
        if (!MayUse(pieceTid)) co_return;

        // For 250 wholes, room for 300 and 100 at once, the rounds send 100, 100 and 50.
        const uint64_t count = std::min({wholes, room.left, atOnce});
        const auto reply = co_await MClient::OnReqPieceItemCompose(pieceTid, count).Soon();
        if (!reply && !reply.error) {  // it was lost: the bag tells whether it was done
            KeepNew();
            // The pieces gone show what the server did: 230 before, 130 now and a need of 50 mean
            // 2 wholes are done, so 4 wanted become 2. If none are gone, the batch is tried again,
            // but just once per call; a success in between doesn't renew that chance.
            const uint64_t left = NetData::GetStackableItemCount(pieceTid);
            if (left < owned)
                wholes -= std::min(wholes, (owned - left) / need);
            else if (std::exchange(wasLost, true))
                co_return RecvHandler::ShowErrorMessageStatic(projectvosk_enum::eServerErrorCode::GameServerError);
            continue;
        }
        if (reply) {
            Keep(*reply);
            // The shortage is told after a successful batch, as soon as the room can't hold all
            // that is still wanted.
            if (room.left < wholes) Tell(room);
        } else if (then == Refused::Leave)
            co_return;
        // A batch below the limit was cut by the wish or by the room, so nothing is left to send.
        // A refused full batch under GoOn is subtracted like a finished one; otherwise the loop
        // would send it again without end.
        if (count < atOnce) co_return;
        wholes -= count;
    }
}

void Composing::KeepCreatures(std::vector<Composed::Creature>& into, const auto& list) {
    for (const auto& one : list)
        if (IsNew(*one)) into.push_back({one->Tid, one->Grade});
}
void Composing::KeepThings(const auto&... lists) {
    const auto each = [this](const auto& list) {
        for (const auto& one : list) {
            uint32_t enchant = 0;
            // Kinds of things without this field compile too and keep an enchant of 0.
            if constexpr (requires { one->EnchantGrade; }) enchant = one->EnchantGrade;
            if (IsNew(*one)) done.items.emplace_back(one->Tid, 1, one->Gsn, enchant);
        }
    };
    (each(lists), ...);
}
void Composing::KeepStack(uint32_t tid) {
    // Entered once per id with a count of 0; Done fills in the real number from the totals.
    if (std::ranges::find(done.items, tid, &InvenSlotData::tid) == done.items.end()) done.items.emplace_back(tid, 0);
}

void Composing::Keep(const projectvosk_messages::ResUseStackableItem& answer) {
    KeepCreatures(done.polymorphs, answer.gacha_polymorphInfo);
    KeepCreatures(done.pets, answer.gacha_petinfo);
    KeepThings(answer.gacha_equipInfo);
    for (const auto& stack : answer.gacha_iteminfo) KeepStack(stack->Tid);
    KeepThings(answer.gacha_unique_iteminfo, answer.gacha_runeinfo, answer.gacha_accessoryinfo, answer.gacha_crestinfo);
    if (!answer.ResultGetItem) return;
    const auto& got = *answer.ResultGetItem;
    KeepThings(got.recv_equip_array);
    for (const auto& stack : got.recv_stackitem_array) KeepStack(stack->Tid);
    KeepThings(got.recv_uniqueitem_array, got.recv_rune_array, got.recv_accessory_array, got.recv_crest_array);
}

void Composing::KeepNew() {
    // IsNew adds each id and serial to the known set as it asks, so a thing already kept from an
    // answer isn't listed a second time here.
    KeepCreatures(done.polymorphs, NetData::GetPolymorphDatas());
    KeepCreatures(done.pets, NetData::GetPetDatas());
    KeepThings(NetData::GetEquipmentInfos());
    for (const auto& stack : NetData::GetItemDatas())
        if (stack->Cnt > CountBefore(stack->Tid)) KeepStack(stack->Tid);
    KeepThings(NetData::GetUniqueItemInfos(), NetData::GetRuneInfoList(), NetData::GetAccessoryInfos(),
               NetData::GetCrestInfos());
}

uint64_t Composing::CountBefore(uint32_t tid) const {
    const auto known = before.find(tid);
    return known == before.end() ? 0 : known->second;
}

Composed Composing::Done() const {
    Composed all = done;
    // No serial marks a stack. 10 before and 14 now give 4, and a total that shrank gives 0 rather
    // than wrapping around. This works on a copy, so it may be called again.
    for (InvenSlotData& item : all.items)
        if (!item.gsn) {
            const uint64_t now = NetData::GetStackableItemCount(item.tid), then = CountBefore(item.tid);
            item.cnt = now > then ? now - then : 0;
        }
    return all;
}
