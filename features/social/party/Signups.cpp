#include "features/social/party/Signups.h"

#include "client/model/guild/GuildRaid.h"
#include "client/model/social/Party.h"
#include "client/reddot/ReddotMgr.h"
#include "client/reddot/Seen.h"
#include "gamedata/lookups/Contents.h"
#include "rules/party/MyParty.h"

namespace {

SeenIds seen{"Party_Signup_"};

std::vector<uint64_t> Waiting() {
    std::vector<uint64_t> cuids;
    for (const auto& signup : NetData::GetPartySignupList()) cuids.push_back(signup->cuid);
    return cuids;
}

ReddotMgr::Rule asks{eReddotContentsType::Party, [] {
                         const bool isMine =
                             UIPartyManager::hasNormalParty() && !NetData::HaveGuildRaidPary() &&
                             UIPartyManager::IsLeader() &&
                             GameCoreGroupLowData::GetContentsIsOpenByContentsType(eContentsType::Party);
                         return isMine ? ReddotMgr::Values{seen.Unseen(Waiting()), {}} : ReddotMgr::Values();
                     }};

}  // namespace

void ForgetPartySignup(uint64_t cuid) { seen.Forget(cuid); }
void LookAtPartySignups() {
    seen.Add(Waiting());
    ReddotMgr::SendEvent(eReddotContentsType::Party, {eEventType::PartyInvitedUpdate});
}
