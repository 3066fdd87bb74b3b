/*
 * Plans texts and signs together with the widgets that follow them. Heading, Bill and Pair start
 * from a caption, Thing, Price and Sign from a picture, and what they use after it is taken so
 * that it isn't placed twice. Paragraph accepts any text, Sign any icon and Artwork any widget at
 * all, so the narrower rules have to be asked before these.
 */
#include <algorithm>

#include "platform/ui/Text.h"
#include "ui/kit/Kinds.h"
#include "ui/layout/Body.h"
#include "ui/theme/Looks.h"

namespace ui {

// Only makes the row, for Pair and for SmallGroup. The caller adds it to the plan, and has checked
// that the caption is one.
Box Body::PairRow(Node* caption, const Widgets& values) {
    Box row = Box::Row(10, look::kPairRow);
    row.Add(Shown(caption, look::kCaption));
    for (Node* value : values)
        row.Add(Shown(value, value->GetKind() == kIcon          ? look::kSymbol
                             : value->GetKind() == Kind::Button ? look::kSmallButton
                                                                : look::kValue));
    return row;
}

bool Body::Heading(size_t at) {
    // Right before a list a caption is a heading whatever its role. The list isn't taken, because
    // it gets its own turn.
    const bool headsList = At(at + 1) && At(at + 1)->GetKind() == Kind::List;
    if (!IsCaption(*widgets[at]) || (!headsList && RoleOf(*widgets[at]) != Role::Heading)) return false;
    Add(Shown(widgets[at], look::kHeading));
    return true;
}

bool Body::Bill(size_t at) {
    Node* next = At(at + 1);
    if (!IsCaption(*widgets[at]) || !next || next->GetKind() != Kind::Group) return false;
    auto parts = ShownIn(*next);
    // The test for empty has to come first, as parts[0] is read right after it.
    if (parts.empty() || parts[0]->GetKind() != kIcon) return false;
    // Taken only after the last test, so that a refusal leaves the group free for other rules.
    Take(next);
    // Same look and height as the line of amounts in SmallGroup, so that the two match when they
    // stand below each other.
    Box row = Box::Row(8, look::kBill).Height(34);
    row.Add(Shown(widgets[at], look::kCaption));
    row.Add(Box::Space());
    for (Node* part : parts) row.Add(Shown(part, part->GetKind() == kIcon ? look::kSymbol : look::kValue));
    Add(std::move(row));
    return true;
}

bool Body::Pair(size_t at) {
    if (!IsCaption(*widgets[at])) return false;
    Widgets values;
    // Takes at most two values. The role is tested before Take, so a message ends the pair without
    // being claimed and can still become a paragraph.
    for (size_t next = at + 1; At(next) && IsValue(*At(next)) && values.size() < 2; ++next) {
        if (RoleOf(*At(next)) == Role::Message || !Take(At(next))) break;
        values.push_back(At(next));
    }
    if (values.empty()) return false;
    Add(PairRow(widgets[at], values));
    return true;
}

bool Body::Paragraph(size_t at) {
    Node* text = widgets[at];
    if (!IsKind(at, Kind::Text)) return false;
    if (CaptionOf(*text).empty()) return true;  // takes no room
    // In an untitled dialog the opening values stand out as messages. With no boxes yet all_of is
    // true, so the first one qualifies, and so do the next until a box with another look comes
    // between.
    bool leads = shape.form == Form::Dialog && shape.untitled && IsValue(*text) &&
                 std::ranges::all_of(boxes, [](const Box& box) { return box.look == look::kMessage; });
    Role role = RoleOf(*text);
    Add(Shown(text, role == Role::Message || shape.form == Form::Message || leads ? look::kMessage
                    : role == Role::Heading                                       ? look::kHeading
                                                                                  : look::kBody));
    return true;
}

// An item, or a sign with a name after it, with the texts that follow.
bool Body::Thing(size_t at) {
    auto isNamed = [&](Node* next) { return next && IsValue(*next) && Says(*next, Word::Name); };
    // An item is enough by itself, but an icon needs a name right after it; otherwise it is left
    // to Price or Sign.
    if (!IsKind(at, kItem) && !(IsKind(at, kIcon) && isNamed(At(at + 1)))) return false;
    Widgets names, details;
    auto sort = [&](Node* text) { (Says(*text, Word::Name) ? names : details).push_back(text); };
    size_t next = at + 1;
    for (; At(next) && !IsTaken(At(next)); ++next) {
        Node* widget = At(next);
        if (IsValue(*widget)) {
            // Declared members decide whether the group belongs here, so a hidden button keeps it
            // out too. Only the members that show are then sorted into names and details.
            sort(widget);
        } else if (widget->GetKind() == Kind::Group &&
                   std::ranges::all_of(widget->Declared(), [](Node* part) { return IsValue(*part); })) {
            for (Node* part : ShownIn(*widget)) sort(part);
        } else
            break;
        Take(widget);
    }

    Box band = Box::Row(14, look::kThing).Pad({14, 10});
    band.Add(Shown(widgets[at], look::kItem).Size(60, 60));
    // This reference points into the boxes of band. Adding to band may move them, so the column
    // has to be complete before the buttons are added below.
    Box& texts = band.Add(Box::Column(2).Along(Align::Centre).Grow());
    for (Node* name : names) texts.Add(Shown(name, look::kThingName));
    Box row = Box::Row(10);
    for (Node* detail : details)
        if (!CaptionOf(*detail).empty()) row.Add(Shown(detail, look::kValue));
    if (!row.IsEmpty()) texts.Add(std::move(row));
    // Goes on where the texts ended. Plus and minus are stepped over without being taken, so they
    // stay free for another rule.
    for (; IsKind(next, Kind::Button) && CaptionOf(*At(next)).empty(); ++next)
        if (!Says(*At(next), Word::Plus, Word::Minus) && Take(At(next))) band.Add(Shown(At(next), look::kSignButton));
    Add(std::move(band));
    return true;
}

bool Body::Price(size_t at) {
    if (!IsKind(at, kIcon) || !Says(*widgets[at], Word::Price) || !IsKind(at + 1, Kind::Text)) return false;
    Take(At(at + 1));
    Box row = Box::Row(10, look::kPrice).Pad({18, 6}).Along(Align::Centre);
    row.Add(Shown(widgets[at], look::kBigSymbol));
    row.Add(Shown(At(at + 1), look::kAmount));
    Add(std::move(row));
    return true;
}

bool Body::Sign(size_t at) {
    if (!IsKind(at, kIcon) && !IsKind(at, kMark)) return false;
    // The text after a sign is its name unless it is a message or the caption of a list, which
    // have places of their own.
    const bool isNamed = IsKind(at + 1, Kind::Text) && RoleOf(*At(at + 1)) != Role::Message &&
                         !(IsCaption(*At(at + 1)) && IsKind(at + 2, Kind::List));
    if (IsKind(at, kIcon) && shape.IsDialog() && !isNamed) {
        // By itself it stands above what the dialog says.
        Box middle = Box::Row().Along(Align::Centre);
        middle.Add(Shown(widgets[at], look::kEmblem).Size(64, 64));
        Add(std::move(middle));
        return true;
    }
    Box row = Box::Row(8);
    row.Add(Shown(widgets[at], IsKind(at, kMark) ? look::kMark : look::kSymbol));
    // If the text is already taken the sign stands alone.
    if (isNamed && Take(At(at + 1))) row.Add(Shown(At(at + 1), look::kValue));
    Add(std::move(row));
    return true;
}

bool Body::Artwork(size_t at) {
    if (IsKind(at, Kind::Gauge))
        Add(Shown(widgets[at], look::kThinGauge));
    else
        Add(Shown(widgets[at], look::kArtwork));
    return true;
}

}  // namespace ui
