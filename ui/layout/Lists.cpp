/*
 * Turns a list widget into a box for a panel and tells the list how to arrange its rows. ListBox
 * picks a kind from the sample row, and from the kind a height, spacing and room for the scroll
 * bar; TableBox does the same for a table and measures its columns. Both end in SetUp, which hands
 * the list a RowLayout to call on its rows. The style inside it is shared by these rows, so what
 * one long text teaches rearranges the others.
 */
#include "ui/layout/Lists.h"

#include <algorithm>
#include <memory>

#include "platform/ui/Text.h"
#include "ui/kit/Kinds.h"
#include "ui/theme/Looks.h"

namespace ui {
namespace {

constexpr float kScrollBar = 12;  // room beside what scrolls
// A list among others stands open, unless it is long.
constexpr int kMostOpenRows = 60;
constexpr float kLongList = 320;
constexpr float kLeastCell = 62, kLeastCard = 230;

// Arranges the rows of one list as they are filled. What a row teaches counts for all.
class RowLayout {
public:
    RowLayout(ListBase& list, RowStyle style) : list(list), style(std::move(style)) {}

    void operator()(Node& row) {
        if (Learn(row))
            for (Node* other : list.Rows())
                if (other) ArrangeRow(*other, style);  // some may still be in the making
        ArrangeRow(row, style);
    }

private:
    // Answers whether the other rows look different now.
    bool Learn(const Node& row) {
        bool changed = false;
        if (style.kind == RowStyle::Kind::Plate)
            for (Node* text : row.Declared()) {
                // A text is remembered by its stem, so one caption longer than kLongText makes the
                // text of that name long in all rows, even where it is short, and it stays so.
                if (text->GetKind() != Kind::Text || CaptionOf(*text).size() <= RowStyle::kLongText) continue;
                const std::string& name = NameOf(*text).stem;
                if (std::ranges::find(style.longTexts, name) != style.longTexts.end()) continue;
                style.longTexts.push_back(name);
                changed = true;
            }
        return changed;
    }

    ListBase& list;
    RowStyle style;
};

void SetUp(ListBase& list, RowStyle style) {
    // A cell height that the list already has wins over the one from HeightOfRow. The style then
    // takes the list's height, because Plate sizes items by it, so this must come before the
    // RowLayout gets the style.
    if (style.height > 0 && list.Cell().y == 0) list.SetCell({list.Cell().x, style.height});
    style.height = list.Cell().y;
    list.SetRowLayout(RowLayout(list, std::move(style)));
}

}  // namespace

int CountColumns(Node& list) { return int(ColumnsOf(static_cast<ListBase&>(list).SampleRow()).size()); }

Box ListBox(ListBase& list, const Shape& shape) {
    RowStyle style;
    style.kind = KindOfRow(list.SampleRow(), list.IsHorizontal());
    // Must come before HeightOfRow: a Line would be 25 high, while a Caption gets 0 and keeps the
    // list's own cell.
    if (shape.form == Form::Hud && style.kind == RowStyle::Kind::Line) style.kind = RowStyle::Kind::Caption;
    style.height = HeightOfRow(list.SampleRow(), style.kind);
    switch (style.kind) {
        case RowStyle::Kind::Cell:
            if (list.Cell().x == 0) list.SetCell({kLeastCell, kLeastCell});
            if (list.Columns() == 1) list.SetColumns(0);
            list.SetSharing(true);
            list.SetSpacing(6);
            break;
        case RowStyle::Kind::Card:
            if (list.Cell().x == 0) list.SetCell({kLeastCard, 0});
            list.SetSharing(true);
            list.SetSpacing(16);
            if (list.IsHorizontal()) list.SetPadding({0, 0, 0, kScrollBar});
            break;
        case RowStyle::Kind::Caption:
            list.SetSpacing(6);
            list.SetVarying(true);
            break;
        case RowStyle::Kind::Line:
            list.SetSpacing(0);
            break;
        case RowStyle::Kind::Block:
            list.SetSpacing(18);
            list.SetVarying(true);
            break;
        default:
            list.SetSpacing(list.Columns() > 1 ? 8 : 6);
    }
    // Copied, not moved: the kind is asked again just below.
    SetUp(list, style);
    Box box = Shown(&list, look::kList);
    if (style.kind == RowStyle::Kind::Cell && list.IsHorizontal() && shape.IsDialog()) {
        box.wish.Aligned(Align::Centre);  // as far as they go
        list.SetPadding({0, 0, 0, kScrollBar});
    } else if (shape.ListsScroll()) {
        // Takes the height that is left. A list that does not scroll stands open up to 60 rows,
        // and from 61 on is 320 high.
        box.wish.grow = 1;
        if (!list.IsHorizontal()) list.SetPadding({0, 0, kScrollBar, 0});
    } else if (list.Count() > kMostOpenRows)
        box.wish.height = kLongList;
    return box;
}

Box TableBox(ListBase& list, const Widgets& heads) {
    constexpr float kMargin = 20;
    RowStyle style;
    style.kind = RowStyle::Kind::Table;
    style.height = HeightOfRow(list.SampleRow(), style.kind);

    auto columns = ColumnsOf(list.SampleRow());
    // The 26 on the right is the 14 that TableRow pads plus the 12 beside the scrolling rows, so
    // heads and cells span the same width.
    Box line = Box::Row(0, look::kHeads).Pad({14, 0, 26, 0}).Height(32);
    for (size_t at = 0; at < heads.size(); ++at) {
        // The same rule as in TableRow, so that a head is aligned like its cells.
        bool first = at == 0 || (at < columns.size() && columns[at].size() > 1);
        Box& cell = line.Add(Box::Row().Along(first ? Align::Start : Align::Centre).Grow());
        cell.Add(Shown(heads[at], look::kColumnHead));
        style.columns.push_back(heads[at]->Preferred().x + kMargin);
    }
    // The widest cell of what shows now.
    for (Node* row : list.Rows()) {
        auto cells = ColumnsOf(*row);
        for (size_t at = 0; at < cells.size() && at < style.columns.size(); ++at) {
            // A sign counts as 40. A head 50 wide asks for 70; a cell with a sign and a text 70
            // wide asks for 20 + 40 + 70 = 130, so the column gets 130. Rows filled later do not
            // widen it.
            float width = kMargin;
            for (Node* part : cells[at]) width += part->GetKind() == Kind::Text ? part->Preferred().x : 40;
            style.columns[at] = std::max(style.columns[at], width);
        }
    }
    // The line holds one box for each head, so both share an index. This must run before SetUp
    // takes the style and the table takes the line.
    for (size_t at = 0; at < heads.size(); ++at) line.boxes[at].wish.minWidth = style.columns[at];
    list.SetSpacing(3);
    list.SetPadding({0, 0, kScrollBar, 0});
    SetUp(list, std::move(style));

    Box table = Box::Column(4).Grow();
    table.Add(std::move(line));
    table.Add(Shown(&list, look::kList).Grow());
    return table;
}

}  // namespace ui
