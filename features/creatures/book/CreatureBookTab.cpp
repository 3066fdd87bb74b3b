/*
 * Shows the species of the book as a row of slots, with a gauge for the whole book above and
 * buttons that narrow the row to one kind. Refresh does the work: it counts the entries, rebuilds
 * the buttons, asks Species for sorted card data and hands that to the slots, which ShowSlot fills
 * one by one. Clicking a card opens the window of its species, and clicking a kind button stores
 * the choice and calls Refresh again. Red dots go away species by species on a click, or together
 * when the tab is left.
 */
#include "features/creatures/book/CreatureBookTab.h"

#include <algorithm>
#include <tuple>

#include "client/reddot/ReddotMgr.h"
#include "features/creatures/book/BookBonusPopups.h"
#include "features/creatures/book/CreatureBookPopup.h"
#include "features/creatures/panel/CreaturePanel.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;
using platform::Format;

static constexpr char kLayout[] = R"(
    size      1230x0
    topleft   0,8    completionTitle~text.caption 150x24
    topleft   160,12 completionGauge~gauge 300x16
    topleft   476,8  completionValueText~text.value 120x24
    topleft   600,2  completionInfoBtn~button.small 110x36
    topright  0,0    kindBtns~none 262x44
    centre    0,-39  slots~none 1230x410
    centre    0,218  pages~none 260x40
)";
static const ui::LayoutFile petLayout{"UIPetNewPanel.bookTab", kLayout},
    polymorphLayout{"UIPolymorphNewPanel.bookTab", kLayout};
static const ui::LayoutFile slotLayout{"BookSlot", R"(
    size      168x400 plate
    top       0,14   nameText~text.cell 156x24
    top       0,48   card~item 140x140
    topleft   10,212 combatPower.titleText~text.muted 94x20
    topright  6,212  combatPower.combatPowerValueText~text.value 58x20
    topleft   10,254 completionTitle~text.muted 90x20
    topright  6,254  completionText~text.value 58x20
    top       0,280  completionGauge~gauge.thin 144x6
    bottom    0,14   getInfoBtn~button.small 140x36
)"};

template <class Kind>
CreatureBookTab<Kind>::CreatureBookTab(CreaturePanel<Kind>& panel, const char* name)
    : CreatureContent<Kind>(panel, name) {
    kindBtns.SetHorizontal(true);
    kindBtns.SetCell({44, 44});
    kindBtns.SetSpacing(6);
    slots.SetCell({170.5f, 400});  // seven of them fill the view
    completionInfoBtn.OnClick(ui::Sound::Press, [] { UIMgr::OpenPanel<typename View::BookSumPopup>(); });
}

// The highest star grades first.
template <class Kind>
std::vector<PortraitCardData> CreatureBookTab<Kind>::Species() const {
    // Holds the sort keys beside the finished card, so that the power and the star grade rows are
    // looked up once for a species and not in each comparison.
    struct Ranked {
        uint32_t born;
        platform::Exact power;
        int kind, number;
        PortraitCardData card;
    };
    std::vector<Ranked> all;
    for (const auto* row : gamedata::All<typename Kind::Info>()) {
        // Kind 0 skips this test and lets every species through.
        if (kind && row->*Tables::kind != kind) continue;
        // Null if the book has no entry of this species. The card then falls back to the species'
        // own grade and is dimmed. With entries at star grades 3 and 5, the card shows 5.
        const auto* best = NetData::GetHighestStarGradeSummonBookInfo(row->TID);
        const uint32_t starGrade = best ? uint32_t(best->star_grade) : row->Grade;
        all.push_back({Tables::Lookup::MinStarGrade(Tables::Lookup::StarGradesOf(row->TID)),
                       CreaturePower<Kind>::GetTotalCombatPowerByTid(row->TID, starGrade),
                       row->*Tables::kind,
                       row->SortNum,
                       {.cardType = Tables::cardType, .tid = row->TID, .starGrade = starGrade, .isDim = !best}});
    }
    // Swapping a and b within the tuples mixes directions: born and power fall, kind and number
    // rise. A species born at 5 comes before one born at 4 whatever their power; with equal birth,
    // power 900 comes before 700; with equal power too, kind 1 comes before kind 2. Full ties keep
    // the order of the table.
    std::ranges::stable_sort(all, [](const Ranked& a, const Ranked& b) {
        return std::tie(b.born, b.power, a.kind, a.number) < std::tie(a.born, a.power, b.kind, b.number);
    });
    std::vector<PortraitCardData> cards;
    for (Ranked& one : all) cards.push_back(std::move(one.card));
    return cards;
}

