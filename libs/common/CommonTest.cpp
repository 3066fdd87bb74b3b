/*
 * Tests the small shared helpers: enumerations, hashes, stored objects, lists, the object tree and
 * state sets. Storage tests run in temporary folders, and those with scene objects create a test
 * world first. The state tests record each callback in a string, so one comparison checks both
 * which calls came and their order.
 */
#include <gmock/gmock.h>

#include "libs/common/EnumUtility.h"
#include "libs/common/HashUtility.h"
#include "libs/common/ObjectStore.h"
#include "libs/common/QVCommon.h"
#include "libs/common/QVPrefabUtility.h"
#include "libs/common/StateSets.h"
#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/Folders.h"

using testing::ElementsAre;

namespace {

// Declared out of numeric order and with a negative value, so that declaration order, signed order
// and unsigned order all differ.
enum class Fruit : int32_t { Apple = 0, Cherry = 2, Berry = 1, None = -1 };

struct Wishes {
    static constexpr const char* kStoredAs = "Wishes";
    std::string name;
    uint32_t count = 0;
    // Hands each field to the visitor under its stored name; a field left out here would not be
    // visited.
    void Stored(auto&& member) {
        member("name", name);
        member("count", count);
    }
    bool operator==(const Wishes&) const = default;
};

}  // namespace

template <>
const protocol::Enumeration protocol::EnumerationOf<Fruit>::value = [] {
    // Listed by signed value, with None first; the utility is expected to put it last.
    static const Enumeration::Member members[] = {{-1, "None"}, {0, "Apple"}, {1, "Berry"}, {2, "Cherry"}};
    return Enumeration{"Fruit", 0, members, 4};
}();

// Without a sign, -1 becomes 4294967295 and sorts after 2. The order is then Apple, Berry, Cherry,
// None, which gives Cherry index 2.
TEST(EnumUtility, CountsMembersByTheirValuesWithoutASign) {
    using Fruits = HalcyEnumUtility<Fruit>;
    EXPECT_THAT(Fruits::GetEnumNamesToArray(), ElementsAre("Apple", "Berry", "Cherry", "None"));
    EXPECT_EQ(Fruits::GetEnumIndexByType(Fruit::Cherry), 2);
    // Four members have indexes 0 to 3. Asking for a name beyond them gives an empty text, whereas
    // asking for a type by a bad index throws.
    EXPECT_EQ(Fruits::GetEnumNameByIndex(4), "");
    // The index lookup minds upper and lower case; the type lookup doesn't, and also takes a
    // number as text.
    EXPECT_EQ(Fruits::GetEnumIndexByName("berry"), -1);
    EXPECT_EQ(Fruits::GetEnumTypeByName("berry"), Fruit::Berry);
    EXPECT_EQ(Fruits::GetEnumTypeByName("2"), Fruit::Cherry);
    EXPECT_THROW(Fruits::GetEnumTypeByName("stone"), std::invalid_argument);
    EXPECT_THROW(Fruits::GetEnumTypeByIndex(-1), std::out_of_range);
}

TEST(HashUtility, KnowsOneKindMoreThanTheEngine) {
    using Type = HalcyEncryptionUtility::EncryptType;
    // "123456789" is the customary check input for CRCs. The results are unpadded base64: 2 bytes
    // give 3 characters, 4 give 6, and 32 give 43.
    const auto key = [](Type type) { return HalcyEncryptionUtility::CreateEncryptionHashByBytes(type, "123456789"); };
    EXPECT_EQ(key(Type::Type_CRC16), "dt4");
    EXPECT_EQ(key(Type::Type_CRC32), "Jjn0yw");
    EXPECT_EQ(key(Type::Type_SHA256), "FeKw08M4keuw8e9gnsQZQgwg4yDOlMZfvIwzEkSOsiU");
    EXPECT_EQ(key(Type(5)), std::nullopt);
}

TEST(ObjectStore, GivesWhatWasEncipheredOnlyToTheSameKey) {
    const platform::TemporaryFolders folders;
    const std::string key = HalcyPrefabUtility::defaultEncryptKey(), vector = HalcyPrefabUtility::defaultEncryptIV();
    // The default key must be the same on each call, or objects stored earlier could not be read
    // again.
    EXPECT_EQ(key, HalcyPrefabUtility::defaultEncryptKey());
    const Wishes wishes{"Ünal", 3};
    ASSERT_TRUE(HalcyPrefabUtility::SaveObject("wishes", wishes, key, vector));
    std::optional<Wishes> found;
    EXPECT_TRUE(HalcyPrefabUtility::LoadObject("wishes", found, key, vector));
    EXPECT_EQ(found, wishes);
    EXPECT_FALSE(HalcyPrefabUtility::LoadObject("wishes", found));
    EXPECT_FALSE(HalcyPrefabUtility::LoadObject("wishes", found, std::string(24, 'x'), vector));
    // The failed loads have emptied the result; the earlier value isn't left in it.
    EXPECT_EQ(found, std::nullopt);
    // A key of unusable length makes saving fail before the stored object is touched, as the next
    // load shows.
    EXPECT_FALSE(HalcyPrefabUtility::SaveObject("wishes", wishes, "short", vector));
    EXPECT_TRUE(HalcyPrefabUtility::LoadObject("wishes", found, key, vector)) << "it is still there";
    // Even an empty text becomes a full padded block: 16 bytes, which base64 turns into 24
    // characters.
    EXPECT_EQ(HalcyPrefabUtility::EncryptString("", key, vector).size(), 24u);
    EXPECT_EQ(HalcyPrefabUtility::DecryptString("no base64!", key, vector), "");
}

