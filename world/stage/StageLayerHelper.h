#pragma once
#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

// What stands on a stage has a layer of its kind, by which cameras, rays and touches choose.
enum class StageLayerType : int32_t { Type_None, Type_Hero, Type_Boss, Type_Monster, Type_NPC, Type_Ground };

namespace StageLayerHelper {

StageLayerType ParseTypeFromLayer(int layer);
StageLayerType ParseTypeFromName(std::string_view name);  // "monster"
std::vector<int> ParseMaskFromTypes(std::span<const StageLayerType> types);
// Bit n stands for layer n: those of all kinds but the ignored ones.
uint32_t ParseTargetMasks(uint32_t ignored);

}  // namespace StageLayerHelper
