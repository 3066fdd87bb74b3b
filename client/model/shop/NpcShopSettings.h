#pragma once
#include <string>
#include <vector>

#include "client/model/Model.h"

// What an NPC's shop buys by itself, and up to which count. The server keeps the choices; while the player edits them,
// they stand in a copy of their own.
namespace NetData {

struct NpcShopAutoSettingData {
    uint32_t tid = 0, cnt = 0;
};
using NpcShopAutoSettings = std::vector<NpcShopAutoSettingData>;

// The text that the server keeps. A damaged one changes nothing.
void SetNpcShopItemAutoSetting(std::string_view saved);
void SaveNpcShopItemAutoSetting();  // if they changed

const NpcShopAutoSettings& GetNpcShopItemAutoSetting(uint32_t shopGroup);
const NpcShopAutoSettingData* GetNpcShopItemAutoSetting(uint32_t shopGroup, uint32_t tid);
bool GetNpcShopItemAutoSettingShopGroup(uint32_t shopGroup);                     // whether anything is chosen there
void AddNpcShopItemAutoSetting(uint32_t shopGroup, uint32_t tid, uint32_t cnt);  // none of it takes the choice back
void ShopItemClearSetting();
void GetNpcShopItemAutoSettingRemove(uint32_t shopGroup);

const NpcShopAutoSettings& GetlocalNpcShopItemAutoSetting(uint32_t shopGroup);
const NpcShopAutoSettingData* GetlocalNpcShopItemAutoSetting(uint32_t shopGroup, uint32_t tid);
void AddlocalNpcShopItemAutoSetting(uint32_t shopGroup, uint32_t tid, uint32_t cnt);
void GetloclNpcShopItemAutoSettingRemove(uint32_t shopGroup);
void localNpcShopItemAutoSettingClear();

}  // namespace NetData
