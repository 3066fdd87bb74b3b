/*
 * Plans the controls, lists, sections and groups of a Body as boxes. A rule gets an index into
 * widgets, returns false when the widget there isn't its case, and otherwise adds what it planned
 * and returns true. Widgets that a rule uses besides its own are marked with Take, so that they
 * don't get a second place. TableOrList reads what FindHeads has set, so FindHeads has to run
 * before it. Section and AnyGroup start another Body for the members of a group, which carries the
 * same rules down into nested groups.
 */
#include <algorithm>

#include "platform/ui/Text.h"
#include "ui/kit/Section.h"
#include "ui/layout/Body.h"
#include "ui/layout/LayoutFile.h"
#include "ui/layout/Lists.h"
#include "ui/theme/Looks.h"

namespace ui {
namespace {

constexpr size_t kLongValue = 26;  // letters; a longer text gets a heading and lines of its own
// A switch with short words of its own gets 168 + 14 + 54 = 236, the caption, the gap and the
// switch, so that it ends where a captioned switch ends.
constexpr float kCaptionWidth = 168, kSwitchWidth = 54, kWidestControl = 600;

// Callers ask with empty() whether a widget is a control at all. A kind added here is therefore
// laid out by Control, and SmallGroup no longer takes it for the value of a pair.
std::string_view ControlLook(const Node& widget) {
    switch (widget.GetKind()) {
        case Kind::Slider:
            return look::kSlider;
        case Kind::InputField:
            return look::kInput;
        case Kind::Toggle:
            return look::kSwitch;
        case kChoice:
            return look::kChoice;
        case kDropDown:
            return look::kDropDown;
        default:
            return look::kNone;
    }
}

// A sign with its number.
bool IsAmount(const Node* group) {
    // Other kinds get an empty list, so the size test fails before parts[0] is read.
    const Widgets parts = group->GetKind() == Kind::Group ? ShownIn(*group) : Widgets();
    return parts.size() == 2 && parts[0]->GetKind() == kIcon && IsValue(*parts[1]);
}

}  // namespace

// At least four captions that were declared one after the other, without values of their own, are the column heads of a
// list with as many columns. What shows just now doesn't decide it.
void Body::FindHeads() {
    Widgets captions;
    const auto declared = group.Declared();
    // Goes one step past the end, where isHead is false, so that a run reaching the last widget is
    // judged like one in the middle.
    for (size_t at = 0; at <= declared.size(); ++at) {
        // A caption right before a value names that value and ends the run: after four bare
        // captions, a fifth with a value leaves four heads.
        const bool isHead = at < declared.size() && IsCaption(*declared[at]) &&
                            !(at + 1 < declared.size() && IsValue(*declared[at + 1]));
        if (isHead) {
            // A declared caption that isn't among widgets doesn't break the run, but it doesn't
            // count towards the four either.
            if (std::ranges::find(widgets, declared[at]) != widgets.end()) captions.push_back(declared[at]);
            continue;
        }
        // The first run that is long enough wins; shorter ones are dropped and the search goes on.
        if (captions.size() >= 4) break;
        captions.clear();
    }
    if (captions.size() < 4) return;
    // One column fewer is enough: four captions accept a list of three columns. The first list
    // that fits becomes the table, and the heads are taken because TableBox places them.
    for (Node* list : widgets)
        if (list->GetKind() == Kind::List && CountColumns(*list) + 1 >= int(captions.size())) {
            table = list;
            heads = captions;
            for (Node* head : heads) Take(head);
            return;
        }
}

bool Body::TableOrList(size_t at) {
    if (!IsKind(at, Kind::List)) return false;
    auto& list = static_cast<ListBase&>(*widgets[at]);
    Box box = widgets[at] == table ? TableBox(list, heads) : ListBox(list, shape);
    Node* next = At(at + 1);
    // Lays the message over the list in one place. The share of growth is read before box is moved
    // away, so the two together fill the room that the list would have filled.
    const auto standIn = [&](Box instead) {
        Take(next);
        Box both = Box::Stack().Grow(box.wish.grow);
        both.Add(std::move(box));
        both.Add(std::move(instead));
        box = std::move(both);
    };
    // A value that says the list is empty goes with it even while there are rows, a caption or a
    // group only while there are none. Otherwise the widget is left for its own turn.
    if (next && Says(*next, Word::Empty) && !IsTaken(next)) {
        Box placed;
        if ((IsValue(*next) || (IsCaption(*next) && !list.Count())) && !CaptionOf(*next).empty())
            standIn(Shown(next, look::kMessage));
        else if (!list.Count() && IsKind(at + 1, Kind::Group) && PlaceByFile(*next, shape, placed))
            standIn(std::move(placed).Aligned(Align::Centre));
    }
    Add(std::move(box));
    return true;
}

// A caption, or the widget's own, then the control, then texts, toggles and buttons of the same name.
bool Body::Control(size_t at) {
    Node* caption = nullptr;
    Node* control = widgets[at];
    // The next widget is claimed only if it is a control and still free; otherwise the caption
    // itself is tested below and refused.
    if (IsCaption(*control) && At(at + 1) && !ControlLook(*At(at + 1)).empty() && !IsTaken(At(at + 1))) {
        caption = control;
        control = At(at + 1);
        Take(control);
    }
    // After a caption was paired this look can't be empty, so the method doesn't return false with
    // a widget already taken.
    std::string_view look = ControlLook(*control);
    if (look.empty()) return false;

    // Many of one name are choices that belong together.
    const auto isAlike = [&](Node* other) {
        return other->GetKind() == Kind::Toggle && NameOf(*other).stem == NameOf(*control).stem;
    };
    // The control counts itself, so this starts at three toggles of one stem. Five of them fill a
    // row of three and one of two.
    if (control->GetKind() == Kind::Toggle && std::ranges::count_if(widgets, isAlike) > 2) {
        if (caption) Add(Shown(caption, look::kCaption));
        Box choices = Box::Grid(3, 8).Pad({0, 6});
        for (Node* other : widgets)
            if (isAlike(other)) {
                Take(other);
                choices.Add(Shown(other, look::kCheck));
            }
        Add(std::move(choices));
        return true;
    }
    if (control->GetKind() == Kind::Toggle && shape.form == Form::Message) {
        Box middle = Box::Row().Along(Align::Centre);
        middle.Add(Shown(control, look::kCheck));
        Add(std::move(middle));
        return true;
    }
    constexpr float kHeight = 40, kGap = 14;
    // Only an input field that wants more than 1.25 * 40 = 50 keeps its own height: one of 120
    // stays at 120, one of 50 gets 40.
    const bool isHigh = control->GetKind() == Kind::InputField && control->Preferred().y > 1.25f * kHeight;
    Box row = Box::Row(kGap, look::kFormRow).Height(isHigh ? control->Preferred().y : kHeight);
    if (shape.IsFull() && group.GetKind() != kSection) row.wish.Aligned(Align::Start).width = kWidestControl;
    if (caption) row.Add(Shown(caption, look::kCaption).Width(kCaptionWidth));
    if (control->GetKind() == Kind::Toggle) {
        // A sentence to agree with has its box before it, and the row to itself.
        const size_t letters = static_cast<ui::Text*>(control)->Value().size();
        if (!caption && letters > kLongValue)
            row.Add(Shown(control, look::kCheck).Grow());
        else  // with words of its own it reaches as far as other captions and their controls
            row.Add(Shown(control, look).Width(letters ? kCaptionWidth + kGap + kSwitchWidth : kSwitchWidth));
    } else
        row.Add(Shown(control, look).Grow());
    // Looks through all widgets, not just the later ones, so a button declared before its control
    // still joins the row. Texts get a fixed width, so that the control beside them keeps its size
    // when a number gets longer.
    for (Node* other : widgets) {
        const Kind kind = other->GetKind();
        if (other == control || other == caption || IsTaken(other)) continue;
        if (NameOf(*other).stem != NameOf(*control).stem) continue;
        if (kind != Kind::Toggle && kind != Kind::Text && kind != Kind::Button) continue;
        Take(other);
        row.Add(kind == Kind::Toggle ? Shown(other, look::kCheck)
                : kind == Kind::Button
                    ? Shown(other, CaptionOf(*other).empty() ? look::kSignButton : look::kSmallButton)
                    : Shown(other, look::kValue).Width(48));
    }
    Add(std::move(row));
    return true;
}

// Looks at any depth, since a foot may stand inside rows or columns.
bool HasFoot(const Box& box) {
    return (box.widget && RoleOf(*box.widget) == Role::Foot) || std::ranges::any_of(box.boxes, HasFoot);
}

// A group with a caption of its own, or one that a layout file places.
bool Body::Section(size_t at) {
    Node* widget = widgets[at];
    if (IsKind(at, Kind::Group)) {
        Box placed;
        // A group without a place from a file is refused here, which leaves it to SmallGroup or
        // AnyGroup.
        if (!PlaceByFile(*widget, shape, placed)) return false;
        Add(std::move(placed));
        return true;
    }
    if (!IsKind(at, kSection)) return false;
    // Inside Body the plain name means this method, so the type needs its namespace.
    auto& section = static_cast<ui::Section&>(*widget);
    Box frame = Box::Column(4, look::kSection).Pad({16, 12});
    frame.Add(Shown(&section.heading, look::kHeading));
    for (Box& box : Body(shape, section, ShownIn(section)).Compose()) {
        // The first foot is pushed to the bottom by a space before it. If a box above already
        // grows, that one does the pushing and no space is added.
        if (!frame.wish.grow && HasFoot(box)) {
            frame.Add(Box::Space());
            frame.wish.grow = 1;
        }
        if (box.wish.grow > 0) {
            frame.wish.grow = 1;
            if (!box.wish.minHeight) frame.layout.spacing = 10;
        }
        frame.Add(std::move(box));
    }
    Add(std::move(frame));
    return true;
}

// Few members that mean one thing: a caption with its value, a sign with an amount.
bool Body::SmallGroup(size_t at) {
    if (!IsKind(at, Kind::Group)) return false;
    Widgets parts;
    for (Node* part : ShownIn(*widgets[at]))
        if (ZoneInPanel(*part) != Zone::Nowhere && !(part->GetKind() == Kind::Text && CaptionOf(*part).empty()))
            parts.push_back(part);
    // Nothing to show still counts as done, so that an empty group leaves no gap.
    if (parts.empty()) return true;
    if (HoldsAmounts(*widgets[at])) {
        Box row = Box::Row(8).Along(Align::Centre);
        for (Node* part : parts) row.Add(Shown(part, IsValue(*part) ? look::kChip : look::kSignButton));
        Add(std::move(row));
        return true;
    }

    // Several amounts, perhaps with their name, share a line.
    const bool isNamed = parts[0]->GetKind() == Kind::Text;
    if (parts.size() > 1u + isNamed && std::all_of(parts.begin() + isNamed, parts.end(), IsAmount)) {
        Box row = Box::Row(8, look::kBill).Height(34);
        if (isNamed) row.Add(Shown(parts[0], look::kCaption));
        row.Add(Box::Space());
        for (size_t part = isNamed; part < parts.size(); ++part)
            for (Node* piece : ShownIn(*parts[part]))
                row.Add(Shown(piece, piece->GetKind() == kIcon ? look::kSymbol : look::kValue));
        Add(std::move(row));
        return true;
    }
    if (parts[0]->GetKind() == kIcon && parts.size() <= 3) {
        Box row = Box::Row(10, look::kPrice).Pad({18, 8}).Along(Align::Centre);
        for (Node* part : parts) row.Add(Shown(part, part->GetKind() == kIcon ? look::kBigSymbol : look::kAmount));
        Add(std::move(row));
        return true;
    }
    // A pair is a caption with one to three parts after it. Two captions in a row are no pair.
    if (!IsCaption(*parts[0]) || parts.size() < 2 || parts.size() > 4 || IsCaption(*parts[1])) return false;
    if (!ControlLook(*parts[1]).empty()) return false;

    Widgets values(parts.begin() + 1, parts.end());
    if (Says(*widgets[at], Word::Power)) {
        Box row = Box::Row(10, look::kPower).Pad({14, 0}).Height(44);
        row.Add(Shown(parts[0], look::kCaption));
        row.Add(Box::Space());
        row.Add(Shown(values[0], look::kAmount));
        Add(std::move(row));
    } else if (values[0]->GetKind() == Kind::List) {
        Box column = Box::Column(2);
        column.Add(Shown(parts[0], look::kHeading));
        for (Node* list : values)
            if (list->GetKind() == Kind::List) column.Add(ListBox(static_cast<ListBase&>(*list), shape));
        Add(std::move(column));
    } else if (values.size() == 1 && (CaptionOf(*values[0]).size() > kLongValue || Says(*widgets[at], Word::Notice))) {
        // A value of size 26 still stands beside its caption; from 27 on it goes below as a
        // paragraph, as does a notice of any length.
        Box column = Box::Column(2);
        column.Add(Shown(parts[0], look::kHeading));
        column.Add(Shown(values[0], look::kParagraph));
        Add(std::move(column));
    } else
        Add(PairRow(parts[0], values));
    return true;
}

// All others only hold their members together.
bool Body::AnyGroup(size_t at) {
    if (!IsKind(at, Kind::Group)) return false;
    // The members' boxes go straight into this plan without a frame, as if they had been declared
    // here.
    for (Box& box : Body(shape, *widgets[at], ShownIn(*widgets[at])).Compose()) Add(std::move(box));
    return true;
}

}  // namespace ui
