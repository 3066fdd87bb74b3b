/*
 * Sends the battle requests that do more than fill in fields: two of them hand over a step that
 * notes which battle was asked for, since the number is at hand here.
 */
#include "client/requests/Battles.h"

#include "client/model/pvp/Battles.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Battle.h"
#include "gamedata/rows/Battle_InfoTable.h"

namespace MClient {

Sent<ResSearchMatch> OnReqSearchMatch(uint32_t battleTid, OnReply<ResSearchMatch> callBack) {
    auto request = protocol::New<ReqSearchMatch>();
    request->battle_tid = battleTid;
    // Captured by value, because the step may run after this function has returned.
    return OnSendMessage(std::move(request), std::move(callBack), {},
                         [battleTid] { NetData::answeredBattleTid = battleTid; });
}

Sent<ResBattleRanking> OnReqBattleRanking(uint32_t battleTid, OnReply<ResBattleRanking> callBack) {
    auto request = protocol::New<ReqBattleRanking>();
    request->battle_tid = battleTid;
    return OnSendMessage(std::move(request), std::move(callBack), {}, [battleTid] {
        NetData::answeredBattleTid = battleTid;
        // For a battle that isn't in the table, the ranking's mode stays as it was.
        if (const Battle_InfoTable* battle = GameCoreGroupLowData::GetBattleInfoByTid(battleTid))
            NetData::m_CurrentPvpRankingModeType = projectvosk_enum::eContentsType(battle->ContentsType);
    });
}

Sent<ResAIMatch> DoAIMatch() {
    constexpr uint32_t kFirstBattle = 101;
    return OnReqAiMatch(kFirstBattle, ports::GetMainPlayer().cuid);
}

}  // namespace MClient
