#pragma once
#include <string>
#include <string_view>

// Turns the practice world as people write it (`tables/` with JSON tables, `bundles/` with a folder for each bundle)
// into what the content server serves. Throws std::runtime_error that names the file.
void PackContent(const std::string& world, const std::string& to);
// "Item_Info#0123456789ab.json": a table whose rows change has another name, so clients fetch it anew.
std::string NameWithHash(std::string name, std::string_view content);
