#pragma once
#include "features/places/PlaceSet.h"
#include "ui/doors/Places.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/OneRequest.h"
#include "ui/panel/UIBasePanel.h"

// The places that the player or its guild has saved, ten a page. A press chooses one; in move mode the next press says
// where it goes, also on another page.
class UIPlaceMemoryPanel : public UIBasePanel {
public:
    UIPlaceMemoryPanel() : UIBasePanel({.form = Form::Window, .width = 460, .dock = ui::Dock::Right}) {}
    void AwakeInit() override;
    void LateInit(eLocalPlaceTab tab);
    void Refresh() override;
    void OnPanelDisable() override;

    ui::Text txtTitle{this, "title", "MemoryUI_0001"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Tabs placeTab{this, "placeTab"}, pageTab{this, "pageTab"};
    RondoRect<UIPlaceMemorySlot> slotArray{this, "slotArray"};
    UISimpleCostGroup costItemGroup{this, "costItemGroup"};
    ui::Button deleteButton{this, "deleteBtn"}, moveSlotButton{this, "moveBtn"}, renameButton{this, "renameBtn"};

private:
    const PlaceSet& Places() const { return PlaceSet::Of(tab); }
    uint32_t SlotAt(int index) const { return uint32_t(page * UIPlaceMemorySlot::kSlotsOfPage + index); }
    bool Holds(int slot) const { return slot >= 0 && Places().exists() && Places().find(uint32_t(slot)); }
    void Show(eLocalPlaceTab to, int onPage);
    void ShowTabs();
    void OnSlot(int index);
    void OnTeleport(int index);
    void OnDelete();
    void OnRename();

    static constexpr int kPages = 5, kNone = -1;
    eLocalPlaceTab tab = eLocalPlaceTab::PERSONAL;
    int page = 0, selected = kNone;  // a slot
    bool isMove = false;
    OneRequest asking{[this] { Refresh(); }};
};
