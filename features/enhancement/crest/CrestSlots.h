#pragma once
#include <array>

#include "platform/base/Callback.h"
#include "platform/ui/List.h"
#include "protocol/enum.h"
#include "ui/kit/InvenObject.h"

// The slots that crests are worn in open one after another, each kind for itself.
namespace crests {

using projectvosk_enum::eEquipSlotType;

inline constexpr std::array kMainSlots{eEquipSlotType::EquipSlotType_CrestAtk, eEquipSlotType::EquipSlotType_CrestDef,
                                       eEquipSlotType::EquipSlotType_CrestUtil};

uint64_t WornAt(eEquipSlotType type, uint32_t index);  // a serial; 0: nothing
uint32_t ActiveSetOf(uint64_t gsn);                    // that its options name; 0: none, or asleep
std::string_view NameOf(eEquipSlotType type);
inline uint64_t BadgeOf(eEquipSlotType type, uint32_t index) { return uint64_t(type) * 1000 + index; }

// What a closed slot waits for.
struct Condition {
    bool isMet = false;
    std::string text;
};
Condition ConditionOf(eEquipSlotType type, uint32_t index);

}  // namespace crests

// Framed while the set of what it holds is active.
class CrestCell : public InvenObject {
public:
    CrestCell();
    ui::Effect setFrame{this, "setFrame"};
};

// All slots of a kind.
class CrestSlotRow : public ui::View {
public:
    CrestSlotRow(ui::Node* parent, const char* name);
    // `chosen` is the serial in the slot that was pressed last.
    void Show(crests::eEquipSlotType type, uint64_t chosen);
    platform::Callback<void(crests::eEquipSlotType type, uint32_t index)> pressed;

    ui::Text kindText{this, "kindText"}, nextText{this, "nextText"};
    ui::List<CrestCell> slotList{this, "slotList"};
};
