/*
 * Puts the widgets a panel declares into boxes and reports shown ones that ended up in none.
 * Arrange takes the boxes from a layout file if one names the panel and from the rules of its form
 * otherwise, takes the parent from widgets the boxes leave out, builds the boxes and then looks
 * for lost widgets. Signature walks the same declarations without touching them, so a caller can
 * compare two numbers to learn when to arrange again.
 */
#include "ui/layout/Generator.h"

#include <algorithm>
#include <set>

#include "platform/base/Log.h"
#include "platform/base/TypeName.h"
#include "platform/ui/List.h"
#include "platform/ui/Text.h"
#include "ui/kit/Kinds.h"
#include "ui/kit/Section.h"
#include "ui/layout/Forms.h"
#include "ui/layout/LayoutFile.h"
#include "ui/layout/Zones.h"

namespace ui {
namespace {

// Members of a panel that stand in no box now are kept out of sight. What a widget is made of is its own affair.
void CollectDeclared(const Node& group, Widgets& into) {
    for (Node* widget : group.Declared()) {
        into.push_back(widget);
        // The heading is listed beside its section, so it too loses its parent when no box holds
        // it.
        if (widget->GetKind() == kSection) into.push_back(&static_cast<Section*>(widget)->heading);
        if (widget->GetKind() == Kind::Group || widget->GetKind() == kSection) CollectDeclared(*widget, into);
    }
}

void CollectPlaced(const std::vector<Box>& boxes, Widgets& into) {
    for (const Box& box : boxes) {
        if (box.widget) into.push_back(box.widget);
        CollectPlaced(box.boxes, into);
    }
}

void HideOthers(const View& panel, const std::vector<Box>& boxes) {
    Widgets declared, placed;
    CollectDeclared(panel, declared);
    CollectPlaced(boxes, placed);
    // Sorted by address, as the binary search below needs.
    std::ranges::sort(placed);
    for (Node* widget : declared)
        if (widget->Parent() && !std::ranges::binary_search(placed, widget)) widget->SetParent(nullptr);
}

// The old value is multiplied in each time, so the same values in another order give another
// result.
void Mix(uint64_t& into, uint64_t value) { into = (into ^ value) * 0x9E3779B97F4A7C15u + (into >> 29); }

void MixIn(uint64_t& into, const Node& group) {
    for (const Node* widget : group.Declared()) {
        Mix(into, widget->IsSwitchedOn());
        if (!widget->IsSwitchedOn()) continue;
        switch (widget->GetKind()) {
            // Whether there is one, whether it is a long one, and about how long: a dialog may have to scroll.
            case Kind::Text: {
                const size_t length = CaptionOf(*widget).size();
                // Lengths 0, 26, 27 and 300 give 0, 1, 2 and 3. A text that changes within one
                // step leaves the signature as it was.
                Mix(into, length == 0 ? 0 : length <= 26 ? 1 : 2 + length / 250);
                break;
            }
            case Kind::List:
                // Counts in eights, rounded up: 0 rows give 0, 1 to 8 give 1, 9 give 2, and 64 or
                // more give 8.
                Mix(into, uint64_t(std::min(static_cast<const ListBase*>(widget)->Count(), 64) + 7) / 8);
                break;
            default:
                MixIn(into, *widget);
        }
    }
}

}  // namespace

void Arrange(View& panel, const Frame& frame) {
    Box byFile;
    std::vector<Box> boxes;
    // A layout file goes before the rules, even for Form::Bare. Without one a bare panel is left
    // as it stands: nothing is hidden, built or reported.
    if (PlaceByFile(panel, {.form = frame.form, .width = frame.width}, byFile))
        boxes.push_back(std::move(byFile));
    else if (frame.form == Form::Bare)
        return;
    else
        boxes.push_back(FormOf(panel, frame));
    HideOthers(panel, boxes);
    Build(panel, boxes);
    if (frame.form != Form::Hud) StandUp(panel, frame);
    // Lost means having no screen, so in a panel that is on none itself this would report widgets
    // that do have a box.
    if (panel.GetScreen()) TellLost(panel, FindLost(panel));
}

uint64_t Signature(const Node& panel) {
    uint64_t mixed = 0;
    MixIn(mixed, panel);
    return mixed;
}

// The zone depends on where a widget stands: rows of a list switch to the zones of a row, a
// section switches back to those of a panel, and a group keeps what it was given.
static void CollectLost(const Node& group, bool inRow, Widgets& into) {
    for (Node* widget : ShownIn(group)) {
        Zone zone = inRow ? ZoneInRow(*widget) : ZoneInPanel(*widget);
        if (zone == Zone::Nowhere) continue;
        switch (widget->GetKind()) {
            case Kind::Group:
                CollectLost(*widget, inRow, into);
                continue;
            case kSection:
                CollectLost(*widget, false, into);
                continue;
            case Kind::Text:
                if (CaptionOf(*widget).empty()) continue;
                break;
            case Kind::List:
                for (const Node* row : static_cast<ListBase*>(widget)->Rows()) CollectLost(*row, true, into);
                // Leaves the switch, not the loop: unlike a group or section, the list itself is
                // checked below as well.
                break;
            default:
                break;
        }
        if (!widget->GetScreen()) into.push_back(widget);
    }
}

std::vector<Node*> FindLost(const View& panel) {
    Widgets lost;
    CollectLost(panel, false, lost);
    return lost;
}

void TellLost(const Node& view, const Widgets& lost) {
    static std::set<std::string> told;
    for (const Node* widget : lost) {
        std::string what = platform::TypeName(typeid(view)) + " > " + widget->Name();
        // The key is class and widget name, so two panels of one class share a single line.
        if (!told.insert(what).second) continue;
        platform::Log::Error("Layout", "{} has no place: neither a rule nor a layout file names it", what);
    }
}

}  // namespace ui
