/*
 * Turns a FigureStyle into a person, or into just the weapon that person holds. MakeFigure lets
 * Body and then Weapon draw into the same mesh, for three levels of detail, on the joints of the
 * figure rig, and adds that rig's clips. MakeWeapon runs the same Weapon code alone, without a
 * rig. The mesh builder keeps its joint, origin, placement and paint from one call to the next, so
 * the order of the drawing calls matters, and whoever moves the origin with From puts it back.
 */
#include "platform/models/Figure.h"

#include <algorithm>

#include "platform/models/FigureRig.h"
#include "platform/models/MeshBuilder.h"

namespace platform {

using namespace figure;

namespace {

using Style = FigureStyle;
// MakeFigure divides the wanted height by this, so it must change together with the plan in
// kJoints.
constexpr float kHeight = 1.8f;  // of the joints' plan

// Blends towards a fixed dark tone: 0 leaves the colour as it is and 1 replaces it. Lighter does
// the same towards a pale one.
Color Darker(Color color, float by = 0.35f) { return Lerp(color, Color::Hex(0x14121C), by); }
Color Lighter(Color color, float by = 0.3f) { return Lerp(color, Color::Hex(0xFFF8E8), by); }

// Builds both sides of the body; `side` is -1 for the left.
class Body {
public:
    Body(MeshBuilder& mesh, const Style& style) : mesh(mesh), style(style) {}

    // Face and Headwear share one origin, set here 0.035 lower, so face, hair and hats move
    // together when it changes. The last call resets it, because Weapon draws into the same mesh
    // next and counts from the plan.
    void Build() {
        Trunk();
        for (float side : {-1.f, 1.f}) {
            Arm(side);
            Leg(side);
        }
        if (style.cape) Cloak();
        mesh.OnJoint(Head).From({0, -0.035f, 0});
        Face();
        Headwear();
        mesh.From({});
    }

private:
    void Trunk() {
        const bool plate = style.body == Style::Body::Plate;
        const Color chest = plate ? style.metal : style.cloth;
        // Turned takes rings of radius and height around the upright axis. Scaling z by 0.7 makes
        // the round chest flatter from front to back.
        mesh.OnJoint(Spine).At({}, {}, {1, 1, 0.7f}).Paint(Darker(chest, 0.25f), Lighter(chest, 0.1f));
        mesh.Turned({{0.135f, 0.96f},
                     {0.13f, 1.05f},
                     {0.165f, 1.2f},
                     {0.188f, 1.33f},
                     {0.165f, 1.42f},
                     {0.07f, 1.48f},
                     {0.055f, 1.5f}},
                    14);
        mesh.Paint(style.skin).Turned({{0.052f, 1.44f}, {0.05f, 1.56f}}, 10);

        Skirt(plate ? Darker(style.cloth, 0.1f) : style.cloth);
        // The belt names no joint or placement of its own. It takes Hips and the flattening of
        // 0.84 that Skirt has just left, so it must stay directly after that call. Coming later
        // also keeps it out of the skirt's change of weights.
        mesh.Paint(style.leather).Turned({{0.167f, 0.962f}, {0.15f, 1.025f}}, 14, true);
        // What follows is small trimming, left out of the levels that do not show details.
        if (!mesh.ShowsDetails()) return;
        mesh.At({0, 0.965f, 0.133f}).Paint(style.trim).Box({0.06f, 0.05f, 0.02f});  // buckle
        // Back to the chest after the buckle, which still belonged to the hips.
        mesh.OnJoint(Spine).At({0, 0, 0}, {}, {1, 1, 0.72f}).Paint(style.trim);
        mesh.Turned({{0.168f, 1.405f}, {0.17f, 1.425f}}, 14, true);  // collar
        if (plate)
            mesh.At({0, 1.12f, 0.098f}, {8, 0, 0})
                .Paint(style.trim)
                .Plate({{0, 0}, {-0.05f, 0.12f}, {0, 0.2f}, {0.05f, 0.12f}}, 0.02f);
    }

