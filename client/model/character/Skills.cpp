/*
 * Holds the learned skills by their id and the passive buffs by their ability. Changes to skills
 * are passed on to the badges as they are stored, while buffs change without an event. The buffs
 * are filtered on their way in, so the readers needn't check their kind.
 */
#include "client/model/character/Skills.h"

#include "client/model/Model.h"
#include "client/reddot/BadgeEvents.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_AbilityTable.h"

using enum eRedDotContentsUpdateType;

namespace {

struct State {
    Records<&NetData::CharacterSkillData::SkillTid> skills;
    Buffs buffs;
};
ModelPart<State> model;

}  // namespace

void NetData::AddSkillInfo(const protocol::Shared<CharacterSkillData>& record) {
    if (!record) return;
    const CharacterSkillData* held = GetSkillInfo(record->SkillTid);
    // Copied before Keep takes in the new record, since held may no longer show the old level
    // afterwards.
    const uint32_t levelBefore = held ? held->SkillLevel : 0;
    auto [skill, isNew] = model->skills.Keep(record);
    // The last value is true just for a known skill whose level changed: 3 to 4 gives Update with
    // true, 4 to 4 Update with false, a new skill Add with false.
    Tell(events::SkillUpdateByRedDot, isNew ? Add : Update, skill->SkillTid,
         !isNew && skill->SkillLevel != levelBefore);
}
void NetData::RemoveSkillInfo(uint32_t skillId) {
    if (model->skills.Remove(skillId)) Tell(events::SkillUpdateByRedDot, Delete, skillId, 0);
}
RecordList<NetData::CharacterSkillData> NetData::GetSkillInfos() { return model->skills.All(); }
NetData::CharacterSkillData* NetData::GetSkillInfo(uint32_t skillId) { return model->skills.Find(skillId); }

void NetData::AddPassiveBuffInfo(uint32_t abilityTid, std::shared_ptr<BuffData> buff) {
    const Skill_AbilityTable* row = GameCoreGroupLowData::GetSkillAbilityByTid(abilityTid);
    // An ability without a table row or of another kind is dropped silently. The kind has to equal
    // PassiveKind, not merely contain its bit.
    if (row && row->AbilityKind == PassiveKind) model->buffs.Set(abilityTid, std::move(buff));
}
void NetData::DeletePassiveBuffInfo(uint32_t abilityTid) { model->buffs.Remove(abilityTid); }
void NetData::ClearPassiveBuffInfo() { model->buffs.Clear(); }
const Buffs& NetData::GetPassiveBuffInfoDic() { return model->buffs; }
