/*
 * Keeps the one table of marks that maps draw from, for people and for members of the party or
 * raid. Moves, health messages and changes of the party or raid come in as events or bound ports,
 * and each change of the table is told on by an event. Changes go through AddMapDic and
 * RemoveMapDic, except that CheckPartyMembers alters a kind in place and tells of it itself.
 */
#include "world/map/MapMarks.h"

#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/guild/GuildRaid.h"
#include "client/receive/VectorChange.h"
#include "gamedata/rows/Npc_InfoTable.h"
#include "protocol/message_social.h"
#include "startup/core/GameCoreManager.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using enum eMinimapObjectType;
using platform::Bind;

namespace {

platform::OrderedMap<uint64_t, Record_MiniMapInfo> marks;

// As what a player stands on the map; not at all outside of the party and the raid.
std::optional<eMinimapObjectType> MemberKind(uint64_t cuid) {
    if (cuid == NetData::GetCharInfoCuid()) return std::nullopt;
    // The raid is asked before the party, so somebody who belongs to both gets the raid's kind.
    if (const auto* party = NetData::GetRaidPatyInfoByCuid(cuid))
        return party == NetData::GetMyRaidPatyInfo() ? GuildParty : GuildRaid;
    return NetData::ContainsPartyInfo(cuid) ? std::optional(NormalParty) : std::nullopt;
}
// Rests on the order of the enum: a kind placed from GuildRaid on is treated as a member and loses
// its mark when MemberKind finds none for its key.
bool IsMember(const Record_MiniMapInfo& mark) { return mark.type >= GuildRaid; }

void CheckPartyMembers() {
    // Removal waits until the loop is over, because RemoveMapDic changes the table being walked.
    std::vector<uint64_t> gone;
    for (auto& [cuid, mark] : marks) {
        if (!IsMember(mark)) continue;
        const auto kind = MemberKind(cuid);
        if (!kind) gone.push_back(cuid);
        if (!kind || *kind == mark.type) continue;
        mark.type = *kind;
        Tell(events::ActorMove, mark);
        Tell(events::OnMinimapItemAddEvent, cuid);
    }
    for (uint64_t cuid : gone) CharacterMgr::RemoveMapDic(cuid);
}

void OnUnitMoveCheck(UnitBase& unit) {
    if (unit.isMainPlayer()) return Tell(events::MainPlayerMoveEvent);
    if (!MemberKind(unit.GetCuid())) return;
    CharacterMgr::AddAndUpdateMapItemDic(unit);
    // Looked up again, since the call above may have stored no mark under this id.
    if (const Record_MiniMapInfo* mark = marks.Find(unit.GetCuid())) Tell(events::ActorMove, *mark);
}

Bind bindings[] = {
    {ports::MarkPartyMember,
     [](ports::PartyMarker kind, const projectvosk_messages::NotiPartyMemberHPUpdate& member) {
         // The number is taken over as it is, so the values of PartyMarker must match those of
         // eMinimapObjectType.
         CharacterMgr::AddAndUpdateMapItemDic(eMinimapObjectType(kind), member);
     }},
    {ports::SetMyChannel, [](uint32_t channel) { CharacterMgr::myChannelId = channel; }},
};

}  // namespace

void CharacterMgr::ListenForMarks() {
    platform::Entity* owner = GameCoreManager::instance();
    EventListner::RegisterListner(events::UpdateParty, {owner, [](const ePartyEvent&) { CheckPartyMembers(); }});
    EventListner::RegisterListner(events::GuildRaidUpdateEvent,
                                  {owner, [](const eGuildRaidEvent&) { CheckPartyMembers(); }});
    EventListner::RegisterListner(events::OnUnitMoveCheck, {owner, [](const platform::Ref<UnitBase>& unit) {
                                                                if (unit) OnUnitMoveCheck(*unit);
                                                            }});
}

const platform::OrderedMap<uint64_t, Record_MiniMapInfo>& CharacterMgr::MapItemDic() { return marks; }
const Record_MiniMapInfo* CharacterMgr::GetMapMark(uint64_t key) { return marks.Find(key); }

void CharacterMgr::AddMapDic(const Record_MiniMapInfo& mark) {
    // An existing mark is replaced and told of by the same event, so listeners must expect an add
    // for a key they already show.
    marks.Set(mark.UniqueKey, mark);
    Tell(events::OnMinimapItemAddEvent, mark.UniqueKey);
}
void CharacterMgr::RemoveMapDic(uint64_t key) {
    marks.Remove(key);
    Tell(events::OnMinimapItemRemoveEvent, key);
}

void CharacterMgr::AddAndUpdateMapItemDic(UnitBase& unit) {
    if (unit.isMainPlayer()) return;
    // People are filed by their suid and players by their cuid, in the same table. RemoveMapDic
    // needs the same kind of key again.
    if (const Npc_InfoTable* person = unit.GetNpcData())
        return AddMapDic({unit.GetSuid(), NPC, unit.Position(), false, person->NpcIcon});
    // A cuid of 0 is no player, so it is not looked up.
    if (const auto kind = unit.GetCuid() ? MemberKind(unit.GetCuid()) : std::nullopt)
        AddMapDic({unit.GetCuid(), *kind, unit.Position()});
}

void CharacterMgr::AddAndUpdateMapItemDic(eMinimapObjectType kind,
                                          const projectvosk_messages::NotiPartyMemberHPUpdate& member) {
    const bool isInDungeon = NetData::isDungeonMode() || NetData::isDungeonResurrect();
    // Outside a dungeon the channel must match too: a member on this stage in channel 3 gets no
    // mark while the player is in channel 2. In a dungeon the stage alone decides.
    if (member.stage_tid != NetData::m_CurrentStageTid || !(isInDungeon || member.channel_id == myChannelId)) {
        // While both dungeon states hold, a member who is elsewhere keeps the mark it had.
        if (!(NetData::isDungeonMode() && NetData::isDungeonResurrect())) RemoveMapDic(member.Cuid);
        return;
    }
    AddMapDic({member.Cuid, kind, RecvHandler::VectorChange(*member.position), false, {}, member.channel_id});
}

void CharacterMgr::ClearMapMarks() {
    // The keys are copied because each removal changes the table. Going through RemoveMapDic tells
    // listeners of every mark, which emptying the table at once would not.
    std::vector<uint64_t> keys;
    for (const auto& [key, mark] : marks) keys.push_back(key);
    for (const uint64_t key : keys) RemoveMapDic(key);  // an open map shows the next stage later
}
