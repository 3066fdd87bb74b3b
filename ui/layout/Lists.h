#pragma once
#include "platform/ui/List.h"
#include "ui/layout/Rows.h"
#include "ui/layout/Shape.h"

namespace ui {

int CountColumns(Node& list);

Box ListBox(ListBase& list, const Shape& shape);
// Heads in line with the columns below.
Box TableBox(ListBase& list, const Widgets& heads);

}  // namespace ui
