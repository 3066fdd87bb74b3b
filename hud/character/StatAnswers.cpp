/*
 * Stores the stats, base points and combat power that the server sends, and tells the screens
 * about them. Stats go into the client's data first, and the player's maximum health and mana are
 * then read back from there. Two steps need the old values and must read them before the new are
 * stored: the list for the level-up panel and the comparison of combat power.
 */
#include "client/model/character/CharInfo.h"
#include "client/model/character/Stats.h"
#include "client/model/session/NetClientData.h"
#include "client/receive/RecvHandler.h"
#include "client/requests/Ports.h"
#include "protocol/message_contents.h"
#include "protocol/message_world.h"
#include "rules/texts/StatTexts.h"
#include "ui/doors/Levelup.h"
#include "ui/doors/Progress.h"
#include "ui/panel/Ports.h"
#include "ui/doors/Runes.h"
#include "ui/panel/UIMgr.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

// What the server counts of the character, after each change of gear, level, points or effects.

using namespace projectvosk_messages;
using projectvosk_enum::eActorTotalStat;
using RecvHandler::On;

class UISkillEnchantPanel;
class UIRuneEnchant;

namespace {

void SetMostLife(eActorTotalStat health, eActorTotalStat mana) {
    UnitBase* player = CharacterMgr::m_MainPlayer.Get();
    if (!player) return;
    UnitBase::HpInfo most;
    // A stat that the server hasn't sent yet is left out, so that no made-up maximum is handed to
    // the player.
    if (NetData::HasCharacterStat(health)) most.MaxHp = uint32_t(NetData::GetCharacterStatType(health));
    if (NetData::HasCharacterStat(mana)) most.MaxMp = uint32_t(NetData::GetCharacterStatType(mana));
    player->SetHPMPInfo(most);
}

// Must run before the notice is saved, because the old value of each stat is still read from the
// stored data. Stats without a counterpart among the item stats convert to 0 and are skipped.
void KeepLevelUpStats(const NotiTotalStatSet& notice) {
    levelUpStats->clear();
    for (const auto& total : notice.Stats)
        if (const auto type = ItemHelper::ConvertStatType(total->StatType); int32_t(type))
            levelUpStats->push_back({type, NetData::GetCharacterStatType(total->StatType), total->Stat});
    Tell(events::LevelUpStats);
}

On<NotiTotalStatSet> totals{[](NotiTotalStatSet& notice) {
    if (notice.Reason == projectvosk_enum::eCalcStatReason::CalcStatReason_Level) KeepLevelUpStats(notice);
    NetData::SaveChararacterStatInfos(notice.Stats);
    // Reads what the line above has stored, so the two can't change places.
    SetMostLife(eActorTotalStat::TotalMaxHealthPoint, eActorTotalStat::TotalMaxManaPoint);
    Tell(events::RefreshCharacterInfoPanel);
}};
On<NotiActorStatSet> basePoints{[](NotiActorStatSet& notice) { NetData::SetCharInfoBaseStatPoint(notice.AddStatMap); }};
// A summon comes first. What all that it brought is worth is told after it, at once.
platform::Routine TellPower(int64_t before) {
    constexpr double kComesWithIt = 0.1;
    co_await platform::Seconds(kComesWithIt);
    co_await platform::Until([] { return !ports::IsGachaActive(); });
    // Read only after the wait, so it includes later notices: 100 that becomes 120 and then 150 is
    // told once, as 100 to 150.
    const int64_t now = NetData::GetTotalComBatPower();  // 0 until a new connection has told it
    if (now && now != before && ports::IsInGameActive())
        UIMgr::OpenPanelUnder<UIHudBattlePower>(UIMgr::GetUIMessageFrameParent(), before, now);
}

On<NotiCombatPower> power{[](NotiCombatPower& notice) {
    const int64_t before = NetData::GetTotalComBatPower();
    NetData::SetCharacterTotalCombatPower(notice.combat_power);
    // Windows in which one enchants again and again tell it themselves.
    if (before > 0 && !NetClientData::NotShowCombatPowerNoti && !UIMgr::isOpenPanel<UISkillEnchantPanel>() &&
        !UIMgr::isOpenPanel<UIRuneEnchant>()) {
        // While one routine waits, further notices only store their value. The routine keeps the
        // `before` of the first and picks up the latest at its end.
        static platform::RoutineHandle telling;
        if (!telling.IsRunning()) telling = platform::Routines::Start(TellPower(before));
    }
}};

}  // namespace
