#pragma once
#include <string_view>

#include "platform/ui/Screen.h"

// For the eye: with VOSK_PICTURES=folder, tests save what they show there.
namespace ui::test {

void SavePicture(Screen& screen, std::string_view name);    // NAME-1280.png, by its width
void SaveLayout(const View& panel, std::string_view name);  // NAME.layout: a layout file to start from

}  // namespace ui::test
