#pragma once
#include "platform/ui/Button.h"
#include "ui/kit/Icon.h"

enum class eLocalPlaceTab : int32_t { NONE, PERSONAL, GUILD, MAX };

// A place in the list of those that one can return to: one's own, or the guild's.
struct UIPlaceMemorySlot : ui::View {
    static constexpr int kSlotsOfPage = 10;

    ui::Button slotButton{this, "slotButton"};
    ui::Effect slotSeleter{this, "selectFrame"};
    ui::Icon icon{this, "mapMarkerIcon"};
    ui::Text placeName{this, "placeName"};
    ui::Button teleportButton{this, "teleportButton"};

    struct Place {
        eLocalPlaceTab placeTap = eLocalPlaceTab::PERSONAL;
        int32_t page = 0, index = 0;  // on its page
        int32_t slot = 0;
        std::string name{};  // empty: nothing is kept here yet
        bool isMover = false;
    };
    UIPlaceMemorySlot();
    void Init(Place to);
    void SetSlotFunc(platform::Callback<void(int index)> func) { slotFunc = std::move(func); }
    void SetTeleportFunc(platform::Callback<void(int index)> func) { teleportAct = std::move(func); }
    void SelectSlot(bool on);
    int32_t GetSlot() const { return place.slot; }
    void ReddotUpdate();  // it was looked at

private:
    Place place;
    platform::Callback<void(int index)> slotFunc, teleportAct;
};
