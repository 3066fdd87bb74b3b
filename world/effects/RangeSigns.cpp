// Rings of light on the ground, a metre wide on each side: where a blow will fall, with a second ring that grows until
// then, and where one works.
#include <cmath>

#include "platform/assets/ObjectTemplate.h"
#include "platform/render/Views.h"
#include "world/effects/QVObjectDestroyer.h"

using namespace platform;

namespace {

void Ring(Object* parent, Color color, int sparks, float size) {
    for (int i = 0; i < sparks; ++i) {
        const float turn = 6.2831853f * float(i) / float(sparks);
        Object* spark = Object::Create("spark", parent);
        spark->SetLocalPosition({std::cos(turn), 0, std::sin(turn)});
        spark->Add<GlowView>(color, size);
    }
}

ObjectTemplate::Maker warning{"Fx_Range_Warning", [](Object* root) {
                                  Ring(root, Color::Hex(0xFF5040).Faded(0.8f), 44, 0.4f);
                                  Ring(Object::Create("gauge", root), Color::Hex(0xFFB060).Faded(0.7f), 30, 0.3f);
                              }};
ObjectTemplate::Maker area{"Fx_Range_Area", [](Object* root) {
                               Ring(root, Color::Hex(0x9FD8FF).Faded(0.7f), 44, 0.4f);
                               root->Add<QVObjectDestroyer>(1.2f);
                           }};

}  // namespace
