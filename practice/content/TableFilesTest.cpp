#include "practice/content/TableFiles.h"

#include <gtest/gtest.h>

#include "core/GameCoreSetting.h"
#include "gamedata/rows/Event_InfoTable.h"
#include "gamedata/table/JsonTable.h"
#include "gamedata/table/PackedTable.h"
#include "gamedata/table/TableSlot.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/File.h"
#include "platform/storage/Folders.h"

// An event that lasts a week is on whenever the server starts, and clients fetch its dates anew each day.
TEST(TableFilesTest, CountDatesFromToday) {
    platform::TestWorld world;  // 1 January 2024
    platform::TemporaryFolders folders;
    const std::string folder = folders.Path() + "/", packed = "Event_Info#0123456789ab.json";
    const auto& schema = Event_InfoTable::slot.schema;
    platform::WriteFile(folder + packed,
                        gamedata::WritePacked(gamedata::ReadJson(
                            schema, R"([{"TID": 1, "TabName": "day by day+1", "EventStartDate": "day-000001 05:00:00",
                                         "EventEndDate": "day+000031"}])")));
    platform::WriteFile(folder + "Mail#0123456789ab.json", "day+1");
    platform::WriteFile(folder + GameCoreSetting::FileListName, R"([{"name": ")" + packed + R"("}])");

    std::vector<std::string> names;
    for (int day = 0; day < 2; ++day) {
        const TableFiles files(folder);
        for (const std::string& name : files.Names()) {
            if (name.starts_with("Mail")) {
                EXPECT_EQ(files.Read(name), "day+1");
                continue;
            }
            names.push_back(name);
            EXPECT_NE(files.Read(GameCoreSetting::FileListName)->find(name), std::string::npos);
            const auto rows = gamedata::ReadPacked(schema, std::make_shared<const std::string>(*files.Read(name)));
            const std::string json = gamedata::WriteJson(rows);
            for (const char* text : {"day by day+1", day ? "2024-01-01 05:00:00" : "2023-12-31 05:00:00",
                                     day ? "2024-02-02" : "2024-02-01"})
                EXPECT_NE(json.find(text), std::string::npos) << text << " in " << json;
        }
        world.clock.Advance(86400);
    }
    ASSERT_EQ(names.size(), 2u);
    EXPECT_NE(names[0], names[1]);
}
