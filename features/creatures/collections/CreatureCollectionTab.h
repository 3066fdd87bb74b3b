/*
 * Declares a tab that shows the collections of one kind as a paged list, with controls to narrow
 * it and a side panel of totals and stats. What the player chose lives in grade, stat and
 * searched, and in the completion choice itself. The template takes its row type from the kind's
 * tables, so pets and polymorphs can share it.
 */
#pragma once
#include "features/creatures/collections/CollectionList.h"
#include "features/creatures/info/StatLines.h"
#include "features/creatures/panel/CreatureContent.h"
#include "ui/kit/Tabs.h"
#include "ui/kit/UIDynamicTab.h"
#include "views/items/ListPages.h"
#include "views/items/ShareLine.h"
#include "views/search/UISearchPanel.h"

// All collections of a kind, by grade, completion, stat and name, and what the complete ones add up to.
template <class Kind>
class CreatureCollectionTab : public CreatureContent<Kind> {
public:
    CreatureCollectionTab(CreaturePanel<Kind>& panel, const char* name);
    // The tab deals with collections and not with one selected creature, so it has no cards to
    // offer.
    bool HasCards() const override { return false; }
    void Enter() override;
    void Refresh() override;
    void Leave() override;

    UIDynamicTab gradeTab{this, "gradeTab"};
    ui::Choice completeType{this, "completeType"};
    ui::Button statSortBtn{this, "statSortBtn"};
    ui::Button searchBtn{this, "searchBtn"}, searchDeleteBtn{this, "searchDeleteBtn"};
    CollectionList<Kind> collectionList{this, "collectionList", true};
    // Must stay below collectionList, since members are built in the order they are declared and
    // this one is handed the list.
    ListPages pages{this, "pages", collectionList, 20};

    ui::Text txtTitle{this, "infoTitle", "CommonUI_0545"};
    ui::Button infoBtn{this, "infoBtn"};
    ShareLine completed{this, "completed", "CommonUI_0546"}, collected{this, "collected", "CommonUI_0547"};
    ui::Text statTitle{this, "statTitle", "CommonUI_0544"};
    StatLines statList{this, "statList"};
    ui::Text statEmptyText{this, "emptyStatText", "CommonUI_0577"};

private:
    using View = creatures::ViewOf<Kind>;
    using Tables = creatures::TablesOf<Kind>;
    using Collection = typename Tables::Collection;
    using eActorStat = projectvosk_enum::eActorStat;

    void InitGrades();
    void Filter();  // another one holds
    void ForgetCompletion() { completeType.SelectSilent(0); }
    bool IsWanted(const Collection& row, bool searchesMember) const;
    void Search();
    void SearchFor(uint32_t tid);  // a creature or a collection; 0 for none

    int grade = 0;  // 0: all
    eActorStat stat{};
    // The number alone doesn't tell a creature from a collection, which is why IsWanted takes
    // searchesMember as well.
    uint32_t searched = 0;
};
