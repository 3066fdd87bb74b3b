/*
 * Colours texts and images by preset number or by grade.
 */
#include "ui/framework/kit/FontColor.h"

#include <algorithm>

#include "ui/framework/theme/Colours.h"

static ui::Color PresetColour(int preset) {
    constexpr ui::Color kPresets[] = {ui::colour::kText, ui::colour::kBad, ui::colour::kGood, ui::colour::kMute};
    // Numbers out of range take the nearest preset: 7 gives kMute, -1 gives kText.
    return kPresets[std::clamp(preset, 0, 3)];
}

void FontColor::OnColorChanger(int preset) {
    if (preset == 0)
        ResetStyle();  // as its place has it
    else
        SetColor(PresetColour(preset));
}

void FontColor::OnColorChangerByGrade(int grade) { SetColor(ui::colour::OfGrade(grade)); }

// Preset 0 is a default Color here, not kText.
void ImageColor::OnColorChanger(int preset) { SetColor(preset == 0 ? ui::Color() : PresetColour(preset)); }
