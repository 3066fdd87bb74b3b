/*
 * Keeps the raid that the player takes part in as one shared record and applies the server's
 * answers and notices to it. A handler finds the party by its index and the member by cuid,
 * changes the record, and then tells the update event, with ports for hit points, name plates,
 * toasts and chat. Without a raid the getters give zero, null or an empty list, so a lookup that
 * finds nothing simply ends the handler. Where a sitting member takes over a party, its slot has
 * to change along with the stored master, and one helper does both.
 */
#include "client/model/guild/GuildRaid.h"

#include "client/Notices.h"
#include "client/model/character/CharInfo.h"
#include "client/model/guild/Guild.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/lookups/Said.h"
#include "platform/text/Tags.h"
#include "protocol/message_guild.h"

using namespace NetData;
using namespace projectvosk_messages;
using enum eGuildRaidEvent;

namespace {

// Two steps: the model part gives the handle, and the handle is empty while there is no raid.
// Hence the tests of *model throughout.
ModelPart<protocol::Shared<GuildRaidData>> model;

// Searches by the party's own index, not by its place in the list; parties are appended as they
// turn up, so the two can differ.
GuildRaidPartyData* PartyAt(uint32_t index) {
    return FindIn<&GuildRaidPartyData::GuildRaidPartyIndex>(GetGuildRaidPartyInfos(), index);
}
// Accepts a null party, so the result of PartyAt can be passed in unchecked.
RaidCharacterData* MemberOf(const GuildRaidPartyData* party, uint64_t cuid) {
    return party ? FindIn<&RaidCharacterData::Cuid>(party->ChracterInfos, cuid) : nullptr;
}
// Accepts null and then gives an empty name, which lets callers pass a lookup straight in.
std::string DisplayName(const PartyCharacterData* member) {
    return member ? platform::WithoutTags(GameCoreGroupLowData::GetLocaleByTidByNickName(member->NickName)) : "";
}
// Ensure yields something that can be referred to, so callers need not test HpInfo first. The
// member's ChracterInfo itself must be there.
HpData& HpOf(const RaidCharacterData& member) { return member.ChracterInfo->HpInfo.Ensure(); }

// Whoever had its slot gets the master's.
void Lead(GuildRaidPartyData& party, uint64_t master) {
    // Stored even if the new master is not in the party's list; only the exchange of slots below
    // needs the member.
    party.PartyMasterCuid = master;
    const RaidCharacterData* member = MemberOf(&party, master);
    if (!member) return;
    // This must come before the new master's slot is cleared, as its old slot is what gets handed
    // over. With A in slot 0 and new master B in slot 3, A gets 3 here and B gets 0 below. If B
    // already has slot 0, nothing changes.
    for (const auto& other : party.ChracterInfos)
        if (!other->ChracterInfo->PartySlot) other->ChracterInfo->PartySlot = member->ChracterInfo->PartySlot;
    member->ChracterInfo->PartySlot = 0;
}
// Erasing drops the list's handle, so a pointer to the member may be dead afterwards: read its
// name first. The name plate is refreshed once the member is gone from the raid, so that it is
// drawn without it.
void Remove(GuildRaidPartyData& party, uint64_t cuid) {
    std::erase_if(party.ChracterInfos, [=](auto& member) { return member->Cuid == cuid; });
    Tell(ports::RefreshNamePlate, cuid);
}

// Where the raider is will be told.
void ForgetPlace(const RaidCharacterData& member) { SetPartyChracterStageInfo(member.Cuid, 0, {}); }

void Chat(std::string_view text) { Tell(ports::AddSystemChatting, text, true); }
template <class... V>
void Announce(std::string_view key, const V&... values) {
    // Formatted once, so the toast and the chat line carry the same words.
    const std::string text = GameCoreGroupLowData::GetLocaleFormatByTid(key, values...);
    Tell(ports::ShowToastMessage, false, text);
    Chat(text);
}

}  // namespace