TEST(QVPrefabUtility, KeepsOneObjectOfATypeAndEnciphersTexts) {
    const platform::TemporaryFolders folders;
    EXPECT_EQ(QVPrefabUtility::LoadData<Wishes>(), std::nullopt);
    // No name is passed, so the type alone decides the place, and the second save replaces the
    // first.
    for (const uint32_t count : {3u, 4u}) QVPrefabUtility::SaveData(Wishes{"Ünal", count});
    const std::string key(24, 'k');
    for (const char* name : {"name", "other"}) QVPrefabUtility::EncryptSetString(name, name + std::string(" 용"), key);
    // Saving and reloading makes the checks below depend on what was stored.
    platform::StoredSettings::Save();
    platform::StoredSettings::Reload();
    EXPECT_EQ(QVPrefabUtility::LoadData<Wishes>(), (Wishes{"Ünal", 4}));
    EXPECT_EQ(QVPrefabUtility::EncryptGetString("name", key), "name 용");
    EXPECT_EQ(QVPrefabUtility::EncryptGetString("nobody", key), std::nullopt);
}

TEST(QVCommon, FindsWhatIsThere) {
    const std::vector list{1, 2, 3};
    EXPECT_THAT(*QVCommon::GetValuesFromList(list, 1, 2), ElementsAre(2, 3));
    // Two values from index 2 would need an index 3. The result is nothing at all, not a shorter
    // list.
    EXPECT_FALSE(QVCommon::GetValuesFromList(list, 2, 2));
    EXPECT_EQ(QVCommon::GetValueFromList(list, 3), nullptr);

    const platform::TestWorld world;
    using platform::Object;
    Object *house = Object::Create("house"), *shut = Object::Create("room", house),
           *open = Object::Create("room", house);
    Object* lamp = Object::Create("lamp", open);
    shut->SetActive(false);
    // The inactive room was created first, yet the search passes over it.
    EXPECT_EQ(QVCommon::FindNode(house, "room"), open);
    EXPECT_EQ(QVCommon::FindNode(house, "lamp"), lamp);
    // The search goes down from the given node, never up to its parents.
    EXPECT_EQ(QVCommon::FindNode(lamp, "house"), nullptr);
}

// Records entering as "+a", leaving as "-a" and an update as plain "a". The base is a parameter,
// so that the same recorder serves plain states and those on objects.
template <class Base>
struct Noting : Base {
    Noting(std::string& said, char name) : said(said), name(name) {}
    void OnEnter() override { said += {'+', name}; }
    void OnLeave() override { said += {'-', name}; }
    void OnUpdate() override { said += name; }
    std::string& said;
    const char name;
};

TEST(StateSets, LeaveTheCurrentStateBeforeTheyEnterAnother) {
    std::string said;
    QVStateSet<int> set;
    set.RegisterState(1, std::make_unique<Noting<QVState>>(said, 'a'));
    set.RegisterState(2, std::make_unique<Noting<QVState>>(said, 'b'));
    EXPECT_THROW(set.RegisterState(2, std::make_unique<Noting<QVState>>(said, 'c')), std::invalid_argument);
    // The first state registered becomes current, without being entered.
    EXPECT_EQ(set.GetCurrentStateKey(), 1);
    set.OnUpdateState();
    EXPECT_EQ(said, "") << "it is current, but not entered";
    // Key 1 gives "+a", as nothing was entered before. The first 2 gives "-a+b", and the second
    // leaves and enters again with "-b+b". The unknown 3 gives "-b" and leaves no current state,
    // so the update adds nothing.
    for (const int key : {1, 2, 2, 3}) set.SetState(key);
    set.OnUpdateState();
    EXPECT_EQ(said, "+a-a+b-b+b-b");
    EXPECT_EQ(set.GetCurrentState<QVState>(), nullptr);
}

TEST(StateSets, StatesOnObjectsDriveThemselves) {
    platform::TestWorld world;
    std::string said;
    platform::Object& owner = *platform::Object::Create("states");
    auto& state = *owner.Add<Noting<QVMonoState>>(said, 'a');
    auto& states = *owner.Add<QVMonoStateCollector<int>>();
    states.RegisterState(1, state);
    EXPECT_EQ(states.GetState<QVMonoState>(1), nullptr) << "none is current";
    states.SetState(1);
    world.Frame();
    // "+a" comes from SetState and the last "a" from the frame; the test itself calls no update.
    EXPECT_EQ(said, "+aa");
    state.DestroyNow();
    // The destroyed state is still registered by key, but selecting it calls nothing; destroying
    // it recorded no "-a" either.
    states.SetState(1);
    EXPECT_EQ(said, "+aa");
}
