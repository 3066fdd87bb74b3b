/*
 * Sends the login server's requests and turns its JSON answers into records. Address and Headers
 * prepare a request, Post sends a JSON body, and Read makes a record of the reply; PostSignIn adds
 * the logging that both sign-ins share. In NetworkLogic a failure comes back as an empty optional,
 * while CertifyLogic also tells whether the request itself succeeded. An error_code inside a
 * readable answer isn't examined here but left to the callers, except that
 * GetRecommandServerInfoCo passes on the result alone.
 */
#include "login/server/LoginServer.h"

#include "core/GameCoreSetting.h"
#include "platform/base/Log.h"
#include "platform/http/JsonServer.h"
#include "protocol/enum.h"
#include "startup/content/GameCoreGroupAuth.h"
#include "startup/core/GameCoreManager.h"
#include "startup/platform/GameCoreNative.h"

using Json = nlohmann::ordered_json;
using platform::HttpReply;
using platform::Log;
using platform::Task;

// ---- the records' form in JSON, a line each

JSON_READS(UnitInfo, account_gsn, server_id, unit_gsn, unit_id, nickname, unit_level, unit_reg_dt, state_type,
           unit_del_dt, last_upd_dt)
JSON_READS(ServerInfo, serverId, maxUserCount, currentUserCount, createCharacterAvailable, disableFromlist, updateDate)
JSON_READS(RecommendedServerInfo, channel_id, recommended)
JSON_READS(NewServerInfo, channel_id, recommended)
JSON_READS(AccountInfoResult, platform_type, platform_id, auid, cert_key, account_char_list, server_list,
           is_new_account, certification_step, join_dt, new_server_list, notice)
JSON_READS(ResAccountInfo, error_code, result)
JSON_READS(RecommendedWaitListInfo, channel_id, count)
JSON_READS(ServerInfoResult, recommended_server_list, new_server_list, server_list, wait_count_list)
JSON_READS(RecommandServerInfo, error_code, result)
JSON_READS(FrontEndServerInfo, serverId, host, port, server_flavor, currentUserCount)
JSON_READS(GameServerInfo, server_id, frontend_server_list, wait_number)
JSON_READS(ResGameServerInfo, error_code, result)
JSON_WRITES(NaverSignRequest, phone, name, birthday, callbackSchemeUrl, deviceCode, mobileOs)
JSON_READS(NaverSignResult, txId, naverAppSchemeUrl)
JSON_READS(NaverSignResponse, error_code, result)
JSON_WRITES(NaverSignResultRequest, device_id, txId)
JSON_READS(NaverSignResultInfo, sign_result)
JSON_READS(NaverSignResultResponse, error_code, result)

namespace {

template <class Record>
std::optional<Record> Read(const std::string& text) {
    return platform::ReadAnswer<Record>("Login", text);
}

// The base is read anew for each request, so a changed ActionUrl counts from the next one on.
// Without the auth group only the path is left.
std::string Address(const char* path) {
    const GameCoreGroupAuth* auth = GameCoreManager::instance()->GetGameCoreGroupAuth();
    return (auth ? auth->ActionUrl() : std::string()) + path;
}

// The key goes along only where it's asked for: with the recommended servers and the two
// certification requests.
std::vector<std::string> Headers(bool withKey) {
    std::vector<std::string> headers{"Content-Type: application/json"};
    if (withKey) headers.push_back("api-key: " + GameCoreSetting::instance()->LoginServerKey);
    return headers;
}

// Bodies and answers hold keys and personal data, so no log shows them.
Task<HttpReply> Post(const char* path, Json body, bool withKey = false) {
    // By default dump throws on text that isn't valid UTF-8; `replace` puts a substitute character
    // there, so an odd name or id can't end the request with an exception. `path` is kept as a
    // bare pointer across the wait, which holds because the callers pass literals.
    co_return co_await platform::AskInTime({.address = Address(path),
                                            .headers = Headers(withKey),
                                            .body = body.dump(-1, ' ', false, Json::error_handler_t::replace),
                                            .method = "POST"});
}

// `text` needs two placeholders, first for the state and then for the error. The reply's body
// stays out, as it may hold personal data.
void WarnOf(const char* text, const HttpReply& reply) { Log::Warning("Login", text, int(reply.state), reply.error); }

// `name` serves only the test mode's log line, which shows the address but not the body.
Task<std::optional<ResAccountInfo>> PostSignIn(const char* name, const char* path, Json body) {
    if (GameCoreManager::isTestMode) Log::Info("Login", ">>>>>>>>>>>> {} uri {}", name, Address(path));
    const HttpReply reply = co_await Post(path, std::move(body));
    if (reply.IsGood()) co_return Read<ResAccountInfo>(reply.body);
    // Only a failed request gets this warning; a good reply goes to Read above, whatever
    // error_code it carries.
    WarnOf("계정 데이터 받아오기 실패. 결과 : {}, 에러 : {}", reply);
    co_return std::nullopt;
}

}  // namespace

