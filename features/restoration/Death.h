#pragma once
#include "protocol/message_character.h"
#include "ui/doors/Restoration.h"

// Takes from the character what a death cost, and tells what that was.
DeathPanelData TakeLosses(const projectvosk_messages::NotiDeathPenalty& notice);
