#pragma once
#include <vector>

#include "client/model/Model.h"
#include "platform/time/DateTime.h"
#include "protocol/message_social.h"

// What comes to a player from other parties, and to a party's leader from other players.
namespace UIPartyManager {

struct InvitePartyMessage {
    platform::DateTime inviteDateTime;
    protocol::Shared<projectvosk_messages::NotiInvitePartyMessage> inviteMsg;
};
inline ModelValue<std::vector<InvitePartyMessage>> invitePartyMessageList;  // the oldest first
const InvitePartyMessage* GetFirstNotiInvitePartyMessage();
void RemoveNotiInvitePartyMessage(int64_t partyOid);
float partyInviteCloseDelayTime();  // seconds in which to answer one
double SecondsLeft(const InvitePartyMessage& invitation);

// Drops all of them, one after the other; those that can still be answered are refused if need be.
void ResetPartyInvite(bool sendRefuseReq);

// While the player leads a party, whoever asks to join comes in by himself.
inline ModelValue<bool> partyInviteAutoAccept{true};

// Buttons that rest after a press.
enum class PartyCooltimeType : uint8_t { PartyListRefresh, TotalSignUp, PartyMemberRecruit };
void SetPartyCoolTime(PartyCooltimeType type);
float GetPartyCoolTime(PartyCooltimeType type);  // seconds left; 0 or less: ready

}  // namespace UIPartyManager
