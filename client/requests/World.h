#pragma once
#include "client/requests/Sender.h"
#include "platform/math/Vector.h"
#include "protocol/message_item.h"
#include "protocol/message_world.h"

// Moving and fighting in the world.
namespace MClient {

using namespace projectvosk_messages;

inline constexpr auto OnReqTeleportByInfoTid = Owning(&ReqTeleportByInfoTid::Tid);
inline constexpr auto OnReqResurrect = Queued<ReqResurrect>();
inline constexpr auto OnReqUseSkill = AtOnce(&ReqUseSkill::SkillTid, &ReqUseSkill::TargetOID);
inline constexpr auto OnReqStopSkill = AtOnce(&ReqStopSkill::SkillTid);
inline constexpr auto OnReqTargetShare = AtOnce(&ReqTargetShare::Type, &ReqTargetShare::TargetActorOID);
inline constexpr auto OnReqEmoticon = Queued(&ReqSendemoticon::emoticon_tid);

// These say nothing when the player can't act now, and the server answers them only with an error.

// `direction` as the joystick stands; it is turned with the camera. A stop goes out even while the player is taunted.
void ReqJoyStickMove(bool isMoving, platform::Vector3 direction);
void ReqSetMovePosition(platform::Vector3 position, OnReply<protocol::Message> onError = {});
void ReqSetAttackTarget(uint64_t targetOid);

}  // namespace MClient