template <class Kind>
void CreatureBookTab<Kind>::Refresh() {
    // Both numbers are about star grades, not species: a species with five star grade rows adds
    // five to the total.
    const size_t entries = NetData::GetSummonBookInfosType(Tables::book).size(),
                 most = gamedata::All<typename Kind::StarGrade>().size();
    completionGauge.Set(double(entries), double(most));
    completionValueText.Set(Format("{0:N0} / {1:N0}", entries, most));
    kindBtns.Fill(View::kinds, [this](int at, ui::Item& button) {
        button.Set({.sprite = std::string(Tables::iconOfKind(at)), .chosen = at == kind});
        button.OnClick(ui::Sound::Tab, [this, at] {
            // exchange stores the new kind and returns the old one, so a click on the chosen
            // button ends here, and otherwise Refresh already sees the new choice.
            if (std::exchange(kind, at) == at) return;
            slots.ScrollToStart();
            Refresh();
        });
    });
    const auto cards = Species();
    // The closure owns a copy of the cards, because slots may be filled after this method has
    // returned.
    slots.Fill(int(cards.size()), [this, cards](int at, BookSlot& slot) { ShowSlot(cards[size_t(at)], slot); });
    // Comes after Fill, when the list has its new number of slots.
    pages.Update();
}

template <class Kind>
void CreatureBookTab<Kind>::ShowSlot(const PortraitCardData& card, BookSlot& slot) {
    constexpr auto badge = View::badges[int(CreatureContentType::Encyclopedia)];
    // The id comes from Species(), which walks this same table, so the row is there.
    const auto* info = gamedata::Find<typename Kind::Info>(card.tid);
    slot.card.Init(card);
    // Copies the two values instead of holding on to card, which is a reference that may not last
    // until the click. The window opens at the best star grade the book has, or at the species'
    // own grade if it has none.
    slot.card.OnClick(ui::Sound::Select, [tid = card.tid, starGrade = card.starGrade] {
        UIMgr::OpenPanel<typename View::BookPopup>(tid, starGrade);
        ReddotMgr::RemoveReddotContentsValue(badge, tid);
    });
    UIMgr::CreateReddotObject(&slot.card, {badge}, {card.tid});
    slot.nameText.SetText(GetLocaleByTid(info->Name));
    slot.nameText.OnColorChangerByGrade(info->Grade);
    // This is the power from the book, while Species() sorts by total combat power, so the numbers
    // on screen needn't fall from left to right.
    slot.combatPower.Init(uint64_t(CreaturePower<Kind>::GetBookCombatPower(card.tid, card.starGrade).Floor()), false,
                          true);
    const size_t has = NetData::GetSummonBookInfosByTid(card.tid).size(),
                 most = Tables::Lookup::StarGradesOf(card.tid).size();
    slot.completionText.Set(Format("{0:N0} / {1:N0}", has, most));
    slot.completionGauge.Set(double(has), double(most));
    // A location of 0 means there is nothing to open, and the button is hidden.
    slot.getInfoBtn.SetActive(info->GetLocation);
    slot.getInfoBtn.OnClick(ui::Sound::Select, [from = info->GetLocation] { UIMgr::OpenPanel<SourceInfoPanel>(from); });
    // No entry at all dims the slot, in step with isDim on its card.
    slot.SetAlpha(has ? 1 : 0.6f);
}

template <class Kind>
void CreatureBookTab<Kind>::Leave() {
    // Clears the badges of the whole tab, also for species that weren't clicked.
    ReddotMgr::AllRemoveReddotContentsValue(View::badges[int(CreatureContentType::Encyclopedia)]);
    UIMgr::Close<typename View::BookPopup>();
}

template class CreatureBookTab<creatures::Pets>;
template class CreatureBookTab<creatures::Polymorphs>;
