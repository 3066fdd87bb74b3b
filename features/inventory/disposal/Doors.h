#pragma once
#include <vector>

#include "client/model/items/InvenSlotData.h"
#include "ui/panel/Doors.h"

class UIDisassembleSettintPopup;
class UIRuneDisassembleSettintPopup;
class UIDisassembleResultPopup;
template <>
struct OpenArgs<UIDisassembleResultPopup> : Takes<std::vector<InvenSlotData>> {};  // what came of it

void SettingsSeen(bool ofRunes);  // the badge that asks for them rests until tomorrow
