// What the sets give that an item belongs to.
#include "client/model/presets/Presets.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Item_EquipSetTable.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "gamedata/rows/Rune_SetOptionTable.h"
#include "platform/text/Format.h"
#include "rules/items/ItemOptions.h"
#include "rules/texts/ColourTexts.h"
#include "rules/texts/StatTexts.h"

using namespace GameCoreGroupLowData;
using platform::Format;
using projectvosk_enum::eItemCategory;

namespace {

// Goes from the rune's row to its set, then to the options of the set's group at this item's own
// grade, so runes of one set can tell different bonuses. Without a rune row, a set or options at
// that grade, the text is empty.
std::string OfRune(const Item_InfoTable& item) {
    const Rune_InfoTable* rune = GetRuneInfoByTid(item.TID);
    const auto sets = rune ? GetRuneSetOptionInfosBySetID(rune->SetID) : Rows<Rune_SetOptionTable>();
    if (sets.empty()) return {};
    const auto options = GetRuneSetOptionInfosBySetGroupNConditionGrade(sets[0]->SetGroup, item.ItemGrade);
    if (options.empty()) return {};
    // Kept apart so that flat bonuses come before rates, whatever the order of the rows.
    std::string flat, rates;
    for (const Rune_SetOptionTable* option : options) {
        // A StatValue of 0 marks an option that is given as a rate. The sign is written by hand
        // below, which is why the stat text gets the absolute value.
        const double value = option->StatValue ? double(option->StatValue) : double(option->StatValueRate);
        const std::string text =
            (value > 0 ? "+" : "-") + ItemHelper::GetStatPointTypeLocale(option->StatType, std::abs(value));
        (option->StatValue ? flat : rates) +=
            Format("\n{0} {1}", ItemHelper::ConvertStatTypeToStatName(option->StatType),
                   StringHelper::GetColorStringByColorHashCode("#FFDA5B", text));
    }
    return Format("<{0}> {1}{2}", GetLocaleByTid(sets[0]->SetCategoryName), options[0]->SetConditionCount,
                  GetLocaleByTid("CrestTab_002")) +
           flat + rates;
}

std::string OfEquipment(const Item_InfoTable& item) {
    const Item_EquipTable* row = GetItemEquipByTid(item.TID);
    // A SetEquipInfo of 0 means no set and is never looked up.
    const auto steps =
        row && row->SetEquipInfo ? GetItemEquipSetBySetGroup(row->SetEquipInfo) : Rows<Item_EquipSetTable>();
    if (steps.empty()) return {};
    // The parts are counted once, from the first step's list, and this one count decides for every
    // step.
    int worn = 0;
    for (const uint32_t part : steps[0]->SetConditonItemGroup)
        worn += NetData::HasMatchedPresetByTID(NetData::m_PresetIndex, part);

    std::string text(GetLocaleByTid(row->SetName));
    for (const Item_EquipSetTable* step : steps) {
        std::string block(GetLocaleByTid(step->SetStepName));
        // Types and values are parallel lists; stopping at the shorter one keeps an uneven row
        // from being read past its end.
        for (size_t at = 0; at < std::min(step->SetOptionStatType.size(), step->SetOptionStatValue.size()); ++at)
            block += Format("\n{0} <color=#ffda5b>+{1}</color>",
                            ItemHelper::ConvertStatTypeToStatName(step->SetOptionStatType[at]),
                            step->SetOptionStatValue[at]);
        // With 2 parts worn, a step that asks for 2 is shown as it is and one that asks for 4
        // turns grey.
        text += "\n" + (step->SetConditonCount > worn ? Format("<color=#919191>{0}</color>", block) : block);
    }
    return text;
}

}  // namespace

std::string ItemHelper::GetItemSetOptionString(uint32_t tid) {
    const Item_InfoTable* item = GetItemInfoByTid(tid);
    if (!item) return {};
    switch (item->ItemCategory) {
        case eItemCategory::ItemCategory_Rune:
            return OfRune(*item);
        case eItemCategory::ItemCategory_Equip:
            return OfEquipment(*item);
        default:
            return {};
    }
}
