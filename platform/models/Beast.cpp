/*
 * Builds a four-legged model, its skeleton and its movements out of a BeastStyle. MakeBeast gives
 * the joint table to a RigBuilder, has Shape draw the mesh for three levels of detail, sets the
 * scale and adds the clips. Drawing and movement meet in the joint numbers: Shape hangs its pieces
 * on joints, and the clips turn those same joints. The style decides the mesh and the scale, while
 * the clips are the same for every beast.
 */
#include "platform/models/Beast.h"

#include <algorithm>
#include <cmath>

#include "platform/models/MeshBuilder.h"
#include "platform/models/Rig.h"

namespace platform {

namespace {

using Kind = BeastStyle::Head;

// These values are indexes into kJoints, so both lists must keep the same order. Two more rules
// hang on that order: a shin comes directly after its leg, because BuildLeg and Gait reach it as
// leg + 1, and the front legs come before the back ones, because both test for a back leg with `>=
// BackLeft`.
enum Joint {
    Body,
    Neck,
    Head,
    Jaw,
    Tail,
    FrontLeft,
    FrontLeftShin,
    FrontRight,
    FrontRightShin,
    BackLeft,
    BackLeftShin,
    BackRight,
    BackRightShin,
    WingLeft,
    WingRight
};

// Planned for a back one metre high.
constexpr RigJoint kJoints[] = {
    {"Body", -1, {0, 0.78f, 0}},
    {"Neck", Body, {0, 0.88f, 0.42f}},
    {"Head", Neck, {0, 1.08f, 0.66f}},
    {"Jaw", Head, {0, 1.02f, 0.72f}},
    {"Tail", Body, {0, 0.88f, -0.48f}},
    {"FrontLeft", Body, {-0.13f, 0.68f, 0.34f}},
    {"FrontLeftShin", FrontLeft, {-0.13f, 0.34f, 0.34f}},
    {"FrontRight", Body, {0.13f, 0.68f, 0.34f}},
    {"FrontRightShin", FrontRight, {0.13f, 0.34f, 0.34f}},
    {"BackLeft", Body, {-0.13f, 0.7f, -0.36f}},
    {"BackLeftShin", BackLeft, {-0.13f, 0.36f, -0.38f}},
    {"BackRight", Body, {0.13f, 0.7f, -0.36f}},
    {"BackRightShin", BackRight, {0.13f, 0.36f, -0.38f}},
    {"WingLeft", Body, {-0.12f, 0.98f, 0.2f}},
    {"WingRight", Body, {0.12f, 0.98f, 0.2f}},
};

// Draws one beast into one mesh. It borrows the mesh and the style, so it must not outlive either;
// MakeBeast uses it as a temporary.
class Shape {
public:
    Shape(MeshBuilder& mesh, const BeastStyle& style) : mesh(mesh), style(style) {}

    void Build() {
        const float bulk = style.bulk;
        // Joint and paint stay in force until they are set again, so both balls of the trunk
        // belong to Body and share these colours.
        mesh.OnJoint(Body).Paint(style.belly, style.fur);
        mesh.At({0, 0.8f, 0.22f}, {-4, 0, 0}).Ball({0.2f * bulk, 0.23f * bulk, 0.32f}, 14);
        mesh.At({0, 0.81f, -0.18f}).Ball({0.17f * bulk, 0.19f * bulk, 0.36f}, 14);
        // Limb gets its two ends in the coordinates of the joint plan, so At({}) first clears the
        // placement left by the ball before it.
        mesh.OnJoint(Neck).Paint(style.fur).At({}).Limb({0, 0.88f, 0.38f}, {0, 1.06f, 0.62f}, 0.15f * bulk, 0.105f);
        BuildHead();
        BuildTail();
        // Names the upper joints alone; BuildLeg finds each shin itself.
        for (int leg : {FrontLeft, FrontRight, BackLeft, BackRight}) BuildLeg(leg);
        if (style.wings)
            for (int wing : {WingLeft, WingRight}) BuildWing(wing);
    }

private:
    // Blends from the fur at 0 to the dark colour at 1, so that markings suit whatever colours the
    // style brings.
    Color Dark(float by) const { return Lerp(style.fur, style.dark, by); }

