/*
 * Checks the small helpers: names of settings, placing by an offset, work on files and the record
 * of loading times. The first ones only compare values, while the last two read back real files.
 * The file test is one long sequence in which a step finds what the earlier ones left, so none can
 * be moved or taken out alone.
 */
#include "libs/asset_library/AssetSetting.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "libs/asset_library/AssetBundleLoadTimeChecker.h"
#include "libs/asset_library/Constants.h"
#include "libs/asset_library/IOHelper.h"
#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/File.h"
#include "platform/storage/Folders.h"

using platform::ReadFile;
using platform::Vector3;
using platform::WriteFile;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

TEST(AssetSettingTest, KnowsABundleByWhatItsNameBeginsWith) {
    for (auto [name, type] : {std::pair("", AssetBundleType::NONE),
                              {"forest", AssetBundleType::NONE},
                              {"MAP_forest", AssetBundleType::MAP},
                              {"gui_", AssetBundleType::GUI},
                              {"ch_wolf_grey", AssetBundleType::NONE}})
        EXPECT_EQ(AssetSetting::GetAssetType(name), type) << name;
}

TEST(AssetSettingTest, NamesCountInAnyCase) {
    AssetSetting wolf{"Monsters", "Pack/Wolf.FBX"};
    EXPECT_EQ(wolf, (AssetSetting{" monsters", "pack/wolf.fbx "}));
    EXPECT_FALSE(wolf == (AssetSetting{"monsters", "pack/bear"}));
    EXPECT_EQ(wolf.AssetNameWithoutExtension(), "Pack/Wolf");
    EXPECT_EQ(wolf.AssetNameForShortcut(), "Wolf");

    AssetSetting fixed = ResourceHelper::FixNaming(wolf);
    EXPECT_EQ(fixed.GetPath(), "monsters/pack/wolf.fbx");
    EXPECT_EQ(fixed.AssetExtension, CommonRuntimeConstants::FBXExtension);
    wolf.AssetExtension = ".PNG";
    EXPECT_EQ(ResourceHelper::FixNaming(wolf).AssetExtension, ".png");

    wolf.Set("", "Bear");
    EXPECT_EQ(wolf.GetPath(), "Monsters/Bear");
    // FixNaming changed only its copy, so the extension here is still .PNG. The table is searched
    // for the exact text, and the type falls back to the plain asset.
    EXPECT_EQ(wolf.InternalType(), "platform::Asset") << "endings are small";
    wolf.AssetExtension = ".png";
    EXPECT_EQ(wolf.Type(), AssetType::Named("platform::PictureAsset"));
    wolf.TypeString = "Nonsense";
    EXPECT_EQ(wolf.Type(), nullptr);
}

TEST(TransformOffsetSettingTest, PlacesAChildWithoutItsParentsTurn) {
    platform::TestWorld world;
    auto *parent = platform::Object::Create("parent"), *child = platform::Object::Create("child");
    parent->SetPosition({1, 0, 0});
    // If this turn counted, the offset of 2 along z would swing onto the x axis; the expected (1,
    // 0, 2) is the plain sum of both positions.
    parent->SetRotation(platform::Quaternion::Euler({0, 90, 0}));
    const TransformOffsetSetting offset{{0, 0, 2}, {0, 30, 0}, {1, 1, 1}};
    offset.Attach(*parent, child);
    offset.Attach(*parent, nullptr);
    EXPECT_EQ(child->Position(), (Vector3{1, 0, 2}));
    EXPECT_EQ(child->Rotation(), offset.LocalRotation());
    EXPECT_EQ(child->Parent(), nullptr);
}

