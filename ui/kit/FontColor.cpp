/*
 * Maps preset numbers and item grades to theme colours, for whole texts, parts of texts and icons.
 */
#include "ui/kit/FontColor.h"

#include <algorithm>
#include <cstdio>

#include "ui/theme/Colours.h"

static ui::Color PresetColour(int preset) {
    constexpr ui::Color kPresets[] = {ui::colour::kText, ui::colour::kBad, ui::colour::kGood, ui::colour::kMute};
    // Numbers out of range take the nearest end: 7 gives kMute, -1 gives kText.
    return kPresets[std::clamp(preset, 0, 3)];
}

void FontColor::OnColorChanger(int preset) {
    if (preset == 0)
        ResetStyle();  // as its place has it
    else
        SetColor(PresetColour(preset));
}

std::string FontColor::Coloured(std::string_view text, int preset) {
    const ui::Color colour = PresetColour(preset);
    // The opening tag takes 15 characters and a closing zero, so it fits.
    char tag[24];
    std::snprintf(tag, sizeof tag, "<color=#%02x%02x%02x>", colour.r, colour.g, colour.b);
    return tag + std::string(text) + "</color>";
}

void FontColor::OnColorChangerByGrade(int grade) { SetColor(ui::colour::OfGrade(grade)); }

void ImageColor::OnColorChanger(int preset) { SetColor(preset == 0 ? ui::Color() : PresetColour(preset)); }
