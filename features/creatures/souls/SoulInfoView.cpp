/*
 * Shows one soul, or an empty slot, as a card with its potentials, stats, slot bonus and skills.
 * Show asks SoulRules for the worth of the soul in the given slot once and hands that result to
 * ShowStats, ShowBonus and ShowSkills, so the parts agree with one another. Bonus and skills share
 * one place in the view, and ShowGroup picks between them by the chosen tab. Pets and polymorphs
 * run through the same code; what differs between them comes from tables chosen by Kind.
 */
#include <algorithm>

#include "features/creatures/info/CreatureSkillPopup.h"
#include "features/creatures/souls/SoulEquipPopup.h"
#include "platform/text/Format.h"
#include "rules/texts/StatTexts.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;
using platform::Format;

// bonusList and skillGroup have the same rectangle, so only one of them may be active at a time;
// ShowGroup sees to that. The places in skillLayout count from the corner of skillGroup, not of
// the view.
static const ui::LayoutFile layout{"SoulInfoView", R"(
    size      420x470
    topleft   0,0    card~item 84x84
    topleft   98,0   nameText~text.hero 280x30
    topleft   98,32  potentialTitle~text.caption 140x24
    topleft   244,32 potentialValue~text.value 120x24
    topleft   98,56  combatPower~none 322x28
    topleft   0,92   listTitle~text.caption 420x24
    topleft   0,116  potentialList~none 420x130
    topleft   0,250  statTitle~text.caption 420x24
    topleft   0,274  statList~none 420x78
    topleft   0,362  groupTabs~tabs.small 420x32
    topleft   0,402  bonusList~none 420x68
    topleft   0,402  skillGroup~none 420x68
)"},
    skillLayout{"SoulInfoView.skillGroup", R"(
    size      420x68
    topleft   0,0    skillList~none 420x66
    topleft   0,4    noSkillText~text.muted 420x24
)"};

SoulInfoView::SoulInfoView(ui::Node* parent, const char* name) : View(parent, name) {
    groupTabs.SetKeys({"CommonUI_0560", "CommonUI_0506"}, [this](int) { ShowGroup(); });
    groupTabs.SelectSilent(0);
    // Called directly so that one of the two overlapping groups is hidden even before the first
    // Show.
    ShowGroup();
    skillList.SetHorizontal(true);
    skillList.SetCell({64, 64});
    skillList.SetSpacing(8);
}

void SoulInfoView::ShowGroup() {
    const bool isBonus = groupTabs.Selected() == 0;
    bonusList.SetActive(isBonus);
    skillGroup.SetActive(!isBonus);
}

// The text holds the size without a sign; the sign and colour come from the change. A change of
// -30 with the text "30" gives " (-30)" in colour 1, a gain gets colour 2, and no change gives an
// empty string.
static std::string Difference(const std::string& text, int64_t change) {
    if (!change) return {};
    return FontColor::Coloured(Format(change > 0 ? " (+{0})" : " (-{0})", text), change > 0 ? 2 : 1);
}

// Either soul may be null: without the first the view shows an empty slot, without the second
// there is nothing to compare with.
template <class Kind>
void SoulInfoView::Show(uint32_t slot, const typename Kind::Record* soul, const typename Kind::Record* now) {
    using Tables = creatures::TablesOf<Kind>;
    // Negative for a slot that counts all potentials, otherwise the place of the one potential it
    // counts. Title, empty rows and bonus texts all branch on this.
    const int only = SoulRules<Kind>::PotentialOf(slot);
    const SoulWorth worth = SoulRules<Kind>::WorthOf(soul, slot);
    const auto* info = soul ? gamedata::Find<typename Kind::Info>(soul->Tid) : nullptr;
    card.Init({.cardType = Tables::cardType, .gsn = soul ? uint64_t(soul->Gsn) : 0});
    if (!soul) card.Clear();
    nameText.SetText(GetLocaleByTid(info ? std::string_view(info->Name) : creatures::SoulViewOf<Kind>::noSoul));
    nameText.OnColorChangerByGrade(info ? info->Grade : 0);
    potentialTitle.Set(only < 0 ? GetLocaleByTid("CommonUI_0651") : std::string_view(Tables::potentialName(only)));
    potentialText.Set(Format("{0:N0}", worth.decides));
    soul ? combatPower.Init(uint64_t(worth.power.Floor()), true, true) : combatPower.Clear();

    auto potentials = worth.potentials;
    // An empty slot still lists its potentials by name: all of them, or just the one that counts.
    // With only at 2 the loop runs once, for place 2.
    if (!soul)
        for (int place = only < 0 ? 0 : only; place < (only < 0 ? int(std::size(Tables::potentials)) : only + 1);
             ++place)
            potentials.push_back({.place = place});
    // Counted before the move in the next statement. Arguments have no fixed order of evaluation,
    // so size() beside the moving capture could read an emptied vector.
    const int count = int(potentials.size());
    potentialList.SetScrollItems(count, [potentials = std::move(potentials)](int at, UINameValuePairSlot& row) {
        const auto& one = potentials[size_t(at)];
        // The value already includes the bonus. With 120 in total and 100 of its own, the row
        // reads 120 and (+20).
        const int64_t bonus = one.value - one.own;
        row.SetData(Tables::potentialName(one.place), Format("{0:N0}", one.value),
                    bonus ? Format("(+{0:N0})", bonus) : "");
    });

    // A soul already in the slot is not compared with itself: null goes in for it here, and the
    // flag passed to ShowStats is false.
    const auto before = SoulRules<Kind>::WorthOf(soul == now ? nullptr : now, slot).stats;
    ShowStats(worth.stats, before, now && soul != now);
    ShowBonus<Kind>(worth, only);
    ShowSkills<Kind>(worth, soul ? uint64_t(soul->Gsn) : 0);
    noSkillText.SetKey(creatures::SoulViewOf<Kind>::noSkills);
    ShowGroup();
}

