#include "platform/ui/Screen.h"

namespace ui {

struct Screen::Input {};

Screen::Screen() = default;
Screen::~Screen() = default;

}  // namespace ui