    void BuildHead() {
        // One row for each BeastStyle::Head, in the order of that enum, since the head's value is
        // the index. A new kind needs its row in the same place.
        struct {
            float width, length, drop, ear, earWidth;
        } kHeads[] = {{0.085f, 0.2f, 0, 0.12f, 0.045f},     {0.1f, 0.22f, -0.03f, 0.09f, 0.05f},
                      {0.115f, 0.15f, 0, 0.06f, 0.05f},     {0.075f, 0.3f, -0.08f, 0.1f, 0.03f},
                      {0.07f, 0.2f, -0.03f, 0.12f, 0.035f}, {0.095f, 0.11f, 0, 0.08f, 0.045f},
                      {0.095f, 0.28f, -0.01f, 0, 0}};
        const auto& shape = kHeads[int(style.head)];
        // The nose follows from the row. A wolf's lies at y 1.1 - 0.045 = 1.055 and z 0.7 + 0.06 +
        // 0.2 = 0.96; a horse's, with its drop of -0.08 and length of 0.3, at y 0.975 and z 1.06.
        const Vector3 skull{0, 1.1f, 0.7f}, nose = skull + Vector3{0, -0.045f + shape.drop, 0.06f + shape.length};
        mesh.OnJoint(Head).Paint(style.fur).At(skull).Ball({shape.width * 1.25f, 0.11f, 0.13f}, 12);
        mesh.Paint(Dark(0.25f), style.fur)
            .At({})
            .Limb(skull + Vector3{0, -0.02f, 0.06f}, nose, shape.width, shape.width * 0.62f);
        mesh.Paint(style.dark).At(nose + Vector3{0, 0.012f, shape.width * 0.55f}).Ball({0.03f, 0.022f, 0.02f}, 6);
        // The lower jaw hangs on its own joint so that the clips can open the mouth by turning
        // Jaw.
        mesh.OnJoint(Jaw)
            .Paint(Dark(0.5f))
            .At({})
            .Limb({0, 1.01f, 0.76f}, nose + Vector3{0, -0.055f, -0.04f}, shape.width * 0.6f, shape.width * 0.4f, 8);
        // Goes back to the head, else eyes, ears and horns would swing with the jaw.
        mesh.OnJoint(Head);
        // The side is -1 for the left and 1 for the right. It multiplies x and the turn about z,
        // so one set of numbers gives a mirrored pair.
        for (float side : {-1.f, 1.f}) {
            mesh.Paint(Color::Hex(0x181420))
                .At(skull + Vector3{side * shape.width * 0.95f, 0.035f, 0.085f})
                .Ball({0.016f, 0.02f, 0.02f}, 6);
            // An ear length of 0, as in the lizard's row, means no ears.
            if (shape.ear > 0)
                mesh.Paint(Dark(0.3f), style.fur)
                    .At(skull + Vector3{side * 0.062f, 0.07f, -0.02f}, {-12, 0, side * -20}, {1, 1, 0.5f})
                    .Cylinder(shape.earWidth, 0.006f, shape.ear, 6);
            if (style.head == Kind::Boar)
                mesh.Paint(Color::Hex(0xEFE6D2))
                    .At(nose + Vector3{side * 0.07f, -0.03f, -0.02f}, {15, 0, side * -25})
                    .Cylinder(0.018f, 0.003f, 0.11f, 6);
            if (style.head == Kind::Lizard)
                mesh.Paint(Color::Hex(0xD8CCB0))
                    .At(skull + Vector3{side * 0.07f, 0.06f, -0.05f}, {-65, 0, side * -18})
                    .Cylinder(0.03f, 0.004f, 0.24f, 6);
            // The rest of the loop draws antlers, so anything meant for other heads must stand
            // above this line.
            if (style.head != Kind::Deer) continue;
            mesh.Paint(Color::Hex(0xB59A74)).At({});
            // On the right the root lies at (0.05, 1.19, 0.7) and the fork at (0.16, 1.37, 0.64).
            // Both upper branches start at the fork, so they stay joined to the stem when it is
            // moved.
            const Vector3 root = skull + Vector3{side * 0.05f, 0.09f, 0},
                          fork = root + Vector3{side * 0.11f, 0.18f, -0.06f};
            mesh.Limb(root, fork, 0.016f, 0.013f, 6)
                .Limb(fork, fork + Vector3{side * 0.05f, 0.17f, 0.05f}, 0.012f, 0.006f, 6)
                .Limb(fork, fork + Vector3{side * 0.12f, 0.06f, 0.06f}, 0.01f, 0.006f, 6);
        }
        // The mane runs down from y 1.2 to 1.0 in five tufts. The first two move with the head and
        // the others with the neck, so it bends where the animal does.
        if (style.head == Kind::Horse)
            for (int i = 0; i < 5; ++i)
                mesh.OnJoint(i < 2 ? Head : Neck)
                    .Paint(style.dark)
                    .At({0, 1.2f - float(i) * 0.05f, 0.64f - float(i) * 0.06f}, {-50, 0, 0})
                    .Ball({0.022f, 0.05f, 0.09f}, 6);
    }

