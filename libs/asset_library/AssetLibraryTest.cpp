/*
 * Plays the manager, its handlers, the resource loader and the object pool against small bundles
 * in a temporary folder. The fixture writes the files, points the manager at them and gives it a
 * component to run on; a test then opens a bundle and asks for assets. Requests need frames to be
 * served, so their answers gather in heard while WaitFor plays the world. The manager outlives
 * each test, which is why the destructor empties it.
 */
#include <gmock/gmock.h>

#include "libs/asset_library/ExternalResources.h"
#include "libs/asset_library/SimpleAssetPool.h"
#include "libs/asset_library/UniversalAssetManager.h"
#include "platform/assets/Assets.h"
#include "platform/scene/TestWait.h"
#include "platform/storage/Folders.h"

using platform::Assets;
using platform::Object;
using platform::TextAsset;
using testing::ElementsAre;
using Priority = LoadingRequestPriorityLevel;

namespace {

// A few packages in a folder. The manager is the same for all tests.
class AssetLibraryTest : public testing::Test {
protected:
    AssetLibraryTest() {
        Write("monsters", {{"Wolf.txt", "grey"}, {"Bear.txt", "brown"}, {"Boar.recipe", "prop House\nseed 1"}});
        Write("late", {{"Owl.txt", "white"}, {"Fox.txt", "red"}});
        UniversalAssetManager::SetUri(folders.Path() + "/");
        manager->AttachMainLoop(Object::Create("loop")->Add<platform::Component>());
    }
    ~AssetLibraryTest() override { manager->Destroy(); }

    void Write(const std::string& name, const std::vector<std::pair<std::string, std::string>>& entries) {
        Bundle::Write(folders.Path() + "/" + name + ".bundle", entries);
    }
    std::shared_ptr<AssetBundleHandler> Open(std::string_view name) {
        auto handler = std::dynamic_pointer_cast<AssetBundleHandler>(manager->InitializeHandler(name));
        handler->LoadHandler();
        return handler;
    }
    std::string Text(const AssetSetting& setting) {
        const auto asset = std::dynamic_pointer_cast<const TextAsset>(manager->GetAsset(setting));
        return asset ? asset->text : "none";
    }
    bool Ask(const AssetSetting& setting, Priority priority = Priority::MIDDLE) {
        return manager->GetAssetAsync(Heard(), setting, priority);
    }
    // An answer that brings its asset gets an exclamation mark. Those of a handler bring it; those
    // of the manager only tell that the wait is over, and are heard as bare names.
    AssetLoadedCallback Heard() {
        return {&owner, [this](std::string_view, std::string_view asset, std::string_view, const auto& loaded) {
                    heard.push_back(std::string(asset) + (loaded ? "!" : ""));
                }};
    }
    // The wait ends at count or more, but the check wants exactly count, so one answer too many
    // fails as well. A failed ASSERT leaves only this function, not the test.
    void WaitFor(size_t count) {
        platform::PlayUntil(world, [&] { return heard.size() >= count; });
        ASSERT_EQ(heard.size(), count);
    }

    platform::TestWorld world;
    platform::TemporaryFolders folders;
    platform::Entity owner;
    std::vector<std::string> heard;
    UniversalAssetManager* manager = UniversalAssetManager::Instance();
};

}  // namespace

// The second run shows that Destroy leaves nothing behind. Folder and ending don't matter in a
// name: pack/WOLF finds the entry Wolf.txt. The wolf has two uses, the bear one; a release each
// forgets the bear and leaves the wolf at 1. Releasing two then ends just the one that is left,
// and the bundle goes with it.
TEST_F(AssetLibraryTest, ABundleGoesWithTheLastUseOfItsAssets) {
    for (int run = 0; run < 2; ++run) {
        const auto monsters = Open("monsters");
        const AssetSetting wolf{"MONSTERS", "pack/WOLF"}, bear{"monsters", "bear.txt"};
        EXPECT_EQ(Text(wolf) + Text(wolf) + Text(bear), "greygreybrown");
        EXPECT_EQ(manager->GetRefCount(wolf), 2);
        manager->ReleaseAsset(bear);
        EXPECT_FALSE(manager->IsAssetCached(bear));
        manager->ReleaseAsset(wolf);
        EXPECT_TRUE(manager->IsAssetCached(wolf));
        manager->ReleaseAsset(wolf, 2);
        EXPECT_FALSE(manager->IsAssetBundleLoaded("monsters"));
        EXPECT_EQ(monsters->ReleasedAssetCount(), 1) << "there was no second use";
        EXPECT_EQ(Text(wolf), "none");
        manager->Destroy();
        EXPECT_THAT(manager->AllBundleNames(), ElementsAre());
    }
}

