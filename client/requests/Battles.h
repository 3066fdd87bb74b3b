/*
 * Offers the requests about battles as things to call. A constant is built from the fields of its
 * message, and a call gives their values; Queued, Owning and Indicated set how it is sent. What
 * needs more than its fields is a function below, written out in the source file.
 */
#pragma once
#include "client/requests/Sender.h"
#include "protocol/message_contents.h"
#include "protocol/message_social.h"

// Battle modes and their matching, records of fights between players, rankings, and the book of great men.
namespace MClient {

using namespace projectvosk_messages;

inline constexpr auto OnReqMatchReg = Queued(&ReqMatchReg::battle_tid);
// Without a field to tell the message by, its type has to be named.
inline constexpr auto OnReqMatchUnReg = Queued<ReqMatchUnReg>();
inline constexpr auto OnReqMatchReady = Queued(&ReqMatchReady::battle_tid, &ReqMatchReady::battle_oid);
inline constexpr auto OnReqMatchReadyCancle =
    Queued(&ReqMatchReadyCancle::battle_tid, &ReqMatchReadyCancle::battle_oid);
// The order of the fields is the order of the arguments: DoAIMatch passes 101 for the battle and
// then the player's cuid. Swapping the two here would change the meaning of such calls without a
// change at the caller.
inline constexpr auto OnReqAiMatch = Owning(&ReqAIMatch::battle_tid, &ReqAIMatch::target_cuid);
inline constexpr auto OnReqExitMode = Queued<ReqExitMode>();
inline constexpr auto OnReqBattleInfo = Queued(&ReqBattleInfo::battle_tid);
inline constexpr auto OnReqBattleRankReward = Owning(&ReqBattleRankReward::battle_tid);
inline constexpr auto OnReqSetPvpText =
    Queued(&ReqSetPvpText::WinText, &ReqSetPvpText::LoseText, &ReqSetPvpText::TeaseText);
inline constexpr auto OnReqPvpRevenge = Owning(&ReqPvpRevenge::pvp_list_gsn);
inline constexpr auto OnReqPvpMockery = Owning(&ReqPvpMockery::PvpListGsn);
inline constexpr auto OnReqPvpRecordDetailPanelOpen = Indicated(&ReqPvpDetailInfo::PvpListGsn);
inline constexpr auto OnReqGetPvpRanking = Queued<ReqGetPvpRanking>();
inline constexpr auto OnReqCityRegistration = Owning(&ReqCityRegistration::city_id);
inline constexpr auto OnReqGetRanking = Queued(&ReqGetRanking::ranking_type);
inline constexpr auto OnReqRankingReward = Owning(&ReqRankingReward::ranking_type);
inline constexpr auto OnReqRankerTeleport = Owning(&ReqRankerTeleport::ranking_type, &ReqRankerTeleport::target_cuid);
inline constexpr auto OnReqGetGreatManBookInfo = Queued<ReqGetGreatManBookInfo>();
inline constexpr auto OnReqGreatManBookCheckReward = Owning<ReqGreatManBookCheckReward>();
inline constexpr auto OnReqGreatManBookRecommend =
    Owning(&ReqGreatManBookRecommend::tid, &ReqGreatManBookRecommend::cuid, &ReqGreatManBookRecommend::page_index);
inline constexpr auto OnReqGreatManBookComment = Queued(&ReqGreatManBookComment::comment);

// A function, because it also notes the battle that was asked for. The reply can be left to the
// returned Sent, as the callback may be omitted.
Sent<ResSearchMatch> OnReqSearchMatch(uint32_t battleTid, OnReply<ResSearchMatch> callBack = {});
Sent<ResBattleRanking> OnReqBattleRanking(uint32_t battleTid, OnReply<ResBattleRanking> callBack = {});
Sent<ResAIMatch> DoAIMatch();  // a first battle against oneself

}  // namespace MClient
