/*
 * Shows a list of any length through a handful of row nodes that are filled again for other
 * entries as the view moves. The setters only store a value and mark the list through Ask; the
 * work waits for OnLaidOut, where Build measures the cells, picks the lines in view, lets TakeRows
 * hand out and fill the nodes, and ends with PlaceRows. `lines` holds the length of each line with
 * its spacing, and offsets, totals and places are worked out from it. `rows` and `spare` share the
 * nodes between them, with rows[0] showing entry `first`.
 */
#include "platform/ui/List.h"

#include <algorithm>
#include <cmath>
#include <exception>

#include "platform/base/Log.h"

namespace ui {

ListBase::ListBase(Node* parent, const char* name) : ScrollArea(parent, name, Kind::List) { SetFlick(500); }

// ---- settings

void ListBase::Ask(bool otherSize) {
    // Tells the layouts above that the preferred size may differ; AskLayout alone marks no more
    // than this list's own place.
    if (otherSize) ContentChanged();
    stale = true;
    // No view is this wide, so the next Build measures the cells and resets the lines.
    builtFor = -1;
    AskLayout();
}

void ListBase::SetHorizontal(bool to) {
    SetDirections(to, !to);
    Ask();
}

void ListBase::SetFromEnd(bool to) {
    if (std::exchange(fromEnd, to) != to) Ask();
}

void ListBase::SetColumns(int beside) {
    if (std::exchange(wantedColumns, beside) == beside) return;
    if (builtFor < 0) columns = std::max(1, beside);  // known before it was laid out
    Ask();
}

void ListBase::SetCell(Vector2 size) {
    if (std::exchange(cell, size) != size) Ask();
}

void ListBase::SetVarying(bool to) {
    varying = to;
    Ask();
}

void ListBase::SetSharing(bool to) {
    if (std::exchange(sharing, to) != to) Ask();
}

void ListBase::SetSpacing(float along, float across) {
    // x is along the scrolling and y across it, whichever way the list runs, so spacing is read
    // directly where sizes go through Along and Across.
    spacing = {along, across};
    Ask();
}

void ListBase::SetPadding(const Padding& to) {
    padding = to;
    Ask();
}

void ListBase::SetCount(int to) {
    isSampled = false;
    // Rows are filled again even when the count is the same, since the entries behind them may
    // differ. A negative count becomes 0.
    Ask(std::exchange(count, std::max(0, to)) != count);
}

void ListBase::ShowSamples(int rows) {
    SetCount(rows);
    // Has to follow SetCount, which clears it.
    isSampled = true;
}

void ListBase::Refresh() {
    // builtFor stays, so the line lengths measured so far are kept and only the filling is
    // repeated.
    stale = true;
    AskLayout();
}

void ListBase::Refresh(int index) {
    if (Node* row = RowAt(index)) Show(index, *row);
}

void ListBase::SetRowLayout(Callback<void(Node& row)> with) {
    arrange = std::move(with);
    Ask();
}

Node& ListBase::SampleRow() { return rows.empty() ? SpareRow() : *rows[0]; }

// The node stays in `spare` and is owned by `content`, so a later TakeRows may put it to use as an
// ordinary row.
Node& ListBase::SpareRow() {
    if (spare.empty()) {
        spare.push_back(Make());
        content.Adopt(spare.back());
        spare.back()->SetActive(false);
    }
    return *spare.back();
}

// A row that throws is logged and left as far as it got, so that the rest of the list is still
// built. When FillRow throws, `arrange` is skipped for that row.
void ListBase::Show(int index, Node& row) {
    try {
        if (!isSampled) FillRow(index, row);
        if (arrange) arrange(row);
    } catch (const std::exception& error) {
        platform::Log::Error("ui", "row {} of {} failed: {}", index, Name(), error.what());
    }
}

void ListBase::ScrollTo(int index) {
    if (index < 0 || index >= count) {
        platform::Log::Warning("ui", "invalid index {} in {}", index, Name());
        return;
    }
    StopMovement();
    // Only remembered here: Build turns it into an offset once the lines are measured, and clears
    // it.
    target = index;
    AskLayout();
}

void ListBase::ScrollToStart() {
    if (count) ScrollTo(fromEnd ? count - 1 : 0);
}

bool ListBase::Hears(PointerAct act) const {
    switch (act) {
        case PointerAct::BeginDrag:
        case PointerAct::Drag:
        case PointerAct::Wheel:
            return ScrollArea::Hears(act) && !HoldsLists();
        default:
            return ScrollArea::Hears(act);
    }
}

// ---- what shows

std::span<Node* const> ListBase::Rows() const {
    // Carries out a pending layout first, so that the rows match the latest settings. The span
    // holds until the rows are next exchanged.
    SettleNow();
    return rows;
}

Node* ListBase::RowAt(int index) const {
    SettleNow();
    return index >= first && index < first + int(rows.size()) ? rows[size_t(index - first)] : nullptr;
}

int ListBase::FirstVisible() const {
    SettleNow();
    if (!count) return -1;
    float before = IsHorizontal() ? padding.left : padding.top;
    // Half a unit is added so that an offset which rounding left just short of a line's start
    // counts as that line.
    return std::min(count - 1, lines.At(Along(offset) - before + 0.5f) * columns);
}

int ListBase::EndVisible() const {
    SettleNow();
    return first + int(rows.size());
}

// ---- building

// Texts of a row that was placed break there.
static float LengthOf(const Node& row) { return row.SizeDelta().x > 0 ? row.SizeDelta().x : 0; }

void ListBase::OnLaidOut() {
    Build();
    ScrollArea::OnLaidOut();
}

int ListBase::ColumnsIn(float room, float& cellSize) const {
    cellSize = Across(cell);
    // Cells have one gap fewer than their number, so one spacing is added to the room before
    // dividing. With room 320, cells of 100 and spacing 10 this is 330.01 / 110, which gives 3;
    // the 0.01 keeps rounding from losing the last one.
    int fit = wantedColumns > 0 ? wantedColumns
              : cellSize > 0    ? std::max(1, int((room + spacing.y + 0.01f) / (cellSize + spacing.y)))
                                : 1;
    // Shares out the room without its gaps: room 350 with three cells and spacing 10 makes each
    // 110 wide.
    if (cellSize <= 0 || sharing) cellSize = (room - spacing.y * float(fit - 1)) / float(fit);
    return fit;
}

Vector2 ListBase::Measure(float maxWidth) const {
    if (!count) return {};
    Vector2 around{padding.left + padding.right, padding.top + padding.bottom};
    float cellSize = Across(cell), length = Along(cell), spare = maxWidth - around.x;
    int beside = IsHorizontal() ? std::max(1, wantedColumns) : ColumnsIn(std::max(1.f, spare), cellSize);
    if (sharing && cell.x == cell.y && cell.x > 0) length = cellSize;
    if (length <= 0 || (IsHorizontal() && cellSize <= 0)) {
        // Measuring may need a row that doesn't exist yet, so this const method has to be able to
        // make and fill one.
        auto& self = const_cast<ListBase&>(*this);
        Node& row = self.SampleRow();
        // A row on show is already filled; just the spare one needs an entry to be measured by.
        if (rows.empty()) self.Show(0, row);
        Vector2 size = row.Preferred(IsHorizontal() ? 0 : cellSize);
        if (length <= 0) length = Along(size);
        if (IsHorizontal() && cellSize <= 0) {
            cellSize = size.y;
            for (const Node* other : rows) cellSize = std::max(cellSize, other->Preferred(LengthOf(*other)).y);
        }
    }
    float side = cellSize * float(beside) + spacing.y * float(beside - 1);
    // `total` already includes the padding, which is added back below. Otherwise the lines are
    // rounded up: 10 entries in 3 columns are 4 lines, and with length 50 and spacing 10 they take
    // 4 * 60 - 10 = 230.
    float all = varying && total > 0 && builtFor > 0
                    ? total - Along(around)
                    : (length + spacing.x) * float((count + beside - 1) / beside) - spacing.x;
    return (IsHorizontal() ? Vector2{all, side} : Vector2{side, all}) + around;
}

void ListBase::MeasureCells(Vector2 view) {
    float sides = IsHorizontal() ? padding.top + padding.bottom : padding.left + padding.right;
    columns = ColumnsIn(Across(view) - sides, acrossSize);

    float length = Along(cell);
    if (length <= 0 && count) {
        // The rows that show stay what they are: one of them may be under the player's finger.
        Node& row = first == 0 && !rows.empty() ? *rows[0] : SpareRow();
        Show(0, row);
        length = Along(row.Preferred(IsHorizontal() ? 0 : acrossSize));
        if (length < 1) length = std::max(1.f, Along(view));  // not arranged yet: one is enough, not a row a pixel
    }
    if (sharing && cell.x == cell.y && cell.x > 0) length = acrossSize;
    // Lines stretch to fill the view, but to no more than twice their length. For a view of 430,
    // four entries and spacing 10 the share is 100: a length of 80 becomes 100, one of 40 stops at
    // 80.
    if (sharing && IsHorizontal() && count && cell.x != cell.y) {
        float share = (Along(view) - spacing.x * float(count - 1)) / float(count);
        length = std::clamp(share, length, 2 * length);
    }
    lines.Reset((count + columns - 1) / columns, length + spacing.x);
}

float ListBase::Total() const {
    float around = IsHorizontal() ? padding.left + padding.right : padding.top + padding.bottom;
    // Each line counts a spacing after it, so the one behind the last line is taken off.
    return count ? float(lines.Total()) - spacing.x + around : 0;
}

float ListBase::StartOf(int line) const {
    return float(lines.Start(line)) + (IsHorizontal() ? padding.left : padding.top);
}

void ListBase::Build() {
    Vector2 view = Size();
    // Filling or measuring rows may lead back here, which `building` stops. A view without size
    // returns before `stale` is cleared, so the filling is still due later.
    if (building || view.x <= 0 || view.y <= 0) return;
    struct Building {
        bool& flag;
        explicit Building(bool& flag) : flag(flag) { flag = true; }
        ~Building() { flag = false; }
    } guard(building);

    bool refill = std::exchange(stale, false);
    float before = IsHorizontal() ? padding.left : padding.top, ahead = 0;
    // Compares with the total and room of the last build, so it must come before both are
    // replaced. On the first build both are 0, which counts as being at the end, and so a list
    // from the end opens there.
    bool isAtEnd = fromEnd && Along(offset) >= total - room - 1;
    bool changed = std::exchange(room, Along(view)) != Along(view) || refill;
    if (builtFor != Across(view)) {
        // Lines of their own length are measured anew. What stood at the view's start comes back there.
        if (varying && target < 0 && !isAtEnd && Along(offset) > 0) {
            int line = lines.At(Along(offset) - before);
            target = line * columns;
            ahead = Along(offset) - (StartOf(line) - before);
        }
        builtFor = Across(view);
        MeasureCells(view);
    }
    if (isAtEnd && changed && target < 0 && !IsDragging()) target = count - 1;
    // Rows of their own length show only once they are filled how many fit.
    for (int round = 0; round < 16; ++round) {
        // Each round aims, picks rows and measures them; a changed length alters how many fit, so
        // it goes again, 16 times at most.
        total = Total();
        float most = std::max(0.f, total - room);
        if (target >= 0 && count) {
            float at = std::clamp(StartOf(std::min(target, count - 1) / columns) - before + ahead, 0.f, most);
            Move(IsHorizontal() ? Vector2{at, 0} : Vector2{0, at});
        }
        float at = std::clamp(Along(offset), 0.f, most);
        // The 0.01 leaves out a line that begins exactly where the view ends: a view of 120 over
        // lines of 60 takes two, not three.
        int from = lines.At(at - before), to = lines.At(at - before + room - 0.01f) + 1;
        TakeRows(from * columns, std::min(count, to * columns), refill);
        // Later rounds fill just the rows that newly come in.
        refill = false;
        if (!varying || !MeasureRows()) break;
    }
    target = -1;
    content.SetSizeDelta(IsHorizontal() ? Vector2{total, 0} : Vector2{0, total});
    PlaceRows();
    if (IsHorizontal() && !varying && cell.y <= 0) {
        float highest = 0;  // of those side by side; it says how high they would like to be
        for (const Node* row : rows) highest = std::max(highest, row->Preferred(LengthOf(*row)).y);
        // Reported only when the height is new and more than the cells have, so that the layout it
        // causes doesn't ask again without end. For varying lists measuredTotal holds the total
        // instead.
        if (std::exchange(measuredTotal, highest) != highest && highest > acrossSize + 1) ContentChanged();
    }
    // Waits until the rounds are over, as a row dropped in one may be taken up in the next.
    for (Node* row : spare) row->SetActive(false);
    if (varying && std::exchange(measuredTotal, total) != total) ContentChanged();
}

// Entries that stay in view keep their node. Going from entries 0 to 4 to entries 2 to 6, the
// nodes of 2, 3 and 4 stay, and those of 0 and 1 are filled for 5 and 6.
void ListBase::TakeRows(int from, int to, bool refill) {
    if (!refill && from == first && to - from == int(rows.size())) return;
    std::vector<Node*> now(size_t(std::max(0, to - from)), nullptr);
    for (size_t i = 0; i < rows.size(); ++i) {
        int index = first + int(i);
        if (index >= from && index < to)
            now[size_t(index - from)] = rows[i];
        else
            spare.push_back(rows[i]);
    }
    rows = std::move(now);
    first = from;
    for (int index = from; index < to; ++index) {
        Node*& row = rows[size_t(index - from)];
        if (row && !refill) continue;
        if (!row && !spare.empty()) {
            row = spare.back();
            spare.pop_back();
        }
        if (!row) {
            row = Make();
            content.Adopt(row);
        }
        row->SetActive(true);
        Show(index, *row);
    }
}

// Answers whether a row is longer or shorter than was thought. What stands before the view doesn't push it away.
bool ListBase::MeasureRows() {
    bool changed = false;
    float before = IsHorizontal() ? padding.left : padding.top;
    int atTop = lines.At(Along(offset) - before);
    float moved = 0;
    // The first row begins a line, because Build passes a multiple of `columns`, so each step
    // covers one line. Its longest row sets the length.
    for (size_t i = 0; i < rows.size(); i += size_t(columns)) {
        float length = 0;
        for (size_t k = i; k < std::min(rows.size(), i + size_t(columns)); ++k)
            length = std::max(length, Along(rows[k]->Preferred(IsHorizontal() ? 0 : acrossSize)));
        int line = (first + int(i)) / columns;
        float was = lines.Length(line);
        if (!lines.Set(line, length + spacing.x)) continue;
        changed = true;
        if (line < atTop) moved += length + spacing.x - was;
    }
    // A line before the one at the view's start shifts the offset by as much as it changed. With a
    // target set, Build moves there itself in the next round.
    if (moved != 0 && target < 0) Move(offset + (IsHorizontal() ? Vector2{moved, 0} : Vector2{0, moved}));
    return changed;
}

void ListBase::PlaceRows() {
    float side = IsHorizontal() ? padding.top : padding.left;
    for (size_t i = 0; i < rows.size(); ++i) {
        int index = first + int(i), line = index / columns;
        float along = StartOf(line), length = lines.Length(line) - spacing.x;
        float across = side + float(index % columns) * (acrossSize + spacing.y);
        rows[i]->Place(IsHorizontal() ? Rect{along, across, length, acrossSize}
                                      : Rect{across, along, acrossSize, length});
    }
}

}  // namespace ui
