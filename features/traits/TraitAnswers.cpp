/*
 * Handles the server's answers about traits and decides when the badge for unspent points shows.
 * StampFreePoints stores the time and the number of free points for each character and preset; the
 * badge rule stays quiet while that stamp is from today and the number is the same. Switching
 * presets stamps the one being left, then moves the index that the rule reads.
 */
#include <string>

#include "client/model/character/CharInfo.h"
#include "client/model/character/SkillTraits.h"
#include "client/model/session/NetClientData.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "client/reddot/ReddotMgr.h"
#include "client/time/ServerTime.h"
#include "features/traits/TraitStamp.h"
#include "gamedata/lookups/Contents.h"
#include "platform/storage/StoredSettings.h"
#include "platform/text/Format.h"
#include "protocol/message_social.h"
#include "rules/skills/Traits.h"

using projectvosk_messages::ResSkillTraitPresetIndexChnage;
using enum eEventType;

namespace {

// Points from items don't ask for attention.
int FreePoints(uint32_t preset) {
    // Both sides become int before the subtraction, so a preset that uses more than the levels
    // give ends below zero instead of wrapping: 10 less 12 is -2, and no badge shows.
    return int(Traits::PointsOfLevels(NetData::GetPlayerLevel())) - int(NetData::GetTotalSkillTraitPoint(preset));
}
std::string KeyOf(uint32_t preset) {
    return platform::Format("{0}_CharacteristicPresetOpen16_{1}", NetData::GetCharInfoCuid(), preset + 1);
}
// The player was told today, and there are as many as then.
bool IsStamped(uint32_t preset) {
    // The stamp is the time, '_' and the points. It is cut at the first '_', so the time's text
    // must not contain one. Told at 3 points, the player sees the badge again at 4, or tomorrow.
    const std::string stamp = platform::StoredSettings::GetText(KeyOf(preset));
    const size_t between = stamp.find('_');
    if (between == stamp.npos || stamp.substr(between + 1) != std::to_string(FreePoints(preset))) return false;
    const auto told = platform::DateTime::Parse(stamp.substr(0, between));
    return told && told->Date() == ServerTime::Now().Date();
}

// What they change is the panel's to tell.
RecvHandler::On<projectvosk_messages::ResSkillTraitSave> saved;
RecvHandler::On<projectvosk_messages::ResSkillTraitInitial> takenBack;

RecvHandler::On<ResSkillTraitPresetIndexChnage> switched{[](ResSkillTraitPresetIndexChnage& answer) {
    // Has to come before the index changes, or the stamp would go to the new preset and silence
    // its badge unseen.
    StampFreePoints(NetData::GetSkillTraitPresetIdx());
    NetData::SetSkillTraitPresetIdx(answer.PresetIndex);
    NetClientData::SetPresetCooltimeStartDt(projectvosk_enum::ePresetType::PresetType_Trait);
    // StampFreePoints told this already, but while the old index was still set.
    Tell(events::CharacteristicPointUpdateByReddot);
}};

ReddotMgr::Rule badge{eReddotContentsType::Characteristic, {LevelUp, CharacteristicPointUpdate}, [] {
                          ReddotMgr::Values values;
                          const uint32_t preset = NetData::GetSkillTraitPresetIdx();
                          if (GameCoreGroupLowData::GetContentsIsOpenByContentsType(eContentsType::Characteristic) &&
                              FreePoints(preset) > 0 && !IsStamped(preset))
                              values.main.push_back(preset + 1);
                          return values;
                      }};

}  // namespace

void StampFreePoints(uint32_t preset) {
    platform::StoredSettings::SetText(KeyOf(preset),
                                      platform::Format("{0}_{1}", ServerTime::Now(), FreePoints(preset)));
    Tell(events::CharacteristicPointUpdateByReddot);
}
