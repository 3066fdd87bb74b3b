/*
 * Keeps track of the targets that party, raid and battle team share, and marks them in the world.
 * The handler at the end stores each notice in NetData and then tells the listeners; the getters
 * read it back, with 0 for no target. ShowMarks and Forget build on those getters.
 */
#include "hud/battle/SharedTargets.h"

#include "client/model/contents/ContentsMode.h"
#include "client/model/guild/GuildRaid.h"
#include "client/model/pvp/Battles.h"
#include "client/model/social/TargetShare.h"
#include "client/receive/RecvHandler.h"
#include "world/stage/GameInfoBase.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using projectvosk_enum::eTargetShareType;
using projectvosk_messages::NotiTargetShare;

uint64_t ShareTargetMgr::GetPartyTarget() {
    if (!NetData::HaveGuildRaidPary())
        return NetData::GetPartyInfoOwnerCuid() ? NetData::GetPartyInfoTargetShareSuid() : 0;
    const auto* party = NetData::GetMyRaidPatyInfo();
    return party ? uint64_t(party->TargetShareSuid) : 0;
}
uint64_t ShareTargetMgr::GetRaidTarget() { return NetData::GetGuildRaidDataTargetShareSuid(); }
uint64_t ShareTargetMgr::GetBattleTarget() {
    const auto& shared = NetData::GetBattleModeShareData();
    // The stored notice keeps its release flag, so a released target has to be filtered out here.
    return NetData::isTeamPVPMode() && shared && !shared->IsReleseTarget ? uint64_t(shared->TargetActorOID) : 0;
}

// Without a usable unit the mark of that type is switched off, so it doesn't stay on an earlier
// target.
static void Mark(uint64_t actorId, GameInfoBase::ShareType type) {
    UnitBase* unit = actorId ? CharacterMgr::GetUnit(actorId) : nullptr;
    if (unit && unit->Usable())
        GameInfoBase::ShowShareTarget(*unit, type);
    else
        GameInfoBase::DisableShareTarget(type);
}
void ShareTargetMgr::ShowMarks() {
    const uint64_t party = GetPartyTarget();
    // Party and battle team share one mark, and the party's target goes first.
    Mark(party ? party : GetBattleTarget(), GameInfoBase::ShareType::Party);
    Mark(GetRaidTarget(), GameInfoBase::ShareType::Raid);
}
void ShareTargetMgr::Forget(uint64_t actorId) {
    // 0 would match a getter that has no target.
    if (!actorId) return;
    // Raid and party may share the same actor, so this doesn't end the check. The party's target
    // is then cleared in the place GetPartyTarget read it from.
    if (actorId == GetRaidTarget()) NetData::SetGuildRaidTargetShareSuid(0);
    if (actorId != GetPartyTarget()) return;
    if (NetData::HaveGuildRaidPary())
        NetData::SetGuildRaidTargetShareSuid(NetData::GetCharInfoCuid(), 0);
    else
        NetData::SetPartyDataTargetShareSuid(0);
}

// Gives an empty name for units that are neither player nor monster, as for missing or unusable
// ones.
std::string ShareTargetMgr::NameOf(uint64_t actorId) {
    const UnitBase* unit = actorId ? CharacterMgr::GetUnit(actorId) : nullptr;
    if (!unit || !unit->Usable()) return {};
    if (unit->GetUnitType() == eUnitType::Player) return unit->GetNickName();
    return unit->GetUnitType() == eUnitType::Monster ? std::string(unit->GetMonsterName()) : std::string();
}

namespace {

RecvHandler::On<NotiTargetShare> shared{[](NotiTargetShare& notice) {
    const uint64_t target = notice.IsReleseTarget ? 0 : uint64_t(notice.TargetActorOID);
    switch (notice.eTargetShareType) {
        case eTargetShareType::TST_Party:
            NetData::SetPartyDataTargetShareSuid(target);
            break;
        case eTargetShareType::TST_GuildRaidParty:
            NetData::SetGuildRaidTargetShareSuid(NetData::GetCharInfoCuid(), target);
            break;
        case eTargetShareType::TST_GuildRaid:
            NetData::SetGuildRaidTargetShareSuid(target);
            break;
        case eTargetShareType::TST_BattleTeam:
            // Stores the whole notice, not just the target, as GetBattleTarget reads its release
            // flag.
            NetData::SetBattleModeShareData(notice);
            break;
    }
    // Told after storing, so that listeners who ask the getters find the new target.
    Tell(events::TargetShareUpdateEvent, notice);
}};

}  // namespace
