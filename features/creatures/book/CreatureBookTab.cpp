#include "features/creatures/book/CreatureBookTab.h"

#include <algorithm>
#include <tuple>

#include "client/reddot/ReddotMgr.h"
#include "features/creatures/info/CreatureInfoPopup.h"
#include "features/creatures/panel/CreaturePanel.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;
using platform::Format;

static constexpr char kLayout[] = R"(
    size      900x616
    topleft   0,8    completionTitle~text.caption 150x24
    topleft   160,12 completionGauge~gauge 300x16
    topleft   476,8  completionValueText~text.value 140x24
    topright  0,0    kindBtns~none 262x44
    topleft   0,60   slots~none 900x550
)";
static const ui::LayoutFile petLayout{"UIPetNewPanel.bookTab", kLayout},
    polymorphLayout{"UIPolymorphNewPanel.bookTab", kLayout};
static const ui::LayoutFile slotLayout{"BookSlot", R"(
    size      290x116 plate
    left      8,0    card~item 100x100
    topleft   118,10 nameText~text.name 164x22
    topleft   118,36 powerText~text.caption 164x20
    topleft   118,62 completionText~text.muted 164x18
    topleft   118,88 completionGauge~gauge.thin 160x6
)"};

template <class Kind>
CreatureBookTab<Kind>::CreatureBookTab(CreaturePanel<Kind>& panel, const char* name)
    : CreatureContent<Kind>(panel, name) {
    kindBtns.SetHorizontal(true);
    kindBtns.SetCell({44, 44});
    kindBtns.SetSpacing(6);
    slots.SetColumns(3);
    slots.SetCell({290, 116});
}

// The highest star grades first.
template <class Kind>
std::vector<PortraitCardData> CreatureBookTab<Kind>::Species() const {
    struct Ranked {
        uint32_t born;
        platform::Exact power;
        int kind, number;
        PortraitCardData card;
    };
    std::vector<Ranked> all;
    for (const auto* row : gamedata::All<typename Kind::Info>()) {
        if (kind && row->*Tables::kind != kind) continue;
        const auto* best = NetData::GetHighestStarGradeSummonBookInfo(row->TID);
        const uint32_t starGrade = best ? uint32_t(best->star_grade) : row->Grade;
        all.push_back({Tables::Lookup::MinStarGrade(Tables::Lookup::StarGradesOf(row->TID)),
                       CreaturePower<Kind>::GetTotalCombatPowerByTid(row->TID, starGrade),
                       row->*Tables::kind,
                       row->SortNum,
                       {.cardType = Tables::cardType, .tid = row->TID, .starGrade = starGrade, .isDim = !best}});
    }
    std::ranges::stable_sort(all, [](const Ranked& a, const Ranked& b) {
        return std::tie(b.born, b.power, a.kind, a.number) < std::tie(a.born, a.power, b.kind, b.number);
    });
    std::vector<PortraitCardData> cards;
    for (Ranked& one : all) cards.push_back(std::move(one.card));
    return cards;
}

template <class Kind>
void CreatureBookTab<Kind>::Refresh() {
    const size_t entries = NetData::GetSummonBookInfosType(View::book).size(),
                 most = gamedata::All<typename Kind::StarGrade>().size();
    completionGauge.Set(double(entries), double(most));
    completionValueText.Set(Format("{0:N0} / {1:N0}", entries, most));
    kindBtns.Fill(View::kinds, [this](int at, ui::Item& button) {
        button.Set({.sprite = std::string(Tables::iconOfKind(at)), .chosen = at == kind});
        button.OnClick(ui::Sound::Tab, [this, at] {
            if (std::exchange(kind, at) == at) return;
            slots.ScrollToStart();
            Refresh();
        });
    });
    const auto cards = Species();
    slots.Fill(int(cards.size()), [this, cards](int at, BookSlot& slot) { ShowSlot(cards[size_t(at)], slot); });
}

template <class Kind>
void CreatureBookTab<Kind>::ShowSlot(const PortraitCardData& card, BookSlot& slot) {
    const auto* info = gamedata::Find<typename Kind::Info>(card.tid);
    slot.card.Init(card);
    slot.card.OnClick(ui::Sound::Select, [this, tid = card.tid, starGrade = card.starGrade] {
        ReddotMgr::RemoveReddotContentsValue(View::badges[int(CreatureContentType::Encyclopedia)], tid);
        UIMgr::OpenPanel<typename View::InfoPopup>(true, tid, starGrade);
    });
    UIMgr::CreateReddotObject(&slot.card, {View::badges[int(CreatureContentType::Encyclopedia)]}, {card.tid});
    slot.nameText.SetText(GetLocaleByTid(info->Name));
    slot.nameText.OnColorChangerByGrade(info->Grade);
    slot.powerText.Set(Format("{0} {1:N0}", GetLocaleByTid("CommonUI_0485"),
                              uint64_t(CreaturePower<Kind>::GetBookCombatPower(card.tid, card.starGrade).Floor())));
    const size_t has = NetData::GetSummonBookInfosByTid(card.tid).size(),
                 most = Tables::Lookup::StarGradesOf(card.tid).size();
    slot.completionText.Set(Format("{0} {1:N0} / {2:N0}", GetLocaleByTid("CommonUI_1260"), has, most));
    slot.completionGauge.Set(double(has), double(most));
}

template <class Kind>
void CreatureBookTab<Kind>::Leave() {
    UIMgr::Close<typename View::InfoPopup>();
}

template class CreatureBookTab<creatures::Pets>;
template class CreatureBookTab<creatures::Polymorphs>;
