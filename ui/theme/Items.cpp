/*
 * Paints one item cell from back to front, with ItemCell as the entry and the other functions as
 * its layers. It first settles on an ItemFace, either the one an Item carries or a plain one made
 * up from the sign, and hands closed or pictureless faces to EmptyCell. Otherwise ground, picture,
 * veils and frame come first, then texts, corner signs and marks, each over what was drawn before.
 * The helpers share no state but the cell's rect, so their fixed offsets are what keeps them out
 * of each other's way.
 */
#include <algorithm>
#include <cmath>

#include "rules/creatures/PortraitCards.h"
#include "ui/kit/Icon.h"
#include "ui/kit/Item.h"
#include "ui/theme/Brush.h"

// The cell in which an item stands.
namespace ui::paint {

namespace {

// Shared by ground, veils, touch and outlines, so that no layer sticks out at the corners.
constexpr Shape kCell{Corner::Round, 5};

// One that waits for a certain thing shows its sign.
void EmptyCell(const Brush& brush, const ItemFace& face) {
    brush.canvas.Fill(brush.rect, kCell, Color::Hex(0x080B12, 0.75f), Color::Hex(0x141A26, 0.75f));
    brush.canvas.Outline(brush.rect, kCell, 1, Color::Hex(0x2B3446), Color::Hex(0x222A3A));
    // An open cell without a picture ends here as a bare frame. A closed one goes on to show the
    // sign it waits for at half the width, or a lock of 18 if it names none.
    if (!face.closed) return;
    const bool waits = !face.sprite.empty();
    brush.canvas.Sign(Around(Centre(brush.rect), waits ? brush.rect.width * 0.5f : 18),
                      waits ? SignOfSprite(face.sprite) : "lock", Color::Hex(0x465067), Color::Hex(0x3A4357));
}

void Above(const Brush& brush, const std::string& text, Color color = kGlow) {
    const Rect& rect = brush.rect;
    brush.canvas.Fill({rect.x + 2, rect.y + 2, rect.width - 4, 20}, Black(0.6f), Black(0));
    brush.canvas.Text({rect.x + 5, rect.y + 16}, text,
                      {.face = Face::SansBold, .size = 13, .color = color, .shadow = Black(0.95f)});
}
void Below(const Brush& brush, const std::string& text) {
    const Rect& rect = brush.rect;
    const Pen pen{.face = Face::SansBold, .size = 13, .color = kText, .shadow = Black(0.95f)};
    brush.canvas.Fill({rect.x + 2, rect.Bottom() - 20, rect.width - 4, 18}, Black(0), Black(0.6f));
    // Measured with the pen's own face and size, as the text is set back from the right edge by
    // this width. Measuring with others would shift it.
    const float width = platform::Font::Of(pen.face).Measure(text, pen.size);
    brush.canvas.Text({rect.Right() - 5 - width, rect.Bottom() - 6}, text, pen);
}
// As large as fits, in the middle.
void Across(const Brush& brush, const std::string& text, float largest, float room) {
    const Rect& rect = brush.rect;
    // The width at size 1 tells how much each unit of size costs. In a cell 62 wide a countdown
    // may take 52.7; if it measures 3 at size 1, it gets 17.6 instead of the largest 22.3.
    const float size = std::min(largest, room / platform::Font::Of(Face::SansBold).Measure(text, 1));
    brush.canvas.Text(
        {Centre(rect).x - platform::Font::Of(Face::SansBold).Measure(text, size) / 2, Centre(rect).y + size * 0.36f},
        text, {.face = Face::SansBold, .size = size, .color = kText, .shadow = Black(0.95f), .outlined = true});
}

void Presets(const Brush& brush, uint8_t presets, uint8_t subPresets) {
    Rect at{brush.rect.Right() - 13, brush.rect.y + 20, 11, 11};
    // Stops when the next badge would come too near the bottom, so high presets may go unshown. A
    // cell 62 high has room for two: with bits 1, 2 and 4 set, it shows 2 and 3 and leaves out 5.
    for (int preset = 0; preset < 8 && at.Bottom() < brush.rect.Bottom() - 16; ++preset) {
        // Skipping leaves at.y alone, so the badges close up without gaps.
        if (!(presets >> preset & 1)) continue;
        brush.canvas.Fill(at, {Corner::Round, 3}, Color::Hex(0x2B3A55, 0.95f), Color::Hex(0x1C2740, 0.95f));
        brush.canvas.Text({at.x + 3, at.y + 9}, std::to_string(preset + 1),
                          {.face = Face::SansBold, .size = 9, .color = subPresets >> preset & 1 ? kDiamond : kGold});
        at.y += 12;
    }
}

void Stars(const Brush& brush, uint32_t grade) {
    static constexpr Color kTiers[] = {kSilver, kGold, kDiamond};
    const int count = PortraitCards::StarCount(grade);
    // The tier is used as an index unchecked and must stay within 0 to 2.
    const Color color = kTiers[PortraitCards::StarTier(grade)];
    const float size = 10, left = Centre(brush.rect).x - size * float(count) / 2;
    for (int at = 0; at < count; ++at)
        brush.canvas.Sign({left + size * float(at), brush.rect.y + 3, size, size}, "star", color, color, Black(0.9f));
}

// A rune fits one of six places, told by where the light stands.
void RunePlace(const Brush& brush, int slot, Color color) {
    // 1.0472 is a sixth of a turn in radians. Slot 1 puts the light at the top, slot 2 at 60
    // degrees clockwise, slot 4 at the bottom.
    const float turn = float(slot - 1) * 1.0472f, radius = brush.rect.width * 0.36f;
    brush.canvas.Ring(Centre(brush.rect), radius, 1, color.Faded(0.5f));
    brush.canvas.Disc(Centre(brush.rect) + Vector2{std::sin(turn), -std::cos(turn)} * radius, 4, kGlow, color);
}

void Corners(const Brush& brush, const ItemFace& face) {
    const Rect& rect = brush.rect;
    Canvas& canvas = brush.canvas;
    const Rect corner{rect.Right() - 18, rect.y + 2, 16, 16};
    // Both marks want the same corner, and being equipped wins over being better.
    if (face.equipped) {
        canvas.Fill(corner, {Corner::Round, 4}, Color::Hex(0xE4C27B), Color::Hex(0xA67A38));
        canvas.Text({corner.x + 4.5f, corner.y + 12.5f}, "E", {.face = Face::SansBold, .size = 12, .color = kDark});
    } else if (face.better)
        canvas.Sign(corner, "arrow-up-bold", Color::Hex(0x9BF0A6), kGood, Black(0.9f));
    if (face.presets) Presets(brush, face.presets, face.subPresets);
    float left = rect.x + 4;
    // Moves left by 15 after each sign, so signs that are not called for leave no hole: without a
    // lock, the timer takes the first place.
    const auto sign = [&](std::string_view name, Color color) {
        canvas.Sign({left, rect.Bottom() - 18, 14, 14}, name, color, color, Black(0.9f));
        left += 15;
    };
    if (face.locked) sign("lock", kGold);
    if (face.ends != ItemFace::Ends::Never) sign("timer-sand", face.ends == ItemFace::Ends::Soon ? kBad : kSoft);
    if (!face.kind.empty()) sign(SignOfSprite(face.kind), kSilver);
}

}  // namespace

void ItemCell(const Brush& brush) {
    // An icon may stand for an item where nothing is known of it but its picture.
    ItemFace plain;
    // The kind is checked before each cast, as the node may be neither an Item nor an Icon; then
    // the plain face keeps its default grade.
    if (brush.node.GetKind() != kItem) {
        plain.sprite = brush.SignOr("u:2726");
        if (brush.node.GetKind() == kIcon) plain.grade = static_cast<const Icon&>(brush.node).Grade();
    }
    // May refer to plain, which therefore has to live as long as face does.
    const ItemFace& face = brush.node.GetKind() == kItem ? static_cast<const Item&>(brush.node).Face() : plain;
    if (face.closed || face.sprite.empty()) return EmptyCell(brush, face);

    const Rect& rect = brush.rect;
    Canvas& canvas = brush.canvas;
    const Color grade = OfGrade(face.grade);
    // Goes under the ground, so that only the halo around the cell remains in full.
    if (face.chosen) canvas.Glow(rect, 5, 9, kGlow.Faded(0.9f));
    canvas.Fill(rect, kCell, Lerp(grade, kInk0, 0.88f), Lerp(grade, kInk0, 0.58f));
    canvas.Glow(Around(Centre(rect), 12), 6, rect.width * 0.3f, Lerp(grade, White(1), 0.3f).Faded(0.3f));
    if (face.runeSlot) RunePlace(brush, face.runeSlot, grade);
    // A rune's picture is set in further, 0.24 of the width against 0.13, to leave room for the
    // ring of RunePlace.
    canvas.Thing(rect.Inset(rect.width * (face.runeSlot ? 0.24f : 0.13f)), SignOfSprite(face.sprite),
                 face.grade <= 1 ? Color::Hex(0xC9CDD6) : Lerp(grade, Color::Hex(0xE9DDC4), 0.45f));
    // The veils lie over the picture but under frame, texts and signs, which stay bright. The
    // cross of a barred item follows later for the same reason.
    if (face.usedUp || face.barred) canvas.Fill(rect, kCell, Black(0.6f));
    if (face.unusable) canvas.Fill(rect, kCell, Color::Hex(0x6E1510, 0.55f), Color::Hex(0x2A0806, 0.7f));
    if (face.waiting > 0) canvas.Clock(rect.Inset(1), face.waiting, Black(0.62f));
    if (!face.countdown.empty()) Across(brush, face.countdown, rect.width * 0.36f, rect.width * 0.85f);
    Touch(brush, kCell);
    canvas.Outline(rect, kCell, 1.5f, Lerp(grade, Black(1), 0.12f), Lerp(grade, Black(1), 0.38f));

    // Below zero means that there is no bar; zero still draws one.
    if (face.filled >= 0) Bar(canvas, {rect.x + 4, rect.Bottom() - 7, rect.width - 8, 4}, face.filled, kProgress);
    if (face.stars) Stars(brush, face.stars);
    if (!face.level.empty()) Above(brush, face.level, face.highest ? kDiamond : kGlow);
    // A text such as "+5" goes to the top left, any other to the bottom right. The check for an
    // empty text has to come before its first letter is looked at.
    if (!face.text.empty()) face.text[0] == '+' ? Above(brush, face.text) : Below(brush, face.text);
    Corners(brush, face);
    if (face.barred) canvas.Sign(Around(Centre(rect), rect.width * 0.4f), "close", kBad, kBad, Black(0.9f));
    if (!face.note.empty()) {
        canvas.Fill({rect.x + 1, Centre(rect).y - 10, rect.width - 2, 20}, Black(0.66f));
        Across(brush, face.note, 12, rect.width - 6);
    }
    // Comes after the grade's outline and covers it, being wider: 2.5 against 1.5.
    if (face.chosen) canvas.Outline(rect, kCell, 2.5f, kGlow, kGold);
    if (face.isNew) RedDot(canvas, {rect.Right() - 4, rect.y + 4});
}

}  // namespace ui::paint