void NetData::SetGuildRaidData(const protocol::Shared<GuildRaidData>& record) {
    *model = record;
    // Stage places remembered from before do not belong to the new raid. With an empty record the
    // list is empty too and the loop does nothing.
    for (const auto& party : GetGuildRaidPartyInfos())
        for (const auto& member : party->ChracterInfos) ForgetPlace(*member);
}
bool NetData::HaveGuildRaidPary() { return bool(*model); }
uint32_t NetData::GetGuildRaidDataGsn() { return *model ? (*model)->Gsn : 0; }
uint64_t NetData::GetGuildRaidMasterCuid() { return *model ? (*model)->MasterCuid : 0; }
uint64_t NetData::GetGuildRaidDataTargetShareSuid() { return *model ? uint64_t((*model)->TargetShareSuid) : 0; }
const RecordList<GuildRaidPartyData>& NetData::GetGuildRaidPartyInfos() {
    // Lets the function return a reference without a raid, so loops over the parties need no test
    // of their own.
    static const RecordList<GuildRaidPartyData> none;
    return *model ? (*model)->GuildRaidPartyInfos : none;
}

// Goes through the parties in turn and stops at the first that has the member; null if none has,
// or if there is no raid.
GuildRaidPartyData* NetData::GetRaidPatyInfoByCuid(uint64_t cuid) {
    for (const auto& party : GetGuildRaidPartyInfos())
        if (MemberOf(party.Get(), cuid)) return party.Get();
    return nullptr;
}
GuildRaidPartyData* NetData::GetMyRaidPatyInfo() { return GetRaidPatyInfoByCuid(GetCharInfoCuid()); }
// The party is searched for first, then the member within it. What comes back is the inner
// character record, which OnNotiUpdateGuildRaidPlayerInfo replaces, so do not keep the pointer.
PartyCharacterData* NetData::GetRaidMemberByCuid(uint64_t cuid) {
    const RaidCharacterData* member = MemberOf(GetRaidPatyInfoByCuid(cuid), cuid);
    return member ? member->ChracterInfo.Get() : nullptr;
}

void NetData::SetGuildRaidMasterCuid(uint64_t MasterCuid) {
    if (*model) (*model)->MasterCuid = MasterCuid;
}
void NetData::SetGuildRaidTargetShareSuid(uint64_t TargetShareSuid) {
    if (*model) (*model)->TargetShareSuid = TargetShareSuid;
}
// Sets the target of the party this member is in, while the overload above sets the one of the
// whole raid.
void NetData::SetGuildRaidTargetShareSuid(uint64_t cuid, uint64_t TargetShareSuid) {
    if (GuildRaidPartyData* party = GetRaidPatyInfoByCuid(cuid)) party->TargetShareSuid = TargetShareSuid;
}
void NetData::AddGuildRaidPartyData(const protocol::Shared<GuildRaidPartyData>& record) {
    // Does not look for a party with the same index, so callers ask PartyAt first.
    if (*model && record) (*model)->GuildRaidPartyInfos.push_back(record);
}
// Changes the stored master but no slots; use Lead when a sitting member takes over.
void NetData::SetGuildRaidPartyMasterCuid(uint32_t GuildRaidPartyIndex, uint64_t PartyMasterCuid) {
    if (GuildRaidPartyData* party = PartyAt(GuildRaidPartyIndex)) party->PartyMasterCuid = PartyMasterCuid;
}
void NetData::AddGuildRaidPartyChracterData(uint32_t GuildRaidPartyIndex,
                                            const protocol::Shared<RaidCharacterData>& record) {
    GuildRaidPartyData* party = PartyAt(GuildRaidPartyIndex);
    if (!party || !record) return;
    // Appended without a search for the same cuid, so adding a member twice would list it twice.
    party->ChracterInfos.push_back(record);
    ForgetPlace(*record);
}
void NetData::SetGetRaidPatyInfoByPartyItemDistributionType(uint32_t guildRaidPartyIndex,
                                                            ePartyItemDistributionType type) {
    if (GuildRaidPartyData* party = PartyAt(guildRaidPartyIndex)) party->DistributionType = type;
}
void NetData::SetGuildRaidCharacterHp(uint64_t cuid, const HpData& hp) {
    PartyCharacterData* member = GetRaidMemberByCuid(cuid);
    if (!member) return;
    // Replaces the whole set of values and tells the event, unlike the two setters below, which
    // change one number silently.
    member->HpInfo.Ensure() = hp;
    Tell(events::PartyMemberHpUpdate, cuid);
}
void NetData::SetGuildRaidCharacterHp(uint64_t cuid, uint32_t hp) {
    if (PartyCharacterData* member = GetRaidMemberByCuid(cuid)) member->HpInfo.Ensure().CurHp = hp;
}
void NetData::SetGuildRaidCharacterMp(uint64_t cuid, uint32_t mp) {
    if (PartyCharacterData* member = GetRaidMemberByCuid(cuid)) member->HpInfo.Ensure().CurMp = mp;
}

