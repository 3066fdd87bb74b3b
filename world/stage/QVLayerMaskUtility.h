#pragma once
#include <span>
#include <string_view>
#include <vector>

#include "platform/scene/Object.h"
#include "protocol/Class.h"
#include "world/stage/Layers.h"

template <>
const protocol::Enumeration protocol::EnumerationOf<Layer>::value;

// Layers by their numbers, their names and in masks, where bit n stands for layer n. Layer 31 is in none.
struct QVLayerMaskUtility {
    static bool IsInLayerMask(const platform::Object& obj, uint32_t layerMask);
    // Up to that layer and with it.
    static std::vector<int> GetInLayers(uint32_t layerMask, int maskRange);
    static std::vector<std::string_view> GetLayerNames(int maskRange);  // of those that have one
    static std::vector<std::string_view> GetInLayerNames(uint32_t layerMask, int maskRange);

    // Without the names that no layer has.
    static std::vector<int> GetInLayers(std::span<const std::string_view> layerNames);
};
