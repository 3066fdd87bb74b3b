#pragma once
#include <string>

// Turns the practice world as people write it (`tables/` with JSON tables, `bundles/` with a folder for each bundle)
// into what the content server serves. Throws std::runtime_error that names the file.
void PackContent(const std::string& world, const std::string& to);
