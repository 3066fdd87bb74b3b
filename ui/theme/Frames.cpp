/*
 * Paints the grounds on which other widgets stand: frames, headers, footers, bands and the rows of
 * lists. Each painter works from the rectangle, node and state of its Brush and keeps nothing
 * between calls. Dialogs and windows share PlateFrame, and most dividing lines come from
 * FadingLine or Hairline. Bands and headers for an item take their colour from the first Item
 * among their children, through GradeOfFirst.
 */
#include <algorithm>

#include "platform/ui/Text.h"
#include "ui/kit/Item.h"
#include "ui/theme/Brush.h"

// The surfaces on which widgets stand.
namespace ui::paint {
namespace {

// Plate and Selected both use this shape, so the outline of a chosen row follows the corners of
// its ground.
constexpr Shape kRow{Corner::Round, 4};
constexpr Shape kCardShape{Corner::Concave, 12};

// The grade of the item that begins a band.
Color GradeOfFirst(const Node& band) {
    // Looks at direct children alone and stops at the first Item, skipping signs or texts before
    // it. Without one the band gets the colour of grade 0.
    for (const Node* child : band.Children())
        if (auto* item = dynamic_cast<const Item*>(child)) return OfGrade(item->Face().grade);
    return OfGrade(0);
}

// A band that fades to the right between two lines.
void Band(const Brush& brush, Color fill, Color line) {
    // The fill goes first, so both lines lie on it. FadingLine takes x and width from the
    // rectangle, while the height at which it draws is passed apart.
    brush.canvas.FillAcross(brush.rect, fill, fill.Faded(0.1f));
    FadingLine(brush.canvas, brush.rect, brush.rect.y, line, line.Faded(0));
    FadingLine(brush.canvas, brush.rect, brush.rect.Bottom() - 1, line, line.Faded(0));
}

}  // namespace

void FullFrame(const Brush& brush) {
    const Rect& rect = brush.rect;
    // A frame without a parent is allowed for; the landscape then gets an empty name.
    const Node* panel = brush.node.Parent();
    // A hint of land; its sky, with the moon, lies above the panel.
    const float sky = rect.height * 0.6f;
    // For a panel 500 high the sky is 300, so the picture starts 300 above the panel and is 800
    // high, ending at the panel's lower edge.
    brush.canvas.Landscape({rect.x, rect.y - sky, rect.width, rect.height + sky}, panel ? panel->Name() : "",
                           Color::Hex(0x506A92));
    // Nearly opaque, and denser towards the bottom, so the land stays a hint and does not disturb
    // what is read on top of it.
    brush.canvas.Fill(rect, Color::Hex(0x0B0F18, 0.9f), Color::Hex(0x080A10, 0.965f));
    brush.canvas.Fill({rect.x, rect.y, rect.width, 160}, Color::Hex(0x93A9D0, 0.07f), Color::Hex(0x93A9D0, 0));
}
void DialogFrame(const Brush& brush) { PlateFrame(brush.canvas, brush.rect, 14, true); }
void WindowFrame(const Brush& brush) { PlateFrame(brush.canvas, brush.rect, 8, false); }

// Over what lies under a dialog.
void Dim(const Brush& brush) { brush.canvas.Fill(brush.rect, Color::Hex(0x05070C, 0.62f)); }
void GreyDim(const Brush& brush) { brush.canvas.Fill(brush.rect, Color::Hex(0x1A1E26, 0.55f)); }

void FullHeader(const Brush& brush) {
    brush.canvas.Fill(brush.rect, Black(0.38f), Black(0.12f));
    FadingLine(brush.canvas, brush.rect, brush.rect.Bottom() - 1, kGold.Faded(0.8f), kBrass.Faded(0.08f));
}
void DialogHeader(const Brush& brush) {
    const Rect& rect = brush.rect;
    // The line leaves 14 percent free at either side and carries a gem, as that is Hairline's
    // default. It lies 7 units above the edge, which gives the gem, 10 units high, room inside the
    // header.
    Hairline(brush.canvas, rect.x + rect.width * 0.14f, rect.Right() - rect.width * 0.14f, rect.Bottom() - 7, kBrass);
}
void WindowHeader(const Brush& brush) {
    Rect inner = brush.rect.Inset(6);
    brush.canvas.Fill(inner, Color::Hex(0xFFE9BC, 0.05f), Black(0.1f));
    // The inner rectangle sets where the line starts and ends, but its height comes from the whole
    // header, so it runs along the true lower edge.
    FadingLine(brush.canvas, inner, brush.rect.Bottom() - 1, kGold.Faded(0.7f), kBrass.Faded(0.1f));
}
void HeroHeader(const Brush& brush) {
    Color grade = GradeOfFirst(brush.node);
    Rect inner = brush.rect.Inset(7);
    brush.canvas.FillAcross(inner, grade.Faded(0.34f), grade.Faded(0.04f));
    // The line is the grade's colour mixed with 30 percent white, so it stands out from the ground
    // of the same colour.
    FadingLine(brush.canvas, inner, brush.rect.Bottom() - 1, Lerp(grade, White(1), 0.3f), kBrass.Faded(0.1f));
}
void FullFooter(const Brush& brush) {
    brush.canvas.Fill(brush.rect, Black(0.18f), Black(0.45f));
    FadingLine(brush.canvas, brush.rect, brush.rect.y, kBrass.Faded(0.3f), kBrass.Faded(0.3f));
}

void Section(const Brush& brush) {
    constexpr Shape kShape{Corner::Round, 6};
    brush.canvas.Fill(brush.rect, kShape, Color::Hex(0x2A3448, 0.42f), Color::Hex(0x1A2130, 0.42f));
    brush.canvas.Outline(brush.rect, kShape, 1, kInk4.Faded(0.6f), kInk4.Faded(0.25f));
}
void Facts(const Brush& brush) {
    brush.canvas.Fill(brush.rect, kRow, Color::Hex(0x070A11, 0.62f), Color::Hex(0x070A11, 0.74f));
}
void Pairs(const Brush& brush) { brush.canvas.Fill(brush.rect, {Corner::Round, 5}, Black(0.22f)); }
void Heads(const Brush& brush) { brush.canvas.Fill(brush.rect, kRow, Black(0.35f), Black(0.25f)); }
void Segments(const Brush& brush) {
    constexpr Shape kShape{Corner::Round, 6};
    brush.canvas.Fill(brush.rect, kShape, Color::Hex(0x05070C, 0.55f), Color::Hex(0x05070C, 0.4f));
    brush.canvas.Outline(brush.rect, kShape, 1, kBrass.Faded(0.5f), kBrass.Faded(0.3f));
}

void Thing(const Brush& brush) {
    Color grade = GradeOfFirst(brush.node);
    Band(brush, grade.Faded(0.26f), grade.Faded(0.7f));
}
void Power(const Brush& brush) { Band(brush, kGold.Faded(0.2f), kGold.Faded(0.6f)); }
void Bill(const Brush& brush) {
    FadingLine(brush.canvas, brush.rect, brush.rect.Bottom() - 1, kBrass.Faded(0.35f), kBrass.Faded(0.12f));
}
void Price(const Brush& brush) {
    const Rect& rect = brush.rect;
    // The shade is painted in two halves, darkest where they meet. At a width of 200 they run from
    // 20 to 100 and from 100 to 180, exactly under the lines, which also leave 10 percent free at
    // each side.
    Rect half{rect.x + rect.width * 0.1f, rect.y, rect.width * 0.4f, rect.height};
    Hairline(brush.canvas, half.x, rect.Right() - rect.width * 0.1f, rect.y, kBrass.Faded(0.6f), false);
    Hairline(brush.canvas, half.x, rect.Right() - rect.width * 0.1f, rect.Bottom(), kBrass.Faded(0.6f), false);
    brush.canvas.FillAcross(half, Black(0), Black(0.3f));
    brush.canvas.FillAcross(half.Moved(half.width, 0), Black(0.3f), Black(0));
}
void FormRow(const Brush& brush) {
    FadingLine(brush.canvas, brush.rect, brush.rect.Bottom() - 1, White(0.07f), White(0.01f));
}

// ---- rows of lists

void Plate(const Brush& brush) {
    const Rect& rect = brush.rect;
    // A disabled row is told by its thinner ground, through which more of the surface behind it
    // shows; Touch adds nothing to it either.
    float solid = brush.state.disabled ? 0.3f : 0.78f;
    brush.canvas.Fill(rect, kRow, kInk3.Faded(solid), kInk2.Faded(solid));
    // A light upper edge, two units shorter at both ends to stay off the rounded corners.
    brush.canvas.Fill({rect.x + 2, rect.y, rect.width - 4, Thin(brush.canvas)}, White(0.06f));
    Touch(brush, kRow);
}
void Selected(const Brush& brush) {
    brush.canvas.FillAcross(brush.rect.Inset(1), kGold.Faded(0.28f), kGold.Faded(0.03f));
    brush.canvas.Outline(brush.rect, kRow, 1.5f, kGold, kGold.Faded(0.55f));
}
void Line(const Brush& brush) {
    Vector2 centre{brush.rect.x + 3, brush.rect.y + brush.rect.height / 2};
    brush.canvas.Disc(centre, 2, kBrass);
}
void Card(const Brush& brush) { brush.canvas.Fill(brush.rect, kCardShape, kInk3, kInk1); }
void CardFrame(const Brush& brush) {
    // Selection changes the top colour of the outer line alone; the inner line, drawn with a last
    // argument of 4, stays the same.
    brush.canvas.Outline(brush.rect, kCardShape, 1.5f, brush.state.selected ? kGlow : kGold, kBrass);
    brush.canvas.Outline(brush.rect, kCardShape, 1, kBrass.Faded(0.5f), kBrass.Faded(0.3f), 4);
}

// A line runs from the end of the words to the edge.
void Heading(const Brush& brush) {
    // The 12 is the gap between words and line. The node must be a Text, as the cast is not
    // checked.
    float words = static_cast<const Text&>(brush.node).PreferredWidth() + 12;
    // Words wider than the heading would make the width negative, so it stops at 0: with 130 for
    // the words and 100 in all, no line is left. The y and height here are fillers, as FadingLine
    // reads neither.
    Rect rest{brush.rect.x + words, 0, std::max(0.f, brush.rect.width - words), 1};
    FadingLine(brush.canvas, rest, brush.rect.y + brush.rect.height / 2, kBrass.Faded(0.7f), kBrass.Faded(0));
}

}  // namespace ui::paint