// Beside those of the soul in the slot. What only that one adds would be lost.
void SoulInfoView::ShowStats(std::vector<EquipStatPair> stats, std::vector<EquipStatPair> before, bool isCompared) {
    // Adding zero gives a line to each stat that only the other soul has. If that soul adds 50 of
    // such a stat, the line shows 0 with a loss of 50.
    for (const EquipStatPair& stat : before) ItemHelper::AddStat(stats, {stat.statType, 0});
    const int lines = int(stats.size());
    statList.SetScrollItems(lines, [stats = std::move(stats), before, isCompared](int at, UINameValuePairSlot& row) {
        const EquipStatPair& stat = stats[size_t(at)];
        const auto same = std::ranges::find(before, stat.statType, &EquipStatPair::statType);
        // A stat the other soul lacks counts as 0 there, so its whole value is the gain.
        const int64_t change = int64_t(stat.statValue) - (same == before.end() ? 0 : same->statValue);
        std::string text = ItemHelper::GetStatPointTypeLocale(stat.statType, stat.statValue);
        if (isCompared)
            text += Difference(ItemHelper::GetStatPointTypeLocale(stat.statType, double(std::abs(change))), change);
        row.SetData(ItemHelper::ConvertStatTypeToStatName(stat.statType), text);
    });
}

// Once where all potentials get the same, else in their order.
static std::string TextOf(const std::vector<float>& rates) {
    // Equal rates are written once: 0.05 and 0.05 give "+5%", while 0.05 and 0.1 give "+5 / 10%".
    const bool isOne = std::ranges::all_of(rates, [&](float rate) { return rate == rates[0]; });
    std::string text;
    for (size_t at = 0; at < (isOne ? std::min<size_t>(1, rates.size()) : rates.size()); ++at)
        text += Format(at ? " / {0:0.#}" : "+{0:0.#}", double(rates[at]) * 100);
    return text + "%";
}

// The step that holds, or the first, and the next one, if there is one.
template <class Kind>
void SoulInfoView::ShowBonus(const SoulWorth& worth, int only) {
    const int count = int(worth.tiers.size());
    // A single step that already holds means there is none after it. The flag then counts as 1
    // below, making room for one more row, the closing text at index count.
    const bool isHighest = count == 1 && worth.hasBonus;
    const int reached = worth.bonusGrade + isHighest;
    bonusList.Fill(count + isHighest, [=](int at, UINameValuePairSlot& row) {
        if (at == count) return row.SetData(GetLocaleByTid("CommonUI_1233"), "");
        const SoulWorth::Tier& tier = worth.tiers[size_t(at)];
        const std::string condition =
            only < 0 ? GetLocaleFormatByTid("CommonUI_0561", Format("{0:N0}", tier.from))
                     : GetLocaleFormatByTid("CommonUI_1801", creatures::TablesOf<Kind>::potentialName(only),
                                            Format("{0:N0}", tier.from));
        // Only the first row can hold; the row after it is the step still to be reached and gets
        // the other colour.
        const bool holds = at == 0 && worth.hasBonus;
        row.SetData(Format("{0}: {1}", GetLocaleFormatByTid("CommonUI_0222", reached + at), condition),
                    FontColor::Coloured(TextOf(tier.rates), holds ? 2 : 3));
    });
}

template <class Kind>
void SoulInfoView::ShowSkills(const SoulWorth& worth, uint64_t gsn) {
    noSkillText.SetActive(worth.skills.empty());
    // The callbacks keep the gsn, not a pointer to the soul. The click looks the soul up again, so
    // it uses the present Tid and Grade, and does nothing if Owned no longer finds it.
    skillList.Fill(int(worth.skills.size()), [skills = worth.skills, gsn](int at, UISkillIcon& icon) {
        const uint32_t skill = skills[size_t(at)];
        icon.Init_View(skill);
        icon.OnClick(ui::Sound::Select, [skill, gsn] {
            if (const auto* owned = creatures::TablesOf<Kind>::Owned(gsn))
                UIMgr::OpenPanel<typename creatures::ViewOf<Kind>::SkillPopup>(skill, owned->Tid, owned->Grade);
        });
    });
}

// The template bodies live in this file, so other files can link only the kinds named here. A
// further kind needs its own line, along with its SoulViewOf and its tables.
template void SoulInfoView::Show<creatures::Pets>(uint32_t, const NetData::PetData*, const NetData::PetData*);
template void SoulInfoView::Show<creatures::Polymorphs>(uint32_t, const NetData::PolymorphData*,
                                                        const NetData::PolymorphData*);
