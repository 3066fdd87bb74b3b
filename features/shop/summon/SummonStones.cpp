// The stones and eggs that summons come out of: one of each kind, and a crowned one for high grades.
#include <algorithm>

#include "platform/assets/ObjectTemplate.h"
#include "platform/models/MeshBuilder.h"
#include "platform/models/ModelView.h"
#include "platform/time/Clock.h"

using namespace platform;

namespace {

// The name is both what the template is registered under and how Build finds the row again.
struct Stone {
    const char* name;
    Color color;
    bool isEgg, isHigh;
};
constexpr Stone kStones[] = {
    {"Gacha_Lord_Low", Color::Hex(0x9A5AD8), false, false},   {"Gacha_Lord_High", Color::Hex(0xB46CF4), false, true},
    {"Gacha_Knight_Low", Color::Hex(0xC8503C), false, false}, {"Gacha_Knight_High", Color::Hex(0xF0603C), false, true},
    {"Gacha_Rogue_Low", Color::Hex(0x3FA868), false, false},  {"Gacha_Rogue_High", Color::Hex(0x54D88A), false, true},
    {"Gacha_Wizard_Low", Color::Hex(0x4080D0), false, false}, {"Gacha_Wizard_High", Color::Hex(0x58A4F8), false, true},
    {"Mc_Pet_L", Color::Hex(0xD8B48C), true, false},          {"Mc_Pet_H", Color::Hex(0xF4CC90), true, true},
};

// It turns slowly, so that one sees that it waits.
struct Turning : Component {
    void OnFrame() override {
        turn += 24 * float(Clock::Delta());
        // The first child is the body, because Build creates it before the glow; keep that order.
        // At 24 degrees a second, a full turn takes 15 seconds.
        Owner()->Children()[0]->SetLocalRotation(Quaternion::Euler({0, turn, 0}));
    }
    float turn = 0;
};

AssetRef<ModelAsset> ShapeOf(const Stone& stone) {
    const Color dark = Lerp(stone.color, Color::Hex(0x14101E), 0.45f), light = Lerp(stone.color, Color(), 0.55f);
    auto model = std::make_shared<ModelAsset>();
    model->name = stone.name;
    model->nodes.push_back({"Stone", -1, {}});
    MeshBuilder mesh;
    mesh.Shine(dark, light);
    if (stone.isEgg)
        mesh.At({0, 0.62f, 0}).Ball({0.42f, 0.56f, 0.42f}, 18);
    else
        mesh.Turned({{0, 0.1f}, {0.34f, 0.55f}, {0.3f, 0.95f}, {0, 1.35f}}, 6, true);
    if (stone.isHigh) {  // a crown around it
        mesh.Shine(Color::Hex(0xA87C2C), Color::Hex(0xFFE49A));
        mesh.At({0, 0.6f, 0}).Turned({{0.44f, 0}, {0.52f, 0.05f}, {0.44f, 0.1f}}, 20);
        // Eight spikes, one every 45 degrees, at 0.48 from the axis: the middle of the ring's
        // width, which goes from 0.44 to 0.52.
        for (int i = 0; i < 8; ++i)
            mesh.At(Quaternion::Euler({0, float(i) * 45, 0}) * Vector3{0, 0.68f, 0.48f}).Cylinder(0.05f, 0, 0.2f, 5);
    }
    model->parts.emplace_back().mesh = mesh.Take();
    return model;
}

void Build(Object* root) {
    // The result is used without a check. That holds as long as root bears a name from kStones,
    // and Build is registered for those alone. The string_view makes the search compare text
    // instead of pointers.
    const auto stone =
        std::ranges::find(kStones, root->Name(), [](const Stone& each) { return std::string_view(each.name); });
    Object* body = Object::Create("body", root);
    body->Add<ModelView>(ShapeOf(*stone));
    if (stone->isHigh) {
        Object* glow = Object::Create("glow", root);
        glow->SetLocalPosition({0, 0.7f, 0});
        glow->Add<GlowView>(stone->color.Faded(0.5f), 2.2f);
    }
    root->Add<Turning>();
}

// Expands to one maker for each row of kStones, so a new row is registered without further code.
template <size_t... i>
auto MakersOf(std::index_sequence<i...>) {
    // Static, so that the makers outlive this call and stay until the program ends.
    static ObjectTemplate::Maker makers[] = {{kStones[i].name, Build}...};
    return makers;
}
// Initialising this as the program starts is what runs MakersOf and creates the makers.
const auto* makers = MakersOf(std::make_index_sequence<std::size(kStones)>());

}  // namespace
