/*
 * Builds names in the colours of their grades, and the text for the classes that may use an item.
 * The StrRich functions find a row, look up its name and hand it with the grade to Coloured, which
 * adds the level and the tags. GetUseClassName works on sets of bits and looks for one name for
 * the whole set before it lists single classes.
 */
#include "rules/texts/RichNames.h"

#include <algorithm>
#include <iterator>

#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/lookups/Pet.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Pet_InfoTable.h"
#include "gamedata/rows/Polymorph_InfoTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "rules/texts/ColourTexts.h"

using namespace GameCoreGroupLowData;

namespace {

constexpr std::string_view kGradeColors[] = {"#d3d3d3", "#19aa5a", "#3095e2", "#da2323", "#bb4bef", "#ffe44d"};

std::string Coloured(uint32_t grade, std::string_view name, uint32_t enchant) {
    // Grade 0 or a missing name gives an empty text, which StrRichSkillName relies on to notice a
    // failure.
    if (!grade || name.empty()) return {};
    std::string level = enchant ? platform::Format("+{0} ", enchant) : std::string();
    return StringHelper::GetColorStringByColorHashCode(UILogic::GradeColor(grade), level.append(name));
}

struct ClassName {
    // A single bit, so that types can be joined into a set.
    uint32_t type;
    const char* textKey;
};
// The bit 16 has no entry, so it isn't part of the full set and adds no name to a list.
constexpr ClassName kClasses[] = {
    {1, "ItemUseClass_001"},   {2, "ItemUseClass_002"},    {4, "ItemUseClass_003"},    {8, "ItemUseClass_004"},
    {32, "ItemUseClass_006"},  {64, "ItemUseClass_007"},   {128, "ItemUseClass_008"},  {256, "ItemUseClass_009"},
    {512, "ItemUseClass_010"}, {1024, "ItemUseClass_011"}, {2048, "ItemUseClass_012"}, {4096, "ItemUseClass_013"},
};
constexpr ClassName kGroups[] = {
    {1, "ItemUseClass_101"}, {2, "ItemUseClass_102"}, {4, "ItemUseClass_103"}, {8, "ItemUseClass_104"}};
constexpr ClassName kGrades[] = {{1, "ItemUseClass_201"}, {2, "ItemUseClass_202"}};

// Joins the bits of the rows: classes 1 and 4 make 5. No rows make 0, which matches nothing, as an
// empty set is answered earlier.
uint32_t ClassesOf(Rows<CharacterTable> rows) {
    uint32_t types = 0;
    for (const CharacterTable* row : rows) types |= row->ClassType;
    return types;
}

}  // namespace

std::string_view UILogic::GradeColor(uint32_t grade) {
    // Grade 8 is held to 6 and takes the last colour. 0 must be sorted out first, since taking 1
    // from it would wrap around.
    return grade ? kGradeColors[std::min<size_t>(grade, std::size(kGradeColors)) - 1] : std::string_view();
}

std::string UILogic::StrRichItemName(uint32_t tid, uint32_t enchant) {
    // The first table that has the id decides, in the order item, pet, polymorph, even if its name
    // turns out empty.
    if (const Item_InfoTable* item = GetItemInfoByTid(tid))
        return Coloured(item->ItemGrade, GetLocaleByTid(item->ItemName), enchant);
    if (const Pet_InfoTable* pet = GetPetInfoByTid(tid))
        return Coloured(pet->Grade, GetLocaleByTid(pet->Name), enchant);
    const Polymorph_InfoTable* polymorph = GetPolymorphInfoByTid(tid);
    return polymorph ? Coloured(polymorph->Grade, GetLocaleByTid(polymorph->Name), enchant) : std::string();
}

std::string UILogic::StrRichSkillName(uint32_t skillId, uint32_t level) {
    const Skill_InfoTable* row = GetSkillInfoBySkillIdNSkillLevel(skillId, level).First();
    const std::string name = row ? Coloured(row->SkillGrade, GetLocaleByTid(row->SkillName), level) : std::string();
    // Unlike the other names, this one is never empty.
    return name.empty() ? "(Error)" : name;
}

std::string UILogic::StrRichBossName(uint32_t monsterTid) {
    const MonsterTable* row = GetMonsterByTid(monsterTid);
    if (!row) return {};
    const auto grade = uint32_t(row->MonsterGrade);
    // A boss above grade 6 gets no text at all, where an item would keep the last colour.
    return grade <= std::size(kGradeColors) ? Coloured(grade, MonsterName(*row), 0) : std::string();
}
std::string UILogic::MonsterName(const MonsterTable& row) {
    const std::string name(GetLocaleByTid(row.Name));
    // A title of "0" means none; otherwise it stands before the name.
    return row.Title == "0" ? name : std::string(GetLocaleByTid(row.Title)) + " " + name;
}

std::string UILogic::GetUseClassName(gamedata::Number classTypes) {
    uint32_t all = 0;
    // Collected from the list, so a new class there counts towards "all" without a change here.
    for (const ClassName& known : kClasses) all |= known.type;
    const auto text = [](const char* key) { return std::string(GetLocaleByTid(key)); };
    if (!classTypes) return text("ItemUseClass_000");
    if (classTypes == all) return text("ItemUseClass_999");
    // The set must equal a group's classes exactly; one class more or less and the search goes on.
    // Groups come before grades, so a set that fits both gets the group's name.
    for (const ClassName& group : kGroups)
        if (ClassesOf(GetCharacterByClassGroup(group.type)) == classTypes) return text(group.textKey);
    for (const ClassName& grade : kGrades)
        if (ClassesOf(GetCharacterByClassGrade(grade.type)) == classTypes) return text(grade.textKey);
    // Lists the classes in the order of kClasses. The spaces of size 1 keep the gaps around the
    // slash narrow, and the first name gets no slash before it.
    std::string names;
    for (const ClassName& known : kClasses)
        if (classTypes & known.type)
            names.append(names.empty() ? "" : "<size=1> </size>/<size=1> </size>")
                .append(GetLocaleByTid(known.textKey));
    return names;
}
