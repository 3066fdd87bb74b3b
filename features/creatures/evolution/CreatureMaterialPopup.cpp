/*
 * Lets the player fill one place of an evolution, with creatures or with an item. LateInit takes
 * over the place, and each press on a card or tab changes only that own state and redraws through
 * Refresh. Nothing is reported until the OK button passes the chosen row and the serials to done.
 */
#include "features/creatures/evolution/CreatureMaterialPopup.h"

#include <algorithm>

#include "client/model/items/Items.h"
#include "gamedata/lookups/Said.h"
#include "platform/text/Format.h"
#include "ui/doors/Inventory.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;

static PanelFactory<UIPetEvolutionMaterial> petFactory;
static PanelFactory<UIPolymorphEvolutionMaterial> polymorphFactory;

template <class Kind>
void CreatureMaterialPopup<Kind>::AwakeInit() {
    UIBasePanel::AwakeInit();
    cardList.SetColumns(0);
    cardList.SetCell({84, 84});
    // Tab 0 stands for creatures and tab 1 for items; LateInit and the bool index into typeTabs
    // rely on this order.
    typeTabs.SetKeys({creatures::ViewOf<Kind>::title, "CommonUI_0516"}, [this](int tab) { Choose(tab == 1); });
    detailsBtn.OnClick(ui::Sound::Item, [this] {
        if (place.chosen && place.chosen->Item)
            UIMgr::OpenPanel<UIItemInfoPanel>(
                ItemView{.item = InvenSlotData(place.chosen->Item, uint64_t(place.chosen->ItemValue))});
    });
    okBtn.OnClick(ui::Sound::Press, [this] {
        // Picked creatures outlive a switch to the item tab, so an item row has to go out with an
        // empty list, or they would be reported along with it. Without a chosen row the popup
        // closes and reports nothing.
        if (place.chosen) done(*place.chosen, place.chosen->Item ? std::vector<uint64_t>() : place.serials);
        Close();
    });
}

template <class Kind>
void CreatureMaterialPopup<Kind>::LateInit(MaterialPlace<Kind> of, Done then) {
    place = std::move(of);
    done = std::move(then);
    if (!place.chosen) return;
    // Set silently, because Choose would replace the row that came with the place by the first of
    // its kind.
    typeTabs.SelectSilent(place.chosen->Item ? 1 : 0);
    // A kind without alternatives cannot be opened: false is index 0, true is index 1.
    for (const bool items : {false, true}) typeTabs[items].SetInteractable(!Offers(items).empty());
}

template <class Kind>
auto CreatureMaterialPopup<Kind>::Offers(bool items) const -> Alternatives {
    // Filters a copy, so place.alternatives stays whole for the other tab.
    Alternatives offers = place.alternatives;
    std::erase_if(offers, [items](const auto& one) { return bool(one.row->Item) != items; });
    return offers;
}

// What was chosen of the creatures is still there when one comes back to them.
template <class Kind>
void CreatureMaterialPopup<Kind>::Choose(bool items) {
    // The first row of the kind becomes the chosen one. If the kind has none, the old row stays
    // and Refresh shows its kind again.
    if (const auto offers = Offers(items); !offers.empty()) place.chosen = offers[0].row;
    Refresh();
}

template <class Kind>
void CreatureMaterialPopup<Kind>::Refresh() {
    if (!place.chosen) return;
    const bool items = place.chosen->Item;
    // The creatures of all the alternatives stand in one list, while items get one card for each
    // row.
    std::vector<uint64_t> serials;
    const auto offers = Offers(items);
    for (const auto& offer : offers)
        for (const auto& creature : offer.fitting) serials.push_back(creature->Gsn);
    const int count = int(items ? offers.size() : serials.size());
    // Captures the lists by copy, since the local ones end with this method.
    cardList.Fill(count, [=, this](int at, UIPortraitCard& card) {
        items ? ShowItem(*offers[size_t(at)].row, card) : ShowCreature(serials[size_t(at)], card);
    });
    emptyText.SetActive(!count);

    // With an ItemValue of 3 and two serials the place is not full and the text ends in (2 / 3); a
    // third serial changes both text and colour.
    const bool isFull = place.serials.size() >= place.chosen->ItemValue;
    situationText.SetActive(!items);
    detailsBtn.SetActive(items);
    situationText.SetText(platform::Format("{0} ({1:N0} / {2:N0})",
                                           GetLocaleByTid(isFull ? "CommonUI_1685" : "CommonUI_1686"),
                                           place.serials.size(), uint64_t(place.chosen->ItemValue)));
    situationText.OnColorChanger(isFull ? 2 : 0);
}

template <class Kind>
void CreatureMaterialPopup<Kind>::ShowItem(const Material& row, UIPortraitCard& card) {
    card.InitItemSlot(row.Item);
    card.SetNeedHaveCountText(NetData::GetStackableItemCount(row.Item), row.ItemValue);
    // Compares addresses, so chosen must point at the same row object as the offers do, not at a
    // copy of it.
    card.SetChosen(&row == place.chosen);
    card.OnClick(ui::Sound::Select, [this, &row] {
        place.chosen = &row;
        Refresh();
    });
}

template <class Kind>
void CreatureMaterialPopup<Kind>::ShowCreature(uint64_t gsn, UIPortraitCard& card) {
    const bool isChosen = std::ranges::count(place.serials, gsn);
    card.Init({.cardType = creatures::TablesOf<Kind>::cardType,
               .gsn = gsn,
               .isSelected = isChosen,
               .noticeText = std::string(isChosen ? GetLocaleByTid("CommonUI_0578") : "")});
    card.OnClick(ui::Sound::Select, [this, gsn] {
        // A press toggles: erase returns 0 if the serial was not picked, and only then is it
        // added. A full place refuses it and skips the redraw, as nothing changed.
        if (!std::erase(place.serials, gsn)) {
            if (place.serials.size() >= place.chosen->ItemValue) return UIMgr::Refuse(said::NoMoreNeeded);
            place.serials.push_back(gsn);
        }
        Refresh();
    });
}

// The member templates are defined in this file, so each kind has to be instantiated here; a
// further kind without such a line would not link.
template class CreatureMaterialPopup<creatures::Pets>;
template class CreatureMaterialPopup<creatures::Polymorphs>;
