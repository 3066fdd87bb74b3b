#pragma once
#include "ui/framework/kit/Icon.h"
#include "ui/framework/kit/Item.h"

namespace ui {

// How the item of that table id looks; empty for one without a row.
ItemFace FaceOfItem(uint32_t tid, uint64_t count = 0);
// Hidden for 0.
void ShowItem(Icon& icon, uint32_t tid);

}  // namespace ui
