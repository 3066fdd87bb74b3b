#pragma once
#include "client/model/social/Chat.h"

// Which lines of the chat a character wants to see. It holds whether or not the chat was ever opened.
namespace ChatFilters {

bool IsOn(eChatToggle kind);
void Set(eChatToggle kind, bool on);

}  // namespace ChatFilters
