#pragma once
#include <vector>

#include "core/GameCoreSetting.h"
#include "platform/base/Callback.h"

namespace GameCoreGroupLowData {

// Loads every table, on all cores, from the files that start-up fetched. Reports 202 with its progress on the way, then
// 400; when a table is missing or damaged 412, with a text that names it. Once all is loaded it reports 400 at once,
// and while a load runs it joins that one.
void Init(GameCoreProgress progress);
bool IsLoaded();
void Drop();  // for tests

// The texts of the language that is chosen now, at once. False when some are missing or damaged: then the former texts
// stay, and their language has to be chosen again.
bool OnLoadCurrentLocaleData();

// What is to be loaded while the world is built, one step every other frame. Reports 411 for each, then 400.
std::vector<platform::Callback<void()>>& LowDataLoadListInGame();
void StartLowDataLoadUpdateInGame(GameCoreProgress progress);

// After each load: what lies beside the tables, and the check below when it is switched on in test mode.
void CachingDataInit();
// What rows that belong together don't agree on, a line for each kind.
std::vector<std::string> TableCheck();

}  // namespace GameCoreGroupLowData
