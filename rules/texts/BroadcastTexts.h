#pragma once
#include <optional>
#include <string>
#include <vector>

#include "protocol/Message.h"

namespace projectvosk_messages {
struct NotiBroadCast;
struct StageClearCharacterInfo;
}  // namespace projectvosk_messages

// What the server tells everybody of others: a rare find, a boss that came, a first victory.
struct Broadcast {
    std::string text;
    float seconds = 2;
    uint32_t firstClearOf = 0;  // a dungeon's step
    std::vector<protocol::Shared<projectvosk_messages::StageClearCharacterInfo>> clearedBy;
    bool changesFirstClears = false;  // what the client knows of them is outdated
};

// None for what isn't to be told here, such as a find that can't be made on this server.
std::optional<Broadcast> BroadcastText(const projectvosk_messages::NotiBroadCast& notice);

bool CheckDropItemServer(uint32_t monsterTid, uint32_t itemTid);  // it can drop there, on this server
