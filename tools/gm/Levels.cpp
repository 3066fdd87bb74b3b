/*
 * Raises the character's level by asking the server for the experience that is missing. AskFor
 * opens a popup, whose answer goes to RaiseTo, which gets the amount from MissingExp.
 */
#include "tools/gm/Levels.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/requests/GMCommands.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/rows/LevelTable.h"
#include "platform/text/Format.h"
#include "ui/message/Messages.h"
#include "ui/popup/UIPopUp.h"

using platform::Format;

int64_t Levels::MissingExp(uint32_t level) {
    const LevelTable* row = GameCoreGroupLowData::GetLevelByLevel(level);
    // The table holds totals, so with 5000 for the level and 3200 earned, 1800 are missing. Both
    // are made signed first, as an unsigned difference would wrap when the character has more.
    return row ? int64_t(row->TotalExp) - int64_t(NetData::GetCharInfoExp()) : 0;
}

void Levels::RaiseTo(uint32_t level) {
    if (NetData::GetCharInfoCurrentLevel() >= level)
        return UIMgr::ShowToastMessage(eToastType::Type_Error, Format("The character has level {0} already.", level));
    // An amount of 0, as for a level without a row, sends nothing.
    if (const int64_t exp = MissingExp(level)) MClient::ReqGMCommandAddExp(exp);
}

void Levels::AskFor(platform::Entity* owner) {
    uint32_t highest = 0;
    for (const LevelTable* row : GameCoreGroupLowData::GetLevelList()) highest = std::max(highest, row->Level);
    UIPopUp::SetCountPopup(Format("Which level?\n(The highest is {0}. It only goes up.)", highest), highest,
                           NetData::GetCharInfoCurrentLevel(),
                           {owner, [](uint64_t level) { RaiseTo(uint32_t(level)); }});
}
