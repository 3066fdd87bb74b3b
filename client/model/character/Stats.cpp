/*
 * Brings together three sets of numbers: totals sent by the server, which are kept here; base
 * stats and unspent points, which live in the character's own record; and the trial points in
 * tempStatArray. Arrays of four hold strength, dexterity, intelligence and constitution in that
 * order, and the methods rely on it. GetBaseStatPlusTempStat joins a server total with the trial
 * points for it.
 */
#include "client/model/character/Stats.h"

#include <algorithm>
#include <numeric>

#include "client/model/character/CharInfo.h"
#include "platform/base/OrderedMap.h"

static ModelPart<platform::OrderedMap<projectvosk_enum::eActorTotalStat, int32_t>> model;

void NetData::SaveChararacterStatInfos(const std::vector<protocol::Shared<projectvosk_messages::TotalStat>>& totals) {
    for (const auto& total : totals) {
        // Totals that aren't in the list keep their earlier values. A weight of 0 is stored too,
        // but doesn't trigger the inventory event.
        model->Set(total->StatType, total->Stat);
        if (total->StatType == eActorTotalStat::TotalWeight && total->Stat)
            TriggerGlobalEvent(GlobalEventType::Inventory);
    }
}
bool NetData::HasCharacterStat(eActorTotalStat type) { return model->Contains(type); }
int32_t NetData::GetCharacterStatType(eActorTotalStat type) { return model->Get(type); }

void NetData::SetCharInfoBaseStatPoint(
    const std::vector<protocol::Shared<projectvosk_messages::NotiActorStatSet::AddStatMapEntry>>& gains) {
    CharData& character = GetCharInfo();
    uint32_t* const stats[] = {&character.StrStat, &character.DexStat, &character.IntStat, &character.ConStat};
    // The keys of this message run from 2 to 5, so key 3 is index 1, DexStat.
    // ConvertBaseStatToTempArrayIndex takes off 1 instead; the two numberings must not be mixed.
    constexpr int kFirstKey = 2;
    for (const auto& gain : gains) {
        const int at = gain->key - kFirstKey;
        // The value is added to what is there. It passes through int32_t so that a negative one
        // wraps as unsigned and lowers the stat: adding -1 to 10 gives 9.
        if (gain->key.Specified() && gain->value.Specified() && at >= 0 && at < 4)
            *stats[at] += uint32_t(int32_t(float(gain->value)));
    }
}
int32_t NetData::GetCharInfoTotalBaseStatPoints() {
    const CharData& character = GetCharInfo();
    return int32_t(character.StrStat + character.DexStat + character.IntStat + character.ConStat);
}
// Clears the four stats but leaves StatPoint as it is.
void NetData::ResetTotalBaseStats() {
    CharData& character = GetCharInfo();
    character.StrStat = character.DexStat = character.IntStat = character.ConStat = 0;
}

std::array<int32_t, 4> NetData::GetSpentStatPoints() {
    const CharData& character = GetCharInfo();
    return {int32_t(character.StrStat), int32_t(character.DexStat), int32_t(character.IntStat),
            int32_t(character.ConStat)};
}
void NetData::SpendStatPoints(const std::array<int32_t, 4>& points) {
    CharData& character = GetCharInfo();
    character.StrStat += uint32_t(points[0]);
    character.DexStat += uint32_t(points[1]);
    character.IntStat += uint32_t(points[2]);
    character.ConStat += uint32_t(points[3]);
    const int32_t sum = std::accumulate(points.begin(), points.end(), 0);
    // Capped at what is left, because StatPoint is unsigned: with 3 left and 5 spent it ends at 0
    // instead of wrapping.
    character.StatPoint -= std::min(character.StatPoint, uint32_t(sum));
}

int32_t NetData::GetTempStatCount() { return std::accumulate(tempStatArray->begin(), tempStatArray->end(), 0); }
void NetData::ClearTempStatArray() { tempStatArray->fill(0); }
void NetData::ChangeTempStat(int index, int32_t by) {
    // The index isn't checked, so callers have to rule out the -1 of
    // ConvertBaseStatToTempArrayIndex. Points stop at 0, as 2 changed by -5 does, but have no
    // upper limit here.
    int32_t& points = (*tempStatArray)[size_t(index)];
    points = std::max(0, points + by);
}
int NetData::ConvertBaseStatToTempArrayIndex(eActorTotalStat type) {
    return type >= eActorTotalStat::TotalSTR && type <= eActorTotalStat::TotalCON ? int(type) - 1 : -1;
}
int32_t NetData::GetTempBaseStat(eActorTotalStat type) {
    const int index = ConvertBaseStatToTempArrayIndex(type);
    return index < 0 ? 0 : (*tempStatArray)[size_t(index)];
}
int32_t NetData::GetBaseStatPlusTempStat(eActorTotalStat type) {
    // Without a total from the server the answer is 0, even if trial points are set.
    return HasCharacterStat(type) ? GetCharacterStatType(type) + GetTempBaseStat(type) : 0;
}
