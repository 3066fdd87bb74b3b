#pragma once
#include <cstdint>
#include <string>

#include "platform/base/Bound.h"
#include "ui/panel/Doors.h"

// Another name or class for the character, each at the cost of an item.
class NickNameChangePanel;
template <>
struct OpenArgs<NickNameChangePanel> : Takes<uint32_t, platform::Bound<void(const std::string&)>> {};  // the new name

class UIClassChangePanel;
template <>
struct OpenArgs<UIClassChangePanel> : Takes<uint32_t, uint32_t> {};  // the character's table id, the item's

class UIChangeClassInfoPanel_Last;
template <>
struct OpenArgs<UIChangeClassInfoPanel_Last> : Takes<uint32_t> {};  // a class's row, the player's own or another

class UICharacterInfoPanel;
enum class CharInfoPanelShortCutType : int32_t {
    Equip,
    Equip_PolyMorphNPet,
    Rune,
    Rune_TotalInfo,
    Stat,
    Stat_StatDecide
};
template <>
struct OpenArgs<UICharacterInfoPanel> : Takes<CharInfoPanelShortCutType> {};
