/*
 * Checks which pieces fit a place and which state a collection takes, on a single collection with
 * two places. Each test adds equipment to the global records step by step and asks again after
 * each step, so later expectations build on earlier ones.
 */
#include "rules/items/CollectionPieces.h"

#include <gmock/gmock.h>

#include "client/model/items/Gear.h"
#include "client/model/presets/Presets.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct CollectionPiecesTest : testing::Test {
    CollectionPiecesTest() {
        // The first place takes item 1 at grade 3, or item 2 in its stead, since its
        // SubstitutionMaterial 9 names the MaterialGroup of the third row. The second place takes
        // item 3 without enhancement.
        tables
            .Set("Item_Info", R"([{"TID": 1, "ItemCategory": 4}, {"TID": 2, "ItemCategory": 4},
                                    {"TID": 3, "ItemCategory": 4}])")
            .Set("ItemCollection_Material",
                 R"([{"TID": 1, "ConditionItemID": 1, "EnchantCondition": 3, "SubstitutionMaterial": 9},
                     {"TID": 2, "ConditionItemID": 3}, {"TID": 3, "MaterialGroup": 9, "ConditionItemID": 2}])")
            .Set("ItemCollection_Info", R"([{"TID": 8, "CategoryNum": 1, "ConditioMaterialGroup": "1;2",
                                             "ExpireTime": "0", "ExPireTimeText": "0"}])");
        // Built from the tables, so it has to follow them.
        collection = GameCoreGroupLowData::InitItemCollectionData()[0][0];
    }
    // Clears the global records, or pieces would be left for the next test.
    ~CollectionPiecesTest() override { NetData::DestroyGameObject(); }

    static void Add(uint64_t gsn, uint32_t tid, uint32_t grade, int position = 0) {
        auto item = protocol::New<NetData::EquipmentData>();
        item->Tid = tid;
        item->Gsn = gsn;
        item->EnchantGrade = grade;
        item->ItemPosition = decltype(item->ItemPosition)(position);
        NetData::AddEquipmentData(item);
    }
    // Asks through a new CollectionPieces each time, so that it sees what was added, locked or
    // worn since the last call. Only the first place is looked at.
    std::vector<uint64_t> Fitting() const {
        std::vector<uint64_t> serials;
        for (const SpareItems::Piece& piece : CollectionPieces().For(*collection->itemIconData[0]))
            serials.push_back(piece.gsn);
        return serials;
    }
    eCollectionState State() const { return CollectionPieces().StateOf(*collection); }

    const platform::TestWorld world;
    gamedata::TestTables tables;
    std::shared_ptr<ItemCollectionSlotData> collection;
};

TEST_F(CollectionPiecesTest, FitInTheBagWithTheVeryGradeAndTheItemItselfGoesFirst) {
    constexpr int kStorage = 1;
    Add(10, 2, 3);
    Add(11, 1, 3);
    Add(12, 1, 3, kStorage);
    Add(13, 1, 4);
    // Piece 11 is the item itself and goes before 10, though 10 was added first. 12 lies in the
    // storage, and 13 is a grade too high.
    EXPECT_THAT(Fitting(), ElementsAre(11, 10));
    NetData::SetEquipmentLock(11, true);
    EXPECT_THAT(Fitting(), ElementsAre(10));
    auto worn = protocol::New<NetData::PresetData>();
    worn->Gsn = 10;
    worn->PresetIndex = 2;
    NetData::AddEquipPreset(worn, false);
    // 11 is still locked and 10 is now worn by a preset, so nothing is left to give away.
    EXPECT_THAT(Fitting(), IsEmpty());
}

TEST_F(CollectionPiecesTest, DecideTheStateOfACollection) {
    Add(10, 1, 4);
    EXPECT_EQ(State(), eCollectionState::None) << "one that is too good doesn't fit";
    // A substitute below the grade counts as well: item 2 at grade 2, where 3 is asked for.
    Add(11, 2, 2);
    EXPECT_EQ(State(), eCollectionState::LowEnchnatGrade);
    Add(12, 3, 0);
    EXPECT_EQ(State(), eCollectionState::CanRegist);
    // Piece 12 fitted only this place, so the state falls back to what the first place gives.
    collection->itemIconData[1]->isRegiste = true;
    EXPECT_EQ(State(), eCollectionState::LowEnchnatGrade) << "a filled place takes nothing";
    collection->registerAmount = 2;
    EXPECT_EQ(State(), eCollectionState::Complete);
}

}  // namespace
