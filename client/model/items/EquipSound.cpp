/*
 * Answers the sound port with the put-on or take-off sound of an owned piece of equipment, found
 * by its serial and then its item row; an unknown serial or item gives 0.
 */
#include "client/model/items/Gear.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "startup/sound/SoundVolumes.h"

static platform::Bind equipSound{ports::EquipSoundOf, [](uint64_t gsn, bool isEquipOn) -> uint32_t {
                                     const NetData::EquipmentData* gear = NetData::GetEquipmentInfo(gsn);
                                     const auto* row =
                                         gear ? GameCoreGroupLowData::GetItemInfoByTid(gear->Tid) : nullptr;
                                     return !row ? 0 : isEquipOn ? row->SoundEquipOn : row->SoundEquipOff;
                                 }};
