/*
 * Keeps the record of the character in play and applies a class change to it. The current level is
 * worked out from experience at each call, while the highest level is a stored field, so the two
 * can differ. Level and combat power are also bound to ports, through which other code can ask for
 * them.
 */
#include "client/model/character/CharInfo.h"

#include "client/model/items/Items.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/rows/CharacterTable.h"
#include "protocol/message_character.h"

static ModelPart<NetData::CharData> model;

static platform::Bind level{ports::CharacterLevel, NetData::GetCharInfoCurrentLevel};
static platform::Bind combatPower{ports::TotalCombatPower, NetData::GetTotalComBatPower};

NetData::CharData& NetData::GetCharInfo() { return *model; }
void NetData::SetCharInfo(const protocol::Shared<CharData>& record) {
    // Copies into the existing object, so references handed out by GetCharInfo stay valid and show
    // the new values.
    if (record) *model = *record;
}

void NetData::SetCharInfoClassChange(const projectvosk_messages::ResCharacterClassChange& answer) {
    CharData& character = *model;
    character.CharacterTid = answer.CharacterTid;
    character.StrStat = answer.StrStat;
    character.DexStat = answer.DexStat;
    character.IntStat = answer.IntStat;
    character.ConStat = answer.ConStat;
    if (const CharacterTable* row = GameCoreGroupLowData::GetCharacterByTid(answer.CharacterTid)) {
        // Free points are what levels and class give, less what the answer's stats have used: 8 +
        // 10 - 4 * 2 = 10. Without a table row StatPoint stays as it was.
        character.StatPoint = GameCoreGroupLowData::GetLevelByTotalStatPoint(character.MaxAchieveLevel) +
                              row->UserSettingGetStatPoint -
                              (answer.StrStat + answer.DexStat + answer.IntStat + answer.ConStat);
        Tell(ports::ChangeMainPlayerClass, row->ClassType, answer.CharacterTid);
        Tell(ports::ShowToastMessage, false,
             GameCoreGroupLowData::GetLocaleFormatByTid("CommonUI_0960",
                                                        GameCoreGroupLowData::GetLocaleByTid(row->ClassName)));
    }
    // Outside the row check, so the item is updated for an unknown class too.
    AddItemData(answer.CostItem);
}

uint32_t NetData::GetPlayerLevel() { return model->Cuid ? model->MaxAchieveLevel : 0; }
uint32_t NetData::GetCharInfoCurrentLevel() { return GameCoreGroupLowData::GetLevelByTotalExp(model->Exp); }
uint32_t NetData::GetMyClassType() {
    const CharacterTable* row = GameCoreGroupLowData::GetCharacterByTid(model->CharacterTid);
    return row ? row->ClassType : 0;
}
uint64_t NetData::GetAccountId() { return ports::RecentAccountId(); }

void NetData::SetCharacterTotalCombatPower(int64_t to) {
    // Stored before the event, so that listeners read the new total.
    m_totalCombatPower = to;
    Tell(events::NotiCombatPower);
}
