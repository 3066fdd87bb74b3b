/*
 * Turns the widgets that a panel declares into a tree of boxes: header, strip of tabs, body and
 * footer. Sort deals the shown widgets into one list for each part, and the steps after it move
 * the title, the last buttons and a leading item between those parts, so they must run in the
 * order that Make gives. The body's rows are then measured to choose between plain rows, a
 * scrolling column and two columns, unless a list stands beside its details. StandUp works apart
 * from this and anchors the finished frame on the screen.
 */
#include "ui/layout/Forms.h"

#include <algorithm>

#include "platform/ui/List.h"
#include "platform/ui/Screen.h"
#include "ui/kit/Tabs.h"
#include "ui/layout/Body.h"
#include "ui/layout/Buttons.h"
#include "ui/theme/Looks.h"

namespace ui {
namespace {

struct FormStyle {
    std::string_view frame, header, title, tabs;
    float headerHeight;
    float inset;
    float width;  // when the panel doesn't say
};

const FormStyle& StyleOf(Form form) {
    static constexpr FormStyle kFull{look::kFullFrame, look::kFullHeader, look::kFullTitle, look::kFullTabs, 72, 48, 0};
    static constexpr FormStyle kWindow{
        look::kWindowFrame, look::kWindowHeader, look::kWindowTitle, look::kTabs, 56, 20, 460};
    static constexpr FormStyle kDialog{
        look::kDialogFrame, look::kDialogHeader, look::kDialogTitle, look::kTabs, 64, 28, 480};
    return form == Form::Full ? kFull : form == Form::Window ? kWindow : kDialog;
}

constexpr float kHighestDialog = 660;
constexpr size_t kMostLastButtons = 4;  // more of them are tools, not answers

// Goes down into groups but passes over what is switched off, so a list in a hidden group doesn't
// count. One list beside a group with two gives 3.
int CountLists(const Node& group) {
    int lists = 0;
    for (const Node* widget : group.Declared())
        if (widget->IsSwitchedOn())
            lists += widget->GetKind() == Kind::List ? 1 : widget->GetKind() == Kind::Group ? CountLists(*widget) : 0;
    return lists;
}

// A section is known by its look alone. With another look it would no longer count when Content
// chooses two columns, nor be stretched in them.
bool IsSection(const Box& box) { return box.look == look::kSection; }

// The cast isn't checked, so the caller must test for Kind::List first. Parts inside a group of
// the row aren't looked at.
bool HasSelection(Node& list) {
    Node& row = static_cast<ListBase&>(list).SampleRow();
    return std::ranges::any_of(row.Declared(), [](Node* part) { return ZoneInRow(*part) == Zone::Selection; });
}

// Good for one call of Make, since Sort appends to the lists and a second call would add the
// widgets again. The panel and the frame are held by reference and must outlive it.
class FormMaker {
public:
    FormMaker(View& panel, const Frame& frame) : panel(panel), frame(frame), style(StyleOf(frame.form)) {
        shape.form = frame.form;
        shape.width = frame.width > 0 ? frame.width : style.width;
        shape.severalLists = CountLists(panel) > 1;
    }

