/*
 * Numbers the kit's own widget kinds upward from Kind::Custom. The offsets must stay distinct, or
 * two widgets would pass for the same kind; 0 to 8 are taken, so 9 is next.
 */
#pragma once
#include "platform/ui/Node.h"

namespace ui {

// The widgets that this kit adds to the toolkit's.
inline constexpr Kind kTabs = Kind(int(Kind::Custom) + 0);
inline constexpr Kind kChoice = Kind(int(Kind::Custom) + 1);
inline constexpr Kind kItem = Kind(int(Kind::Custom) + 2);
inline constexpr Kind kIcon = Kind(int(Kind::Custom) + 3);
inline constexpr Kind kMark = Kind(int(Kind::Custom) + 4);
inline constexpr Kind kEffect = Kind(int(Kind::Custom) + 5);
inline constexpr Kind kSection = Kind(int(Kind::Custom) + 6);
inline constexpr Kind kStars = Kind(int(Kind::Custom) + 7);
inline constexpr Kind kDropDown = Kind(int(Kind::Custom) + 8);

}  // namespace ui
