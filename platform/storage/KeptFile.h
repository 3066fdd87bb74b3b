#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Callback.h"

namespace platform {

// A small file in which this machine remembers what the player chose. The player hears of it when it was damaged, or
// can't be written any more.
class KeptFile {
public:
    KeptFile() = default;
    explicit KeptFile(std::string path) : path(std::move(path)) {}
    const std::string& Path() const { return path; }

    // Answers whether there is one that `use` could read. A damaged one gets another name before it is written anew.
    bool Read(const Callback<bool(const std::string& text)>& use);
    bool Write(std::string_view text);  // false when the disk refuses

    // What the player should hear, each once: why nothing can be stored any more, or where a damaged file is kept.
    struct Trouble {
        std::string file, fault, keptAs;
    };
    static std::vector<Trouble> TakeTroubles();

private:
    std::string path;
    int outOfReach = 0;      // why the file that is there can't be read: it stays as it is
    bool isDamaged = false;  // and still has its name
    bool isRefused = false;  // by the disk, as the player knows
};

}  // namespace platform