TEST(IOHelperTest, FindsCopiesAndDeletesFilesWithWhatDescribesThem) {
    const platform::TemporaryFolders folders;
    const std::string root = folders.Path() + "/Assets", to = root + "/copy";
    // Each file holds its own path, so a copy can be told by its content.
    for (const char* file : {"/b.png", "/a.png", "/a.png.meta", "/sub/B.png", "/sub/a.txt", "/sub/deep/c"})
        WriteFile(root + file, file);
    // Looks only at the folder itself, so sub/B.png is missing; the next search goes deeper.
    EXPECT_THAT(IOHelper::FindFileNamesWithExtension(root, ".png"), UnorderedElementsAre("a", "b"));
    EXPECT_THAT(IOHelper::FindAllFilesWithExtension(root, ".png"),
                ElementsAre(root + "/a.png", root + "/b.png", root + "/sub/B.png"));
    EXPECT_THAT(IOHelper::FindFiles(root, "a"), UnorderedElementsAre("a.png", "a.txt"));
    EXPECT_THAT(IOHelper::GetDirectoryNames(root), ElementsAre("sub"));
    EXPECT_THAT(IOHelper::GetDirectoryNames(root + "/none"), ElementsAre());

    // The target lies within the source, so the copy must not take itself along as copy/copy.
    IOHelper::CopyDirectory(root, to, true);  // into itself
    EXPECT_EQ(ReadFile(to + "/sub/deep/c"), "/sub/deep/c");
    EXPECT_FALSE(std::filesystem::exists(to + "/copy"));
    EXPECT_THROW(IOHelper::CopyDirectory(root, to, false), std::filesystem::filesystem_error) << "a.png is there";
    EXPECT_THROW(IOHelper::CopyDirectory(root + "/none", to, false), std::filesystem::filesystem_error);

    IOHelper::RenameDirectory(root, "copy", "sub");
    EXPECT_TRUE(std::filesystem::exists(to)) << "another has that name";
    IOHelper::RenameDirectory(root, "copy", "old");
    // Takes a.png.meta along. The same call on a folder does nothing: the files under sub still
    // show below.
    IOHelper::DeleteFile(root + "/a.png");
    IOHelper::DeleteFile(root + "/sub");
    EXPECT_FALSE(std::filesystem::exists(root + "/a.png.meta"));
    // Empties the folder but leaves it standing. The list below is sorted without regard to case;
    // by bytes, B.png would come before a.txt.
    IOHelper::DeleteAllFiles(root + "/old");
    EXPECT_THAT(IOHelper::FindAllFilesWithExtension(root, ""),
                ElementsAre(root + "/b.png", root + "/sub/a.txt", root + "/sub/B.png", root + "/sub/deep/c"));
    IOHelper::DeleteDirectory(root + "/sub");
    EXPECT_THAT(IOHelper::GetDirectoryNames(root), ElementsAre("old"));

    EXPECT_EQ(IOHelper::ConvertRelativePath(root + "/b.png"), "Assets/b.png");
    EXPECT_EQ(IOHelper::ConvertRelativePath("/tmp"), "");
    // A path without a folder has an empty parent, which adds nothing to the text.
    EXPECT_EQ(IOHelper::GetParentPath("a/b/c") + IOHelper::GetParentPath("a"), "a/b");
    EXPECT_EQ(IOHelper::GetLastDirectoryName(root + "/b.png"), "Assets");
}

TEST(AssetBundleLoadTimeCheckerTest, KeepsAllInOneFile) {
    const platform::TemporaryFolders folders;
    const platform::TestWorld world;
    using Checker = AssetBundleLoadTimeChecker;
    Checker::instance()->AddCheckData({"npc", "npc.bundle", 12});
    Checker::instance()->AddCheckData({"ui", "ui.bundle", 3, Checker::BundleLoadType::Async});
    // Both records must be there, so adding one keeps the earlier. The first was given no load
    // type and is written as Sync; the text begins with the UTF-8 byte order mark.
    EXPECT_EQ(*ReadFile(Checker::TotalPath()),
              "\xEF\xBB\xBF"
              R"([
  {
    "assetBundleName": "npc",
    "assetBundleFileName": "npc.bundle",
    "loadingMs": 12,
    "bundleLoadType": "Sync"
  },
  {
    "assetBundleName": "ui",
    "assetBundleFileName": "ui.bundle",
    "loadingMs": 3,
    "bundleLoadType": "Async"
  }
])");
}