bool NetData::CheckRaidAttackChatting() {
    if (!*model) return false;
    using enum projectvosk_enum::eGuildPosition;
    const uint64_t me = GetCharInfoCuid();
    // The guild is asked for first, so without one the member list is not searched.
    const GuildMemberData* member = GetGuildDataGsn() ? GetGuildMemberData(me) : nullptr;
    if (member && (member->GuildPosition == GuildPosition_Master || member->GuildPosition == GuildPosition_SubMaster))
        return true;
    // The raid's master may write, and so may the master of any of its parties, not just of the
    // player's own.
    return me == GetGuildRaidMasterCuid() ||
           FindIn<&GuildRaidPartyData::PartyMasterCuid>(GetGuildRaidPartyInfos(), me) != nullptr;
}
void NetData::HideMyGuildRaidPartyMemberNameDummy() {
    if (!*model) return;
    // The raid leaves the model before anything is told, so name plates are refreshed when
    // HaveGuildRaidPary already says no. The local handle keeps the records alive for the loop.
    const auto raid = std::exchange(*model, {});
    Tell(ports::DungeonAgreeInitClose);
    for (const auto& party : raid->GuildRaidPartyInfos)
        for (const auto& member : party->ChracterInfos) Tell(ports::RefreshNamePlate, member->Cuid);
}
std::string NetData::GetPartyLocaleName(int32_t inPartyIndex) {
    // Parties count from 0 and are shown from 1: index 0 reads as 1, index 3 as 4.
    return GameCoreGroupLowData::GetLocaleFormatByTid("CommonUI_0968", inPartyIndex + 1);
}

void NetData::OnResGuildRaiderEnter(const ResGuildRaiderEnter& answer) {
    // A normal party and a raid do not go together here: if the player has a party, it is given up
    // before the raid is stored.
    if (GetPartyInfoOwnerCuid()) {
        Chat(GameCoreGroupLowData::GetLocaleByTid(said::PartyLeft));
        Tell(ports::ClearNormalPartyInfoData);
    }
    Tell(ports::ResetPartyInvite, true);
    SetGuildRaidData(answer.GuildRaidInfo);
    // Starts at the server's present time, in milliseconds.
    MasterUsurpCooltime = ServerTime::NowMilliseconds();
    // Runs after the raid is stored, so whatever is refreshed can already find the members in it.
    for (const auto& party : GetGuildRaidPartyInfos()) {
        for (const auto& member : party->ChracterInfos) {
            Tell(ports::SetUnitHp, member->Cuid, HpOf(*member));
            Tell(ports::RefreshNamePlate, member->Cuid);
        }
    }
    Tell(ports::OpenPartyPanel, 0.2);
    TriggerGlobalEvent(GlobalEventType::Party);
    Tell(events::GuildRaidUpdateEvent, OnEnter);
    Chat(GameCoreGroupLowData::GetLocaleByTid("RaidPartyUI_002"));
}

// The answer to the player's own request: the party and the event are updated, with no message.
// The notice below does the same and also tells the player of the new distribution.
void NetData::OnResGuildRaidSetPartyItemDistributionType(const ResGuildRaidSetPartyItemDistributionType& answer) {
    GuildRaidPartyData* party = PartyAt(answer.GuildRaidPartyIndex);
    if (!party) return;
    party->DistributionType = answer.ePartyItemDistributionType;
    Tell(events::GuildRaidUpdateEvent, OnDistributionType);
}
void NetData::OnNotiGuildRaidSetPartyItemDistributionType(const NotiGuildRaidSetPartyItemDistributionType& notice) {
    GuildRaidPartyData* party = PartyAt(notice.GuildRaidPartyIndex);
    if (!party) return;
    party->DistributionType = notice.ePartyItemDistributionType;
    Tell(events::GuildRaidUpdateEvent, OnDistributionTypeNoti);
    Tell(ports::TellPartyDistribution, party->DistributionType);
}

