/*
 * Sends the requests to use, compose, take apart and delete stackable items. Use and About build
 * the two shapes of message, with the item's members either on the message itself or in a nested
 * Item. An unforced use is checked first, so that a roulette or a refusal ends it before anything
 * is built. Stackable and box uses clear isPieceComposeState and composing sets it, so whoever
 * handles the answer can ask which it was; a world use leaves it alone.
 */
#include "client/requests/Items.h"

#include "client/model/shop/BuyLimits.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "protocol/enum.h"
#include "startup/core/Ports.h"
#include "startup/sound/SoundMgr.h"

using projectvosk_enum::eItemFunctionType;

namespace MClient {

namespace {

// Skips the queue, but still marks the request as one that changes what the player owns.
constexpr Manner kOwningAtOnce{.inQueue = false, .changesOwned = true};
// One flag serves all uses, so a later use overwrites what an earlier one left.
bool isPieceComposeState = false;

// A roulette item isn't used but opens its roulette, for the living.
bool OpensRoulette(uint32_t itemTid) {
    // True means that the use has been dealt with, by the roulette or by the toast alone, and the
    // caller mustn't send anything. For other items nothing happens here.
    if (!ports::IsRouletteItem(itemTid)) return false;
    if (ports::GetMainPlayer().isDying)
        ports::ShowToast(GameCoreGroupLowData::GetLocaleByTid(said::NotWhileDown));
    else
        ports::OpenItemRoulette(itemTid);
    return true;
}

// The sound plays while the message is being built, so checks that may still stop the use have to
// come before this call.
template <class Request>
protocol::Shared<Request> Use(uint32_t itemTid, uint64_t count, uint64_t targetOid = kNoTarget) {
    auto request = protocol::New<Request>();
    request->Tid = itemTid;
    request->Cnt = count;
    // Without a target the member stays unset. Zero isn't the mark for that, so a targetOid of 0
    // is written like another.
    if (targetOid != kNoTarget) request->TargetOID = targetOid;
    SoundMgr::instance()->PlayAudioByItemTid(itemTid);
    return request;
}

// These messages keep tid and count in a nested Item, which Use doesn't fill. Nothing is played
// here either.
template <class Request>
protocol::Shared<Request> About(uint32_t itemTid, uint64_t count) {
    auto request = protocol::New<Request>();
    auto& item = request->Item.Ensure();
    item.Tid = itemTid;
    item.Cnt = count;
    return request;
}

}  // namespace

bool GetPieceComposeState() { return isPieceComposeState; }
void SetPieceComposeState(bool to) { isPieceComposeState = to; }

Sent<ResUseStackableItem> OnReqUseStackableItem(uint32_t itemTid, uint64_t count, uint64_t targetOid, bool isForceReq,
                                                OnReply<ResUseStackableItem> callBack, std::string_view changeNickname,
                                                uint32_t changeCharacterTid, std::vector<uint32_t> extractSkillTids) {
    // The order matters, since OpensRoulette acts as well as answers: a forced use has to skip it,
    // and a roulette item never gets as far as IsItemUseRefused. callBack hasn't been moved yet,
    // so Refuse can still have it.
    if (!isForceReq && (OpensRoulette(itemTid) || ports::IsItemUseRefused(itemTid))) return Refuse(callBack);
    auto request = Use<ReqUseStackableItem>(itemTid, count, targetOid);
    // An empty nickname and a character tid of 0 mean that none was given, and their members stay
    // unset.
    if (!changeNickname.empty()) request->change_nickname = changeNickname;
    if (changeCharacterTid) request->change_character_tid = changeCharacterTid;
    request->extrat_skill_tids = std::move(extractSkillTids);
    // The row may be null. The use is still sent then, with the function taken as 0.
    const Item_NormalTable* row = GameCoreGroupLowData::GetItemNormalByTid(itemTid);
    // A draught helps for a moment, and the next answer tells how many are left. Of all others something stays.
    const uint32_t function = row ? uint32_t(row->ItemFunctionType) : 0;
    // An item with neither flag whose function is UseSkill goes out with kAtOnce; the same item
    // with OpenAtOnce set gets kOwningAtOnce. Without a row, only being a roulette item makes this
    // true.
    const bool brings = (row && (row->OpenAtOnce || row->RewardDirectType)) || ports::IsRouletteItem(itemTid) ||
                        (function && eItemFunctionType(function) != eItemFunctionType::ItemFunctionType_UseSkill);
    // count is captured by value, so the callable doesn't depend on this call still being under
    // way when it runs.
    return OnSendMessage(std::move(request), std::move(callBack), brings ? kOwningAtOnce : kAtOnce, [count] {
        isPieceComposeState = false;
        NetData::buyCount = count;
    });
}

Sent<ResUseStackableItem> OnReqUseBoxStackableItem(uint32_t itemTid, uint64_t count, uint64_t targetOid,
                                                   bool isForceReq, uint32_t selectionTid,
                                                   OnReply<ResUseStackableItem> callBack) {
    // Of the two checks above only the one for roulettes is made for a box.
    if (!isForceReq && OpensRoulette(itemTid)) return Refuse(callBack);
    auto request = Use<ReqUseStackableItem>(itemTid, count, targetOid);
    request->SelectionTid = selectionTid;
    // The row isn't consulted: a box is taken to bring something, so the manner is fixed.
    return OnSendMessage(std::move(request), std::move(callBack), kOwningAtOnce, [] { isPieceComposeState = false; });
}

Sent<ResUseStackableItem> OnReqPieceItemCompose(uint32_t itemTid, uint64_t count,
                                                OnReply<ResUseStackableItem> callBack) {
    // Sends the same message as an ordinary use, so the flag is what tells a composition apart
    // when the answer comes.
    return OnSendMessage(Use<ReqUseStackableItem>(itemTid, count), std::move(callBack), kOwningAtOnce,
                         [] { isPieceComposeState = true; });
}

Sent<ResUseWorldStackableItem> OnReqUseWorldStackableItem(uint32_t itemTid, uint64_t count, uint64_t targetOid,
                                                          OnReply<ResUseWorldStackableItem> callBack) {
    // Goes with kOwning rather than kOwningAtOnce.
    return OnSendMessage(Use<ReqUseWorldStackableItem>(itemTid, count, targetOid), std::move(callBack), kOwning);
}

Sent<ResDecompositionStackableItem> ReqDisassemStackableItem(uint32_t itemTid, uint64_t count,
                                                             OnReply<ResDecompositionStackableItem> callBack) {
    return OnSendMessage(About<ReqDecompositionStackableItem>(itemTid, count), std::move(callBack), kOwning);
}

Sent<ResDelStackableItem> ReqDeleteStackableItem(uint32_t itemTid, uint64_t count,
                                                 OnReply<ResDelStackableItem> callBack) {
    return OnSendMessage(About<ReqDelStackableItem>(itemTid, count), std::move(callBack), kOwning);
}

}  // namespace MClient
