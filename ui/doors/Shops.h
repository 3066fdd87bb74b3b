#pragma once
#include <cstdint>
#include <string>

#include "ui/panel/Doors.h"

// What people in the villages offer. Selling, storage and restoration take nothing.
class NpcShopPanelNew;
template <>
struct OpenArgs<NpcShopPanelNew> : Takes<uint32_t, std::string> {};  // the shop's group, its title's text key

class NpcSellPanelNew;
class NpcStoragePanelNew;
class UIRestorationPanel;
class UICitizenshipPanel;