void NetData::OnNotiGuildRaiderEnter(const NotiGuildRaiderEnter& notice) {
    if (!*model) return;
    SetGuildRaidMasterCuid(notice.GuildRaidMasterCuid);
    // The first member of a party can arrive before the party is known here. It has to be created
    // now, because the two calls below ignore an index they cannot find.
    if (!PartyAt(notice.GuildRaidPartyIndex)) {
        auto party = protocol::New<GuildRaidPartyData>();
        party->GuildRaidPartyIndex = notice.GuildRaidPartyIndex;
        AddGuildRaidPartyData(party);
    }
    SetGuildRaidPartyMasterCuid(notice.GuildRaidPartyIndex, notice.PartyMasterCuid);
    AddGuildRaidPartyChracterData(notice.GuildRaidPartyIndex, notice.ChracterInfo);
    Tell(events::GuildRaidUpdateEvent, OnEnterNoti);
    const RaidCharacterData& member = *notice.ChracterInfo;
    Tell(ports::SetUnitHp, member.Cuid, HpOf(member));
    Tell(ports::RefreshNamePlate, member.Cuid);
    Chat(GameCoreGroupLowData::GetLocaleFormatByTid("CommonUI_0964", DisplayName(member.ChracterInfo.Get())));
}

void NetData::OnNotiGuildRaiderLeave(const NotiGuildRaiderLeave& notice) {
    SetGuildRaidMasterCuid(notice.GuildRaidMasterCuid);
    GuildRaidPartyData* party = PartyAt(notice.GuildRaidPartyIndex);
    if (!party) return;
    // Done while the leaver is still listed: a leaving master then hands slot 0 over to the
    // successor. After the removal the successor could still be found, but the order here keeps
    // the slots exchanged between two present members.
    if (party->PartyMasterCuid != notice.PartyMasterCuid) Lead(*party, notice.PartyMasterCuid);
    const RaidCharacterData* member = MemberOf(party, notice.Cuid);
    if (!member) return;
    // Copied out now because Remove may free the member that the name is read from.
    const std::string name = DisplayName(member->ChracterInfo.Get());
    Remove(*party, notice.Cuid);
    Tell(events::GuildRaidUpdateEvent, OnLeaveNoti);
    Announce("CommonUI_0965", name);
}

void NetData::OnNotiGuildRaiderMove(const NotiGuildRaiderMove& notice) {
    GuildRaidPartyData* from = PartyAt(notice.FromGuildRaidPartyIndex);
    RaidCharacterData* mover = MemberOf(from, notice.FromCuid);
    if (!mover) return;
    // A move into a party not yet known creates it. The pointer to the source party survives the
    // growing list, since the list holds handles and not the parties themselves.
    if (!PartyAt(notice.ToGuildRaidPartyIndex)) {
        auto party = protocol::New<GuildRaidPartyData>();
        party->GuildRaidPartyIndex = notice.ToGuildRaidPartyIndex;
        AddGuildRaidPartyData(party);
    }
    GuildRaidPartyData* to = PartyAt(notice.ToGuildRaidPartyIndex);

    // Finds the handle in the list that refers to this very record; swapping and erasing need that
    // place, not the record's address.
    auto placeOf = [](GuildRaidPartyData& party, const RaidCharacterData* member) {
        return std::ranges::find(party.ChracterInfos, member, &protocol::Shared<RaidCharacterData>::Get);
    };
    // The target place is taken, so the two trade both slots and list entries. If the mover has
    // slot 1 of party 0 and the other slot 3 of party 1, the mover ends in slot 3 of party 1 and
    // the other in slot 1 of party 0. This also works within one party.
    if (RaidCharacterData* other = MemberOf(to, notice.ToCuid)) {
        std::swap(mover->ChracterInfo->PartySlot, other->ChracterInfo->PartySlot);
        std::iter_swap(placeOf(*from, mover), placeOf(*to, other));
    } else {
        // This extra handle keeps the record alive between the erase and the push_back, when
        // neither list holds it.
        const protocol::Shared<RaidCharacterData> moved(mover);
        from->ChracterInfos.erase(placeOf(*from, mover));
        to->ChracterInfos.push_back(moved);
        moved->ChracterInfo->PartySlot = notice.ToPartyPlayerIndex;
    }
    // Sent only when the source party's master is concerned; otherwise that party keeps the one it
    // has. It comes after the exchange, so Lead sees the members who are now there.
    if (notice.FromMasterCuid.Specified()) Lead(*from, notice.FromMasterCuid);
    // Slot 0 belongs to the master, so moving there makes the mover one. The slots are settled
    // above, hence only the cuid is set.
    if (notice.ToPartyPlayerIndex == 0) to->PartyMasterCuid = notice.FromCuid;
    Tell(events::GuildRaidUpdateEvent, OnPositionMove);

    // The name comes from the guild's member list here, not from the raid's record, and stays
    // empty if the mover is not in that list.
    const GuildMemberData* member = GetGuildMemberData(notice.FromCuid);
    // One text for a mover who now leads the target party, another for one who does not; both also
    // name the party, so index 1 appears as 2.
    Announce(to->PartyMasterCuid == notice.FromCuid ? "CommonUI_0966" : "CommonUI_0967",
             member ? platform::WithoutTags(member->Nickname) : "", GetPartyLocaleName(notice.ToGuildRaidPartyIndex));
}

