/*
 * Filters the item table by tab and by a comma-separated text, and keeps the list of past
 * searches. Find works out a plain name for each item, lets every term with a prefix narrow the
 * candidates in turn, and then keeps those that carry at least one of the remaining names.
 * Everything skips the text but leaves out some kinds of items. Both return pointers to table
 * rows, sorted by TID. The history is one list for the whole program, changed only through
 * Remember and Forget.
 */
#include "tools/gm/ItemSearch.h"

#include <algorithm>

#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/table/Table.h"
#include "platform/text/Number.h"
#include "protocol/enum.h"

using namespace projectvosk_enum;

namespace {

constexpr size_t kLongestHistory = 21;
std::vector<std::string> prevSearchStrList;

// Names and terms both go through this, so "swordof" finds "Sword of Dawn".
std::string Plain(std::string_view text) { return platform::Replaced(platform::LowerCase(text), " ", ""); }

// Names are worked out once for each search.
struct Candidate {
    const Item_InfoTable* item;
    std::string name;
};
using Candidates = std::vector<Candidate>;

// Normally drops what doesn't match; with isExcluded it drops what does.
template <class Condition>
void KeepIf(Candidates& items, bool isExcluded, Condition matches) {
    std::erase_if(items, [&](const Candidate& item) { return matches(item) == isExcluded; });
}

// Answers whether the term has a prefix. One that excludes a prefix is also taken for a name to exclude.
bool ApplyPrefixes(std::string_view term, Candidates& items) {
    const bool isExcluded = term.starts_with("-");
    // The bool counts as 0 or 1 here, so this cuts off exactly the minus sign, if there is one.
    const std::string_view rest = term.substr(isExcluded);
    const auto has = [](std::string_view text, const std::string& part) { return text.find(part) != text.npos; };
    const auto valueOf = [&](std::string_view prefix) {
        return term.size() > prefix.size() && rest.starts_with(prefix) ? std::optional(Plain(rest.substr(prefix.size())))
                                                                       : std::nullopt;
    };
    bool isKnown = false;
    // A minus sign alone excludes nothing; it is returned as unknown and searched for as a name.
    if (isExcluded && term.size() > 1) {
        isKnown = true;
        KeepIf(items, true, [&, value = Plain(rest)](const Candidate& item) { return has(item.name, value); });
    }
    if (const auto value = valueOf("tid:")) {
        // The digits may stand anywhere in the number: "12" matches both 112 and 120.
        KeepIf(items, isExcluded, [&](const Candidate& item) { return has(std::to_string(item.item->TID), *value); });
        return true;
    }
    if (const auto value = valueOf("grade:")) {
        // A value that isn't a number filters nothing, but the term still counts as handled, so
        // "grade:many" isn't searched for as a name.
        if (const auto grade = platform::ReadNumber<uint8_t>(*value))
            KeepIf(items, isExcluded, [&](const Candidate& item) { return item.item->ItemGrade == *grade; });
        return true;
    }
    return isKnown;
}

bool IsOnTab(const Item_InfoTable& item, int tab) {
    if (tab == 0) return true;
    // An artifact shows on its own tab and on tab 0, but not on the tab of its category.
    return ItemSearch::IsArtifact(item) ? tab == ItemSearch::kArtefacts : item.ItemCategory == eItemCategory(tab);
}

ItemSearch::Items Sorted(ItemSearch::Items items) {
    std::ranges::sort(items, {}, &Item_InfoTable::TID);
    return items;
}

}  // namespace

bool ItemSearch::IsArtifact(const Item_InfoTable& item) { return item.ItemType == eItemType::ItemType_Artifact; }

ItemSearch::Items ItemSearch::Everything(int tab) {
    Items items;
    for (const Item_InfoTable* item : gamedata::All<Item_InfoTable>()) {
        const auto category = item->ItemCategory;
        using enum projectvosk_enum::eItemKind;
        // Find doesn't apply this test, so an item left out here can still be found by searching.
        const bool isMade = category != eItemCategory::ItemCategory_None &&
                            category != eItemCategory::ItemCategory_MissionPass &&
                            item->ItemKind != ItemKind_BettingCoin && item->ItemKind != ItemKind_1vs1AITicket &&
                            item->ItemKind != ItemKind_1vs1AIClassTicket;
        if (isMade && IsOnTab(*item, tab)) items.push_back(item);
    }
    return Sorted(std::move(items));
}

ItemSearch::Items ItemSearch::Find(std::string_view text, int tab) {
    Candidates items;
    for (const Item_InfoTable* item : gamedata::All<Item_InfoTable>())
        items.push_back({item, Plain(GameCoreGroupLowData::GetLocaleByTid(item->ItemName))});
    // Prefixed terms must all hold, while one of these names is enough: "grade:2, sword, shield"
    // gives swords and shields, all of grade 2.
    std::vector<std::string> names;
    for (std::string_view part : platform::Split(text, ",")) {
        const std::string term = platform::LowerCase(platform::Trimmed(part));
        // Empty terms are skipped, so an empty text leaves every item of the tab.
        if (!term.empty() && !ApplyPrefixes(term, items)) names.push_back(Plain(term));
    }
    Items found;
    for (const Candidate& item : items) {
        const bool isNamed = names.empty() || std::ranges::any_of(names, [&](const std::string& name) {
                                 return item.name.find(name) != std::string::npos;
                             });
        if (isNamed && IsOnTab(*item.item, tab)) found.push_back(item.item);
    }
    return Sorted(std::move(found));
}

const std::vector<std::string>& ItemSearch::History() { return prevSearchStrList; }

void ItemSearch::Remember(std::string_view text) {
    // Taking out an equal entry first moves a repeated search to the front instead of listing it
    // twice. It also means that the list grows by one at most, so a single pop_back is enough to
    // keep the limit.
    Forget(std::string(text));
    prevSearchStrList.emplace(prevSearchStrList.begin(), text);
    if (prevSearchStrList.size() > kLongestHistory) prevSearchStrList.pop_back();
}

void ItemSearch::Forget(const std::string& text) { std::erase(prevSearchStrList, text); }
