/*
 * Decides which requests to join still earn a badge, and words the outcome of the player's own
 * requests. The ids already looked at are kept in one set; the badge rule compares it with the
 * current signup list. LookAtPartySignups adds to the set, ForgetPartySignup takes an id out
 * again.
 */
#include "features/social/party/Signups.h"

#include "client/model/guild/GuildRaid.h"
#include "client/model/social/Party.h"
#include "client/reddot/ReddotMgr.h"
#include "client/reddot/Seen.h"
#include "gamedata/lookups/Contents.h"
#include "protocol/enum_error.h"
#include "rules/party/MyParty.h"
#include "ui/message/Messages.h"

using enum eEventType;

namespace {

SeenIds seen{"Party_Signup_"};

std::vector<uint64_t> Waiting() {
    std::vector<uint64_t> cuids;
    for (const auto& signup : NetData::GetPartySignupList()) cuids.push_back(signup->cuid);
    return cuids;
}

ReddotMgr::Rule asks{eReddotContentsType::Party, {PartyInvitedAdd, PartyInvitedUpdate, PartyInvitedDelete}, [] {
                         // Only somebody who can answer gets badges: the leader of a normal party,
                         // outside a guild raid party, with the party content open. Otherwise the
                         // values are empty.
                         const bool isMine =
                             UIPartyManager::hasNormalParty() && !NetData::HaveGuildRaidPary() &&
                             UIPartyManager::IsLeader() &&
                             GameCoreGroupLowData::GetContentsIsOpenByContentsType(eContentsType::Party);
                         return isMine ? ReddotMgr::Values{seen.Unseen(Waiting()), {}} : ReddotMgr::Values();
                     }};

// Other errors are told by themselves.
void TellOutcome(const Reply<projectvosk_messages::ResPartySignup>& reply, const char* taken, const char* tooLate) {
    if (!reply && reply.error && reply.error->Code == projectvosk_enum::eServerErrorCode::CoolTime)
        UIMgr::Refuse("PartyUI_041");
    // A good reply can still have reached no party: an empty party_oid_list is told as too late.
    if (reply) reply->party_oid_list.empty() ? UIMgr::Refuse(tooLate) : UIMgr::Say(taken);
}

}  // namespace

void ForgetPartySignup(uint64_t cuid) { seen.Forget(cuid); }
void LookAtPartySignups() {
    seen.Add(Waiting());
    // The rule runs on events only, so without this the badges would stay until the next signup
    // event.
    ReddotMgr::SendEvent(eReddotContentsType::Party, {PartyInvitedUpdate});
}

void TellOfSignup(const Reply<projectvosk_messages::ResPartySignup>& reply) {
    TellOutcome(reply, "CommonUI_1228", "CommonUI_1229");
    // A failed request suggests an outdated list of parties, so those who show it are told to
    // update.
    if (!reply) Tell(events::PartyMakeListUpdate);
}
void TellOfSignupToAll(const Reply<projectvosk_messages::ResPartySignup>& reply) {
    TellOutcome(reply, "CommonUI_1231", "CommonUI_1232");
}
