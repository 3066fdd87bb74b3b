/*
 * Takes a player id through sign-in to the server that they will enter. SignIn drives it: it
 * clears what a different player left behind, asks the login server, copies parts of the answer
 * into the shared account state and then has ChooseServer pick. It stops at the first obstacle,
 * and the outcome names that obstacle. ChooseServer and ServerLoad work from their arguments
 * alone, while the recommended list comes from NetClientData and counts only if it's there by
 * then.
 */
#include "login/flow/SignIn.h"

#include <algorithm>

#include "client/model/session/Account.h"
#include "login/flow/Account.h"
#include "platform/storage/StoredSettings.h"
#include "startup/scenes/Ports.h"
#include "ui/popup/UIPopUp.h"

using platform::Task;

namespace NetworkLogic {

namespace {

// A server that isn't in the list counts as open, so a badge can win with an unlisted id; SignIn
// then reports ServerNotListed.
bool IsOpen(const std::vector<ServerInfo>& servers, int32_t id) {
    const auto server = std::ranges::find(servers, id, &ServerInfo::serverId);
    return server == servers.end() || !server->disableFromlist;
}

// Of those with the badge, the first by number; -1 without any. One that is down is no choice.
template <class Badges>
int32_t FirstWithBadge(const Badges& badges, const std::vector<ServerInfo>& servers) {
    int32_t first = -1;
    for (const auto& badge : badges)
        if (badge.recommended == 1 && (first == -1 || badge.channel_id < first) && IsOpen(servers, badge.channel_id))
            first = badge.channel_id;
    return first;
}

}  // namespace

int32_t ChooseServer(const AccountInfoResult& account, const ServerInfoResult* recommended, int32_t lastServer) {
    static const std::vector<ServerInfo> none;
    const std::vector<ServerInfo>& servers = account.server_list ? *account.server_list : none;
    // The last server only has to be in the list; neither its load nor disableFromlist is looked
    // at here.
    if (!account.account_char_list.empty() && lastServer != -1 &&
        std::ranges::find(servers, lastServer, &ServerInfo::serverId) != servers.end())
        return lastServer;
    if (const int32_t id = FirstWithBadge(account.new_server_list, servers); id != -1) return id;
    if (recommended)
        if (const int32_t id = FirstWithBadge(recommended->recommended_server_list, servers); id != -1) return id;

    // Pairs compare by their first part and then by the id, so a tie goes to the lower number.
    const auto busyness = [](const ServerInfo& server) {
        return std::pair(server.maxUserCount ? server.currentUserCount / server.maxUserCount : 0, server.serverId);
    };
    const ServerInfo* calmest = nullptr;
    for (const ServerInfo& server : servers)
        if (!server.disableFromlist && (!calmest || busyness(server) < busyness(*calmest))) calmest = &server;
    return calmest ? calmest->serverId : -1;
}

int ServerLoad(const ServerInfo& server) {
    if (server.maxUserCount <= 0) return 3;
    const double ratio = double(server.currentUserCount) / server.maxUserCount;
    // With room for 100, 70 players give 1, 71 give 2, and 100 or more give 3.
    return ratio <= 0.7 ? 1 : ratio < 1 ? 2 : 3;
}

Task<SignInOutcome> SignIn(std::string accountId) {
    // The stored id has to be compared before it's overwritten below, or a change of player would
    // go unnoticed.
    if (platform::StoredSettings::GetText(kLastGuest) != accountId) {  // nothing is left of whoever played before
        ClearAccountInfo();
        ports::DestroyNetData();
    }
    platform::StoredSettings::SetText(kLastGuest, accountId);
    platform::StoredSettings::Save();
    const ResAccountInfo* answer = co_await LoginAccountAsync("KR", accountId, accountId);
    if (!answer) co_return SignInOutcome{eSignInEnd::Failed};

    const AccountInfoResult& account = *answer->result;
    if (!account.notice.empty()) UIPopUp::SetPopup(account.notice, PopUpBtnStyle::OK);
    NetData::CurCertificationStep = CertificationStep(account.certification_step);
    NetData::AccountCreateDT = account.join_dt.empty() ? "1970-01-01 00:00:01" : account.join_dt;
    if (NetClientData::NeedThirdPartySign()) co_return SignInOutcome{eSignInEnd::NeedsCertification};

    const auto& recommended = NetClientData::ServerInfoResult;
    const int32_t id = ChooseServer(account, recommended ? &*recommended : nullptr, LastLoginServerID());
    if (id == -1) co_return SignInOutcome{eSignInEnd::NoServer};
    const bool isListed =
        std::ranges::find(*account.server_list, id, &ServerInfo::serverId) != account.server_list->end();
    // The id goes along even when it isn't listed, so the caller can still tell which server was
    // meant.
    co_return SignInOutcome{isListed ? eSignInEnd::Ready : eSignInEnd::ServerNotListed, id};
}

}  // namespace NetworkLogic
