/*
 * Holds the character's normal party and applies what the server says about it, while raid data is
 * kept by the guild raid model. Setters change the held record and most do nothing without one;
 * getters then give zero, a default or an empty list. The server handlers at the end update the
 * model first and then tell events and ports, so that listeners read the new state. Since normal
 * party and raid exclude each other, the handlers decide which of them a notice concerns.
 */
#include "client/model/social/Party.h"

#include "client/Notices.h"
#include "client/model/character/CharInfo.h"
#include "client/model/guild/GuildRaid.h"
#include "client/receive/VectorChange.h"
#include "client/reddot/BadgeEvents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "protocol/message_social.h"

using namespace NetData;

namespace {

// The places lie outside the party record because they also cover raid members, who aren't in the
// party's list.
struct State {
    protocol::Shared<PartyData> party;
    platform::OrderedMap<uint64_t, PartyMemberPlace> places;
};
ModelPart<State> model;

// Null while there is no normal party.
PartyData* Party() { return GetPartyInfoOwnerCuid() ? model->party.Get() : nullptr; }

}  // namespace

PartyData* NetData::GetPartyData() { return model->party.Get(); }
// Places belong to the members of the previous party, so they are dropped with it. A null record
// is accepted and leaves no party.
void NetData::AddPartyInfo(const protocol::Shared<PartyData>& record) {
    model->party = record;
    model->places.Clear();
}

uint64_t NetData::GetPartyInfoOwnerCuid() { return model->party ? model->party->OwnerCuid : 0; }
uint64_t NetData::GetPartyInfoTargetShareSuid() { return model->party ? uint64_t(model->party->TargetShareSuid) : 0; }
ePartyItemDistributionType NetData::GetPartyInfoDistributionType() {
    return model->party ? model->party->DistributionType : ePartyItemDistributionType::ePIDT_Free;
}
bool NetData::GetPartyInfoBotInvite() { return model->party && model->party->bot_invite; }
void NetData::SetPartyDataOwnerCuid(uint64_t OwnerCuid) {
    if (!model->party) return;
    model->party->OwnerCuid = OwnerCuid;
    const GuildRaidPartyData* raidParty = GetMyRaidPatyInfo();
    // In a raid the master of the character's own raid party outranks the owner passed in. The
    // check for zero below keeps "no leader" from matching a character number that is itself still
    // zero.
    const uint64_t leader = raidParty ? raidParty->PartyMasterCuid : OwnerCuid;
    Tell(ports::SetPartyAutoAccept, leader && leader == GetCharInfoCuid());
}
void NetData::SetPartyDataTargetShareSuid(uint64_t TargetShareSuid) {
    if (model->party) model->party->TargetShareSuid = TargetShareSuid;
}
void NetData::SetPartyDataDistributionType(ePartyItemDistributionType type) {
    if (model->party) model->party->DistributionType = type;
}
void NetData::SetPartyDataChangeGoal(uint32_t partyTid, int32_t minLevel, int32_t maxLevel, bool useBot) {
    if (!model->party) return;
    model->party->party_tid = partyTid;
    model->party->min_level = minLevel;
    model->party->max_level = maxLevel;
    model->party->bot_invite = useBot;
}

