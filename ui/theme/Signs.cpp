#include <algorithm>
#include <functional>

#include "platform/ui/Picture.h"
#include "platform/ui/Text.h"
#include "rules/creatures/PortraitCards.h"
#include "ui/kit/Icon.h"
#include "ui/kit/Item.h"
#include "ui/kit/Stars.h"
#include "ui/theme/Brush.h"

// Signs, marks and pictures.
namespace ui::paint {
namespace {

// This is 32-bit FNV-1a. The cast to uint8_t keeps characters above 127 from being widened as
// negative numbers, and the product is meant to wrap. Changing it would change the colours of
// badges, medals and landscapes.
uint32_t HashOf(std::string_view text) {
    uint32_t hash = 2166136261u;
    for (char c : text) hash = (hash ^ uint8_t(c)) * 16777619u;
    return hash;
}

// The kind is checked before the cast, as other nodes have no grade. For those it gives 0, which
// Symbol takes as "no grade".
int GradeOf(const Node& node) { return node.GetKind() == kIcon ? static_cast<const Icon&>(node).Grade() : 0; }

}  // namespace

void Number(const Brush& brush) {
    constexpr Shape kShape{Corner::Round, 5};
    brush.canvas.Fill(brush.rect, kShape, Color::Hex(0x05070C, 0.8f), Color::Hex(0x0D111A, 0.8f));
    brush.canvas.Outline(brush.rect, kShape, 1, kBrass.Faded(0.5f), kGold.Faded(0.6f));
}
void Badge(const Brush& brush) {
    // Odd or even hash of the name decides, so the colour is stable but tells nothing about a
    // state.
    Color color = HashOf(brush.node.Name()) % 2 ? kGood : kWarn;
    brush.canvas.Fill(brush.rect, {Corner::Round, 4}, Lerp(color, White(1), 0.25f), color);
}
void Chip(const Brush& brush) {
    constexpr Shape kShape{Corner::Round, 17};
    brush.canvas.Fill(brush.rect, kShape, Black(0.5f), Black(0.35f));
    brush.canvas.Outline(brush.rect, kShape, 1, kBrass.Faded(0.6f), kBrass.Faded(0.4f));
    std::string_view sign = brush.SignOr("p:coin");
    // The offsets are fixed and fit a chip 34 high: 4 above, 26 of picture, 4 below, and a corner
    // radius of 17 that makes the ends round.
    brush.canvas.Thing({brush.rect.x + 6, brush.rect.y + 4, 26, 26}, sign, sign == "diamond" ? kDiamond : kCoin);
}
void Note(const Brush& brush) {
    brush.canvas.Sign({brush.rect.x, brush.rect.y + brush.rect.height / 2 - 8, 16, 16}, "information-outline", kMute);
}
void Fact(const Brush& brush) {
    brush.canvas.Sign({brush.rect.x, brush.rect.y + brush.rect.height / 2 - 7, 14, 14}, brush.sign, kMute);
}

void Emblem(const Brush& brush) {
    const Vector2 centre = Centre(brush.rect);
    const float radius = brush.rect.height / 2;
    brush.canvas.Disc(centre, radius, kInk4, kInk1);
    brush.canvas.Ring(centre, radius, 1.5f, kGold);
    brush.canvas.Ring(centre, radius - 3.5f, 1, kBrass.Faded(0.6f));
    brush.canvas.Thing(brush.rect.Inset(radius * 0.36f), brush.SignOr("u:2726"), kGold);
}
void Medal(const Brush& brush) {
    // The lowest eight bits become a share from 0 to 1 between the two colours; 51, for example,
    // gives 0.2. The hash takes the sign as it was given, not the fallback that is drawn below.
    Color color = Lerp(Color::Hex(0x5C7FA8), Color::Hex(0xA8705C), float(HashOf(brush.sign) & 255) / 255);
    Vector2 centre = Centre(brush.rect);
    float radius = brush.rect.height / 2;
    brush.canvas.Disc(centre, radius, Lerp(color, kInk3, 0.55f), kInk1);
    brush.canvas.Ring(centre, radius, 1, kGold.Faded(0.7f));
    brush.canvas.Sign(brush.rect.Inset(radius * 0.36f), brush.SignOr("u:2726"), kText, Lerp(color, kGold, 0.6f),
                      Black(0.6f));
}
void MarkDot(const Brush& brush) {
    // The cast isn't checked, so this painter may be used for Mark nodes only.
    Mark::Tone tone = static_cast<const Mark&>(brush.node).Value();
    Color color = tone == Mark::Tone::Good   ? kGood
                  : tone == Mark::Tone::Busy ? kWarn
                  : tone == Mark::Tone::Bad  ? kBad
                                             : kMute;
    Vector2 centre = Centre(brush.rect);
    brush.canvas.Glow(Around(centre, 6), 3, 5, color.Faded(0.55f));
    brush.canvas.Disc(centre, 5, Lerp(color, White(1), 0.35f), color);
}
void Symbol(const Brush& brush) {
    const int grade = GradeOf(brush.node);
    const std::string_view name = brush.node.Name();
    const bool isSilver = name.starts_with("silver"), isBronze = name.starts_with("bronze");
    // A name that starts with silver or bronze gets the coin, whatever sign the brush carries.
    const std::string_view sign = isSilver || isBronze ? "p:coin" : brush.SignOr("u:2726");
    // The first that applies wins: a silver coin with a grade is painted in the colour of its
    // grade, not in silver.
    brush.canvas.Thing(brush.rect, sign,
                       grade               ? OfGrade(grade)
                       : isSilver          ? kSilver
                       : isBronze          ? kBronze
                       : sign == "diamond" ? kDiamond
                                           : kGold);
}
void Stars(const Brush& brush) {
    // The tier is used as an index without a check, so StarTier has to stay within 0 to 2.
    static constexpr Color kTiers[] = {kSilver, kGold, kDiamond};
    // Written with ui:: because inside this namespace Stars is the painter itself. The node has to
    // be a Stars node, as the cast isn't checked.
    const uint32_t starGrade = static_cast<const ui::Stars&>(brush.node).StarGrade();
    const float size = brush.rect.height;
    // Each star is a square as high as the rectangle, set from the left. The width isn't looked
    // at: five stars at a height of 20 take 100.
    for (int i = 0; i < PortraitCards::StarCount(starGrade); ++i)
        brush.canvas.Sign({brush.rect.x + float(i) * size, brush.rect.y, size, size}, "star",
                          kTiers[PortraitCards::StarTier(starGrade)]);
}
// Around what the player has to press.
void Marked(const Brush& brush) {
    // Drawn from the outside in. Ring 3 lies 6 outside at a strength of 0.1, ring 1 lies 2 outside
    // at 0.3; the corner radius grows by the same 2 a ring, so the corners stay parallel.
    for (int ring = 3; ring >= 1; --ring)
        brush.canvas.Outline(brush.rect.Inset(-2.f * float(ring)), {Corner::Round, 8.f + 2 * float(ring)}, 2,
                             kGlow.Faded(0.1f * float(4 - ring)), kGold.Faded(0.1f * float(4 - ring)));
    brush.canvas.Outline(brush.rect, {Corner::Round, 8}, 2.5f, kGlow, kGold);
}
void LockMark(const Brush& brush) { brush.canvas.Sign(brush.rect.Inset(2), "lock", kWarn); }

// Over a card that is closed. Its reason stands below the lock.
void Cover(const Brush& brush) {
    const Rect& rect = brush.rect;
    brush.canvas.Fill(rect, {Corner::Concave, 12}, Color::Hex(0x06080D, 0.74f), Color::Hex(0x06080D, 0.86f));
    // A little above the middle, which leaves the lower part to the reason.
    Vector2 centre{rect.x + rect.width / 2, rect.y + rect.height * 0.42f};
    brush.canvas.Disc(centre, 30, kInk3, kInk1);
    brush.canvas.Ring(centre, 30, 1.5f, kBrass);
    brush.canvas.Sign(Around(centre, 30), "lock", kGold, kBrass);
}

void Landscape(Canvas& canvas, const Rect& rect, std::string_view name) {
    static constexpr Color kHues[] = {Color::Hex(0x7A8FC9), Color::Hex(0xC98A5A), Color::Hex(0x6FA88A),
                                      Color::Hex(0xA579C4), Color::Hex(0xC7675F), Color::Hex(0x5FA6B8)};
    // The 6 has to match the number of hues above. A hash of 14 picks index 2.
    canvas.Landscape(rect, name, kHues[HashOf(name) % 6]);
    // The fades that keep text readable take a third of the height but stop growing at 150: 300
    // high gives 100, 900 gives 150. The upper one is 0.6 of that.
    float edge = std::min(rect.height / 3, 150.f);
    canvas.Fill({rect.x, rect.y, rect.width, edge * 0.6f}, Black(0.6f), Black(0));
    canvas.Fill({rect.x, rect.Bottom() - edge, rect.width, edge}, Black(0), Black(0.7f));
}
// One without a picture of its own shows what its name calls for.
void Artwork(const Brush& brush) {
    const auto* picture = dynamic_cast<const Picture*>(&brush.node);
    // A picture with a texture or a sprite name gets nothing from here. Any other node, and a
    // picture that has neither, gets the landscape.
    if (!picture || (!picture->Texture() && !picture->Sprite()[0]))
        Landscape(brush.canvas, brush.rect, brush.node.Name());
}
void Figure(const Brush& brush) {
    const Rect& rect = brush.rect;
    // Centred across and down: 0.3 on either side of 0.4, and 0.25 above and below 0.5. The glow
    // goes first so that the figure stands in front of it.
    Rect light{rect.x + rect.width * 0.3f, rect.y + rect.height * 0.25f, rect.width * 0.4f, rect.height * 0.5f};
    brush.canvas.Glow(light, rect.width * 0.2f, rect.width * 0.18f, Color::Hex(0x7FA0D8, 0.28f));
    brush.canvas.Sign(rect.Inset(rect.width * 0.06f, 0), "human-male", Color::Hex(0x8FA3C8, 0.55f),
                      Color::Hex(0x33415E, 0.55f));
}

}  // namespace ui::paint
