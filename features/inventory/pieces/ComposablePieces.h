#pragma once
#include <vector>

#include "client/model/items/InvenSlotData.h"

// Pieces of which there are enough for a whole.
std::vector<InvenSlotData> ComposablePieces();
