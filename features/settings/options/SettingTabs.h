#pragma once
#include "features/settings/options/OptionLine.h"

// The lines of each tab, as they stand there.
std::vector<OptionLine> BattleOptions();
std::vector<OptionLine> ControlOptions();
std::vector<OptionLine> GameOptions();
std::vector<OptionLine> EnvironmentOptions();
std::vector<OptionLine> NoticeOptions();
std::vector<OptionLine> AccountOptions();

// What one changes most while the character hunts by itself.
std::vector<OptionLine> QuickOptions();
