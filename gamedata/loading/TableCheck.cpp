/*
 * Checks rules between particular tables that need code of their own: accessories with items,
 * polymorphs and pets with skills, crests with enchant groups. Each rule gathers the numbers that
 * break it in a Findings, and TableCheck turns those that aren't empty into one line each. The
 * lookups read the installed tables, so these must be installed first.
 */
#include "gamedata/loading/Loading.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Item_AccessoryTable.h"
#include "gamedata/rows/Item_CrestTable.h"
#include "gamedata/rows/Pet_StarGradeTable.h"
#include "gamedata/rows/Polymorph_StarGradeTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;
using namespace GameCoreGroupLowData;

namespace {

// One rule's heading and the numbers that break it, each once, in the order in which they were
// found.
struct Findings {
    const char* what;
    std::vector<uint32_t> tids{};

    void Add(uint32_t tid) {
        if (std::find(tids.begin(), tids.end(), tid) == tids.end()) tids.push_back(tid);
    }
    // 0 means that there is no skill, so it isn't looked up.
    void AddUnknownSkill(uint32_t tid) {
        if (tid && !GetSkillInfoByTid(tid)) Add(tid);
    }
};

}  // namespace

std::vector<std::string> GameCoreGroupLowData::TableCheck() {
    Findings accessories{"Item_AccessoryTable rows without an item"};
    for (auto row : All<Item_AccessoryTable>())
        if (!GetItemInfoByTid(row->TID)) accessories.Add(row->TID);

    Findings conditions{"Polymorph_StarGradeTable rows with unlike numbers of conditions and skills"};
    Findings polymorphSkills{"skills of polymorphs that don't exist"};
    // Conditions and skills are lists that must have equal length.
    for (auto row : All<Polymorph_StarGradeTable>())
        if (row->PolymorphConditionType.size() != row->PolymorphApplySklill.size()) conditions.Add(row->TID);
    // These three columns hold lists of skills and can share one loop through pointers to members;
    // PolymorphBookSklill holds a single skill and needs its own.
    for (auto skills :
         {&Polymorph_StarGradeTable::PolymorphApplySklill, &Polymorph_StarGradeTable::PolymorphSubApplySklill,
          &Polymorph_StarGradeTable::PolymorphQualitySklill})
        for (auto row : All<Polymorph_StarGradeTable>())
            for (uint32_t skill : row->*skills) polymorphSkills.AddUnknownSkill(skill);
    for (auto row : All<Polymorph_StarGradeTable>()) polymorphSkills.AddUnknownSkill(row->PolymorphBookSklill);

    Findings petSkills{"skills of pets that don't exist"};
    for (auto skill : {&Pet_StarGradeTable::PassiveSkillID, &Pet_StarGradeTable::PetSubApplySklill,
                       &Pet_StarGradeTable::PetBookSklill})
        for (auto row : All<Pet_StarGradeTable>()) petSkills.AddUnknownSkill(row->*skill);

    Findings crests{"enchant groups of crests that don't exist"};
    // Names the missing group, not the crest, so several crests with the same bad group give one
    // entry.
    for (auto row : All<Item_CrestTable>())
        if (GetCrestEncahntInfosByEnchantGroup(row->CrestEnchantGroup).empty()) crests.Add(row->CrestEnchantGroup);

    std::vector<std::string> lines;
    for (const Findings& findings : {accessories, conditions, polymorphSkills, petSkills, crests}) {
        if (findings.tids.empty()) continue;
        std::string line = std::string(findings.what) + ": ";
        // Comparing with the first number tells where no comma belongs. This works only because
        // Add keeps each number once.
        for (uint32_t tid : findings.tids) line += (tid == findings.tids[0] ? "" : ", ") + std::to_string(tid);
        lines.push_back(std::move(line));
    }
    return lines;
}
