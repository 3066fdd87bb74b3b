/*
 * Links kinds to layers by name alone: what follows the prefix of a kind's name must be the name
 * of a layer. The numbers differ, Type_Hero being 1 and Layer::Hero 8, so a cast can't take the
 * place of the lookup.
 */
#include "world/stage/StageLayerHelper.h"

#include "libs/common/HalcyEnumUtility.h"
#include "world/stage/QVLayerMaskUtility.h"

using Types = HalcyEnumUtility<StageLayerType>;

static constexpr int kLastLayer = 31;
static constexpr protocol::Enumeration::Member kNames[] = {{0, "Type_None"},    {1, "Type_Hero"}, {2, "Type_Boss"},
                                                           {3, "Type_Monster"}, {4, "Type_NPC"},  {5, "Type_Ground"}};
template <>
constinit const protocol::Enumeration protocol::EnumerationOf<StageLayerType>::value{"StageLayerType", 0, kNames,
                                                                                     std::size(kNames)};

static std::string_view LayerNameOf(StageLayerType type) {
    const std::string_view name = Types::GetEnumNameByType(type);
    // Type_Boss gives Boss. Without an underscore find gives npos, and npos + 1 is 0, so the whole
    // name stays.
    return name.substr(name.find('_') + 1);
}

StageLayerType StageLayerHelper::ParseTypeFromLayer(int layer) {
    return ParseTypeFromName(protocol::NameOf(Layer(layer)));
}

StageLayerType StageLayerHelper::ParseTypeFromName(std::string_view name) {
    for (const StageLayerType type : Types::GetEnumTypesToArray())
        if (platform::EqualsIgnoringCase(LayerNameOf(type), name)) return type;
    return StageLayerType::Type_None;
}

std::vector<int> StageLayerHelper::ParseMaskFromTypes(std::span<const StageLayerType> types) {
    std::vector<std::string_view> names;
    // Type_None becomes None, which no layer is called, and so drops out.
    for (const StageLayerType type : types) names.push_back(LayerNameOf(type));
    return QVLayerMaskUtility::GetInLayers(names);
}

uint32_t StageLayerHelper::ParseTargetMasks(uint32_t ignored) {
    uint32_t mask = 0;
    // The kinds fill bits 8 to 12, 0x1F00; ignoring Hero, bit 8, leaves 0x1E00.
    for (const int layer : ParseMaskFromTypes(Types::GetEnumTypesToArray())) mask |= 1u << layer;
    for (const int layer : QVLayerMaskUtility::GetInLayers(ignored, kLastLayer)) mask &= ~(1u << layer);
    return mask;
}
