#pragma once
#include "platform/ui/Button.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/Icon.h"
#include "ui/panel/Doors.h"

// A relic and what it does.
struct UIRelicInfoSlot : ui::View {
    UIRelicInfoSlot();
    void Init(uint32_t relic);
    void SetHold(bool isOwned) { holdText.SetActive(isOwned); }
    void SetSelect(bool isSelected) { selectObj.SetActive(isSelected); }
    void SetClickCb(platform::Callback<void(uint32_t relic)> action) { clicked = std::move(action); }

    ui::Icon relicIcon{this, "relicIcon"};
    FontColor relicNameText{this, "relicNameText"};
    ui::Text descText{this, "descText"}, holdText{this, "holdText", "CommonUI_1591"}, powerText{this, "powerText"};
    ui::Button relicBtn{this, "relicBtn"};
    ui::Group selectObj{this, "selectObj"};

private:
    uint32_t relicTid = 0;
    platform::Callback<void(uint32_t)> clicked;
};

class UIHallOfGodSelectPopup;  // one of those that a prayer brought
class UIRelicResetPopup;
class UIRelicLockPopup;
class UIRelicListPopup;

template <>
struct OpenArgs<UIRelicLockPopup> : Takes<uint32_t> {};  // the relic
template <>
struct OpenArgs<UIRelicListPopup> : Takes<uint32_t> {};  // its group in the book
