#include <benchmark/benchmark.h>

#include "features/shop/summon/SummonShow.h"
#include "features/shop/summon/SummonStage.h"
#include "gamedata/table/JsonTable.h"
#include "gamedata/table/TableSlot.h"
#include "platform/base/Log.h"
#include "platform/scene/Scene.h"
#include "practice/TestPractice.h"
#include "ui/doors/Shop.h"
#include "ui/panel/UIMgr.h"

// With 1,000 products on one tab. Goal: 16 ms.
static void OpenShop(benchmark::State& state) {
    constexpr uint32_t kFirst = 700'000;
    platform::Log::SetLevel(platform::LogLevel::Off);
    TestPractice practice;
    if (!practice.GoToTown()) return state.SkipWithError("the village isn't reached");
    std::string rows = R"([{"TID": 1, "ShopType": 1, "CategoryNo": 1, "CategoryName": "Summons", "ShopGroup": 1})";
    for (uint32_t at = 0; at < 1000; ++at)
        rows += R"(, {"TID": )" + std::to_string(kFirst + at) +
                R"(, "ShopType": 1, "ShopGroup": 2, "CategoryNo": 2, "CategoryName": "Supplies", "SubCategoryNo": 1,
                   "SubCategoryName": "Potions", "ProductIconName": "Shop_Product_200101", "ProductOnFlag": true,
                   "ProductIcon": "Potion_Hp_Large", "ProductListID": 200101, "BuyType": 1, "BuyCostItem": "1",
                   "BuyCostItemCnt": "10", "PurchasesAtOneTimeLimitCount": 1})";
    gamedata::TableSlot& products = *gamedata::FindTable("Shop_Info");
    products.Install(products.Prepare(gamedata::ReadJson(products.schema, rows + "]")));
    for (auto _ : state) {
        UIMgr::OpenPanel<UICashShopPanel>(kFirst, false);
        practice.world.Frame(1. / 60);
        state.PauseTiming();
        if (!UIMgr::isOpenPanel<UICashShopPanel>()) return state.SkipWithError("it doesn't open");
        UIMgr::Close<UICashShopPanel>();
        practice.world.Frame(1. / 60);
        state.ResumeTiming();
    }
}
BENCHMARK(OpenShop)->Unit(benchmark::kMillisecond);

// Until the stage of ten companions stands. Goal: 1 s.
static void BeginSummon(benchmark::State& state) {
    platform::Log::SetLevel(platform::LogLevel::Off);
    TestPractice practice;
    if (!practice.GoToTown()) return state.SkipWithError("the village isn't reached");
    for (auto _ : state) {
        SummonShow::Start(232012, std::vector<SummonedCreature>(10, {.tid = 5001, .grade = 1}));
        while (!platform::Scenes::FindComponent<SummonStage>()) practice.world.Frame(1. / 60);
        state.PauseTiming();
        SummonShow::Running()->End();
        practice.Until([] { return !SummonShow::Running(); });
        state.ResumeTiming();
    }
}
BENCHMARK(BeginSummon)->Unit(benchmark::kMillisecond)->Iterations(5);
