/*
 * Runs the asset manager against a local server that can delay, cut, damage or refuse what it
 * sends. Requests move on while the world plays and a main loop is attached, so the tests play
 * frames until a download reports that it is done. Counting the server's requests then tells a
 * retry from a file that was already here.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "libs/asset_library/UniversalAssetManager.h"
#include "platform/scene/Object.h"
#include "platform/scene/TestWait.h"
#include "platform/storage/File.h"
#include "platform/storage/Folders.h"
#include "practice/content/ContentServer.h"

using Fault = ContentServer::Fault;
using platform::Object;

namespace {

// The asset library and a server with a few small bundles.
class BundleDownloadsTest : public testing::Test {
protected:
    BundleDownloadsTest() {
        BundleHashes hashes;
        for (const std::string name : {"man", "Woman", "yard"}) {
            const std::string path = served + name;
            std::filesystem::create_directories(served);
            Bundle::Write(path, {{name + ".txt", name}, {"scenes/" + name + "Yard.stage", "size 40"}});
            // The hash comes from the bytes just written, so a bundle damaged on its way no longer
            // matches the list.
            hashes.Set(name, BundleHashOf(*platform::ReadFile(path)));
        }
        manager->assetBundleManifest = hashes;
        UniversalAssetManager::SetUri(server.Address() + "/bundles/x/AssetBundles/");
        manager->AttachMainLoop(loop);
    }
    ~BundleDownloadsTest() override { manager->Destroy(); }

    // A failed ASSERT leaves this function but not its caller, so a test goes on after a wait that
    // came to nothing.
    void WaitFor(auto done) { ASSERT_TRUE(platform::PlayUntil(world, done)); }
    // Whether it came.
    bool Fetch(std::string_view bundle) {
        const auto download = manager->RequestToLoadAssetBundle(bundle);
        EXPECT_EQ(manager->RequestToLoadAssetBundle(bundle), download) << "it is on its way";
        WaitFor([&] { return download->done.IsGiven(); });
        return download->error.empty();
    }
    std::string SceneOf(const std::string& bundle, const std::string& scene) {
        // The outer optional says that the routine has ended, the inner one whether the bundle
        // could be had. "none" thus means no bundle, and an empty text a bundle without that
        // scene.
        std::optional<std::optional<std::string>> found;
        // The routine uses the captures of this lambda whenever it resumes, so the lambda needs a
        // name and must live until the wait is over.
        const auto find = [&]() -> platform::Routine { found = co_await manager->GetScenePath(bundle, scene); };
        loop->Run(find());
        WaitFor([&] { return found.has_value(); });
        return found->value_or("none");
    }

    platform::TestWorld world;
    platform::TemporaryFolders folders;
    // Both this and server take their path from folders, which therefore has to be declared first.
    const std::string served = folders.Path() + "/server/bundles/";
    ContentServer server{folders.Path() + "/server"};
    UniversalAssetManager* manager = UniversalAssetManager::Instance();
    platform::Component* loop = Object::Create("loop")->Add<platform::Component>();
};

}  // namespace

TEST_F(BundleDownloadsTest, ABundleComesWithinFourAttemptsOrNotAtAll) {
    for (Fault fault : {Fault::Delay, Fault::Cut, Fault::Damage, Fault::Refuse}) {
        SCOPED_TRACE(int(fault));
        // Three bad answers leave the fourth attempt to succeed, which makes 4 requests. A delayed
        // answer still counts as an answer, so there it stays at 1.
        server.Misbehave("/Woman", fault, 3);
        EXPECT_TRUE(Fetch("Woman"));
        EXPECT_TRUE(manager->GetAsset({"woman", "WOMAN"}));
        EXPECT_EQ(server.Requests(), fault == Fault::Delay ? 1 : 4);
        server.Forget();
        EXPECT_TRUE(Fetch("Woman")) << "from the cache";
        EXPECT_EQ(server.Requests(), 0);

        // Without a number the fault doesn't wear off: the manager gives up after 4 requests.
        server.Misbehave("/man", fault);
        EXPECT_EQ(Fetch("man"), fault == Fault::Delay);
        EXPECT_EQ(server.Requests(), fault == Fault::Delay ? 1 : 4);
        EXPECT_EQ(manager->IsAssetBundleLoaded("man"), fault == Fault::Delay);
        manager->Unload("man");
        // Without this the next fault would meet files kept from this round and no requests.
        std::filesystem::remove_all(platform::CacheFolder());
        server.Forget();
    }
    EXPECT_FALSE(Fetch("nobody"));
}

TEST_F(BundleDownloadsTest, WaitsForItsListAndForSomebodyToRunIt) {
    // With the list gone, requests can be made but have to wait for it.
    const BundleHashes hashes = std::exchange(manager->assetBundleManifest, {});
    const auto first = manager->RequestToLoadAssetBundle("man", true),
               second = manager->RequestToLoadAssetBundle("yard");
    world.Play(1);
    loop->Owner()->DestroyNow();
    // The list is back but the loop is gone, so playing on must not finish anything.
    manager->assetBundleManifest = hashes;
    world.Play(1);
    EXPECT_FALSE(first->done.IsGiven());
    loop = Object::Create("loop")->Add<platform::Component>();
    manager->AttachMainLoop(loop);
    WaitFor([&] { return second->done.IsGiven(); });
    EXPECT_TRUE(manager->IsAssetBundleLoaded("yard"));
    EXPECT_FALSE(manager->IsAssetBundleLoaded("man")) << "it was only fetched";
    server.Forget();
    EXPECT_TRUE(Fetch("man"));
    EXPECT_EQ(server.Requests(), 0);

    server.Misbehave("/Woman", Fault::Delay);
    const auto third = manager->RequestToLoadAssetBundle("Woman");
    WaitFor([&] { return third->mWebRequest.has_value(); });
    // The request is already out when its loop goes. The next loop must take it over rather than
    // send another, hence the single request below.
    loop->Owner()->DestroyNow();
    loop = Object::Create("loop")->Add<platform::Component>();
    manager->AttachMainLoop(loop);
    WaitFor([&] { return third->done.IsGiven(); });
    EXPECT_EQ(third->error, "");
    EXPECT_EQ(server.Requests("/Woman"), 1) << "it was on its way";
}

TEST_F(BundleDownloadsTest, FindsAScenesPathAndFetchesItsBundleForIt) {
    // An address of its own sends the bundle's request to /own/yard instead of the common folder.
    manager->AddAssetbundleUrlData("yard", server.Address() + "/bundles/x/AssetBundles/own");
    EXPECT_EQ(SceneOf("yard", "YARDyard"), "scenes/yardYard.stage");
    EXPECT_EQ(server.Requests("/own/yard"), 1);
    EXPECT_EQ(SceneOf("yard", "castle"), "");
    EXPECT_EQ(server.Requests(), 1);
    server.Misbehave("/man", Fault::Refuse);
    EXPECT_EQ(SceneOf("man", "manYard"), "none");

    const auto waiting = manager->RequestToLoadAssetBundle("man");
    // Whoever waits must be released with an error. The fixture's destructor calls Destroy once
    // more, so it has to bear a second call.
    manager->Destroy();
    EXPECT_NE(waiting->error, "");
    EXPECT_TRUE(waiting->done.IsGiven());
}
