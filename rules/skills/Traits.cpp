/*
 * Judges which traits a character can take, lower and save, from points and a bearer that the
 * caller hands in. WayTo weighs the conditions between traits, IsAvailable adds class and level,
 * and IsAllowed puts each entry of a whole set through that. ToSave builds such a set from kept
 * points and changes, and gives twins of a share group equal points, as IsAllowed demands.
 */
#include "rules/skills/Traits.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Skills.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/LevelTable.h"
#include "gamedata/rows/Skill_TraitTable.h"
#include "platform/base/Log.h"

using namespace GameCoreGroupLowData;

namespace {

// A zero in the list names no trait and is passed over.
bool IsExcluded(const Skill_TraitTable& trait, const Traits::Points& points) {
    return std::ranges::any_of(trait.NotDuplicateTraitID,
                               [&](uint32_t other) { return other && points.Get(other) > 0; });
}

}  // namespace

namespace Traits {

bool Bearer::Knows(uint32_t skillId) const { return std::ranges::find(skills, skillId) != skills.end(); }
Bearer Bearer::Player() {
    Bearer player{NetData::GetMyClassType(), NetData::GetCharInfoCurrentLevel(), {}};
    for (const auto& skill : NetData::GetSkillInfos()) player.skills.push_back(skill->SkillTid);
    return player;
}

bool IsSkill(const Skill_TraitTable& trait) {
    constexpr uint8_t kActiveSkill = 1;
    return trait.TraitKind == kActiveSkill;
}

// The conditions are alternatives: one that is met is enough. A zero counts as met, so a root
// carries a zero, while an empty list stays Closed. The loop goes on after a match, because a
// later condition on an unlearned skill still makes it SkillMissing.
Way WayTo(const Skill_TraitTable& trait, const Points& points, const Bearer& bearer) {
    if (IsExcluded(trait, points)) return Way::Excluded;
    Way way = Way::Closed;
    for (size_t at = 0; at < trait.PreConditionTraitID.size(); ++at) {
        const uint32_t needed = trait.PreConditionTraitID[at];
        if (!needed) {
            way = Way::Reachable;
            continue;
        }
        if (at >= trait.PreConditionTraitLevel.size()) {
            platform::Log::Error("Traits", "{} needs {} at no level", trait.TID, needed);
            continue;
        }
        const Skill_TraitTable* row = GetSkillTraitByTid(needed);
        // Skills take no points, so what the bearer has learned decides here; a needed level of 0
        // then passes the comparison below.
        if (row && IsSkill(*row) && !bearer.Knows(row->BaseSkillID)) return Way::SkillMissing;
        if (points.Get(trait.TID) > 0)
            way = Way::Taken;
        else if (points.Get(needed) >= trait.PreConditionTraitLevel[at])
            way = Way::Reachable;
    }
    return way;
}

bool IsAvailable(const Skill_TraitTable& trait, const Points& points, const Bearer& bearer) {
    const Way way = WayTo(trait, points, bearer);
    return trait.ConditionClass & bearer.classType && bearer.level >= trait.OpenCharacterLevel &&
           (way == Way::Reachable || way == Way::Taken);
}

bool MayLower(const Skill_TraitTable& trait, const Points& points) {
    const uint32_t now = points.Get(trait.TID);
    // Group 0 means no group. Without that test, traits outside of groups would all count as twins
    // of each other.
    const auto isSame = [&](uint32_t tid) {
        const Skill_TraitTable* other = tid == trait.TID ? &trait : GetSkillTraitByTid(tid);
        return other && (other == &trait || (trait.TraitShareGroup && other->TraitShareGroup == trait.TraitShareGroup));
    };
    // Looks for a taken trait that needs at least the points held now, since one less would fall
    // short. For a need of 2, 3 points may be lowered (2 >= 3 fails) and 2 may not.
    return std::ranges::none_of(points, [&](const auto& taken) {
        const Skill_TraitTable* other = taken.second ? GetSkillTraitByTid(taken.first) : nullptr;
        if (!other || isSame(other->TID)) return false;
        const auto& needed = other->PreConditionTraitID;
        const size_t at = size_t(std::ranges::find_if(needed, isSame) - needed.begin());
        return at < std::min(needed.size(), other->PreConditionTraitLevel.size()) &&
               other->PreConditionTraitLevel[at] >= now;
    });
}

Points ToSave(const Points& saved, const Changes& changes) {
    Points merged = saved;
    // Clamped at 0, as a negative sum would wrap to a huge unsigned level.
    for (const auto& [trait, change] : changes)
        merged.Set(trait, uint32_t(std::max(0, int32_t(merged.Get(trait)) + change)));
    // Runs once the sums are complete. A change of 0 must not be copied: with twins 5 and 6 at 2
    // and changes of 0 and +1, 5 coming first would put 6 back to 2.
    for (const auto& [trait, change] : changes)
        if (change)
            for (const Skill_TraitTable* twin : GetSkillTraitShareGroupListByTid(trait))
                merged.Set(twin->TID, merged.Get(trait));
    // IsAllowed refuses an entry with no points, so none may stay in the set.
    merged.RemoveIf([](uint32_t, uint32_t level) { return !level; });
    return merged;
}

uint32_t PointsOfLevels(uint32_t highestLevel) {
    uint32_t sum = 0;
    for (const LevelTable* level : GetLevelList())
        if (level->Level <= highestLevel) sum += level->GetTraitPoint;
    return sum;
}

uint32_t Spent(const Points& points) { return NetData::CountSkillTraitPoints(points); }

bool IsAllowed(const Points& points, const Bearer& bearer) {
    return std::ranges::all_of(points, [&](const auto& entry) {
        const auto& [tid, level] = entry;
        const Skill_TraitTable* trait = GetSkillTraitByTid(tid);
        if (!trait || !level || level > trait->TraitMaxLevel || IsSkill(*trait)) return false;
        // Whether it could be reached without itself. Of a share group one that can be reached speaks for all.
        Points others = points;
        // With its own points left in, WayTo could answer Taken without comparing the needed
        // level.
        others.Remove(tid);
        const auto twins = GetSkillTraitShareGroupListByTid(tid);
        if (twins.empty()) return IsAvailable(*trait, others, bearer);
        for (const Skill_TraitTable* twin : twins) others.Remove(twin->TID);
        return std::ranges::all_of(twins, [&](const auto* twin) { return points.Get(twin->TID) == level; }) &&
               std::ranges::any_of(twins, [&](const auto* twin) { return IsAvailable(*twin, others, bearer); });
    });
}

}  // namespace Traits