    void BuildTail() {
        const bool thick = style.head == Kind::Lizard, bushy = style.head == Kind::Wolf || style.head == Kind::Horse;
        mesh.OnJoint(Tail).Paint(Dark(0.4f), style.fur).At({});
        // Repeats the place of the Tail joint in kJoints. If the two drift apart, the tail turns
        // about a point away from its root.
        const Vector3 root{0, 0.88f, -0.48f};
        if (thick)
            mesh.Limb(root, root + Vector3{0, -0.22f, -0.45f}, 0.12f, 0.07f)
                .Limb(root + Vector3{0, -0.22f, -0.45f}, root + Vector3{0, -0.3f, -0.95f}, 0.07f, 0.012f);
        else if (bushy)
            mesh.Limb(root, root + Vector3{0, -0.3f, -0.22f}, 0.05f, 0.065f)
                .Limb(root + Vector3{0, -0.3f, -0.22f}, root + Vector3{0, -0.46f, -0.25f}, 0.06f, 0.012f);
        else
            mesh.Limb(root, root + Vector3{0, -0.14f, -0.14f}, 0.035f, 0.018f, 8);
    }

    // Takes an upper leg joint and draws down to the paw. Thigh and shin share the knee's place
    // from kJoints, so they still meet there when the knee bends.
    void BuildLeg(int leg) {
        const Vector3 top = kJoints[leg].place, knee = kJoints[leg + 1].place;
        const bool back = leg >= BackLeft;
        const Vector3 ankle{knee.x, 0.07f, knee.z + (back ? -0.01f : 0.01f)};
        // The square root keeps the legs from growing as fast as the trunk: a bulk of 1.44 makes
        // the trunk 1.44 times as wide but the legs 1.2 times as thick.
        const float bulk = std::sqrt(style.bulk);
        mesh.OnJoint(leg).Paint(style.fur).At({}).Limb(top, knee, (back ? 0.11f : 0.095f) * bulk, 0.055f * bulk);
        mesh.OnJoint(leg + 1).Paint(Dark(0.7f), style.fur).Limb(knee, ankle, 0.052f * bulk, 0.036f * bulk, 8);
        // There is no foot joint, so the paw stays on the shin.
        mesh.Paint(style.dark).At({ankle.x, 0.035f, ankle.z + 0.025f}).Ball({0.05f * bulk, 0.04f, 0.07f}, 8);
    }

