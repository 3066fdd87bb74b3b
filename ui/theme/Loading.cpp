#include <algorithm>

#include "ui/theme/Brush.h"

// What the intro and the loading panel are painted with.
namespace ui::paint {

void FadeUp(const Brush& brush) { brush.canvas.Fill(brush.rect, Black(0), Black(0.9f)); }

void Spark(const Brush& brush) {
    const Vector2 centre = Centre(brush.rect);
    brush.canvas.FillAcross({brush.rect.x, centre.y - 1.5f, brush.rect.width / 2, 3}, kGlow.Faded(0), kGlow);
    brush.canvas.Glow(Around(centre, 6), 3, 12, kGlow.Faded(0.8f));
    brush.canvas.Disc(centre, 3, Color::Hex(0xFFFFFF));
}

// The name of the game, on a shade that lifts it off any picture, above a line.
void Logo(const Brush& brush) {
    const Vector2 centre = Centre(brush.rect);
    const float half = std::min(brush.rect.width / 2, 210.f);
    brush.canvas.Glow({centre.x - half * 0.7f, centre.y - 18, half * 1.4f, 36}, 18, 70, kInk0.Faded(0.34f));
    Hairline(brush.canvas, centre.x - half, centre.x + half, centre.y + 57, kGold);
}

void Curtain(const Brush& brush) { brush.canvas.Fill(brush.rect, kInk0, kInk2); }

}  // namespace ui::paint
