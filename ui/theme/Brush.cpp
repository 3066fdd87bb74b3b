/*
 * Draws the strokes that the theme's painters share: plates, thin lines, gems, dots, bars and the
 * light of hover and pressing. They paint straight onto the canvas they are given and keep
 * nothing, so whatever is called later lies on top. The lines take their thickness from Thin, and
 * Hairline sets its gem with Gem.
 */
#include "ui/theme/Brush.h"

#include <algorithm>
#include <cmath>

#include "platform/draw/NamedPictures.h"

namespace ui {

std::string_view SignOfSprite(std::string_view sprite) {
    // A picture of exactly this name wins over a sign. If SignFor has nothing either, the name
    // goes back unchanged, so the result is empty only when the name was.
    if (platform::FindPicture(sprite)) return sprite;
    std::string_view sign = platform::SignFor(sprite);
    return sign.empty() ? sprite : sign;
}

void Gem(Canvas& canvas, Vector2 centre, float radius, Color color) {
    canvas.Sign(Around(centre, 2 * radius), "u:2666", color);
}

float Thin(const Canvas& canvas) {
    const float scale = canvas.PixelsPerUnit();
    // At a scale of 1.5 this rounds to 2 pixels, or 1.33 units; at 0.4 it rounds to 0, which the
    // max lifts to 1 pixel, or 2.5 units. The scale divides, so it must not be zero.
    return std::max(1.f, std::round(scale)) / scale;
}

void Hairline(Canvas& canvas, float left, float right, float y, Color color, bool gem) {
    float middle = (left + right) / 2;
    canvas.FillAcross({left, y, middle - left, Thin(canvas)}, color.Faded(0), color);
    canvas.FillAcross({middle, y, right - middle, Thin(canvas)}, color, color.Faded(0));
    if (gem) Gem(canvas, {middle, y + 0.5f}, 5, color);
}

void FadingLine(Canvas& canvas, const Rect& rect, float y, Color left, Color right) {
    canvas.FillAcross({rect.x, y, rect.width, Thin(canvas)}, left, right);
}

void PlateFrame(Canvas& canvas, const Rect& rect, float radius, bool ornate) {
    const Shape shape{Corner::Concave, radius};
    // The order matters: shadow, body, a sheen over the upper 70 units, then both outlines, so
    // that nothing dulls the edges.
    canvas.Glow(rect.Moved(0, 8), radius, 22, Black(0.7f));
    canvas.Fill(rect, shape, Lerp(kInk2, kInk3, 0.25f).Faded(0.975f), kInk1.Faded(0.985f));
    canvas.Fill({rect.x, rect.y, rect.width, 70}, shape, Color::Hex(0xFFE9BC, 0.05f), Color::Hex(0xFFE9BC, 0));
    canvas.Outline(rect, shape, 1.5f, kGold, kBrass);
    canvas.Outline(rect, shape, 1, kBrass.Faded(0.55f), kBrass.Faded(0.3f), 5);
    if (!ornate) return;
    for (float x : {rect.x + 1, rect.Right() - 1})
        for (float y : {rect.y + 1, rect.Bottom() - 1}) {
            canvas.Disc({x, y}, 4, kGold, kBrass);
            canvas.Disc({x, y}, 2, kInk0);
        }
}

void RedDot(Canvas& canvas, Vector2 centre) {
    canvas.Glow(Around(centre, 8), 4, 5, Color::Hex(0xFF5040, 0.6f));
    canvas.Disc(centre, 6.5f, Color::Hex(0xFFE2D0, 0.95f), Color::Hex(0xFFC9B4, 0.95f));
    canvas.Disc(centre, 5.5f, Color::Hex(0xFF6A50), Color::Hex(0xCE2418));
}

void Bar(Canvas& canvas, const Rect& rect, float share, Color color) {
    float radius = std::min(4.f, rect.height / 2);
    canvas.Fill(rect, {Corner::Round, radius}, Color::Hex(0x05070B, 0.9f), Color::Hex(0x10141D, 0.9f));
    Rect full = rect.Inset(1);
    // A share of 1.2 fills the bar like 1, and a negative one leaves it empty.
    full.width *= std::clamp(share, 0.f, 1.f);
    if (full.width > 2) {
        canvas.Fill(full, {Corner::Round, radius - 1}, Lerp(color, White(1), 0.22f), Lerp(color, Black(1), 0.28f));
        if (rect.height > 8)
            canvas.Fill({full.x + 2, full.y + 1, full.width - 4, full.height * 0.38f}, White(0.25f), White(0.05f));
        float light = std::min(14.f, full.width);
        // The bright end marks how far the filling has come; a bar that is as good as full has no
        // such end to show.
        if (share < 0.995f)
            canvas.FillAcross({full.Right() - light, full.y, light, full.height}, White(0), White(0.45f));
    }
    canvas.Outline(rect, {Corner::Round, radius}, 1, Black(0.8f), kBrass.Faded(0.7f));
}

void Touch(const Brush& brush, Shape shape) {
    if (brush.state.disabled) return;
    // Pressing is asked first, because a pressed control is usually under the pointer too and must
    // darken, not lighten.
    if (brush.state.pressed)
        brush.canvas.Fill(brush.rect, shape, Black(0.28f), Black(0.12f));
    else if (brush.state.hover)
        brush.canvas.Fill(brush.rect, shape, White(0.12f), White(0.05f));
}

}  // namespace ui