TEST_F(AssetLibraryTest, APersistentBundleKeepsAll) {
    Open("monsters");
    Text({"monsters", "wolf"});
    manager->SetPersistentHandler("monsters", true);
    manager->ReleaseAsset({"monsters", "wolf"});
    manager->UnloadAll();
    EXPECT_EQ(manager->GetRefCount({"monsters", "wolf"}), 1);
}

// The assets are read again but the counts stay: one use before and one after the second Open make
// 2.
TEST_F(AssetLibraryTest, ABundleThatComesAgainBringsWhatItHasNow) {
    Open("monsters");
    const AssetSetting wolf{"monsters", "wolf"};
    EXPECT_EQ(Text(wolf), "grey");
    Write("monsters", {{"Wolf.txt", "white"}});
    Open("monsters");
    EXPECT_EQ(Text(wolf), "white");
    EXPECT_EQ(manager->GetRefCount(wolf), 2);
}

TEST_F(AssetLibraryTest, BeginsAnew) {
    Open("monsters");
    EXPECT_EQ(Text({"monsters", "wolf"}), "grey");
    EXPECT_THAT(manager->AllBundleNames(), ElementsAre("monsters"));
    EXPECT_THAT(manager->LookupResourceHandler("monsters")->AssetNames(), ElementsAre("wolf"));
    manager->Refresh();
    EXPECT_EQ(Text({"monsters", "wolf"}), "none");
    manager->Optimize();
    EXPECT_THAT(manager->AllBundleNames(), ElementsAre());
    Open("monsters");
    EXPECT_EQ(Text({"monsters", "wolf"}), "grey");
}

TEST_F(AssetLibraryTest, StandsBesideTheGamesBundles) {
    // The game's bundle of this name holds owl and fox, so each answer tells which of the two it
    // came from. The fixture doesn't undo this mount; the test has to.
    Assets::Mount("monsters", Bundle::Open(folders.Path() + "/late.bundle"));
    Open("monsters");
    EXPECT_EQ(Text({"monsters", "wolf"}), "grey");
    EXPECT_EQ(Assets::Load<TextAsset>("monsters", "Owl")->text, "white");
    manager->Destroy();
    EXPECT_TRUE(Assets::Load("monsters", "Owl"));
    Assets::Unmount("monsters");
}

TEST_F(AssetLibraryTest, WhoWaitsForABundleHoldsUpNobody) {
    EXPECT_FALSE(Ask({"late", "owl"})) << "nobody knows it";
    manager->InitializeHandler("late");
    Open("monsters");
    // These two wait for a bundle that isn't loaded, and must not block the three for monsters,
    // which are answered by priority: bear at HIGH, nobody at LOW, wolf at LOWEST. An asset that
    // doesn't exist is answered all the same.
    EXPECT_TRUE(Ask({"late", "owl"}, Priority::HIGHEST));
    EXPECT_TRUE(Ask({"late", "fox"}, Priority::HIGHEST));
    EXPECT_TRUE(Ask({"monsters", "wolf"}, Priority::LOWEST));
    for (const int unknown : {-1, 7}) EXPECT_FALSE(Ask({"monsters", "wolf"}, Priority(unknown)));
    EXPECT_TRUE(Ask({"monsters", "nobody"}, Priority::LOW));
    EXPECT_TRUE(Ask({"monsters", "bear"}, Priority::HIGH));
    WaitFor(3);
    EXPECT_EQ(manager->GetRefCount({"monsters", "wolf"}), 0);
    EXPECT_TRUE(Ask({"monsters", "wolf"})) << "at once, for it is here";
    Open("late");
    WaitFor(6);
    EXPECT_THAT(heard, ElementsAre("bear", "nobody", "wolf", "wolf", "owl", "fox"));
    // The name is still known after Unload, so the request is taken. Deleting the handler must not
    // lose it, or heard would stay at six.
    manager->Unload("late");
    EXPECT_TRUE(Ask({"late", "fox"}));
    manager->DeleteAssetHandler("late");
    WaitFor(7);
}

