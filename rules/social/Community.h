#pragma once
#include <string>
#include <string_view>

#include "client/model/social/Mail.h"
#include "rules/Refusal.h"

// What may pass between players. Names count in any case.
namespace CommunityHelper {

// May the player stop hearing that one? The name comes back as the server is to be told it.
Refusal CheckUserBlock(std::string_view nickname, std::string* cleaned = nullptr);
bool CheckFriend(std::string_view nickname);
bool CheckFriendReceive(std::string_view nickname);  // asked the player to be friends
bool CheckFriendSend(std::string_view nickname);     // was asked by the player

}  // namespace CommunityHelper

namespace MailHelper {
RecordList<NetData::MailData> GetAccountMailData();  // those still to be taken that haven't expired
}
namespace UILogic {
constexpr uint32_t GetConvertMailType(uint32_t type) { return type >= 2 && type <= 4 ? type : 1; }
}  // namespace UILogic
