#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

// The packed tables of a folder as they are today: "day+000014 05:00:00" in a table stands for that hour, 14 days after
// the day on which the server first started, and again every 28 days; "first+0014 05:00:00" comes only once. Each is
// there as JSON too, under its name without "_Binary".
class TableFiles {
public:
    explicit TableFiles(const std::string& folder);

    std::vector<std::string> Names() const;                          // "Config_ConfigTable_Binary.json"
    std::optional<std::string> Read(const std::string& name) const;  // also as it is listed
    // For clients. A table whose rows change is listed under another name,
    // "Config_ConfigTable_Binary#0123456789ab.json", so that they fetch it anew.
    std::string List() const;
    // False when there is no such table.
    bool Replace(const std::string& name, std::string packed);

private:
    struct File {
        std::string listed, packed;
    };
    std::map<std::string, File> files;
};