// Losing the component only halts the requests. The wolf and the owl are begun on the second one,
// the bear is asked for when there is none, and the third serves them all.
TEST_F(AssetLibraryTest, RequestsOutliveTheComponentThatServesThem) {
    const auto monsters = Open("monsters"), late = Open("late");
    Object* second = Object::Create("second");
    manager->AttachMainLoop(second->Add<platform::Component>());
    Ask({"monsters", "wolf"});
    late->LoadAssetAsync(Heard(), "owl");
    world.Frame();  // both are being read now
    second->DestroyNow();
    Ask({"monsters", "bear"});
    world.Play(1);
    EXPECT_THAT(heard, ElementsAre());
    manager->AttachMainLoop(Object::Create("third")->Add<platform::Component>());
    WaitFor(3);

    Ask({"late", "fox"});
    world.Frame();
    // This drops a request for good, even one that has begun: the fourth answer comes only after
    // the fox is asked for again.
    manager->Clear();
    world.Play(1);
    EXPECT_EQ(heard.size(), 3u);
    Ask({"late", "fox"});
    WaitFor(4);
}

TEST_F(AssetLibraryTest, AHandlerAnswersAllWhoAsk) {
    const auto late = manager->InitializeHandler("late");
    EXPECT_FALSE(late->LoadAssetAsync({}, "owl"));
    EXPECT_TRUE(late->LoadAssetAsync(Heard(), "owl"));
    EXPECT_TRUE(late->LoadAssetAsync(Heard(), "crow"));
    world.Play(1);
    EXPECT_THAT(heard, ElementsAre()) << "its bundle isn't here";
    Open("late");
    WaitFor(2);
    // The owl is loaded by now, so the answer comes within the call, without a frame. It is the
    // one use counted below, since the first answer had to load the asset.
    EXPECT_TRUE(late->LoadAssetAsync(Heard(), "owl"));
    EXPECT_THAT(heard, ElementsAre("owl!", "crow", "owl!"));
    EXPECT_EQ(late->GetRefCount("owl"), 1);

    // Unloaded while it is read, then gone altogether.
    EXPECT_TRUE(late->LoadAssetAsync(Heard(), "fox"));
    world.Frame();
    late->UnloadAll();
    WaitFor(4);
    EXPECT_FALSE(late->IsAssetLoaded("fox"));
    EXPECT_TRUE(late->LoadAssetAsync(Heard(), "fox"));
    manager->DeleteAssetHandler("late");
    EXPECT_THAT(heard, ElementsAre("owl!", "crow", "owl!", "fox", "fox"));
}

TEST_F(AssetLibraryTest, TheSweepDropsOneAssetASecondThatNobodyUses) {
    const auto monsters = Open("monsters");
    manager->LoadAllAssets("monsters");
    EXPECT_EQ(manager->GetAllAssets("monsters").size(), 3u);
    // From here nobody uses the three assets, until the bear gets one use. With MaxTimeToUnload at
    // 60, nothing may go after 59 seconds, but wolf and boar may after 61. The routine makes its
    // first pass at once, 3 to 2, and a later one makes it 1; the bear stays for its use.
    monsters->ResetRefCount();
    Text({"monsters", "bear"});
    const auto left = [&] { return monsters->AllAssets().size(); };
    world.Play(59);
    monsters->CheckAndUnloadUnusedAsset();
    EXPECT_EQ(left(), 3u) << "they were used a moment ago";
    world.Play(2);
    Object::Create("owner")->Add<platform::Component>()->Run(UniversalAssetManager::UnloadUnusedAssetAsync());
    EXPECT_EQ(left(), 2u);
    world.Play(0.5);
    EXPECT_EQ(left(), 2u);
    world.Play(5);
    EXPECT_EQ(left(), 1u);
    EXPECT_TRUE(manager->IsAssetCached({"monsters", "bear"}));

    const auto editor = manager->InitializeHandler("assetdatabase");
    editor->RegisterLoadedAsset("owl", std::make_shared<TextAsset>());
    world.Play(2);
    EXPECT_TRUE(manager->GetAsset({"assetdatabase", "owl"})) << "it has no other place to come from";
}

