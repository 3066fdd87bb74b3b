#include "practice/content/TableFiles.h"

#include <gmock/gmock.h>

#include "gamedata/rows/Event_InfoTable.h"
#include "gamedata/table/JsonTable.h"
#include "gamedata/table/PackedTable.h"
#include "gamedata/table/TableSlot.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/File.h"
#include "platform/storage/Folders.h"
#include "startup/content/FileList.h"

namespace {

struct TableFilesTest : testing::Test {
    TableFilesTest() {
        Write(R"([{"TID": 1, "TabName": "day by day+1", "EventStartDate": "day-000001 05:00:00",
                   "EventEndDate": "day+000031"}])");
    }
    void Write(const char* rows) {
        platform::WriteFile(folder + "Event_Info_Event_InfoTable_Binary#0123456789ab.json", Pack(rows));
    }
    static std::string Pack(const char* rows) {
        return gamedata::WritePacked(gamedata::ReadJson(Event_InfoTable::slot.schema, rows));
    }

    platform::TestWorld world;  // 1 January 2024
    platform::TemporaryFolders folders;
    const std::string folder = folders.Path() + "/";
};

}  // namespace

// An event that lasts a week is on whenever the server starts, and clients fetch its dates anew each day.
TEST_F(TableFilesTest, CountDatesFromToday) {
    std::string lists[2];
    for (std::string& list : lists) {
        const bool isSecondDay = &list != lists;
        const TableFiles files(folder);
        list = files.List();
        for (const FileListModel& file : ReadFileList(list, false)) {
            const auto json = files.Read(file.name);
            for (const char* text : {"day by day+1", isSecondDay ? "2024-01-01 05:00:00" : "2023-12-31 05:00:00",
                                     isSecondDay ? "2024-02-02" : "2024-02-01"})
                EXPECT_THAT(json, testing::Optional(testing::HasSubstr(text)));
        }
        world.clock.Advance(86400);
    }
    EXPECT_NE(lists[0], lists[1]);
}

TEST_F(TableFilesTest, ListATableAnewOnceItIsReplaced) {
    TableFiles files(folder);
    const std::string before = files.List(), table = Pack(R"([{"TID": 5}])");
    EXPECT_FALSE(files.Replace("Mail_MailTable_Binary.json", table));
    ASSERT_TRUE(files.Replace("Event_Info_Event_InfoTable_Binary.json", table));
    EXPECT_NE(files.List(), before);
    ASSERT_EQ(ReadFileList(files.List(), true).size(), 1u);
    EXPECT_EQ(files.Read(ReadFileList(files.List(), true)[0].name), table);
}
