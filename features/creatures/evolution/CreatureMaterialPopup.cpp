#include "features/creatures/evolution/CreatureMaterialPopup.h"

#include <algorithm>

#include "client/model/items/Items.h"
#include "platform/text/Format.h"
#include "ui/panel/PanelFactory.h"

static PanelFactory<UIPetEvolutionMaterial> petFactory;
static PanelFactory<UIPolymorphEvolutionMaterial> polymorphFactory;

template <class Kind>
void CreatureMaterialPopup<Kind>::AwakeInit() {
    UIBasePanel::AwakeInit();
    DimmedType = eDimmedType::Normal;
    cardList.SetColumns(0);
    cardList.SetCell({84, 84});
    closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    okBtn.OnClick(ui::Sound::Press, [this] {
        done(*place.chosen, place.serials);
        Close();
    });
}

template <class Kind>
void CreatureMaterialPopup<Kind>::LateInit(MaterialPlace<Kind> of, Done then) {
    place = std::move(of);
    done = std::move(then);
    offers.clear();
    for (const auto& alternative : place.alternatives) {
        if (alternative.row->Item) offers.push_back({alternative.row, 0});
        for (const auto& creature : alternative.fitting) offers.push_back({alternative.row, creature->Gsn});
    }
}

template <class Kind>
void CreatureMaterialPopup<Kind>::Refresh() {
    if (!place.chosen) return;
    emptyText.SetActive(offers.empty());
    cardList.Fill(int(offers.size()), [this](int at, UIPortraitCard& card) {
        const Offer& offer = offers[size_t(at)];
        if (offer.gsn) {
            const bool isChosen = std::ranges::find(place.serials, offer.gsn) != place.serials.end();
            card.Init({.cardType = creatures::TablesOf<Kind>::cardType, .gsn = offer.gsn, .isSelected = isChosen});
        } else {
            card.InitItemSlot(offer.row->Item);
            card.SetNeedHaveCountText(NetData::GetStackableItemCount(offer.row->Item), offer.row->ItemValue);
            card.SetChosen(offer.row == place.chosen);
        }
        card.OnClick(ui::Sound::Select, [this, offer] { Press(offer); });
    });
    countText.SetActive(!place.chosen->Item);
    countText.Set(platform::Format("{0:N0} / {1:N0}", place.serials.size(), uint64_t(place.chosen->ItemValue)));
    okBtn.SetInteractable(IsWhole());
}

template <class Kind>
bool CreatureMaterialPopup<Kind>::IsWhole() const {
    const Material& row = *place.chosen;
    return row.Item ? NetData::GetStackableItemCount(row.Item) >= row.ItemValue : place.serials.size() == row.ItemValue;
}

template <class Kind>
void CreatureMaterialPopup<Kind>::Press(const Offer& offer) {
    if (place.chosen != offer.row) place.serials.clear();
    place.chosen = offer.row;
    if (offer.gsn && !std::erase(place.serials, offer.gsn)) {
        if (place.serials.size() >= offer.row->ItemValue) place.serials.erase(place.serials.begin());
        place.serials.push_back(offer.gsn);
    }
    Refresh();
}

template class CreatureMaterialPopup<creatures::Pets>;
template class CreatureMaterialPopup<creatures::Polymorphs>;
