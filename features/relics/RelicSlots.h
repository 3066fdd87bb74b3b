#pragma once
#include "client/model/collections/Relics.h"
#include "platform/ui/Motion.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/Item.h"
#include "ui/kit/OneRequest.h"

// A relic's sign in the frame of its grade. A press does what it was told to; without that it is the row's.
class UIRelicObject : public ui::Item {
public:
    using Item::Item;
    void Init(uint32_t relic);
    void SetClickAction(platform::Callback<void()> action);
    bool Hears(ui::PointerAct act) const override { return hasAction && Item::Hears(act); }

private:
    bool hasAction = false;
};

// A relic and what it does.
struct UIRelicInfoSlot : ui::View {
    UIRelicInfoSlot();
    void Init(uint32_t relic);
    void SetHold(bool isOwned) { holdText.SetActive(isOwned); }
    void SetSelect(bool isSelected) { selectObj.SetActive(isSelected); }
    void SetClickCb(platform::Callback<void(uint32_t relic)> action) { clicked = std::move(action); }

    UIRelicObject relicObj{this, "relicObj"};
    FontColor relicNameText{this, "relicNameText"};
    ui::Text descText{this, "descText"}, holdText{this, "holdText", "CommonUI_1591"}, powerText{this, "powerText"};
    ui::Button relicBtn{this, "relicBtn"};
    ui::Group selectObj{this, "selectObj"};

private:
    uint32_t relicTid = 0;
    platform::Callback<void(uint32_t)> clicked;
};

// One of the player's relics, or the place for the next.
class UIHallOfGodListSlot : public ui::View {
public:
    UIHallOfGodListSlot();
    void Init(const NetData::PrayRelicData& data, bool isSelected, platform::Callback<void(uint32_t relic)> onClick);
    void InitLocaleGroup();

private:
    void Show(bool isRelic);
    void SwitchLock();

    uint32_t relic = 0;
    bool isLocked = false;
    platform::Callback<void(uint32_t)> clicked;
    UIRelicObject relicObj{this, "relicObj"};
    FontColor nameText{this, "nameText"};
    ui::Text statText{this, "statText"};
    ui::Button lockBtn{this, "lockBtn", "CommonUI_1600"}, rowBtn{this, "rowBtn"};
    ui::Group selectObj{this, "selectObj"};
    OneRequest asking{[this] { lockBtn.SetInteractable(!asking); }};
};

// A kind of relic: the best way to see what is still missing.
class UIHallOfGodBookSlot : public ui::View {
public:
    UIHallOfGodBookSlot();
    void Init(uint32_t bookGroup, uint32_t grade);

private:
    uint32_t group = 0;
    ui::Icon relicIcon{this, "relicIcon"};
    FontColor nameText{this, "nameText"};
    ui::Text holdText{this, "holdText"};
    ui::Button rowBtn{this, "rowBtn"};
};

// In the middle of the ring: the chosen relic's grade. Light spreads from it when a relic comes, and is drawn into it
// when they go.
class UIHallOfGodOrigin : public ui::View {
public:
    UIHallOfGodOrigin(Node* parent, const char* name);
    UIHallOfGodOrigin(Node& parent, const char* name) : UIHallOfGodOrigin(&parent, name) {}
    void Init(uint32_t grade, bool needEffect = false, bool needRemoveEffect = false);

private:
    ui::Icon mainImg{this, "mainImg"}, light{this, "light"};
    ui::Tween spreading, fading;
};
