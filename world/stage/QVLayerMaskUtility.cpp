/*
 * Turns masks and names into layer numbers, and masks into names. Each test of a bit goes through
 * IsIn, names come from the table below, and the lists of names are built on the lists of numbers.
 */
#include "world/stage/QVLayerMaskUtility.h"

#include "libs/common/HalcyEnumUtility.h"

using Layers = HalcyEnumUtility<Layer>;

static constexpr protocol::Enumeration::Member kNames[] = {
    {int32_t(Layer::Grass), "Grass"},
    {int32_t(Layer::Hero), "Hero"},
    {int32_t(Layer::Boss), "Boss"},
    {int32_t(Layer::Monster), "Monster"},
    {int32_t(Layer::NPC), "NPC"},
    {int32_t(Layer::Ground), "Ground"},
    {int32_t(Layer::MyPlayer), "MyPlayer"},
    {int32_t(Layer::Unit), "Unit"},
    {int32_t(Layer::MapObject), "MapObject"},
    {int32_t(Layer::MapObjectByNotDither), "MapObjectByNotDither"},
};
// A layer added without a name stops the build. Only the counts are compared, not which name goes
// with which layer.
static_assert(std::size(kNames) == size_t(Layer::Count) - size_t(Layer::Grass));
template <>
constinit const protocol::Enumeration protocol::EnumerationOf<Layer>::value{"Layer", 0, kNames, std::size(kNames)};

// Bit 31 makes the signed number negative, so layer 31 is never in a mask. The & 31 keeps the
// shift defined: layer 32 is asked as layer 0.
static bool IsIn(uint32_t mask, int layer) { return int32_t(mask & 1u << (layer & 31)) > 0; }

bool QVLayerMaskUtility::IsInLayerMask(const platform::Object& obj, uint32_t layerMask) {
    return IsIn(layerMask, obj.Layer());
}

std::vector<int> QVLayerMaskUtility::GetInLayers(uint32_t layerMask, int maskRange) {
    std::vector<int> layers;
    for (int layer = 0; layer <= maskRange; ++layer)
        if (IsIn(layerMask, layer)) layers.push_back(layer);
    return layers;
}

std::vector<int> QVLayerMaskUtility::GetInLayers(std::span<const std::string_view> layerNames) {
    std::vector<int> layers;
    for (const std::string_view name : layerNames)
        if (const int at = Layers::GetEnumIndexByName(name); at >= 0)
            layers.push_back(int(Layers::GetEnumTypeByIndex(at)));
    return layers;
}

std::vector<std::string_view> QVLayerMaskUtility::GetLayerNames(int maskRange) {
    // Layers without a name come as empty strings. With a range of 9, layers 0 to 6 go and Grass,
    // Hero and Boss stay.
    std::vector<std::string_view> names = GetInLayerNames(~0u, maskRange);
    std::erase(names, "");
    return names;
}

std::vector<std::string_view> QVLayerMaskUtility::GetInLayerNames(uint32_t layerMask, int maskRange) {
    std::vector<std::string_view> names;
    for (const int layer : GetInLayers(layerMask, maskRange)) names.push_back(Layers::GetEnumNameByType(Layer(layer)));
    return names;
}
