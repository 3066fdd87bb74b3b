/*
 * Holds what a cell shows and asks for a repaint only when a setter changes something.
 */
#include "ui/kit/Item.h"

#include <utility>

namespace ui {

void Item::Set(ItemFace to) {
    if (face == to) return;
    if (face.grade != to.grade && Parent()) Parent()->Repaint();  // whose band may wear the grade's colour
    face = std::move(to);
    Repaint();
}

// Leaves the rest of the face alone, so a countdown's ticks don't rebuild it.
void Item::SetWaiting(float rest, std::string_view countdown) {
    if (face.waiting == rest && face.countdown == countdown) return;
    face.waiting = rest;
    face.countdown = countdown;
    Repaint();
}

void Item::SetChosen(bool on) {
    if (std::exchange(face.chosen, on) != on) Repaint();
}

}  // namespace ui
