/*
 * Reveals the creatures that evolved, as covered cards that are turned over one by one, in a row
 * by a routine, or all at once if the player skips this. The set of uncovered serials is the whole
 * state: every way adds to it, and Refresh draws the cards and buttons from it. Once all are
 * uncovered, the confirm button takes the place of the one that opens them.
 */
#include "features/creatures/evolution/EvolutionResultPanel.h"

#include "client/model/character/CharInfo.h"
#include "platform/storage/StoredSettings.h"
#include "platform/text/Format.h"
#include "ui/panel/PanelFactory.h"

static PanelFactory<UIPetEvolutionResultPanel> petFactory;
static PanelFactory<UIPolymorphEvolutionResultPanel> polymorphFactory;

constexpr uint32_t kUncovered = 50712;  // its sound

template <class Kind>
std::string EvolutionResultPanel<Kind>::SkipKey() const {
    // The character's id is part of the key, so each character keeps a setting of its own.
    return platform::Format(creatures::ViewOf<Kind>::skipResults, NetData::GetCharInfoCuid());
}

template <class Kind>
void EvolutionResultPanel<Kind>::AwakeInit() {
    UIBasePanel::AwakeInit();
    cards.SetColumns(0);
    cards.SetCell({150, 150});
    for (ui::Button* button : {&closeBtn, &confirmBtn}) button->OnClick(ui::Sound::Close, [this] { Close(); });
    autoOpenBtn.OnClick(ui::Sound::Press, [this] {
        // A second press while the cards are turning must not start the routine again.
        if (!IsRunning("UncoverAll")) Run(UncoverAll(), "UncoverAll");
    });
    skipToggle.OnChange(ui::Sound::Toggle, [this](bool on) {
        platform::StoredSettings::SetInt(SkipKey(), on);
        platform::StoredSettings::Save();
        // Switching off only changes the setting; cards already uncovered stay so.
        if (!on) return;
        StopRoutine("UncoverAll");
        uncovered.insert(evolved.begin(), evolved.end());
        ui::PlaySound(kUncovered);
        Refresh();
    });
}

template <class Kind>
void EvolutionResultPanel<Kind>::LateInit(std::vector<uint64_t> of) {
    evolved = std::move(of);
    uncovered.clear();
    const bool skips = platform::StoredSettings::GetInt(SkipKey(), 0) == 1;
    // Set silently, as the handler would save the setting and play the sound on every opening.
    skipToggle.SetOnSilent(skips);
    if (skips) uncovered.insert(evolved.begin(), evolved.end());
}

template <class Kind>
void EvolutionResultPanel<Kind>::Refresh() {
    cards.Fill(int(evolved.size()), [this](int at, UIPortraitCard& card) {
        const uint64_t gsn = evolved[size_t(at)];
        if (uncovered.contains(gsn)) {
            card.Init({.cardType = creatures::TablesOf<Kind>::cardType, .gsn = gsn});
            // The card had a click that uncovers it; once it shows the creature, a press does
            // nothing.
            card.ClearClick();
        } else {
            card.Set({.sprite = "star_01", .usedUp = true});
            card.OnClick(kUncovered, [this, gsn] { Uncover(gsn); });
        }
    });
    // Sizes are enough to compare, since only serials from evolved get into the set. An empty list
    // counts as over.
    const bool isOver = uncovered.size() >= evolved.size();
    autoOpenBtn.SetActive(!isOver);
    confirmBtn.SetActive(isOver);
}

template <class Kind>
void EvolutionResultPanel<Kind>::Uncover(uint64_t gsn) {
    uncovered.insert(gsn);
    Refresh();
}

template <class Kind>
Routine EvolutionResultPanel<Kind>::UncoverAll() {
    for (size_t at = 0; at < evolved.size(); ++at) {
        // The player can turn cards by hand during the pauses; those are passed over without sound
        // or wait.
        if (uncovered.contains(evolved[at])) continue;
        ui::PlaySound(kUncovered);
        Uncover(evolved[at]);
        // Scrolls only if the list has no cell for this card at the moment.
        if (!cards.At(int(at))) cards.ScrollTo(int(at));
        // Sets the pace: ten covered cards take about a second.
        co_await platform::Seconds(0.1);
    }
}

template class EvolutionResultPanel<creatures::Pets>;
template class EvolutionResultPanel<creatures::Polymorphs>;