    // Its lower part goes with the legs, else they would step through it.
    void Skirt(Color color) {
        // Draws the skirt wholly on Hips and then, for the finer levels, shares its lower part out
        // between the two thighs.
        const bool robe = style.body == Style::Body::Robe;
        // Remembered before drawing, so that the change below touches the skirt's own vertices and
        // not the trunk's.
        const uint32_t first = mesh.VertexCount();
        mesh.OnJoint(Hips).At({}, {}, {1, 1, 0.84f}).Paint(Darker(color, 0.45f), color);
        if (robe)
            mesh.Turned({{0.31f, 0.06f}, {0.26f, 0.4f}, {0.22f, 0.66f}, {0.185f, 0.9f}, {0.142f, 1.0f}}, 16);
        else
            mesh.Turned({{0.215f, 0.66f}, {0.205f, 0.8f}, {0.18f, 0.92f}, {0.142f, 1.0f}}, 14);
        // From level 2 on, the skirt stays stiff on the hips.
        if (mesh.Level() > 1) return;  // what follows several joints costs a crowd dearly
        mesh.Change(first, [&](MeshVertex& vertex) {
            // How far a vertex follows the legs: nothing at a height of 0.96 or more, the full
            // share from 0.76 down. In between it grows evenly, so a tunic has 0.375 at 0.86. A
            // robe's full share is smaller, 0.55 against 0.75.
            const float loose = Clamp01((0.96f - vertex.position.y) / 0.2f) * (robe ? 0.55f : 0.75f);
            // Splits that share between the thighs: fully left at x -0.08, half and half in the
            // middle, fully right at 0.08. The gradual change keeps the cloth from tearing between
            // the legs.
            const float right = Clamp01(vertex.position.x / 0.16f + 0.5f);
            const uint8_t joints[] = {Hips, ThighLeft, ThighRight, Hips};
            std::copy_n(joints, 4, vertex.joints);
            // For a tunic's vertex at x 0.04 and y 0.76, both `loose` and `right` are 0.75. The
            // left thigh gets 47, the right 143 and the hips the remaining 65.
            vertex.weights[1] = uint8_t(loose * (1 - right) * 255);
            vertex.weights[2] = uint8_t(loose * right * 255);
            // Computed last, as what the thighs leave over, so that the rounding lands here and
            // the three weights add up to exactly 255.
            vertex.weights[0] = uint8_t(255 - vertex.weights[1] - vertex.weights[2]);
        });
    }

    void Face() {
        mesh.OnJoint(Head)
            .At({0, 1.655f, 0.005f})
            .Paint(Darker(style.skin, 0.08f), style.skin)
            .Ball({0.1f, 0.125f, 0.108f}, 14);
        // The coarser levels keep just the bare head, without eyes, brows, ears and nose.
        if (!mesh.ShowsDetails()) return;
        for (float side : {-1.f, 1.f}) {
            mesh.At({side * 0.038f, 1.665f, 0.104f}).Paint(Color::Hex(0x2A2430)).Ball({0.012f, 0.017f, 0.008f}, 6);
            mesh.At({side * 0.038f, 1.695f, 0.103f}, {0, 0, side * -8})
                .Paint(Darker(style.hair, 0.2f))
                .Box({0.034f, 0.007f, 0.012f});
            // Length is the whole difference between round and pointed ears; both lean outward in
            // the same way.
            const float length = style.pointedEars ? 0.1f : 0.035f;
            mesh.At({side * 0.094f, 1.65f, -0.005f}, {-25, 0, side * -62})
                .Paint(style.skin)
                .Cylinder(0.022f, 0.004f, length, 6);
        }
        mesh.At({0, 1.632f, 0.112f}).Paint(Darker(style.skin, 0.1f)).Ball({0.012f, 0.02f, 0.014f}, 6);
    }

