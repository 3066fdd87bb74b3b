#pragma once
#include <memory>

#include "core/Immortal.h"
#include "tools/diagnostics/DayFile.h"

// Notes every ten minutes how much memory the program takes, in a file a day below MemoryLogs/ of the data folder.
class MemoryLogger : public Immortal<MemoryLogger> {
public:
    void InitLogger();
    void OnQuit() override;

private:
    void Write(std::string_view body);
    platform::Routine LoggingCo();

    std::unique_ptr<DayFile> file;
};
