#pragma once
#include "client/model/items/InvenSlotData.h"
#include "platform/base/Bound.h"

// Explains something that the current preset wears; the window can take it off.
void ShowWorn(const InvenSlotData& item, platform::Bound<void()> closed);

// The strongest thing in the bag for an empty place, with a button to put it on; a word when there is none.
void ShowWhatFits(projectvosk_enum::eEquipSlotType slot);
