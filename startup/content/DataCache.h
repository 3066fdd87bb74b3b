#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "startup/content/Des.h"

// The table files kept between two starts: "json/" holds their content as text, "jsondatadate/" the stamp under which
// each was listed, "jsondatasum/" a sum, so that a damaged copy is fetched again instead of read.
// Any thread may use it, each file one at a time.
class DataCache {
public:
    // With a cipher the content is plain text, enciphered on the disk; without, any bytes.
    DataCache(std::string folder, std::optional<Des> cipher);

    // None unless the whole file lies here under this stamp.
    std::optional<std::string> Read(std::string_view fileName, std::string_view stamp) const;
    // Interrupted at any point, it leaves a file that isn't taken for valid. Answers whether it was written.
    bool Write(std::string_view fileName, std::string_view stamp, std::string_view content) const;
    void Forget(std::string_view fileName) const;

private:
    std::string Path(const char* part, std::string_view fileName) const;
    std::string folder;
    std::optional<Des> cipher;
};
