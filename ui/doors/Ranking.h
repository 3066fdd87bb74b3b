/*
 * Lets a caller open the ranking window on a tab, by number.
 */
#pragma once
#include <cstdint>

#include "ui/panel/Doors.h"

class UICitizenshipPanel;
class UIRankingPanel;
template <>
struct OpenArgs<UIRankingPanel> : Takes<uint32_t> {};  // its tab
