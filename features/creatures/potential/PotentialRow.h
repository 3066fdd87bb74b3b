#pragma once
#include "platform/ui/Motion.h"
#include "platform/ui/Slider.h"
#include "ui/kit/FontColor.h"

// A gauge that also shows what was lost, or what is still to be filled.
class ChangingGauge : public ui::Gauge {
public:
    using Gauge::Gauge;
    void Show(float share, float beside, platform::Color color);  // up to `beside` in that colour
    void Paint(platform::Canvas& canvas) const override;

private:
    float beside = 0;
    platform::Color color;
};

// A potential: how far it is from its limit, and by how much it changed.
struct PotentialRow : ui::View {
    ui::Text nameText{this, "nameText"};
    ChangingGauge bar{this, "bar"};
    ui::Text valueText{this, "valueText"};
    FontColor changeText{this, "changeText"};

    // isNews: the player sees how it gets there.
    void Show(std::string_view name, int64_t previous, int64_t now, int64_t most, bool isNews);

private:
    ui::Tween rising;
};