    // Draws hair or headgear on the head joint, which Face has left selected, with the origin that
    // Build lowered.
    void Headwear() {
        switch (style.head) {
            case Style::Head::Long:
                mesh.Paint(Darker(style.hair, 0.25f), style.hair).At({}, {}, {1.15f, 1, 0.7f});
                mesh.Limb({0, 1.66f, -0.085f}, {0, 1.36f, -0.17f}, 0.092f, 0.05f, 10);
                // Long hair is the fall down the back plus the same cap as short hair, so the
                // order of these cases matters.
                [[fallthrough]];
            case Style::Head::Short:
            case Style::Head::Horns:
                mesh.Paint(style.hair, Lighter(style.hair, 0.12f));
                mesh.At({0, 1.69f, -0.016f}, {-16, 0, 0}).Ball({0.113f, 0.106f, 0.116f}, 14);
                // Short and long hair end here; horns grow out of the same cap.
                if (style.head != Style::Head::Horns) break;
                for (float side : {-1.f, 1.f})
                    mesh.At({side * 0.07f, 1.74f, 0.02f}, {20, 0, side * -35})
                        .Paint(Color::Hex(0xCDBD9C), Color::Hex(0x5A4A38))
                        .Cylinder(0.026f, 0.004f, 0.17f, 8);
                break;
            case Style::Head::Hood:
                mesh.Paint(Darker(style.cloth, 0.3f), style.cloth);
                mesh.At({0, 1.68f, -0.03f}, {-12, 0, 0}).Ball({0.128f, 0.145f, 0.13f}, 14);
                // The collar of the hood reaches down to the shoulders but belongs to the head,
                // and so turns with it.
                mesh.At({}, {}, {1, 1, 0.8f}).Turned({{0.19f, 1.38f}, {0.13f, 1.5f}, {0.1f, 1.6f}}, 14);
                break;
            case Style::Head::Helmet:
                mesh.Paint(Darker(style.metal, 0.2f), Lighter(style.metal));
                mesh.At({0, 1.7f, -0.006f}, {-8, 0, 0}).Ball({0.12f, 0.115f, 0.126f}, 14);
                mesh.At({0, 1.675f, 0.122f}).Paint(style.trim).Box({0.018f, 0.09f, 0.014f});
                // The quarter turn about y lays the crest along the head from front to back;
                // without it the crest would stand across.
                mesh.At({0, 1.79f, -0.02f}, {0, 90, 0}).Paint(style.cloth);
                mesh.Plate({{-0.06f, 0}, {-0.09f, 0.08f}, {0.03f, 0.1f}, {0.13f, 0.03f}, {0.1f, -0.03f}}, 0.03f);
                break;
            case Style::Head::Hat:
                mesh.Paint(style.hair).At({0, 1.68f, -0.016f}, {-14, 0, 0}).Ball({0.112f, 0.105f, 0.116f}, 14);
                // Brim, cone and the band below share this tilted placement. A call to At in
                // between would pull the band off the hat.
                mesh.Paint(style.cloth, Darker(style.cloth, 0.2f)).At({0, 1.735f, -0.01f}, {-9, 0, 0});
                mesh.Turned({{0, 0.002f},
                             {0.235f, 0},
                             {0.225f, 0.012f},
                             {0.118f, 0.02f},
                             {0.085f, 0.14f},
                             {0.03f, 0.3f},
                             {0, 0.34f}},
                            16);
                mesh.Paint(style.trim).Turned({{0.119f, 0.02f}, {0.112f, 0.05f}}, 14, true);
                break;
        }
    }

    void Arm(float side) {
        const bool left = side < 0, plate = style.body == Style::Body::Plate;
        // The ends come from the joint plan, so the arm follows when the plan changes and its
        // pieces meet exactly at the elbow.
        const Vector3 shoulder = kJoints[left ? ArmLeft : ArmRight].place,
                      elbow = kJoints[left ? ForearmLeft : ForearmRight].place,
                      hand = kJoints[left ? HandLeft : HandRight].place;
        const Color sleeve = plate ? Darker(style.leather, 0.1f) : Lighter(style.cloth, 0.06f);
        mesh.At({}).OnJoint(left ? ArmLeft : ArmRight).Paint(sleeve).Limb(shoulder, elbow, 0.062f, 0.047f);
        if (plate) {
            // The shoulder plate is on the upper arm and not on the chest, so it rises with the
            // arm.
            mesh.At(shoulder + Vector3{side * 0.025f, 0.012f, 0}, {0, 0, side * -24})
                .Paint(Darker(style.metal), Lighter(style.metal));
            mesh.Ball({0.098f, 0.075f, 0.1f}, 12);
        }
        mesh.At({}).OnJoint(left ? ForearmLeft : ForearmRight);
        // A robe's sleeve widens towards the wrist, from 0.05 to 0.07, and stops 0.03 above the
        // hand. Other sleeves and plates narrow down to the hand itself.
        if (style.body == Style::Body::Robe)
            mesh.Paint(sleeve).Limb(elbow, hand + Vector3{0, 0.03f, 0}, 0.05f, 0.07f);
        else
            mesh.Paint(plate ? style.metal : style.leather).Limb(elbow, hand, 0.05f, 0.037f);
        mesh.OnJoint(left ? HandLeft : HandRight)
            .At(hand + Vector3{0, -0.035f, 0.008f})
            .Paint(plate ? style.leather : style.skin);
        mesh.Ball({0.04f, 0.055f, 0.048f}, 8);
    }

