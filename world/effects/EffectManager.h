#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "platform/assets/Asset.h"
#include "platform/base/Bound.h"
#include "platform/math/Vector.h"

class UnitBase;
struct Skill_EffectFXTable;
namespace platform {
class Object;
}

enum class eEffectLimitType : uint8_t { Unlimited, Limit };  // Limit: the same one at most every three seconds

// Starts and ends what flashes, burns and flies. Each running effect has a number.
namespace EffectManager {

constexpr int32_t kNone = -1;  // it was refused
using Started = platform::Bound<void(platform::Object& effect)>;
using Ended = platform::Bound<void()>;  // not when somebody removes it

struct Effect {
    std::string_view name;
    eEffectLimitType limit = eEffectLimitType::Unlimited;
    double seconds = 0;  // until it ends by itself
    float size = 1;
};
int32_t Spawn_Normal(const Effect& effect, platform::Object* parent, Started started = {}, Ended ended = {});
int32_t Spawn_NormalStatic(const Effect& effect, platform::Vector3 at, Started started = {}, Ended ended = {});
// Flies from one to the next, a metre in each fixed step, if it has any speed at all. `reached` is told at each but the
// last, `ended` there.
int32_t Spawn_Targeting(const Effect& effect, float metresPerSecond, platform::Object* from, platform::Object* to,
                        Started started = {}, Ended ended = {});
int32_t Spawn_Chain(const Effect& effect, float metresPerSecond, platform::Object* from,
                    const std::vector<platform::Object*>& targets, Started started = {}, Ended reached = {},
                    Ended ended = {});

bool IsRunning(int32_t number);
void ShowEffect(int32_t number, bool on);             // it goes on unseen
void LifeTimeUpdate(int32_t number, double seconds);  // only ever longer
void RemoveEffect(int32_t number);
void EndLoop(int32_t number);                           // what ends by itself may finish
void RemoveEffectsOf(const platform::Object& leaving);  // all that hang on it and below

// The place on a body that a row of effects names by its number; the unit itself without one.
platform::Object* SocketOf(UnitBase& unit, uint32_t socketType);

// What an ability shows on a unit.
enum class eLoadType : uint8_t { HitEffect, HitEffectLoop, BuffEffect, AreaEffect };
int32_t SpawnAniFxEffect(UnitBase& target, uint32_t abilityTid, int32_t milliseconds, eLoadType type);
// Where a blow will fall. No direction: as the unit looks.
std::vector<int32_t> SpawnIndiCatorEffect(uint32_t abilityTid, UnitBase& unit, platform::Vector3 direction = {});
struct RangeTarget {
    UnitBase *caster = nullptr, *target = nullptr;
    platform::Vector3 place, direction;
};
void SpawnRangeTargetEffect(uint32_t abilityTid, const RangeTarget& where);
void UseItemEffect(UnitBase& unit, const Skill_EffectFXTable& effect);
void CreateEffectInItemTid(uint32_t itemTid);  // of a potion, on the main player

// One for a window, which makes its own copies and ends them itself: ObjectTemplate::AsTemplate(effect)->Make(parent).
void CreateUIEffect(std::string_view name, platform::Bound<void(const platform::AssetRef<>& effect)> loaded);

}  // namespace EffectManager
