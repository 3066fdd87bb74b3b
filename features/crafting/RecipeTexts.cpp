/*
 * Builds the texts that describe an item or a recipe from table rows and localized strings. The
 * functions change no state, and an empty text means there is nothing to show. LimitsOf joins its
 * parts line by line in a fixed order: limit, end and notice, positions, chance of failure.
 */
#include "features/crafting/RecipeTexts.h"

#include "features/crafting/CraftingRules.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/MakeItem_InfoTable.h"
#include "platform/text/Format.h"

using namespace GameCoreGroupLowData;
using platform::Format;

namespace Crafting {

// Grade 3 gives the name followed by +3, grade 0 the bare name. An unknown item has an empty name.
std::string NameOf(uint32_t item, uint32_t enchantGrade) {
    const Item_InfoTable* row = GetItemInfoByTid(item);
    const std::string name(row ? GetLocaleByTid(row->ItemName) : std::string_view());
    return enchantGrade ? Format("{0} +{1}", name, enchantGrade) : name;
}
int GradeOf(uint32_t item) {
    const Item_InfoTable* row = GetItemInfoByTid(item);
    return row ? int(row->ItemGrade) : 0;
}

std::string LevelsOf(const MakeItem_InfoTable& recipe) {
    const auto& window = recipe.MakeItemLimitPlayerLevel;
    // A 0 leaves that side open: {10, 0} names just the lower bound, {0, 30} just the upper, {10,
    // 30} both. Two zeros, or fewer than two entries, mean no text.
    if (window.size() < 2 || (!window[0] && !window[1])) return {};
    if (!window[1]) return GetLocaleFormatByTid("CommonUI_1158", window[0]);
    if (!window[0]) return GetLocaleFormatByTid("CommonUI_1159", window[1]);
    return GetLocaleFormatByTid("CommonUI_1160", window[0], window[1]);
}

std::string LimitsOf(const MakeItem_InfoTable& recipe) {
    std::string text;
    // Empty parts are skipped, so no blank lines arise.
    const auto add = [&](std::string_view line) {
        if (!line.empty()) text += (text.empty() ? "" : "\n") + std::string(line);
    };
    constexpr const char* kScopes[] = {"CommonUI_1165", "CommonUI_1166", "CommonUI_1167"};
    constexpr const char* kResets[] = {"CommonUI_0609", "CommonUI_0610", "CommonUI_0611"};
    if (const auto left = LeftOfLimit(recipe)) {
        std::string limit;
        // Counts from 1, so 2 picks the second text; 0 or a value past the list adds no word. The
        // reset below works the same way.
        if (const uint32_t scope = recipe.MakeLimitType; scope && scope <= std::size(kScopes))
            limit = Format("{0} ", GetLocaleByTid(kScopes[scope - 1]));
        if (const uint32_t reset = recipe.ResetType; reset && reset <= std::size(kResets))
            limit += Format("{0} ", GetLocaleByTid(kResets[reset - 1]));
        add(limit + Format("{0:N0}/{1:N0}", *left, recipe.MakeLimitCount));
    }
    std::string end;
    // A date of 1970-01-01 stands for no end and is not shown.
    if (!recipe.EndDate.starts_with("1970-01-01")) end = Format("~{0}", recipe.EndDate);
    // Both an empty notice and "0" mean none.
    if (!recipe.Notice.empty() && recipe.Notice != "0") end += GetLocaleByTid(recipe.Notice);
    add(end);
    if (recipe.UseableLimitTarget) {
        constexpr const char* kPositions[] = {"MakeItemLimitTarget_0001", "MakeItemLimitTarget_0002",
                                              "MakeItemLimitTarget_0003"};
        std::string who;
        // Each bit is one position: a value of 5 has bits 0 and 2 set and lists the first and
        // third, with a comma between.
        for (size_t bit = 0; bit < std::size(kPositions); ++bit)
            if (recipe.UseableLimitTarget & 1u << bit)
                who += (who.empty() ? "" : ", ") + std::string(GetLocaleByTid(kPositions[bit]));
        add(Format("{0} {1}", who, GetLocaleByTid("MakeItemLimitTarget_0004")));
    }
    if (CanFail(recipe)) add(GetLocaleByTid("CommonUI_1164"));
    return text;
}

}  // namespace Crafting
