/*
 * Tests bundles and manifests by writing them, reading them back and then feeding in damaged or
 * forbidden input. The bundle test works on real files in a temporary folder, while the manifest
 * tests stay in memory.
 */
#include "libs/bundles/Bundle.h"

#include <gmock/gmock.h>

#include "libs/bundles/BundleManifest.h"
#include "platform/storage/File.h"
#include "platform/storage/Folders.h"

using testing::ElementsAre;

// The steps build on one file: it is read, written again for comparison, altered by one byte and
// finally cut in half.
TEST(Bundle, FindsAssetsByFileName) {
    const platform::TemporaryFolders folders;
    const std::string path = folders.Path() + "/lobby";
    Bundle::Write(path, {{"models/man/Knight.json", "{}"}, {"scenes/GameLobby.json", "scene"}, {"Music.ogg", ""}});
    const auto bundle = Bundle::Open(path);
    ASSERT_TRUE(bundle);
    EXPECT_EQ(bundle->Find("Knight"), "models/man/Knight.json");
    EXPECT_EQ(bundle->Read("Knight"), "{}");
    EXPECT_EQ(bundle->Read("Music"), "");
    EXPECT_EQ(bundle->Read("Wizard"), std::nullopt);
    EXPECT_THAT(bundle->AssetNames(), ElementsAre("Knight", "Music"));
    EXPECT_THAT(bundle->ScenePaths(), ElementsAre("scenes/GameLobby.json"));

    std::string bytes = *platform::ReadFile(path);
    Bundle::Write(path, {{"models/man/Knight.json", "{}"}, {"scenes/GameLobby.json", "scene"}, {"Music.ogg", ""}});
    EXPECT_EQ(BundleHashOf(*platform::ReadFile(path)), BundleHashOf(bytes));

    // The first "scenes/" is in the entry's name; 7 is its length, so the next "scene" is the
    // content. The zip's structure stays whole, hence Open succeeds and only the checksum in Read
    // fails.
    bytes[bytes.find("scene", bytes.find("scenes/") + 7)] = 'S';
    platform::WriteFile(path, bytes);
    EXPECT_EQ(Bundle::Open(path)->Read("GameLobby"), std::nullopt);
    // A zip's directory is at its end, so half a file has none.
    platform::WriteFile(path, bytes.substr(0, bytes.size() / 2));
    EXPECT_EQ(Bundle::Open(path), nullptr);
}

TEST(BundleManifest, ReadsWhatItWroteAndNothingUnsafe) {
    const std::string hash = BundleHashOf("content");
    const auto bundles = ReadBundleManifest(WriteBundleManifest({{"animations/man", hash}, {"weapon", hash}}));
    EXPECT_EQ(bundles.Count(), 2);
    EXPECT_EQ(bundles.Get("animations/man"), hash);
    // Five billion doesn't fit into 32 bits.
    EXPECT_EQ(ReadBundleSizes(WriteBundleSizes({{"weapon", 5'000'000'000}})).Get("weapon"), 5'000'000'000);
    EXPECT_EQ(ReadBundleSizes("").Count(), 0);
    // The first of two items with the same name counts, and 1.5e3 is a valid way to write 1500.
    EXPECT_EQ(ReadBundleSizes(R"({"items":[{"name":"a","size":1.5e3},{"name":"a","size":7}]})").Get("a"), 1500);

    // Writing checks no names, so it can produce these manifests; reading must refuse them. "a//b"
    // fails for its empty middle part.
    for (const std::string& wrong : {"../weapon", "/etc/passwd", "a//b", ".hidden", ""})
        EXPECT_THROW(ReadBundleManifest(WriteBundleManifest({{wrong, hash}})), std::runtime_error) << wrong;
    // In turn: a hash of the wrong form, an entry without a hash, an array as the root, and no
    // JSON.
    for (const char* wrong : {R"({"weapon":"../../x"})", R"({"weapon":{"needs":[]}})", "[]", "<html>"})
        EXPECT_THROW(ReadBundleManifest(wrong), std::runtime_error) << wrong;
    EXPECT_THROW(ReadBundleSizes("{}"), std::runtime_error);
}

TEST(BundleManifest, KnowsWhichBundlesNeedOthers) {
    const std::string hash = BundleHashOf("content");
    const std::string document = WriteBundleManifest({{"man", hash}, {"skins", hash}}, {{"man", {"skins"}}});
    EXPECT_EQ(ReadBundleManifest(document).Get("man"), hash);
    EXPECT_THAT(ReadBundleNeeds(document).Get("man"), ElementsAre("skins"));
    EXPECT_THAT(ReadBundleNeeds(document).Get("skins"), testing::IsEmpty());
    // A need that isn't listed, one that is no string, and needs that are no array.
    for (const char* needs : {R"(["../x"])", "[1]", "{}"})
        EXPECT_THROW(ReadBundleNeeds(R"({"man":{"hash":")" + hash + R"(","needs":)" + needs + "}}"), std::runtime_error)
            << needs;
    // Here the needed bundle is listed, so it is its name that gets refused.
    const std::string outside = WriteBundleManifest({{"man", hash}, {"../x", hash}}, {{"man", {"../x"}}});
    EXPECT_THROW(ReadBundleNeeds(outside), std::runtime_error);
}
