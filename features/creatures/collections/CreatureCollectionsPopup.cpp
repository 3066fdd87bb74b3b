/*
 * Fills a popup with the collections that count a given species among their members. LateInit
 * keeps the species and folds the list, and Refresh goes through the collection table anew on each
 * call. Closing the popup also closes the info popup of the same kind.
 */
#include "features/creatures/collections/CreatureCollectionsPopup.h"

#include <algorithm>

#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

static PanelFactory<UIPetCollectionInfoPanel> petFactory;
static PanelFactory<UIPolymorphCollectionInfoPanel> polymorphFactory;

template <class Kind>
void CreatureCollectionsPopup<Kind>::AwakeInit() {
    UIBasePanel::AwakeInit();
    CloseOnDimClick();
}

template <class Kind>
void CreatureCollectionsPopup<Kind>::LateInit(uint32_t of) {
    tid = of;
    collections.FoldAll();
}

template <class Kind>
void CreatureCollectionsPopup<Kind>::Refresh() {
    using Tables = creatures::TablesOf<Kind>;
    std::vector<const typename Tables::Collection*> rows;
    for (const auto* row : gamedata::All<typename Tables::Collection>())
        if (std::ranges::count(row->*Tables::members, tid)) rows.push_back(row);
    // Has to come before the move below, after which the content of rows can't be relied on.
    emptyText.SetActive(rows.empty());
    collections.Show(std::move(rows));
}

template <class Kind>
void CreatureCollectionsPopup<Kind>::Close(float delayTime) {
    UIMgr::Close<typename creatures::ViewOf<Kind>::InfoPopup>();
    UIBasePanel::Close(delayTime);
}

// The template bodies are in this .cpp, so each kind in use needs its line here to link.
template class CreatureCollectionsPopup<creatures::Pets>;
template class CreatureCollectionsPopup<creatures::Polymorphs>;
