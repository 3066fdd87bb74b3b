/*
 * Sends the player's movement and attack target, after checking through the ports that the player
 * may act now. A call that fails a check ends without sending anything.
 */
#include "client/requests/World.h"

#include "client/model/contents/Quests.h"
#include "client/receive/VectorChange.h"
#include "client/requests/Ports.h"

namespace MClient {

void ReqJoyStickMove(bool isMoving, platform::Vector3 direction) {
    const ports::MainPlayer player = ports::GetMainPlayer();
    if (!player.isUsable) return;
    // A stop skips these checks, so a player who is taunted mid-move can still halt.
    if (isMoving && (ports::IsMainPlayerTaunted() || !ports::IsInGameActive())) return;
    auto request = protocol::New<ReqSetMoveDirection>();
    request->CurrentPosition = RecvHandler::VectorChange(player.position);
    // Turns the stick's direction by the camera's yaw: at 90 degrees, (0, 0, 1) becomes (1, 0, 0).
    request->DirectionVector =
        RecvHandler::VectorChange(platform::Quaternion::Euler({0, ports::CameraYaw(), 0}) * direction);
    OnSendMessage(std::move(request), {}, kAtOnce);
}

void ReqSetMovePosition(platform::Vector3 position, OnReply<protocol::Message> onError) {
    if (ports::IsMainPlayerTaunted() || !ports::IsInGameActive() || ports::IsJoystickMove()) return;
    // Cleared only after the checks, so a refused walk leaves the quest's automatic movement on.
    NetData::QuestAutoType = eQuestAutoType::None;
    auto request = protocol::New<projectvosk_messages::ReqSetMovePosition>();
    request->Position = RecvHandler::VectorChange(position);
    OnSendMessage(std::move(request), std::move(onError), kAtOnce);
}

void ReqSetAttackTarget(uint64_t targetOid) {
    if (ports::IsMainPlayerTaunted()) return;
    auto request = protocol::New<projectvosk_messages::ReqSetAttackTarget>();
    request->TargetActorOID = targetOid;
    OnSendMessage(std::move(request), {}, kAtOnce);
}

}  // namespace MClient