    void BuildWing(int wing) {
        const float side = wing == WingLeft ? -1.f : 1.f;
        // From moves the origin to the wing's joint and tilts it, so the outline below can be
        // written flat, starting at the shoulder.
        mesh.OnJoint(wing).From(kJoints[wing].place, {66, 0, 0}).Paint(Dark(0.35f)).At({});
        Vector2 edge[] = {{0, 0.08f},     {0.5f, 0.3f},  {1.25f, 0.12f}, {1.0f, -0.3f},
                          {0.72f, -0.2f}, {0.5f, -0.5f}, {0.28f, -0.3f}, {0, -0.42f}};
        for (Vector2& corner : edge) corner.x *= side;
        // Mirroring x turns the direction of the outline around. Reversing the corners gives the
        // left wing the same winding as the right one.
        if (side < 0) std::reverse(std::begin(edge), std::end(edge));
        // From({}) must come before the bones below, because their ends already count from the
        // joint's place in the plan and would otherwise be moved twice.
        mesh.Plate(edge, 0.02f).From({}).Paint(style.fur);
        const Vector3 root = kJoints[wing].place;
        mesh.At({})
            .Limb(root, root + Vector3{side * 0.5f, 0.12f, 0.27f}, 0.035f, 0.024f, 6)
            .Limb(root + Vector3{side * 0.5f, 0.12f, 0.27f}, root + Vector3{side * 1.25f, 0.05f, 0.11f}, 0.024f, 0.008f,
                  6);
    }

