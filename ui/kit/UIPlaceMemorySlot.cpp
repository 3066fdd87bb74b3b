/*
 * Shows one kept place as a row and reports presses on the row or its teleport button by the
 * place's index on its page. Init fills the row and gives it a badge; SelectSlot and a teleport
 * press then tell, through ReddotUpdate, that the place was looked at.
 */
#include "ui/kit/UIPlaceMemorySlot.h"

#include "client/model/Model.h"
#include "client/reddot/BadgeEvents.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"

// Low enough for a whole page in the smallest window.
static const ui::LayoutFile row{"UIPlaceMemorySlot", R"(
    size   0x36
    fill   0,0   slotButton~plate
    fill   0,0   selectFrame~selected
    left   12,0  row 10  mapMarkerIcon@24 placeName~text.name 310x22
    right  8,0   teleportButton@30~button.sign
)"};

UIPlaceMemorySlot::UIPlaceMemorySlot() {
    slotButton.OnClick(ui::Sound::Press, [this] {
        if (slotFunc) slotFunc(place.index);
    });
    teleportButton.OnClick(ui::Sound::Press, [this] {
        if (teleportAct) teleportAct(place.index);
        ReddotUpdate();
    });
}

void UIPlaceMemorySlot::Init(Place to) {
    place = std::move(to);
    // An empty name is the sign of an empty place: marker and name are hidden, and SelectSlot
    // sends no update for it.
    const bool isKept = !place.name.empty();
    slotSeleter.SetActive(false);
    icon.SetActive(isKept);
    placeName.SetActive(isKept);
    placeName.SetPlain(place.name);
    teleportButton.SetActive(place.isMover);

    // The first place has no number of its own among the badge's values: 0 would stand for all.
    const int32_t value = place.index + place.page * kSlotsOfPage;
    const auto content = place.placeTap == eLocalPlaceTab::PERSONAL ? eReddotContentsType::PlaceMemory
                                                                    : eReddotContentsType::PlaceMemory_Guild;
    // Page 2, index 3 gives 23; page 0, index 0 gives INT32_MAX instead of 0.
    UIMgr::CreateReddotObject(this, {content}, {uint64_t(value ? value : INT32_MAX)});
}
void UIPlaceMemorySlot::SelectSlot(bool on) {
    slotSeleter.SetActive(on);
    if (!place.name.empty()) ReddotUpdate();
}
// Sends place.slot, not the number that Init worked out for the badge. A tab that is neither
// personal nor guild sends nothing.
void UIPlaceMemorySlot::ReddotUpdate() {
    using enum eRedDotContentsUpdateType;
    if (place.placeTap == eLocalPlaceTab::PERSONAL)
        Tell(events::PlaceMemoryUpdateByRedDot, Update, uint64_t(place.slot));
    else if (place.placeTap == eLocalPlaceTab::GUILD)
        Tell(events::PlaceGuildMemoryUpdateByRedDot, Update, uint64_t(place.slot));
}
