#pragma once
#include "platform/scene/Object.h"

// The part of a warning on the ground that grows until the blow falls.
class EffectGauge : public platform::Component {
public:
    static void FillBelow(platform::Object& effect, double elapsed, double total);  // seconds

private:
    void OnFrame() override;
    void OnDisable() override { total = 0; }
    double began = 0, total = 0;
};