const PartyMembers& NetData::GetPartyInfoCharacters() {
    // The function returns a reference, so the empty list has to outlive the call; the same holds
    // for the sign-ups.
    static const PartyMembers none;
    return model->party ? model->party->ChracterInfos : none;
}
PartyCharacterData* NetData::GetPartyCharacterData(uint64_t cuid) {
    return FindIn<&PartyCharacterData::Cuid>(GetPartyInfoCharacters(), cuid);
}
void NetData::AddPartyCharacterData(const protocol::Shared<PartyCharacterData>& record) {
    if (!record || !model->party) return;
    // A known member is overwritten in place, which keeps its position in the list and leaves
    // pointers to the record valid. Adding the same Cuid twice thus gives one entry.
    if (PartyCharacterData* held = GetPartyCharacterData(record->Cuid))
        *held = *record;
    else
        model->party->ChracterInfos.push_back(record);
}
// The place goes along with the member, so none is kept for somebody who has left.
void NetData::RemovePartyCharacterData(uint64_t Cuid) {
    if (!model->party) return;
    std::erase_if(model->party->ChracterInfos, [=](auto& member) { return member->Cuid == Cuid; });
    model->places.Remove(Cuid);
}
void NetData::AllRemovePartyCharacter() {
    if (model->party) model->party->ChracterInfos.clear();
    model->places.Clear();
}
void NetData::SetPartyChracterInfoHp(uint64_t cuid, const HpData& hp) {
    PartyCharacterData* member = GetPartyCharacterData(cuid);
    if (!member) return;
    member->HpInfo.Ensure() = hp;
    Tell(events::PartyMemberHpUpdate, cuid);
}
// A buff is recognised by its AbilityOID: a second record with the same one overwrites the first
// instead of stacking.
bool NetData::AddPartyCharacterBuffData(uint64_t Cuid, const protocol::Shared<PartyBuffData>& record) {
    PartyCharacterData* member = GetPartyCharacterData(Cuid);
    if (!member || !record) return false;
    if (PartyBuffData* held = FindIn<&PartyBuffData::AbilityOID>(member->BuffInfos, record->AbilityOID))
        *held = *record;
    else
        member->BuffInfos.push_back(record);
    return true;
}
bool NetData::RemovePartyCharacterBuffData(uint64_t Cuid, uint64_t BuffAbilityOID) {
    PartyCharacterData* member = GetPartyCharacterData(Cuid);
    // The number of erased buffs becomes the answer: 0 is false, anything more is true.
    return member && std::erase_if(member->BuffInfos, [=](auto& buff) { return buff->AbilityOID == BuffAbilityOID; });
}

PartyMemberPlace NetData::GetPartyMemberPlace(uint64_t cuid) { return model->places.Get(cuid); }
void NetData::SetPartyChracterStageInfo(uint64_t cuid, uint32_t stageTid, platform::Vector3 position) {
    // Notices can name somebody who is in neither group; without this check their places would
    // pile up.
    if (GetPartyCharacterData(cuid) || GetRaidMemberByCuid(cuid)) model->places.Set(cuid, {stageTid, position});
}

const RecordList<PartySignupData>& NetData::GetPartySignupList() {
    static const RecordList<PartySignupData> none;
    return model->party ? model->party->party_signupinfo_list : none;
}
void NetData::AddPartySignupList(const RecordList<PartySignupData>& records) {
    if (!model->party) return;
    auto& list = model->party->party_signupinfo_list;
    for (const auto& fresh : records) {
        // Both parts must match. With character 7 of server 1 in the list, an incoming 7 of server
        // 1 is skipped and 7 of server 2 is added. Entries added earlier in this loop are compared
        // too, so repeats within one batch are also dropped.
        auto isSame = [&](auto& held) { return held->cuid == fresh->cuid && held->server_id == fresh->server_id; };
        if (std::ranges::any_of(list, isSame)) continue;
        list.push_back(fresh);
        Tell(events::PartyInviteUpdateByRedDot, eRedDotContentsUpdateType::Update, fresh->cuid);
    }
    // Told once for the whole batch, even when each entry was already known, whereas the badge is
    // told for each new one.
    Tell(events::PartyAddPopupListUpdate);
}
void NetData::RemovePartySignupList(const std::vector<uint64_t>& cuids) {
    if (!model->party) return;
    for (uint64_t cuid : cuids) {
        Tell(ports::RemoveReddotContentsValue, eReddotContentsType::Party, cuid);
        std::erase_if(model->party->party_signupinfo_list, [=](auto& signup) { return signup->cuid == cuid; });
    }
    Tell(events::PartyAddPopupListUpdate);
}

