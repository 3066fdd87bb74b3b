/*
 * Times one loading on a single shared stopwatch: the text is written once at the stop, while the
 * number is read from the watch at each call.
 */
#include "core/StopWatchMgr.h"

#include "platform/text/Format.h"
#include "platform/time/Stopwatch.h"

static platform::Stopwatch Watch;
static std::string loadingMilliseconds;

void StopWatchMgr::OnStart() { Watch.Restart(); }

void StopWatchMgr::OnStop() {
    Watch.Stop();
    loadingMilliseconds = platform::Format("스톱워치 정지 : {0} ms", GetLoadingMs());
}

std::string StopWatchMgr::GetloadingMilliseconds() { return loadingMilliseconds; }
int64_t StopWatchMgr::GetLoadingMs() { return int64_t(Watch.Elapsed().TotalMilliseconds()); }
