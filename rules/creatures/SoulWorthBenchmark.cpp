/*
 * Times Promising on ten open main slots and 500 pets. The global pet and slot data is filled
 * before the timed loop and cleared after it, so setup isn't measured.
 */
#include <benchmark/benchmark.h>

#include "gamedata/table/TestTables.h"
#include "rules/creatures/SoulWorth.h"

// Ten slots with souls and 500 pets, after each change. Goal: 5 ms.
static void SoulSlotBadges(benchmark::State& state) {
    gamedata::TestTables tables;
    const auto rows = [](int count, const std::string& columns) {
        std::string all;
        for (int tid = 1; tid <= count; ++tid)
            all += (tid > 1 ? ",{" : "[{") + ("\"TID\": " + std::to_string(tid)) + ", " + columns + "}";
        return all + "]";
    };
    tables.Set("Pet_Info", rows(50, R"("StarGradeGroup": 1)"));
    tables.Set("Pet_SoulTable", rows(10, R"("SlotType": 1, "SoulSlotOpen": 1)"));
    tables.Set("Pet_StarGradeTable", R"([{"TID": 1, "Group": 1, "StarGrade": 1, "BaseAttributeStat": 9}])");
    for (uint64_t gsn = 1; gsn <= 500; ++gsn) {
        auto pet = protocol::New<NetData::PetData>();
        pet->Gsn = gsn;
        // Spreads the pets over 50 species, ten pets to each. The first ten serials get different
        // ids, so the ten souls are of different species and 400 pets belong to none of these.
        pet->Tid = uint32_t(gsn % 50 + 1);
        pet->Grade = 1;
        NetData::AddPetInfo(pet, false);
        if (gsn <= 10) NetData::AddSoulSlotInfo(NetData::eSoulSlotType::SoulSlotType_Pet, uint32_t(gsn), gsn);
    }
    for (auto _ : state) benchmark::DoNotOptimize(SoulRules<creatures::Pets>::Promising());
    NetData::DestroyGameObject();
}
BENCHMARK(SoulSlotBadges)->Unit(benchmark::kMillisecond);
