#pragma once
#include <cstdint>
#include <string>

#include "platform/base/Bound.h"
#include "ui/panel/Doors.h"

// Another name for the character, at the cost of an item.
class NickNameChangePanel;
template <>
struct OpenArgs<NickNameChangePanel> : Takes<uint32_t, platform::Bound<void(const std::string&)>> {};  // the new name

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
