#pragma once
#include "ui/framework/panel/Doors.h"

class UIChatPanel;
template <>
struct OpenArgs<UIChatPanel> : Takes<bool> {};  // on the channel that the whole world hears
