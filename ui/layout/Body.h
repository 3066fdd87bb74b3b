#pragma once
#include "ui/layout/Box.h"
#include "ui/layout/Shape.h"
#include "ui/layout/Zones.h"

namespace ui {

// Turns widgets into boxes, in the order of their declaration. Each rule looks at the next widget that has no place yet
// and takes it, together with what belongs to it; the first rule that knows it wins. The rules stand in Body.cpp.
class Body {
public:
    // The widgets were declared in that group, beside others that are hidden or stand elsewhere.
    Body(const Shape& shape, const Node& group, Widgets widgets);
    std::vector<Box> Compose();

private:
    using Rule = bool (Body::*)(size_t at);
    static const Rule kRules[];

    // BodyButtons.cpp
    bool Stepper(size_t at);  // min − 12 + max
    bool Pages(size_t at);    // buttons that show groups of the same name
    bool TabButtons(size_t at);
    bool SmallTabs(size_t at);
    bool Buttons(size_t at);
    // BodyTexts.cpp
    bool Heading(size_t at);  // above a list, or a text if its role says so
    bool Bill(size_t at);     // a caption, then a sign with an amount
    bool Pair(size_t at);     // a caption with its value
    bool Paragraph(size_t at);
    bool Thing(size_t at);  // an item with its name, in its grade's colour
    bool Price(size_t at);
    bool Sign(size_t at);
    bool Artwork(size_t at);
    // BodyGroups.cpp
    bool TableOrList(size_t at);
    bool Control(size_t at);  // a caption, a slider or the like, its value
    bool Section(size_t at);
    bool SmallGroup(size_t at);
    bool AnyGroup(size_t at);

    bool JoinRowBefore(Node* button);
    void FindStepper();
    void FindHeads();
    void AlignPairs();

    Node* At(size_t at) const { return at < widgets.size() ? widgets[at] : nullptr; }
    bool IsTaken(const Node* widget) const;
    bool Take(Node* widget);  // answers whether it was free
    bool IsKind(size_t at, Kind kind) const { return at < widgets.size() && widgets[at]->GetKind() == kind; }
    void Add(Box box) { boxes.push_back(std::move(box)); }
    Box PairRow(Node* caption, const Widgets& values);

    const Shape& shape;
    const Node& group;
    Widgets widgets;
    Widgets taken;
    std::vector<Box> boxes;

    Node *plus = nullptr, *minus = nullptr, *count = nullptr;  // of the stepper
    Widgets heads;                                             // captions that head the columns of `table`
    Node* table = nullptr;
};

// Holds a widget from which on the rest stands at the bottom.
bool HasFoot(const Box& box);

}  // namespace ui
