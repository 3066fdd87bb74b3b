#pragma once
#include "platform/ui/Motion.h"
#include "platform/ui/Slider.h"
#include "ui/kit/FontColor.h"

// A potential: how far it is from its limit, and by how much it changed.
struct PotentialRow : ui::View {
    ui::Text nameText{this, "nameText"};
    ui::Gauge bar{this, "bar"};
    ui::Text valueText{this, "valueText"};
    FontColor changeText{this, "changeText"};

    // isNews: the bar rises to it.
    void Show(std::string_view name, int64_t previous, int64_t now, int64_t most, bool isNews);

private:
    ui::Tween rising;
};
