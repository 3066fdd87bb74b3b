/*
 * Works out which rune set bonuses a group of worn runes completes, and writes a set's bonus as
 * text. The constructor sorts the runes into groups by set and grade, hands leftovers down to
 * lower grades, then cuts off what still completes nothing. That order matters, since a leftover
 * can only be dropped once no lower grade has taken it. Describe is independent of this and needs
 * only the rows of one completed set.
 */
#include "rules/items/RuneSets.h"

#include <algorithm>

#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "gamedata/rows/Rune_SetOptionTable.h"
#include "platform/text/Format.h"
#include "rules/items/ItemTexts.h"
#include "rules/texts/RichNames.h"
#include "rules/texts/StatTexts.h"

using namespace GameCoreGroupLowData;

namespace {

// The runes of one set group and grade while they are being counted; the grade is that of the
// bonus they go towards, not always that of each rune.
struct Counted {
    uint32_t group = 0;
    uint8_t grade = 0;
    std::vector<uint64_t> runes;

    Rows<Rune_SetOptionTable> Bonus() const { return GetRuneSetOptionInfosBySetGroupNConditionGrade(group, grade); }
    // Runes beyond the last full set: 5 runes with 2 needed leave 1. With needed at 0 there is no
    // bonus to complete, so all are spare, and the division by zero is avoided.
    size_t Spare(size_t needed) const { return needed ? runes.size() % needed : runes.size(); }
};

std::vector<Counted> Count(std::span<const RuneSets::Rune> worn) {
    std::vector<Counted> sets;
    for (const RuneSets::Rune& rune : worn) {
        const Item_InfoTable* item = GetItemInfoByTid(rune.tid);
        const Rune_InfoTable* row = GetRuneInfoByTid(rune.tid);
        const auto options = GetRuneSetOptionInfosBySetID(item && row ? row->SetID : 0);
        // Runes that belong to no set drop out here and so never reach the members.
        if (options.empty()) continue;
        const uint32_t group = options[0]->SetGroup;
        auto set = std::ranges::find_if(
            sets, [&](const Counted& each) { return each.group == group && each.grade == item->ItemGrade; });
        // The insertion may move the vector's storage, so its returned iterator is taken instead
        // of the old one.
        if (set == sets.end()) set = sets.insert(sets.end(), {group, item->ItemGrade, {}});
        set->runes.push_back(rune.gsn);
    }
    // Highest grade first; CarryDown relies on this order to find lower grades behind the current
    // one.
    std::ranges::stable_sort(sets, std::ranges::greater(), &Counted::grade);
    return sets;
}

// Goes from the highest grade down, so runes handed to a lower set are part of its count when its
// own turn comes. With 2 needed, three runes of grade 3 and one of grade 2 become two and two, and
// both sets are complete.
void CarryDown(std::vector<Counted>& sets) {
    for (size_t from = 0; from < sets.size(); ++from) {
        const auto bonus = sets[from].Bonus();
        const size_t needed = bonus.empty() ? 0 : bonus[0]->SetConditionCount, spare = sets[from].Spare(needed);
        if (bonus.empty() || !spare) continue;
        // They stand by grade, so the lowest one that needs some is the last.
        const auto to = std::find_if(sets.rbegin(), sets.rend() - ptrdiff_t(from) - 1, [&](const Counted& lower) {
            // A lower set without an incomplete remainder is passed over, because an extra rune
            // would only be spare there as well.
            return lower.group == sets[from].group && lower.grade < sets[from].grade && lower.Spare(needed);
        });
        // The search ends just before the current set, so hitting that end means no lower set can
        // use the leftovers.
        if (to == sets.rend() - ptrdiff_t(from) - 1) continue;
        auto& runes = sets[from].runes;
        // Copied before they are erased, since erasing first would lose them.
        to->runes.insert(to->runes.end(), runes.begin(), runes.begin() + ptrdiff_t(spare));
        runes.erase(runes.begin(), runes.begin() + ptrdiff_t(spare));
    }
}

}  // namespace

RuneSets::RuneSets(std::span<const Rune> worn) {
    std::vector<Counted> sets = Count(worn);
    CarryDown(sets);
    for (Counted& set : sets) {
        const auto bonus = set.Bonus();
        const size_t needed = bonus.empty() ? 0 : bonus[0]->SetConditionCount;
        // After this the size is an exact multiple of needed, or zero when the set has no bonus.
        set.runes.resize(set.runes.size() - set.Spare(needed));
        // One entry for each full set: 4 runes with 2 needed add the same bonus twice.
        if (needed) completed.insert(completed.end(), set.runes.size() / needed, bonus);
        members.insert(members.end(), set.runes.begin(), set.runes.end());
    }
    // Entries are added only when needed is not zero, so each has a first row to sort by.
    std::ranges::stable_sort(completed, {}, [](const auto& bonus) { return bonus[0]->SetOrderNum; });
}

// Reads the first row for the heading, so the set must not be empty.
std::string RuneSets::Describe(Rows<Rune_SetOptionTable> set) {
    std::string stats;
    const auto add = [&](uint32_t type, double value) {
        if (!stats.empty()) stats += ", ";
        stats += platform::Format(
            "{0} <color=#FFDA5B>{1}{2}</color>", ItemHelper::ConvertStatTypeToStatName(type), value > 0 ? "+" : "",
            ItemHelper::GetStatPointTypeLocale(type, value));
    };
    // Flat values come before rates; a row that has both is told by its flat value alone.
    for (const Rune_SetOptionTable* row : set)
        if (row->StatValue) add(row->StatType, row->StatValue);
    for (const Rune_SetOptionTable* row : set)
        if (!row->StatValue) add(row->StatType, row->StatValueRate);
    return platform::Format("[{0}] <{1}> {2}{3} : {4}", ItemHelper::GetGradeName(set[0]->SetConditionGrade),
                            GetLocaleByTid(set[0]->SetCategoryName), set[0]->SetConditionCount,
                            GetLocaleByTid("CrestTab_002"), stats);
}
