#pragma once
#include "platform/ui/Node.h"
#include "ui/layout/Names.h"
#include "ui/layout/Role.h"

namespace ui {

// The part of a panel, or of a row, to which a widget belongs.
enum class Zone : uint8_t { Body, Header, Strip, Footer, Cover, Badge, Selection, WholeRow, Nowhere };

Zone ZoneInPanel(const Node& widget);
Zone ZoneInRow(const Node& widget);

// ---- what the rules ask of a widget

const NameInfo& NameOf(const Node& widget);
template <class... W>
bool Says(const Node& widget, W... words) {
    return NameOf(widget).Has(words...);
}
Role RoleOf(const Node& widget);
// What a text, button or toggle shows now; empty for all others.
std::string_view CaptionOf(const Node& widget);
// A text that was declared with a text key names what follows it. One without is filled in: a value.
bool IsCaption(const Node& widget);
bool IsValue(const Node& widget);

using Widgets = std::vector<Node*>;
// Those that the panel shows now, in the order of their declaration.
Widgets ShownIn(const Node& group);
// A group of nothing but what the player owns.
bool HoldsAmounts(const Node& group);

}  // namespace ui
