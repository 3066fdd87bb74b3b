#pragma once
#include "core/EventListner.h"
#include "protocol/message_social.h"

namespace events {
// The leader of a party, a raid or a team means somebody, or nobody any more. The model knows it already.
inline const Event<projectvosk_messages::NotiTargetShare> TargetShareUpdateEvent{"TargetShareUpdateEvent"};
}
