#include "client/model/character/CharInfo.h"
#include "client/model/character/Stats.h"
#include "client/receive/RecvHandler.h"
#include "protocol/message_contents.h"
#include "protocol/message_world.h"

// What the server counts of the character, after each change of gear, level, points or effects.

using namespace projectvosk_messages;
using RecvHandler::On;

namespace {

On<NotiTotalStatSet> totals{[](NotiTotalStatSet& notice) {
    NetData::SaveChararacterStatInfos(notice.Stats);
    Tell(events::RefreshCharacterInfoPanel);
}};
On<NotiActorStatSet> basePoints{[](NotiActorStatSet& notice) { NetData::SetCharInfoBaseStatPoint(notice.AddStatMap); }};
On<NotiCombatPower> power{[](NotiCombatPower& notice) { NetData::SetCharacterTotalCombatPower(notice.combat_power); }};

}  // namespace
