/*
 * Three handlers keep what the server sends in NetData: the total stats, the base stat points and
 * the combat power. The totals alone go further: SetMostLife hands their maximum health and mana
 * to the main player's unit, and then the character info panel is told to refresh.
 */
#include "client/model/character/CharInfo.h"
#include "client/model/character/Stats.h"
#include "client/receive/RecvHandler.h"
#include "protocol/message_contents.h"
#include "protocol/message_world.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

// What the server counts of the character, after each change of gear, level, points or effects.

using namespace projectvosk_messages;
using projectvosk_enum::eActorTotalStat;
using RecvHandler::On;

namespace {

void SetMostLife(eActorTotalStat health, eActorTotalStat mana) {
    UnitBase* player = CharacterMgr::m_MainPlayer.Get();
    if (!player) return;
    UnitBase::HpInfo most;
    // Each maximum is looked up before it is read, so one that is missing leaves its field as
    // HpInfo constructs it.
    if (NetData::HasCharacterStat(health)) most.MaxHp = uint32_t(NetData::GetCharacterStatType(health));
    if (NetData::HasCharacterStat(mana)) most.MaxMp = uint32_t(NetData::GetCharacterStatType(mana));
    player->SetHPMPInfo(most);
}

On<NotiTotalStatSet> totals{[](NotiTotalStatSet& notice) {
    // Has to come first, since SetMostLife reads the totals back from NetData.
    NetData::SaveChararacterStatInfos(notice.Stats);
    SetMostLife(eActorTotalStat::TotalMaxHealthPoint, eActorTotalStat::TotalMaxManaPoint);
    Tell(events::RefreshCharacterInfoPanel);
}};
On<NotiActorStatSet> basePoints{[](NotiActorStatSet& notice) { NetData::SetCharInfoBaseStatPoint(notice.AddStatMap); }};
On<NotiCombatPower> power{[](NotiCombatPower& notice) { NetData::SetCharacterTotalCombatPower(notice.combat_power); }};

}  // namespace
