#include "ui/kit/Icon.h"

#include <utility>

namespace ui {

void Icon::SetGrade(int to) {
    if (std::exchange(grade, to) != to) Repaint();
}

// The theme shades the sign that a sprite's name calls for; only a real texture is a picture.
void Icon::Paint(platform::Canvas& canvas) const { Texture() ? Picture::Paint(canvas) : Node::Paint(canvas); }

void Mark::Set(Tone to) {
    if (std::exchange(tone, to) != to) Repaint();
}

}  // namespace ui