    MeshBuilder& mesh;
    const BeastStyle& style;
};

// ---- movement

constexpr float kTurn = 6.2831853f;
// One full wave while `at` goes from 0 to 1: 0 at the start, 1 at a quarter, -1 at three quarters.
// Whole numbers of waves make a clip end as it began.
float Wave(float at, float shift = 0) { return std::sin((at + shift) * kTurn); }
// Rises in a straight line to 1 at `peak` and falls back to 0 at 1. With a peak of 0.25, 0.1 gives
// 0.4 and 0.625 gives 0.5. The peak must stay below 1, else the second part divides by zero.
float Bump(float at, float peak) { return at < peak ? at / peak : (1 - at) / (1 - peak); }

void Gait(RigPose& pose, float at, float stride, float fold, bool gallop) {
    constexpr int kLegs[] = {FrontLeft, BackRight, FrontRight, BackLeft};
    for (int i = 0; i < 4; ++i) {
        const bool back = kLegs[i] >= BackLeft;
        // In a walk the legs follow one another a quarter of the cycle apart, in the order of
        // kLegs. In a gallop the front pair works against the back pair, about half a cycle away.
        const float shift = gallop ? (back ? 0.5f : 0) + (i & 1 ? 0.08f : 0) : float(i) * 0.25f;
        pose[kLegs[i]].x = -stride * Wave(at, shift);
        // A quarter wave ahead of the swing, this is above 0 just while the leg moves forward, so
        // the foot lifts then and the leg is straight as it pushes back. Back knees bend the other
        // way and less: a fold of 52 gives them -31.2.
        pose[kLegs[i] + 1].x = (back ? -0.6f : 1.f) * fold * std::max(0.f, Wave(at, shift + 0.25f));
    }
    pose[Body].x = gallop ? 5 * Wave(at, 0.2f) : 0;
    pose[Neck].x = gallop ? -4 * Wave(at, 0.2f) : 3 * Wave(at * 2);
    pose[Tail].x = gallop ? -35 : -8 + 4 * Wave(at * 2);
    pose.shift.y = gallop ? 0.06f * Wave(at, 0.1f) : 0.01f * Wave(at * 2);
}

// The signs differ so that the wings mirror each other. The wing joints are in the rig even when
// the style has no wings, so the clips need not ask.
void Flap(RigPose& pose, float angle) {
    pose[WingLeft].z = -angle;
    pose[WingRight].z = angle;
}

void AddClips(RigBuilder& rig) {
    rig.AddClip("Idle", 2.8f, [](float at, RigPose& pose) {
        pose[Neck] = {4 + 3 * Wave(at), 7 * Wave(at, 0.3f), 0};
        pose[Tail] = {-4, 10 * Wave(at * 2), 0};
        pose[Body].x = 0.6f * Wave(at);
        Flap(pose, 50 + 4 * Wave(at));
    });
    rig.AddClip("Battle_Idle", 1.2f, [](float at, RigPose& pose) {
        pose[Neck].x = 16 + 3 * Wave(at);
        pose[Head].x = -12;
        pose[Jaw].x = 14;
        pose[Tail] = {-22, 8 * Wave(at), 0};
        pose[Body].x = 4;
        Flap(pose, 38 + 8 * Wave(at));
    });
    rig.AddClip("Walk", 1.1f, [](float at, RigPose& pose) { Gait(pose, at, 20, 28, false), Flap(pose, 50); });
    rig.AddClip("Run", 0.52f,
                [](float at, RigPose& pose) { Gait(pose, at, 44, 52, true), Flap(pose, 30 + 25 * Wave(at)); });
    for (int i = 0; i < 3; ++i) {
        constexpr const char* kNames[] = {"Attack_01", "Attack_02", "Attack_03"};
        rig.AddClip(
            kNames[i], 0.8f,
            [i](float at, RigPose& pose) {
                // Drawing back peaks at 0.35 * 0.7 = 0.245 of the clip, and the bite at 0.3 + 0.7
                // * 0.25 = 0.475. They overlap between 0.3 and 0.35, which lets one flow into the
                // other.
                const float back = at < 0.35f ? Bump(at / 0.35f, 0.7f) : 0,
                            bite = at > 0.3f ? Bump((at - 0.3f) / 0.7f, 0.25f) : 0;
                pose[Body].x = i == 1 ? -28 * bite : 4 - 8 * back + 8 * bite;  // the second rears up
                // Starts and ends at 16, around which Battle_Idle also moves the neck. The third
                // attack adds a sideways sweep, from -30 when drawn back to 30 at the bite.
                pose[Neck] = {16 - 26 * back + 18 * bite, i == 2 ? 30 * (bite - back) : 0, 0};
                // Opens while drawing back and is shut at the height of the bite, where 1 - bite
                // is 0.
                pose[Jaw].x = 34 * (back + bite * (1 - bite));
                if (i == 1) pose[FrontLeft].x = pose[FrontRight].x = -50 * bite;
                pose.shift = {0, i == 1 ? 0.1f * bite : 0, 0.25f * bite - 0.08f * back};
                Flap(pose, 40 - 50 * bite);
            },
            24);
    }
    rig.AddClip("Stun", 1.6f, [](float at, RigPose& pose) {
        pose[Neck] = {28, 14 * Wave(at), 10 * Wave(at, 0.25f)};
        pose[Body].z = 3 * Wave(at);
        Flap(pose, 70);
    });
    constexpr struct {
        const char* name;
        Vector3 neck;
    } kHits[] = {{"Damage_Up", {-24, 0, 0}},
                 {"Damage_Down", {26, 0, 0}},
                 {"Damage_Left", {0, -28, 0}},
                 {"Damage_Right", {0, 28, 0}}};
    for (const auto& hit : kHits)
        rig.AddClip(hit.name, 0.4f, [&](float at, RigPose& pose) {
            pose[Neck] = hit.neck * Bump(at, 0.25f);
            pose.shift.z = -0.05f * Bump(at, 0.25f);
            Flap(pose, 50);
        });
    rig.AddClip(
        "Die", 1,
        [](float at, RigPose& pose) {
            // Squaring makes the fall start slowly and gather speed: at 0.35 of the clip it is
            // 0.25. From 0.7 on it stays 1, so the beast lies still to the end.
            const float fall = Clamp01(at / 0.7f) * Clamp01(at / 0.7f);
            pose[Body].z = 86 * fall;
            pose.shift.y = -0.58f * fall;
            for (int leg : {FrontLeft, FrontRight, BackLeft, BackRight}) pose[leg].x = -14 * fall;
            pose[Neck] = {10 * fall, 0, 8 * fall};
            Flap(pose, 50 + 20 * fall);
        },
        20);
}

}  // namespace

// The scale is simply style.height, as the joints are planned for a height of 1. Bulk is already
// in the mesh by then.
std::shared_ptr<ModelAsset> MakeBeast(const BeastStyle& style) {
    RigBuilder rig("Beast", kJoints);
    rig.SetMesh(MeshBuilder::Levels(3, [&](MeshBuilder& mesh) { Shape(mesh, style).Build(); }));
    rig.SetSize({style.height, style.height, style.height});
    AddClips(rig);
    return rig.Take();
}

}  // namespace platform