TEST_F(AssetLibraryTest, LoadsListsAndTheProgramsOwnAssets) {
    manager->InitializeHandler("resources");
    EXPECT_TRUE(manager->GetAsset({"resources", "Internal/GameSettings"}));
    EXPECT_FALSE(manager->GetAsset({"resources", "Internal/Nothing"}));
    // The bundle is made known but not opened; loading the list does that. The path wolf names no
    // bundle and adds nothing, so one asset is loaded, without a use.
    manager->InitializeHandler("monsters");
    manager->AddAssetPathToLoad(UniversalAssetManager::SplitResourcePath("monsters/wolf"));
    manager->AddAssetPathToLoad(UniversalAssetManager::SplitResourcePath("wolf"));
    manager->LoadAllAssets();
    EXPECT_EQ(manager->GetAllAssets("monsters").size(), 1u);
    EXPECT_EQ(manager->GetRefCount({"monsters", "wolf"}), 0);

    auto* library = Object::Create("library")->Add<ExternalResourceLibrary>();
    library->Add({"monsters", "bear"});
    // The same asset as before but for case and a space, and the next entry has no asset name, so
    // one resource remains.
    library->Add({"Monsters ", "BEAR"});
    library->Add({"monsters", ""});
    ExternalResourceLoader loader;
    EXPECT_EQ(loader.LoadingProgress(), 1);
    loader.Add(library->Owner());
    loader.Add(library->Owner());
    EXPECT_EQ(loader.TotalResourceCount(), 1);
    EXPECT_EQ(loader.LoadingProgress(), 0);
    loader.LoadExternalResource();
    EXPECT_EQ(loader.LoadingProgress(), 1);
    EXPECT_TRUE(manager->IsAssetCached({"monsters", "bear"}));
}

TEST_F(AssetLibraryTest, ThePoolGivesFreedObjectsAgain) {
    Open("monsters");
    auto* pool = SimpleAssetPool::Instance();
    EXPECT_EQ(pool->LoadAsset({"monsters", "wolf"}), nullptr) << "a text";
    EXPECT_EQ(pool->LoadFreeAsset("monsters/boar"), nullptr);
    Object *first = pool->LoadAsset({"monsters", "boar"}), *second = pool->LoadAsset({"monsters", "boar"});
    ASSERT_TRUE(first && second);
    pool->Free(first);
    // Must not list the object twice: once LoadFreeAsset has given out the first and the second is
    // destroyed, nothing is left. The destroyed one has also ended its use, so of two uses one
    // remains.
    pool->Free(first);
    pool->Free(second);
    EXPECT_FALSE(first->IsActive());
    EXPECT_EQ(pool->LoadFreeAsset("monsters/boar"), first);
    EXPECT_TRUE(first->IsActive());
    second->DestroyNow();
    EXPECT_EQ(pool->LoadFreeAsset("monsters/boar"), nullptr);
    EXPECT_EQ(manager->GetRefCount({"monsters", "boar"}), 1);

    // Forgets the counts, so the third object has the only use of the newly loaded asset. The
    // first stems from the asset before, and its end must not lower the new count.
    manager->UnloadAll();
    Open("monsters");
    Object* third = pool->LoadAsset({"monsters", "boar"});
    first->DestroyNow();
    EXPECT_EQ(manager->GetRefCount({"monsters", "boar"}), 1) << "its own asset went before";
    first = third;

    // The pool didn't make this object, so it destroys it after the delay instead of keeping it.
    // Updates without time passing free only the first, whose delay is 0.
    platform::Ref<Object> foreign = Object::Create("foreign");
    pool->Free(foreign.Get(), 1);
    pool->Free(first, 0);
    pool->Update();
    pool->Update();
    EXPECT_FALSE(first->IsActive());
    EXPECT_TRUE(foreign);
    world.Frame(1);
    pool->Update();
    world.Frame();
    EXPECT_FALSE(foreign);
    pool->Destroy();
    EXPECT_EQ(pool->LoadFreeAsset("monsters/boar"), nullptr);
}
