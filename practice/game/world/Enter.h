#pragma once
#include "practice/game/Player.h"
#include "protocol/message_character.h"

// Where the character is now. Sent without a request, it takes the client there.
projectvosk_messages::ResEnterWorld EnterWorldAnswer(const Player& player);
