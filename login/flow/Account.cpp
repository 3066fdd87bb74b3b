/*
 * Signs the account in at the login server and remembers the outcome. LoginAccountAsync fetches
 * the answer, keeps it in `account`, merges its servers into `servers` and stores who signed in as
 * player prefs, from which the LastLogin functions read. ListCharacters joins that answer with
 * what the game server has told the model since. The bindings near the end offer the same state to
 * callers of the ports, so they need a sign-in first to give more than empty values.
 */
#include "login/flow/Account.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Characters.h"
#include "client/model/session/NetClientData.h"
#include "client/requests/Ports.h"
#include "client/time/ServerTime.h"
#include "core/PlayerPrefsData.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "login/server/LoginServer.h"
#include "platform/text/Text.h"
#include "protocol/Class.h"
#include "protocol/enum.h"
#include "startup/core/GameCoreManager.h"
#include "startup/platform/Ports.h"
#include "startup/reconnect/Ports.h"
#include "startup/scenes/Ports.h"

using platform::Bound;
using platform::DateTime;
using platform::Routine;
using platform::Routines;
using platform::StoredSettings;
using platform::Task;

namespace NetworkLogic {

namespace {

// The pointers that LoginAccountAsync and recentlyAccountInfo give out lead in here. The next
// sign-in overwrites what they show and ClearAccountInfo ends it, so whoever waits in between
// should keep a copy.
std::optional<ResAccountInfo> account;
// Outlives ClearAccountInfo, and a later sign-in only adds or refreshes entries.
std::vector<ServerInfo> servers;
std::optional<int32_t> lastServer;  // once it was read

template <class T>
T Load(std::string_view keyword, T otherwise = {}) {
    // For a number this starts without a value, so it may be read only when the lookup answers
    // true.
    T value;
    return PlayerPrefsData::GetPrefabUtilityData(PlayerPrefsData::MakePrefebsKeyword(keyword), value) ? value
                                                                                                      : otherwise;
}
template <class T>
void Store(std::string_view keyword, const T& value) {
    PlayerPrefsData::SetPrefabUtilityData(PlayerPrefsData::MakePrefebsKeyword(keyword), value);
}
// One key for each platform, so a sign-in on one leaves the id stored for another. The name is
// part of the key: ids stored under a renamed platform would no longer be found.
std::string PlatformIdKeyword(PlatformType platformType) {
    return std::string(protocol::NameOf(platformType)) + "platformID";
}

// The country setting decides first, then sign mode. With neither, nothing is asked, and
// LoginAccountAsync treats that like a failed request.
Task<std::optional<ResAccountInfo>> GetAccountInfoAsync(PlatformType platformType, MarketType marketType,
                                                        std::string countryCode, std::string accountId,
                                                        std::string email) {
    if (GameCoreSetting::instance()->CountryType == eCountryType::Tw)
        co_return co_await RequestAccountInfoCo(platformType, marketType, countryCode, accountId, email);
    if (GameCoreManager::isSignMode) co_return co_await GetLoginThirdPartySign(platformType, accountId, email);
    co_return std::nullopt;
}

// By the game server, which may have let it go meanwhile. Whoever plays has a list of all that he has there.
bool IsListedSince(const UnitInfo& unit) {
    // While a character plays on the unit's server, the game server's list counts as complete, so
    // a unit absent from it is left out. For other servers the sign-in's entry stays, unless the
    // model has the same character.
    const bool isThere = NetData::GetCharInfoCuid() && unit.server_id == int32_t(NetClientData::selectServerID);
    return isThere || NetData::GetCharSelectionInfo(unit.unit_gsn);
}

// As the sign-in listed them, and as the game server did since.
std::optional<std::vector<KnownCharacter>> ListCharacters() {
    // Without a sign-in the result is no list at all, which differs from an empty list for an
    // account without characters.
    if (!account || !account->result) return {};
    platform::OrderedMap<uint64_t, KnownCharacter> characters;
    for (const UnitInfo& unit : account->result->account_char_list)
        if (!IsListedSince(unit))
            characters.Set(unit.unit_gsn, {unit.nickname, unit.unit_level, unit.unit_id,
                                           DateTime::Parse(unit.unit_del_dt).value_or(DateTime())});
    // Keyed by character id, like the units above, so one known from both sources appears once.
    // The level isn't sent here and has to come from the total experience.
    for (const CharSelectionInfo* each : NetData::GetCharacterInfos()) {
        const auto& info = *each->info;
        characters.Set(info.Cuid, {*info.NickName, GameCoreGroupLowData::GetLevelByTotalExp(info.Exp),
                                   info.CharacterTid, ServerTime::ToDatatime(info.DeleteDT)});
    }
    // Last, because name and level of the one who plays come from the live model, which is ahead
    // of the list.
    if (const uint64_t playing = NetData::GetCharInfoCuid())
        characters.Set(playing, {std::string(NetData::GetPlayerNickname()), NetData::GetCharInfoCurrentLevel(),
                                 NetData::GetCharInfoCharacterTid()});
    std::vector<KnownCharacter> list;
    for (auto& [cuid, character] : characters) list.push_back(std::move(character));
    return list;
}

}  // namespace

// Asks as a guest. The strings are taken by value because the coroutine still needs them after the
// caller has gone on.
Task<const ResAccountInfo*> LoginAccountAsync(std::string countryCode, std::string accountId, std::string email) {
    auto answer =
        co_await GetAccountInfoAsync(PlatformType::PlatformType_Guest, GetMarketType(), countryCode, accountId, email);
    if (!answer) co_return nullptr;
    // Kept before the check below: after an answer without servers the caller gets null, yet
    // recentlyAccountInfo shows that answer.
    account = std::move(answer);
    if (!account->result || !account->result->server_list) co_return nullptr;
    for (const ServerInfo& server : *account->result->server_list) {
        // Known servers are replaced in place and new ones appended: 1 and 2 merged with an answer
        // of 2 and 3 gives 1, the new 2, and 3.
        const auto known = std::ranges::find(servers, server.serverId, &ServerInfo::serverId);
        known == servers.end() ? servers.push_back(server) : void(*known = server);
    }
    // Platform and id are those of the answer, not those that were asked with.
    SaveAccountLoginData(PlatformType(account->result->platform_type), GetMarketType(), countryCode,
                         account->result->platform_id, email);
    co_return &*account;
}

Task<const ServerInfoResult*> GetRecommandServerInfoAsync() {
    auto answer = co_await GetRecommandServerInfoCo();
    // A failure leaves the earlier result in place for others to read.
    if (!answer) co_return nullptr;
    NetClientData::ServerInfoResult = std::move(answer);
    co_return &*NetClientData::ServerInfoResult;
}

const ResAccountInfo* recentlyAccountInfo() { return account ? &*account : nullptr; }
void ClearAccountInfo() { account.reset(); }
const std::vector<ServerInfo>& serverInfoList() { return servers; }

MarketType GetMarketType() {
    switch (GameCoreSetting::instance()->MaketType) {
        case eMaketType::playstore:
        case eMaketType::windows:
            return MarketType::MarketType_Android;
        case eMaketType::onestore:
            return MarketType::MarketType_OneStore;
        case eMaketType::appstore:
            return MarketType::MarketType_AppStore;
    }
    return MarketType::MarketType_None;
}

MarketType LastLoginMarketType() { return MarketType(Load<int32_t>("LastLoginMarketType")); }
PlatformType LastLoginPlatform() { return PlatformType(Load<int32_t>("LastLoginPlatformType")); }
std::string LastLoginCountyCode() { return Load<std::string>("LastLoginCountryCode"); }
// The platform has to be read first, since the key of the id is built from it.
std::string LastLoginAccountID() {
    const PlatformType platformType = LastLoginPlatform();
    return platformType == PlatformType() ? std::string() : Load<std::string>(PlatformIdKeyword(platformType));
}
std::string LastLoginEmail() { return Load<std::string>("LastLoginEmail"); }

int32_t LastLoginServerID() {
    // Read from the prefs once; a -1 for "none" is kept too. SaveServerID sets both places, so
    // they agree.
    if (!lastServer) lastServer = Load<int32_t>("LastLoginServerID", -1);
    return *lastServer;
}
void SaveServerID(int32_t serverId) {
    // Neither -1 nor 0 may overwrite the last real choice.
    if (serverId < 1) return;
    Store("LastLoginServerID", serverId);
    lastServer = serverId;
    StoredSettings::Save();
}

void SaveAccountLoginData(PlatformType platformType, MarketType marketType, std::string_view countryCode,
                          std::string_view platformId, std::string_view email) {
    // All or nothing, so the stored values belong to one sign-in. Only the email may be empty.
    // Trimming serves the check alone; the id is stored as it came.
    if (platformType == PlatformType() || marketType == MarketType() || countryCode.empty() ||
        platform::Trimmed(platformId).empty())
        return;
    Store("LastLoginPlatformType", int32_t(platformType));
    Store(PlatformIdKeyword(platformType), std::string(platformId));
    Store("LastLoginMarketType", int32_t(marketType));
    Store("LastLoginCountryCode", std::string(countryCode));
    Store("LastLoginEmail", std::string(email));
    StoredSettings::Save();
}

// ---- for those below

static platform::Bind serverId{ports::LastLoginServerID, LastLoginServerID};
static platform::Bind accountId{ports::RecentAccountId,
                                [] { return account && account->result ? account->result->auid : uint64_t(0); }};
static platform::Bind characters{ports::CharactersOfPlayer, ListCharacters};
static platform::Bind loginAgain{ports::LoginAccount, [](Bound<void(bool)> answered) {
                                     // The callback goes in as a parameter, which the coroutine's
                                     // frame keeps. A capture would sit in the lambda object,
                                     // which is gone before the answer comes.
                                     Routines::Start([](Bound<void(bool)> answered) -> Routine {
                                         const std::string guest = StoredSettings::GetText(kLastGuest);
                                         // Mind the negation: the callback hears true when the
                                         // sign-in failed.
                                         answered(!co_await LoginAccountAsync("KR", guest, guest));
                                     }(std::move(answered)));
                                 }};
static platform::Bind serverInfo{ports::GetServerInfo, [](Bound<void(bool)> answered) {
                                     Routines::Start([](Bound<void(bool)> answered) -> Routine {
                                         answered(!co_await GetRecommandServerInfoAsync());
                                     }(std::move(answered)));
                                 }};

}  // namespace NetworkLogic

std::string UILogic::GetPlatformID() {
    constexpr const char* kKeys[] = {"",
                                     "LoginID_Kakao",
                                     "",
                                     "",
                                     "LoginID_Facebook",
                                     "LoginID_Guest",
                                     "LoginID_GameCenter",
                                     "LoginID_GooglePlay",
                                     "LoginID_Twitter"};
    // The stored number is an index into the keys: 5 reads "LoginID_Guest". The default of -1
    // becomes a huge size_t, so it fails the range check just as 9 does.
    const auto platform = size_t(StoredSettings::GetInt("CurrentPlatformTypeInfo", -1));
    return platform < std::size(kKeys) ? StoredSettings::GetText(kKeys[platform]) : std::string();
}
