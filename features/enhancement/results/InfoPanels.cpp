/*
 * Fills three panels: the stats of a piece with the gain of each grade, the options a scroll may
 * give with their ranges, and a short notice of an attribute change that closes by itself. The
 * first two collect Line records and pass them to ShowLines, which writes a row whenever the list
 * asks for one. Gains are not read from a table here but found by comparing the stat sheets of
 * neighbouring grades.
 */
#include "features/enhancement/results/InfoPanels.h"

#include <algorithm>

#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_EquipEnchantTable.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_MagicEnchantGroupTable.h"
#include "platform/text/Format.h"
#include "rules/items/StatRanges.h"
#include "rules/items/StatSheet.h"
#include "rules/texts/StatTexts.h"
#include "ui/panel/PanelFactory.h"

using namespace GameCoreGroupLowData;
using ItemHelper::ConvertStatTypeToStatName;
using ItemHelper::GetStatPointTypeLocale;
using platform::Format;

static PanelFactory<UIEquipEnchantInfoPanel> gradesFactory;
static PanelFactory<UIEquipSpellInfoPanel> spellFactory;
static PanelFactory<UIElementResultPanel> elementFactory;

struct Line {
    std::string name, value, gain;
};
static void ShowLines(RondoRect<UINameValuePairSlot>& list, std::vector<Line> lines) {
    // Read before the call below, because the order in which arguments are evaluated is not fixed
    // and the capture empties the vector.
    const int count = int(lines.size());
    list.SetScrollItems(count, [lines = std::move(lines)](int at, UINameValuePairSlot& row) {
        const Line& line = lines[size_t(at)];
        row.SetData(line.name, line.value, line.gain);
    });
}

void UIEquipEnchantInfoPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    CloseOnDimClick();
}

// All of it by name: damage first.
static std::vector<std::pair<std::string, EquipStatPair>> StatsOf(const InvenSlotData& item, uint32_t grade) {
    std::vector<std::pair<std::string, EquipStatPair>> stats;
    const auto sheet = ItemHelper::GetEquipmentEquipOption(item.tid, grade, item.powerID);
    // Without a sheet the list is empty, and the panel then has no stat rows for that grade.
    if (!sheet) return stats;
    if (sheet->weaponAttackKind) {
        // Damage goes in with type 0, so its two entries can be told apart by name alone. Sheet
        // entries of type 0 are skipped below, which keeps that type for damage.
        stats.push_back({std::string(GetLocaleByTid("CommonUI_0926")), {0, int32_t(sheet->weaponAttackMin)}});
        stats.push_back({std::string(GetLocaleByTid("CommonUI_0927")), {0, int32_t(sheet->weaponAttackMax)}});
    }
    for (const EquipStatPair& stat : sheet->statPairList)
        if (stat.statType) stats.push_back({std::string(ConvertStatTypeToStatName(stat.statType)), stat});
    return stats;
}
static std::string Shown(const EquipStatPair& stat) {
    return stat.statType ? GetStatPointTypeLocale(stat.statType, stat.statValue) : Format("{0:N0}", stat.statValue);
}

