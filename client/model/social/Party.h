#pragma once
#include "client/model/Model.h"
#include "client/model/Records.h"
#include "platform/math/Vector.h"
#include "protocol/record_character.h"

namespace projectvosk_messages {
struct NotiPartyMemberHPUpdate;
struct NotiSetPartyCharacterInfo;
struct ResCreateParty;
}  // namespace projectvosk_messages

enum class ePartyEvent : int32_t {
    OnInvitationPartyAccpet,
    OnNotiEnterParty,
    OnLeaveParty,
    OnNotiLeaveParty,
    OnNotiDestroyParty,
    OnNotiUpdatePartyPlayerInfo,
    OnPartyMemberKick,
    OnNotiPartyMemberKick_Me,
    OnNotiPartyMemberKick,
    OnPartyMasterDelegate,
    OnNotiPartyMasterDelegate,
    OnChangePartyDistribution,
    OnNotiChangePartyDistribution,
    OnNotiChangePartyGoal,
};

// The party that the character belongs to. A guild's raid is a party of another kind (model/guild/GuildRaid.h): who
// enters the one leaves the other.
namespace NetData {

using projectvosk_enum::ePartyItemDistributionType;
using PartyData = razevazurov_urediv::PartyInfo;
using PartyCharacterData = razevazurov_urediv::PartyCharacterInfo;
using PartyBuffData = razevazurov_urediv::PartyBuffInfo;
using PartySignupData = razevazurov_urediv::PartySignupInfo;
using HpData = razevazurov_urediv::HpInfo;
using PartyMembers = RecordList<PartyCharacterData>;

// Null before the first party; without an owner when there is no party any more.
PartyData* GetPartyData();
void AddPartyInfo(const protocol::Shared<PartyData>& record);
inline ModelValue<projectvosk_enum::ePartyState> partyState;

uint64_t GetPartyInfoOwnerCuid();
uint64_t GetPartyInfoTargetShareSuid();
ePartyItemDistributionType GetPartyInfoDistributionType();
bool GetPartyInfoBotInvite();
void SetPartyDataOwnerCuid(uint64_t OwnerCuid);
void SetPartyDataTargetShareSuid(uint64_t TargetShareSuid);
void SetPartyDataDistributionType(ePartyItemDistributionType type);
void SetPartyDataChangeGoal(uint32_t partyTid, int32_t minLevel, int32_t maxLevel, bool useBot);

const PartyMembers& GetPartyInfoCharacters();
inline int GetPartyInfoChracterInfosCnt() { return int(GetPartyInfoCharacters().size()); }
PartyCharacterData* GetPartyCharacterData(uint64_t cuid);
inline bool ContainsPartyInfo(uint64_t cuid) { return cuid && GetPartyCharacterData(cuid); }
void AddPartyCharacterData(const protocol::Shared<PartyCharacterData>& record);
void RemovePartyCharacterData(uint64_t Cuid);
void AllRemovePartyCharacter();
void SetPartyChracterInfoHp(uint64_t cuid, const HpData& hp);
// Both answer whether there was something to change.
bool AddPartyCharacterBuffData(uint64_t Cuid, const protocol::Shared<PartyBuffData>& record);
bool RemovePartyCharacterBuffData(uint64_t Cuid, uint64_t BuffAbilityOID);

// Where a member of the party or raid was last seen.
struct PartyMemberPlace {
    uint32_t stageTid = 0;
    platform::Vector3 position;
};
PartyMemberPlace GetPartyMemberPlace(uint64_t cuid);
void SetPartyChracterStageInfo(uint64_t cuid, uint32_t stageTid, platform::Vector3 position);

// Players who ask to join, told apart by character and server.
const RecordList<PartySignupData>& GetPartySignupList();
void AddPartySignupList(const RecordList<PartySignupData>& records);
void RemovePartySignupList(const std::vector<uint64_t>& cuids);

// ---- what the server says about parties of both kinds
void OnResCreateParty(const projectvosk_messages::ResCreateParty& answer);
void OnEnterParty(const protocol::Shared<PartyData>& party);
void SetPartyCharacterInfo(const projectvosk_messages::NotiSetPartyCharacterInfo& notice);
void OnNotiPartyMemberHPUpdate(const projectvosk_messages::NotiPartyMemberHPUpdate& notice);

}  // namespace NetData

namespace events {
inline const Event<ePartyEvent> UpdateParty{"UpdateParty"};
inline const Event<uint64_t> PartyMemberHpUpdate{"PartyMemberHpUpdate"};  // the member
inline const Event<uint64_t> PartyMemberBuffUpdate{"PartyMemberBuffUpdate"};  // the member
inline const Event<> PartyAddPopupListUpdate{"PartyAddPopupListUpdate"};      // players ask to join, or no more
inline const Event<> PartyMakeListUpdate{"PartyMakeListUpdate"};              // the list of open parties is old
inline const Event<> CreateParty{"CreateParty"};                              // by inviting somebody
}  // namespace events

namespace ports {
// Both do nothing for a character that isn't in the world.
inline platform::Port<void(uint64_t cuid, const NetData::HpData&)> SetUnitHp{"SetUnitHp"};
inline platform::Port<void(uint64_t cuid)> RefreshNamePlate{"RefreshNamePlate"};

enum class PartyMarker : uint8_t { GuildRaid = 4, GuildParty, NormalParty };
inline platform::Port<void(PartyMarker, const projectvosk_messages::NotiPartyMemberHPUpdate&)> MarkPartyMember{
    "MarkPartyMember"};
inline platform::Port<void(uint32_t channelId)> SetMyChannel{"SetMyChannel"};

// Sign-ups are accepted by themselves while the player leads; their list closes when it no longer does.
inline platform::Port<void(bool isLeader)> SetPartyAutoAccept{"SetPartyAutoAccept"};
inline platform::Port<void(bool refuse)> ResetPartyInvite{"ResetPartyInvite"};
inline platform::Port<void(double delay)> OpenPartyPanel{"OpenPartyPanel"};
}  // namespace ports
