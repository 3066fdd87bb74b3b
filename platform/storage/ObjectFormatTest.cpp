/*
 * Tests the format in both directions, then the reader alone on bytes the writer wouldn't produce.
 * ExpectSame sends a value through WriteObject and ReadObject; Stream builds a stream by hand,
 * record by record, for layouts with spare places, shared classes, endless nesting or false
 * counts. The last test cuts and alters a good stream to see that reading always comes to an end.
 */
#include "platform/storage/ObjectFormat.h"

#include <gmock/gmock.h>

#include <map>
#include <random>
#include <vector>

#include "platform/base/OrderedMap.h"

using namespace platform;
using testing::ElementsAre;
using testing::Pair;

namespace {

enum class Shape : int { Box, Sphere };

struct Area {
    uint32_t tid = 0;
    Shape shape = Shape::Box;
    float radius = 0;
    std::string name{};
    std::vector<std::string> notes{};
    // Not zero, so a member that was missing can be told from one that was read as 0.
    int type = -1;

    static constexpr const char* kStoredAs = "Area";
    void Stored(auto&& member) {
        member("tid", tid);
        member("shape", shape);
        member("radius", radius);
        member("name", name);
        member("notes", notes);
        member("type", type);
    }
    bool operator==(const Area&) const = default;
};

// A record that can hold its own kind, and so the one that can nest without end.
struct Tree {
    std::vector<Tree> branches;
    static constexpr const char* kStoredAs = "Tree";
    void Stored(auto&& member) { member("branches", branches); }
};

// Puts a stream together as other writers do.
struct Stream {
    std::string bytes;
    // The header that ObjectParser::Parse expects: the root's id is 1, and the version is 1 and 0.
    // In each test the object with id 1 is therefore the one that ReadObject returns.
    Stream() { Byte(0).Int(1).Int(-1).Int(1).Int(0); }
    Stream& Byte(int value) {
        bytes += char(value);
        return *this;
    }
    Stream& Int(int32_t value) {
        bytes.append(reinterpret_cast<char*>(&value), 4);
        return *this;
    }
    // Writes a single length byte, so it is right only for texts shorter than 128 bytes.
    Stream& Text(std::string_view text) {
        bytes += char(text.size());
        bytes += text;
        return *this;
    }
};

template <class T>
void ExpectSame(const T& value) {
    EXPECT_EQ(ReadObject<T>(WriteObject(value)), value);
}

}  // namespace

TEST(ObjectFormatTest, GivesBackWhatWasStored) {
    ExpectSame(true);
    ExpectSame(int8_t(-5));
    ExpectSame(UINT64_MAX);
    ExpectSame(INT64_MIN);
    ExpectSame(2.5);
    ExpectSame(DateTime(2024, 3, 1, 12, 30));
    ExpectSame(TimeSpan::FromSeconds(-7));
    // 306 bytes in all, as each of the two signs takes three in UTF-8: a length that needs two
    // bytes.
    ExpectSame(std::string(300, 'x') + "용사");
    ExpectSame(std::string());
    ExpectSame(std::vector<int>{});
    ExpectSame(std::vector<bool>{true, false, true});
    ExpectSame(std::vector<uint32_t>{5, 101, UINT32_MAX});
    // Members left out here have their defaults, and one list is empty; both must come back equal.
    ExpectSame(std::map<std::string, std::vector<Area>>{
        {"0_1", {{7, Shape::Sphere, 1.5f, "gate", {"a", ""}, 3}, {8}}}, {"-3_2", {}}, {"2_2", {{9}}}});
    // "z" stands before "a", so a map that sorted its keys on the way would be noticed.
    OrderedMap<std::string, std::string> paths{{"z", "1"}, {"a", "2"}};
    EXPECT_THAT(*(ReadObject<OrderedMap<std::string, std::string>>(WriteObject(paths))),
                ElementsAre(Pair("z", "1"), Pair("a", "2")));
}

TEST(ObjectFormatTest, AnswersNoneForAnotherKindOfValue) {
    std::string numbers = WriteObject(std::vector<int>{1, -2});
    EXPECT_FALSE(ReadObject<std::string>(numbers));
    EXPECT_FALSE(ReadObject<int>(numbers));
    EXPECT_FALSE(ReadObject<std::vector<std::string>>(numbers));
    // -2 doesn't fit an unsigned type, while the wider int64_t below takes both numbers.
    EXPECT_FALSE(ReadObject<std::vector<uint32_t>>(numbers));
    EXPECT_TRUE(ReadObject<std::vector<int64_t>>(numbers));
    EXPECT_FALSE(ReadObject<bool>(WriteObject(1)));
    EXPECT_FALSE(ReadObject<Area>(WriteObject(Tree())));
}

