#pragma once
#include <string>

// Loads the packed tables that the content server serves, so that the other servers know the same world. Throws
// std::runtime_error that names a damaged one.
void LoadTables(const std::string& content);
const std::string& ContentFolder();  // from which they were loaded
