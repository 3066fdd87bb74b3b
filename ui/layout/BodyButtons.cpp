/*
 * Places the buttons of a body: as a stepper around a number, as tabs over pages, or as rows and
 * grids. Some rules gather matching widgets from the whole list, not just neighbours, and take
 * each so that no later rule places it again. Pages composes the open group with a Body of its
 * own. The last functions classify a button or a group.
 */
#include <algorithm>
#include <cstdlib>

#include "platform/draw/Canvas.h"
#include "platform/ui/Button.h"
#include "ui/kit/Kinds.h"
#include "ui/layout/Body.h"
#include "ui/layout/Buttons.h"
#include "ui/theme/Looks.h"

namespace ui {

constexpr float kMostWide = 98;  // of the buttons beside a number

// Leaves count null unless a plus, a minus and a number are all there, and Stepper goes by that.
void Body::FindStepper() {
    int place = 0, nearest = 1 << 30;
    for (size_t at = 0; at < widgets.size(); ++at) {
        if (!IsKind(at, Kind::Button)) continue;
        // A plus with a caption, such as +10, is an extra button and not the one the number is
        // measured from.
        if (Says(*widgets[at], Word::Plus) && CaptionOf(*widgets[at]).empty()) {
            plus = widgets[at];
            place = int(at);
        }
        if (Says(*widgets[at], Word::Minus)) minus = widgets[at];
    }
    if (!plus || !minus) return;
    for (size_t at = 0; at < widgets.size(); ++at) {
        bool isNumber = IsKind(at, Kind::InputField) || (IsValue(*widgets[at]) && Says(*widgets[at], Word::Count));
        int distance = std::abs(int(at) - place);
        // The number nearest to the plus wins: with the plus at 2 and fields at 1 and 5, the
        // distances are 1 and 3, so the first is chosen. On a tie the earlier one stays.
        if (isNumber && distance < nearest) {
            nearest = distance;
            count = widgets[at];
        }
    }
}

bool Body::Stepper(size_t at) {
    if (!count) return false;
    Node* widget = widgets[at];
    bool helps = IsKind(at, Kind::Button) && Says(*widget, Word::Least, Word::Most, Word::Plus, Word::Keypad);
    // Whichever part comes first in the list triggers the whole row, so the stepper stands at that
    // place.
    if (widget != count && widget != plus && widget != minus && !helps) return false;

    Box row = Box::Row(8).Along(Align::Centre);
    auto add = [&](Word word) {
        for (Node* other : widgets)
            if (other->GetKind() == Kind::Button && Says(*other, word) && Take(other))
                row.Add(
                    Shown(other, CaptionOf(*other).empty() ? look::kSignButton : look::kSmallButton).AtMost(kMostWide));
    };
    // Taken first, so that add(Word::Plus) below passes over the plus that has its own place.
    for (Node* known : {plus, minus, count}) Take(known);
    add(Word::Least);
    row.Add(Shown(minus, look::kRoundButton));
    row.Add(Shown(count, look::kNumber).AtLeast(80).Grow());
    row.Add(Shown(plus, look::kRoundButton));
    add(Word::Plus);  // +10, +100
    add(Word::Most);
    add(Word::Keypad);
    Add(std::move(row));
    // Unset so that no second row is built from the same widgets.
    count = nullptr;
    return true;
}

bool Body::Pages(size_t at) {
    if (!IsKind(at, Kind::Button)) return false;
    // Searches all declared groups, since a closed page is not among the shown widgets.
    auto pageOf = [&](const Node& button) -> Node* {
        for (Node* sibling : group.Declared())
            if (sibling->GetKind() == Kind::Group && NameOf(*sibling).stem == NameOf(button).stem) return sibling;
        return nullptr;
    };
    if (!pageOf(*widgets[at])) return false;

    Box row = Box::Row(0, look::kSegments);
    Node* open = nullptr;
    for (Node* button : widgets) {
        if (button->GetKind() != Kind::Button || IsTaken(button)) continue;
        Node* page = pageOf(*button);
        if (!page) continue;
        Take(button);
        // Keeps the group rules from laying the page out a second time.
        Take(page);
        static_cast<Button*>(button)->SetSelected(page->IsSwitchedOn());
        if (page->IsSwitchedOn()) open = page;
        row.Add(Shown(button, look::kSegment).Grow());
    }
    Add(std::move(row));
    if (open)
        for (Box& box : Body(shape, *open, ShownIn(*open)).Compose()) Add(std::move(box));
    return true;
}

bool Body::TabButtons(size_t at) {
    if (RoleOf(*widgets[at]) != Role::Tab) return false;
    Box row = Box::Row(0, look::kSegments).Aligned(Align::Start);
    for (Node* button : widgets)
        if (RoleOf(*button) == Role::Tab && Take(button)) row.Add(Shown(button, look::kSegment).AtLeast(96));
    Add(std::move(row));
    return true;
}

bool Body::SmallTabs(size_t at) {
    if (!IsKind(at, kTabs)) return false;
    Add(Shown(widgets[at], look::kSmallTabs));
    return true;
}

// Buttons that follow one another. One joins the row before it, two stand at the right, more become tiles.
bool Body::Buttons(size_t at) {
    if (!IsKind(at, Kind::Button)) return false;
    Widgets run;
    // Buttons taken before are skipped without ending the run; a tab or another kind of widget
    // ends it.
    for (; IsKind(at, Kind::Button) && RoleOf(*widgets[at]) != Role::Tab; ++at)
        if (Take(widgets[at])) run.push_back(widgets[at]);

    if (run.size() == 1 && JoinRowBefore(run[0])) return true;
    bool brief = std::ranges::all_of(
        run, [](Node* button) { return CaptionOf(*button).size() <= 5 || platform::SignFor(button->Name()).empty(); });
    // Tiles get 5 columns above 10 buttons, else half their number rounded up: 7 make 4 columns,
    // and 6 make 3.
    if (run.size() > 5 && !shape.IsFull()) {
        // The keys of a keypad, or tiles with a sign each.
        int columns = brief ? 3 : run.size() > 10 ? 5 : int(run.size() + 1) / 2;
        Box grid = Box::Grid(columns, 6);
        for (Node* button : run) grid.Add(Shown(button, brief ? look::kSmallButton : look::kTile));
        Add(std::move(grid));
        return true;
    }
    bool many = run.size() > 2;
    Box row = Box::Row(8);
    for (Node* button : run) {
        const bool sign = CaptionOf(*button).empty();
        std::string_view look = sign && many && !brief ? look::kRoundButton
                                : sign                 ? look::kSignButton
                                : !many                ? look::kBlue
                                : brief                ? look::kSmallButton
                                                       : look::kTile;
        // Captioned buttons grow in a run of three or more; signs and shorter runs get 0.
        row.Add(Shown(button, look).Grow(many && !sign ? 1 : 0));
    }
    if (!many) row.wish.Aligned(Align::End);
    Add(std::move(row));
    return true;
}

bool Body::JoinRowBefore(Node* button) {
    if (boxes.empty()) return false;
    Box& before = boxes.back();
    bool sign = CaptionOf(*button).empty();
    // The look stays kPairRow, so AlignPairs still counts this row and moves the button along with
    // the values.
    if (before.look == look::kPairRow)
        before.Add(Box::Space());
    else if (before.look == look::kBody) {
        // Built apart from `before`, whose widget is still read while the row is filled.
        Box row = Box::Row(10);
        row.Add(Shown(before.widget, look::kThingName));
        before = std::move(row);
    } else
        return false;
    before.Add(Shown(button, sign ? look::kMiniButton : look::kSmallButton));
    return true;
}

bool IsMainAction(const Node& button) {
    Role role = RoleOf(button);
    // The role decides first; the words count just for a button with none of these three roles.
    return role == Role::Primary || (role != Role::Secondary && role != Role::Danger && Says(button, Word::Act));
}

std::string_view ButtonLook(const Node& button) {
    if (RoleOf(button) == Role::Danger) return look::kRed;
    return IsMainAction(button) ? look::kGold : look::kBlue;
}

bool HoldsOnlyButtons(const Node& group) {
    bool any = false;
    for (Node* widget : group.Declared()) {
        if (widget->GetKind() == Kind::Button)
            any = true;
        else if (ZoneInPanel(*widget) != Zone::Nowhere)
            return false;
    }
    // False for an empty group too; widgets in Zone::Nowhere don't affect the answer.
    return any;
}

}  // namespace ui
