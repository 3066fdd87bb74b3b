/*
 * Sorts cards of creatures and answers what a card shows of its creature: whether it is worn or
 * locked, and its soul slot. Each card becomes one Sorted with its keys worked out once, the keys
 * are compared from first to last, and the cards are copied out in that order. A card with a gsn
 * stands for an owned creature, whose record gives the tid and star grade; without one the card's
 * own values count.
 */
#include "rules/creatures/PortraitCards.h"

#include <algorithm>
#include <climits>
#include <tuple>

#include "client/model/character/CharInfo.h"
#include "gamedata/lookups/Locale.h"
#include "rules/creatures/CreaturePower.h"
#include "rules/creatures/KindTables.h"

using creatures::OfKind;
using creatures::TablesOf;

namespace {

constexpr uint32_t kFirstSubSlot = 10;  // main slots have the numbers below
constexpr int kLast = INT_MAX;

// Gives the row's SlotTypeIndex, not the slot itself, and -1 if the slot has no row or is of the
// other sort. Slot 12 is a sub slot, so asking for the main one gives -1.
int SoulSlotOf(const PortraitCardData& card, bool isMain) {
    return OfKind(card.cardType, [&]<class Kind>(Kind) {
        const uint32_t slot =
            card.gsn ? NetData::GetSoulSlotIndex(TablesOf<Kind>::soulSlot, card.gsn) : NetData::kNoSoulSlot;
        const auto* row = gamedata::Find<typename TablesOf<Kind>::Soul>(slot);
        return row && (slot < kFirstSubSlot) == isMain ? int(row->SlotTypeIndex) : -1;
    });
}

// In the selected preset, in another, in none.
template <class Kind>
int PresetOrder(uint64_t gsn) {
    constexpr auto slot = TablesOf<Kind>::soulSlot;
    const auto presets = gsn ? NetData::GetSoulPresetInfosByGsn(slot, gsn) : RecordList<NetData::SoulPresetData>();
    if (presets.empty()) return kLast;
    const uint32_t selected = NetData::GetSoulPresetIdx(slot);
    // The bool becomes the order: 0 for the selected preset, 1 for another.
    return std::ranges::none_of(presets, [=](const auto& preset) { return preset->soul_prest_index == selected; });
}

// For each key the smaller value goes first, so what should run from high to low is stored
// negated.
struct Sorted {
    int isWaiting, preset, slot;
    int64_t starGrade;
    platform::Exact power;
    int grade, kind, number;
    uint64_t gsn;
    const PortraitCardData* card;

    auto Order() const { return std::tie(isWaiting, preset, slot, starGrade, power, grade, kind, number, gsn); }
};

template <class Kind>
Sorted Rank(const PortraitCardData& card) {
    // A kind outside 1 to this number goes last.
    constexpr int kKinds = std::is_same_v<Kind, creatures::Polymorphs> ? 4 : 3;
    const auto* owned = TablesOf<Kind>::Owned(card.gsn);
    const auto* info = gamedata::Find<typename Kind::Info>(owned ? owned->Tid : card.tid);
    const int kind = info ? info->*TablesOf<Kind>::kind : 0;
    const int main = card.mainSoulSlotId(), sub = card.subSoulSlotId();
    // The names must keep the order of the members. Sub slots are moved behind the main ones: main
    // 3 stays 3, sub 1 becomes 101, which works while main indexes are below 100.
    return {.isWaiting = !card.isEquip(),
            .preset = PresetOrder<Kind>(card.gsn),
            .slot = main >= 0  ? main
                    : sub >= 0 ? sub + 100
                               : kLast,
            .starGrade = -int64_t(owned ? owned->Grade : card.starGrade),
            .power = -(card.gsn ? CreaturePower<Kind>::GetTotalCombatPower(card.gsn)
                                : CreaturePower<Kind>::GetTotalCombatPowerByTid(card.tid, card.starGrade)),
            .grade = info ? -info->Grade : 0,
            .kind = kind >= 1 && kind <= kKinds ? kind : kLast,
            .number = info ? info->SortNum : 0,
            .gsn = card.gsn,
            .card = &card};
}

}  // namespace

bool PortraitCardData::isEquip() const {
    return gsn && OfKind(cardType,
                         [this]<class Kind>(Kind) { return TablesOf<Kind>::IsInPreset(gsn, NetData::m_PresetIndex); });
}
bool PortraitCardData::isLock() const {
    return OfKind(cardType, [this]<class Kind>(Kind) {
        const auto* owned = gsn ? TablesOf<Kind>::Owned(gsn) : nullptr;
        return owned && owned->IsLock;
    });
}
int PortraitCardData::mainSoulSlotId() const { return SoulSlotOf(*this, true); }
int PortraitCardData::subSoulSlotId() const { return SoulSlotOf(*this, false); }

std::vector<PortraitCardData> PortraitCards::GetSortedCardDataList(std::vector<PortraitCardData> cards) {
    std::vector<Sorted> order;
    order.reserve(cards.size());
    for (const PortraitCardData& card : cards)
        order.push_back(OfKind(card.cardType, [&card]<class Kind>(Kind) { return Rank<Kind>(card); }));
    // Cards without an owned creature share gsn 0 and can tie on every key; a stable sort keeps
    // these as they came.
    std::ranges::stable_sort(order, [](const Sorted& a, const Sorted& b) { return a.Order() < b.Order(); });
    std::vector<PortraitCardData> sorted;
    sorted.reserve(cards.size());
    // card points into cards, so that vector must not change before this copy.
    for (const Sorted& one : order) sorted.push_back(*one.card);
    return sorted;
}

std::string PortraitCards::GetSummonBookGrade(uint32_t starGrade, std::string_view name) {
    static constexpr const char* kTitles[] = {"CommonSMG_0021", "CommonSMG_0022", "CommonSMG_0023"};
    std::string stars;
    for (int i = 0; i < StarCount(starGrade); ++i) stars += "★";
    // kTitles has three entries, so the tier must be 0 to 2. Star grade 7 is in tier 1 with 2
    // stars, so it takes CommonSMG_0022 and ★★.
    return GameCoreGroupLowData::GetLocaleFormatByTid(kTitles[StarTier(starGrade)], stars, name);
}
