#include "gamedata/loading/TableFolder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "platform/storage/File.h"
#include "platform/storage/Folders.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

TEST(TableFolder, TakesEqualRowsOnceAndNamesWhereTheyDiffer) {
    platform::TemporaryFolders folders;
    const auto write = [&](const char* folder, const char* rows) {
        std::filesystem::create_directories(folders.Path() + "/" + folder);
        ASSERT_TRUE(platform::WriteFile(folders.Path() + "/" + folder + "/Locale.json", rows));
    };
    write("bag", R"([{"TID": "Yes", "Text": "Yes"}, {"TID": "Bag", "Text": "Bag"}])");
    write("mail", R"([{"TID": "Yes", "Text": "Yes"}, {"TID": "Mail", "Text": "Mail"}])");
    std::vector<std::string> problems;
    const auto rows = [&] {
        return gamedata::ReadTableFolder(folders.Path(), problems).at(gamedata::FindTable("Locale")).Count();
    };
    EXPECT_EQ(rows(), 3);
    EXPECT_THAT(problems, ElementsAre());

    write("shop", R"([{"TID": "Yes", "Text": "Buy"}])");
    EXPECT_EQ(rows(), 3);
    EXPECT_THAT(problems,
                ElementsAre(AllOf(HasSubstr("Yes"), HasSubstr("bag/Locale.json"), HasSubstr("shop/Locale.json"))));
}
