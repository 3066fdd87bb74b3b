/*
 * Shows the rune guide from the rows of one help table. Its categories become the main tabs, a
 * category's subcategories the second row of tabs, and the rows matching both become cards. A
 * choice in one level builds the next.
 */
#include "features/character/UIRuneAllInfoPopup.h"

#include <algorithm>

#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Rune_HelpInfoTable.h"
#include "ui/panel/PanelFactory.h"

using namespace GameCoreGroupLowData;

static PanelFactory<UIRuneAllInfoPopup> factory;

// A text "0" is none.
static std::string Text(std::string_view key) {
    return key.empty() || key == "0" ? std::string() : std::string(GetLocaleByTid(key));
}

// The tabs that the rows name, each once, with the number by which its rows are found.
template <class Number, class Title>
static std::vector<Record_DyanmicTabInfo> TabsOf(Number number, Title title, int category) {
    std::vector<Record_DyanmicTabInfo> tabs;
    for (const Rune_HelpInfoTable* row : GetRuneHelpInfos()) {
        const std::string name = Text(row->*title);
        // Category 0 takes the rows of all categories. Rows sharing a title make one tab, which
        // keeps the number of the first of them.
        if ((category && row->Category != category) || std::ranges::count(tabs, name, &Record_DyanmicTabInfo::TabName))
            continue;
        tabs.push_back({.TabName = name, .Index = row->*number});
    }
    return tabs;
}

void RuneGuideCard::Init(const Rune_HelpInfoTable& row) {
    runeImg.Set({.sprite = std::string(row.RuneIcon), .grade = row.SubCategory});
    runeNameText.Set(Text(row.RuneName));
    std::string info;
    for (const auto& [title, text] : {std::pair(row.Info1Title, row.Info1), std::pair(row.Info2Title, row.Info2),
                                      std::pair(row.Info3Title, row.Info3)}) {
        const std::string heading = Text(title), body = Text(text);
        // A heading without a body is dropped, and a body without a heading stands alone. "A" with
        // "x" and an empty heading with "y" give "A: x" and, on the next line, "y".
        if (!body.empty()) info += (info.empty() ? "" : "\n") + (heading.empty() ? "" : heading + ": ") + body;
    }
    infoText.Set(info);
}

void UIRuneAllInfoPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    CloseOnDimClick();
    cards.SetVarying(true);
}

void UIRuneAllInfoPopup::LateInit() {
    mainDynamicTab.OnInit(TabsOf(&Rune_HelpInfoTable::Category, &Rune_HelpInfoTable::CategoryTitle, 0),
                          [this](int category) { ShowCategory(uint8_t(category)); });
}

void UIRuneAllInfoPopup::ShowCategory(uint8_t category) {
    constexpr uint8_t kSets = 1;
    gradeDynamicTab.SetActive(category != kSets);
    // Sets have no second row of tabs, so their cards are fetched directly, under subcategory 1.
    if (category == kSets) return ShowCards(category, 1);
    gradeDynamicTab.OnInit(TabsOf(&Rune_HelpInfoTable::SubCategory, &Rune_HelpInfoTable::SubCategoryTitle, category),
                           [this, category](int sub) { ShowCards(category, uint8_t(sub)); });
}

void UIRuneAllInfoPopup::ShowCards(uint8_t category, uint8_t subCategory) {
    std::vector<const Rune_HelpInfoTable*> rows;
    for (const Rune_HelpInfoTable* row : GetRuneHelpInfos())
        if (row->Category == category && row->SubCategory == subCategory) rows.push_back(row);
    // Counted before the lambda moves the rows away. The cells keep pointers into the table, not
    // copies of its rows.
    const int count = int(rows.size());
    cards.SetScrollItems(count,
                         [rows = std::move(rows)](int at, RuneGuideCard& card) { card.Init(*rows[size_t(at)]); });
}
