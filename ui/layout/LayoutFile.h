#pragma once
#include <string>

#include "ui/layout/Box.h"
#include "ui/layout/Shape.h"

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
// ring with a gap; and members. After a member may stand :from-to of several, =sign, ~look, and @size or WIDTHxHEIGHT;
// an @size at the end is for all. `group.member` says which of several groups is meant, - is a place with nothing but
// its look, or without a size a spring that pushes the others apart, and ~none is a group without the shade behind it.
// `size WIDTHxHEIGHT look` is for the whole; a height of 0 is that of what it holds. The anchor `fill` spreads one
// member, or a row, column or grid of them, over all of it but for the edges, `fill 24,26` or from
// the left on `fill 24,78,24,26`.
class LayoutFile {
public:
    LayoutFile(const char* view, const char* lines);
    LayoutFile(const LayoutFile&) = delete;
    ~LayoutFile();

private:
    friend bool PlaceByFile(Node& group, const Shape& shape, Box& into);
    const char* view;
    const char* lines;
    LayoutFile* next;
    static inline LayoutFile* all = nullptr;
};

// Answers false when there is none for it.
bool PlaceByFile(Node& group, const Shape& shape, Box& into);

// How a panel stands now, as the lines of a file to start from.
std::string PrintLayout(const View& panel);

}  // namespace ui
