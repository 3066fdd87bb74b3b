#pragma once
#include <cstdint>

#include "ui/panel/Doors.h"

class UIHallOfGodSelectPopup;  // one of those that a prayer brought
class UIRelicResetPopup;
class UIRelicLockPopup;
class UIRelicListPopup;

template <>
struct OpenArgs<UIRelicLockPopup> : Takes<uint32_t> {};  // the relic
template <>
struct OpenArgs<UIRelicListPopup> : Takes<uint32_t> {};  // its group in the book
