#pragma once
#include <cstdint>

namespace ui {

// What buttons and switches play, by their rows in the table of sounds.
struct Sound {
    enum : uint32_t {
        Toggle = 40001,
        Close = 40002,
        Press = 40003,  // whatever has no sound of its own
        Map = 40005,
        Bag = 40006,
        MenuOpen = 40007,
        MenuClose = 40008,
        Lock = 40009,
        Unlock = 40010,
        Up = 40011,
        Down = 40012,
        QuestAccept = 40013,
        Shop = 40015,
        AutoOn = 40016,
        AutoOff = 40017,
        Tab = 40018,
        Potion = 40021,
        Item = 40022,  // a look at an item
        Erase = 40023,
        Select = 40024,  // one of a list, or a detail
        EquipmentEnchant = 40025,
        RuneEnchant = 40026,
        QuestReward = 40028,
        Scan = 40029,
        Accessory = 40031,
        Crest = 40032,
    };
};

}  // namespace ui
