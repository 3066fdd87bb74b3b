#pragma once
#include "client/model/Model.h"
#include "client/model/Records.h"
#include "protocol/record_contents.h"
#include "protocol/record_item.h"

// The options that the server keeps for the character, its other saved data, and the experience of the cities.
namespace NetData {

using projectvosk_enum::eGameOptionType;
using GameOptionInfoData = razevazurov_urediv::GameOptionInfo;
using WeeklyCityExpData = razevazurov_urediv::WeeklyCityExpInfo;

void AddGameOptionInfo(const protocol::Shared<GameOptionInfoData>& record);
void RemoveGameOptionInfo(eGameOptionType type);
RecordList<GameOptionInfoData> GetGameOptionInfos();
GameOptionInfoData* GetGameOptionInfo(eGameOptionType type);
bool IsGameOptionOn(eGameOptionType type, bool otherwise);  // `otherwise` while the server has none

void SetWeeklyCityExpInfo(const protocol::Shared<WeeklyCityExpData>& record);
void SetPrevWeeklyCityExpInfo(const protocol::Shared<WeeklyCityExpData>& record);
const WeeklyCityExpData& GetWeeklyCityExpInfo();
const WeeklyCityExpData& GetPrevWeeklyCityExpInfo();

// Texts that features save on the server, each in a form of its own.
inline ModelValue<std::string> strClientDataOption, strClientDataSellShop, strClientDataStorage;

}  // namespace NetData
