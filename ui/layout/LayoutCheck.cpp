#include "ui/layout/LayoutCheck.h"

#include <algorithm>

#include "platform/draw/Canvas.h"
#include "platform/draw/NamedPictures.h"
#include "platform/ui/Hand.h"
#include "platform/ui/ScrollArea.h"
#include "platform/ui/Theme.h"
#include "ui/kit/Icon.h"
#include "ui/kit/Kinds.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/Generator.h"
#include "ui/layout/Zones.h"
#include "ui/theme/Looks.h"

namespace ui::test {
namespace {

constexpr Rect kEverywhere{-1e6f, -1e6f, 2e6f, 2e6f};

// Something to read or to look at, and where it is seen.
struct Ink {
    const Node* node;
    Rect place;
};

struct Looker {
    const View& panel;
    Form form;
    std::vector<std::string> faults = {};
    std::vector<Ink> inks = {};

    // It may stand in that room, and is seen where that lies in the view.
    void LookAt(const Node& node, Rect room, Rect view) {
        if (!node.IsSwitchedOn() || node.GetKind() == Kind::ScrollBar || dynamic_cast<const ReddotObject*>(&node))
            return;
        const Rect place = node.Bounds();
        if (!room.Inset(-1).Contains(place)) Report(node, "sticks out");
        if (node.Clips()) {
            const auto* scroll = dynamic_cast<const ScrollArea*>(&node);
            room = scroll ? scroll->content.Bounds() : IsRow(node) ? place : kEverywhere;
            view = Meet(view, place);
        }
        // One that lies beyond the edge of a list comes into view by scrolling.
        if (node.GetKind() == Kind::Button && view.Inset(-1).Contains(place) && !LiesUnderOpened(node))
            if (const std::string cover = CoverOf(node); !cover.empty()) Report(node, "lies under " + cover);
        if (node.GetKind() == Kind::Toggle && !IsDrawnWithin(node)) Report(node, "can't be pressed where it is drawn");
        const auto* text = dynamic_cast<const Text*>(&node);
        const bool isRemark = node.Look() == look::kMuted;  // in a row; may end in an ellipsis
        if (text && !isRemark && !text->IsEmpty() && text->IsCut())
            Report(node, "has no room for \"" + text->Value() + "\"");
        const std::string_view look = node.Look();
        if (const size_t sign = look.find(':');
            sign != look.npos && node.GetKind() != kEffect && !platform::HasSign(look.substr(sign + 1)))
            Report(node, "has a sign that doesn't exist: " + std::string(look.substr(sign + 1)));
        LookForCover(node, text, view);
        if (node.Name() == std::string_view("map")) return;  // what stands on one moves under the rest
        for (const Node* child : node.Children()) LookAt(*child, room, view);
    }
    void Report(const Node& node, const std::string& what) { faults.push_back(PathOf(&node) + " " + what); }

private:
    // A list of choices, a menu or a lesson covers what it was opened over.
    bool LiesUnderOpened(const Node& node) const {
        const Screen& screen = *panel.GetScreen();
        const Node* cover = screen.Hit(node.ToCanvas(node.Size() / 2));
        if (!cover || cover == &screen.world) return false;
        while (cover && cover != &panel && cover->Look() != look::kWindowFrame) cover = cover->Parent();
        return cover != &panel && !(cover && node.IsBelow(cover));
    }
    // What an effect shows comes and goes by itself, above others and below.
    static bool PassesBy(const Node& node) {
        const Node* at = &node;
        while (at && !dynamic_cast<const Effect*>(at)) at = at->Parent();
        return at;
    }
    static bool IsDrawnWithin(const Node& node) {
        constexpr float kEdge = 3;  // lines and light around it
        platform::DrawList drawn;
        platform::Canvas canvas(drawn, 1);
        Theme::Current().Paint(node, canvas);
        return std::ranges::all_of(drawn.vertices, [width = node.Size().x](const platform::Vertex2D& at) {
            return at.x >= -kEdge && at.x <= width + kEdge;
        });
    }
    static bool IsRow(const Node& node) {
        return node.Parent() && node.Parent()->Parent() && node.Parent()->Parent()->GetKind() == Kind::List;
    }

    // What is drawn later lies above what was drawn before.
    void LookForCover(const Node& node, const Text* text, Rect view) {
        const Kind kind = node.GetKind();
        if (form == Form::Bare || kind == Kind::Group || kind == Kind::Scroll || kind == Kind::List ||
            kind == kEffect || kind == kSection || kind == kTabs || kind == kChoice || ZoneInRow(node) == Zone::Cover ||
            node.Look() == look::kClearDim || node.Alpha() == 0 || PassesBy(node))
            return;
        Rect place = node.Bounds();
        if (kind == Kind::Text) {
            if (text->IsEmpty()) return;
            const Vector2 words = text->Preferred(place.width);
            constexpr float kLetters = 0.7f;  // of the height of a line
            const float width = std::min(words.x, place.width);
            const float height = std::min(words.y, place.height) * kLetters;
            place = {place.x + AlongOffset(text->Style().along, place.width, width),
                     place.y + (place.height - height) / 2, width, height};
        }
        place = Meet(place, view);
        constexpr float kTouch = 3;
        const auto meets = [&](const Ink& below) {
            const Rect both = Meet(below.place, place);
            return both.width > kTouch && both.height > kTouch;
        };
        // Words may stand on a gauge, and on a sign where both were placed by hand.
        const auto carries = [&](const Node& below) {
            return below.GetKind() == Kind::Gauge || (form == Form::Hud && below.GetKind() != Kind::Text);
        };
        for (const Ink& below : inks)
            if (meets(below) && !node.IsBelow(below.node) && !(text && carries(*below.node))) {
                Report(*below.node, "is covered by " + PathOf(&node));
                break;
            }
        // What presses a whole row, a picture and a backing carry others.
        const bool carriesOthers = kind == Kind::Picture || (kind == Kind::Button && text->IsEmpty()) ||
                                   std::string_view(node.Name()).find("Bg") != std::string_view::npos;
        if (!carriesOthers) inks.push_back({&node, place});
    }
};

}  // namespace

std::vector<std::string> FaultsIn(const View& panel, Form form) {
    Looker looker{panel, form};
    if (form != Form::Bare)
        for (const Node* lost : FindLost(panel)) looker.Report(*lost, "stands nowhere");
    const Rect screen = panel.GetScreen()->Bounds();
    const bool hasFrame = form != Form::Bare && form != Form::Hud && !panel.Children().empty();
    const Rect frame = hasFrame ? panel.Children()[0]->Bounds() : panel.Bounds();
    if (hasFrame && !screen.Inset(-1).Contains(frame)) looker.Report(panel, "is larger than the screen");
    for (const Node* child : panel.Children()) looker.LookAt(*child, frame, screen);
    return std::move(looker.faults);
}

}  // namespace ui::test
