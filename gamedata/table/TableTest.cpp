/*
 * Checks that tables can be read, written and searched. Random rows of every table that AllTables
 * lists go through JSON and packed bytes, while hand-written bytes and JSON for Config pin down
 * single forms and error texts. The reading tests work on a RowStore and at most call Prepare, so
 * they install nothing. The look-up test alone puts rows in place, through TestTables, which
 * clears the tables when it goes out of scope.
 */
#include "gamedata/table/Table.h"

#include <gtest/gtest.h>

#include <random>

#include "gamedata/rows/ConfigTable.h"
#include "gamedata/rows/Guild_SkillTable.h"
#include "gamedata/table/Cells.h"
#include "gamedata/table/JsonTable.h"
#include "gamedata/table/PackedTable.h"
#include "gamedata/table/TestTables.h"

using namespace gamedata;

namespace {

auto Shared(std::string bytes) { return std::make_shared<const std::string>(std::move(bytes)); }

// A TableError becomes a text to compare; another exception, say std::bad_alloc on a damaged file,
// passes through and fails the test.
std::string ErrorOf(auto&& call) {
    try {
        call();
    } catch (const TableError& error) {
        return error.what();
    }
    return "no error";
}

template <class T>
T Random(std::mt19937& random, int i) {
    if constexpr (std::is_same_v<T, float>) {
        // Eighths from -1250 to 1250, which a float holds exactly, so the text form can give back
        // the same value.
        return float(int(random() % 20001) - 10000) / 8;
    } else if constexpr (std::is_same_v<T, bool>) {
        return random() % 2;
    } else if constexpr (std::is_same_v<T, std::string_view>) {
        static const std::string_view texts[] = {"", "길드", "tab\t\"quoted\"/n", "a",
                                                 "0123456789012345678901234567890123456789"};
        return texts[random() % 5];
    } else {  // of every width
        const T value = T(uint64_t(random()) << 32 | random());
        // Shifts by none, a quarter, half or three quarters of the type's bits, so that small
        // numbers turn up too: a 4-byte value is shifted by 0, 8, 16 or 24.
        return T(value >> (random() % 4 * sizeof(T) * 2));
    }
}

// Rows with values of every size in every column.
RowStore RandomRows(const Schema& schema) {
    std::mt19937 random(schema.columnCount);
    RowStore rows(schema);
    for (int i = 0; i < 40; ++i) {
        std::byte* row = rows.Add();
        for (int c = 0; c < schema.columnCount; ++c) {
            const Column& column = schema.columns[c];
            // About a quarter of the cells are left unset, but never one in the first column,
            // which holds the key.
            if (c && random() % 4 == 0) continue;
            WithType(column.type, [&]<class T>() {
                if (column.isList) {
                    const size_t count = 1 + random() % 20;
                    T* values = static_cast<T*>(rows.Take(count * sizeof(T)));
                    for (size_t v = 0; v < count; ++v) {
                        new (values + v) T(Random<T>(random, i));
                        if constexpr (std::is_same_v<T, std::string_view>) values[v] = "a piece";
                    }
                    Cell<List<T>>(row, column) = {values, count};
                } else if constexpr (std::is_same_v<T, std::string_view>) {
                    Cell<T>(row, column) = c ? Random<T>(random, i) : rows.Keep("Key_" + std::to_string(i));
                } else {
                    // Distinct in all 40 rows: i - 5 runs from -5 to 34, and in an unsigned column
                    // the first five wrap round to its largest values.
                    Cell<T>(row, column) = c ? Random<T>(random, i) : T(i - 5);
                }
            });
        }
    }
    return rows;
}

TEST(TableTest, EveryTableComesBackFromBothForms) {
    ASSERT_FALSE(AllTables().empty());
    for (TableSlot* table : AllTables()) {
        const Schema& schema = table->schema;
        const std::string text = WriteJson(RandomRows(schema));
        const std::string packed = WritePacked(ReadJson(schema, text));
        RowStore rows = ReadPacked(schema, Shared(packed));
        EXPECT_EQ(rows.Count(), 40u) << schema.table;
        EXPECT_EQ(WritePacked(rows), packed) << schema.table;
        EXPECT_EQ(WriteJson(rows), text) << schema.table;
    }
}

TEST(TableTest, DamagedFilesNameWhatIsWrong) {
    const Schema& schema = ConfigTable::slot.schema;
    const auto read = [&](std::string bytes) { return ErrorOf([&] { ReadPacked(schema, Shared(bytes)); }); };
    using namespace std::string_literals;
    EXPECT_EQ(read(""), "Config: the file is missing or empty");
    EXPECT_EQ(read("[]"), "Config: expected a map");
    EXPECT_EQ(read("\xdf\xff\xff\xff\xff\x01"s), "Config: the file is cut short");
    EXPECT_EQ(read("\x81\x01\x95\x01\xa1\xff\xc0\xc0\xc0"s), "Config, row 1, ConfigKey: the text is not UTF-8");
    EXPECT_EQ(read("\x81\x01\x95\x01\x05\xc0\xc0\xc0"s), "Config, row 1, ConfigKey: expected a text");
    EXPECT_EQ(read("\x81\x01\x95\x01\xa1x\xdd\xff\xff\xff\xf0\xc0"s),
              "Config, row 1, ConfigValue_1: the file is cut short");
    EXPECT_EQ(read("\x81\x01\x91\x02"s), "Config, row 1, TID: the row stands under another key");
    EXPECT_EQ(read("\x80\x80"s), "Config: something follows the last row");
    std::string empty = "\xdf\x00\x1e\x84\x80"s;  // 2,000,000 rows
    // Each row is two bytes, a key and an empty array, so a file of 4 MB would unfold into two
    // million rows in memory.
    for (int i = 0; i < 2'000'000; ++i) empty += "\x01\x90";
    EXPECT_TRUE(read(empty).ends_with("too many rows without cells"));

    // However it is cut or changed, a file is read or refused, never more.
    for (TableSlot* table : AllTables()) {
        const std::string whole = WritePacked(RandomRows(table->schema));
        std::mt19937 random(1);
        for (int i = 0; i < 60; ++i) {
            std::string broken = whole;
            // A cut file is always shorter than the whole and must be refused. Otherwise i % 3 is
            // the number of bytes overwritten, which can still leave a readable file, so there
            // only a crash or a foreign exception is a failure.
            if (i % 3 == 0)
                broken.resize(random() % whole.size());
            else
                for (int n = 0; n < i % 3; ++n) broken[random() % whole.size()] = char(random());
            const std::string error = ErrorOf([&] { table->Prepare(ReadPacked(table->schema, Shared(broken))); });
            if (i % 3 == 0) EXPECT_NE(error, "no error") << table->schema.table;
        }
    }
}

TEST(TableTest, WritesTheSmallestForms) {
    using namespace std::string_literals;
    // Five cells: 3001 is 0x0bb9 behind \xcd, and ConfigValue_2, which the JSON leaves out, is
    // \xc0. The A is written \x41 because a plain A straight after \xa1 would be taken as one more
    // hex digit.
    const std::string row = "\x95\xcd\x0b\xb9\xa1\x41\x91\x00\xc0\x91\xa0"s;
    const std::string json = R"([{"TID": 3001, "ConfigKey": "A", "ConfigValue_1": "0", "ConfigValue_3": ""}])";
    EXPECT_EQ(WritePacked(ReadJson(ConfigTable::slot.schema, json)), "\x81\xcd\x0b\xb9"s + row);
    // The numbers sit at the edges of the forms: -32 still fits in one byte, -33 needs \xd0 and
    // one more, -129 \xd1 and two, -32769 \xd2 and four.
    EXPECT_EQ(
        WritePacked(ReadJson(ConfigTable::slot.schema, R"([{"TID": 1, "ConfigValue_1": "-1;-32;-33;-129;-32769;5"}])")),
        "\x81\x01\x95\x01\xc0\x96\xff\xe0\xd0\xdf\xd1\xff\x7f\xd2\xff\xff\x7f\xff\x05\xc0\xc0"s);
    // Whole numbers stand for decimal ones, and any form for a number that fits.
    RowStore rows =
        ReadPacked(ConfigTable::slot.schema,
                   Shared("\x81\x01\x95\xd3\0\0\0\0\0\0\0\x01\xc0\xc0\x93\x05\xcb\x3f\xf8\0\0\0\0\0\0\xff\xc0"s));
    const List<float>& values = rows.As<ConfigTable>(0).ConfigValue_2;
    EXPECT_EQ(std::vector<float>(values.begin(), values.end()), (std::vector<float>{5, 1.5, -1}));
}

TEST(TableTest, OlderAndNewerFilesAreRead) {
    using namespace std::string_literals;
    // One row has a single column, the next has a sixth one that holds a list, the last one is absent.
    RowStore rows = ReadPacked(ConfigTable::slot.schema,
                               Shared("\x83\x07\x91\x07\x08\x96\x08\xa1x\xc0\xc0\xc0\x92\x01\xa1y\x09\xc0"s));
    ASSERT_EQ(rows.Count(), 2u);
    EXPECT_EQ(reinterpret_cast<const ConfigTable*>(rows.At(0))->ConfigKey.data(), nullptr);
    EXPECT_EQ(reinterpret_cast<const ConfigTable*>(rows.At(1))->ConfigKey, "x");
}

TEST(TableTest, JsonErrorsNameRowAndColumn) {
    const std::pair<const char*, const char*> cases[] = {
        {R"([{"TID": "5"}])", "Config, row 1, TID: expected a whole number"},
        {R"([{"TID": -5}])", "Config, row 1, TID: the number is too large or too small"},
        {R"([{"TID": 1}, {"TID": 2, "ConfigValue_1": "7;;8"}])", "Config, row 2, ConfigValue_1: expected a number"},
        {R"([{"ConfigKey": "a"}])", "Config, row 1, TID: is missing"},
        {R"({"TID": 1})", "Config: expected a list of rows"},
        {R"([{"TID": 1}, {"TID": 1}])", "Config, row 2, TID: an earlier row has the same key"},
    };
    // Prepare is part of the call because rows that read well can still be refused there. An empty
    // piece, as in 7;;8, is an error and not a 0.
    for (auto [text, error] : cases)
        EXPECT_EQ(ErrorOf([&] { ConfigTable::slot.Prepare(ReadJson(ConfigTable::slot.schema, text)); }), error);
}

TEST(TableTest, LookUpsFollowTheFilesOrder) {
    // Static because an index is tied to its table by plain pointers and IndexBase declares no
    // destructor to untie it, so it has to live as long as the table. It stands before Set so that
    // the rows are prepared with it.
    static const Index<Guild_SkillTable, &Guild_SkillTable::Group> upwards{
        [](auto& row) { return row.Step > 0; }, [](auto& a, auto& b) { return a.Step < b.Step; }};
    TestTables tables;
    auto tids = [](Rows<Guild_SkillTable> rows) {
        std::vector<uint32_t> found;
        for (auto row : rows) found.push_back(row->TID);
        return found;
    };
    using Tids = std::vector<uint32_t>;
    EXPECT_EQ(Find<Guild_SkillTable>(5), nullptr);
    EXPECT_TRUE(upwards(2).empty());
    tables.Set("Guild_Skill", R"([{"TID": 5, "Group": 2, "Step": 3}, {"TID": 4, "Group": 1}, {"TID": 9, "Group": 2},
                                  {"TID": 1, "Group": 2, "Step": 1}, {"TID": 2, "Group": 2, "Step": 3}])");
    EXPECT_EQ(tids(All<Guild_SkillTable>()), (Tids{5, 4, 9, 1, 2}));
    EXPECT_EQ(Find<Guild_SkillTable>(9)->Group, 2u);
    EXPECT_EQ(Find<Guild_SkillTable>(3), nullptr);
    EXPECT_EQ(tids(Group<&Guild_SkillTable::Group>(2)), (Tids{5, 9, 1, 2}));
    EXPECT_EQ((First<&Guild_SkillTable::Group, &Guild_SkillTable::Step>(2, 3)->TID), 5u);
    // No row has Group 3 and Step 2, but swapped the values would match TIDs 5 and 2, so mixed-up
    // columns would show here.
    EXPECT_EQ((First<&Guild_SkillTable::Group, &Guild_SkillTable::Step>(3, 2)), nullptr);
    // TID 9 has no Step and is not taken; 1 comes first with Step 1, and 5 and 2 share Step 3 and
    // so keep the file's order.
    EXPECT_EQ(tids(upwards(2)), (Tids{1, 5, 2}));
    EXPECT_TRUE(upwards(1).empty());
}

}  // namespace
