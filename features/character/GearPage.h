#pragma once
#include "protocol/enum.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Section.h"
#include "views/creatures/UIPortraitCard.h"

// A place for something to wear: what is there, or what belongs there and from which level on.
class UIChaEquipSlot : public InvenObject {
public:
    using eEquipSlotType = projectvosk_enum::eEquipSlotType;
    void Show(eEquipSlotType slot, uint32_t index = 0);
    bool IsFilled() const { return Data().has_value(); }
};

// What the character wears in the current preset. A press explains it, a second one takes it off.
class GearPage : public ui::View {
public:
    GearPage(Node* parent, const char* name);
    void Refresh();
    void ReleaseSelect();

    RondoRect<UIChaEquipSlot> equipSlotList{this, "equipSlotList"};
    RondoRect<UIChaEquipSlot> accessorySlotList{this, "accessorySlotList"};

private:
    void Fill(RondoRect<UIChaEquipSlot>& list, uint32_t first);
    void OnSlot(const InvenSlotData& item);
    uint64_t selected = 0;  // its serial
};

// A creature that the preset brings along.
struct CreatureCard : ui::Section {
    using Section::Section;
    UIPortraitCard portrait{this, "portrait"};
    FontColor nameText{this, "nameText"};
    ui::Text emptyText{this, "emptyText"}, statText{this, "statDesc"};
    ui::Button openBtn{this, "openBtn", "CommonUI_0197"};
};

class CreaturePage : public ui::View {
public:
    CreaturePage(Node* parent, const char* name);
    void Refresh();

    CreatureCard polymorphsSlot{this, "polymorphSide", "CommonUI_0226"}, petSlot{this, "petSide", "CommonUI_0227"};
};
