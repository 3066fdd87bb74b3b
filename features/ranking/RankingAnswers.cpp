/*
 * Takes in the server's answers about rankings and writes their results into NetData. Handlers
 * that receive a Reply deal with the error themselves; the others work on the answer alone.
 */
#include "client/model/character/CharInfo.h"
#include "client/model/contents/GameOptions.h"
#include "client/model/items/Items.h"
#include "client/model/pvp/Rankings.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/ReddotMgr.h"
#include "protocol/enum_error.h"
#include "protocol/message_contents.h"
#include "rules/items/Gains.h"
#include "ui/message/Messages.h"

using namespace projectvosk_messages;
using projectvosk_enum::eServerErrorCode;
using RecvHandler::On;

namespace {

On<ResGetRanking> ranked{[](const Reply<ResGetRanking>& reply) {
    if (!reply) return RecvHandler::ShowErrorMesseage(*reply.error);
    NetData::AddRankingData(reply.answer);
}};

On<ResCityRegistration> registered{
    [](ResCityRegistration& answer) { NetData::SetCharInfoCityId(uint32_t(answer.city_id)); }};

On<ResRankerTeleport> travelled{[](const Reply<ResRankerTeleport>& reply) {
    // This error has its own message, so it must be tested before the general case below, which
    // would catch it too.
    if (!reply && eServerErrorCode(reply.error->Code) == eServerErrorCode::NotFoundUser)
        return UIMgr::Refuse("CommonUI_1010");
    if (!reply) return RecvHandler::ShowErrorMesseage(*reply.error);
    // The cost is optional; without it no item is removed.
    if (const auto& cost = reply->TeleportResultInfo)
        NetData::RemoveConsumeItem(cost->CostItemTid, cost->SetItemCount, true);
}};

On<ResRankingReward> rewarded{[](ResRankingReward& answer) {
    NetData::SetPrevWeeklyCityExpInfo(answer.pre_weekly_city_exp_info);
    for (const auto& item : answer.reward_item_info) {
        const int64_t gain = NetData::AddStackItemInfo(item);
        // Only a real increase is announced in the chat.
        if (gain > 0) UILogic::ShowItemGetChatMsg(item->Tid, uint64_t(gain));
    }
    // Sent once after the loop, however many items came, even none.
    ReddotMgr::CallEvent({eEventType::CitizenRankingGetReward});
}};

}  // namespace
