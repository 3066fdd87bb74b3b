#include "world/stage/StageLayerHelper.h"

#include <algorithm>

#include "platform/text/Text.h"
#include "world/stage/Layers.h"

static constexpr std::string_view kNames[] = {"None", "Hero", "Boss", "Monster", "NPC", "Ground"};
static constexpr int kKinds = int(std::size(kNames));
static constexpr int kFirstLayer = int(Layer::Hero);

int StageLayerHelper::LayerOf(StageLayerType type) {
    return type == StageLayerType::Type_None ? 0 : kFirstLayer + int(type) - 1;
}

StageLayerType StageLayerHelper::ParseTypeFromLayer(int layer) {
    int type = layer - kFirstLayer + 1;
    return type > 0 && type < kKinds ? StageLayerType(type) : StageLayerType::Type_None;
}

StageLayerType StageLayerHelper::ParseTypeFromName(std::string_view name) {
    auto found =
        std::ranges::find_if(kNames, [&](std::string_view own) { return platform::EqualsIgnoringCase(own, name); });
    return found == std::end(kNames) ? StageLayerType::Type_None : StageLayerType(found - std::begin(kNames));
}

std::vector<int> StageLayerHelper::ParseMaskFromTypes(std::span<const StageLayerType> types) {
    std::vector<int> layers;
    for (StageLayerType type : types)
        if (int layer = LayerOf(type)) layers.push_back(layer);
    return layers;
}

uint32_t StageLayerHelper::ParseTargetMasks(uint32_t ignored) {
    uint32_t mask = 0;
    for (int type = 1; type < kKinds; ++type) mask |= 1u << LayerOf(StageLayerType(type));
    return mask & ~ignored;
}
