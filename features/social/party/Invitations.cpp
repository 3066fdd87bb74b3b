/*
 * Keeps the invitations a player has received, and answers both them and the requests to join his
 * own party without needing a panel. One clerk object does the waiting in two named routines:
 * "Refuse" empties the invitation list from its front, "Accept" looks at the signup list about
 * once a second and lets the newest applicant in. Both are started through the ports bound below,
 * and a login hook stops them. The free functions share the invitation list with the panels and
 * keep the rest times of the party buttons.
 */
#include "features/social/party/Invitations.h"

#include <algorithm>
#include <array>

#include "client/model/Login.h"
#include "client/model/session/NetClientData.h"
#include "client/requests/Party.h"
#include "client/requests/Ports.h"
#include "client/time/ServerTime.h"
#include "core/Immortal.h"
#include "gamedata/lookups/Config.h"
#include "rules/party/MyParty.h"
#include "ui/doors/Social.h"
#include "ui/panel/PopupQueue.h"
#include "ui/tutorial/TutorialMgr.h"

using platform::Routine;
using platform::Seconds;

namespace {

// One start time for each PartyCooltimeType, indexed by the enum's value. A default DateTime means
// that the button has not been pressed yet.
ModelValue<std::array<platform::DateTime, 3>> restsSince;

// Answers by itself, whatever is open and wherever the player is.
class PartyClerk : public Immortal<PartyClerk> {
public:
    // A new call replaces a run that still waits for an answer, so two loops don't work on the
    // same list.
    void RefuseInvitations(bool sendRefuseReq) {
        StopRoutine("Refuse");
        Run(Refuse(sendRefuseReq), "Refuse");
    }
    // Ends the running loop in either case: calling it twice with true leaves one loop, not two.
    void AcceptSignups(bool on) {
        StopRoutine("Accept");
        if (on) Run(Accept(), "Accept");
    }

protected:
    void Listen() override {
        EventListner::RegisterListner(
            events::TutorialEnded, {this, [] {
                                        // Invitations that come during the tutorial are stored
                                        // without opening the panel, so it is queued here once the
                                        // tutorial ends.
                                        if (!UIPartyManager::invitePartyMessageList->empty())
                                            UIMgr::Open_AddPopupPanelReadyByNotSingleContentsOpen<UIPartyInvitePanel>();
                                    }});
    }

private:
    static void CloseWindow() {
        constexpr std::string_view kPanel = "UIPartyInvitePanel";
        // Closing alone isn't enough: a panel still waiting in the queue would open later, over an
        // emptied list.
        UIMgr::DeletePopupPanelReady(UIPathRecord::GetUIPathBase(kPanel));
        UIMgr::CloseRaw(kPanel, 0);
    }
    static Routine Refuse(bool sendRefuseReq) {
        CloseWindow();
        while (const auto* first = UIPartyManager::GetFirstNotiInvitePartyMessage()) {
            // Copied before the wait, because first points into the vector and an invitation that
            // arrives meanwhile can move its elements.
            const int64_t party = first->inviteMsg->party_oid;
            if (sendRefuseReq && UIPartyManager::SecondsLeft(*first) > 0)
                co_await MClient::OnReqInvitePartyAccept(false, party);
            // Removed by party, as another entry may be at the front after the wait. The reply
            // isn't looked at: a failed refusal drops the entry too, and the loop moves on.
            UIPartyManager::RemoveNotiInvitePartyMessage(party);
            co_await platform::NextFrame();
        }
        CloseWindow();  // for one that came meanwhile
    }

