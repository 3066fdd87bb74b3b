/*
 * Offers the stats by which a list can be sorted, grouped in tabs, and reports the chosen one
 * through a callback. AwakeInit builds the tabs once from the stat table; LateInit sets callback
 * and current choice and starts with all stats. ShowSelectTabType fills the grid for a tab, and a
 * press goes to SlotCallbackAction.
 */
#include "features/inventory/stats/UIStatSortPopupPanel.h"

#include <algorithm>
#include <map>

#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/StatInfoTable.h"
#include "rules/texts/StatTexts.h"
#include "ui/panel/PanelFactory.h"

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetStatInfoList;

static PanelFactory<UIStatSortPopupPanel> factory;

static constexpr char kAllStats[] = "CommonUI_0085";

void UIStatSortPopupPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    // Keyed by group number, so the tabs come out in that order. emplace keeps the first name
    // found for a group, and group 0 is left out because it stands for all stats.
    std::map<uint32_t, std::string_view> groups;
    for (const StatInfoTable* stat : GetStatInfoList())
        if (stat->CollectionStatSortGroup) groups.emplace(stat->CollectionStatSortGroup, stat->CollectionStatSortName);
    std::vector<Record_DyanmicTabInfo> tabs{{.TabName = std::string(GetLocaleByTid(kAllStats))}};
    for (const auto& [group, name] : groups)
        tabs.push_back({.TabName = std::string(GetLocaleByTid(name)), .Index = int(group)});
    topStatTypeTab.OnInitNonFirstSelect(std::move(tabs), [this](int group) { ShowSelectTabType(uint32_t(group)); });
}

void UIStatSortPopupPanel::LateInit(platform::Bound<void(eActorStat)> chosen, eActorStat current) {
    slotActionCallBack = std::move(chosen);
    statType = current;
    topStatTypeTab.OnTabImageEnable(0);
    ShowSelectTabType(0);
}

void UIStatSortPopupPanel::ShowSelectTabType(uint32_t group) {
    std::vector<const StatInfoTable*> stats;
    for (const StatInfoTable* stat : GetStatInfoList())
        if (stat->CollectionStatSortOn && (!group || stat->CollectionStatSortGroup == group)) stats.push_back(stat);
    // A group has its own order; the list of all goes by TID. Equal keys keep the table's order.
    std::ranges::stable_sort(stats, {}, group ? &StatInfoTable::CollectionStatSortOrder : &StatInfoTable::TID);
    // Has to follow the sort, which reads a field through each pointer. The null row becomes stat
    // 0 below.
    if (!group) stats.insert(stats.begin(), nullptr);  // none of them
    slotGrid.SetScrollItems(int(stats.size()), [this, stats](int index, UIStatSortCheckBox& slot) {
        const StatInfoTable* row = stats[size_t(index)];
        const auto stat = eActorStat(row ? row->StatType : 0);
        slot.statNameText.Set(row ? ItemHelper::ConvertStatTypeToStatName(row->StatType) : GetLocaleByTid(kAllStats));
        slot.selectFrame.SetActive(stat == statType);
        slot.slotToggle.OnClick(ui::Sound::Toggle, [this, stat] { SlotCallbackAction(stat); });
    });
}

void UIStatSortPopupPanel::SlotCallbackAction(eActorStat stat) {
    // Set before the refresh, because the rows compare with it to show their frame.
    statType = stat;
    if (slotActionCallBack(stat)) return Close();
    slotGrid.Refresh();
}
