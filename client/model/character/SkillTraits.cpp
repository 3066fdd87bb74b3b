/*
 * Keeps the points of skill traits in a map from preset to trait, and adds them up. Points come in
 * one trait at a time or as a whole preset that replaces the one before; the readers go through
 * GetSkillTraitDataDic.
 */
#include "client/model/character/SkillTraits.h"

#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_TraitTable.h"

static ModelPart<platform::OrderedMap<uint32_t, NetData::SkillTraitPoints>> model;

void NetData::AddSkillTraitData(uint32_t presetIndex, uint32_t traitId, uint32_t points) {
    (*model)[presetIndex].Set(traitId, points);
}
void NetData::SetSkillTraitDataDic(uint32_t presetIndex, SkillTraitPoints points) {
    model->Set(presetIndex, std::move(points));
}
void NetData::SkillTraitClear() { model->Clear(); }
const NetData::SkillTraitPoints& NetData::GetSkillTraitDataDic(uint32_t presetIndex) {
    // Shared by all presets that aren't held, so that reading an unknown one gives an empty list.
    static const SkillTraitPoints none;
    const SkillTraitPoints* preset = model->Find(presetIndex);
    return preset ? *preset : none;
}
uint32_t NetData::GetSkillTraitPoint(uint32_t presetIndex, uint32_t traitId) {
    return GetSkillTraitDataDic(presetIndex).Get(traitId);
}
uint32_t NetData::GetTotalSkillTraitPoint(uint32_t presetIndex) {
    return CountSkillTraitPoints(GetSkillTraitDataDic(presetIndex));
}
uint32_t NetData::CountSkillTraitPoints(const SkillTraitPoints& all) {
    uint32_t total = 0;
    platform::OrderedMap<uint32_t, bool> counted;
    for (const auto& [trait, points] : all) {
        const Skill_TraitTable* row = GameCoreGroupLowData::GetSkillTraitByTid(trait);
        // A trait without a table row counts nothing, and group 0 means that it shares with no
        // other. Of a group, the first in the map's order decides: with 5 and 2 points in one
        // group, 5 count if that trait comes first.
        if (row && (!row->TraitShareGroup || counted.Add(row->TraitShareGroup, true))) total += points;
    }
    return total;
}
