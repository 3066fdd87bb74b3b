#pragma once
#include <cstdint>
#include <string>

// How long the last loading took.
namespace StopWatchMgr {
void OnStart();
void OnStop();
std::string GetloadingMilliseconds();  // the text of the last stop
int64_t GetLoadingMs();
}  // namespace StopWatchMgr