    void Leg(float side) {
        const bool left = side < 0, plate = style.body == Style::Body::Plate;
        const Vector3 hip = kJoints[left ? ThighLeft : ThighRight].place,
                      knee = kJoints[left ? ShinLeft : ShinRight].place;
        // The plan has no ankle joint, so its place is made here from the knee.
        const Vector3 ankle{knee.x + side * 0.004f, 0.09f, -0.012f};
        mesh.At({})
            .OnJoint(left ? ThighLeft : ThighRight)
            .Paint(Darker(style.leather, 0.2f))
            .Limb(hip + Vector3{0, -0.05f, 0}, knee, 0.084f, 0.062f);
        const Color boot = plate ? style.metal : style.leather;
        mesh.OnJoint(left ? ShinLeft : ShinRight).Paint(Darker(boot), boot).Limb(knee, ankle, 0.066f, 0.046f);
        // Still on the shin: the foot has no joint of its own and moves with the lower leg.
        mesh.At({ankle.x, 0.048f, 0.04f}).Paint(Darker(boot, 0.5f), boot).Ball({0.05f, 0.05f, 0.12f}, 10);
        if (mesh.ShowsDetails())
            mesh.At({knee.x, knee.y - 0.06f, 0})
                .Paint(plate ? style.trim : Lighter(boot, 0.12f))
                .Turned({{0.07f, 0}, {0.073f, 0.035f}}, 10, true);
    }

    void Cloak() {
        const Color outer = Darker(style.cloth, 0.1f), edge = Darker(style.cloth, 0.45f);
        // The cloak has a joint to itself, which the clips turn to make it swing. The tilt of 8
        // degrees brings its top to the shoulders and holds the hem away from the legs.
        mesh.OnJoint(Cape).At({0, 0.62f, -0.245f}, {8, 0, 0}).Paint(edge, outer);
        mesh.Plate({{-0.25f, -0.06f},
                    {-0.17f, 0.8f},
                    {0.17f, 0.8f},
                    {0.25f, -0.06f},
                    {0.12f, -0.1f},
                    {0, -0.07f},
                    {-0.12f, -0.1f}},
                   0.014f);
    }

    MeshBuilder& mesh;
    const Style& style;
};

// Held things are made upright, gripped at 0, and then laid into the hand.
class Weapon {
public:
    // Alone: it is counted from the hand.
    Weapon(MeshBuilder& mesh, const Style& style, bool isAlone = false) : mesh(mesh), style(style), isAlone(isAlone) {}

    void Build() {
        using Held = Style::Held;
        switch (style.held) {
            case Held::Nothing:
                break;
            // The shield is drawn first, and then the case runs on into the plain sword.
            case Held::SwordAndShield:
                Shield();
                [[fallthrough]];
            case Held::Sword:
                Blade(HandRight, 0.8f, 0.03f);
                break;
            case Held::GreatSword:
                Blade(HandRight, 1.25f, 0.05f);
                break;
            case Held::Daggers:
                Blade(HandRight, 0.36f, 0.024f);
                // Alone, both grips would lie at the same point, so one dagger stands for the
                // pair.
                if (!isAlone) Blade(HandLeft, 0.36f, 0.024f);
                break;
            case Held::Staff:
                Staff();
                break;
            case Held::Bow:
                Bow();
                break;
            case Held::Axe:
                Axe();
                break;
            case Held::Hammer:
                Hammer(0.62f, 0.07f);
                break;
            case Held::GreatHammer:
                Hammer(0.95f, 0.105f);
                break;
            case Held::Orb:
                Orb();
                break;
        }
        mesh.From({});
    }

private:
    // `forward` is the turn from upright towards the front of a hanging hand.
    void Grip(Joint joint, float forward) {
        // Alone, the hand itself is the origin and joint 0 the only one, so the model can be hung
        // straight on a hand's node. Otherwise the place comes from the plan. A turn of 80 points
        // a thing nearly straight ahead, and 0 leaves it upright.
        const Vector3 hand = isAlone ? Vector3{} : kJoints[joint].place;
        mesh.OnJoint(isAlone ? 0 : joint).From(hand + Vector3{0, -0.04f, 0.01f}, {forward, 0, 0});
    }

