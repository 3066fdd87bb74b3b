/*
 * Checks that date marks in a packed table turn into real dates, and that a table is listed under
 * a new name as soon as its bytes change. The fixture writes one table into a temporary folder,
 * the test clock decides which day it is, and the client's own ReadFileList() reads the list that
 * TableFiles makes.
 */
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
        // The name "day by day+1" contains the word of a mark without being one and has to survive
        // unchanged.
        Write(R"([{"TID": 1, "TabName": "day by day+1", "EventStartDate": "day-000001 05:00:00",
                   "EventProgreeEndDate": "first+0014 05:00:00", "EventEndDate": "day+000027 05:00:00"}])");
    }
    void Write(const char* rows) {
        platform::WriteFile(folder + "Event_Info_Event_InfoTable_Binary#0123456789ab.json", Pack(rows));
    }
    static std::string Pack(const char* rows) {
        return gamedata::WritePacked(gamedata::ReadJson(Event_InfoTable::slot.schema, rows));
    }

    platform::TestWorld world;  // 1 January 2024
    platform::TemporaryFolders folders;
    // Initialised from the member above it, so their order matters.
    const std::string folder = folders.Path() + "/";
};

}  // namespace

// Events begin and end for everybody as on the first evening, and come again once they are over.
TEST_F(TableFilesTest, CountDatesFromTheFirstStart) {
    struct Evening {
        int daysLater;
        const char *start, *end;
    };
    std::string first;
    int day = 0;
    world.clock.Advance(18 * 3600);
    for (const auto& [daysLater, start, end] : {Evening{0, "2023-12-31 05:00:00", "2024-01-28 05:00:00"},
                                                {26, "2023-12-31 05:00:00", "2024-01-28 05:00:00"},
                                                {27, "2024-01-28 05:00:00", "2024-02-25 05:00:00"},
                                                {60, "2024-02-25 05:00:00", "2024-03-24 05:00:00"}}) {
        SCOPED_TRACE(daysLater);
        // Advances by the difference to the last evening: 0, 26, 1 and 33 days. At 18:00 on day 27
        // the second round has begun, as it starts at 05:00.
        world.clock.Advance((daysLater - std::exchange(day, daysLater)) * 86400.);
        const TableFiles files(folder);
        const std::string list = files.List();
        // The false asks for the other form of the list than the true below; both must read back
        // with the dates of this evening, while 15 January, from "first+0014", never moves.
        for (const FileListModel& file : ReadFileList(list, false))
            for (const char* text : {"day by day+1", "2024-01-15 05:00:00", start, end})
                EXPECT_THAT(files.Read(file.name), testing::Optional(testing::HasSubstr(text)));
        if (first.empty()) first = list;
        // The hash in the listed name follows the bytes, so the list stays the same through day 26
        // and changes on day 27.
        EXPECT_EQ(list == first, daysLater < 27) << "clients fetch new dates, and only those";
    }
}

TEST_F(TableFilesTest, ListATableAnewOnceItIsReplaced) {
    TableFiles files(folder);
    const std::string before = files.List(), table = Pack(R"([{"TID": 5}])");
    // Replacing does not add: a table that the folder did not hold is turned down.
    EXPECT_FALSE(files.Replace("Mail_MailTable_Binary.json", table));
    ASSERT_TRUE(files.Replace("Event_Info_Event_InfoTable_Binary.json", table));
    EXPECT_NE(files.List(), before);
    ASSERT_EQ(ReadFileList(files.List(), true).size(), 1u);
    // Reading under the new listed name gives exactly the bytes that were put in.
    EXPECT_EQ(files.Read(ReadFileList(files.List(), true)[0].name), table);
}