namespace NetworkLogic {

Task<std::optional<ResAccountInfo>> RequestAccountInfoCo(PlatformType platformType, MarketType marketType,
                                                         std::string countryCode, std::string accountId,
                                                         std::string email) {
    // A braced list whose entries are all pairs starting with a string becomes a JSON object, so
    // an entry of another shape would turn the whole body into an array.
    co_return co_await PostSignIn("RequestAccountInfoCo", "/login/account",
                                  {{"platform_type", int32_t(platformType)},
                                   {"platform_id", accountId},
                                   {"email", email},
                                   {"market_type", int32_t(marketType)},
                                   {"country_code", countryCode}});
}

Task<std::optional<ResAccountInfo>> GetLoginThirdPartySign(PlatformType platformType, std::string platformId,
                                                           std::string email) {
    // All of this is read while the body is being built, before the request goes out, so a later
    // change of the login data doesn't reach it.
    const auto& player = GameCoreNative::PrevPaxoLoginData;
    const char* device = GameCoreSetting::instance()->MaketType == eMaketType::onestore ? "ONE" : "MO";
    // The id fills both device_id and platform_id, and the email also serves as sessionToken.
    // Without earlier login data the last three keys are still sent, with null as their value.
    co_return co_await PostSignIn("GetLoginThirdPartySign", "/login-third-party-sign",
                                  {{"device_id", platformId},
                                   {"platform_id", platformId},
                                   {"email", email},
                                   {"platform_type", int32_t(platformType)},
                                   {"sessionToken", email},
                                   {"paxo_toekn", player ? Json(player->playerToken) : Json()},
                                   {"paxo_did", player ? Json(player->did) : Json()},
                                   {"deviceCode", player ? Json(device) : Json()}});
}

Task<std::optional<ServerInfoResult>> GetRecommandServerInfoCo() {
    const HttpReply reply = co_await platform::AskInTime({.address = Address("/recommend"), .headers = Headers(true)});
    if (!reply.IsGood()) WarnOf("추천 서버 데이터 받아오기 실패. 결과 : {}, 에러 : {}", reply);
    auto answer = reply.IsGood() ? Read<RecommandServerInfo>(reply.body) : std::nullopt;
    // Empty means one of three things: the request failed, the answer couldn't be read, or it had
    // no result. Only the first is warned of here.
    co_return answer ? std::move(answer->result) : std::nullopt;
}

Task<std::optional<ResGameServerInfo>> RequestPostToLoginServerAsync(uint64_t auid, std::string certKey,
                                                                     int32_t serverId) {
    const HttpReply reply =
        co_await Post("/login/gameserver", {{"auid", auid}, {"cert_key", certKey}, {"server_id", serverId}});
    // The whole answer is returned, not just its result, so the caller can see the error_code too.
    // Nothing is logged here when the request fails.
    co_return reply.IsGood() ? Read<ResGameServerInfo>(reply.body) : std::nullopt;
}

}  // namespace NetworkLogic

namespace CertifyLogic {

Task<Certification<NaverSignResponse>> NaverSign(NaverSignRequest request) {
    const HttpReply reply = co_await Post("/naver-sign", request, true);
    // An unknown user arrives as a failed request with this word in its body. It's turned into an
    // answered one with kUserUnknown, so the caller can tell it from a broken connection. A good
    // reply isn't searched for the word.
    if (!reply.IsGood() && reply.body.find("not_exist_user") != reply.body.npos)
        co_return Certification<NaverSignResponse>{true, NaverSignResponse{.error_code = kUserUnknown}};
    // The body is read even if the request failed, so an error_code in it can still reach the
    // caller beside the false.
    co_return Certification<NaverSignResponse>{reply.IsGood(), Read<NaverSignResponse>(reply.body)};
}

Task<Certification<NaverSignResultResponse>> NaverSignResult(NaverSignResultRequest request) {
    const HttpReply reply = co_await Post("/naver-sign-result", request, true);
    // Here too the success of the request and the record are separate: true with an empty record
    // means that a reply came but couldn't be read.
    co_return Certification<NaverSignResultResponse>{reply.IsGood(), Read<NaverSignResultResponse>(reply.body)};
}

}  // namespace CertifyLogic
