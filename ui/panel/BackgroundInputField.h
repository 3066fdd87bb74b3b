#pragma once

namespace ui {
class Screen;
}

// Takes the taps that no widget took: the world below the panels gets them, or the summon's show while that plays.
namespace BackgroundInputField {
void Cover(ui::Screen& screen);
}
