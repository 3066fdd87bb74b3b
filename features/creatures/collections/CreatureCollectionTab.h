#pragma once
#include <set>

#include "features/creatures/info/StatLines.h"
#include "features/creatures/panel/CreatureContent.h"
#include "platform/ui/InputField.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/Tabs.h"
#include "views/creatures/UIPortraitCard.h"

// A set of creatures, and what it gives to whoever had all of them.
struct CollectionInfoSlot : ui::View {
    FontColor nameText{this, "nameText"}, optionText{this, "optionText"}, countText{this, "countText"};
    ui::List<UIPortraitCard> members{this, "members"};
};

// All collections of a kind, and what the complete ones add up to.
template <class Kind>
class CreatureCollectionTab : public CreatureContent<Kind> {
public:
    CreatureCollectionTab(CreaturePanel<Kind>& panel, const char* name);
    bool HasCards() const override { return false; }
    void Enter() override;
    void Refresh() override;
    void Leave() override;

    ui::Choice completeType{this, "completeType"};
    ui::InputField searchInput{this, "searchInput"};
    ui::List<CollectionInfoSlot> collectionList{this, "collectionList"};
    ui::Text statTitle{this, "statTitle", "CommonUI_0544"};
    StatLines statList{this, "statList"};
    ui::Text statEmptyText{this, "emptyStatText", "CommonUI_0577"};
    ui::Text countText{this, "countText"};

private:
    using View = creatures::ViewOf<Kind>;
    using Tables = creatures::TablesOf<Kind>;
    using Collection = typename Tables::Collection;
    bool IsWanted(const Collection& row) const;
    void ShowRow(const Collection& row, CollectionInfoSlot& slot);
};
