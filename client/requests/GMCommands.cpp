/*
 * Sends an operator command that needs a lookup and a conversion before its message can be filled.
 */
#include "client/requests/GMCommands.h"

#include "client/receive/VectorChange.h"
#include "gamedata/lookups/Npc.h"

namespace MClient {

void OnReqGMCommandSummonMonster(uint32_t monsterTid, float yaw, bool spawnDirection,
                                 OnReply<ResGMCommand_SummonMoster> callBack) {
    // This path returns without invoking callBack, so a caller mustn't count on a reply.
    if (!GameCoreGroupLowData::GetMonsterByTid(monsterTid)) return;
    auto request = protocol::New<ReqGMCommand_SummonMoster>();
    request->monster_tid = monsterTid;
    request->spawn_direction = spawnDirection;
    // Only the y component is set: a yaw of 90 becomes {0, 90, 0} before VectorChange converts it
    // for the message.
    request->directrion = RecvHandler::VectorChange(platform::Vector3{0, yaw, 0});
    OnSendMessage(std::move(request), std::move(callBack), kAtOnce);
}

}  // namespace MClient
