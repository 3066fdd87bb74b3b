/*
 * Plays a queue of stat changes as strips that fade in and out one by one. ShowStatInfoAnimation
 * fills the queue and starts the routine if none is running and nothing blocks it; SetBlock holds
 * it back and starts it again. PlayAll takes entries from the front and closes the panel at its
 * end.
 */
#include "features/inventory/stats/UIStatInfoPanel.h"

#include <cmath>
#include <utility>

#include "gamedata/lookups/Character.h"
#include "rules/texts/StatTexts.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"

static PanelFactory<UIStatInfoPanel> factory;

static ui::LayoutFile layout{"UIStatInfoPanel", R"(
    size      1280x720
    centre    0,-150   statInfoSlot 340x44
)"};
static ui::LayoutFile slotLayout{"UIStatInfoPanel::UIStatInfoPanelSlot", R"(
    size      340x44  card
    left      12,0    increaseImg @24
    left      46,0    statNameText~text.value 190x30
    right     14,0    statValueText~text.value 90x30
)"};

void UIStatInfoPanel::UIStatInfoPanelSlot::SetData(std::string_view statName, std::string_view statValue,
                                                   bool isIncrease) {
    statNameText.Set(statName);
    statValueText.Set(statValue);
    statValueText.SetColor(isIncrease ? ui::colour::kGood : ui::colour::kBad);
    increaseImg.SetSprite(isIncrease ? "chevron-up" : "chevron-down");
}

void UIStatInfoPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isMutePrevButton = true;
    isLateInitializingClose = true;  // there may be nothing to show
    statInfoSlot.SetActive(false);
}

void UIStatInfoPanel::LateInit(StatGains gains) { ShowStatInfoAnimation(std::move(gains)); }

// Replaces what still waits but leaves a running strip alone: with one strip showing and three
// waiting, a new list of two gives that strip and then the two.
void UIStatInfoPanel::ShowStatInfoAnimation(StatGains gains) {
    statsMapQueue.assign(gains.begin(), gains.end());
    if (!isBlock && !statAnimCor.IsRunning()) Play();
}

void UIStatInfoPanel::SetBlock(bool to) {
    // Acts only when a block is lifted. A block set during a strip takes effect at the loop's next
    // turn, so that strip is shown to its end.
    if (std::exchange(isBlock, to) != to && !to) Play();
}

void UIStatInfoPanel::Play() {
    // Ends an earlier run first, since two routines would fight over the one strip.
    StopStatAnimCor();
    statAnimCor = Run(PlayAll());
}

void UIStatInfoPanel::StopStatAnimCor() {
    statAnimCor.Stop();
    slide.Stop();
    statInfoSlot.SetActive(false);
}

Routine UIStatInfoPanel::PlayAll() {
    constexpr double kSlide = 0.25, kStay = 0.9;
    while (!statsMapQueue.empty() && !isBlock) {
        // Copied, because pop_front destroys the element that front() refers to.
        const auto gain = statsMapQueue.front();
        statsMapQueue.pop_front();
        const int32_t stat = gain->key;
        // Cuts off the fraction: 0.8 becomes 0 and is skipped, while -2.7 is shown as 2 with the
        // downward mark.
        const double change = std::trunc(double(gain->value));
        if (change == 0 || !GameCoreGroupLowData::GetStatInfoByStatType(stat)) continue;
        statInfoSlot.SetData(ItemHelper::ConvertStatTypeToStatName(stat),
                             ItemHelper::GetStatPointTypeLocale(stat, std::abs(change)), change > 0);
        statInfoSlot.SetActive(true);
        statInfoSlot.SetAlpha(0);
        slide = ui::FadeTo(&statInfoSlot, 1, kSlide);
        // Covers the fade as well as the stay, 1.15 seconds; with the fade out a strip takes 1.4.
        co_await platform::Seconds(kSlide + kStay);
        slide = ui::FadeTo(&statInfoSlot, 0, kSlide);
        co_await platform::Seconds(kSlide);
        statInfoSlot.SetActive(false);
    }
    Close();
}

void UIStatInfoPanel::OnPanelDisable() {
    StopStatAnimCor();
    UIBasePanel::OnPanelDisable();
}
