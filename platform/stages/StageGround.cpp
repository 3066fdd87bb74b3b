/*
 * Turns a StagePlan into a square grid of heights and colours and finds what stands on it. The
 * constructor fills the raw heights, then Paint colours the points, lays roads and cuts brooks
 * into the same grid. After that the grid is only read: Height, ColorAt and IsWay look up the cell
 * round a place, and ToMesh makes triangles of the same heights. ThingsOn asks the ground where
 * strewn things may go; WaysBetween joins such a list with the mesh for walking.
 */
#include "platform/stages/StageGround.h"

#include "platform/models/MeshBuilder.h"
#include "platform/nav/NavMeshBuilder.h"

namespace platform {

namespace {

// Callers pass values outside 0 to 1 and rely on the clamp. The curve is level at both ends, so
// slopes start without an edge: 0.25 gives about 0.16.
float Smooth(float t) {
    t = Clamp01(t);
    return t * t * (3 - 2 * t);
}

// Soft patches without a pattern, from 0 to 1.
float Patches(float x, float z) {
    const float column = std::floor(x), row = std::floor(z), u = Smooth(x - column), v = Smooth(z - row);
    const auto value = [&](float right, float up) {
        // A hash of column and row gives each corner the same value every time. Unsigned numbers
        // let negative columns and large products wrap round.
        uint32_t mixed = uint32_t(int(column + right)) * 374761393u + uint32_t(int(row + up)) * 668265263u;
        mixed = (mixed ^ mixed >> 13) * 1274126177u;
        return float(mixed >> 8 & 0xFFFF) / 65535;
    };
    return Lerp(Lerp(value(0, 0), value(1, 0), u), Lerp(value(0, 1), value(1, 1), u), v);
}

float DistanceTo(Vector2 at, Vector2 from, Vector2 to) {
    const Vector2 way = to - from, here = at - from;
    const float square = way.x * way.x + way.y * way.y;
    // Two equal places make a way of length 0; t stays 0 then, so that nothing is divided by 0.
    const float t = square > 0 ? Clamp01((here.x * way.x + here.y * way.y) / square) : 0;
    return (here - way * t).Length();
}

}  // namespace

StageGround::StageGround(const StagePlan& plan, float step)
    : size(plan.size), step(step), side(int(std::lround(size / step)) + 1), points(size_t(side) * size_t(side)) {
    for (int row = 0; row < side; ++row)
        for (int column = 0; column < side; ++column)
            points[size_t(row * side + column)].height =
                RawHeight(plan, float(column) * step - size / 2, float(row) * step - size / 2);
    // Needs all the heights, since it measures steepness from neighbouring points.
    Paint(plan);
}

float StageGround::RawHeight(const StagePlan& plan, float x, float z) const {
    const float wave = 6.2831853f / plan.waveLength;
    constexpr float kRimWidth = 35;
    float height = plan.waveHeight * std::sin(x * wave) * std::cos(z * wave * 0.85f) +
                   plan.rimHeight * Smooth((std::hypot(x, z) - plan.rimFrom) / kRimWidth);
    for (const auto& hill : plan.hills)
        height += hill.height * Smooth(1 - std::hypot(x - hill.x, z - hill.z) / hill.radius);
    // Levels come last because they replace the height instead of adding to it; where two overlap,
    // the later one has the last word. Inside the radius the weight is 1, outside it falls to 0
    // over a slope that is wider for higher levels: 10 m at height 0, 20 m at height 4.
    for (const auto& level : plan.levels) {
        const float slope = 10 + 2.5f * std::abs(level.height);
        const float beyond = std::hypot(x - level.x, z - level.z) - level.radius;
        height = Lerp(height, level.height, Smooth(1 - beyond / slope));
    }
    return height;
}

// change(point, distance) for each point that the way passes within its width.
template <class F>
void StageGround::Along(const StagePlan::Way& way, F change) {
    // The nearest distance over all pieces is gathered first, then change runs once a point.
    // Called for each piece, it would dig a brook twice where two pieces meet.
    std::vector<float> distances(points.size(), 1e6f);
    const float reach = way.width / 2 + step;
    const auto cell = [&](float at) { return std::clamp(int((at + size / 2) / step), 0, side - 1); };
    for (size_t i = 0; i + 1 < way.points.size(); ++i) {
        const Vector2 from = way.points[i], to = way.points[i + 1];
        for (int row = cell(std::min(from.y, to.y) - reach); row <= cell(std::max(from.y, to.y) + reach); ++row)
            for (int column = cell(std::min(from.x, to.x) - reach); column <= cell(std::max(from.x, to.x) + reach);
                 ++column) {
                float& distance = distances[size_t(row * side + column)];
                const Vector2 at{float(column) * step - size / 2, float(row) * step - size / 2};
                distance = std::min(distance, DistanceTo(at, from, to));
            }
    }
    for (size_t i = 0; i < points.size(); ++i)
        if (distances[i] < reach) change(points[i], distances[i]);
}

void StageGround::Paint(const StagePlan& plan) {
    const Color kRock = Color::Hex(0x8C8A84);
    for (int row = 0; row < side; ++row)
        for (int column = 0; column < side; ++column) {
            const float x = float(column) * step - size / 2, z = float(row) * step - size / 2;
            Point& point = points[size_t(row * side + column)];
            const float green = 0.65f * Patches(x / 23, z / 23) + 0.35f * Patches(x / 6, z / 6);
            const float steep =
                std::hypot(Height(x + step, z) - Height(x - step, z), Height(x, z + step) - Height(x, z - step)) /
                (2 * step);
            // The weight of rock is 0 at a rise of 0.45 per metre and 1 at about 0.78. Brooks are
            // cut later, so their banks don't count here.
            point.color = Lerp(Lerp(plan.grass[0], plan.grass[1], green), kRock, (steep - 0.45f) * 3);
            for (const auto& paint : plan.paints) {
                const float cover = Clamp01((paint.radius - std::hypot(x - paint.x, z - paint.z)) / 4 + 0.5f);
                point.color = Lerp(point.color, paint.color, cover);
                point.way = std::max(point.way, cover);
            }
        }
    for (const auto& road : plan.roads)
        Along(road, [&](Point& point, float distance) {
            // A road of width 4 covers fully up to 1.4 m from its middle and fades out at 2.6 m.
            const float cover = Clamp01((road.width / 2 - distance) / (road.width * 0.3f) + 0.5f);
            point.color = Lerp(point.color, road.color, cover);
            point.way = std::max(point.way, cover);
        });
    for (const auto& brook : plan.brooks)
        Along(brook, [&](Point& point, float distance) {
            // Spots and roads must have set way before this, as it makes the ford: where way is 1,
            // only 0.3 of the depth is dug, so a brook 1.1 deep is 0.33 deep there. ford is taken
            // before way grows by the brook itself.
            const float ford = 1 - 0.7f * point.way, bed = Clamp01(1 - distance / (brook.width / 2));
            point.height -= brook.depth * ford * Smooth(bed * 1.6f);
            point.color = Lerp(point.color, brook.color, Clamp01(bed * 3) * ford);
            point.way = std::max(point.way, Clamp01(bed * 3));
        });
}

StageGround::Cell StageGround::CellAt(float x, float z) const {
    const float across = std::clamp((x + size / 2) / step, 0.f, float(side - 1)),
                up = std::clamp((z + size / 2) / step, 0.f, float(side - 1));
    // The last cell starts at side - 2, so that its right and upper corners exist; at the far edge
    // u or v is 1 instead. Places outside the ground count as the nearest on its edge.
    const int column = std::min(int(across), side - 2), row = std::min(int(up), side - 2);
    const Point* corner = &points[size_t(row * side + column)];
    return {corner, corner + 1, corner + side, corner + side + 1, across - float(column), up - float(row)};
}

float StageGround::Height(float x, float z) const {
    const Cell cell = CellAt(x, z);  // its two triangles meet between corner and across, as in the mesh
    const float corner = cell.corner->height, across = cell.across->height;
    if (cell.v >= cell.u)
        return corner + (cell.above->height - corner) * cell.v + (across - cell.above->height) * cell.u;
    return corner + (cell.right->height - corner) * cell.u + (across - cell.right->height) * cell.v;
}

Color StageGround::ColorAt(float x, float z) const {
    const Cell cell = CellAt(x, z);
    return Lerp(Lerp(cell.corner->color, cell.right->color, cell.u), Lerp(cell.above->color, cell.across->color, cell.u),
                cell.v);
}

bool StageGround::IsWay(float x, float z) const {
    const Cell cell = CellAt(x, z);
    // One corner is enough, so strewn things keep off every cell that touches a way.
    return std::max({cell.corner->way, cell.right->way, cell.above->way, cell.across->way}) > 0.1f;
}

Mesh StageGround::ToMesh() const {
    MeshBuilder builder;
    builder.Ground(
        size, side - 1, 1, [this](float x, float z) { return Height(x, z); },
        [this](float x, float z) { return ColorAt(x, z); });
    return builder.Take();
}

Placement PlaceOf(const StagePlan::Thing& thing, const StageGround& ground) {
    return {{thing.x, ground.Height(thing.x, thing.z), thing.z},
            Quaternion::Euler({0, thing.turn, 0}),
            {thing.scale, thing.scale, thing.scale}};
}

std::vector<StagePlan::Thing> ThingsOn(const StagePlan& plan, const StageGround& ground) {
    std::vector<StagePlan::Thing> things = plan.things;
    // The fixed start makes the result the same each time. A draw added, dropped or moved changes
    // everything strewn after it.
    uint32_t state = 12345;
    const auto chance = [&] {
        state = state * 1664525 + 1013904223;
        return float(state >> 8) / 16777216;
    };
    const auto isFree = [&](float x, float z, float room) {
        if (std::max(std::abs(x), std::abs(z)) > plan.size / 2 || ground.IsWay(x, z)) return false;
        for (const auto& clearing : plan.clearings)
            if (clearing.Holds(x, z)) return false;
        return std::ranges::none_of(things, [&](const StagePlan::Thing& other) {
            const bool isLarge = other.prop == Prop::House || other.prop == Prop::Tower || other.prop == Prop::Wall;
            return std::hypot(other.x - x, other.z - z) < (isLarge ? 4.5f * other.scale : room);
        });
    };
    // i counts what was placed, tries also what was refused. The limit of four tries for each
    // wanted thing ends the loop on a crowded spot, with fewer things than asked.
    for (const auto& strewn : plan.strewn)
        for (int i = 0, tries = 0; i < strewn.count && tries < strewn.count * 4; ++tries) {
            // The root spreads things evenly over the area; without it they would crowd in the
            // middle.
            const float out = strewn.radius * std::sqrt(chance()), angle = chance() * 6.2831853f;
            const float x = strewn.x + std::cos(angle) * out, z = strewn.z + std::sin(angle) * out;
            // i moves on only after a success, so the kinds keep their order and share. props must
            // not be empty here.
            const Prop prop = strewn.props[size_t(i) % strewn.props.size()];
            if (!isFree(x, z, prop == Prop::Grass ? 0.8f : 2.2f)) continue;
            const float turn = std::floor(chance() * 360), scale = 0.85f + 0.1f * std::floor(chance() * 6);
            things.push_back({prop, x, z, turn, scale, uint32_t(chance() * 6) + 1});
            ++i;
        }
    return things;
}

std::string WaysBetween(const std::vector<StagePlan::Thing>& things, const StageGround& ground) {
    NavMeshBuilder builder;
    builder.AddGround(ground.ToMesh());
    for (const auto& thing : things)
        if (thing.prop != Prop::Grass && thing.prop != Prop::Bush)
            builder.AddObstacle(*MakeProp(thing.prop, thing.seed), PlaceOf(thing, ground));
    return builder.Build();
}

}  // namespace platform
