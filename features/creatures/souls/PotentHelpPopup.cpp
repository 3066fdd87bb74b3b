/*
 * Fills a dialog that explains the potentials of one kind of creature, with a tab for each.
 * LateInit sets the kind and names the tabs. Refresh then walks the soul slots afresh, gathers
 * what main slots and the side slot give to the potential on the selected tab, and hands both
 * results to Show, which fills a list or puts the empty text in its place.
 */
#include "features/creatures/souls/PotentHelpPopup.h"

#include <algorithm>

#include "features/creatures/souls/SoulKinds.h"
#include "platform/text/Format.h"
#include "rules/creatures/SoulWorth.h"
#include "rules/texts/StatTexts.h"
#include "ui/panel/PanelFactory.h"

using creatures::OfKind;
using creatures::TablesOf;
using GameCoreGroupLowData::GetLocaleByTid;

static PanelFactory<UIPotentHelpPopup> factory;

void UIPotentHelpPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    CloseOnDimClick();
    for (ui::Text* heading : {&txtMainOptionTitle, &txtSubOptionTitle}) heading->SetRole(Role::Heading);
}

void UIPotentHelpPopup::LateInit(PortraitCardType of) {
    kind = of;
    std::vector<std::string> names;
    // OfKind turns the card type known at run time into a Kind, so that the tables can be picked
    // at compile time. A tab's position is the potential's place, which Refresh relies on.
    OfKind(kind, [&]<class Kind>(Kind) {
        for (int place = 0; place < int(std::size(TablesOf<Kind>::potentials)); ++place)
            names.emplace_back(TablesOf<Kind>::potentialName(place));
    });
    potentialTabs.SetNames(names, [this](int) { Refresh(); });
    potentialTabs.SelectSilent(0);
}

static void Show(ui::List<UINameValuePairSlot>& list, ui::Text& empty, std::vector<EquipStatPair> stats) {
    // Zeros go first, so that stats of nothing but zeros show the empty text. The count is read
    // before stats moves into the row callback.
    std::erase_if(stats, [](const EquipStatPair& stat) { return !stat.statValue; });
    const int count = int(stats.size());
    empty.SetActive(!count);
    list.SetActive(count);
    list.Fill(count, [stats = std::move(stats)](int at, UINameValuePairSlot& row) {
        const EquipStatPair& stat = stats[size_t(at)];
        row.SetData(ItemHelper::ConvertStatTypeToStatName(stat.statType),
                    "+" + ItemHelper::GetStatPointTypeLocale(stat.statType, stat.statValue));
    });
}

void UIPotentHelpPopup::Refresh() {
    const int place = std::max(potentialTabs.Selected(), 0);
    OfKind(kind, [&]<class Kind>(Kind) {
        txtInfo.Set(GetLocaleByTid(
            platform::Format("CommonUI_0{0}", creatures::SoulViewOf<Kind>::firstExplanation + uint32_t(place))));
        // All souls in main slots count together, then they turn into stats.
        const uint32_t stat = uint32_t(TablesOf<Kind>::firstStat) + uint32_t(place);
        int64_t together = 0;
        std::vector<EquipStatPair> side;
        for (const auto& entry : NetData::GetSoulSlotInfos()) {
            const auto* soul =
                entry->soul_slot_type == TablesOf<Kind>::soulSlot ? TablesOf<Kind>::Owned(entry->equiped_gsn) : nullptr;
            if (!soul) continue;
            const SoulWorth worth = SoulRules<Kind>::WorthOf(soul, entry->slot_id);
            // PotentialOf gives a side slot the place of its potential, and a main slot a negative
            // number. A side slot of place 2 fills the side list on the third tab and adds nothing
            // to the sum.
            if (SoulRules<Kind>::PotentialOf(entry->slot_id) == place) side = worth.stats;
            if (SoulRules<Kind>::PotentialOf(entry->slot_id) >= 0) continue;
            for (const SoulWorth::Potential& one : worth.potentials)
                if (one.place == place) together += one.value;
        }
        Show(mainList, txtMainOptionEmpty, SubstitutesOf(stat, together));
        Show(sideList, txtSubOptionEmpty, std::move(side));
    });
}
