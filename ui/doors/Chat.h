#pragma once
#include <string>

#include "ui/panel/Doors.h"

class UIChatPanel;
template <>
struct OpenArgs<UIChatPanel> : Takes<bool, std::string> {};  // to the whole world, or to this player alone