void NetData::OnResCreateParty(const projectvosk_messages::ResCreateParty& answer) {
    // Asked before the raid data is emptied on the next line; afterwards it could no longer show
    // that a raid was left.
    const bool wasInRaid = HaveGuildRaidPary();
    SetGuildRaidData({});
    AddPartyInfo(answer.CreatePartyInfo);
    if (wasInRaid) {
        Tell(events::GuildRaidUpdateEvent, eGuildRaidEvent::OnLeave);
        Tell(ports::AddSystemChatting, GameCoreGroupLowData::GetLocaleByTid(said::RaidLeft), true);
    }
    Tell(ports::ResetPartyInvite, false);
    Tell(ports::OpenPartyPanel, 0);
    TriggerGlobalEvent(GlobalEventType::Party);
    Tell(events::PartyInviteUpdateByRedDot, eRedDotContentsUpdateType::Add, 0);
}
void NetData::OnEnterParty(const protocol::Shared<PartyData>& party) {
    const bool wasInRaid = HaveGuildRaidPary();
    SetGuildRaidData({});
    AddPartyInfo(party);
    // Told after both models have changed, so a listener finds the raid gone and the new party in
    // place.
    if (wasInRaid) Tell(events::GuildRaidUpdateEvent, eGuildRaidEvent::OnLeave);
    for (const char* panel : {"UIPartyMakePopup", "UIPartyMakeCheckPopup"}) Tell(ports::ClosePanel, panel);
    Tell(ports::OpenPartyPanel, 0);
    // Loops over a copy of the list, so a handler that adds or removes members can't invalidate
    // the iteration.
    for (const auto& member : PartyMembers(GetPartyInfoCharacters())) {
        Tell(ports::SetUnitHp, member->Cuid, member->HpInfo.Ensure());
        Tell(ports::RefreshNamePlate, member->Cuid);
    }
    Tell(ports::AddSystemChatting, GameCoreGroupLowData::GetLocaleByTid("PartyUI_008"), true);
    Tell(events::UpdateParty, ePartyEvent::OnInvitationPartyAccpet);
    TriggerGlobalEvent(GlobalEventType::Party);
}
void NetData::SetPartyCharacterInfo(const projectvosk_messages::NotiSetPartyCharacterInfo& notice) {
    // Party() is null once the owner is zero, even if the record is still held, and the search
    // then goes to the raid.
    PartyCharacterData* member = Party() ? GetPartyCharacterData(notice.Cuid) : GetRaidMemberByCuid(notice.Cuid);
    // The account number must match as well as the character's; otherwise the notice is dropped
    // without a change.
    if (!member || member->Auid != notice.Auid) return;
    member->CharacterTid = notice.character_tid;
    member->combat_power = notice.combat_power;
    member->level = notice.level;
    member->tower_proof_floor = notice.tower_proof_floor;
    if (!Party()) Tell(events::GuildRaidUpdateEvent, eGuildRaidEvent::OnUpdatePlyaerInfo);
}
// The raid is asked first, and the normal party is updated only outside a raid. Health on the unit
// itself is told in either case, also for somebody who is in neither group.
void NetData::OnNotiPartyMemberHPUpdate(const projectvosk_messages::NotiPartyMemberHPUpdate& notice) {
    auto marker = ports::PartyMarker::NormalParty;
    if (HaveGuildRaidPary()) {
        if (GetRaidMemberByCuid(notice.Cuid)) {
            SetGuildRaidCharacterHp(notice.Cuid, *notice.HpInfo);
            // Compares the two raid parties by address: the same object means that the member is
            // in the character's own party within the raid.
            const bool isMine = GetRaidPatyInfoByCuid(notice.Cuid) == GetMyRaidPatyInfo();
            marker = isMine ? ports::PartyMarker::GuildParty : ports::PartyMarker::GuildRaid;
        }
    } else if (Party()) {
        SetPartyChracterInfoHp(notice.Cuid, *notice.HpInfo);
    }
    // Comes after the health update but doesn't depend on it; the function checks membership
    // itself.
    SetPartyChracterStageInfo(notice.Cuid, notice.stage_tid, RecvHandler::VectorChange(*notice.position));
    Tell(ports::SetUnitHp, notice.Cuid, *notice.HpInfo);
    if (notice.Cuid == GetCharInfoCuid())
        Tell(ports::SetMyChannel, notice.channel_id);
    else
        Tell(ports::MarkPartyMember, marker, notice);
}
