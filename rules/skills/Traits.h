#pragma once
#include <vector>

#include "client/model/character/SkillTraits.h"
#include "gamedata/table/Rows.h"

struct Skill_TraitTable;

// What a character may do with its trait points. The points are given: those that are kept, or those that the player
// tries out. The server checks with the same rules.
namespace Traits {

using Points = NetData::SkillTraitPoints;  // by trait
using Changes = platform::OrderedMap<uint32_t, int32_t>;

struct Bearer {
    uint32_t classType = 0, level = 0;
    std::vector<uint32_t> skills;  // that it has learned

    bool Knows(uint32_t skillId) const;
    static Bearer Player();
};

bool IsSkill(const Skill_TraitTable& trait);  // it stands for an active skill and takes no points

// How one comes to a trait.
enum class Way : int8_t {
    SkillMissing,  // it needs a skill that isn't learned
    Closed,
    Reachable,
    Taken,
    Excluded,  // by another one that was taken
};
Way WayTo(const Skill_TraitTable& trait, const Points& points, const Bearer& bearer);
bool IsAvailable(const Skill_TraitTable& trait, const Points& points, const Bearer& bearer);
// Not below what another one that was taken needs, be it of a twin in another class's tree.
bool MayLower(const Skill_TraitTable& trait, const Points& points);

// All that a preset holds once the changes are saved: traits of one share group have equal points.
Points ToSave(const Points& saved, const Changes& changes);

uint32_t PointsOfLevels(uint32_t highestLevel);
uint32_t Spent(const Points& points);  // a share group counts once
bool IsAllowed(const Points& points, const Bearer& bearer);

}  // namespace Traits
