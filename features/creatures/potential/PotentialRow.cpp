/*
 * Draws a potential as a name, a gauge, an amount against its limit and the latest change.
 * PotentialRow::Show turns amounts into shares from 0 to 1 and hands them to ChangingGauge, which
 * adds a coloured band on top of the plain gauge.
 */
#include "features/creatures/potential/PotentialRow.h"

#include <algorithm>

#include "platform/draw/Canvas.h"
#include "platform/text/Format.h"
#include "ui/layout/LayoutFile.h"
#include "ui/theme/Colours.h"
#include "views/enhance/Staging.h"

static const ui::LayoutFile layout{"PotentialRow", R"(
    size      600x30
    left      0,0    nameText~text.caption 130x24
    left      140,0  bar~gauge 270x14
    right     80,0   valueText~text.value 100x24
    right     0,0    changeText~text.value 70x24
)"};

void ChangingGauge::Show(float to, float other, platform::Color of) {
    Set(to);
    beside = other;
    color = of;
    Repaint();
}

void ChangingGauge::Paint(platform::Canvas& canvas) const {
    Gauge::Paint(canvas);
    const ui::Rect whole = ui::Rect{0, 0, LaidSize().x, LaidSize().y}.Inset(1);
    // With a share of 0.4 and beside at 0.7 the band covers the stretch between; with beside at or
    // below the share there is none.
    const float from = whole.width * Share(), to = whole.width * beside;
    if (to > from)
        canvas.Fill({whole.x + from, whole.y, to - from, whole.height}, color.Faded(0.8f), color.Faded(0.5f));
}

void PotentialRow::Show(std::string_view name, int64_t previous, int64_t now, int64_t most, bool isNews) {
    constexpr int kGood = 2, kBad = 1;
    // A limit of 0 gives an empty bar instead of a division by zero, and amounts above the limit
    // just fill it.
    const auto shareOf = [most](int64_t value) { return most > 0 ? std::min(1.f, float(value) / float(most)) : 0.f; };
    const float before = shareOf(previous), share = shareOf(now);
    nameText.Set(name);
    // A rise still running from an earlier Show would go on moving the bar.
    rising.Stop();
    if (isNews && before < share) {
        const auto show = [this, share](float at) { bar.Show(at, share, ui::colour::kGood); };
        // The tween starts half a second later, so until then the old share is set by hand.
        show(before);
        rising = ui::Tween::Number(Life(), before, share, 0.33, show).After(0.5);
    } else
        bar.Show(share, before, ui::colour::kBad);
    if (isNews && now >= most) Shine(bar, 0.8);
    valueText.Set(platform::Format("{0:N0} / {1:N0}", now, most));
    const int64_t change = now - previous;
    changeText.SetText(!change ? "" : platform::Format(change > 0 ? "(+{0:N0})" : "({0:N0})", change));
    changeText.OnColorChanger(change > 0 ? kGood : kBad);
}
