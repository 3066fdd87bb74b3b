#pragma once
#include "login/server/Records.h"
#include "platform/scene/Routine.h"

namespace projectvosk_enum {
enum class PlatformType : int32_t;
enum class MarketType : int32_t;
}  // namespace projectvosk_enum

// Who plays: the account at the login server, and what this machine remembers of the last sign-in.
namespace NetworkLogic {

using projectvosk_enum::MarketType;
using projectvosk_enum::PlatformType;

// Signs the account in and remembers it. None when that failed, or when the answer lists no servers.
platform::Task<const ResAccountInfo*> LoginAccountAsync(std::string countryCode, std::string accountId,
                                                        std::string email);
// Asks how busy the servers are, for NetClientData::ServerInfoResult. None when that failed.
platform::Task<const ServerInfoResult*> GetRecommandServerInfoAsync();

const ResAccountInfo* recentlyAccountInfo();  // the last answer; none before, and after ClearAccountInfo
void ClearAccountInfo();
const std::vector<ServerInfo>& serverInfoList();  // every server that any sign-in listed

// ---- remembered on this machine
constexpr const char* kLastGuest = "LoginGuestAccountAsync_LastLoginID";  // the stored setting with who signed in last
MarketType GetMarketType();                                               // of this build's store
MarketType LastLoginMarketType();
PlatformType LastLoginPlatform();
std::string LastLoginCountyCode();
std::string LastLoginAccountID();
std::string LastLoginEmail();
int32_t LastLoginServerID();          // -1: none yet
void SaveServerID(int32_t serverId);  // only from 1 on
void SaveAccountLoginData(PlatformType platformType, MarketType marketType, std::string_view countryCode,
                          std::string_view platformId, std::string_view email);

}  // namespace NetworkLogic

namespace NetClientData {
inline std::optional<::ServerInfoResult> ServerInfoResult;  // as last asked
}

namespace UILogic {
std::string GetPlatformID();  // who signed in last on the platform that an older version remembered; empty for nobody
}
