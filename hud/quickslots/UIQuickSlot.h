#pragma once
#include "client/model/presets/QuickSlots.h"
#include "platform/tween/Tween.h"
#include "ui/kit/ControlKeySet.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/UISkillIcon.h"

// One place on the quick-slot bars. A tap uses what lies there, or puts there what is picked in the bag or among the
// skills; a swipe upwards makes it use itself, one downwards ends that.
class UIQuickSlot : public ui::View {
public:
    using NetDataSlot = NetData::QuickSlotData;
    using enum NetData::eQuickSlotItemType;

    UIQuickSlot(Node* parent, const char* name);

    InvenObject invenObject{this, "invenObject"};
    UISkillIcon skillIcon{this, "skillIcon"};
    ui::Effect autoUseFrame{this, "autoUseFrame"};
    ui::Icon draggableObject{this, "draggableObject"};  // a swipe would make it use itself
    ui::Icon reservIcon{this, "reservIcon"};
    ui::Text reservText{this, "reservText", "QuickSlotReservation_0000"};
    ui::Button closeObject{this, "closeObject"};  // takes out what lies there
    ControlKeySet key{*this};

    void Place(NetData::eQuickSlotPosType bar, int index);
    void Refresh();  // from what the player has there now
    void Tap();
    bool IsFree() const { return !Stored() || !Stored()->IDData; }
    bool HasPicked() const;  // what is picked lies here already
    void ShowCloseButton(bool on) { closeObject.SetActive(on); }
    void ShowFlicker(bool on);

    ui::Callback<void()> onChosen;  // a filled one was tapped while things are picked

private:
    uint32_t SlotNumber() const;
    NetDataSlot* Stored() const { return NetData::GetQuickSlotInfoBySlotIndex(bar, SlotNumber()); }
    bool Show(const NetDataSlot& slot);  // false when it can't lie here any more
    void Use(const NetDataSlot& slot);
    void UseSkill(const NetDataSlot& slot);
    void RegisterItem();
    void Send(NetData::eQuickSlotItemType type, uint64_t id, bool isAuto);
    void Remove();
    void Swipe(const ui::PointerEvent& event);
    void SetAutoUse(bool on);

    NetData::eQuickSlotPosType bar{};
    int index = 0;
    bool mayUseItself = false, isAsking = false;
    platform::Tween flicker;
};