TEST(ObjectFormatTest, ReadsTheOtherFormsOfTheFormat) {
    Stream stream;
    stream.Byte(12).Int(9).Text("Some library");
    stream.Byte(4).Int(1).Text("Any`1[[List]]").Int(3).Text("_items").Text("_size").Text("_version");
    stream.Byte(4).Byte(0).Byte(0).Text("Outer+Area[]").Int(9).Byte(8).Byte(8);
    stream.Byte(9).Int(2).Int(3).Int(17);
    stream.Byte(7).Int(2).Byte(0).Int(1).Int(8).Byte(4).Text("Outer+Area").Int(9);  // eight places, three in use
    // Two references to objects that come further down, one null, then a run of five nulls: 3 + 5
    // fill the eight places.
    stream.Byte(9).Int(3).Byte(9).Int(4).Byte(10).Byte(13).Byte(5);
    stream.Byte(5).Int(3).Text("Some.Outer+Area").Int(3).Text("name").Text("tid").Text("shape");
    stream.Byte(1).Byte(0).Byte(4).Byte(15).Text("Shape").Int(9).Int(9);
    stream.Byte(6)
        .Int(5)
        .Text("gate")
        .Int(7)
        .Byte(5)
        .Int(-6)
        .Text("Shape")
        .Int(1)
        .Text("value__")
        .Byte(0)
        .Byte(8)
        .Int(9)
        .Int(1);
    // Object 4 takes its class from object 3 and its name from text 5; its shape takes the class
    // of object -6 in the same way.
    stream.Byte(1).Int(4).Int(3).Byte(9).Int(5).Int(8).Byte(1).Int(-7).Int(-6).Int(0).Byte(11);
    EXPECT_THAT(*(ReadObject<std::vector<Area>>(stream.bytes)),
                ElementsAre(Area{7, Shape::Sphere, 0, "gate", {}, -1}, Area{8, Shape::Box, 0, "gate", {}, -1}, Area{}));
}

TEST(ObjectFormatTest, RefusesWhatWouldUnfoldWithoutEnd) {
    // A tree that holds itself.
    Stream self;
    self.Byte(4).Int(1).Text("Tree").Int(1).Text("branches").Byte(5).Byte(9).Int(2);
    // Parsing succeeds, because references aren't followed then. ReadValue goes round from object
    // 1 to list 2 and back until more than 64 records are open.
    self.Byte(16).Int(2).Int(1).Byte(9).Int(1).Byte(11);
    EXPECT_FALSE(ReadObject<Tree>(self.bytes));

    Stream empty;  // two thousand million places in a few bytes
    // The count is refused before room is made, being far above a million plus the stream's size.
    empty.Byte(16).Int(1).Int(2'000'000'000).Byte(14).Int(2'000'000'000).Byte(11);
    EXPECT_FALSE(ReadObject<std::vector<std::string>>(empty.bytes));

    Stream deep;
    // Each object is the member of the one before, so the parser itself would recurse 99,999 deep;
    // kDeepest stops it.
    for (int i = 1; i < 100'000; ++i) deep.Byte(4).Int(i).Text("X").Int(1).Text("x").Byte(2);
    EXPECT_FALSE(ReadObject<Tree>(deep.bytes));
}

TEST(ObjectFormatTest, DamagedStreamsNeverHurt) {
    std::string good = WriteObject(
        std::map<std::string, std::vector<Area>>{{"a", {{1, Shape::Box, 2, "b", {"c", "d"}, 3}, {2}}}, {"e", {}}});
    // Every cut loses at least the closing record, so Parse runs out of bytes and must answer
    // none.
    for (size_t length = 0; length < good.size(); ++length)
        EXPECT_FALSE((ReadObject<std::map<std::string, std::vector<Area>>>(good.substr(0, length))));
    // A fixed seed gives the same damage on each run.
    std::mt19937 random(3);
    for (int i = 0; i < 20'000; ++i) {
        std::string damaged = good;
        // Changes one to three bytes. The result is dropped, since a changed letter in a name can
        // still leave a proper stream.
        for (int change = 0; change <= i % 3; ++change) damaged[random() % damaged.size()] = char(random());
        (void)ReadObject<std::map<std::string, std::vector<Area>>>(damaged);
    }
}
