/*
 * Checks the way from names and numbers to kinds and from kinds to masks, then the limits of the
 * lists of layers.
 */
#include "world/stage/StageLayerHelper.h"

#include <gmock/gmock.h>

#include "platform/scene/TestWorld.h"
#include "world/stage/QVLayerMaskUtility.h"

using enum StageLayerType;
using namespace StageLayerHelper;
using testing::ElementsAre;

TEST(StageLayers, AreFoundByNameAndNumber) {
    struct {
        const char* name;
        Layer layer;
        StageLayerType type;
    } cases[] = {{"Hero", Layer::Hero, Type_Hero},
                 {"monster", Layer::Monster, Type_Monster},
                 {"Ground", Layer::Ground, Type_Ground},
                 {"Grass", Layer::Grass, Type_None}};
    // The small letters of "monster" show that case is ignored; Grass is a layer without a kind.
    for (auto [name, layer, type] : cases) {
        EXPECT_EQ(ParseTypeFromName(name), type) << name;
        EXPECT_EQ(ParseTypeFromLayer(int(layer)), type) << name;
    }
    EXPECT_EQ(ParseTypeFromLayer(31), Type_None);
}

TEST(StageLayers, MakeMasks) {
    StageLayerType types[] = {Type_Boss, Type_None, Type_Hero};
    // The order is that of the types given, not of the numbers: Boss is 9 and Hero 8. Type_None
    // adds nothing.
    EXPECT_THAT(ParseMaskFromTypes(types), ElementsAre(int(Layer::Boss), int(Layer::Hero)));
    EXPECT_EQ(ParseTargetMasks(MaskOf(Layer::Hero)), MaskOf(Layer::Boss, Layer::Monster, Layer::NPC, Layer::Ground));
}

TEST(LayerMasks, NeverHoldTheLastLayer) {
    using Masks = QVLayerMaskUtility;
    // All 32 bits are set, yet 31 layers come out, 0 to 30.
    const std::vector<int> all = Masks::GetInLayers(~0u, 31);
    EXPECT_EQ(all.size(), 31u);
    EXPECT_EQ(all.back(), 30);
    EXPECT_THAT(Masks::GetLayerNames(9), ElementsAre("Grass", "Hero", "Boss"));
    // Layer 0 has no name but keeps its place in the list.
    EXPECT_THAT(Masks::GetInLayerNames(MaskOf(0, Layer::NPC), 31), ElementsAre("", "NPC"));
    const platform::TestWorld world;
    platform::Object* object = platform::Object::Create("lamp");
    // A new object is on layer 0, which the mask 1 holds.
    EXPECT_TRUE(Masks::IsInLayerMask(*object, 1));
    object->SetLayer(31);
    EXPECT_FALSE(Masks::IsInLayerMask(*object, ~0u));
}
