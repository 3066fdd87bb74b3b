// Skills that are new, until they are looked at, and those that can be enhanced with what is in the bag.
#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Skills.h"
#include "client/model/creatures/Creatures.h"
#include "client/reddot/ReddotMgr.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Skill_EnchantTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "rules/skills/SkillChecks.h"
#include "rules/skills/SkillEnchant.h"

using namespace GameCoreGroupLowData;
using enum eEventType;

namespace {

// The next step of each skill the player has, from its present level. A skill for which the lookup
// finds no step, as at its highest level, is left out.
std::vector<const Skill_EnchantTable*> Steps() {
    std::vector<const Skill_EnchantTable*> steps;
    for (const auto& skill : NetData::GetSkillInfos())
        if (const auto* step = SkillLogic::GetEnchantStep(skill->SkillTid, skill->SkillLevel)) steps.push_back(step);
    return steps;
}

// True if the skill has a row of this level for the player's class.
bool SuitsClass(const Skill_EnchantTable& step) {
    return GetSkillInfoBySkillIdNSkillLevelNClassType(step.SkillID, step.SkillLevel, NetData::GetMyClassType());
}

// Things come and go all the time, and most are no price of a skill.
bool IsPrice(uint32_t itemTid) {
    const Item_InfoTable* item = GetItemInfoByTid(itemTid);
    return item && std::ranges::any_of(Steps(), [&](const Skill_EnchantTable* step) {
               // The two prices are matched differently: the cost item by its own Tid, the
               // material by its group, as EnchantItemID holds a group. With group 500, items 501
               // and 502 both match. An item of group 0 has none and must not match a step whose
               // EnchantItemID is 0.
               return step->EnchantCostItemID == itemTid || (item->ItemGroup && step->EnchantItemID == item->ItemGroup);
           });
}

ReddotMgr::Ids Enchantable() {
    ReddotMgr::Ids skills;
    if (GetContentsIsOpenByContentsType(eContentsType::SkillEnchant))
        for (const Skill_EnchantTable* step : Steps())
            if (SuitsClass(*step) && !SkillLogic::FirstMissingForEnchant(*step)) skills.push_back(step->SkillID);
    return skills;
}

// The skills that a creature's soul lends; value is its serial.
std::vector<uint32_t> SoulSkills(const ReddotMgr::Change& change) {
    constexpr uint64_t kPolymorph = 1;
    // Any other subValue is read as a pet.
    if (change.subValue == kPolymorph) {
        const auto* polymorph = NetData::GetPolymorphData(change.value);
        // A creature that is no longer in the player's data lends nothing, and the badges stay as
        // they are.
        return polymorph ? SkillLogic::GetPolymorphSoulSkillListByTidNStarGrade(polymorph->Tid, polymorph->Grade)
                         : std::vector<uint32_t>();
    }
    const auto* pet = NetData::GetPetData(change.value);
    return pet ? SkillLogic::GetPetSoulSkillListByTidNStarGrade(pet->Tid, pet->Grade) : std::vector<uint32_t>();
}

// Keeps two lists: sub has the new skills and is changed event by event, main has those that can
// be enhanced and is worked out afresh. What value means depends on the event: a skill's id, a
// creature's serial or an item's Tid.
ReddotMgr::Rule skills{eReddotContentsType::Skill,
                       {SkillAdd, SkillDelete, SkillUpdate, ItemAdd, ItemUpdate, ItemDelete, PolymorphSoulEquip,
                        PolymorphSoulUnEquip},
                       [](const ReddotMgr::Change& change, ReddotMgr::Values& values) {
                           if (!GetContentsIsOpenByContentsType(eContentsType::Skill)) {
                               // While skills are closed, both lists are emptied, whatever the
                               // event was.
                               values = {};
                               return;
                           }
                           switch (change.event) {
                               case SkillAdd:
                                   values.sub.push_back(change.value);
                                   break;
                               case SkillDelete:
                                   std::erase(values.sub, change.value);
                                   break;
                               case PolymorphSoulEquip:
                               case PolymorphSoulUnEquip:
                                   for (const uint32_t tid : SoulSkills(change))
                                       if (const Skill_InfoTable* row = GetSkillInfoByTid(tid);
                                           row && SkillLogic::IsPolymorphPetSkillBySkillTid(tid)) {
                                           // Erased in both cases, so that a soul equipped again
                                           // doesn't list its skill twice. The souls give Tids,
                                           // but the list holds SkillIDs.
                                           std::erase(values.sub, uint64_t(row->SkillID));
                                           if (change.event == PolymorphSoulEquip) values.sub.push_back(row->SkillID);
                                       }
                                   // Leaves main alone: a lent skill changes nothing about prices.
                                   return;
                               case ItemAdd:
                               case ItemUpdate:
                               case ItemDelete:
                                   // Spares the check of all skills when the item has no part in
                                   // any price.
                                   if (!IsPrice(uint32_t(change.value))) return;
                                   break;
                               default:
                                   break;
                           }
                           // Replaced as a whole, so that a skill drops out once its price is no
                           // longer in the bag. SkillUpdate needs nothing but this.
                           values.main = Enchantable();
                       }};

}  // namespace
