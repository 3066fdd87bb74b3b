#pragma once
#include "client/model/items/InvenSlotData.h"
#include "ui/kit/Icon.h"
#include "ui/kit/Item.h"

class FontColor;

namespace ui {

// How an item looks by what the tables tell of it; empty for one without a row.
ItemFace FaceOfItem(const InvenSlotData& item);
inline ItemFace FaceOfItem(uint32_t tid, uint64_t count = 0) { return FaceOfItem(InvenSlotData(tid, count)); }
// And with what holds for the player's own: where it is worn, whether it can be used now and here, when it ends.
ItemFace FaceOfOwned(const InvenSlotData& item);

// Hidden for 0.
void ShowItem(Icon& icon, uint32_t tid);
// "+3 Sword" in the colour of its grade; empty for one without a row.
void ShowItemName(FontColor& text, const InvenSlotData& item);

}  // namespace ui
