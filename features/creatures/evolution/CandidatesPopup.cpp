/*
 * Lets the player tick creatures from a given set and passes the ticked serials to a callback.
 * LateInit ranks the set and takes over the earlier choice, the limit and the callback. Refresh
 * draws the cards from that state, and Press changes the choice and draws again. The callback runs
 * only on OK, so cancelling leaves the caller's choice as it was.
 */
#include "features/creatures/evolution/CandidatesPopup.h"

#include <algorithm>
#include <tuple>

#include "gamedata/lookups/Said.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;

static PanelFactory<UIPetEvolutionPossibleInfoPopup> petFactory;
static PanelFactory<UIPolymorphEvolutionPossibleInfoPopup> polymorphFactory;

template <class Kind>
void CandidatesPopup<Kind>::AwakeInit() {
    UIBasePanel::AwakeInit();
    cards.SetColumns(0);
    cards.SetCell({84, 84});
    cancelBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    okBtn.OnClick(ui::Sound::Press, [this] {
        // Called before closing, since both done and chosen belong to this popup.
        done(chosen);
        Close();
    });
}

template <class Kind>
void CandidatesPopup<Kind>::LateInit(Serials from, uint32_t upTo, Serials before, Done then) {
    using Tables = creatures::TablesOf<Kind>;
    // Keeps the sort keys beside the serial, so the combat power is worked out once for each
    // creature and not in each comparison.
    struct Ranked {
        int grade;
        platform::Exact power;
        int kind, number;
        uint64_t gsn;
    };
    std::vector<Ranked> ranked;
    for (const uint64_t gsn : from) {
        const auto* creature = Tables::Owned(gsn);
        // A serial that is no longer owned, or whose species has no info row, is left out.
        if (const auto* info = creature ? gamedata::Find<typename Kind::Info>(creature->Tid) : nullptr)
            ranked.push_back({info->Grade, CreaturePower<Kind>::GetTotalCombatPower(gsn),
                              info->*Tables::kind ? info->*Tables::kind : 255, info->SortNum, gsn});
    }
    // Grade decides before power: grade 2 with power 900 comes before grade 3 with power 100. Kind
    // and number break ties, and a kind of 0 counts as 255.
    std::ranges::stable_sort(ranked, [](const Ranked& a, const Ranked& b) {
        return std::tie(a.grade, a.power, a.kind, a.number) < std::tie(b.grade, b.power, b.kind, b.number);
    });
    all.clear();
    for (const Ranked& one : ranked) all.push_back(one.gsn);
    chosen = std::move(before);
    most = upTo;
    done = std::move(then);
}

template <class Kind>
void CandidatesPopup<Kind>::Refresh() {
    cards.Fill(int(all.size()), [this](int at, UIPortraitCard& card) {
        const uint64_t gsn = all[size_t(at)];
        const bool isChosen = std::ranges::count(chosen, gsn);
        card.Init({.cardType = creatures::TablesOf<Kind>::cardType,
                   .gsn = gsn,
                   .isSelected = isChosen,
                   .noticeText = std::string(isChosen ? GetLocaleByTid("CommonUI_0578") : "")});
        card.OnClick(ui::Sound::Select, [this, gsn] { Press(gsn); });
    });
    okBtn.Set(platform::Format("{0} ({1} / {2})", GetLocaleByTid("CommonUI_0027"), chosen.size(), most));
    // One creature is enough to confirm, even below the limit, but an empty choice can't be handed
    // over.
    okBtn.SetInteractable(!chosen.empty());
}

template <class Kind>
void CandidatesPopup<Kind>::Press(uint64_t gsn) {
    // A second tap takes a creature out again. With a limit of 3 and three chosen, a tap on a
    // fourth is refused and the choice stays as it is.
    if (const auto at = std::ranges::find(chosen, gsn); at != chosen.end())
        chosen.erase(at);
    else if (chosen.size() < most)
        chosen.push_back(gsn);
    else
        return UIMgr::Refuse(said::NoMoreNeeded);
    Refresh();
}

template class CandidatesPopup<creatures::Pets>;
template class CandidatesPopup<creatures::Polymorphs>;
