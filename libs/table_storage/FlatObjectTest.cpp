/*
 * Builds table files in memory with FlatTableWriter and reads them back through HalcyFlatObject,
 * from single fields over maps to the version table. Fields take the slots 4, 6, 8 and so on in
 * the order they are added, and a skipped one uses up its slot too. A field that is lacking reads
 * as a default, whereas a wrong kind, a missing nested table or a damaged offset ends in a
 * std::runtime_error.
 */
#include <gmock/gmock.h>

#include "libs/table_storage/FlatTableWriter.h"
#include "libs/table_storage/HalcyFlatObject.h"

using testing::ElementsAre;
using Type = HalcyFlatBufferBuilder::AssignType;
using Text = std::optional<std::string>;

namespace {

// The file is a temporary, but the table shares ownership of its bytes and stays readable.
HalcyTable Open(const FlatTableWriter& table) { return HalcyFlatObject::MakeReference<HalcyTable>(table.File()); }

template <class K, class V>
platform::OrderedMap<K, V> Read(const FlatTableWriter& map) {
    // Returned as a copy, since the cached map belongs to a dictionary that ends with this line.
    return HalcyFlatObject::MakeReference<HalcyDictionary<K, V>>(map.File()).cachedDictionary();
}

// Slots 4, 6 and 8 of a map hold the count and the kinds of keys and values; entries follow from
// slot 10, key before value. The count is taken as given, so a test can make it disagree with the
// entries. The integer widths matter, because the reader asks for exactly these.
FlatTableWriter Map(int count, Type keys, Type values) {
    return FlatTableWriter().Add(int32_t(count)).Add(int16_t(keys)).Add(int16_t(values));
}

}  // namespace

TEST(FlatObjectTest, ReadsFieldsOfAllKindsWhereTheyAre) {
    // The seven fields take slots 4 to 16, with 12 for the skipped one.
    const HalcyTable table = Open(FlatTableWriter()
                                      .Add(uint8_t(200))
                                      .Add(true)
                                      .Add(-0.5)
                                      .Add(int64_t(-1) << 40)
                                      .Skip()
                                      .Add("가")
                                      .Add(FlatTableWriter().Add(uint16_t(60000)).Add("inner")));
    EXPECT_EQ(table.GetShiftValue<uint8_t>(Type::Type_Byte, 4), 200);
    EXPECT_TRUE(table.GetShiftValue<bool>(Type::Type_Bool, 6));
    EXPECT_EQ(table.GetShiftValue<double>(Type::Type_Double, 8), -0.5);
    EXPECT_EQ(table.GetShiftValue<int64_t>(Type::Type_Long, 10), int64_t(-1) << 40);
    EXPECT_EQ(table.GetShiftValue<Text>(Type::Type_StringOffset, 14), "가");
    const auto inner = table.GetNestTable<HalcyTable>(16);
    EXPECT_EQ(inner.GetShiftValue<uint16_t>(Type::Type_Ushort, 4), 60000);
    EXPECT_EQ(inner.GetShiftValue<Text>(Type::Type_StringOffset, 6), "inner");

    // The slot list is 4 + 7 * 2 = 18 bytes long, so 18 and 400 fail the length check, while 12
    // holds a zero.
    for (int lacking : {12, 18, 400}) {  // left out, just behind the last slot, far behind it
        EXPECT_EQ(table.GetShiftValue<int32_t>(Type::Type_Int, lacking), 0);
        EXPECT_EQ(table.GetShiftValue<Text>(Type::Type_StringOffset, lacking), std::nullopt);
        EXPECT_THROW(table.GetNestTable<HalcyTable>(lacking), std::runtime_error);
    }
    EXPECT_EQ(table.GetShiftValue<Text>(Type::Type_String, 14), std::nullopt) << "a kind without values";
    // The field is there, but the kind asked for doesn't fit the C++ type, which is refused before
    // the file is read.
    EXPECT_THROW(table.GetShiftValue<int32_t>(Type::Type_StringOffset, 14), std::runtime_error);
}

