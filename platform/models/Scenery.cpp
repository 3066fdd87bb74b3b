/*
 * Makes props such as trees, rocks and buildings from simple shapes, varied by a seed. MakeProp
 * has Build run the prop's function once for each of three levels of detail, with the same random
 * numbers each time, so that the levels look alike. Spread then gives the vertices texture
 * coordinates for a grain picture that all props use. The functions paint first and then add
 * shapes at places set by At, relative to the frame set by From.
 */
#include "platform/models/Scenery.h"

#include <algorithm>
#include <cmath>

#include "platform/models/MeshBuilder.h"

namespace platform {

namespace {

// A small generator whose numbers follow from the seed alone. Each draw changes the state for the
// next, so a draw added in the middle of a prop changes all that comes after it.
class Random {
public:
    // The large factor sets neighbouring seeds far apart; the product wraps around, as unsigned
    // numbers do.
    explicit Random(uint32_t seed) : state(seed * 2654435761u + 12345) {}
    float Between(float least, float most) {
        state = state * 1664525 + 1013904223;
        // The upper 24 bits fit a float exactly and, divided by 2 to the 24th, give a share from 0
        // to just under 1. Half of that range, 8388608, gives 3 between 2 and 4.
        return least + (most - least) * float(state >> 8) / 16777216;
    }
    // Blends the colour towards a dark or a pale tone, by at most the given share.
    Color Vary(Color color, float by = 0.12f) {
        return Lerp(color, Between(0, 1) < 0.5f ? Color::Hex(0x20242C) : Color::Hex(0xFFF2D0), Between(0, by));
    }

private:
    uint32_t state;
};

const Color kBark = Color::Hex(0x5A4432), kLeaf = Color::Hex(0x4E7A3C), kStone = Color::Hex(0x8C8A84),
            kWood = Color::Hex(0x7A5A3C), kPlaster = Color::Hex(0xCFC2A6), kRoof = Color::Hex(0x8A4A38),
            kDark = Color::Hex(0x2A2622), kWindow = Color::Hex(0xFFD488);

void Oak(MeshBuilder& mesh, Random& random) {
    const float height = random.Between(2.2f, 3.2f);
    const Color leaf = random.Vary(kLeaf);
    mesh.Paint(Lerp(kBark, kDark, 0.4f), kBark)
        .Turned({{0.34f, 0}, {0.2f, 0.35f}, {0.16f, height * 0.6f}, {0.1f, height}}, 8);
    // Fewer crowns at a distance. Trunk and leaf colour are drawn before the loop and each crown
    // draws its own numbers in turn, so the first three are the same at each level.
    const int crowns = mesh.ShowsDetails() ? 6 : 3;
    mesh.Paint(Lerp(leaf, kDark, 0.42f), Lerp(leaf, Color::Hex(0xE8E890), 0.22f));
    for (int i = 0; i < crowns; ++i) {
        // Steps of 2.4 radians, about 137 degrees, spread the crowns around the trunk without
        // lining them up. The first sits in the middle, higher and larger than the rest.
        const float angle = float(i) * 2.4f + random.Between(0, 1), out = i == 0 ? 0 : random.Between(0.6f, 1),
                    size = random.Between(0.8f, 1.15f) + (i == 0 ? 0.35f : 0);
        mesh.At(
            {std::cos(angle) * out, height + random.Between(-0.1f, 0.7f) + (i == 0 ? 0.5f : 0), std::sin(angle) * out});
        mesh.Ball({size, size * 0.8f, size}, 9);
    }
}

void Pine(MeshBuilder& mesh, Random& random) {
    const float height = random.Between(4.2f, 6.5f);
    const Color leaf = random.Vary(Color::Hex(0x35604A));
    mesh.Paint(kBark).Turned({{0.2f, 0}, {0.1f, height * 0.6f}}, 7);
    mesh.Paint(Lerp(leaf, kDark, 0.45f), Lerp(leaf, Color::Hex(0xC8E0A0), 0.16f));
    for (int i = 0; i < 4; ++i) {
        // Each tier starts 0.2 of the height above the last but is 0.32 high, so they overlap. For
        // a height of 5 they start at 0.8, 1.8, 2.8 and 3.8, with widths from 1.25 down to 0.5.
        const float from = height * (0.16f + float(i) * 0.2f), width = height * (0.25f - float(i) * 0.05f);
        mesh.At({0, from, 0}, {0, random.Between(0, 90), 0}).Cylinder(width, 0.02f, height * 0.32f, 9);
    }
}

void Bush(MeshBuilder& mesh, Random& random) {
    const Color leaf = random.Vary(kLeaf, 0.25f);
    mesh.Paint(Lerp(leaf, kDark, 0.5f), Lerp(leaf, Color::Hex(0xE8E890), 0.15f));
    for (int i = 0; i < 3; ++i) {
        const float size = random.Between(0.3f, 0.5f);
        mesh.At({random.Between(-0.4f, 0.4f), size * 0.6f, random.Between(-0.4f, 0.4f)})
            .Ball({size, size * 0.8f, size}, 8);
    }
}

void Rock(MeshBuilder& mesh, Random& random) {
    const Color stone = random.Vary(kStone, 0.25f);
    // Remembers where the rock's vertices begin, so that Change touches only these.
    const uint32_t first = mesh.VertexCount();
    const Vector3 size{random.Between(0.5f, 1.1f), random.Between(0.4f, 0.9f), random.Between(0.5f, 1.1f)};
    mesh.Paint(Lerp(stone, kDark, 0.4f), stone)
        .At({0, size.y * 0.45f, 0}, {0, random.Between(0, 360), random.Between(-15, 15)})
        .Ball(size, 9);
    const float phase = random.Between(0, 9);
    mesh.Change(first, [&](MeshVertex& vertex) {  // dents that depend on the place only, so the surface stays closed
        const Vector3 p = vertex.position;
        // Moves each vertex by at most 16 percent of its distance from the origin. The phase gives
        // each rock other dents.
        vertex.position = p * (1 + 0.16f * std::sin(p.x * 7 + phase) * std::cos(p.z * 6 + p.y * 5 + phase));
        // The normals are bent by waves of their own for a rough look, not worked out from the
        // dents, and must be brought back to length 1.
        vertex.normal =
            (vertex.normal + Vector3{std::sin(p.x * 11 + phase), std::cos(p.y * 9), std::sin(p.z * 10)} * 0.3f)
                .Normalized();
    });
}

void Grass(MeshBuilder& mesh, Random& random) {
    const Color leaf = random.Vary(Color::Hex(0x6E8E48), 0.3f);
    mesh.Paint(Lerp(leaf, kDark, 0.4f), Lerp(leaf, Color::Hex(0xF0F0A0), 0.25f));
    // A blade is a thin three-sided spike that narrows to a point, leaning by up to 22 degrees.
    for (int i = 0; i < (mesh.ShowsDetails() ? 9 : 4); ++i)
        mesh.At({random.Between(-0.25f, 0.25f), 0, random.Between(-0.25f, 0.25f)},
                {random.Between(-22, 22), random.Between(0, 180), random.Between(-22, 22)})
            .Turned({{0.022f, 0}, {0.014f, 0.16f}, {0, random.Between(0.28f, 0.45f)}}, 3);
}

// Used for whole and broken pillars and for the arch. The last point of the shaft has radius 0 and
// so closes its top: flat when whole, a low cone when broken.
void Pillar(MeshBuilder& mesh, Random& random, float height, bool broken) {
    const Color stone = random.Vary(Color::Hex(0xB4AE9E));
    const Color foot = Lerp(stone, kDark, 0.35f);
    mesh.Paint(foot, stone).Box({1, 0.25f, 1});
    mesh.At({0, 0.25f, 0})
        .Turned(
            {{0.42f, 0}, {0.36f, 0.14f}, {0.33f, height * 0.5f}, {0.3f, height}, {0, height + (broken ? 0.18f : 0)}},
            12);
    if (!broken) {
        // The capital begins 0.05 below the shaft's end, so no gap shows. Foot, shaft, capital and
        // slab come to height + 0.6 in all.
        mesh.At({0, height + 0.2f, 0})
            .Turned({{0.3f, 0}, {0.46f, 0.2f}}, 12)
            .At({0, height + 0.4f, 0})
            .Box({1, 0.2f, 1});
        return;
    }
    // The fallen piece: a turn of 90 degrees lays it down, at least 0.8 from the middle and so
    // clear of the foot, which reaches 0.5.
    mesh.At({random.Between(0.8f, 1.2f), 0.26f, random.Between(-0.6f, 0.6f)}, {90, random.Between(0, 180), 0})
        .Cylinder(0.31f, 0.3f, 1.1f, 12);
}

void Arch(MeshBuilder& mesh, Random& random) {
    for (float side : {-1.f, 1.f}) {
        // Moves the whole frame, as Pillar places its shapes with At. It's set back before the
        // beam is laid.
        mesh.From({side * 1.6f, 0, 0});
        Pillar(mesh, random, 2.8f, false);
    }
    // The beam lies at 3.4, just where pillars of height 2.8 end: 2.8 + 0.6. A change to one needs
    // the other.
    mesh.From({})
        .Paint(Color::Hex(0x8E8878), Color::Hex(0xB4AE9E))
        .At({0, 3.4f, 0})
        .Box({4.6f, 0.5f, 1})
        .At({0, 3.9f, 0})
        .Box({3.2f, 0.3f, 0.8f});
}

void House(MeshBuilder& mesh, Random& random) {
    mesh.From({}, {0, 180, 0});  // its front is forward
    // half is half the roof's span, which reaches 0.35 past the wall on each side.
    const float width = random.Between(4.2f, 5.4f), depth = random.Between(5, 6.5f), wall = 2.6f, roof = width * 0.52f,
                half = width / 2 + 0.35f;
    mesh.Paint(Lerp(kStone, kDark, 0.2f), kStone).Box({width + 0.2f, 0.5f, depth + 0.2f});
    mesh.Paint(Lerp(kPlaster, kDark, 0.18f), random.Vary(kPlaster)).At({0, 0.5f, 0}).Box({width, wall - 0.5f, depth});
    // The height of the roof where it crosses the wall, less 0.08 so that the gable stays under
    // the tiles. For a width of 5, roof is 2.6 and half 2.85, which gives about 0.24.
    const float eaves = roof * (1 - width / 2 / half) - 0.08f;
    mesh.At({0, wall, 0})
        .Plate({{-width / 2, 0}, {-width / 2, eaves}, {0, roof - 0.08f}, {width / 2, eaves}, {width / 2, 0}}, depth);
    // Angle and length of one side of the roof, from eaves to ridge: about 42 degrees and 3.86 for
    // a width of 5. At takes degrees, hence the division.
    const float slope = std::atan2(roof, half) / kDegreesToRadians, length = std::hypot(roof, half);
    const Color tiles = random.Vary(kRoof, 0.3f);
    for (float side : {-1.f, 1.f}) {
        mesh.Paint(Lerp(tiles, kDark, 0.15f), tiles);
        // Each slab is placed at the middle of its slope and tilted towards the ridge, the two
        // sides in opposite directions. The extra length lets them meet at the top.
        mesh.At({side * half / 2, wall + roof / 2 - 0.06f, 0}, {0, 0, side * -slope})
            .Box({length + 0.1f, 0.14f, depth + 0.8f});
        mesh.Paint(kWood);
        for (float end : {-1.f, 1.f})
            mesh.At({side * width / 2, 0.5f, end * depth / 2}).Box({0.22f, wall - 0.5f, 0.22f});
    }
    mesh.At({0, 0.5f, -depth / 2 - 0.03f}).Paint(Lerp(kWood, kDark, 0.3f)).Box({1, 1.85f, 0.1f});
    for (float side : {-1.f, 1.f}) {
        mesh.At({side * width * 0.32f, 1.35f, -depth / 2 - 0.03f}).Paint(kWood).Box({0.8f, 0.8f, 0.1f});
        // The pane stands 0.03 further out than the frame behind it, or the frame would hide it.
        mesh.At({side * width * 0.32f, 1.42f, -depth / 2 - 0.06f}).Shine(kWindow, kWindow).Box({0.62f, 0.66f, 0.1f});
    }
    // The chimney starts inside the roof and is as tall as the roof, so it ends 0.3 of that height
    // above the ridge.
    mesh.At({width * 0.25f, wall + roof * 0.3f, depth * 0.25f}).Paint(kStone).Box({0.6f, roof, 0.6f});
}

void Tower(MeshBuilder& mesh, Random& random) {
    mesh.From({}, {0, 180, 0});  // its front is forward
    const float height = random.Between(7, 10);
    const Color stone = random.Vary(kStone);
    // The profile widens below the top for the platform, and the last point, at radius 0, closes
    // it as a floor.
    mesh.Paint(Lerp(stone, kDark, 0.35f), stone)
        .Turned(
            {{2.1f, 0}, {1.7f, 0.8f}, {1.55f, height}, {1.95f, height + 0.5f}, {1.95f, height + 1}, {0, height + 1}},
            14, true);
    for (int i = 0; i < 8; ++i) {
        const float angle = float(i) * 45;
        // The same angle moves a block around the rim and turns it, so each faces outwards.
        mesh.At(Quaternion::AngleAxis(angle, Vector3::Up()) * Vector3{0, height + 1, -1.75f}, {0, angle, 0})
            .Paint(stone)
            .Box({0.7f, 0.6f, 0.35f});
    }
    mesh.Shine(kWindow, kWindow);
    for (float at : {0.35f, 0.7f}) mesh.At({0, height * at, -1.6f}).Box({0.4f, 0.9f, 0.16f});
}

void Tent(MeshBuilder& mesh, Random& random) {
    mesh.From({}, {0, 180, 0});  // its front is forward
    const Color cloth = random.Vary(Color::Hex(0xB06A48), 0.3f);
    mesh.Paint(Lerp(cloth, kDark, 0.3f), cloth).Turned({{1.7f, 0}, {1.55f, 0.9f}, {0.12f, 2.5f}, {0, 2.55f}}, 8, true);
    // The dark doorway leans back by 8 degrees, as the cloth does.
    mesh.At({0, 0, -1.5f}, {-8, 0, 0}).Paint(kDark).Plate({{-0.45f, 0}, {0, 1.6f}, {0.45f, 0}}, 0.1f);
    mesh.At({0, 2.4f, 0}).Paint(kWood).Cylinder(0.05f, 0.04f, 0.6f, 6);
}

// Draws no random numbers, so a torch looks the same for each seed.
void Torch(MeshBuilder& mesh, Random&) {
    mesh.Paint(kWood)
        .Cylinder(0.06f, 0.05f, 1.6f, 6)
        .At({0, 1.6f, 0})
        .Paint(kDark)
        .Turned({{0.06f, 0}, {0.16f, 0.18f}}, 8);
    // The flame starts at 1.74, inside the bowl, whose rim is at 1.78.
    mesh.At({0, 1.74f, 0})
        .Shine(Color::Hex(0xFF7A20), Color::Hex(0xFFF0A0))
        .Turned({{0.1f, 0}, {0.13f, 0.12f}, {0.06f, 0.32f}, {0, 0.48f}}, 7);
}

void Crystal(MeshBuilder& mesh, Random& random) {
    const Color glass = random.Vary(Color::Hex(0x58B8E8), 0.3f);
    mesh.Paint(Lerp(glass, kDark, 0.3f), Lerp(glass, Color(), 0.6f));
    for (int i = 0; i < 5; ++i) {
        // The first crystal is the largest and almost upright; the others are smaller and lean
        // outwards, 77 degrees apart, so no two point the same way.
        const float size = i == 0 ? 1 : random.Between(0.4f, 0.7f), lean = i == 0 ? 4 : random.Between(18, 38);
        mesh.At({}, {lean, float(i) * 77, 0})
            .Turned({{0.16f * size, 0}, {0.26f * size, 0.5f * size}, {0.2f * size, 1.3f * size}, {0, 1.75f * size}}, 6,
                    true);
    }
}

void Crate(MeshBuilder& mesh, Random& random) {
    const Color wood = random.Vary(Color::Hex(0x96744C));
    mesh.Paint(Lerp(wood, kDark, 0.2f), wood).Box({0.8f, 0.8f, 0.8f}).Paint(Lerp(wood, kDark, 0.4f));
    // The bands are 0.06 wider than the crate and so stand out by 0.03 on each side.
    for (float y : {0.f, 0.7f}) mesh.At({0, y, 0}).Box({0.86f, 0.1f, 0.86f});
}

void Fence(MeshBuilder& mesh, Random& random) {
    mesh.Paint(random.Vary(kWood));
    for (float x : {-1.f, 0.f, 1.f}) mesh.At({x, 0, 0}, {0, 0, random.Between(-4, 4)}).Cylinder(0.07f, 0.05f, 1.1f, 6);
    for (float y : {0.4f, 0.8f}) mesh.At({0, y, 0}, {0, 0, random.Between(-2, 2)}).Box({2.2f, 0.09f, 0.06f});
}

void Grave(MeshBuilder& mesh, Random& random) {
    const Color stone = random.Vary(kStone, 0.3f);
    // Sunk by 0.05, because a tilt of 6 degrees lifts an edge 0.35 from the middle by about 0.04.
    mesh.Paint(Lerp(stone, kDark, 0.3f), stone).At({0, -0.05f, 0}, {random.Between(-8, 8), 0, random.Between(-6, 6)});
    mesh.Plate({{-0.35f, 0}, {-0.35f, 0.75f}, {-0.2f, 0.98f}, {0.2f, 0.98f}, {0.35f, 0.75f}, {0.35f, 0}}, 0.18f);
    mesh.At({0, 0, 0.75f}).Paint(Color::Hex(0x5A5040)).Ball({0.4f, 0.14f, 0.75f}, 8);
}

// Six metres of a castle's wall; others go on at its ends.
void Wall(MeshBuilder& mesh, Random& random) {
    const Color stone = random.Vary(kStone);
    // A little over six metres, so that neighbours overlap by 0.1 and leave no gap.
    mesh.Paint(Lerp(stone, kDark, 0.35f), stone).Box({6.1f, 4, 1});
    mesh.At({0, 4, 0}).Box({6.1f, 0.3f, 1.4f});
    for (float x : {-2.4f, -0.8f, 0.8f, 2.4f}) mesh.At({x, 4.3f, -0.5f}).Box({0.9f, 0.7f, 0.35f});
}

void Campfire(MeshBuilder& mesh, Random& random) {
    for (int i = 0; i < 9; ++i) {
        // Nine stones, 40 degrees apart, close the ring. The cosine needs radians, while the turn
        // given to At below is in degrees.
        const float angle = float(i) * 40 * kDegreesToRadians;
        const Color stone = random.Vary(kStone, 0.3f);
        mesh.At({std::cos(angle) * 0.42f, 0.04f, std::sin(angle) * 0.42f}, {0, float(i) * 70, 0})
            .Paint(Lerp(stone, kDark, 0.5f), stone)
            .Ball({random.Between(0.1f, 0.14f), 0.09f, 0.1f}, 7);
    }
    mesh.Paint(kDark, kBark);
    for (int i = 0; i < 5; ++i) mesh.At({0, 0.05f, 0}, {52, float(i) * 72, 0}).Cylinder(0.05f, 0.04f, 0.36f, 6);
    mesh.Shine(Color::Hex(0xFF8A28), Color::Hex(0xFFF0A8));
    for (int i = 0; i < 4; ++i) {
        // One tall flame in the middle and three small ones around it, as 2.1 radians are about a
        // third of a circle.
        const float size = i == 0 ? 1 : random.Between(0.5f, 0.75f), angle = float(i) * 2.1f, out = i == 0 ? 0 : 0.12f;
        mesh.At({std::cos(angle) * out, 0.08f, std::sin(angle) * out})
            .Turned({{0.1f * size, 0}, {0.14f * size, 0.13f * size}, {0.07f * size, 0.36f * size}, {0, 0.6f * size}},
                    7);
    }
}

// Takes random by value, so the caller's generator isn't moved on. A new prop needs a case here
// and a name in kNames.
void Build(MeshBuilder& mesh, Prop prop, Random random) {
    switch (prop) {
        case Prop::Oak:
            return Oak(mesh, random);
        case Prop::Pine:
            return Pine(mesh, random);
        case Prop::Bush:
            return Bush(mesh, random);
        case Prop::Rock:
            return Rock(mesh, random);
        case Prop::Grass:
            return Grass(mesh, random);
        case Prop::Pillar:
            return Pillar(mesh, random, 3.2f, false);
        case Prop::BrokenPillar:
            return Pillar(mesh, random, random.Between(1, 2.2f), true);
        case Prop::Arch:
            return Arch(mesh, random);
        case Prop::House:
            return House(mesh, random);
        case Prop::Tower:
            return Tower(mesh, random);
        case Prop::Tent:
            return Tent(mesh, random);
        case Prop::Torch:
            return Torch(mesh, random);
        case Prop::Crystal:
            return Crystal(mesh, random);
        case Prop::Crate:
            return Crate(mesh, random);
        case Prop::Fence:
            return Fence(mesh, random);
        case Prop::Grave:
            return Grave(mesh, random);
        case Prop::Wall:
            return Wall(mesh, random);
        case Prop::Campfire:
            return Campfire(mesh, random);
    }
}

// In the order of the Prop enumeration, since the names are found by its number and the other way
// round. The assertion below checks the count but not the order.
constexpr std::string_view kNames[] = {"Oak",          "Pine",  "Bush",  "Rock",  "Grass", "Pillar",
                                       "BrokenPillar", "Arch",  "House", "Tower", "Tent",  "Torch",
                                       "Crystal",      "Crate", "Fence", "Grave", "Wall",  "Campfire"};
static_assert(std::size(kNames) == kPropCount);

}  // namespace

std::string_view NameOf(Prop prop) { return kNames[int(prop)]; }

// The name must match exactly, capitals included; otherwise nothing is returned.
std::optional<Prop> PropNamed(std::string_view name) {
    const auto found = std::ranges::find(kNames, name);
    return found == std::end(kNames) ? std::nullopt : std::optional(Prop(found - std::begin(kNames)));
}

// Lays the grain over walls, roofs and bark, from the side to which each looks most.
static constexpr int kGrain = 64;
// Leaves out the axis along which the normal is longest and uses the other two as coordinates. A
// wall facing x takes z and y, a floor x and z. With 0.7 tiles to the metre, a wall of 5 metres
// repeats the picture 3.5 times, which needs a texture that repeats.
static void Spread(Mesh& mesh) {
    constexpr float kTilesPerMetre = 0.7f;
    for (MeshVertex& vertex : mesh.vertices) {
        const Vector3 at = vertex.position * kTilesPerMetre, to = vertex.normal;
        const float x = std::abs(to.x), y = std::abs(to.y), z = std::abs(to.z);
        vertex.u = x > y && x > z ? at.z : at.x;
        vertex.v = y >= x && y >= z ? at.z : at.y;
    }
}

std::shared_ptr<ModelAsset> MakeProp(Prop prop, uint32_t seed) {
    auto model = std::make_shared<ModelAsset>();
    model->name = "Prop";
    // ModelView::Socket finds a node called "Touch" in these three and gives null for the rest.
    const bool isToGoTo = prop == Prop::Campfire || prop == Prop::Crate || prop == Prop::Crystal;
    model->nodes.push_back({isToGoTo ? "Touch" : "Prop", -1, {}});
    // A new generator from the same seed for each level: a shared one would give the coarser
    // levels another shape.
    std::vector<Mesh> levels = MeshBuilder::Levels(3, [&](MeshBuilder& mesh) { Build(mesh, prop, Random(seed)); });
    ModelAsset::Part& part = model->parts.emplace_back();
    part.mesh = std::move(levels[0]);
    part.coarser = {std::move(levels[1]), std::move(levels[2])};
    for (Mesh* mesh : {&part.mesh, &part.coarser[0], &part.coarser[1]}) Spread(*mesh);
    // Worked out once, at the first prop, and then copied into each model.
    static const Image grain = MakeGroundGrain(kGrain);
    model->pictures.push_back(grain);
    part.material.picture = 0;
    return model;
}

// Makes a light grey picture that can be laid side by side without a seam, from three layers of
// noise, coarse to fine.
Image MakeGroundGrain(int size) {
    Image image(size, size);
    auto noise = [&](int x, int y, int cells) {  // smooth, and the same at both edges
        auto value = [&](int column, int row) {
            // Mixes the grid point into a number that looks random but is the same each time. The
            // remainders make the column after the last equal the first, which closes the seam;
            // adding cells gives each layer its own pattern.
            uint32_t mixed =
                uint32_t(column % cells) * 374761393u + uint32_t(row % cells) * 668265263u + uint32_t(cells);
            mixed = (mixed ^ mixed >> 13) * 1274126177u;
            return float(mixed >> 8 & 0xFFFF) / 65535;
        };
        // Place in the grid: with size 64 and 8 cells, x = 20 gives 2.5, halfway between columns 2
        // and 3.
        const float across = float(x * cells) / float(size), down = float(y * cells) / float(size);
        const int column = int(across), row = int(down);
        const float u = across - float(column), v = down - float(row);
        return Lerp(Lerp(value(column, row), value(column + 1, row), u),
                    Lerp(value(column, row + 1), value(column + 1, row + 1), u), v);
    };
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            // The shares add up to 1, so grain stays between 0 and 1.
            const float grain = noise(x, y, 8) * 0.4f + noise(x, y, 32) * 0.3f + noise(x, y, 96) * 0.3f;
            uint8_t* pixel = image.At(x, y);
            // Grey from 170 upwards: a grain of 0.5 gives 225. Above about 0.77 the sum would pass
            // 255 and no longer fit a byte, hence the limit.
            pixel[0] = pixel[1] = pixel[2] = uint8_t(std::min(255.f, 170 + grain * 110));
            pixel[3] = 255;
        }
    return image;
}

}  // namespace platform
