/*
 * Paints what lies over the running world: shaded plates, a speech bubble, edge glows, round
 * buttons, a map frame and a stick with its handle. Each painter has the signature that
 * LookRow::paint asks for, and kLooks in LookTable.cpp ties it to a name. The painters take place,
 * sign and state from the Brush and keep nothing between calls. Later calls land over earlier
 * ones, so shadows and glows come before the bodies they belong to, and outlines and signs after
 * them.
 */
#include <algorithm>

#include "platform/ui/Text.h"
#include "ui/theme/Brush.h"

// Over the world there are no plates, only shade that fades out.
namespace ui::paint {

void HudPlate(const Brush& brush) {
    Rect solid = brush.rect, fading = brush.rect;
    // Has to shrink first, since fading.x and fading.width are worked out from the narrowed solid.
    // A plate 300 wide gets 210 of strong shade and 90 that run out; both meet at 0.5, so no seam
    // shows.
    solid.width *= 0.7f;
    fading.x = solid.Right();
    fading.width -= solid.width;
    brush.canvas.FillAcross(solid, kInk0.Faded(0.72f), kInk0.Faded(0.5f));
    brush.canvas.FillAcross(fading, kInk0.Faded(0.5f), kInk0.Faded(0));
    FadingLine(brush.canvas, brush.rect, brush.rect.Bottom() - 1, kGold.Faded(0.7f), kGold.Faded(0));
}
void HudGroup(const Brush& brush) {
    brush.canvas.FillAcross(brush.rect.Inset(-6), kInk0.Faded(0.58f), kInk0.Faded(0.08f));
}

// What somebody says, with a corner that points at the speaker.
void Bubble(const Brush& brush) {
    constexpr Shape kShape{Corner::Round, 12};
    constexpr float kTail = 8;
    Rect box = brush.rect;
    // The tail takes its height from the rect instead of hanging below it. The bubble's row in
    // kLooks pads 9 above the text and 17 below, which is 9 plus this 8, so the two must change
    // together.
    box.height -= kTail;
    brush.canvas.Glow(box, 10, 6, Black(0.35f));
    // Drawn before the box, which then covers the upper part of the gem and leaves a corner that
    // points down.
    Gem(brush.canvas, {box.x + box.width / 2, box.Bottom()}, kTail, kInk2);
    brush.canvas.Fill(box, kShape, kInk2.Faded(0.94f), kInk1.Faded(0.94f));
    brush.canvas.Outline(box, kShape, 1, kGold.Faded(0.5f), kBrass.Faded(0.5f));
}

// Both edges of the screen, for panels that leave the middle to the world.
void Sides(const Brush& brush) {
    const Rect& rect = brush.rect;
    constexpr int kSteps = 8;
    constexpr float kWidth = 480, kStep = kWidth / kSteps;
    auto shade = [](int step) {  // leaves slowly and arrives slowly, so that no edge shows
        // At step 0 way is 1 and the shade 0.9; at step 4 way is 0.5, which gives 0.9 * 0.25 * 2 =
        // 0.45; at step 8 nothing is left.
        const float way = 1 - float(step) / kSteps;
        return kInk0.Faded(0.9f * way * way * (3 - 2 * way));
    };
    for (int i = 0; i < kSteps; ++i) {
        const float in = float(i) * kStep;
        brush.canvas.FillAcross({rect.x + in, rect.y, kStep, rect.height}, shade(i), shade(i + 1));
        // Mirrors the left strip, hence the swapped shades. The two sides take 960 together and
        // overlap in the middle of a narrower rect.
        brush.canvas.FillAcross({rect.Right() - in - kStep, rect.y, kStep, rect.height}, shade(i + 1), shade(i));
    }
}

// All around the screen, in the colour that the look names: "hud.edge:warn".
void HudEdge(const Brush& brush) {
    constexpr std::pair<std::string_view, Color> kTones[] = {{"gold", kGlow}, {"warn", kWarn}, {"bad", kHealth},
                                                             {"mana", kMana}, {"ink", kInk0},  {"violet", OfGrade(5)}};
    // A sign that is not in the table ends as kHealth, the same colour as "bad".
    const auto* tone = std::ranges::find(kTones, brush.sign, &std::pair<std::string_view, Color>::first);
    const Color strong = (tone == std::end(kTones) ? kHealth : tone->second).Faded(0.55f), none = strong.Faded(0);
    const Rect& rect = brush.rect;
    constexpr float kWide = 130, kHigh = 90;
    brush.canvas.FillAcross({rect.x, rect.y, kWide, rect.height}, strong, none);
    brush.canvas.FillAcross({rect.Right() - kWide, rect.y, kWide, rect.height}, none, strong);
    brush.canvas.Fill({rect.x, rect.y, rect.width, kHigh}, strong, none);
    brush.canvas.Fill({rect.x, rect.Bottom() - kHigh, rect.width, kHigh}, none, strong);
}

void HudButton(const Brush& brush) {
    const Rect& rect = brush.rect;
    Vector2 centre = Centre(rect);
    float radius = rect.width / 2 - 1;
    // Size alone decides: 80 wide is still an ordinary button. The main one keeps its own disc
    // colours when selected, so only glow and ring tell.
    bool main = rect.width > 80;  // the attack
    brush.canvas.Glow(Around({centre.x, centre.y + 2}, 2 * radius - 8), radius - 4, 6, Black(0.45f));
    if (brush.state.selected) brush.canvas.Glow(Around(centre, 2 * radius), radius, 7, kGlow.Faded(0.55f));
    const Color idle = brush.state.selected ? kBrass.Faded(0.95f) : Color::Hex(0x36425A, 0.86f);
    brush.canvas.Disc(centre, radius, main ? Color::Hex(0x8A3A2C, 0.95f) : idle,
                      main ? Color::Hex(0x3A1210, 0.95f) : kInk1.Faded(0.86f));
    if (brush.state.pressed)
        brush.canvas.Disc(centre, radius, Black(0.3f));
    else if (brush.state.hover)
        brush.canvas.Disc(centre, radius, White(0.12f));
    brush.canvas.Ring(centre, radius, main ? 2.5f : 1.5f, brush.state.selected ? kGlow : kGold);
    if (rect.width > 50) brush.canvas.Ring(centre, radius - 5, 1, kBrass.Faded(0.6f));
    // Smaller buttons give more of their width to the sign: 24 wide leaves it about 16, 44 wide
    // about 24, 100 wide 50.
    const float share = main ? 0.5f : rect.width < 30 ? 0.68f : 0.54f;
    brush.canvas.Thing(Around(centre, rect.width * share), brush.SignOr("u:2726"), main ? Color::Hex(0xF0D9A8) : kGold);
}

void HudAmount(const Brush& brush) {
    brush.canvas.Fill(brush.rect, {Corner::Round, 14}, kInk0.Faded(0.66f), kInk0.Faded(0.5f));
    brush.canvas.Thing({brush.rect.x + 5, brush.rect.y + 4, 20, 20}, brush.sign,
                       brush.sign == "diamond" ? kDiamond : kCoin);
}

void HudLevel(const Brush& brush) {
    // With a height of 26, a width of 34 still gives the disc and 35 gives the pill. The disc
    // keeps its radius of 12 whatever the rect.
    if (brush.rect.width > brush.rect.height + 8) {  // more than a number
        brush.canvas.Fill(brush.rect, {Corner::Round, brush.rect.height / 2}, kInk3, kInk0);
        brush.canvas.Outline(brush.rect, {Corner::Round, brush.rect.height / 2}, 1.5f, kGold);
        return;
    }
    brush.canvas.Disc(Centre(brush.rect), 12, kInk3, kInk0);
    brush.canvas.Ring(Centre(brush.rect), 12, 1.5f, kGold);
}

void HudMap(const Brush& brush) {
    constexpr Shape kShape{Corner::Round, 6};
    const Rect& rect = brush.rect;
    brush.canvas.Glow(rect, 6, 8, Black(0.5f));
    brush.canvas.Outline(rect, kShape, 1.5f, kGold, kBrass);
    brush.canvas.Fill({rect.x + 2, rect.y + 2, rect.width - 4, 22}, Black(0.75f), Black(0.1f));
}

void Stick(const Brush& brush) {
    Vector2 centre = Centre(brush.rect);
    float radius = brush.rect.width / 2 - 1;
    brush.canvas.Disc(centre, radius, kInk0.Faded(0.32f), kInk0.Faded(0.18f));
    brush.canvas.Ring(centre, radius, 1.5f, kGold.Faded(0.45f));
    brush.canvas.Ring(centre, radius * 0.62f, 1, kGold.Faded(0.2f));
}

void StickHandle(const Brush& brush) {
    Vector2 centre = Centre(brush.rect);
    float radius = brush.rect.width / 2 - 1;
    brush.canvas.Disc(centre, radius, Color::Hex(0xE6DCC2, 0.55f), Color::Hex(0x8F8468, 0.55f));
    brush.canvas.Ring(centre, radius, 1, kGlow.Faded(0.6f));
}

}  // namespace ui::paint
