#pragma once
#include <cstdint>

#include "core/EventListner.h"

// The rules of automatic dismantling: of items, and of runes.
class UIDisassembleSettintPopup;
class UIRuneDisassembleSettintPopup;

namespace events {
// A tutorial has them begin with one kind of items, 0 for runes, and one grade.
inline const Event<int32_t, int32_t> OnTutorialDataSetting{"OnTutorialDataSetting"};
}  // namespace events
