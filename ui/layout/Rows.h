#pragma once
#include "ui/layout/Box.h"
#include "ui/layout/Zones.h"

namespace ui {

// What the rows of one list have in common. One decision for all of them, else they would differ.
struct RowStyle {
    enum class Kind : uint8_t {
        Cell,     // an item
        Line,     // one or two texts, nothing to press
        Caption,  // the same over the world: a title above its text
        Plate,    // sign, name, badges; remarks below; values and buttons at the right
        Table,    // columns under heads
        Card,     // a picture with a title, facts and buttons; side by side
        Block,    // a heading over lists
        Placed,   // by a layout file
    };
    Kind kind = Kind::Plate;
    float height = 0;                    // 0: as its content asks
    std::vector<float> columns;          // least widths of a table's columns
    std::vector<std::string> longTexts;  // the names of texts that are long in some row

    static constexpr size_t kLongText = 14;  // letters
};

RowStyle::Kind KindOfRow(const Node& row, bool horizontal);
float HeightOfRow(const Node& row, RowStyle::Kind kind);

// The members that stand in columns: a text or mark each, with the sign before it.
std::vector<Widgets> ColumnsOf(const Node& row);

// Gives a row its boxes.
void ArrangeRow(Node& row, const RowStyle& style);

}  // namespace ui
