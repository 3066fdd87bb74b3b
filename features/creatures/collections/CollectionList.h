#pragma once
#include <set>

#include "features/creatures/KindViews.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/RondoRect.h"
#include "views/creatures/UIPortraitCard.h"

// A set of creatures, and what it gives to whoever had all of them. Its members fold out.
struct CollectionInfoSlot : ui::View {
    ui::Group head{this, "head"};
    ui::Button rowBtn{head, "rowBtn"};
    ui::Icon arrow{head, "arrow"};
    FontColor nameText{head, "nameText"}, countText{head, "countText"}, optionText{head, "optionText"};
    ui::List<UIPortraitCard> members{this, "members"};
};

// Collections, the complete ones first. Those that were folded out stay so while the list scrolls.
template <class Kind>
class CollectionList : public RondoVerticalRect<CollectionInfoSlot> {
public:
    using Collection = typename creatures::TablesOf<Kind>::Collection;
    CollectionList(ui::Node* parent, const char* name, bool coversBehind);

    void Show(std::vector<const Collection*> rows);
    void FoldAll() { open.clear(); }

private:
    void ShowRow(const Collection& row, CollectionInfoSlot& slot);
    std::vector<const Collection*> rows;
    std::set<uint32_t> open;  // ids
    bool coversBehind;        // what lies behind a member's window
};