    // FindTitle needs the lists that Sort fills. MoveLastButtonsDown runs before AddHero, so that
    // buttons which end the panel aren't taken for tools of the hero. Content comes after these,
    // as its padding depends on the strip, the footer and whether there is a title or hero.
    Box Make() {
        Sort();
        FindTitle();
        MoveLastButtonsDown();
        Box root = Box::Column(0, style.frame);
        if (title)
            root.Add(Header());
        else if (!shape.IsDialog())
            AddHero(root);
        shape.untitled = !title && !hero;
        if (!strip.empty()) {
            // In a full panel they take the room that they need, above a line from edge to edge.
            Box line = Box::Row(0, shape.IsFull() ? look::kTabLine : look::kNone);
            static_cast<Tabs*>(strip[0])->SetSpread(!shape.IsFull());
            line.Add(Shown(strip[0], style.tabs).Grow(!shape.IsFull()));
            Box row = Box::Row().Pad({shape.IsFull() ? style.inset : 14, 0});
            row.Add(std::move(line).Grow());
            root.Add(std::move(row));
        }
        // Sets isTooHigh, so it must run before the test below.
        root.Add(Content());
        AddFooter(root);
        if (isTooHigh)
            root.wish.height = kHighestDialog;
        else
            root.layout.fitHeight = shape.IsDialog() && frame.height == 0;
        if (!title && close && shape.IsDialog()) {  // no header has it
            Box corner = Shown(close, look::kCloseButton).Size(36, 36);
            corner.Anchor({1, 1}, {-12, -12});
            root.Add(std::move(corner));
        }
        return root;
    }

private:
    void Sort();
    void FindTitle();
    void MoveLastButtonsDown();
    Box Header();
    void AddHero(Box& root);
    Box Content();
    void AddSideBySide(Box& content, size_t afterList);
    static void AddInTwoColumns(Box& content, std::vector<Box> rows);
    void AddFooter(Box& root);
    size_t AfterMasterList() const;
    std::vector<Box> Compose(Widgets widgets) { return Body(shape, panel, std::move(widgets)).Compose(); }

