/*
 * Turns a scrolling list into numbered pages. Both the arrows and the list's own scrolling end in
 * Update, which works out the page from where the list stands, so no page number is stored.
 */
#include "views/items/ListPages.h"

#include <algorithm>

#include "ui/layout/LayoutFile.h"

static const ui::LayoutFile layout{"ListPages", R"(
    size    0x40
    centre  0,0  row 12  previousPageBtn~button.mini @36 pageText~text.cell 80x30 nextPageBtn~button.mini @36
)"};

ListPages::ListPages(ui::Node* parent, const char* name, ui::ListBase& list, int perPage)
    : PageTurner(parent, name), perPage(perPage), list(list) {
    OnTurn([this](int by) { Turn(by); });
    list.OnScroll([this] { Update(); });
}

// Rounds up, so 45 rows at 20 a page make 3 pages; an empty list still counts as one.
int ListPages::Count() const { return std::max(1, (list.Count() + perPage - 1) / perPage); }

// The last one may be too short to begin at the top.
int ListPages::Page() const {
    // At the very end the top row may belong to an earlier page, so what is left to scroll
    // decides, with half a unit of tolerance for rounding.
    const ui::Vector2 rest = list.content.Size() - list.Size() - list.Offset();
    if (list.NeedsScrolling() && rest.x < 0.5f && rest.y < 0.5f) return Count() - 1;
    return std::max(0, list.FirstVisible()) / perPage;
}

void ListPages::Turn(int by) {
    list.ScrollTo(std::clamp(Page() + by, 0, Count() - 1) * perPage);
    Update();
}

void ListPages::Update() { Show(uint64_t(Page()), uint64_t(Count())); }
