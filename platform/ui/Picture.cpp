/*
 * Holds what a picture shows and paints it. The setters ask for a repaint only when a value really
 * changed, so they can be called every frame. Paint() takes the first that is there: texture,
 * sprite, then a plain colour if no look is set.
 */
#include "platform/ui/Picture.h"

#include <algorithm>

#include "platform/draw/Canvas.h"
#include "platform/ui/Names.h"
#include "platform/ui/Theme.h"

namespace ui {

void Picture::SetSprite(std::string_view name) {
    if (sprite == name) return;
    sprite = Lasting(name);
    texture = 0;
    Repaint();
}

void Picture::SetTexture(uint32_t to, const Rect& toPart) {
    // Both values are stored before either result is tested; a single condition joined by || could
    // skip the second exchange.
    bool other = std::exchange(texture, to) != to;
    if (std::exchange(part, toPart) != toPart || other) Repaint();
}

void Picture::SetColor(Color to) {
    if (std::exchange(color, to) != to) Repaint();
}

void Picture::SetTone(float toBrightness, float toContrast) {
    bool other = std::exchange(brightness, toBrightness) != toBrightness;
    if (std::exchange(contrast, toContrast) != toContrast || other) Repaint();
}

void Picture::SetMaterial(platform::Material2D to) {
    if (std::exchange(material, to) != to) Repaint();
}

void Picture::Paint(platform::Canvas& canvas) const {
    Node::Paint(canvas);
    Vector2 size = LaidSize();
    Rect rect{0, 0, size.x, size.y};
    if (rect.IsEmpty()) return;
    platform::DrawList& list = canvas.List();
    list.SetTone(platform::Tone::Of(brightness, contrast));
    list.SetMaterial(material);
    if (texture)
        canvas.Picture(rect, texture, color, part);
    else if (*sprite)
        Theme::Current().PaintSprite(sprite, rect, color, canvas);
    else if (!*Look())
        canvas.Fill(rect, color);
    // The list goes on to whatever is drawn next, so tone and material are put back.
    list.SetTone({});
    list.SetMaterial(platform::Material2D::Normal);
}

}  // namespace ui
