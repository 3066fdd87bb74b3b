/*
 * Writes a standing panel as the text of a layout file. The Printer first walks the declared
 * widgets to give each a name, then walks the boxes under the panel's first child and writes lines
 * for what has a name, is a section or has a look. Other boxes are only passed through on the way
 * to what they hold. Places are measured from the bounds of that first child, so Print takes these
 * before it adds a line.
 */
#include <cmath>
#include <map>
#include <string>

#include "platform/text/Format.h"
#include "platform/ui/ScrollArea.h"
#include "ui/kit/Section.h"
#include "ui/layout/LayoutFile.h"

namespace ui {
namespace {

using platform::Format;

// Writes the boxes that stand now: one line for each widget, or for a row or column of them.
class Printer {
public:
    explicit Printer(const View& panel) : panel(panel) { Know(panel, ""); }

    std::string Print() {
        if (panel.Children().empty()) return {};
        const Node& stands = *panel.Children()[0];
        whole = stands.Bounds();
        lines = Format("size          {0}x{1} {2}\n", Whole(whole.width), Whole(whole.height), stands.Look());
        for (const Node* child : stands.Children()) Add(*child);
        // The text is moved out of the member, so a Printer prints once.
        return std::move(lines);
    }

private:
    static int Whole(float units) { return int(std::lround(units)); }

    // How the file calls each widget: by its name, with the group before it where another has the same, and with its
    // number among several.
    void Know(const Node& group, const std::string& path) {
        // All are counted before the first is named, since it needs its number too: two slots in a
        // group g become g.slot:0 and g.slot:1, a single one stays g.slot.
        std::map<std::string, int> count, next;
        for (const Node* widget : group.Declared()) ++count[widget->Name()];
        for (const Node* widget : group.Declared()) {
            std::string name = path + widget->Name();
            if (count[widget->Name()] > 1) name += Format(":{0}", next[widget->Name()]++);
            names[widget] = name;
            // A section is found again by the box around its heading, and its own members get no
            // names here.
            if (widget->GetKind() == kSection)
                sections[static_cast<const Section*>(widget)->heading.Parent()] = widget;
            else if (widget->GetKind() == Kind::Group)
                Know(*widget, name + ".");
        }
    }

    void Add(const Node& node) {
        // What is off is left out with all that it holds.
        if (!node.IsSwitchedOn()) return;
        if (names.contains(&node)) return AddLine(node.Bounds(), "", Member(node));
        if (auto section = sections.find(&node); section != sections.end())
            return AddLine(node.Bounds(), "", names.at(section->second) + " " + SizeOf(node));
        if (*node.Look()) AddLine(node.Bounds(), "", Format("-~{0} {1}", node.Look(), SizeOf(node)));
        if (node.GetKind() == Kind::Scroll) {
            lines += "# this scrolled:\n";
            for (const Node* child : static_cast<const ScrollArea&>(node).content.Children()) Add(*child);
        } else if (!AddCluster(node))
            for (const Node* child : node.Children()) Add(*child);
    }

    // A row or a column of nothing but widgets.
    bool AddCluster(const Node& box) {
        const Layout* layout = box.GetLayout();
        if (!layout || (layout->flow != Flow::Row && layout->flow != Flow::Column)) return false;
        std::string members;
        Rect bounds;
        int count = 0;
        for (const Node* child : box.Children()) {
            if (!child->IsSwitchedOn()) continue;
            // Nothing is written before all children have passed, so one without a name leaves no
            // half line behind, and Add goes on to the children one by one.
            if (!names.contains(child)) return false;
            const Rect place = child->Bounds();
            // The first place starts the bounds; joining it to an empty Rect would stretch them to
            // 0,0.
            bounds = count++ ? Around(bounds, place) : place;
            members += (members.empty() ? "" : " ") + Member(*child);
        }
        // A single widget needs no row or column; Add then writes it on a line of its own.
        if (count < 2) return false;
        AddLine(bounds, Format("{0} {1}  ", layout->flow == Flow::Row ? "row" : "column", layout->spacing), members);
        return true;
    }

    static Rect Around(const Rect& a, const Rect& b) {
        const float x = std::min(a.x, b.x), y = std::min(a.y, b.y);
        return {x, y, std::max(a.Right(), b.Right()) - x, std::max(a.Bottom(), b.Bottom()) - y};
    }

    std::string Member(const Node& widget) const {
        return names.at(&widget) + (*widget.Look() ? "~" : "") + widget.Look() + " " + SizeOf(widget);
    }
    static std::string SizeOf(const Node& node) {
        return Format("{0}x{1}", Whole(node.Size().x), Whole(node.Size().y));
    }

    // From the nearer edges, so that it holds when the panel gets another size.
    void AddLine(const Rect& bounds, const std::string& flow, const std::string& members) {
        // In a whole of 800 by 600 at 0,0, a widget of 80 by 40 at 700,10 has 700 to its left and
        // 20 to its right, 10 above and 550 below, so its line begins with top-right 20,10. Equal
        // distances go to top and left.
        const float left = bounds.x - whole.x, right = whole.Right() - bounds.Right();
        const float top = bounds.y - whole.y, bottom = whole.Bottom() - bounds.Bottom();
        lines += Format("{0,-13} {1},{2}  {3}{4}\n",
                        std::string(top <= bottom ? "top" : "bottom") + (left <= right ? "-left" : "-right"),
                        Whole(std::min(left, right)), Whole(std::min(top, bottom)), flow, members);
    }

    const View& panel;
    Rect whole;
    std::map<const Node*, std::string> names;
    std::map<const Node*, const Node*> sections;  // by the box that stands for them
    std::string lines;
};

}  // namespace

std::string PrintLayout(const View& panel) { return Printer(panel).Print(); }

}  // namespace ui
