// The faces of people who talk, drawn as their figures look in the world.
#include <algorithm>

#include "platform/models/Figure.h"
#include "ui/theme/Brush.h"

using Head = platform::FigureStyle::Head;

namespace ui::paint {

namespace {

// One row of the table below. The hair colour also paints the hood or the helmet, and the coat
// colour also paints the hat and the band on the helmet.
struct Face {
    std::string_view name;
    Head head;
    Color hair;  // or what covers it
    Color coat;
};
constexpr Face kFaces[] = {
    {"Portrait_Mira", Head::Long, Color::Hex(0x8A4A28), Color::Hex(0x4E7A54)},
    {"Portrait_Harl", Head::Short, Color::Hex(0x5A3A24), Color::Hex(0x6A4030)},
    {"Portrait_Odila", Head::Hood, Color::Hex(0xE4DCC8), Color::Hex(0xE4DCC8)},
    {"Portrait_Tobin", Head::Hat, Color::Hex(0x6A6258), Color::Hex(0x3E5470)},
    {"Portrait_Wren", Head::Long, Color::Hex(0x2E2420), Color::Hex(0x2E6470)},
    {"Portrait_Brandt", Head::Helmet, Color::Hex(0xA8B0B8), Color::Hex(0x2E4A7A)},
    {"Portrait_Ilo", Head::Hat, Color::Hex(0xD8D4CC), Color::Hex(0x4A3A6E)},
    {"Portrait_Fenna", Head::Hood, Color::Hex(0xE4DCC8), Color::Hex(0xE4DCC8)},
    {"Portrait_Finn", Head::Short, Color::Hex(0xB87A34), Color::Hex(0x9A7A2E)},
    {"Portrait_Ysolt", Head::Hat, Color::Hex(0xD8D4CC), Color::Hex(0x4A3A6E)},
    {"Portrait_Assassin", Head::Hood, Color::Hex(0x23202A), Color::Hex(0x23202A)},
    {"Portrait_Crusader", Head::Helmet, Color::Hex(0xBFC6CE), Color::Hex(0xD8D2C0)},
    {"Portrait_ElementalLord", Head::Long, Color::Hex(0xE8E2C8), Color::Hex(0x2E7F8A)},
    {"Portrait_ElvenLord", Head::Long, Color::Hex(0xD8C48A), Color::Hex(0x2F5D50)},
    {"Portrait_ElvenWizard", Head::Long, Color::Hex(0x8A3E28), Color::Hex(0x4A3A78)},
    {"Portrait_Gladiator", Head::Helmet, Color::Hex(0x7E848C), Color::Hex(0x6E2420)},
    {"Portrait_HighWizard", Head::Hat, Color::Hex(0xE4E0D8), Color::Hex(0x24386E)},
    {"Portrait_HumanKnight", Head::Short, Color::Hex(0x3A2418), Color::Hex(0x8C2F2A)},
    {"Portrait_HumanRogue", Head::Hood, Color::Hex(0x3A4034), Color::Hex(0x3A4034)},
    {"Portrait_LordKnight", Head::Helmet, Color::Hex(0xE2E6EA), Color::Hex(0x22508C)},
    {"Portrait_Scout", Head::Hood, Color::Hex(0x3F5A34), Color::Hex(0x3F5A34)},
    {"Portrait_Sorceress", Head::Long, Color::Hex(0x181418), Color::Hex(0x5A1E4A)},
    {"Portrait_Abbot", Head::Helmet, Color::Hex(0x5E7266), Color::Hex(0x2A4A44)},
    {"Portrait_Castellan", Head::Helmet, Color::Hex(0x4A505C), Color::Hex(0x5A1E1E)},
    {"Portrait_Cinder", Head::Helmet, Color::Hex(0xB0582A), Color::Hex(0x6E2A14)},
    {"Portrait_Soot", Head::Helmet, Color::Hex(0x34343A), Color::Hex(0x1E1E24)},
    {"Portrait_Thief", Head::Hood, Color::Hex(0x4A4238), Color::Hex(0x3A342C)},
    {"Portrait_Tidewarden", Head::Helmet, Color::Hex(0x5A8E9A), Color::Hex(0x244A5A)},
};
// Stands in for a name that the table doesn't have. It is kept out of the table so that
// HasPortrait still says no to such a name.
constexpr Face kStranger{"", Head::Short, Color::Hex(0x4A3020), Color::Hex(0x5A6E8C)};

}  // namespace

// Compares the whole name, case included. Portrait draws something for an unknown name too, so a
// caller that wants to leave the picture out has to ask here first.
bool HasPortrait(std::string_view name) { return std::ranges::find(kFaces, name, &Face::name) != std::end(kFaces); }

// Paints from back to front, so the order of the calls decides what covers what. Sizes are shares
// of the rectangle's height, measured from its middle; a wider rectangle shows more background and
// no wider face.
void Portrait(Canvas& canvas, const Rect& rect, std::string_view name) {
    const auto* known = std::ranges::find(kFaces, name, &Face::name);
    const Face& face = known == std::end(kFaces) ? kStranger : *known;
    const Color skin = platform::FigureStyle{}.skin, hair = face.hair, shade = Lerp(hair, kInk1, 0.45f);
    // Under a helmet or a hood the hair colour is that of the cover, so the brows take a fixed
    // brown instead.
    const Color brow = face.head == Head::Helmet || face.head == Head::Hood ? Color::Hex(0x4A3020) : hair;
    const float size = rect.height, x = rect.x + rect.width / 2;
    const auto at = [&](float across, float down) { return Vector2{x + across * size, rect.y + down * size}; };
    // Across the middle of the picture, so wide; from there down, so high.
    const auto part = [&](float width, float top, float height, float round, Color from, Color to) {
        // At a height of 100, the coat's part(0.8, 0.72, 0.28, ...) is 80 wide, starts 72 below
        // the top and ends exactly at the lower edge.
        canvas.Fill({x - width / 2 * size, rect.y + top * size, width * size, height * size},
                    {Corner::Round, size * round}, from, to);
    };
    canvas.Fill(rect, kInk3, kInk1);
    canvas.Glow({x - size * 0.2f, rect.y + size * 0.2f, size * 0.4f, size * 0.4f}, size * 0.2f, size * 0.2f,
                Color::Hex(0xD9B26A, 0.25f));
    // Long hair and the hood come before coat and face, which then cover their middle. Hair 0.46
    // wide behind a face 0.33 wide leaves 0.065 to be seen on each side.
    if (face.head == Head::Long) part(0.46f, 0.3f, 0.42f, 0.12f, hair, shade);
    if (face.head == Head::Hood) part(0.54f, 0.14f, 0.66f, 0.24f, hair, shade);
    part(0.8f, 0.72f, 0.28f, 0.14f, face.coat, Lerp(face.coat, kInk1, 0.5f));
    // The neck reaches from 0.55 to 0.77. It lies over the coat, which starts at 0.72, and the
    // face drawn next hides its upper end down to 0.65.
    part(0.16f, 0.55f, 0.22f, 0.07f, Lerp(skin, kInk1, 0.25f), Lerp(skin, kInk1, 0.25f));
    // The back of the head: a radius of 0.225 against half a face of 0.165 leaves a rim of 0.06. A
    // hood has its own shape there already.
    if (face.head != Head::Hood) canvas.Disc(at(0, 0.38f), size * 0.225f, hair);
    part(0.33f, 0.25f, 0.4f, 0.16f, skin, Lerp(skin, kInk1, 0.15f));
    // What sits on the head comes after the face, because it has to cover the forehead.
    switch (face.head) {
        case Head::Helmet:
            // The cheek plates. These are left edges, not centres: with a width of 0.06 they span
            // -0.19 to -0.13 and 0.13 to 0.19, which is even on both sides.
            for (const float side : {-0.19f, 0.13f})
                canvas.Fill({x + side * size, rect.y + size * 0.3f, size * 0.06f, size * 0.3f},
                            {Corner::Round, size * 0.02f}, hair, shade);
            part(0.42f, 0.13f, 0.22f, 0.14f, Lerp(hair, White(1), 0.35f), hair);
            part(0.46f, 0.32f, 0.045f, 0.01f, face.coat, face.coat);
            part(0.045f, 0.32f, 0.2f, 0.01f, hair, shade);  // it guards the nose
            break;
        case Head::Hat:
            // The crown ends at 0.28 and the brim starts at 0.25, so no gap opens between them.
            part(0.32f, 0.08f, 0.2f, 0.06f, face.coat, face.coat);
            part(0.62f, 0.25f, 0.06f, 0.03f, Lerp(face.coat, White(1), 0.15f), face.coat);
            break;
        case Head::Hood:
            part(0.36f, 0.18f, 0.12f, 0.06f, shade, shade);
            break;
        // Long and short hair share this fringe; what tells them apart was drawn behind the face.
        default:
            part(0.34f, 0.2f, 0.13f, 0.06f, hair, hair);
            break;
    }
    // Eyes and brows come after the headgear so that nothing hides them. An eye starts 0.053 from
    // the middle, clear of the nose guard, which ends at 0.0225.
    for (const float side : {-0.07f, 0.07f}) {
        canvas.Disc(at(side, 0.44f), size * 0.017f, kInk1);
        canvas.Line(at(side - 0.035f, 0.4f), at(side + 0.035f, 0.4f), size * 0.014f, brow);
    }
    canvas.Line(at(-0.04f, 0.56f), at(0.04f, 0.56f), size * 0.012f, Lerp(skin, kInk1, 0.55f));
}

}  // namespace ui::paint
