/*
 * Holds the server's latest word on the character's options, one record per type, and on city
 * experience for this week and the last. The weekly records are copied by value, so their getters
 * have something to refer to even before the server has spoken. A null record changes nothing.
 */
#include "client/model/contents/GameOptions.h"

namespace {

struct State {
    Records<&NetData::GameOptionInfoData::GameOptionType> options;
    NetData::WeeklyCityExpData thisWeek, lastWeek;
};
ModelPart<State> model;

}  // namespace

void NetData::AddGameOptionInfo(const protocol::Shared<GameOptionInfoData>& record) {
    if (record) model->options.Keep(record);
}
void NetData::RemoveGameOptionInfo(eGameOptionType type) { model->options.Remove(type); }
RecordList<NetData::GameOptionInfoData> NetData::GetGameOptionInfos() { return model->options.All(); }
NetData::GameOptionInfoData* NetData::GetGameOptionInfo(eGameOptionType type) { return model->options.Find(type); }
bool NetData::IsGameOptionOn(eGameOptionType type, bool otherwise) {
    const auto* known = GetGameOptionInfo(type);
    // Only the value 1 means on: a held 0 or 2 gives false, whatever `otherwise` says.
    return known ? known->OptionValue == 1 : otherwise;
}

void NetData::SetWeeklyCityExpInfo(const protocol::Shared<WeeklyCityExpData>& record) {
    if (record) model->thisWeek = *record;
}
void NetData::SetPrevWeeklyCityExpInfo(const protocol::Shared<WeeklyCityExpData>& record) {
    if (record) model->lastWeek = *record;
}
const NetData::WeeklyCityExpData& NetData::GetWeeklyCityExpInfo() { return model->thisWeek; }
const NetData::WeeklyCityExpData& NetData::GetPrevWeeklyCityExpInfo() { return model->lastWeek; }
