#pragma once
#include "platform/base/Port.h"
#include "platform/ui/Extents.h"
#include "platform/ui/ScrollArea.h"

namespace ui {

// While it answers true, lists don't scroll under the player's hand: a tutorial points at one of their rows.
inline platform::Port<bool()> HoldsLists{"HoldsLists"};

// A list of any length that makes only the rows that show, and fills them again as it scrolls.
class ListBase : public ScrollArea {
public:
    int Count() const { return count; }
    int FirstVisible() const;  // -1 when it is empty
    int EndVisible() const;    // after the last one that shows
    void ScrollTo(int index);  // to the start of the view, as far as the end allows
    void ScrollToStart();      // to where it begins
    void Refresh();            // fills what shows again
    void Refresh(int index);   // that one, if it shows
    void Clear() { SetCount(0); }
    void ShowSamples(int rows);  // as they are made, until it is filled again; for tests that look at them

    void SetHorizontal(bool to);
    void SetFromEnd(bool to);     // begins at its last entry and stays there while it grows, as a chat does
    void SetColumns(int beside);  // cells side by side across the scrolling; 0: as many as fit
    void SetCell(Vector2 size);   // 0 fills the width, or takes what the first row prefers
    void SetVarying(bool to);     // each row as long as it prefers
    void SetSharing(bool to);     // cells grow to share what room is left beside them; squares stay square
    void SetSpacing(float along, float across);
    void SetSpacing(float between) { SetSpacing(between, between); }
    void SetPadding(const Padding& to);
    int Columns() const { return columns; }
    Vector2 Cell() const { return cell; }  // as it was set
    std::span<Node* const> Rows() const;   // those that show

    // Places the members of each row after it was filled.
    void SetRowLayout(Callback<void(Node& row)> with);
    // One of them, for a look at its members; made when there is none.
    Node& SampleRow();

    bool Hears(PointerAct act) const override;

protected:
    ListBase(Node* parent, const char* name);
    virtual Node* Make() = 0;
    virtual void FillRow(int index, Node& row) = 0;
    Node* RowAt(int index) const;                    // none when it doesn't show
    void SetCount(int to);                           // stays where it is, if it can
    Vector2 Measure(float maxWidth) const override;  // with all its rows
    void OnLaidOut() override;

private:
    Node& SpareRow();
    void Build();
    void Show(int index, Node& row);
    void MeasureCells(Vector2 view);
    int ColumnsIn(float room, float& cellSize) const;
    void TakeRows(int from, int to, bool refill);
    bool MeasureRows();
    void PlaceRows();
    void Ask(bool otherSize = true);
    float Along(Vector2 of) const { return IsHorizontal() ? of.x : of.y; }
    float Across(Vector2 of) const { return IsHorizontal() ? of.y : of.x; }
    float StartOf(int line) const;  // in the content
    float Total() const;

    std::vector<Node*> rows, spare;  // rows[0] shows entry `first`
    Extents lines;
    int first = 0, count = 0, columns = 1, wantedColumns = 1, target = -1;
    Vector2 cell, spacing;
    float acrossSize = 0, builtFor = -1, room = 0, total = 0, measuredTotal = 0;
    Padding padding;
    Callback<void(Node&)> arrange;
    bool fromEnd = false, varying = false, sharing = false, building = false, stale = true, isSampled = false;
};

//     struct Row : ui::View { ui::Text title{this, "title"}; ui::Button take{this, "take"}; };
//     ui::List<Row> rows{this, "rows"};
//     rows.Fill(mails.size(), [this](int index, Row& row) { row.title.Set(mails[index].title); });
template <class Row>
class List : public ListBase {
public:
    List(Node* parent, const char* name) : ListBase(parent, name) {}
    List(Node& parent, const char* name) : ListBase(&parent, name) {}

    // The callback is kept, and asked again for every entry that comes into view.
    void Fill(int count, Callback<void(int index, Row& row)> with) {
        fill = std::move(with);
        SetCount(count);
    }
    // Rows that show, for a look at them. Their widgets are filled again when the list scrolls.
    Row* At(int index) const { return static_cast<Row*>(RowAt(index)); }
    template <class F>
    void ForEachShown(F action) const {
        for (Node* row : Rows()) action(static_cast<Row&>(*row));
    }

private:
    Node* Make() override { return new Row; }
    void FillRow(int index, Node& row) override {
        if (fill) fill(index, static_cast<Row&>(row));
    }
    Callback<void(int, Row&)> fill;
};

}  // namespace ui
