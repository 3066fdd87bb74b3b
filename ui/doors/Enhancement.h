#pragma once
#include <cstdint>
#include <vector>

#include "ui/panel/Doors.h"

// Improving equipment, accessories and crests. Each takes a tab and what is chosen on it, if anything.
class EquipEnchantPanelNew;
enum class eEnchantContentsType : int32_t { Single, Multi, Attr, Magic, Arte };
// A collection wants these items, each up to that grade: they stand first.
struct EnchantForCollection {
    std::vector<uint32_t> items;
    uint32_t grade = 0;
};
template <>
struct OpenArgs<EquipEnchantPanelNew> : Takes<eEnchantContentsType, uint32_t, uint64_t, EnchantForCollection> {
};  // item id, serial

class UIAccessoryEnchantPanel;
enum class AccessoryEnchantContentType : int32_t { Enchant, Smelting, TotalScore };
template <>
struct OpenArgs<UIAccessoryEnchantPanel> : Takes<AccessoryEnchantContentType, uint64_t> {};  // serial

class UICrestPanel;
enum class CrestContentType : int32_t { Main, Sub, Enchant, Smelt, Awake };
template <>
struct OpenArgs<UICrestPanel> : Takes<CrestContentType, uint64_t> {};  // serial
