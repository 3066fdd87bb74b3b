/*
 * Decides in which zone of a panel or a row a widget stands. A role set on the widget decides
 * alone; only with Auto do kind, name and caption count. The first test that fits ends the search,
 * so the order of the tests is part of the rules. The sorters rest on the small queries further
 * down, which read names, roles and captions off a widget.
 */
#include "ui/layout/Zones.h"

#include <algorithm>

#include "platform/draw/Canvas.h"
#include "platform/ui/Text.h"
#include "ui/kit/Kinds.h"

namespace ui {
namespace {

// What the role alone decides.
Zone ZoneOfRole(Role role) {
    switch (role) {
        case Role::Title:
        case Role::Close:
        case Role::Amount:
            return Zone::Header;
        case Role::Primary:
        case Role::Secondary:
        case Role::Danger:
        case Role::Note:
            return Zone::Footer;
        case Role::Cover:
            return Zone::Cover;
        case Role::Badge:
            return Zone::Badge;
        case Role::WholeRow:
            return Zone::WholeRow;
        case Role::Nowhere:
            return Zone::Nowhere;
        // Roles without a case of their own, such as Tab, stay in the body.
        default:
            return Zone::Body;
    }
}

bool IsHelper(const Node& widget) { return widget.GetKind() == kEffect || Says(widget, Word::Unseen); }

}  // namespace

Zone ZoneInPanel(const Node& widget) {
    if (Role role = RoleOf(widget); role != Role::Auto) return ZoneOfRole(role);
    if (IsHelper(widget)) return Zone::Nowhere;
    const NameInfo& name = NameOf(widget);
    switch (widget.GetKind()) {
        case kTabs:
            return Zone::Strip;
        case Kind::Button:
            // Asked before Answer: a close button without a caption goes to the header, one with a
            // caption to the footer.
            if (name.Has(Word::Close)) return CaptionOf(widget).empty() ? Zone::Header : Zone::Footer;
            return name.Has(Word::Answer) ? Zone::Footer : Zone::Body;
        case Kind::Text:
            // Goes by the exact stem and comes before the caption test, so a title is in the
            // header whether its text is fixed or a value.
            if (name.stem == "title" || name.stem == "main title") return Zone::Header;
            if (IsCaption(widget)) return name.Has(Word::Notice) ? Zone::Footer : Zone::Body;
            return name.Has(Word::Money) ? Zone::Header : Zone::Body;
        default:
            return Zone::Body;
    }
}

Zone ZoneInRow(const Node& widget) {
    if (Role role = RoleOf(widget); role != Role::Auto) return ZoneOfRole(role);
    const NameInfo& name = NameOf(widget);
    bool button = widget.GetKind() == Kind::Button;
    if (name.Has(Word::Select) && widget.GetKind() == Kind::Group) return Zone::Selection;  // also as an effect
    if (IsHelper(widget)) return Zone::Nowhere;
    // A button that gets past this ends in the body, since the three tests below pass over
    // buttons.
    if (button && CaptionOf(widget).empty() && (name.Has(Word::Select) || platform::SignFor(widget.Name()).empty()))
        return Zone::WholeRow;
    if (name.Has(Word::Lock) && !button) return Zone::Cover;
    if (name.Has(Word::Badge) && !button) return Zone::Badge;
    if (name.Has(Word::Select) && !button) return Zone::Selection;
    return Zone::Body;
}

const NameInfo& NameOf(const Node& widget) { return ReadName(widget.Name()); }
Role RoleOf(const Node& widget) { return Role(widget.GetRole()); }

std::string_view CaptionOf(const Node& widget) {
    // Asks for the class, not the kind, so a widget of another kind that derives from Text gives
    // its value too. Others give an empty view.
    const Text* text = dynamic_cast<const Text*>(&widget);
    return text ? std::string_view(text->Value()) : std::string_view();
}

bool IsCaption(const Node& widget) { return widget.GetKind() == Kind::Text && static_cast<const Text&>(widget).Key(); }
bool IsValue(const Node& widget) { return widget.GetKind() == Kind::Text && !IsCaption(widget); }

// One caption or one part of another kind is enough to fail. A money group that declares nothing
// passes, as all_of is true of an empty range.
bool HoldsAmounts(const Node& group) {
    return group.GetKind() == Kind::Group && Says(group, Word::Money) &&
           std::ranges::all_of(group.Declared(),
                               [](const Node* part) { return IsValue(*part) || part->GetKind() == Kind::Button; });
}

Widgets ShownIn(const Node& group) {
    Widgets shown;
    for (Node* widget : group.Declared())
        if (widget->IsSwitchedOn()) shown.push_back(widget);
    return shown;
}

}  // namespace ui
