/*
 * Arranges the widgets of one list row. KindOfRow and HeightOfRow judge a sample row while the
 * list is set up; ArrangeRow then gets the style with each row, sorts the widgets into Parts,
 * makes layers of boxes from them and has Build set these in the row. Cards and blocks can hold
 * lists of their own and call ListBox for them, which leads back here for the inner rows.
 * ArrangeRow can run again on a row that already stands, when the style of its list has changed.
 */
#include "ui/layout/Rows.h"

#include <algorithm>
#include <cstring>

#include "platform/draw/Canvas.h"
#include "platform/ui/Text.h"
#include "ui/kit/Kinds.h"
#include "ui/layout/Buttons.h"
#include "ui/layout/Generator.h"
#include "ui/layout/LayoutFile.h"
#include "ui/layout/Lists.h"
#include "ui/theme/Looks.h"

namespace ui {
namespace {

// The members of a row by what they are there for.
struct Parts {
    // Null where the row has none. A later widget for the same place replaces an earlier one,
    // except for lead and number, where the first stays.
    Node *number = nullptr, *lead = nullptr, *picture = nullptr, *cover = nullptr, *coverText = nullptr,
         *selection = nullptr, *press = nullptr, *field = nullptr;
    // texts also holds signs that come after the lead or a name, in the order of the row, so its
    // users must ask for the kind.
    Widgets texts, buttons, badges, gauges, lists, groups;
};

bool IsList(const Node& widget) { return widget.GetKind() == Kind::List; }
bool IsName(const Node* text) { return Says(*text, Word::Name, Word::Title); }

void SortBodyPart(Node* widget, Parts& parts) {
    switch (widget->GetKind()) {
        case Kind::Picture:
            parts.picture = widget;
            return;
        case Kind::Button:
        case Kind::Toggle:
            parts.buttons.push_back(widget);
            return;
        case Kind::List:
            parts.lists.push_back(widget);
            return;
        case Kind::Gauge:
            parts.gauges.push_back(widget);
            return;
        case Kind::InputField:
            parts.field = widget;
            return;
        case Kind::Group:
            parts.groups.push_back(widget);
            return;
        case Kind::Text:
            // A text without a caption takes no place, and FindUnplaced does not count it as lost
            // either.
            if (!CaptionOf(*widget).empty()) parts.texts.push_back(widget);
            return;
        default:
            break;
    }
    // The sign leads, but for a number before it, such as a rank.
    if (parts.lead || parts.texts.size() > 1 || std::ranges::any_of(parts.texts, IsName)) {
        parts.texts.push_back(widget);
        return;
    }
    // Here texts holds one text at most, and no name. With a text 3, an icon and a name in this
    // order, 3 becomes the number, the icon the lead, and texts starts afresh with the name.
    parts.lead = widget;
    if (!parts.texts.empty()) parts.number = parts.texts[0];
    parts.texts.clear();
}

Parts PartsOf(const Node& row) {
    Parts parts;
    for (Node* widget : ShownIn(row)) switch (ZoneInRow(*widget)) {
            case Zone::Cover:
                (widget->GetKind() == Kind::Text ? parts.coverText : parts.cover) = widget;
                break;
            case Zone::Badge:
                if (widget->GetKind() == Kind::Text) parts.badges.push_back(widget);
                break;  // a badge's object only carries its text
            case Zone::Selection:
                parts.selection = widget;
                break;
            case Zone::WholeRow:
                parts.press = widget;
                break;
            case Zone::Nowhere:
            case Zone::Strip:
                break;
            default:
                SortBodyPart(widget, parts);
        }
    // The text of a cover counts only with a cover to belong to, or where the row has no other
    // text.
    if (!parts.cover && !parts.texts.empty()) parts.coverText = nullptr;
    return parts;
}

std::string_view SignLook(const Node& widget) {
    return widget.GetKind() == kMark ? look::kMark : widget.GetKind() == kItem ? look::kItem : look::kMedal;
}

// What lies under a row's content: what presses it, or a plain plate, then the frame of the chosen one.
Box Ground(const Parts& parts, std::string_view look) {
    // What presses the row wears the look itself, so the stack must not have it a second time.
    Box ground = Box::Stack(parts.press ? look::kNone : look);
    if (parts.press) ground.Add(Shown(parts.press, look));
    if (parts.selection) ground.Add(Shown(parts.selection, look::kSelected));
    return ground;
}

Box Line(const Parts& parts) {
    // Sets texts only and has no ground, because KindOfRow chooses Line only for rows where
    // nothing but texts and groups needs a place.
    Box row = Box::Row(10, look::kLine).Pad({14, 0, 0, 0});
    // The first text takes the free width and pushes the values to the right end.
    for (size_t at = 0; at < parts.texts.size(); ++at)
        row.Add(at ? Shown(parts.texts[at], look::kValue) : Shown(parts.texts[at], look::kLineText).Grow());
    if (parts.coverText) row.Add(Shown(parts.coverText, look::kLockText));
    return row;
}

Box TableRow(const Node& row, const RowStyle& style) {
    Box line = Box::Row().Pad({14, 0});
    auto columns = ColumnsOf(row);
    for (size_t at = 0; at < columns.size(); ++at) {
        const Widgets& column = columns[at];
        bool signs = column.size() > 1;
        Box& cell = line.Add(Box::Row(8).Along(at == 0 || signs ? Align::Start : Align::Centre).Grow());
        // Measured in TableBox; columns beyond the last head have no least width.
        if (at < style.columns.size()) cell.wish.minWidth = style.columns[at];
        // A widget that is off leaves its cell empty but in place, so the columns after it stay
        // under their heads.
        for (Node* widget : column)
            if (widget->IsSwitchedOn())
                cell.Add(Shown(widget, widget->GetKind() != Kind::Text ? SignLook(*widget)
                                       : signs                         ? look::kName
                                                                       : look::kCell));
    }
    return line;
}

Box Plate(const Parts& parts, const RowStyle& style) {
    bool item = parts.lead && parts.lead->GetKind() == kItem;
    Box row = Box::Row(item ? 12 : 10).Pad({item ? 3.f : 14.f, 0, 14, 0});
    // The least width keeps what follows at the same place in rows with 1 and with 10.
    if (parts.number) row.Add(Shown(parts.number, look::kValue).AtLeast(44));
    if (parts.lead) {
        Box& lead = row.Add(Shown(parts.lead, SignLook(*parts.lead)));
        // In a row 58 high the item is 52 wide and high, which leaves 3 above and below, like the
        // padding at its left.
        if (item) lead.wish.width = lead.wish.height = style.height - 6;
    }
    // The name goes first, wherever it was declared.
    Widgets texts = parts.texts;
    // Rotating keeps the order of the others: a, b, name, c becomes name, a, b, c.
    if (auto name = std::ranges::find_if(texts, IsName); name != texts.end())
        std::rotate(texts.begin(), name, name + 1);

    // The name and badges go on top, long texts below, values and further signs to the right. The
    // right side is gathered in the same pass but added only after the main column.
    Box top = Box::Row(8), below = Box::Row(12);
    std::vector<Box> right;
    for (size_t at = 0; at < texts.size(); ++at) {
        Node* text = texts[at];
        // With a sign widget right before it a text is a plain value; without one it becomes a
        // fact if SignFor has a sign for its name.
        const bool afterSign = at > 0 && texts[at - 1]->GetKind() != Kind::Text;
        if (text->GetKind() != Kind::Text) {
            Box& other = right.emplace_back(Shown(text, text->GetKind() == kIcon   ? look::kSymbol
                                                        : text->GetKind() == kMark ? look::kMark
                                                                                   : look::kNone));
            if (text->GetKind() == kItem) other.wish.width = other.wish.height = style.height - 6;
            continue;
        }
        // Long by its role or by what RowLayout has learned from any row, so a short text can go
        // below too and stands where it does in the other rows.
        bool isLong = RoleOf(*text) == Role::Message ||
                      std::ranges::find(style.longTexts, NameOf(*text).stem) != style.longTexts.end();
        // The first place wins over length: a long first text stays on top.
        if (at == 0)
            top.Add(Shown(text, look::kName));
        else if (isLong)
            below.Add(Shown(text, look::kMuted));
        else
            right.push_back(
                Shown(text, afterSign || platform::SignFor(text->Name()).empty() ? look::kValue : look::kFact));
    }
    for (Node* badge : parts.badges) top.Add(Shown(badge, look::kBadge));
    if (texts.empty() && parts.coverText && !parts.cover) {  // all that there is
        top.Add(Shown(parts.coverText, look::kCaption));
        // There is no cover widget to show, so a plain box carries the lock mark.
        right.push_back(Box::Plain(look::kLockMark));
    } else if (parts.coverText && !CaptionOf(*parts.coverText).empty())
        below.Add(Shown(parts.coverText, look::kLockText));
    else if (parts.cover)
        right.push_back(Shown(parts.cover, look::kLockMark));

    if (parts.field) row.Add(Shown(parts.field, look::kInput).Grow());
    // Either the field or this column takes the free width, never both.
    Box& main = row.Add(Box::Column(1).Along(Align::Centre).Grow(parts.field ? 0 : 1));
    main.Add(std::move(top));
    if (!below.IsEmpty()) main.Add(std::move(below));
    for (Node* gauge : parts.gauges) main.Add(Shown(gauge, look::kThinGauge));
    row.Add(std::move(right));
    for (Node* button : parts.buttons) {
        const bool isCheck = button->GetKind() == Kind::Toggle && NameOf(*button).first == "check";
        row.Add(Shown(button, !CaptionOf(*button).empty() ? look::kSmallButton
                              : isCheck                   ? look::kCheck
                                                          : look::kSignButton));
    }
    return row;
}

// The texts of a card's groups: a caption with its value in a row, others centred.
void AddFacts(const Node& group, Box& facts) {
    auto widgets = ShownIn(group);
    for (size_t at = 0; at < widgets.size(); ++at) {
        Node* widget = widgets[at];
        // Groups within groups add to the same facts; of the other widgets only texts are taken.
        if (widget->GetKind() == Kind::Group) AddFacts(*widget, facts);
        if (widget->GetKind() != Kind::Text) continue;
        if (IsCaption(*widget) && at + 1 < widgets.size() && IsValue(*widgets[at + 1])) {
            Box row = Box::Row(8);
            row.Add(Shown(widget, look::kCaption));
            row.Add(Box::Space());
            // Stepping on uses up the value, so that it does not come again as a centred text.
            row.Add(Shown(widgets[++at], look::kValue));
            facts.Add(std::move(row));
        } else
            facts.Add(Shown(widget, look::kMutedCentre));
    }
}

std::vector<Box> Card(const Parts& parts) {
    constexpr float kSign = 62;
    // From the lowest up: picture, content, tools, marks, cover. ArrangeRow adds the ground
    // beneath them and the frame above.
    std::vector<Box> layers;
    if (parts.picture) layers.push_back(Shown(parts.picture, look::kArtwork).Grow());

    Box content = Box::Column(6).Pad(14).Grow();
    Box facts = Box::Column(4, look::kFacts).Pad({12, 8});
    // A sign stands above its name, a rank and badges at the upper left, buttons without words at the upper right.
    if (parts.lead) {
        Box sign = Box::Row().Along(Align::Centre);
        sign.Add(Shown(parts.lead, SignLook(*parts.lead)).Size(kSign, kSign));
        content.Add(std::move(sign));
    }
    Widgets texts = parts.texts;
    if (auto name = std::ranges::find_if(texts, IsName); name != texts.end())
        std::rotate(texts.begin(), name, name + 1);
    Box signs = Box::Row(8).Along(Align::Centre);
    for (Node* text : texts) {
        if (text->GetKind() != Kind::Text) {
            signs.Add(Shown(text, text->GetKind() == kIcon ? look::kSymbol : SignLook(*text)));
        } else if (text == texts[0]) {
            // Without a sign above it the title shares the top of the card with the marks and
            // tools in the corners, so it leaves 34 free on both sides.
            Box row = Box::Row().Pad({parts.lead ? 0.f : 34.f, 0});
            row.Add(Shown(text, look::kCardTitle).Grow());
            content.Add(std::move(row));
        } else
            facts.Add(Shown(text, look::kMutedCentre));
    }
    if (!signs.IsEmpty()) content.Add(std::move(signs));
    for (Node* list : parts.lists) content.Add(ListBox(static_cast<ListBase&>(*list), Shape{.severalLists = true}));
    // Takes up the free height, so that facts, gauges and buttons stand at the bottom however
    // little is above.
    content.Add(Box::Space());

    Widgets buttons = parts.buttons;
    for (Node* group : parts.groups) {
        // A group of nothing but buttons gives them to the card, where they take part in the
        // choice of the golden one; other groups give their texts.
        if (!HoldsOnlyButtons(*group)) {
            AddFacts(*group, facts);
            continue;
        }
        for (Node* button : ShownIn(*group))
            if (button->GetKind() == Kind::Button) buttons.push_back(button);
    }
    if (!facts.IsEmpty()) content.Add(std::move(facts));
    for (Node* gauge : parts.gauges) content.Add(Shown(gauge, look::kThinGauge));

    Node* main = nullptr;
    // The first button with a caption is taken until a main action replaces it, and the first main
    // action then stays. Where the second and third of three are main actions, the second becomes
    // golden. With no main action the first keeps the place.
    for (Node* button : buttons)
        if (!CaptionOf(*button).empty() && (!main || (IsMainAction(*button) && !IsMainAction(*main)))) main = button;
    Box tools = Box::Row(8), actions = Box::Row(8);
    for (Node* button : buttons)
        if (CaptionOf(*button).empty())
            tools.Add(Shown(button, look::kSignButton));
        else
            actions.Add(Shown(button, button == main ? look::kGold : look::kBlue).Grow());
    if (!actions.IsEmpty()) content.Add(std::move(actions));
    layers.push_back(std::move(content));

    if (!tools.IsEmpty()) {
        Box corner = Box::Row().Pad(10).Along(Align::End);
        // The row puts the tools at its right end; Start, across the row, keeps them at the top.
        corner.Add(std::move(tools).Aligned(Align::Start));
        layers.push_back(std::move(corner));
    }
    Box marks = Box::Row(6).Aligned(Align::Start);
    if (parts.number) marks.Add(Shown(parts.number, look::kValue));
    for (Node* badge : parts.badges) marks.Add(Shown(badge, look::kBadge));
    if (!marks.IsEmpty()) {
        Box corner = Box::Row().Pad(10);
        corner.Add(std::move(marks));
        layers.push_back(std::move(corner));
    }
    // Lies over the buttons too. Where the cover has a text, the text is shown in its place.
    if (parts.cover) layers.push_back(Shown(parts.coverText ? parts.coverText : parts.cover, look::kCover).Grow());
    return layers;
}

}  // namespace

RowStyle::Kind KindOfRow(const Node& row, bool horizontal) {
    // The order of these questions decides: an item is a cell in any list, and a layout file for
    // the row wins over the direction of the list. Only the answer of PlaceByFile counts here;
    // HeightOfRow and ArrangeRow ask it again for the box.
    if (row.GetKind() == kItem) return RowStyle::Kind::Cell;
    if (Box placed; PlaceByFile(const_cast<Node&>(row), {}, placed)) return RowStyle::Kind::Placed;
    if (horizontal) return RowStyle::Kind::Card;
    int texts = 0;
    bool plain = true;
    for (Node* widget : row.Declared()) {
        if (IsList(*widget)) return RowStyle::Kind::Block;
        Zone zone = ZoneInRow(*widget);
        if (widget->GetKind() == Kind::Text)
            texts += zone == Zone::Body && NameOf(*widget).stem != "gain";  // stands behind its value
        else if (widget->GetKind() != Kind::Group || zone == Zone::Selection)
            plain &= zone == Zone::Nowhere;
    }
    // A caption with its value makes a Line. A third text in the body, a button or a sign makes a
    // Plate, and so does a row without texts.
    return plain && texts > 0 && texts <= 2 ? RowStyle::Kind::Line : RowStyle::Kind::Plate;
}

float HeightOfRow(const Node& row, RowStyle::Kind kind) {
    switch (kind) {
        case RowStyle::Kind::Line:
            return 25;
        case RowStyle::Kind::Plate:
        case RowStyle::Kind::Table:
            return std::ranges::any_of(row.Declared(), [](Node* part) { return part->GetKind() == kItem; }) ? 58 : 52;
        case RowStyle::Kind::Placed: {
            Box placed;
            PlaceByFile(const_cast<Node&>(row), {}, placed);
            return placed.wish.height;
        }
        default:
            // Leaves the height to the list: SetUp sets no cell height for 0.
            return 0;
    }
}

std::vector<Widgets> ColumnsOf(const Node& row) {
    std::vector<Widgets> columns;
    // An icon waits here for the next text or mark and shares its column: text, icon, text, mark
    // gives three columns, the second with two widgets. An icon with nothing after it gets no
    // column, and of two in a row the later one stays.
    Node* sign = nullptr;
    // Goes by what is declared, switched on or not, so that hiding a widget does not shift the
    // columns.
    for (Node* widget : row.Declared()) {
        if (ZoneInRow(*widget) != Zone::Body) continue;
        if (widget->GetKind() == kIcon) {
            sign = widget;
            continue;
        }
        if (widget->GetKind() != Kind::Text && widget->GetKind() != kMark) continue;
        Widgets& column = columns.emplace_back();
        if (sign) column.push_back(std::exchange(sign, nullptr));
        column.push_back(widget);
    }
    return columns;
}

// Left where it was declared, over the whole row.
static void FindUnplaced(const Node& group, Widgets& into) {
    for (Node* widget : group.Declared()) {
        // A placed widget has another parent by now, so one that still has its own group as parent
        // was left out.
        if (widget->Parent() != &group || !widget->IsSwitchedOn() || ZoneInRow(*widget) == Zone::Nowhere) continue;
        if (widget->GetKind() == Kind::Group)
            FindUnplaced(*widget, into);
        else if (widget->GetKind() != Kind::Text || !CaptionOf(*widget).empty())
            into.push_back(widget);
    }
}

void ArrangeRow(Node& row, const RowStyle& style) {
    // Cells are items, and their inside is not arranged here.
    if (style.kind == RowStyle::Kind::Cell) return;
    Parts parts = PartsOf(row);
    // The layers lie over one another in the order of the vector, the first at the bottom.
    row.SetLayout({.flow = Flow::Stack, .along = Align::Fill});
    std::vector<Box> layers;
    switch (style.kind) {
        case RowStyle::Kind::Card:
            layers = Card(parts);
            // Goes beneath the picture as well, which Card puts first.
            layers.insert(layers.begin(), Ground(parts, look::kCard));
            layers.push_back(Box::Plain(look::kCardFrame));
            row.SetClips(true);
            break;
        case RowStyle::Kind::Block: {
            Box column = Box::Column(8);
            for (Node* text : parts.texts) column.Add(Shown(text, look::kHeading));
            // Its lists stand open: the outer one scrolls.
            for (Node* list : parts.lists)
                column.Add(ListBox(static_cast<ListBase&>(*list), Shape{.severalLists = true}));
            layers.push_back(std::move(column));
            break;
        }
        case RowStyle::Kind::Line:
            layers.push_back(Line(parts));
            break;
        case RowStyle::Kind::Placed:
            PlaceByFile(row, {}, layers.emplace_back());
            break;
        case RowStyle::Kind::Caption: {
            Box column = Box::Column(1);
            // One text alone is a plain line; with more, the first becomes the head.
            for (Node* text : parts.texts)
                column.Add(
                    Shown(text, text == parts.texts[0] && parts.texts.size() > 1 ? look::kHudHead : look::kHudLine));
            layers.push_back(std::move(column));
            break;
        }
        default:
            layers.push_back(Ground(parts, look::kPlate));
            layers.push_back(style.kind == RowStyle::Kind::Table ? TableRow(row, style) : Plate(parts, style));
    }
    Build(row, layers);
    // Must follow Build, since FindUnplaced goes by the parents that the widgets have after it.
    Widgets unplaced;
    FindUnplaced(row, unplaced);
    TellLost(row, unplaced);
}

}  // namespace ui
