#pragma once
#include <string>

#include "gamedata/Types.h"

namespace UILogic {

// "[ff0000]Hot[-] deal" becomes "<color=#ff0000>Hot</color> deal".
std::string ChangeColorCodeString(std::string_view str);

// What opens a content, for its lock; empty when it has no condition.
std::string GetContentsLimitLocale(eContentsType type);
// The same as an answer to a tap on it.
std::string GetContentsErrorToastLocale(eContentsType type);

}  // namespace UILogic
