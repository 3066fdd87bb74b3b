/*
 * Notes the start, then memory readings after one minute and every ten minutes while test mode is
 * on, and the end on quitting, all through the DayFile that InitLogger makes.
 */
#include "tools/diagnostics/MemoryLogger.h"

#include "platform/storage/Folders.h"
#include "platform/text/Format.h"
#include "platform/usage/Profiler.h"
#include "startup/core/GameCoreManager.h"

using namespace platform;

void MemoryLogger::InitLogger() {
    file = std::make_unique<DayFile>();
    // Without this, a second InitLogger would leave two loops writing.
    StopRoutine("LoggingCo");
    Run(LoggingCo(), "LoggingCo");
}

void MemoryLogger::Write(std::string_view body) {
    const DateTime now = DateTime::Now();
    // Worked out for each entry, so one after midnight goes to the new day's file.
    const std::string path = DataFolder() + "/MemoryLogs/" + ToText(now, "yyyy-MM-dd") + ".txt";
    std::string entry = "{\n시간 : " + ToText(now) + "\n" + std::string(body) + "\n}";
    file->Add(path, [entry = std::move(entry)] { return entry; });
}

Routine MemoryLogger::LoggingCo() {
    Write("프로그램 시작됨");
    co_await Seconds(60);
    while (GameCoreManager::isTestMode) {
        using enum ProfilerType;
        Write("[동적 메모리(추적 가능한)] : " +
              Profiler::GetUsedAndReservedMemoryText(Memory_TotalUsed, Memory_TotalReserved) +
              "\n[전체 할당된 메모리(추적 가능한)] : " + Profiler::GetNormalMemoryRecordText(Memory_SystemUsed));
        co_await Seconds(600);
    }
}

void MemoryLogger::OnQuit() {
    Immortal::OnQuit();
    // OnQuit may come without InitLogger, and Write needs the file.
    if (file) Write("프로그램 종료됨");
    file.reset();
}
