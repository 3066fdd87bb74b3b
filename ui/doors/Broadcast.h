#pragma once
#include <string>
#include <vector>

#include "protocol/Message.h"
#include "ui/panel/Doors.h"

namespace projectvosk_messages {
struct StageClearCharacterInfo;
}

// The banner for the first victory on a server: its text, and those who won.
class UIHUDDevildomBoss;
template <>
struct OpenArgs<UIHUDDevildomBoss>
    : Takes<std::string, std::vector<protocol::Shared<projectvosk_messages::StageClearCharacterInfo>>> {};
