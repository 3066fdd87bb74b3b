/*
 * Paints a stage's map picture, 800 by 800 pixels, and returns it as PNG bytes. StagePicture lets
 * Drawing paint the ground first and then each thing over it, as a round Dot or a turned Block,
 * and encodes the image at the end. Positions and sizes come in metres and are turned into pixels
 * inside Drawing. Both shapes go through ForBox, which limits the work to the pixels near the
 * thing, and Put, which blends by how much of a pixel is covered.
 */
#include "practice/content/StagePicture.h"

using namespace platform;

namespace {

constexpr int kSide = 800;
const Color kInk = Color::Hex(0x3A3226), kPaper = Color::Hex(0xD9C9A3);

class Drawing {
public:
    // A stage 200 metres wide gets 4 pixels for each metre.
    Drawing(const StagePlan& plan) : perMetre(float(kSide) / plan.size), ground(plan, 1), image(kSide, kSide) {}

    // Covers each pixel fully, so it has to come before the things: it would wipe out what was
    // drawn earlier.
    void DrawGround() {
        for (int y = 0; y < kSide; ++y)
            for (int x = 0; x < kSide; ++x) {
                // The reverse of ToPixel. Rows count downwards while north is up, hence the
                // changed sign: at 4 pixels for each metre, pixel (0, 0) is 100 metres west and
                // 100 north of the middle.
                const float east = (float(x) - kSide / 2.f) / perMetre, north = (kSide / 2.f - float(y)) / perMetre;
                // Light falls from the upper left, as on all maps.
                const float slope = ground.Height(east + 1, north - 1) - ground.Height(east - 1, north + 1);
                const Color color = Lerp(ground.ColorAt(east, north), kPaper, 0.3f);
                // The limits leave at least 55 % of the ground's own colour, however steep it is.
                const float light = std::clamp(-slope * 0.35f, -0.45f, 0.3f);
                Put(x, y, Lerp(color, light < 0 ? kInk : Color(), std::abs(light)), 1);
            }
    }
    void Dot(float east, float north, float radius, Color color) {
        const Vector2 middle = ToPixel(east, north);
        const float reach = radius * perMetre;
        ForBox(middle, reach + 1, [&](int x, int y) {
            // Measured from the pixel's centre. With a reach of 4, a pixel 3.5 away is covered
            // fully, one at 4 by half and one at 4.5 not at all, which gives a smooth edge.
            const float distance = std::hypot(float(x) + 0.5f - middle.x, float(y) + 0.5f - middle.y);
            Put(x, y, color, Clamp01(reach - distance + 0.5f));
        });
    }
    // Turned as the thing itself.
    void Block(const StagePlan::Thing& thing, Vector2 size, Color color) {
        // `size` is the whole width and length in metres. A roof of 5.6 by 7 at scale 1 and 4
        // pixels for each metre gives halves of 11.2 and 14.
        const Vector2 middle = ToPixel(thing.x, thing.z), half = size * (thing.scale * perMetre / 2);
        const float turn = thing.turn * kDegreesToRadians, cosine = std::cos(turn), sine = std::sin(turn);
        // Half the diagonal reaches the corners at any turn, and the extra pixel leaves room for
        // the soft edge.
        ForBox(middle, half.Length() + 1, [&](int x, int y) {
            const float right = float(x) + 0.5f - middle.x, up = middle.y - float(y) - 0.5f;
            // Turns the pixel's offset back into the thing's own axes. At 0 degrees its length
            // points north, at 90 degrees east. The sign can go, since both halves look alike.
            const float across = std::abs(right * cosine - up * sine), along = std::abs(right * sine + up * cosine);
            // The middle quarter of the width gets another tone, a strip along the whole length.
            Put(x, y, across < half.x * 0.25f ? Lerp(color, Color(), 0.25f) : color,
                Clamp01(half.x - across + 0.5f) * Clamp01(half.y - along + 0.5f));
        });
    }
    std::string Take() const {
        const std::vector<uint8_t> png = image.EncodePng();
        return {png.begin(), png.end()};
    }

private:
    Vector2 ToPixel(float east, float north) const {
        return {kSide / 2.f + east * perMetre, kSide / 2.f - north * perMetre};
    }
    template <class F>
    void ForBox(Vector2 middle, float reach, F draw) {
        // Keeps the box inside the image, so a thing at the edge or beyond it never makes Put
        // write outside.
        const auto pixel = [](float at) { return std::clamp(int(at), 0, kSide - 1); };
        for (int y = pixel(middle.y - reach); y <= pixel(middle.y + reach); ++y)
            for (int x = pixel(middle.x - reach); x <= pixel(middle.x + reach); ++x) draw(x, y);
    }
    // A cover of 0 leaves the colour as it was, 1 replaces it. The pixel ends up opaque in either
    // case.
    void Put(int x, int y, Color color, float cover) {
        uint8_t* pixel = image.At(x, y);
        const Color mixed = Lerp(Color(pixel[0], pixel[1], pixel[2]), color, cover);
        pixel[0] = mixed.r, pixel[1] = mixed.g, pixel[2] = mixed.b, pixel[3] = 255;
    }

    const float perMetre;
    const StageGround ground;
    Image image;
};

}  // namespace

std::string StagePicture(const StagePlan& plan, const std::vector<StagePlan::Thing>& things) {
    const Color kLeaf = Color::Hex(0x4A6B3C), kPine = Color::Hex(0x35564A), kStone = Color::Hex(0x8C8A84),
                kRoof = Color::Hex(0x9A5440), kWood = Color::Hex(0x6A4E36);
    Drawing drawing(plan);
    drawing.DrawGround();
    // Later things cover earlier ones where they overlap.
    for (const auto& thing : things) {
        const auto blob = [&](float radius, Color color) {
            // The shadow, 0.4 metres to the south-east, goes first so that the thing lies on top
            // of it.
            drawing.Dot(thing.x + 0.4f, thing.z - 0.4f, radius * thing.scale, Lerp(color, kInk, 0.6f));
            drawing.Dot(thing.x, thing.z, radius * thing.scale, color);
        };
        switch (thing.prop) {
            case Prop::Oak:
                blob(1.9f, kLeaf);
                break;
            case Prop::Pine:
                blob(1.4f, kPine);
                break;
            case Prop::Rock:
            case Prop::Pillar:
            case Prop::BrokenPillar:
                blob(0.9f, kStone);
                break;
            case Prop::Tower:
                blob(2.4f, kStone);
                // A dark middle of half the radius makes the tower look different from a rock.
                drawing.Dot(thing.x, thing.z, 1.2f * thing.scale, kInk);
                break;
            case Prop::Tent:
                blob(1.8f, kRoof);
                break;
            case Prop::House:
                // One metre larger each way than the roof drawn over it, so half a metre of it
                // stays visible as an outline.
                drawing.Block(thing, {6.6f, 8}, kInk);
                drawing.Block(thing, {5.6f, 7}, kRoof);
                break;
            case Prop::Wall:
                drawing.Block(thing, {6.2f, 1.6f}, kStone);
                break;
            case Prop::Arch:
                drawing.Block(thing, {4, 1.4f}, kStone);
                break;
            case Prop::Fence:
                drawing.Block(thing, {2.2f, 0.6f}, kWood);
                break;
            // Grass, bushes and other things that aren't listed leave no mark on the map.
            default:
                break;
        }
    }
    return drawing.Take();
}
