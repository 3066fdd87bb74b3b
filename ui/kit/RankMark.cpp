/*
 * Writes a rank as text and paints a medal behind the first three. Set has to repaint, as the
 * medal depends on the rank too.
 */
#include "ui/kit/RankMark.h"

#include "platform/draw/Canvas.h"
#include "platform/text/Format.h"
#include "ui/theme/Colours.h"

using ui::Color;

static constexpr Color kMedals[] = {ui::colour::kGold, ui::colour::kSilver, ui::colour::kBronze};

// Keeps 0 out, so that rank - 1 is a valid index: 1 to 3 give 0 to 2.
static bool HasMedal(uint32_t rank) { return rank >= 1 && rank <= std::size(kMedals); }

void RankMark::Set(uint32_t to) {
    rank = to;
    Text::Set(rank ? platform::Format("{0:N0}", rank) : std::string("-"));
    SetAlign(ui::Along::Centre);
    SetColor(HasMedal(rank) ? ui::colour::kDark : ui::colour::kText);
    Repaint();
}

void RankMark::Paint(platform::Canvas& canvas) const {
    if (HasMedal(rank)) {
        constexpr float kRadius = 13;
        const Color color = kMedals[rank - 1];
        const ui::Vector2 centre = TextBounds().Centre();
        canvas.Disc(centre, kRadius, Lerp(color, ui::colour::White(1), 0.35f), color);
        canvas.Ring(centre, kRadius, 1.5f, Lerp(color, ui::colour::kInk0, 0.35f));
    }
    // Last, so that the number lies on the medal.
    Text::Paint(canvas);
}
