#pragma once
#include "client/model/Records.h"
#include "protocol/record_contents.h"

// Expeditions that start from the endless tower and take their time.
namespace NetData {

using AbyssExploreData = razevazurov_urediv::AbyssExploreInfo;

void AddAbyssExploreData(const protocol::Shared<AbyssExploreData>& record);
void RemoveAbyssExploreData(uint32_t id);
void AbyssExploreDataClear();
int GetAbyssExploreDatasCount();  // listed or not
RecordList<AbyssExploreData> GetAbyssExploreDatas();
bool IsAbyssExploring();

// How the character revives in the stage that it is in.
uint32_t GetCurrentStageRevivalType();

}  // namespace NetData
