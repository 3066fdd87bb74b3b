/*
 * Declares a line of three texts: a caption fixed at construction, then the count and the
 * percentage, which stay unset until Show is called.
 */
#pragma once
#include "platform/ui/Text.h"

// So many of all, and their share: "Completed  3 / 12 (25%)".
struct ShareLine : ui::View {
    ShareLine(ui::Node* parent, const char* name, const char* textKey)
        : View(parent, name), titleText(this, "titleText", textKey) {}
    ShareLine(ui::Node& parent, const char* name, const char* textKey) : ShareLine(&parent, name, textKey) {}
    void Show(size_t has, size_t all);
    ui::Text titleText, valueText{this, "valueText"}, percentText{this, "percentText"};
};
