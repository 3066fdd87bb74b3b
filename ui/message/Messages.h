#pragma once
#include <cstdint>
#include <string_view>

#include "platform/base/Port.h"

// What the game tells the player in passing. Each goes into a queue that shows one of a kind at a time; UIUpdate.h has
// the rest of it.
//     UIMgr::Refuse("CommonUI_1370");

enum class eToastType : int32_t { Type_Normal, Type_Error, Type_TMError };  // the last in test mode only
enum class eMsgPriority : int32_t { Immediately, FirstIndex, LastIndex };

namespace UIMgr {

void ShowToastMessage(eToastType type, std::string_view text, eMsgPriority priority = eMsgPriority::LastIndex,
                      float lifeTime = 1);
// By their text key: why something can't be done, and whatever else there is to say.
void Refuse(std::string_view textKey);
void Say(std::string_view textKey);
void ClearToastMessage();
// A banner; with a sub text it has two lines, of which the second scrolls when it is long.
void ShowSystemMessage(std::string_view title, std::string_view sub = {},
                       eMsgPriority priority = eMsgPriority::LastIndex, float lifeTime = 2);
void ShowBroadCastMessage(std::string_view text, eMsgPriority priority = eMsgPriority::LastIndex, float lifeTime = 2);
// A line of the system in the chat.
void AddSystemChatting(std::string_view text, bool filter = false);

}  // namespace UIMgr
