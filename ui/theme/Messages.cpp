#include "ui/theme/Brush.h"

#include <algorithm>
#include <cmath>

// What passes over the screen.
namespace ui::paint {

// Dark in the middle, nothing at the ends.
void Toast(const Brush& brush) {
    constexpr float kSolid = 0.94f;
    Rect end = brush.rect, middle = brush.rect;
    end.width = std::min(brush.rect.width * 0.3f, 160.f);
    middle.x += end.width;
    middle.width -= 2 * end.width;
    brush.canvas.FillAcross(end, kInk0.Faded(0), kInk0.Faded(kSolid));
    brush.canvas.Fill(middle, kInk0.Faded(kSolid));
    end.x = middle.Right();
    brush.canvas.FillAcross(end, kInk0.Faded(kSolid), kInk0.Faded(0));
    Hairline(brush.canvas, brush.rect.x, brush.rect.Right(), brush.rect.y, kBrass.Faded(0.7f), false);
    Hairline(brush.canvas, brush.rect.x, brush.rect.Right(), brush.rect.Bottom() - 1, kBrass.Faded(0.7f), false);
}

void Banner(const Brush& brush) {
    Toast(brush);
    Hairline(brush.canvas, brush.rect.x, brush.rect.Right(), brush.rect.Bottom() - 1, kGold);
}

// Twelve dots in a ring, of which the first shines. Its owner turns it.
void Wheel(const Brush& brush) {
    constexpr float kDegree = 3.14159265f / 180;
    Vector2 centre = Centre(brush.rect);
    brush.canvas.Glow(Around(centre, 30), 15, 40, Black(0.8f));
    for (int at = 0; at < 12; ++at) {
        float angle = float(at) * 30 * kDegree, strength = 1 - float(at) / 12;
        Vector2 dot = centre + Vector2{std::sin(angle), -std::cos(angle)} * (brush.rect.width / 2 - 6);
        brush.canvas.Disc(dot, 2 + 3 * strength, kGold.Faded(0.25f + 0.75f * strength));
    }
}

}  // namespace ui::paint
