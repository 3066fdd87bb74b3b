#pragma once
#include "platform/ui/List.h"
#include "views/items/PageTurner.h"

// The pages of a long list, which scrolls as one: the number follows the scrolling, and the arrows jump.
//
//     ListPages pages{this, "pages", slots, 7};
struct ListPages : PageTurner {
    ListPages(ui::Node* parent, const char* name, ui::ListBase& list, int perPage);

    void Update();      // after the list was filled
    void Turn(int by);  // what the arrows do, unless OnTurn names something else
    int Page() const;   // from 0 on
    int Count() const;

    const int perPage;

private:
    ui::ListBase& list;
};
