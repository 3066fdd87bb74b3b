/*
 * Keeps the grade and repaints only when it has changed.
 */
#include "ui/kit/Stars.h"

#include <utility>

void ui::Stars::Set(uint32_t to) {
    if (std::exchange(starGrade, to) != to) Repaint();
}
