#include "world/stage/StageLayerHelper.h"

#include <gtest/gtest.h>

#include <bit>

using enum StageLayerType;
using namespace StageLayerHelper;

TEST(StageLayers, AreFoundByNameAndNumber) {
    struct {
        const char* name;
        StageLayerType type;
    } cases[] = {{"Hero", Type_Hero}, {"monster", Type_Monster}, {"Ground", Type_Ground}, {"Water", Type_None}};
    for (auto [name, type] : cases) {
        EXPECT_EQ(ParseTypeFromName(name), type) << name;
        EXPECT_EQ(ParseTypeFromLayer(LayerOf(type)), type) << name;
    }
    EXPECT_EQ(ParseTypeFromLayer(31), Type_None);
}

TEST(StageLayers, MakeMasks) {
    StageLayerType types[] = {Type_Boss, Type_None, Type_Hero};
    EXPECT_EQ(ParseMaskFromTypes(types), (std::vector<int>{LayerOf(Type_Boss), LayerOf(Type_Hero)}));
    uint32_t all = ParseTargetMasks(0), hero = 1u << LayerOf(Type_Hero);
    EXPECT_EQ(std::popcount(all), 5);
    EXPECT_EQ(ParseTargetMasks(hero), all & ~hero);
}
