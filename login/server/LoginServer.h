#pragma once
#include "login/server/Records.h"
#include "platform/scene/Routine.h"

namespace projectvosk_enum {
enum class PlatformType : int32_t;
enum class MarketType : int32_t;
}  // namespace projectvosk_enum

// What the client asks the login server. Every question ends after 15 seconds at the latest, and answers none when
// there is no readable answer. What a code in an answer means is for the one who asked.
namespace NetworkLogic {

using platform::Task;
using projectvosk_enum::MarketType;
using projectvosk_enum::PlatformType;

// Signs the account in, the first way in the Taiwanese edition, the second in the Korean.
Task<std::optional<ResAccountInfo>> RequestAccountInfoCo(PlatformType platformType, MarketType marketType,
                                                         std::string countryCode, std::string accountId,
                                                         std::string email);
Task<std::optional<ResAccountInfo>> GetLoginThirdPartySign(PlatformType platformType, std::string platformId,
                                                           std::string email);
Task<std::optional<ServerInfoResult>> GetRecommandServerInfoCo();
// A place at a game server or in its queue.
Task<std::optional<ResGameServerInfo>> RequestPostToLoginServerAsync(uint64_t auid, std::string certKey,
                                                                     int32_t serverId);

}  // namespace NetworkLogic

namespace CertifyLogic {

// `isAnswered`: the server answered normally, also when it refuses by a code.
template <class Answer>
struct Certification {
    bool isAnswered = false;
    std::optional<Answer> answer;
};
constexpr int32_t kUserUnknown = 4000;  // the error code for a person whom the other service doesn't know

platform::Task<Certification<NaverSignResponse>> NaverSign(NaverSignRequest request);
platform::Task<Certification<NaverSignResultResponse>> NaverSignResult(NaverSignResultRequest request);

}  // namespace CertifyLogic
