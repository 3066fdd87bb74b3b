#pragma once
#include "client/model/items/InvenSlotData.h"
#include "platform/base/Bound.h"

// Explains something that the current preset wears; the window can take it off.
void ShowWorn(const InvenSlotData& item, platform::Bound<void()> closed);
