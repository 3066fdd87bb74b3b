#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// What the login server's answers hold, member for member as in their JSON. Absent members keep these values.

struct UnitInfo {
    uint32_t account_gsn = 0;
    int32_t server_id = 0;
    uint64_t unit_gsn = 0;
    uint32_t unit_id = 0;
    std::string nickname;
    uint32_t unit_level = 0;
    std::string unit_reg_dt;
    int32_t state_type = 0;
    std::string unit_del_dt;
    std::string last_upd_dt;
};

struct ServerInfo {
    int32_t serverId = 0;
    int32_t maxUserCount = 0;
    int32_t currentUserCount = 0;
    bool createCharacterAvailable = false;
    bool disableFromlist = false;
    std::string updateDate;
};

struct RecommendedServerInfo {
    int32_t channel_id = 0;   // the server
    int32_t recommended = 0;  // 1: it has the badge
};
struct NewServerInfo : RecommendedServerInfo {};

struct AccountInfoResult {
    int32_t platform_type = 0;
    std::string platform_id;
    uint64_t auid = 0;
    std::string cert_key;
    std::vector<UnitInfo> account_char_list;  // on every server
    std::optional<std::vector<ServerInfo>> server_list;
    bool is_new_account = false;
    int32_t certification_step = 0;
    std::string join_dt;
    std::vector<NewServerInfo> new_server_list;
    std::string notice;  // what the player has to know before he plays
};
struct ResAccountInfo {
    int32_t error_code = 0;
    std::optional<AccountInfoResult> result;
};

struct RecommendedWaitListInfo {
    int32_t channel_id = 0;
    int32_t count = 0;  // players in its queue
};
struct ServerInfoResult {
    std::vector<RecommendedServerInfo> recommended_server_list;
    std::vector<NewServerInfo> new_server_list;
    std::vector<ServerInfo> server_list;
    std::vector<RecommendedWaitListInfo> wait_count_list;
};
struct RecommandServerInfo {
    int32_t error_code = 0;
    std::optional<ServerInfoResult> result;
};

// One of a game server's doors.
struct FrontEndServerInfo {
    int32_t serverId = 0;
    std::string host;
    uint16_t port = 0;
    std::string server_flavor;
    int32_t currentUserCount = 0;
};
struct GameServerInfo {
    int32_t server_id = 0;
    std::vector<FrontEndServerInfo> frontend_server_list;
    int32_t wait_number = 0;  // players before us
};
struct ResGameServerInfo {
    int32_t error_code = 0;
    std::optional<GameServerInfo> result;
};

// ---- the proof of identity
struct NaverSignRequest {
    std::string phone, name, birthday, callbackSchemeUrl, deviceCode, mobileOs;
};
struct NaverSignResult {
    std::string txId;               // of the transaction
    std::string naverAppSchemeUrl;  // opens the other service's application
};
struct NaverSignResponse {
    int32_t error_code = 0;
    std::optional<NaverSignResult> result;
};
struct NaverSignResultRequest {
    std::string device_id, txId;
};
struct NaverSignResultInfo {
    bool sign_result = false;
};
struct NaverSignResultResponse {
    int32_t error_code = 0;
    std::optional<NaverSignResultInfo> result;
};
