/*
 * Measures the opening of the collection panel, together with the frame after it, over generated
 * tables and gear. Setting up and closing stay outside the measured time.
 */
#include <benchmark/benchmark.h>

#include "client/model/Model.h"
#include "client/model/items/Gear.h"
#include "features/collection/UIItemCollectionPanel.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "platform/text/Format.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Theme.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/BrassTheme.h"

// Column {0} is the row number from 1, {1} runs through 1 to 50 and {2} through 0 to 4. Row 50
// gets 50, 1 and 0. The 50 generated items thus cover every value of {1}.
static std::string JsonRows(uint32_t count, std::string_view columns) {
    std::string rows;
    for (uint32_t i = 1; i <= count; ++i)
        rows += (i > 1 ? ",{" : "{") + platform::Format(columns, i, i % 50 + 1, i % 5) + "}";
    return "[" + rows + "]";
}

// With 500 collections and 2,000 pieces of gear, until it stands on the screen. Goal: 50 ms.
static void OpeningTheCollections(benchmark::State& state) {
    ui::Theme::Use(&ui::BrassTheme());
    ui::Screen screen;
    ui::Screen::Main(&screen);
    {
        // The inner block makes the world and the tables go before the screen and the theme are
        // taken away below.
        platform::TestWorld world;
        gamedata::TestTables tables;
        tables.Set("Item_Info", JsonRows(50, R"("TID": {0}, "ItemCategory": 4, "Icon": "Sword_Oak")"))
            .Set("ItemCollection_Material",
                 JsonRows(200, R"("TID": {0}, "ConditionItemID": {1}, "EnchantCondition": {2})"))
            .Set("ItemCollection_Info", JsonRows(500, R"("TID": {0}, "CategoryNum": {2}, "ExpireTime": "0",
                                                     "ExPireTimeText": "0", "ConditioMaterialGroup": "{1};60;70;80")"));
        // Has to follow the tables, from which the collections are built.
        GameCoreGroupLowData::InitItemCollectionData();
        for (uint64_t gsn = 1; gsn <= 2000; ++gsn) {
            auto item = protocol::New<NetData::EquipmentData>();
            item->Gsn = gsn;
            item->Tid = uint32_t(gsn % 50) + 1;
            // The grade rises by one every 50 serials and starts again after 500: serial 120 is
            // item 21 with grade 2. Each pair of item and grade occurs four times among the 2,000.
            item->EnchantGrade = uint32_t(gsn / 50 % 10);
            NetData::AddEquipmentData(item, false);
        }
        for (auto _ : state) {
            UIItemCollectionPanel* panel = UIMgr::OpenPanel<UIItemCollectionPanel>();
            world.Frame();
            state.PauseTiming();
            state.counters["rows"] = double(panel->collectionScroll.Rows().size());
            UIMgr::DestroyAllPanels();
            // This frame is run untimed, so that work left over from closing isn't counted towards
            // the next opening.
            world.Frame();
            state.ResumeTiming();
        }
        NetData::DestroyGameObject();
    }
    ui::Screen::Main(nullptr);
    ui::Theme::Use(nullptr);
}
BENCHMARK(OpeningTheCollections)->Unit(benchmark::kMillisecond);
