#pragma once
#include "platform/render/Views.h"

namespace platform {
class Landscape;
}

// A camp at dusk, below a castle on its hill.
class Camp : public platform::Component {
public:
    static float HeightAt(float x, float z);

    void WakeUp() override;
    void OnFrame() override;  // its fire burns

private:
    void BuildCastle(platform::Landscape& land);
    void BuildWood(platform::Landscape& land);
    void BuildFire();

    platform::Ref<platform::LampView> fire;
    std::vector<platform::Ref<platform::GlowView>> sparks;
};
