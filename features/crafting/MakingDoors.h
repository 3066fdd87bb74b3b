#pragma once
#include "features/crafting/CraftingRules.h"
#include "platform/base/Bound.h"
#include "ui/panel/Doors.h"

class UIMakingResultPanel;    // what came of each make
class UIMakingFailItemPopup;  // what a failure leaves
class UIMakingReplacePopUp;   // other materials that may take the place of one

template <>
struct OpenArgs<UIMakingResultPanel> : Takes<std::vector<Crafting::Result>> {};
template <>
struct OpenArgs<UIMakingFailItemPopup> : Takes<uint32_t> {};  // the recipe
template <>
struct OpenArgs<UIMakingReplacePopUp> : Takes<uint32_t, platform::Bound<void(const MakeItem_MaterialTable& chosen)>> {
};  // the material
