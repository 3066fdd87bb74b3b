#pragma once
#include "ui/layout/Role.h"

namespace ui {

// What the rules need to know of the panel around a widget.
struct Shape {
    Form form = Form::Window;
    float width = 0;
    bool severalLists = false;
    bool untitled = false;

    bool IsDialog() const { return form == Form::Dialog || form == Form::Message; }
    bool IsFull() const { return form == Form::Full; }
    bool IsWide() const { return IsFull() || width >= 800; }
    // Lists that stand among others in a narrow panel don't scroll: the panel does.
    bool ListsScroll() const { return !severalLists || IsWide(); }
};

}  // namespace ui
