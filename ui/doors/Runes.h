/*
 * Lets a caller open the rune enchant window by a serial.
 */
#pragma once
#include <cstdint>

#include "ui/panel/Doors.h"

class UIRuneEnchant;
template <>
struct OpenArgs<UIRuneEnchant> : Takes<uint64_t> {};  // serial
