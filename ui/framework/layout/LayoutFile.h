#pragma once
#include "ui/framework/layout/Box.h"

namespace ui {

// Places what no rule can guess, such as a HUD. It names a class, or one group of a class; the rules do the rest, also
// inside placed groups.
//
//     static ui::LayoutFile equipment{"UICharacterInfoPanel.equipment", R"(
//         size    0x346
//         left    0,-30  column 8  equipSlotList:0-3 @62
//         bottom  0,0    row 5     accessorySlotList @43
//     )"};
//
// A line places a cluster: an anchor; how far from it, inwards, or right and down from a centre; row, column, grid or
// ring with a gap; and members. After a member stands @size or WIDTHxHEIGHT, =sign, or :from-to of several; an @size at
// the end is for all. A group's =look is painted behind it, nothing for =plain. `size WIDTHxHEIGHT look` is for the
// whole.
class LayoutFile {
public:
    LayoutFile(const char* view, const char* lines);

private:
    friend bool PlaceByFile(Node& group, Box& into);
    const char* view;
    const char* lines;
    LayoutFile* next;
    static inline LayoutFile* all = nullptr;
};

// Answers false when there is none for it.
bool PlaceByFile(Node& group, Box& into);

}  // namespace ui