TEST(FlatObjectTest, ReadsMapsOfTextsNumbersAndTables) {
    const auto numbers = Read<int32_t, float>(Map(2, Type::Type_Int, Type::Type_Float).Add(7).Add(0.5f).Add(-7).Skip());
    EXPECT_EQ(numbers.Get(7), 0.5f);
    // The key whose value was skipped is in the map with 0, so the 1 given here doesn't come back.
    EXPECT_EQ(numbers.Get(-7, 1), 0);

    const auto tables = Read<HalcyTable, HalcyTable>(
        Map(1, Type::Type_Offset, Type::Type_Offset).Add(FlatTableWriter().Add(1)).Add(FlatTableWriter().Add(2)));
    ASSERT_EQ(tables.Count(), 1);
    // Table keys are equal only if they share the buffer and the position, whatever their content,
    // so a table built elsewhere would not find an entry.
    for (const auto& [key, value] : tables) {
        EXPECT_EQ(key.GetShiftValue<int32_t>(Type::Type_Int, 4), 1);
        EXPECT_EQ(value.GetShiftValue<int32_t>(Type::Type_Int, 4), 2);
    }
}

TEST(FlatObjectTest, RefusesMapsThatMakeNoSense) {
    const auto broken = [](const FlatTableWriter& map) {
        EXPECT_THROW((Read<std::string, std::string>(map)), std::runtime_error);
    };
    // In turn: a kind without values, which leaves the key missing; a key that is there twice; and
    // numbers where texts are asked for.
    broken(Map(1, Type::Type_String, Type::Type_StringOffset).Add("key").Add("value"));
    broken(Map(2, Type::Type_StringOffset, Type::Type_StringOffset).Add("twice").Add("a").Add("twice").Add("b"));
    broken(Map(1, Type::Type_Int, Type::Type_StringOffset).Add(5).Add("value"));
    // With tables as keys nothing else would end it.
    const auto table = FlatTableWriter().Add(1);
    // This map has five slots, three for its head and two for the entry, so the count is refused
    // before the loop starts.
    EXPECT_THROW((Read<HalcyTable, int32_t>(Map(INT32_MAX, Type::Type_Offset, Type::Type_Int).Add(table).Add(1))),
                 std::runtime_error);
}

TEST(FlatObjectTest, VersionsNameTheTablesInTheirOrder) {
    const auto open = [](const platform::OrderedMap<std::string, std::string>& hashes) {
        // A version table has a single field, the map in slot 4.
        return HalcyFlatObject::MakeReference<HalcyVersionTable>(
            FlatTableWriter().Add(FlatTableWriter::Dictionary(hashes)).File());
    };
    const auto versions = open({{"Config", "a1"}, {"Mail", "b2"}});
    EXPECT_THAT(versions.tableNames(), ElementsAre("Config", "Mail"));
    EXPECT_EQ(versions.GetHashKey("Mail"), "b2");
    // Names are matched with their case, and an unknown one gives an empty text, not an error.
    EXPECT_EQ(versions.GetHashKey("mail"), "");
    EXPECT_EQ(open({}).GetHashKey("Mail"), "");
}

// Whatever is wrong with a file shows as an error, or as other values, and never as a read outside of it.
TEST(FlatObjectTest, DamagedAndCutFilesEndInAnError) {
    const std::string whole =
        FlatTableWriter().Add(FlatTableWriter::Dictionary({{"Config", "a1"}, {"Mail", "b2"}})).File();
    const auto isRead = [](const std::string& file) {
        try {
            return HalcyFlatObject::MakeReference<HalcyVersionTable>(file)._tableHashs().Count() == 2;
        } catch (const std::runtime_error&) {
            return false;
        }
    };
    ASSERT_TRUE(isRead(whole));
    // The last text ends with the file, so even one byte less cuts it short.
    for (size_t length = 0; length < whole.size(); ++length) EXPECT_FALSE(isRead(whole.substr(0, length))) << length;
    for (size_t at = 0; at < whole.size(); ++at)
        for (char other : {'\0', '\x7f', '\x80', '\xff'}) {
            std::string damaged = whole;
            damaged[at] = other;
            // The result is not compared, as a changed letter in a name still reads as a map of
            // two. An exception other than std::runtime_error would escape and fail the test.
            isRead(damaged);
        }
    // The first four characters are taken for the distance to the table, over a billion in a file
    // of 26 bytes.
    EXPECT_FALSE(isRead("<html>an error page</html>"));
}
