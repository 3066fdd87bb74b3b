/*
 * Tests one condition by asking the source that fits its type. The value is a threshold for levels
 * and combat power, where reaching it is enough, and names the quest for the two quest types.
 */
#include "rules/quest/Conditions.h"

#include "client/model/character/CharInfo.h"
#include "gamedata/lookups/PlayerPorts.h"

bool UILogic::ContentOpenCheckByContentType(eOpenConditionType type, uint32_t value) {
    switch (type) {
        case eOpenConditionType::CharacterLv:
            return NetData::GetCharInfoMaxAchieveLevel() >= value;
        case eOpenConditionType::GuildLv:
            return ports::IsInGuild() && ports::GuildLevel() >= value;
        case eOpenConditionType::CombatPower:
            // The total is signed; int64_t holds every uint32_t, so no threshold turns negative.
            return NetData::GetTotalComBatPower() >= int64_t(value);
        case eOpenConditionType::QuestComplete:
            return ports::IsQuestComplete(value);
        case eOpenConditionType::QuestAccept:
            return ports::IsQuestAccepted(value);
        case eOpenConditionType::None:
            // None counts as not met, as does a type that isn't listed.
            break;
    }
    return false;
}