void UIEquipEnchantInfoPanel::LateInit(InvenSlotData item) {
    itemIcon.Init_View(item);
    ui::ShowItemName(itemNameText, item);
    const Item_EquipTable* row = GetItemEquipByTid(item.tid);
    // An item without a power takes that of the owned piece, or else the lowest of its power
    // group, or 0 if it has no table row. StatsOf needs it for every sheet that follows.
    if (!item.powerID) {
        const NetData::EquipmentData* owned = item.GetEquipmentData();
        item.powerID = owned ? uint32_t(owned->PowerId)
                       : row ? GetItemEquipPowerMinPowerByPowerGroup(row->PowerGroup)
                             : 0;
    }
    std::vector<Line> lines;
    for (const auto& [name, stat] : StatsOf(item, item.enchant)) lines.push_back({name, Shown(stat), {}});
    // The comparison starts from +0 and not from the present grade, so the list covers the whole
    // path whatever the piece has reached.
    auto before = StatsOf(item, 0);
    // Without a table row there are no grade sections, just the present stats above.
    for (uint32_t grade = 1; row && grade <= row->MaxEnchantGrade; ++grade) {
        auto now = StatsOf(item, grade);
        lines.push_back({FontColor::Coloured(GetLocaleFormatByTid("CommonUI_1329", grade), 2), {}, {}});
        for (const auto& [name, stat] : now) {
            // The main option flag is compared too, so a main and an additional stat of one type
            // are not subtracted from each other.
            const auto same = std::ranges::find_if(before, [&name = name, &stat = stat](const auto& each) {
                // Only damage has no type.
                return each.second.statType == stat.statType && each.second.isMainOption == stat.isMainOption &&
                       (stat.statType || each.first == name);
            });
            const bool isNew = same == before.end();
            EquipStatPair more = stat;
            // Minimum damage of 10 at +1 and 13 at +2 leaves 3 to show under +2. A stat that was
            // absent at the grade before keeps its full value and gets the other label.
            if (!isNew) more.statValue -= same->second.statValue;
            // A stat that stays the same gets no line, and one that disappears is not listed
            // either, as the loop runs over the new sheet.
            if (more.statValue)
                lines.push_back(
                    {name,
                     {},
                     Format("+{0} {1}", Shown(more), GetLocaleByTid(isNew ? "CommonUI_0031" : "CommonUI_1330"))});
        }
        // Has to wait until the loop is over, since its search runs through the old sheet.
        before = std::move(now);
    }
    ShowLines(optionList, std::move(lines));
}

void UIEquipSpellInfoPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    CloseOnDimClick();
}

void UIEquipSpellInfoPanel::LateInit(InvenSlotData item, InvenSlotData scroll) {
    itemIcon.Init_View(scroll);
    ui::ShowItemName(itemNameText, scroll);
    const Item_InfoTable* row = scroll.GetItemTableData();
    itemDesText.Set(row ? GetLocaleByTid(row->ItemDes) : std::string_view());
    std::vector<Line> lines;
    std::vector<uint32_t> known;
    // The options depend on the piece's present grade as well as on its kind; without a matching
    // row, group 0 is looked up.
    const Item_EquipEnchantTable* step = GetItemEquipEnchantByEquipTidNEnchantGrade(item.tid, item.enchant);
    for (const auto* option : GetItemMagicEnchantGroupByGroup(step ? step->MagicEnchantGroup : 0)) {
        const uint32_t stat = option->StatType;
        // Just options for the scroll's own grade count, and the first one of each stat settles
        // it. Further rows with that stat would repeat the same range, because the range is asked
        // for by stat and not by row.
        if (option->ConditionMaterialItemGrade != scroll.GetItemGrade() || std::ranges::count(known, stat)) continue;
        known.push_back(stat);
        // A stat without a range is left out, though it is already marked as known.
        if (const auto range = ItemHelper::GetStatMinMax(item.tid, item.enchant, scroll.GetItemGrade(), stat))
            lines.push_back({std::string(ConvertStatTypeToStatName(stat)),
                             Format("{0} ~ {1}", GetStatPointTypeLocale(stat, range->minStatValue),
                                    GetStatPointTypeLocale(stat, range->maxStatValue)),
                             {}});
    }
    ShowLines(optionList, std::move(lines));
}

void UIElementResultPanel::LateInit(AttributeChange change) {
    titleText.Set(GetLocaleByTid(change.titleKey));
    changeText.Set(Format("{0}  >  {1}", AttributeText(change.typeBefore, change.gradeBefore),
                          AttributeText(change.type, change.grade)));
    StopRoutine("Leave");  // that of the change before
    Run(Leave(), "Leave");
}

// The two seconds count from the latest LateInit, which stops the earlier run. Otherwise a wait
// with half a second left would close the new text after that half second.
Routine UIElementResultPanel::Leave() {
    co_await platform::Seconds(2);
    Close();
}
