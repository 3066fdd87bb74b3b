#pragma once
#include <string_view>
#include <unordered_map>

#include "platform/draw/Atlas.h"

namespace platform {

// Pictures made once and found again by a key, until the atlas is emptied. Only for this folder.
class Baked {
public:
    // make() answers the pixels of a picture of that size: colours, or coverage of white.
    template <class Make>
    AtlasPlace Get(uint64_t key, int width, int height, Make make) {
        Atlas& atlas = Atlas::Main();
        if (round != atlas.Round()) {
            round = atlas.Round();
            places.clear();
        }
        auto [at, isNew] = places.try_emplace(key);
        if (isNew) at->second = atlas.Add(width, height, make().data());
        return at->second;
    }

private:
    std::unordered_map<uint64_t, AtlasPlace> places;
    uint32_t round = 0;
};

// A key from a name and numbers.
constexpr uint64_t KeyOf(std::string_view name) {
    uint64_t key = 14695981039346656037u;
    for (char c : name) key = (key ^ uint8_t(c)) * 1099511628211u;
    return key;
}
template <class... N>
constexpr uint64_t KeyOf(std::string_view name, N... numbers) {
    uint64_t key = KeyOf(name);
    ((key = (key ^ uint64_t(numbers)) * 0x9E3779B97F4A7C15u, key ^= key >> 29), ...);
    return key;
}

}  // namespace platform