void NetData::OnNotiGuildRaidMasterDelegate(const NotiGuildRaidMasterDelegate& notice) {
    if (!*model) return;
    SetGuildRaidMasterCuid(notice.GuildRaidMasterCuid);
    // The name is looked up by the new master's cuid and is empty if that character is not in the
    // raid.
    Announce("CommonUI_0969", DisplayName(GetRaidMemberByCuid(notice.GuildRaidMasterCuid)));
    Tell(events::GuildRaidUpdateEvent, OnMasterDelegate);
}

void NetData::OnNotiGuildRaidPartyMemberKick(const NotiGuildRaidPartyMemberKick& notice) {
    if (!*model) return;
    // When the player is the one removed, the whole raid is given up through the port, so no
    // single entry needs changing.
    if (notice.Cuid == GetCharInfoCuid()) {
        Tell(ports::ClearGuildRaidInfo);
        return Announce(said::PartyRemovedYou);
    }
    GuildRaidPartyData* party = PartyAt(notice.GuildRaidPartyIndex);
    if (!party) return;
    // As with leaving, the new master takes slot 0 before the old one is erased.
    if (notice.PartyMasterCuid.Specified()) Lead(*party, notice.PartyMasterCuid);
    const RaidCharacterData* member = MemberOf(party, notice.Cuid);
    if (!member) return;
    // Announced before the removal, as the name is still read from the member's record.
    Announce("CommonUI_0970", DisplayName(member->ChracterInfo.Get()));
    Remove(*party, notice.Cuid);
    Tell(events::GuildRaidUpdateEvent, OnPartyMemberKick);
}

void NetData::OnNotiGuildRaidPartyMasterDelegate(const NotiGuildRaidPartyMasterDelegate& notice) {
    GuildRaidPartyData* party = PartyAt(notice.GuildRaidPartyIndex);
    const RaidCharacterData* master = MemberOf(party, notice.NewPartyMasterCuid);
    // A missing party gives no master either, so the first test covers both. The others drop a
    // notice that does not fit the present state: if A hands over to B and the notice comes twice,
    // the second finds B in place of A and is ignored.
    if (!master || party->PartyMasterCuid != notice.PrevPartyMasterCuid ||
        party->PartyMasterCuid == notice.NewPartyMasterCuid)
        return;
    Announce("CommonUI_0971", DisplayName(master->ChracterInfo.Get()));
    Lead(*party, notice.NewPartyMasterCuid);
    Tell(events::GuildRaidUpdateEvent, OnPartyMasterDelegate);
}

void NetData::OnNotiUpdateGuildRaidPlayerInfo(const NotiUpdateGuildRaidPlayerInfo& notice) {
    RaidCharacterData* member = MemberOf(PartyAt(notice.GuildRaidPartyIndex), notice.ChracterInfo->Cuid);
    if (!member) return;
    // Only the inner record is exchanged; the entry and its place in the party stay. A member
    // listed under another party index is not found, and the notice is then ignored.
    member->ChracterInfo = notice.ChracterInfo;
    // The stage place held for this member came with the earlier record, so it is reset before the
    // new hit points are shown.
    ForgetPlace(*member);
    Tell(ports::SetUnitHp, member->Cuid, HpOf(*member));
    Tell(events::GuildRaidUpdateEvent, OnUpdatePlyaerInfo);
}
