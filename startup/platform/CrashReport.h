#pragma once
#include <string>

// From now on a crash leaves the last lines of the log and the place where it happened in this file.
void WriteCrashReports(const std::string& path);
