#include "ui/layout/LayoutCheck.h"

#include "platform/ui/Hand.h"
#include "platform/ui/ScrollArea.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/Generator.h"
#include "ui/theme/Looks.h"

namespace ui::test {
namespace {

constexpr Rect kEverywhere{-1e6f, -1e6f, 2e6f, 2e6f};

struct Looker {
    std::vector<std::string> faults;

    // It may stand in that room, and is seen where that lies in the view.
    void LookAt(const Node& node, Rect room, Rect view) {
        if (!node.IsSwitchedOn() || node.GetKind() == Kind::ScrollBar || dynamic_cast<const ReddotObject*>(&node))
            return;
        const Rect place = node.Bounds();
        if (!room.Inset(-1).Contains(place)) Report(node, "sticks out");
        if (node.Clips()) {
            const auto* scroll = dynamic_cast<const ScrollArea*>(&node);
            room = scroll ? scroll->content.Bounds() : kEverywhere;
            view = Meet(view, place);
        }
        // One that lies beyond the edge of a list comes into view by scrolling.
        if (node.GetKind() == Kind::Button && view.Inset(-1).Contains(place))
            if (const std::string cover = CoverOf(node); !cover.empty()) Report(node, "lies under " + cover);
        const bool isRemark = node.Look() == look::kMuted;  // in a row; may end in an ellipsis
        if (auto* text = dynamic_cast<const Text*>(&node); text && !isRemark && !text->IsEmpty() && text->IsCut())
            Report(node, "has no room for \"" + text->Value() + "\"");
        for (const Node* child : node.Children()) LookAt(*child, room, view);
    }
    void Report(const Node& node, const std::string& what) { faults.push_back(PathOf(&node) + " " + what); }
};

}  // namespace

std::vector<std::string> FaultsIn(const View& panel, Form form) {
    Looker looker;
    if (form != Form::Bare)
        for (const Node* lost : FindLost(panel)) looker.Report(*lost, "stands nowhere");
    const Rect screen = panel.GetScreen()->Bounds();
    const bool hasFrame = form != Form::Bare && form != Form::Hud && !panel.Children().empty();
    const Rect frame = hasFrame ? panel.Children()[0]->Bounds() : screen;
    if (!screen.Inset(-1).Contains(frame)) looker.Report(panel, "is larger than the screen");
    for (const Node* child : panel.Children()) looker.LookAt(*child, frame, screen);
    return std::move(looker.faults);
}

}  // namespace ui::test