    View& panel;
    const Frame& frame;
    const FormStyle& style;
    Shape shape;
    Widgets header, strip, body, footer;
    // Null until found. A title or close button from the header stays in that list too, which is
    // why Header() passes over both; a title from the body is taken out of it.
    Node *title = nullptr, *close = nullptr, *hero = nullptr;
    bool isTooHigh = false;  // a dialog that scrolls
};

// Whether a text names what stands after it, and so stays with it.
bool NamesNext(const Widgets& widgets, size_t at) {
    const Node& text = *widgets[at];
    if (!IsCaption(text) || RoleOf(text) != Role::Auto || NameOf(text).stem == "title" || at + 1 >= widgets.size())
        return false;
    return widgets[at + 1]->GetKind() == Kind::List || IsValue(*widgets[at + 1]);
}

// The first rule that fits wins. A caption that names the next widget goes to the body before its
// zone is asked for, since another zone would part the two. A widget whose zone has no case below
// is left out.
void FormMaker::Sort() {
    Widgets shown = ShownIn(panel);
    for (size_t at = 0; at < shown.size(); ++at) {
        Node* widget = shown[at];
        if (NamesNext(shown, at)) {
            body.push_back(widget);
            continue;
        }
        // Such a group is taken apart, and its buttons go to the footer one by one. With five of
        // them it stays whole and falls through to the rules below.
        if (widget->GetKind() == Kind::Group && HoldsOnlyButtons(*widget) &&
            widget->Declared().size() <= kMostLastButtons) {
            for (Node* button : ShownIn(*widget))
                if (ZoneInPanel(*button) != Zone::Nowhere) footer.push_back(button);
            continue;
        }
        if (!shape.IsDialog() && HoldsAmounts(*widget)) {
            for (Node* amount : ShownIn(*widget)) header.push_back(amount);
            continue;
        }
        switch (ZoneInPanel(*widget)) {
            case Zone::Header:
                header.push_back(widget);
                break;
            // Only the first can be the strip; a second one becomes part of the body.
            case Zone::Strip:
                (strip.empty() ? strip : body).push_back(widget);
                break;
            case Zone::Footer:
                footer.push_back(widget);
                break;
            case Zone::Body:
                body.push_back(widget);
                break;
            default:
                break;
        }
    }
}

// Without one by name, the first caption that names nothing else.
void FormMaker::FindTitle() {
    // There is no stop at a match, so of two titles or two close buttons in the header the last
    // one counts.
    for (Node* widget : header)
        if (widget->GetKind() == Kind::Button) {
            if (RoleOf(*widget) == Role::Close || Says(*widget, Word::Close)) close = widget;
        } else if (IsCaption(*widget) || NameOf(*widget).Has(Word::Title) || RoleOf(*widget) == Role::Title)
            title = widget;
    if (title && IsCaption(*title)) return;
    for (size_t at = 0; at < body.size(); ++at) {
        const Node* next = at + 1 < body.size() ? body[at + 1] : nullptr;
        if (!IsCaption(*body[at]) || RoleOf(*body[at]) != Role::Auto) continue;
        if (next && (next->GetKind() == Kind::List || next->GetKind() == Kind::Group || IsValue(*next))) continue;
        if (!title) {
            title = body[at];
            // The erase shifts all later places, so the search has to end here.
            body.erase(body.begin() + at);
        }
        return;
    }
}

// The last buttons of a dialog end it, unless there are many; so do up to two of a window that is wide enough, and of a
// full panel with a remark at its end.
void FormMaker::MoveLastButtonsDown() {
    auto isPlainButton = [](const Node* widget) {
        return widget->GetKind() == Kind::Button && RoleOf(*widget) == Role::Auto;
    };
    // Beside a control of its name it stays there.
    auto isOfControl = [this](size_t at) {
        return at > 0 && body[at - 1]->GetKind() == Kind::InputField &&
               NameOf(*body[at - 1]).stem == NameOf(*body[at]).stem;
    };
    size_t last = 0;
    while (last < body.size() && isPlainButton(body[body.size() - 1 - last]) && !isOfControl(body.size() - 1 - last))
        ++last;
    const size_t most = shape.IsDialog() ? kMostLastButtons : shape.IsFull() && footer.empty() ? 0 : 2;
    const size_t there = size_t(std::ranges::count(footer, Kind::Button, &Node::GetKind));
    // All or none: three buttons at the end of a dialog that has two in its footer make five, more
    // than four, so the three stay in the body.
    if (last + (shape.IsDialog() ? there : 0) > most) return;
    constexpr float kReadable = 132;  // with the gap beside it
    // The default width of 460 leaves 420 between the insets. Three buttons need 396 and fit; four
    // need 528, so the last ones stay in the body.
    if (shape.form == Form::Window && float(last + there) * kReadable > shape.width - 2 * style.inset) return;
    for (; last > 0; --last) {
        footer.push_back(body.back());
        body.pop_back();
    }
}

Box FormMaker::Header() {
    Box row = Box::Row(14, style.header).Height(style.headerHeight);
    if (shape.IsDialog()) {
        row.layout.padding = {14, 0};
        row.Add(Box::Gap(36));
        row.Add(Shown(title, style.title).Grow());
        row.Add(close ? Shown(close, look::kCloseButton) : Box::Gap(36));
        return row;
    }
    row.layout.padding = {style.inset, 0, shape.IsFull() ? 32.f : 14.f, 0};
    if (shape.IsFull()) row.Add(Box::Plain(look::kEmblem).Size(44, 44));
    row.Add(Shown(title, style.title));
    row.Add(Box::Space());
    for (Node* widget : header)
        if (widget != title && widget != close)
            row.Add(Shown(widget, widget->GetKind() == Kind::Button ? look::kSignButton : look::kChip));
    if (close) row.Add(Shown(close, look::kCloseButton));
    return row;
}

// A window without a title that starts with an item gets it as its header.
void FormMaker::AddHero(Box& root) {
    // Only texts may stand before the hero. Any other widget ends the search, so an item further
    // down stays in the body.
    for (Node* widget : body) {
        if (widget->GetKind() == kItem || widget->GetKind() == kIcon) hero = widget;
        if (hero || widget->GetKind() != Kind::Text) break;
    }
    if (!hero) return;
    Widgets names, details, tools, rest;
    bool open = true;
    for (Node* widget : body) {
        if (widget == hero) continue;
        // From the first group or list on, everything stays in the body, so that no button or
        // value below it is pulled up into the header.
        open &= widget->GetKind() != Kind::Group && widget->GetKind() != Kind::List;
        if (open && IsValue(*widget))
            (Says(*widget, Word::Name) ? names : details).push_back(widget);
        else if (open && widget->GetKind() == Kind::Button)
            tools.push_back(widget);
        else
            rest.push_back(widget);
    }
    body = std::move(rest);

    Box row = Box::Row(14, look::kHeroHeader).Pad({20, 16, 14, 16});
    row.Add(Shown(hero, look::kItem).Size(68, 68));
    Box& texts = row.Add(Box::Column(2).Along(Align::Centre).Grow());
    for (Node* name : names) texts.Add(Shown(name, look::kHero));
    Box below = Box::Row(10);
    for (Node* detail : details) below.Add(Shown(detail, look::kValue));
    for (Node* tool : tools) below.Add(Shown(tool, look::kMiniButton));
    if (!below.IsEmpty()) texts.Add(std::move(below));
    if (close) row.Add(Shown(close, look::kCloseButton).Aligned(Align::Start));
    root.Add(std::move(row));
}

// The place after a list whose chosen row is described by the widgets that follow it; 0 for none.
size_t FormMaker::AfterMasterList() const {
    if (!shape.IsFull()) return 0;
    // At least three widgets must follow: in a body of 5, a list at 1 gives 5 - 1 = 4 and passes,
    // one at 2 gives 3 and doesn't.
    for (size_t at = 0; at < body.size(); ++at)
        if (body[at]->GetKind() == Kind::List && body.size() - at > 3 && HasSelection(*body[at])) return at + 1;
    return 0;
}

Box FormMaker::Content() {
    bool byContent = shape.form == Form::Message || (shape.form == Form::Dialog && frame.height == 0);
    Box content = Box::Column(shape.IsDialog() ? 14 : 12).Grow(byContent ? 0 : 1);
    float above = shape.untitled ? 34 : shape.IsDialog() && strip.empty() ? 6 : 16;
    content.layout.padding = {style.inset, above, style.inset, footer.empty() ? style.inset * 0.7f : 12};

    Widgets last;  // a window's last buttons stay when its body scrolls
    if (shape.form == Form::Window)
        while (!body.empty() && body.back()->GetKind() == Kind::Button) {
            last.insert(last.begin(), body.back());
            body.pop_back();
        }
    // Returning early loses no buttons from the list above: it is filled for windows only, while a
    // master list is looked for in full panels only.
    if (size_t after = AfterMasterList()) {
        AddSideBySide(content, after);
        return content;
    }
    auto rows = Compose(body);
    const float high = HeightOf(rows, shape.width - 2 * style.inset, 14);
    // This leaves 540 for the rows. With rows of 600 the dialog gets the fixed height in Make and
    // its body scrolls.
    isTooHigh = byContent && high > kHighestDialog - 120;
    // One list scrolls by itself. With several, or with more than surely fits, the body does.
    constexpr float kSurelyFits = 420;
    const int lists = CountLists(panel);
    // Those in a window that is headed by an item are short sections.
    const bool narrowWindow =
        shape.form == Form::Window && !shape.IsWide() && (lists != 1 || hero) && (lists > 1 || high > kSurelyFits);
    if (shape.IsWide() && std::ranges::count_if(rows, IsSection) >= 2) {
        AddInTwoColumns(content, std::move(rows));
    } else if (narrowWindow || isTooHigh) {
        // A dialog sized by its content had 0 here. Now it must fill the fixed height, so that the
        // scrolling box has room to grow into.
        content.wish.grow = 1;
        Box scroll = Box::Column(10).Pad({0, 0, 12, 0}).Grow();
        scroll.scrolls = true;
        scroll.Add(std::move(rows));
        content.Add(std::move(scroll));
    } else
        content.Add(std::move(rows));
    if (!last.empty()) content.Add(Compose(last));
    return content;
}

// The list at the left, what it shows of the chosen row at the right.
void FormMaker::AddSideBySide(Box& content, size_t afterList) {
    Box sides = Box::Row(24).Grow();
    // Filled before the right side is added, since another Add to the same row may move its boxes
    // and leave this reference behind.
    Box& left = sides.Add(Box::Column(10).Grow(0.42f));
    left.Add(Compose({body.begin(), body.begin() + afterList}));
    Box& right = sides.Add(Box::Column(12, look::kSection).Pad({20, 16}).Grow(0.58f));

    Widgets details(body.begin() + afterList, body.end()), actions;
    while (!details.empty() && details.back()->GetKind() == Kind::Button) {
        actions.insert(actions.begin(), details.back());
        details.pop_back();
    }
    right.Add(Compose(details));
    if (!actions.empty()) {
        // When nothing on this side grows, the empty space pushes the buttons down to its lower
        // edge.
        if (std::ranges::none_of(right.boxes, [](const Box& box) { return box.wish.grow > 0; }))
            right.Add(Box::Space());
        Box& row = right.Add(Box::Row(10));
        for (Node* button : actions)
            row.Add(CaptionOf(*button).empty() ? Shown(button, look::kSignButton)
                                               : Shown(button, ButtonLook(*button)).Grow());
    }
    content.Add(std::move(sides));
}

static bool HoldsList(const Box& box) {
    return (box.widget && box.widget->GetKind() == Kind::List) || std::ranges::any_of(box.boxes, HoldsList);
}

// So that its frame can be as high as the one beside it.
static void ScrollBelowHeading(Box& section) {
    constexpr float kScrollBar = 12;
    // The section gives up 12 on the right and the inner box takes them as its own padding, so the
    // rows keep their width and the bar gets its room.
    section.layout.padding.right -= kScrollBar;
    Box rest = Box::Column(section.layout.spacing).Pad({0, 0, kScrollBar, 0}).Grow();
    rest.scrolls = true;
    // The section must hold at least its heading, as begin() + 1 is out of range otherwise. The
    // boxes are moved out before resize drops what is left of them.
    rest.boxes.assign(std::make_move_iterator(section.boxes.begin() + 1), std::make_move_iterator(section.boxes.end()));
    section.boxes.resize(1);
    section.Add(std::move(rest));
}

// Sections in two columns of like height. One without a list, which scrolls by itself, or a foot scrolls as a whole.
void FormMaker::AddInTwoColumns(Box& content, std::vector<Box> rows) {
    constexpr float kColumn = 560;
    float total = HeightOf(rows, kColumn, 0), left = 0;
    Box sides = Box::Row(24).Grow();
    Box columns[2] = {Box::Column(16).Grow(), Box::Column(16).Grow()};
    for (Box& row : rows) {
        float height = HeightOf({&row, 1}, kColumn, 0);
        // A row goes right when its middle would lie past half the total. Heights of 300, 400 and
        // 50 have their half at 375: 300 + 200 is past it, so the second goes right, but 300 + 25
        // isn't, so the third goes left and the columns end at 350 and 400.
        bool second = left > 0 && left + height / 2 > total / 2;
        if (!second) left += height;
        columns[second].Add(std::move(row));
    }
    const bool isPair = std::ranges::all_of(
        columns, [](const Box& column) { return column.boxes.size() == 1 && IsSection(column.boxes[0]); });
    for (Box& column : columns) {
        if (!HoldsList(column) && !HasFoot(column)) {
            if (isPair)
                ScrollBelowHeading(column.boxes[0]);
            else {
                column.scrolls = true;
                column.layout.padding.right = 12;
            }
        }
        const auto last = std::ranges::find_if(column.boxes.rbegin(), column.boxes.rend(), IsSection);
        if (last != column.boxes.rend()) last->wish.grow = 1;  // so that both end together
        sides.Add(std::move(column));
    }
    content.Add(std::move(sides));
}

void FormMaker::AddFooter(Box& root) {
    if (footer.empty()) return;
    Widgets notes, others, main;
    for (Node* widget : footer)
        (widget->GetKind() == Kind::Text ? notes : IsMainAction(*widget) ? main : others).push_back(widget);
    if (shape.IsDialog() && main.empty() && others.size() == 1 && RoleOf(*others[0]) != Role::Secondary)
        std::swap(main, others);

    Box row = Box::Row(12, shape.IsFull() ? look::kFullFooter : look::kNone)
                  .Pad({style.inset, 10, style.inset, shape.IsDialog() ? 24.f : 16.f})
                  .Along(shape.IsDialog() ? Align::Centre : Align::End);
    for (Node* note : notes) {
        if (shape.IsFull()) {
            row.Add(Shown(note, look::kNote).Grow());
            continue;
        }
        Box line = Box::Row().Pad({style.inset, 0, style.inset, 4}).Along(Align::Centre);
        line.Add(Shown(note, look::kNote));
        root.Add(std::move(line));
    }
    constexpr float kButton = 150, kSharing = 90;
    const float buttons = float(others.size() + main.size());
    // A dialog of 480 has 424 between the insets. Two buttons need 2 * 162 - 12 = 312 and keep
    // their size; three need 474, so they share the row, each at least 90 wide.
    const bool share = shape.form == Form::Window || (shape.form == Form::Message && buttons > 1) ||
                       (shape.IsDialog() && buttons * (kButton + 12) - 12 > shape.width - 2 * style.inset);
    const float least = share ? kSharing : kButton;
    for (Node* button : others)
        if (CaptionOf(*button).empty())
            row.Add(Shown(button, look::kRoundButton));
        else
            row.Add(Shown(button, ButtonLook(*button)).AtLeast(least).Grow(share));
    for (Node* button : main) row.Add(Shown(button, look::kGold).AtLeast(least).Grow(share));
    // Empty when there were only notes and they went above the row; the gap then keeps them off
    // the edge.
    if (row.IsEmpty())
        root.Add(Box::Gap(shape.IsDialog() ? 20 : 12));
    else
        root.Add(std::move(row));
}

}  // namespace

Box FormOf(View& panel, const Frame& frame) { return FormMaker(panel, frame).Make(); }

// Expects the built frame to be the first child of the panel.
void StandUp(View& panel, const Frame& frame) {
    constexpr float kEdge = 12;
    Node& stands = *panel.Children()[0];
    const FormStyle& style = StyleOf(frame.form);
    // A layout file may say how large it is.
    const float width = stands.Wish().width > 0 ? stands.Wish().width : frame.width > 0 ? frame.width : style.width;
    const float height = stands.Wish().height > 0 ? stands.Wish().height : frame.height;
    const float side = frame.dock == Dock::Left ? 0 : frame.dock == Dock::Right ? 1 : 0.5f;
    stands.SetCatchesPointer(true);
    switch (frame.form) {
        case Form::Full:
            stands.Fill();
            return;
        case Form::Window: {
            stands.SetAnchors({side, 0}, {side, 1});
            stands.SetPivot({side, 0.5f});
            // A lower one hangs from above, so that what lies at the lower edge stays within reach.
            const float free = height > 0 ? Screen::kReference.y - height : 2 * kEdge;
            // With 300 free, the window moves up by 138 from the middle, which leaves 12 above it
            // and 288 below. Without a height, 24 are free and the shift is 0, so 12 stay at both
            // ends. Sideways it moves 12 inward from the edge where it docks.
            stands.SetPosition({(0.5f - side) * 2 * kEdge, free / 2 - kEdge});
            stands.SetSizeDelta({width, -free});
            return;
        }
        // Held at one point halfway up the screen with its pivot in its own middle, so a change of
        // height spreads evenly up and down.
        default:
            stands.SetAnchors({side, 0.5f});
            stands.SetPivot({side, 0.5f});
            stands.SetPosition({(0.5f - side) * 2 * kEdge, 0});
            stands.SetSizeDelta({width, height});
    }
}

}  // namespace ui