    // The newest that may come in now; 0: nobody.
    static uint64_t Next() {
        // Checked anew at each turn, so the toggle, a change of leader, a full party or another
        // party state takes effect without restarting the loop.
        const bool takesSomebody = UIPartyManager::IsLeader() && UIPartyManager::partyInviteAutoAccept &&
                                   NetData::partyState == projectvosk_enum::ePartyState::ePartyState_Base &&
                                   UIPartyManager::GetMemberCount() < UIPartyManager::PartyMemberMaxCount();
        const auto& waiting = NetData::GetPartySignupList();
        if (!takesSomebody || waiting.empty()) return 0;
        return (*std::ranges::max_element(waiting, {}, [](const auto& each) { return int64_t(each->signup_dt); }))
            ->cuid;
    }
    static Routine Accept() {
        constexpr double kPause = 1, kPatience = 5;
        for (;;) {
            // The pause stands first so that each "continue" below passes through it; otherwise
            // the loop would spin without yielding.
            co_await Seconds(kPause);
            if (!ports::IsInGameActive() || !ports::GetMainPlayer().isUsable || NetClientData::isTeleport()) continue;
            // Without a party the loop ends for good and needs another SetPartyAutoAccept. Merely
            // not leading only makes Next return 0.
            if (!UIPartyManager::hasNormalParty()) co_return;
            const uint64_t who = Next();
            if (!who) continue;
            const auto reply = co_await MClient::OnReqPartySignupAccept(who, true);
            const auto isGone = [who] {
                return std::ranges::none_of(NetData::GetPartySignupList(),
                                            [who](const auto& each) { return each->cuid == who; });
            };
            // The notice that takes him off the list may be lost.
            if (!reply || !co_await platform::Until(isGone, kPatience)) NetData::RemovePartySignupList({who});
        }
    }
};

// A new sign-in is in no party, also when an answer over the old line came behind the model's end.
LoginHook stop{LoginHook::Before, [](auto&) {
                   // Stopped first, so that neither routine goes on with the old sign-in's party
                   // while it is cleared.
                   PartyClerk::instance()->StopRoutines();
                   NetData::AddPartyInfo({});
               }};

platform::Bind bindings[] = {
    {ports::ResetPartyInvite, UIPartyManager::ResetPartyInvite},
    {ports::SetPartyAutoAccept,
     [](bool isLeader) {
         // Only leadership starts the loop; whether applicants are taken at all is left to
         // partyInviteAutoAccept in Next.
         PartyClerk::instance()->AcceptSignups(isLeader);
         if (!isLeader) UIMgr::CloseRaw("UIPartyAddPopupPanel", 0);
     }},
};

}  // namespace

namespace UIPartyManager {

// The pointer holds only until the list changes, so don't keep it across a wait.
const InvitePartyMessage* GetFirstNotiInvitePartyMessage() {
    return invitePartyMessageList->empty() ? nullptr : &invitePartyMessageList->front();
}
void RemoveNotiInvitePartyMessage(int64_t partyOid) {
    std::erase_if(*invitePartyMessageList, [=](const auto& each) { return each.inviteMsg->party_oid == partyOid; });
}
float partyInviteCloseDelayTime() {
    return float(GameCoreGroupLowData::ConfigNumber(config::SecondsToAnswerInvitation));
}
// Falls below zero once the time is up. With 30 seconds to answer, an invitation 12 seconds old
// has 18 left, one 35 seconds old has -5.
double SecondsLeft(const InvitePartyMessage& invitation) {
    return double(partyInviteCloseDelayTime()) - (ServerTime::Now() - invitation.inviteDateTime).TotalSeconds();
}
void ResetPartyInvite(bool sendRefuseReq) { PartyClerk::instance()->RefuseInvitations(sendRefuseReq); }

void SetPartyCoolTime(PartyCooltimeType type) { (*restsSince)[size_t(type)] = ServerTime::Now(); }
float GetPartyCoolTime(PartyCooltimeType type) {
    // Must follow the order of PartyCooltimeType; a new type needs an entry here and a place in
    // restsSince.
    constexpr uint32_t kSeconds[] = {config::SecondsBetweenPartyLists, config::SecondsBetweenPartyApplications,
                                     config::SecondsBetweenPartyCalls};
    const platform::DateTime since = (*restsSince)[size_t(type)];
    // Never pressed, so ready. Without this the age would be counted from the default date.
    if (since == platform::DateTime()) return 0;
    return float(GameCoreGroupLowData::ConfigNumber(kSeconds[size_t(type)])) -
           float((ServerTime::Now() - since).TotalSeconds());
}

}  // namespace UIPartyManager
