// Experience and levels.
#include "client/model/character/CharInfo.h"
#include "client/model/character/Tendency.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"

using namespace projectvosk_messages;

namespace {

// Tests for presence, not for value: a point sent as 0 is stored, and one that is not sent keeps
// what is stored.
void StorePoints(const protocol::Optional<uint32_t>& hunter, const protocol::Optional<uint32_t>& war) {
    if (hunter.Specified()) NetData::SetCharInfoHunterPoint(hunter);
    if (war.Specified()) NetData::SetCharInfoWarPoint(war);
}

RecvHandler::On<NotiCharacterExpsSet> gained{[](NotiCharacterExpsSet& notice) {
    StorePoints(notice.HunterPoint, notice.WarPoint);
    if (notice.Exp.Specified()) {
        NetData::SetCharInfoExp(notice.Exp);
        // Told after storing, so that a listener that reads the experience finds the new one.
        Tell(events::UpdateExp);
    }
    if (notice.Tendency.Specified()) {
        NetData::SetCharTendency(notice.Tendency);
        Tell(events::UpdateTendency, notice.Tendency);
    }
}};

RecvHandler::On<NotiLevelUp> levelUp{[](NotiLevelUp& notice) {
    NetData::SetCharInfoExp(notice.exp);
    if (notice.StatPoint.Specified()) NetData::SetCharInfoStatPoint(notice.StatPoint);
    // The highest level reached never falls here: with 50 stored, a notice of level 48 leaves 50,
    // and one of 51 raises it.
    NetData::SetCharInfoMaxAchieveLevel(std::max(notice.Level, NetData::GetCharInfoMaxAchieveLevel()));
    Tell(events::UpdateExp);
    Tell(events::LevelUpByRedDot, notice.Level);
    Tell(events::OnNotiLevelUp);
    Tell(events::LevelUp);
}};

}  // namespace
