#pragma once
#include <stdexcept>
#include <string>

#include "platform/base/OrderedMap.h"
#include "platform/storage/File.h"

// The bytes of table files, by the tables' names.
struct HalcyByteRegistry {
    void AddBytes(std::string_view dataKey, std::string bytes) {
        if (!bytesRegistry.Add(dataKey, std::move(bytes))) throw std::invalid_argument("the table is there already");
    }
    // Whether the file was there.
    bool AddBytesFromFile(std::string_view dataKey, const std::string& filePath) {
        auto bytes = platform::ReadFile(filePath);
        if (bytes) AddBytes(dataKey, std::move(*bytes));
        return bytes.has_value();
    }
    int dataCount() const { return bytesRegistry.Count(); }

    platform::OrderedMap<std::string, std::string> bytesRegistry;
};