    void Blade(Joint joint, float length, float half) {
        Grip(joint, 80);
        mesh.Paint(style.leather).At({0, -0.08f, 0}).Cylinder(0.014f, 0.016f, 0.16f, 6);
        mesh.Paint(style.trim).At({0, 0.08f, 0}).Box({0.03f, 0.022f, half * 5});
        mesh.At({0, -0.095f, 0}).Ball({0.022f, 0.022f, 0.022f}, 6);
        // Where the edges begin to close towards the point. A length of 0.8 and a half width of
        // 0.03 give 0.725; a broader blade gets a longer point.
        const float tip = length - half * 2.5f;
        // The quarter turn brings the blade's width into line with the guard, whose long side runs
        // along z.
        mesh.Paint(Lighter(style.metal, 0.45f)).At({0, 0.1f, 0}, {0, 90, 0});
        mesh.Plate({{-half, 0}, {-half * 0.8f, tip}, {0, length}, {half * 0.8f, tip}, {half, 0}}, 0.014f);
    }

    void Shield() {
        // Strapped to the forearm and not the hand: 0.14 below the elbow, 0.085 outward, and
        // turned to face sideways.
        mesh.OnJoint(ForearmLeft).From(kJoints[ForearmLeft].place + Vector3{-0.085f, -0.14f, 0}, {0, 90, 0});
        auto plate = [&](float size, float thickness) {
            mesh.Plate({{-0.17f * size, -0.1f * size},
                        {-0.19f * size, 0.2f * size},
                        {0, 0.26f * size},
                        {0.19f * size, 0.2f * size},
                        {0.17f * size, -0.1f * size},
                        {0, -0.33f * size}},
                       thickness);
        };
        mesh.Paint(style.trim).At({});
        plate(1, 0.022f);
        mesh.Paint(style.cloth).At({});
        // Smaller but thicker than the plate before, so the cloth colour stands out on both faces
        // and the trim shows as a rim around it.
        plate(0.86f, 0.034f);
        mesh.Paint(style.metal).At({}).Ball({0.05f, 0.05f, 0.04f}, 10);
    }

    void Staff() {
        Grip(HandRight, 6);
        // The shaft runs from -0.83 up to 0.92, so the setting at 0.9 closes over its end and the
        // crystal sits above that.
        mesh.Paint(style.leather, Lighter(style.leather, 0.25f)).At({0, -0.83f, 0}).Cylinder(0.017f, 0.02f, 1.75f, 8);
        mesh.Paint(style.trim).At({0, 0.9f, 0}).Turned({{0.022f, 0}, {0.05f, 0.06f}, {0.03f, 0.1f}}, 8);
        mesh.Paint(Color::Hex(0x5FB6FF), Color::Hex(0xDDF4FF)).At({0, 1.03f, 0}).Ball({0.052f, 0.075f, 0.052f}, 8);
    }

