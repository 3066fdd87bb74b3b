#pragma once
#include "platform/ui/Layout.h"
#include "platform/ui/TextLayout.h"

namespace ui {

struct Brush;

// All that the theme knows of a look.
struct LookRow {
    std::string_view name;
    TextStyle text;                         // of its caption
    Padding padding;                        // around it
    Vector2 least;                          // size of the whole
    void (*paint)(const Brush&) = nullptr;  // what lies under the caption
};

// A row that changes nothing for a name that has none, with a word in the log.
const LookRow& FindLook(std::string_view name);

}  // namespace ui
