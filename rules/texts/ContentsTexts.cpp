/*
 * Turns bracketed colour codes into tags, and words the condition that opens a content. Both
 * condition texts start from the content's row and branch on its condition type, one for the lock
 * and one for the answer to a tap. A content without a row, or a condition type without a case,
 * gives an empty text.
 */
#include "rules/texts/ContentsTexts.h"

#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/ContentsMenuOpenTable.h"
#include "gamedata/rows/Quest_InfoTable.h"

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;

std::string UILogic::ChangeColorCodeString(std::string_view str) {
    std::string text;
    for (size_t at = 0; at < str.size();) {
        // Has to come before the test for a colour code, since "[-]abcd]" also has a closing
        // bracket seven places on.
        if (str.substr(at, 3) == "[-]") {
            text += "</color>";
            at += 3;
        } else if (str[at] == '[' && at + 7 < str.size() && str[at + 7] == ']') {
            // The six characters go into the tag as they are, hex digits or not. A bracket without
            // its partner seven places on is copied like any other character.
            text += "<color=#" + std::string(str.substr(at + 1, 6)) + ">";
            at += 8;
        } else
            text += str[at++];
    }
    return text;
}

std::string UILogic::GetContentsLimitLocale(eContentsType type) {
    const ContentsMenuOpenTable* row = GameCoreGroupLowData::GetContentsOpenInfoByContentsType(type);
    if (!row) return {};
    switch (row->OpenCoditionType) {
        case eOpenConditionType::CharacterLv:
            return GetLocaleFormatByTid("CommonUI_1086", row->OpenCoditionValue);
        case eOpenConditionType::GuildLv:
            return GetLocaleFormatByTid("CommonUI_1087", row->OpenCoditionValue);
        case eOpenConditionType::CombatPower:
            return GetLocaleFormatByTid("CommonUI_1088", row->OpenCoditionValue);
        case eOpenConditionType::QuestComplete:
        case eOpenConditionType::QuestAccept:
            return std::string(GetLocaleByTid("CommonUI_0752"));
        default:
            return {};
    }
}

std::string UILogic::GetContentsErrorToastLocale(eContentsType type) {
    const ContentsMenuOpenTable* row = GameCoreGroupLowData::GetContentsOpenInfoByContentsType(type);
    if (!row) return {};
    // For quest conditions the value is the quest's id. The title is itself a text key, so it is
    // looked up before it goes into the sentence.
    auto withQuest = [row](std::string_view key) {
        const Quest_InfoTable* quest = GameCoreGroupLowData::GetQuestInfo(row->OpenCoditionValue);
        return quest ? GetLocaleFormatByTid(key, GetLocaleByTid(quest->Title)) : std::string();
    };
    switch (row->OpenCoditionType) {
        case eOpenConditionType::CharacterLv:
        case eOpenConditionType::GuildLv:
            return std::string(GetLocaleByTid(said::LevelTooLow));
        case eOpenConditionType::QuestComplete:
            return withQuest("CommonUI_0753");
        case eOpenConditionType::QuestAccept:
            return withQuest("CommonUI_1089");
        default:
            return {};
    }
}
