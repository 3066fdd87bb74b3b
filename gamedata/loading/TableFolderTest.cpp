/*
 * Writes small JSON files into temporary folders, reads them with ReadTableFolder and checks both
 * the rows and the problems: repeats between files, rows filled from "like", and texts without a
 * translation.
 */
#include "gamedata/loading/TableFolder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "gamedata/table/JsonTable.h"
#include "platform/storage/File.h"
#include "platform/storage/Folders.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

TEST(TableFolder, TakesEqualRowsOnceAndNamesWhereTheyDiffer) {
    platform::TemporaryFolders folders;
    // Returns nothing, as ASSERT_TRUE needs in a lambda.
    const auto write = [&](const char* folder, const char* rows) {
        std::filesystem::create_directories(folders.Path() + "/" + folder);
        ASSERT_TRUE(platform::WriteFile(folders.Path() + "/" + folder + "/Locale.json", rows));
    };
    write("bag", R"([{"TID": "Yes", "Text": "Yes"}, {"TID": "Bag", "Text": "Bag"}])");
    write("mail", R"([{"TID": "Yes", "Text": "Yes"}, {"TID": "Mail", "Text": "Mail"}])");
    std::vector<std::string> problems;
    // Reads the whole folder anew at each call and adds to the same problems, so these must still
    // be empty before the second call.
    const auto rows = [&] {
        return gamedata::ReadTableFolder(folders.Path(), problems).at(gamedata::FindTable("Locale")).Count();
    };
    // Four rows were written, but the equal "Yes" of bag and mail counts once.
    EXPECT_EQ(rows(), 3);
    EXPECT_THAT(problems, ElementsAre());

    write("shop", R"([{"TID": "Yes", "Text": "Buy"}])");
    // shop is read last, so its "Buy" is left out and the count stays at 3. The problem names bag,
    // where the key was found first, and not mail.
    EXPECT_EQ(rows(), 3);
    EXPECT_THAT(problems,
                ElementsAre(AllOf(HasSubstr("Yes"), HasSubstr("bag/Locale.json"), HasSubstr("shop/Locale.json"))));
}

TEST(TableFolder, FillsRowsFromThoseThatTheyAreLike) {
    platform::TemporaryFolders folders;
    ASSERT_TRUE(platform::WriteFile(folders.Path() + "/Config.json",
                                    R"([{"TID": 1, "ConfigKey": "One", "ConfigValue_1": "5"},
                                        {"TID": 2, "like": 1, "ConfigKey": "Two"}, {"TID": 3, "like": 9}])"));
    std::vector<std::string> problems;
    auto tables = gamedata::ReadTableFolder(folders.Path(), problems);
    const std::string text = gamedata::WriteJson(tables.at(gamedata::FindTable("Config")));
    // Row 2 keeps its own ConfigKey and takes ConfigValue_1 from row 1.
    EXPECT_THAT(text, HasSubstr(R"("ConfigKey": "Two", "ConfigValue_1": "5")"));
    EXPECT_THAT(problems, ElementsAre(HasSubstr("like"))) << "row 9 doesn't exist";
}

TEST(TableFolder, TakesTheWordsOfTheOtherLanguageWhereNobodyTranslated) {
    platform::TemporaryFolders folders;
    ASSERT_TRUE(platform::WriteFile(folders.Path() + "/Locale.json",
                                    R"([{"TID": "Yes", "Text": "Yes"}, {"TID": "Bag", "Text": "Bag"}])"));
    ASSERT_TRUE(platform::WriteFile(folders.Path() + "/Locale_TW.json", R"([{"TID": "Yes", "Text": "是"}])"));
    std::vector<std::string> problems;
    auto tables = gamedata::ReadTableFolder(folders.Path(), problems);
    const std::string text = gamedata::WriteJson(tables.at(gamedata::FindTable("Locale_TW")));
    // "Yes" has a translation, so its first words must not appear; "Bag" has none and is taken
    // over from Locale.
    EXPECT_THAT(text, AllOf(HasSubstr("是"), HasSubstr(R"("Text": "Bag")"), testing::Not(HasSubstr(R"("Text": "Yes")"))));
    EXPECT_THAT(problems, ElementsAre());
}
