#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

// The packed tables of a folder as they are today: "day+000014 05:00:00" in a table stands for that hour, 14 days after
// the day on which the server started. A table with such dates has another name each day, so clients fetch it anew.
class TableFiles {
public:
    explicit TableFiles(std::string folder);

    std::vector<std::string> Names() const;
    std::optional<std::string> Read(const std::string& name) const;

private:
    const std::string folder;
    std::map<std::string, std::string> dated;  // what differs from the folder's files, by its name
    std::map<std::string, std::string> nameToday;
};
