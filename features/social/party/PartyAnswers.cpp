// What the server says about the player's party.
#include <tuple>

#include "client/Notices.h"
#include "client/model/character/CharInfo.h"
#include "client/model/guild/GuildRaid.h"
#include "client/model/items/Items.h"
#include "client/model/social/Chat.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "client/requests/Ports.h"
#include "client/time/ServerTime.h"
#include "features/social/party/Invitations.h"
#include "features/social/party/Signups.h"
#include "gamedata/lookups/Battle.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/PartyTable.h"
#include "protocol/enum_error.h"
#include "protocol/message_contents.h"
#include "rules/party/MyParty.h"
#include "rules/texts/ColourTexts.h"
#include "ui/doors/Social.h"
#include "ui/message/Messages.h"
#include "ui/panel/PopupQueue.h"
#include "ui/tutorial/TutorialMgr.h"
#include "world/units/Units.h"

using namespace projectvosk_messages;
using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleByTidByNickName;
using GameCoreGroupLowData::GetLocaleFormatByTid;
using projectvosk_enum::ePartyItemDistributionType;
using RecvHandler::On;
using enum ePartyEvent;
using enum eRedDotContentsUpdateType;

namespace {

bool IsInParty() { return UIPartyManager::hasNormalParty(); }

// In the chat, and for a moment on the screen.
void Say(const std::string& text, bool isToast = true) {
    if (isToast) UIMgr::ShowToastMessage(eToastType::Type_Normal, text);
    // The chat gets the line in any case; isToast only decides about the screen.
    UIMgr::AddSystemChatting(text, true);
}
// The tags are taken out of the name before it goes into the text, so markup in a nickname can't
// alter the rest of the line.
std::string With(const char* key, const NetData::PartyCharacterData& member) {
    return GetLocaleFormatByTid(key, StringHelper::WithoutTags(GetLocaleByTidByNickName(member.NickName)));
}

// The data goes first, so that whoever redraws the name plate no longer finds him among the
// members.
void Forget(uint64_t cuid) {
    NetData::RemovePartyCharacterData(cuid);
    Tell(ports::RefreshNamePlate, cuid);
}

// The end of the player's own party, however it came.
void ClearNormalPartyInfoData() {
    // Makes a second end harmless, such as a reply to leaving that comes after the notice of a
    // removal.
    if (!IsInParty()) return;
    // The cuids are copied out because the next step replaces the party and its member list, while
    // the name plates must be refreshed after it, when nobody counts as a member any more.
    std::vector<uint64_t> former;
    for (const auto& member : NetData::GetPartyInfoCharacters()) former.push_back(member->Cuid);
    NetData::AddPartyInfo(protocol::New<NetData::PartyData>());
    for (const uint64_t cuid : former) Tell(ports::RefreshNamePlate, cuid);
    // The next party starts with automatic acceptance on again, whatever was chosen in this one.
    UIPartyManager::partyInviteAutoAccept = true;
    // Ends the clerk's Accept loop and closes the panel in which a leader adds members.
    Tell(ports::SetPartyAutoAccept, false);
    NetData::TriggerGlobalEvent(GlobalEventType::Party);
    Tell(ports::DungeonAgreeInitClose);
}

void TellDistribution(ePartyItemDistributionType type) {
    // Each type other than the sequential one is told as PartyUI_012. The rule's name is then set
    // into the sentence PartyUI_013.
    const char* rule = type == ePartyItemDistributionType::ePIDT_Sequential ? "PartyUI_011" : "PartyUI_012";
    Say(GetLocaleFormatByTid("PartyUI_013", GetLocaleByTid(rule)));
}
// Shared by the reply to the player's own change and the notice of somebody else's; they differ
// only in the event that is passed on.
void Distribute(ePartyItemDistributionType type, ePartyEvent event) {
    if (!IsInParty()) return;
    NetData::SetPartyDataDistributionType(type);
    Tell(events::UpdateParty, event);
    TellDistribution(type);
}

platform::Bind bindings[] = {
    {ports::ClearNormalPartyInfoData, ClearNormalPartyInfoData},
    {ports::TellPartyDistribution, TellDistribution},
    {ports::OpenPartyPanel,
     [](double delay) {
         // The delay is handed over as a parameter, not captured: the lambda object is gone after
         // this statement, while a coroutine keeps copies of its parameters in its own frame
         // across the wait.
         if (delay > 0)
             platform::Routines::Start([](double delay) -> platform::Routine {
                 co_await platform::Seconds(delay);
                 UIMgr::OpenPanel<UIPartyPanel>();
             }(delay));
         else
             UIMgr::OpenPanel<UIPartyPanel>();
     }},
};

// ---- joining

On<ResCreateParty> created{[](ResCreateParty& answer) {
    NetData::OnResCreateParty(answer);
    // Asked after the reply has been stored, because leadership is read from the party data.
    Tell(ports::SetPartyAutoAccept, UIPartyManager::IsLeader());
}};
On<ResInviteParty> invited{[](ResInviteParty& answer) {
    // An answer without party info leaves the party as it is and opens no panel, but the events
    // below are still sent.
    if (answer.InvitePartyInfo) {
        NetData::AddPartyInfo(answer.InvitePartyInfo);
        Tell(ports::OpenPartyPanel, 0);
        for (const auto& member : NetData::GetPartyInfoCharacters()) Tell(ports::RefreshNamePlate, member->Cuid);
    }
    Tell(events::CreateParty);
    NetData::TriggerGlobalEvent(GlobalEventType::Party);
    Tell(events::PartyInviteUpdateByRedDot, Add, 0);
}};
On<NotiInvitePartyMessage> invitation{[](NotiInvitePartyMessage& notice) {
    // Keeps one entry for each party. The new one goes to the back with a fresh time, so the list
    // stays sorted from oldest to newest and the seconds to answer start over.
    UIPartyManager::RemoveNotiInvitePartyMessage(notice.party_oid);  // asked again
    // The list outlives this handler, so it gets its own copy of the notice.
    UIPartyManager::invitePartyMessageList->push_back(
        {ServerTime::Now(), protocol::Shared<NotiInvitePartyMessage>(new NotiInvitePartyMessage(notice))});
    // During the tutorial the invitation is only stored; the clerk queues the panel when
    // TutorialEnded comes.
    if (!TutorialMgr::instance()->IsActive())
        UIMgr::Open_AddPopupPanelReadyByNotSingleContentsOpen<UIPartyInvitePanel>();
}};
On<ResInvitePartyAccept> accepted{[](ResInvitePartyAccept& answer) {
    // Without party info the player has entered nothing, so his other invitations stay open.
    if (!answer.AcceptPartyInfo) return;
    NetData::OnEnterParty(answer.AcceptPartyInfo);
    // The remaining invitations are dropped without a word to their parties. After an admission
    // through a signup, below, those with time left are refused instead.
    UIPartyManager::ResetPartyInvite(false);
}};
On<NotiPartySignupAccept> admitted{[](NotiPartySignupAccept& notice) {
    NetData::OnEnterParty(notice.party_info);
    Tell(ports::SetPartyAutoAccept, UIPartyManager::IsLeader());  // he was, if a cut line led him back into a run
    UIPartyManager::ResetPartyInvite(true);
}};
On<NotiEnterParty> entered{[](NotiEnterParty& notice) {
    // A late notice must not put a member into a party that the player has already left.
    if (!IsInParty()) return;
    // Stored before the hit points, the name plate and the event, so that their receivers can find
    // the new member.
    NetData::AddPartyCharacterData(notice.CharacterInfo);
    Tell(ports::SetUnitHp, notice.CharacterInfo->Cuid, notice.CharacterInfo->HpInfo.Ensure());
    Tell(ports::RefreshNamePlate, notice.CharacterInfo->Cuid);
    Say(With("CommonUI_0978", *notice.CharacterInfo));
    Tell(events::UpdateParty, OnNotiEnterParty);
}};

// ---- leaving

On<ResLeaveParty> left{[](const Reply<ResLeaveParty>& reply) {
    // In none any more: the answer to an earlier request was lost.
    if (!reply && reply.error->Code != projectvosk_enum::eServerErrorCode::Party_PartyNotFound)
        return RecvHandler::ShowErrorMesseage(*reply.error);
    // The text is chosen before the party is cleared, since the member count is lost with it. A
    // player who was alone gets PartyUI_034, otherwise said::PartyLeft. It goes to the chat only.
    if (IsInParty()) {
        Say(std::string(GetLocaleByTid(UIPartyManager::GetMemberCount() == 1 ? "PartyUI_034" : said::PartyLeft)),
            false);
        ClearNormalPartyInfoData();
    }
    // Sent even if no party was left to clear here, so that panels still showing one catch up.
    NetData::TriggerGlobalEvent(GlobalEventType::Party);
    Tell(events::UpdateParty, OnLeaveParty);
    Tell(events::PartyInviteUpdateByRedDot, Delete, 0);
}};
On<NotiLeaveParty> somebodyLeft{[](NotiLeaveParty& notice) {
    if (!IsInParty()) return;
    // His name is needed for the message, so he is looked up and told of before Forget. A cuid
    // that isn't in the list is passed over quietly.
    if (const auto* member = NetData::GetPartyCharacterData(notice.leaveCuid)) {
        Say(With("CommonUI_0979", *member));
        Forget(notice.leaveCuid);
    }
    // The leader changes only if the notice names one; an unset OwnerCuid keeps the present
    // leader.
    if (notice.OwnerCuid.Specified()) NetData::SetPartyDataOwnerCuid(notice.OwnerCuid);
    Tell(events::UpdateParty, OnNotiLeaveParty);
}};
On<ResKickPartyMember> removed{[](ResKickPartyMember& answer) {
    // The reply to the player's own removal of a member. Unlike the notice below it puts no line
    // into the chat.
    if (!IsInParty()) return;
    Forget(answer.leaveCuid);
    Tell(events::UpdateParty, OnPartyMemberKick);
}};
On<NotiKickPartyMember> somebodyRemoved{[](NotiKickPartyMember& notice) {
    // The same notice goes two ways: for the player himself the whole party ends, for another
    // member only that entry.
    if (notice.leaveCuid == NetData::GetCharInfoCuid()) {
        ClearNormalPartyInfoData();
        // Told even if the party had already been cleared, because ClearNormalPartyInfoData simply
        // returns in that case.
        Say(std::string(GetLocaleByTid(said::PartyRemovedYou)));
        Tell(events::UpdateParty, OnNotiPartyMemberKick_Me);
        NetData::TriggerGlobalEvent(GlobalEventType::Party);
    } else if (IsInParty()) {
        if (const auto* member = NetData::GetPartyCharacterData(notice.leaveCuid)) {
            // The name has to be read before Forget takes the record away. False keeps this line
            // off the screen and in the chat only.
            Say(With("PartyUI_016", *member), false);
            Forget(notice.leaveCuid);
        }
        Tell(events::UpdateParty, OnNotiPartyMemberKick);
    }
}};

// ---- who leads, and where to

On<ResChangePartyOwner> delegated{[](ResChangePartyOwner& answer) {
    if (!IsInParty()) return;
    // The new leader is stored before the event, so that panels which ask IsLeader while
    // refreshing get the new answer.
    NetData::SetPartyDataOwnerCuid(answer.OwnerCuid);
    Tell(events::UpdateParty, OnPartyMasterDelegate);
    Tell(events::PartyInviteUpdateByRedDot, Delete, 0);
}};
On<NotiChangePartyOwner> succeeded{[](NotiChangePartyOwner& notice) {
    if (!IsInParty()) return;
    NetData::SetPartyDataOwnerCuid(notice.OwnerCuid);
    // A leader who isn't among the known members is still stored, only not announced.
    if (const auto* member = NetData::GetPartyCharacterData(notice.OwnerCuid)) Say(With("CommonUI_0980", *member));
    Tell(events::UpdateParty, OnNotiPartyMasterDelegate);
    Tell(events::PartyInviteUpdateByRedDot, Add, 0);
}};
On<NotiChangePartyGoal> goal{[](NotiChangePartyGoal& notice) {
    const NetData::PartyData* party = NetData::GetPartyData();
    // Compared before the next call overwrites the old goal. Levels 10 to 20 changed to 10 to 25
    // are announced; a change of use_bot alone isn't part of the comparison and stays quiet.
    // Without party data isNew is false.
    const bool isNew = party && std::tuple(int64_t(party->party_tid), party->min_level, party->max_level) !=
                                    std::tuple(int64_t(notice.party_tid), notice.min_level, notice.max_level);
    NetData::SetPartyDataChangeGoal(uint32_t(notice.party_tid), notice.min_level, notice.max_level, notice.use_bot);
    if (isNew) Say(std::string(GetLocaleByTid("CommonUI_0983")));  // not when neighbours are no longer asked
    Tell(events::UpdateParty, OnNotiChangePartyGoal);
}};
// The clerk reads this value before each admission: outside ePartyState_Base nobody is let in
// automatically.
On<NotiChangePartyState> state{[](NotiChangePartyState& notice) { NetData::partyState = notice.state_id; }};
On<ResChangePartyDistribution> distributed{
    [](ResChangePartyDistribution& answer) { Distribute(answer.DistributionType, OnChangePartyDistribution); }};
On<NotiChangePartyDistribution> redistributed{
    [](NotiChangePartyDistribution& notice) { Distribute(notice.DistributionType, OnNotiChangePartyDistribution); }};

// ---- how the members are

On<NotiPartyMemberHPUpdate> health{[](NotiPartyMemberHPUpdate& notice) { NetData::OnNotiPartyMemberHPUpdate(notice); }};
On<NotiUpsertPartyBuff> buff{[](NotiUpsertPartyBuff& notice) {
    // The event goes out only if the party data took the buff, which spares the panels needless
    // redrawing.
    if (IsInParty() && NetData::AddPartyCharacterBuffData(notice.Cuid, notice.BuffInfo))
        Tell(events::PartyMemberBuffUpdate, notice.Cuid);
}};
On<NotiRemovePartyBuff> buffEnded{[](NotiRemovePartyBuff& notice) {
    // The buff is found by its BuffAbilityOID within the member's data; if nothing was removed,
    // nobody is told.
    if (IsInParty() && NetData::RemovePartyCharacterBuffData(notice.Cuid, notice.BuffAbilityOID))
        Tell(events::PartyMemberBuffUpdate, notice.Cuid);
}};
On<NotiSetPartyCharacterInfo> info{[](NotiSetPartyCharacterInfo& notice) {
    NetData::SetPartyCharacterInfo(notice);
    Tell(events::UpdateParty, OnNotiUpdatePartyPlayerInfo);
}};

// ---- who asks to join

On<NotiAddPartySignupList> asks{[](NotiAddPartySignupList& notice) {
    // The seen marks go before the list grows, so that a badge counted on the change already
    // treats a repeated request as unseen.
    for (const auto& signup : notice.party_signupinfo_list) ForgetPartySignup(signup->cuid);
    NetData::AddPartySignupList(notice.party_signupinfo_list);
}};
On<NotiRemovePartySignupList> answered{[](NotiRemovePartySignupList& notice) {
    // This is the removal that the clerk waits for after it has accepted somebody.
    NetData::RemovePartySignupList({notice.cuid_list.begin(), notice.cuid_list.end()});
}};
On<ResPartySignupAccept> signupAccepted{[](const Reply<ResPartySignupAccept>& reply) {
    // A success needs nothing here: the applicant leaves the list with NotiRemovePartySignupList.
    if (reply) return;
    RecvHandler::ShowErrorMesseage(*reply.error);
    // Makes the open panel rebuild its rows from the list, as it refreshes on this event.
    Tell(events::PartyAddPopupListUpdate);
}};

// A line of the chat with a button that leads to the party.
On<NotiPartyRecruit> recruits{[](NotiPartyRecruit& notice) {
    const PartyTable* row = GameCoreGroupLowData::GetPartyInfoByTid(uint32_t(notice.party_tid));
    // Without the table row there are no names for objective and difficulty, so the whole line is
    // left out.
    if (!row) return;
    auto line = protocol::New<razevazurov_urediv::ChatInfo>();
    line->eChattingType = projectvosk_enum::eChattingType::eChattingType_System;
    // The chat record is put to another use here: serverId holds a marker for this kind of
    // message, and SenderActorOid the oid of the party, not of a player.
    line->serverId = NetData::kPartyRecruitMessage;
    line->SenderActorOid = uint64_t(notice.party_oid);
    line->NickName = GetLocaleByTid("CommonUI_0627");
    // The order of the arguments has to match the placeholders of CommonUI_0982. Tags are taken
    // out of the leader's name, as it is free text from another player.
    line->Msg = GetLocaleFormatByTid("CommonUI_0982", StringHelper::WithoutTags(notice.owner_name), notice.server_id,
                                     GetLocaleByTid(row->PartyObjectivesName), GetLocaleByTid(row->DifficultyLevelName),
                                     notice.min_level, notice.max_level, notice.cur_member_count,
                                     UIPartyManager::GetPartyMaxMemberCntByPartyObjective(row->PartyObjective));
    NetData::AddChatInfo(line, true, true);
}};

// ---- ways to members

On<ResTeleportToPartyMember> teleported{[](ResTeleportToPartyMember& answer) {
    const auto& result = *answer.TeleportResultInfo;
    // A CostItemTid of zero means that there is no item to take off.
    if (result.CostItemTid) NetData::RemoveConsumeItem(result.CostItemTid, result.SetItemCount, true);
}};
On<ResWalkToUser> walk{[](const Reply<ResWalkToUser>& reply) {
    using projectvosk_enum::eServerErrorCode;
    // A success starts walking to the position in the reply. Of the errors only a wrong stage and
    // a wrong channel have texts of their own; the rest go to the general error message.
    if (reply) {
        const auto& to = *reply->target_position;
        ports::StartAutoMove({to.x, to.y, to.z});
    } else if (const eServerErrorCode code = reply.error->Code; code == eServerErrorCode::WalkToUser_NotMatchStageId) {
        UIMgr::Refuse("CommonUI_0981");
    } else if (code == eServerErrorCode::WalkToUser_NotMatchChannelId) {
        UIMgr::Refuse("PartyUI_039");
    } else {
        RecvHandler::ShowErrorMesseage(*reply.error);
    }
}};

// What only the callback or nobody needs.
On<ResPartyList> list;
// No function hangs here, because TellOfSignup and TellOfSignupToAll put this reply into words.
On<ResPartySignup> signedUp;
On<ResPartyRecruit> recruited;
On<ResChangePartyGoal> goalTaken;
On<ResTargetShare> targetShared;

}  // namespace
