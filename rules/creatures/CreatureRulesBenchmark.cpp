#include <benchmark/benchmark.h>

#include "client/model/items/Items.h"
#include "gamedata/table/TestTables.h"
#include "platform/text/Format.h"
#include "rules/creatures/Helpers.h"

namespace {

// As many rows as asked for; {0} in the columns is the row's number, from 1 on.
std::string Rows(int count, std::string_view columns) {
    std::string rows;
    for (int i = 1; i <= count; ++i) rows += (i > 1 ? ",{" : "{") + platform::Format(columns, i, i % 3 + 1) + "}";
    return "[" + rows + "]";
}

// 500 pets of 50 kinds, none of which can evolve, so that all have to be looked at. Goal: 5 ms.
void CanAnyPetEvolve(benchmark::State& state) {
    gamedata::TestTables tables;
    tables.Set("Pet_Info", Rows(50, R"("TID": {0}, "StarGradeGroup": 1, "PetKind": {1})"));
    tables.Set("Pet_StarGradeTable", Rows(10, R"("TID": {0}, "Group": 1, "StarGrade": {0}, "EvloutionMaterial": 1)"));
    tables.Set("Pet_MaterialTable", R"([
        {"TID": 1, "Group": 1, "MaterialGroup": 1, "MaterialType": 0, "Item": 50, "ItemValue": 2},
        {"TID": 2, "Group": 1, "MaterialGroup": 1, "MaterialType": 0, "Item": 51, "ItemValue": 2},
        {"TID": 3, "Group": 1, "MaterialGroup": 2, "MaterialType": 23, "Pet": 2, "StarGrade": 1, "ItemValue": 1},
        {"TID": 4, "Group": 1, "MaterialGroup": 2, "MaterialType": 22, "PetKind": 1, "StarGrade": 1, "ItemValue": 3}])");
    for (uint64_t gsn = 1; gsn <= 500; ++gsn) {
        auto pet = protocol::New<NetData::PetData>();
        pet->Gsn = gsn;
        pet->Tid = uint32_t(gsn % 50 + 1);
        pet->Grade = uint32_t(gsn % 9 + 1);
        NetData::AddPetInfo(pet, false);
    }
    for (auto _ : state) benchmark::DoNotOptimize(PetHelper::PreCheckCanEvolution());
    NetData::DestroyGameObject();
}
BENCHMARK(CanAnyPetEvolve)->Unit(benchmark::kMillisecond);

}  // namespace
