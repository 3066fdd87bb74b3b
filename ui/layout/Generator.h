#pragma once
#include <cstdint>

#include "platform/ui/Node.h"
#include "ui/layout/Role.h"

namespace ui {

// How a panel asks to stand on the screen. A width or height of 0 takes the form's usual one.
struct Frame {
    Form form = Form::Auto;
    float width = 0, height = 0;
    Dock dock = Dock::Centre;
};

// Makes places for all widgets that a panel declares and shows now, from their names, kinds and order. The widgets stay
// what they are; only boxes between them come and go. The rules stand in docs/look.md.
void Arrange(View& panel, const Frame& frame);

// Changes when a panel shows other widgets than before, or texts that call for another form. Arrange is due then.
uint64_t Signature(const Node& panel);

// The shown widgets that stand in no box: a rule lost them, or their layout file doesn't name them.
std::vector<Node*> FindLost(const View& panel);
// A line in the log, once for each.
void TellLost(const Node& view, const std::vector<Node*>& lost);

}  // namespace ui