    void Bow() {
        Grip(HandLeft, 0);
        mesh.Paint(style.leather, Lighter(style.leather, 0.3f)).At({});
        const Vector3 bends[] = {
            {0, -0.62f, -0.16f}, {0, -0.34f, 0.02f}, {0, 0, 0.05f}, {0, 0.34f, 0.02f}, {0, 0.62f, -0.16f}};
        // Four pieces join the five bends. The first and last thin out to 0.008 at the tips, and
        // the inner ends keep one thickness so that no step shows.
        for (int i = 0; i < 4; ++i)
            mesh.Limb(bends[i], bends[i + 1], i == 0 ? 0.008f : 0.017f, i == 3 ? 0.008f : 0.017f, 6);
        // The string is drawn on the same joint as the wood, straight from tip to tip, so no clip
        // can draw it back.
        mesh.Paint(Color::Hex(0xE8E0D0)).Limb(bends[0], bends[4], 0.003f, 0.003f, 4);
    }

    void Axe() {
        Grip(HandRight, 75);
        mesh.Paint(style.leather).At({0, -0.16f, 0}).Cylinder(0.017f, 0.017f, 0.9f, 6);
        mesh.Paint(style.metal).At({0, 0.6f, 0}, {0, 90, 0});
        mesh.Plate(
            {{-0.02f, -0.04f}, {-0.19f, -0.13f}, {-0.23f, 0.03f}, {-0.18f, 0.17f}, {-0.02f, 0.08f}, {0.06f, 0.02f}},
            0.03f);
    }

    // The head's proportions all come from `half`, so both hammers have the same form at different
    // sizes.
    void Hammer(float length, float half) {
        Grip(HandRight, 78);
        mesh.Paint(style.leather).At({0, -0.14f, 0}).Cylinder(0.018f, 0.016f, length, 6);
        mesh.Paint(Darker(style.metal), style.metal)
            .At({0, length - 0.2f, 0})
            .Box({half * 1.6f, half * 1.8f, half * 3.4f});
        // Lies on top of the head: the rise of half * 1.8 repeats the box's own height and must
        // change with it.
        mesh.Paint(style.trim).At({0, length - 0.2f + half * 1.8f, 0}).Box({half, 0.02f, half * 2});
    }

    void Orb() {
        Grip(HandRight, 0);
        mesh.Paint(style.trim).At({0, -0.07f, 0.09f}, {90, 0, 0}).Turned({{0.085f, 0}, {0.09f, 0.02f}}, 12, true);
        // Shine takes the place of Paint here, for the ball alone. It floats in front of the hand,
        // inside the ring drawn above.
        mesh.Shine(Color::Hex(0x6E5FE0), Color::Hex(0xE6E0FF)).At({0, -0.07f, 0.1f}).Ball({0.07f, 0.07f, 0.07f}, 12);
    }

    MeshBuilder& mesh;
    const Style& style;
    const bool isAlone;
};

}  // namespace

// Makes a model of a single node, with neither rig nor clips. Height and breadth are not used, so
// the weapon keeps the size of the plan. With Held::Nothing there is still one part, but nothing
// is drawn into its meshes.
std::shared_ptr<ModelAsset> MakeWeapon(const FigureStyle& style) {
    auto model = std::make_shared<ModelAsset>();
    model->name = "Weapon";
    model->nodes.push_back({"Weapon", -1, {}});
    std::vector<Mesh> levels = MeshBuilder::Levels(2, [&](MeshBuilder& mesh) { Weapon(mesh, style, true).Build(); });
    ModelAsset::Part& part = model->parts.emplace_back();
    // The first level is the finest and becomes the part's own mesh; the second serves as the
    // coarser one. The count of 2 asked for above must match these two uses.
    part.mesh = std::move(levels[0]);
    part.coarser = {std::move(levels[1])};
    return model;
}

std::shared_ptr<ModelAsset> MakeFigure(const FigureStyle& style) {
    RigBuilder rig("Figure", kJoints);
    rig.SetMesh(MeshBuilder::Levels(3, [&](MeshBuilder& mesh) {
        Body(mesh, style).Build();
        Weapon(mesh, style).Build();
    }));
    // Breadth widens x and z but leaves the height alone. The default of 1.75 scales by about
    // 0.972; at a height of 1.8 and a breadth of 1.1 the scale is 1.1, 1 and 1.1. A held weapon is
    // part of the mesh and is scaled too.
    rig.SetSize(
        {style.breadth * style.height / kHeight, style.height / kHeight, style.breadth * style.height / kHeight});
    AddClips(rig);
    return rig.Take();
}

}  // namespace platform
