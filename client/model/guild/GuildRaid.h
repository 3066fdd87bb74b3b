#pragma once
#include "client/model/Model.h"
#include "client/model/social/Party.h"
#include "protocol/record_guild.h"

namespace projectvosk_messages {
struct NotiGuildRaidMasterDelegate;
struct NotiGuildRaidPartyMasterDelegate;
struct NotiGuildRaidPartyMemberKick;
struct NotiGuildRaidSetPartyItemDistributionType;
struct NotiGuildRaiderEnter;
struct NotiGuildRaiderLeave;
struct NotiGuildRaiderMove;
struct NotiUpdateGuildRaidPlayerInfo;
struct ResGuildRaidSetPartyItemDistributionType;
struct ResGuildRaiderEnter;
}  // namespace projectvosk_messages

enum class eGuildRaidEvent : int32_t {
    OnCreate,
    OnEnter,
    OnEnterNoti,
    OnLeave,
    OnLeaveNoti,
    OnPositionMove,
    OnDestroy,
    OnUpdatePlyaerInfo,
    OnMasterDelegate,
    OnDistributionType,
    OnDistributionTypeNoti,
    OnPartyMemberKick,
    OnPartyMasterDelegate,
    OnNotiGuildRaidMasterUsurp,
};

// The guild's raid that the character takes part in: numbered parties under one master. The slot 0 of a party is its
// master's.
namespace NetData {

using GuildRaidData = razevazurov_urediv::GuildRaidInfo;
using GuildRaidPartyData = razevazurov_urediv::GuildRaidPartyInfo;
using RaidCharacterData = razevazurov_urediv::RaidCharacterInfo;

void SetGuildRaidData(const protocol::Shared<GuildRaidData>& record);  // nothing stands for no raid
bool HaveGuildRaidPary();
uint32_t GetGuildRaidDataGsn();
uint64_t GetGuildRaidMasterCuid();
inline uint64_t GetGuildRaidDataMasterCuid() { return GetGuildRaidMasterCuid(); }
uint64_t GetGuildRaidDataTargetShareSuid();
const RecordList<GuildRaidPartyData>& GetGuildRaidPartyInfos();

GuildRaidPartyData* GetRaidPatyInfoByCuid(uint64_t cuid);  // the party of that member
GuildRaidPartyData* GetMyRaidPatyInfo();
PartyCharacterData* GetRaidMemberByCuid(uint64_t cuid);

void SetGuildRaidMasterCuid(uint64_t MasterCuid);
void SetGuildRaidTargetShareSuid(uint64_t TargetShareSuid);
void SetGuildRaidTargetShareSuid(uint64_t cuid, uint64_t TargetShareSuid);  // of the member's party
void AddGuildRaidPartyData(const protocol::Shared<GuildRaidPartyData>& record);
void SetGuildRaidPartyMasterCuid(uint32_t GuildRaidPartyIndex, uint64_t PartyMasterCuid);
void AddGuildRaidPartyChracterData(uint32_t GuildRaidPartyIndex, const protocol::Shared<RaidCharacterData>& record);
void SetGetRaidPatyInfoByPartyItemDistributionType(uint32_t guildRaidPartyIndex, ePartyItemDistributionType type);
void SetGuildRaidCharacterHp(uint64_t cuid, const HpData& hp);
void SetGuildRaidCharacterHp(uint64_t cuid, uint32_t hp);
void SetGuildRaidCharacterMp(uint64_t cuid, uint32_t mp);

// From when the raid's master may be replaced by who asks first, in the server's milliseconds.
inline ModelValue<int64_t> MasterUsurpCooltime;
bool CheckRaidAttackChatting();              // whether the player may write to the whole raid
void HideMyGuildRaidPartyMemberNameDummy();  // the raid is over for the player
std::string GetPartyLocaleName(int32_t inPartyIndex);

// ---- what the server says
void OnResGuildRaiderEnter(const projectvosk_messages::ResGuildRaiderEnter& answer);
void OnResGuildRaidSetPartyItemDistributionType(
    const projectvosk_messages::ResGuildRaidSetPartyItemDistributionType& answer);
void OnNotiGuildRaiderEnter(const projectvosk_messages::NotiGuildRaiderEnter& notice);
void OnNotiGuildRaiderLeave(const projectvosk_messages::NotiGuildRaiderLeave& notice);
void OnNotiGuildRaiderMove(const projectvosk_messages::NotiGuildRaiderMove& notice);
void OnNotiGuildRaidMasterDelegate(const projectvosk_messages::NotiGuildRaidMasterDelegate& notice);
void OnNotiGuildRaidSetPartyItemDistributionType(
    const projectvosk_messages::NotiGuildRaidSetPartyItemDistributionType& notice);
void OnNotiGuildRaidPartyMemberKick(const projectvosk_messages::NotiGuildRaidPartyMemberKick& notice);
void OnNotiGuildRaidPartyMasterDelegate(const projectvosk_messages::NotiGuildRaidPartyMasterDelegate& notice);
void OnNotiUpdateGuildRaidPlayerInfo(const projectvosk_messages::NotiUpdateGuildRaidPlayerInfo& notice);

}  // namespace NetData

namespace events {
inline const Event<eGuildRaidEvent> GuildRaidUpdateEvent{"GuildRaidUpdateEvent"};
}
namespace ports {
inline platform::Port<void()> ClearNormalPartyInfoData{"ClearNormalPartyInfoData"};
inline platform::Port<void()> ClearGuildRaidInfo{"ClearGuildRaidInfo"};
inline platform::Port<void()> DungeonAgreeInitClose{"DungeonAgreeInitClose"};
// A toast and a line in the chat.
inline platform::Port<void(NetData::ePartyItemDistributionType)> TellPartyDistribution{"TellPartyDistribution"};
}  // namespace ports
