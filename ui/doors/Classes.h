#pragma once
#include <cstdint>

#include "ui/panel/Doors.h"

// Another class for the character, at the cost of an item.
class UIClassChangePanel;
template <>
struct OpenArgs<UIClassChangePanel> : Takes<uint32_t, uint32_t> {};  // the character's table id, the item's

class UIChangeClassInfoPanel_Last;
template <>
struct OpenArgs<UIChangeClassInfoPanel_Last> : Takes<uint32_t> {};  // a class's row, the player's own or another

class UIClassChangeComplete;
template <>
struct OpenArgs<UIClassChangeComplete> : Takes<uint32_t> {};  // the new class's row
