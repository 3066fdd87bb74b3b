// What the login server answers: sign-in, the list of game servers, a place at one of them.
#include <algorithm>
#include <nlohmann/json.hpp>

#include "gamedata/lookups/Config.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "platform/time/DateTime.h"
#include "practice/PracticeServer.h"
#include "practice/Token.h"
#include "practice/login/Replies.h"
#include "practice/login/Servers.h"

using Json = nlohmann::json;

namespace {

// SignIn refuses a blank platform id or a type of zero or less with the first, FindPlace a wrong
// account or key with the second.
constexpr int kInvalid = -1, kSignInAgain = -5;
constexpr int64_t kTicketLasts = 5 * 60'000;  // milliseconds

std::string Date(int64_t milliseconds) {
    return platform::ToText(platform::DateTime::FromUnixMilliseconds(milliseconds), "yyyy-MM-dd HH:mm:ss");
}

// Deleted characters stay in the list: state_type is 1 once deleteDT differs from kNoDate, and 0
// otherwise.
Json UnitList(const Account& account) {
    Json list = Json::array();
    for (const auto& character : account.characters) {
        const auto& info = character->Info();
        list.push_back({{"account_gsn", account.auid},
                        {"server_id", character->server},
                        {"unit_gsn", character->Cuid()},
                        {"unit_id", info.CharacterTid},
                        {"nickname", *info.NickName},
                        {"unit_level", info.MaxAchieveLevel},
                        {"unit_reg_dt", Date(character->createDT)},
                        {"state_type", int(character->deleteDT != kNoDate)},
                        {"unit_del_dt", Date(character->deleteDT)},
                        {"last_upd_dt", Date(character->lastConnDT)}});
    }
    return list;
}

// A closed server is listed too, with disableFromlist set. updateDate is the time of this answer,
// not of a change to the server.
Json ServerList(const PracticeServer& server) {
    Json list = Json::array();
    for (const ServerState& state : ServerStates(server))
        list.push_back({{"serverId", state.id},
                        {"maxUserCount", ServerState::kRoom},
                        {"currentUserCount", state.players},
                        {"createCharacterAvailable", state.takesNewCharacters},
                        {"disableFromlist", !state.isOpen},
                        {"updateDate", Date(Accounts::Now())}});
    return list;
}

// The caller picks the flag by a pointer to member, so one loop serves both new and recommended
// servers.
Json Badges(const PracticeServer& server, bool ServerState::*badge) {
    Json list = Json::array();
    for (const ServerState& state : ServerStates(server))
        if (state.*badge) list.push_back({{"channel_id", state.id}, {"recommended", 1}});
    return list;
}

// Both editions name the player and the platform alike.
std::string SignIn(PracticeServer& server, const HttpQuestion& question) {
    // Text that is no JSON, a missing field or one of the wrong type throws in these lines, before
    // an account is looked up or changed.
    const Json body = Json::parse(question.body);
    const std::string platformId = body.at("platform_id");
    const int platformType = body.at("platform_type");
    if (platform::Trimmed(platformId).empty() || platformType <= 0) return Refusal(kInvalid);

    Account& account = server.accounts.SignIn(platformType, platformId);
    // An empty join date marks a new account. This must be read before the date is filled in
    // below, which makes the next sign-in an ordinary one.
    const bool isNew = account.joinDT.empty();
    if (isNew) {
        account.joinDT = Date(Accounts::Now());
        // At least one slot, whatever the configuration says: 0 gives 1 and 4 stays 4. A negative
        // value must not reach the cast, where -1 would turn into 4294967295.
        account.characterSlots =
            uint32_t(std::max(GameCoreGroupLowData::GetConfigValue1_Tid(config::CharacterSlotOpen), 1));
        account.storageSlots = 50;
        if (server.login.asksWhoNewPlayersAre) account.certificationStep = kOwesCertification;
    }
    // Each sign-in replaces the key that FindPlace compares with, and clears the ticket, which has
    // to be got again by asking for a place.
    account.certKey = NewToken();
    account.ticketEnds = 0;
    return Success(
        {{"platform_type", platformType},
         {"platform_id", platformId},
         {"auid", account.auid},
         {"cert_key", account.certKey},
         {"account_char_list", UnitList(account)},
         {"server_list", ServerList(server)},
         {"is_new_account", isNew},
         {"certification_step", account.certificationStep},
         {"join_dt", account.joinDT},
         {"notice", server.accounts.loss + (server.accounts.loss.empty() ? "" : "\n\n") + server.accounts.WhyNotKept()},
         {"new_server_list", Badges(server, &ServerState::isNew)}});
}
HttpAnswer account{"/login/account", SignIn};
HttpAnswer thirdParty{"/login-third-party-sign", SignIn};

std::string Recommend(PracticeServer& server, const HttpQuestion& question) {
    CheckKey(question);
    Json waiting = Json::array();
    for (const ServerState& state : ServerStates(server))
        waiting.push_back({{"channel_id", state.id}, {"count", server.login.queue}});
    return Success({{"recommended_server_list", Badges(server, &ServerState::isRecommended)},
                    {"new_server_list", Badges(server, &ServerState::isNew)},
                    {"server_list", ServerList(server)},
                    {"wait_count_list", std::move(waiting)}});
}
HttpAnswer recommend{"/recommend", Recommend};

std::string FindPlace(PracticeServer& server, const HttpQuestion& question) {
    const Json body = Json::parse(question.body);
    Account* account = server.accounts.Find(body.at("auid"));
    // The null check has to come first. An account without a key is refused even when the request
    // sends an empty one, which would otherwise match.
    if (!account || account->certKey.empty() || body.at("cert_key") != account->certKey) return Refusal(kSignInAgain);
    const int id = body.at("server_id");
    const auto state = FindServer(server, id);
    // Stays empty for an unknown or closed server; the answer is a success all the same.
    Json frontEnds = Json::array();
    if (state && state->isOpen)
        frontEnds.push_back({{"serverId", id},
                             {"host", "127.0.0.1"},
                             {"port", server.game.Port()},
                             {"server_flavor", "vosk_frontend"},
                             {"currentUserCount", state->players}});
    // Each question that gets this far shortens the queue by one and is told the length before
    // that: with 2 waiting, three questions get 2, 1 and 0. Only the answer 0 starts the ticket's
    // five minutes.
    const int ahead = server.login.queue > 0 ? server.login.queue-- : 0;
    if (!ahead) account->ticketEnds = Accounts::Now() + kTicketLasts;
    return Success({{"server_id", id}, {"frontend_server_list", std::move(frontEnds)}, {"wait_number", ahead}});
}
HttpAnswer gameServer{"/login/gameserver", FindPlace};

}  // namespace
