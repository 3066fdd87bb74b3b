#pragma once
#include <string>

#include "ui/theme/Colours.h"

struct TendencyTable;

// What a grade of alignment gives: "Attack 5, Defence 3", the numbers in gold.
std::string TendencyStats(const TendencyTable& grade, const char* separator);
// Lawful, neutral and chaotic.
ui::colour::Color ColourOfTendency(uint8_t tendencyType);
