/*
 * Lays out the panel of item collections as a tree of named widgets and keeps the state behind its
 * list: the open tab, the searched item and a stat. Widgets receive their parent in their
 * initialisers, so the order of the members builds the tree. The rows hold no pointer to the
 * panel; their buttons look it up through UIMgr and call RegisterAll or SelectedBookmark with a
 * collection's tid.
 */
#pragma once
#include <optional>

#include "features/collection/UIItemCollectionSlot.h"
#include "ui/doors/Collection.h"
#include "ui/kit/Tabs.h"
#include "views/items/BatchPanel.h"
#include "views/items/ListPages.h"
#include "views/items/ShareLine.h"
#include "views/items/UICommonCombatPower.h"
#include "views/items/UINameValuePairSlot.h"

namespace projectvosk_enum {
// With its underlying type given, the enum can be held by value below without its enumerators.
enum class eActorStat : int32_t;
}

// The collections of items: a tab for each category and one for bookmarks, and what all complete ones add up to.
class UIItemCollectionPanel : public BatchPanel {
public:
    UIItemCollectionPanel() : BatchPanel({.form = Form::Full}) {}
    void AwakeInit() override;
    void LateInit(uint32_t item);
    void Refresh() override;
    void OnPanelDisable() override;

    void SearchItemAndSaveLog(uint32_t item);  // in all tabs; 0 for all items
    void SelectedBookmark(uint32_t collection);
    // A row's own button passes a list of one tid.
    void RegisterAll(std::vector<uint32_t> of);  // asks first, once a day

    ui::Text title{this, "title", "ContentsMenu_132"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Tabs categoryTab{this, "categoryTab"};
    // Members are constructed in the order they are declared, so a parent has to stand above
    // whatever names it.
    ui::Group contents{this, "contents"};

    ui::Group collections{contents, "collections"};
    ui::Group filters{collections, "filters"};
    ui::Choice completeSort{filters, "completeSort"};
    ui::Button statBtn{filters, "statBtn"}, searchBtn{filters, "searchBtn"},
        searchDeleteBtn{filters, "searchDeleteBtn"};
    ui::Group listed{collections, "listed"};
    RondoVerticalRect<UIItemCollectionSlot> collectionScroll{listed, "collectionScroll"};
    ui::Text collectionListEmpty{listed, "collectionListEmpty", "CommonUI_1847"};
    ui::Group footer{collections, "footer"};
    // Refers to both the footer and the list, so it has to stay below them.
    ListPages pages{&footer, "pages", collectionScroll, 20};
    ui::Button allRegistBtn{footer, "allRegistBtn", "Collection_AddAll"};

    ui::Group totals{contents, "totals"};
    ui::Text infoTitle{totals, "infoTitle", "ItemCollection_UI_0001"};
    ui::Button helpBtn{totals, "helpBtn"};
    ShareLine completed{totals, "completed", "CommonUI_1942"}, collected{totals, "collected", "CommonUI_0547"};
    UICommonCombatPower combatPower{totals, "combatPower"};
    ui::List<UINameValuePairSlot> collectionInfoScroll{totals, "collectionInfoScroll"};
    ui::Text collectionInfoEmpty{totals, "collectionInfoEmpty", "CommonUI_0577"};

private:
    using Collection = std::shared_ptr<ItemCollectionSlotData>;
    std::vector<Collection> OfTab(int of) const;
    bool Passes(const ItemCollectionSlotData& collection) const;  // what is searched
    void ShowTab(int to);
    void ShowList();  // anew, from its start; afterwards rows keep their places whatever becomes of them
    void ShowTabs();
    void ShowTotals();
    void Search();

    int tab = 0;
    uint32_t searched = 0;
    projectvosk_enum::eActorStat stat{};
    std::vector<uint32_t> shown;
    // Starts empty and must be filled before it is read: a row's SetSlot takes the pieces
    // themselves, not an optional.
    std::optional<CollectionPieces> pieces;
};
