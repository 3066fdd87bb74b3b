#pragma once
#include "protocol/message_character.h"
#include "protocol/message_world.h"

// The main player as the world shows it, made from what is known when it enters.
namespace NetData {

using projectvosk_messages::ActorBaseInfo;

void SetActorBaseInfo(const protocol::Shared<ActorBaseInfo>& record);
const protocol::Shared<ActorBaseInfo>& GetActorBaseInfo();  // never null
void CreateLocalPlayerActorBaseInfo(const projectvosk_messages::ResEnterWorld& answer);

}  // namespace NetData
