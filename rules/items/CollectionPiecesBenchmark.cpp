/*
 * Measures how long it takes to find the state of every collection for a player with a full set of
 * gear. Tables are written as text and loaded, the equipment is added, and only then does the
 * timed loop run.
 */
#include <benchmark/benchmark.h>

#include "client/model/Model.h"
#include "client/model/items/Gear.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "platform/text/Format.h"
#include "rules/items/CollectionPieces.h"

// 500 collections of four places, and 2,000 pieces: what a badge costs whenever one is picked up.
static void StatesOfAllCollections(benchmark::State& state) {
    constexpr int kItems = 200, kCollections = 500, kPieces = 2000;
    const platform::TestWorld world;
    gamedata::TestTables tables;
    std::string items, materials, collections;
    for (int tid = 1; tid <= kItems; ++tid) {
        items += platform::Format(R"({0}{{"TID": {1}, "ItemCategory": 4}})", tid == 1 ? "" : ",", tid);
        // Grades asked for run from 0 to 4: item 7 wants grade 2.
        materials += platform::Format(R"({0}{{"TID": {1}, "ConditionItemID": {1}, "EnchantCondition": {2}}})",
                                      tid == 1 ? "" : ",", tid, tid % 5);
    }
    // The four places lie 50 items apart and wrap around at 200: collection 1 asks for materials
    // 2, 52, 102 and 152.
    for (int tid = 1; tid <= kCollections; ++tid)
        collections += platform::Format(
            R"({0}{{"TID": {1}, "CategoryNum": 1, "ConditioMaterialGroup": "{2};{3};{4};{5}", "ExpireTime": "0",
                "ExPireTimeText": "0"}})",
            tid == 1 ? "" : ",", tid, tid % kItems + 1, (tid + 50) % kItems + 1, (tid + 100) % kItems + 1,
            (tid + 150) % kItems + 1);
    tables.Set("Item_Info", "[" + items + "]")
        .Set("ItemCollection_Material", "[" + materials + "]")
        .Set("ItemCollection_Info", "[" + collections + "]");
    const auto& all = GameCoreGroupLowData::InitItemCollectionData();
    for (int at = 0; at < kPieces; ++at) {
        auto item = protocol::New<NetData::EquipmentData>();
        item->Tid = uint32_t(at % kItems + 1);
        item->Gsn = uint64_t(at + 1);
        // Ten pieces of each item, one for each grade from 0 to 9, so a piece of the very grade
        // exists for every material.
        item->EnchantGrade = uint32_t(at / kItems % 10);
        NetData::AddEquipmentData(item, false);
    }
    for (auto _ : state) {
        // Made anew in each round, so that the cost of setting it up is measured as well.
        const CollectionPieces pieces;
        // Keeps the compiler from dropping a result that nobody reads.
        for (const auto& collection : all[0]) benchmark::DoNotOptimize(pieces.StateOf(*collection));
    }
    NetData::DestroyGameObject();
}
BENCHMARK(StatesOfAllCollections)->Unit(benchmark::kMicrosecond);
