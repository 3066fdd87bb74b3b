#include "client/model/character/CharInfo.h"

#include "client/requests/Ports.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/rows/CharacterTable.h"

static ModelPart<NetData::CharData> model;

static platform::Bind level{ports::CharacterLevel, NetData::GetCharInfoCurrentLevel};
static platform::Bind combatPower{ports::TotalCombatPower, NetData::GetTotalComBatPower};

NetData::CharData& NetData::GetCharInfo() { return *model; }
void NetData::SetCharInfo(const protocol::Shared<CharData>& record) {
    if (record) *model = *record;
}

uint32_t NetData::GetPlayerLevel() { return model->Cuid ? model->MaxAchieveLevel : 0; }
uint32_t NetData::GetCharInfoCurrentLevel() { return GameCoreGroupLowData::GetLevelByTotalExp(model->Exp); }
uint32_t NetData::GetMyClassType() {
    const CharacterTable* row = GameCoreGroupLowData::GetCharacterByTid(model->CharacterTid);
    return row ? row->ClassType : 0;
}
uint64_t NetData::GetAccountId() { return ports::RecentAccountId(); }

void NetData::SetCharacterTotalCombatPower(int64_t to) {
    m_totalCombatPower = to;
    Tell(events::NotiCombatPower);
}
