#pragma once
#include <string>

namespace platform {

// Small things this machine remembers between two runs: whole numbers and texts by key. They reach the disk with Save,
// all of them or none. A setting of the other kind reads as absent.
class StoredSettings {
public:
    static int GetInt(std::string_view key, int otherwise = 0);
    static void SetInt(std::string_view key, int value);
    static std::string GetText(std::string_view key, std::string_view otherwise = {});
    static void SetText(std::string_view key, std::string_view value);

    static bool Has(std::string_view key);
    static void Delete(std::string_view key);
    static void DeleteAll();

    // False when the disk refuses; the settings stay in memory and the next Save tries again.
    static bool Save();
    // Forgets what wasn't saved and reads the file again.
    static void Reload();
};

}  // namespace platform
