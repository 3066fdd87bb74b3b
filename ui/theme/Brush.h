#pragma once
#include <string_view>

#include "platform/draw/Canvas.h"
#include "platform/ui/Node.h"
#include "ui/theme/Colours.h"

namespace ui {

using namespace colour;
using platform::Canvas;
using platform::Corner;
using platform::Face;
using platform::Pen;
using platform::Shape;

// What a painter of the theme is given: the widget, its rectangle and its state.
struct Brush {
    Canvas& canvas;
    const Node& node;
    Rect rect;
    LookState state;
    std::string_view sign;  // from the look, the widget itself or its name; may be empty

    std::string_view SignOr(std::string_view other) const { return sign.empty() ? other : sign; }
};

// ---- strokes that several looks share

// The thickness of a line that is as strong wherever it stands: whole pixels, at least one.
float Thin(const Canvas& canvas);
void PlateFrame(Canvas& canvas, const Rect& rect, float radius, bool ornate);
void Hairline(Canvas& canvas, float left, float right, float y, Color color, bool gem = true);  // fades at both ends
void FadingLine(Canvas& canvas, const Rect& rect, float y, Color left, Color right);
void Gem(Canvas& canvas, Vector2 centre, float radius, Color color);
void RedDot(Canvas& canvas, Vector2 centre);
void Bar(Canvas& canvas, const Rect& rect, float share, Color color);
// What hover and pressing add to any control.
void Touch(const Brush& brush, Shape shape);

// Pictures are named by what they show: "icon_sword_01" has a sword. What is a sign already stays one.
std::string_view SignOfSprite(std::string_view sprite);

inline Vector2 Centre(const Rect& rect) { return {rect.x + rect.width / 2, rect.y + rect.height / 2}; }
inline Rect Around(Vector2 centre, float size) { return {centre.x - size / 2, centre.y - size / 2, size, size}; }

// ---- painters, by file

namespace paint {
// Frames.cpp
void FullFrame(const Brush&);
void DialogFrame(const Brush&);
void WindowFrame(const Brush&);
void FullHeader(const Brush&);
void DialogHeader(const Brush&);
void WindowHeader(const Brush&);
void HeroHeader(const Brush&);
void FullFooter(const Brush&);
void Section(const Brush&);
void Facts(const Brush&);
void Pairs(const Brush&);
void Heads(const Brush&);
void Segments(const Brush&);
void Thing(const Brush&);
void Bill(const Brush&);
void Price(const Brush&);
void Power(const Brush&);
void FormRow(const Brush&);
void Card(const Brush&);
void CardFrame(const Brush&);
void Plate(const Brush&);
void Line(const Brush&);
void Selected(const Brush&);
void Heading(const Brush&);
// Signs.cpp
void Number(const Brush&);
void Badge(const Brush&);
void Chip(const Brush&);
void Note(const Brush&);
void Fact(const Brush&);
void Emblem(const Brush&);
void Medal(const Brush&);
void MarkDot(const Brush&);
void Symbol(const Brush&);
void Stars(const Brush&);
void Marked(const Brush&);
void LockMark(const Brush&);
void Cover(const Brush&);
void Artwork(const Brush&);
void Landscape(Canvas& canvas, const Rect& rect, std::string_view name);
void Figure(const Brush&);
void ItemCell(const Brush&);
// Portraits.cpp
void Portrait(Canvas& canvas, const Rect& rect, std::string_view name);
bool HasPortrait(std::string_view name);  // otherwise it is a stranger's
// Controls.cpp
void GoldButton(const Brush&);
void BlueButton(const Brush&);
void RedButton(const Brush&);
void SignButton(const Brush&);
void Tile(const Brush&);
void CloseButton(const Brush&);
void Segment(const Brush&);
void BigTab(const Brush&);
void SmallTab(const Brush&);
void Option(const Brush&);
void TabStrip(const Brush&);
void SmallTabStrip(const Brush&);
void OptionStrip(const Brush&);
void SliderBar(const Brush&);
void Switch(const Brush&);
void Check(const Brush&);
void Input(const Brush&);
void DropDown(const Brush&);
void DropFrame(const Brush&);
void GaugeBar(const Brush&);
void Dot(const Brush&);
void ScrollThumb(const Brush&);
void Dim(const Brush&);
void GreyDim(const Brush&);
// Messages.cpp
void Toast(const Brush&);
void Banner(const Brush&);
void Wheel(const Brush&);
// Loading.cpp
void FadeUp(const Brush&);
void Spark(const Brush&);
void Logo(const Brush&);
void Curtain(const Brush&);
// Hud.cpp
void HudPlate(const Brush&);
void HudGroup(const Brush&);
void Sides(const Brush&);
void Bubble(const Brush&);
void HudEdge(const Brush&);
void HudButton(const Brush&);
void HudAmount(const Brush&);
void HudLevel(const Brush&);
void HudMap(const Brush&);
void Stick(const Brush&);
void StickHandle(const Brush&);
}  // namespace paint

}  // namespace ui
