#pragma once
#include <vector>

#include "client/model/Model.h"
#include "client/model/Records.h"
#include "protocol/record_guild.h"

namespace projectvosk_messages {
struct ResCharacterLogin;
}

// The chat's last messages, the messages that the player has ready, and those whom the player doesn't want to hear.
namespace NetData {

struct ChatData {
    protocol::Shared<razevazurov_urediv::ChatInfo> info;
    bool filterCheck = false;  // of the system: the player may do without it

    razevazurov_urediv::ChatInfo* operator->() const { return info.Get(); }
};
using ChatMacroData = razevazurov_urediv::ChatMacroInfo;
using ChatBlockUserData = razevazurov_urediv::ChatBlockUserInfo;

// A system message's server id tells what it is about; the last two show only in test mode.
constexpr uint32_t kPartyRecruitMessage = 2000, kLogMessage = 1000, kErrorLogMessage = 1001;

// Normal and whispered words of somebody who is blocked are dropped.
void AddChatInfo(const protocol::Shared<razevazurov_urediv::ChatInfo>& info, bool isRefresh, bool filterCheck);
std::vector<ChatData> GetChatInfos(bool isCheck);  // all, or those that the chat panel's toggles let through
std::vector<ChatData> GetHUDChatInfos();           // the last four that do

void SetChatData(const projectvosk_messages::ResCharacterLogin& answer);
void AddChatMacroInfo(const protocol::Shared<ChatMacroData>& record);
RecordList<ChatMacroData> GetDicChatMacroInfo();

void ChatBlockUserInfo(const protocol::Shared<ChatBlockUserData>& record);
void RemoveChatBlockUserInfo(const ChatBlockUserData& record);
RecordList<ChatBlockUserData> GetDicChatBlockUserInfo();
bool CheckBlockUserNickName(std::string_view upperCaseName);

int ChatListMaxCnt();
int MacroListMaxCnt();

}  // namespace NetData

// What the player may hide. The first seven are the kinds of chat.
enum class eChatToggle : int32_t { Normal = 1, System = 8, Union = 9, PartyRecruit, ErrorLog, Log };

namespace events {
inline const Event<> ChatInfoUpdate{"ChatInfoUpdate"};  // the panel and the HUD draw their lines anew
inline const Event<> ChatMacroUpdate{"ChatMacroUpdate"};
inline const Event<> ChatBlockUpdate{"ChatBlockUpdate"};
inline const Event<uint64_t, int32_t> NotiEmoticon{"NotiEmoticon"};  // whose, and the row of Emoticon
}
namespace ports {
inline platform::Port<bool(eChatToggle)> IsChatToggleOn{"IsChatToggleOn"};
}
