#pragma once
#include "platform/text/Format.h"
#include "platform/ui/List.h"
#include "rules/creatures/Helpers.h"
#include "rules/creatures/KindTables.h"
#include "views/items/UINameValuePairSlot.h"

// What a creature is worth at a star grade, line for line, and in green by how much it grew since its birth.
using StatLines = ui::List<UINameValuePairSlot>;

struct StatLineText {
    std::string name, value;
};
// What it wasn't born with is all gain, unless only steps count.
StatLineText TextOf(const CreatureStatLine& line, bool gainsNew = true);
std::vector<StatLineText> TextsOf(const std::vector<EquipStatPair>& stats);  // sums, without gains
std::string GainText(int64_t gain);                                          // " (+5)", and nothing for none

void ShowLines(StatLines& list, std::vector<StatLineText> lines);

// Those of the main skill, then those of the other.
template <class Kind>
std::vector<StatLineText> StatTexts(int condition, const typename Kind::StarGrade* base,
                                    const typename Kind::StarGrade* current, bool gainsNew = true) {
    using enum PolymorphAndPetStatGroupType;
    std::vector<StatLineText> lines;
    for (const auto group : {Main, Sub})
        for (const CreatureStatLine& line : CreaturePower<Kind>::GetStatData(group, condition, base, current))
            lines.push_back(TextOf(line, gainsNew));
    return lines;
}

template <class Kind>
std::vector<StatLineText> PotentialTexts(const typename Kind::StarGrade* base,
                                         const typename Kind::StarGrade* current) {
    using Tables = creatures::TablesOf<Kind>;
    std::vector<StatLineText> lines;
    for (int type = 0; current && type < int(std::size(Tables::potentials)); ++type) {
        const int64_t value = current->*Tables::potentials[type], born = base ? base->*Tables::potentials[type] : value;
        lines.push_back(
            {std::string(Tables::potentialName(type)), platform::Format("{0:N0}{1}", value, GainText(value - born))});
    }
    return lines;
}

// The row of the star grade that its species is born with.
template <class Kind>
const typename Kind::StarGrade* BirthRow(uint32_t tid) {
    const auto rows = creatures::TablesOf<Kind>::Lookup::StarGradesOf(tid);
    return creatures::TablesOf<Kind>::Lookup::StarGradeOf(tid, creatures::TablesOf<Kind>::Lookup::MinStarGrade(rows));
}
