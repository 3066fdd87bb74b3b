#include "world/effects/EffectManager.h"

int32_t EffectManager::Spawn_Normal(const Effect&, platform::Object*, Started, Ended) { return kNone; }
int32_t EffectManager::Spawn_NormalStatic(const Effect&, platform::Vector3, Started, Ended) { return kNone; }

void EffectManager::LifeTimeUpdate(int32_t, double) {}
void EffectManager::RemoveEffect(int32_t) {}

int32_t EffectManager::SpawnAniFxEffect(UnitBase&, uint32_t, int32_t, eLoadType) { return kNone; }
std::vector<int32_t> EffectManager::SpawnIndiCatorEffect(uint32_t, UnitBase&) { return {}; }
void EffectManager::UseItemEffect(UnitBase&, const Skill_EffectFXTable&) {}
