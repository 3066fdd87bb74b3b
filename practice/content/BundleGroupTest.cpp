/*
 * Takes a bundle group through revisions served from a temporary folder: Serve writes bundles and
 * their list, ProcessRevision compares or fetches, and Load reads from the cache what the group
 * now counts as its own. The recurring rule is that a new revision replaces the old one as a
 * whole, while bundles that came before a failure needn't be fetched again. Callbacks arrive while
 * the world plays, so the helpers wait for a flag before they return. Tests that must read from
 * the disk unload the bundles first.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "libs/bundle_module/HalcyBundleProvider.h"
#include "platform/scene/TestWait.h"
#include "platform/storage/File.h"
#include "platform/storage/Folders.h"
#include "practice/content/ContentServer.h"

using Fault = ContentServer::Fault;
using platform::ReadFile;
using platform::TextAsset;
using platform::WriteFile;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A client with a few small bundles on a server of its own.
class BundleGroupTest : public testing::Test {
protected:
    // Each bundle has a text of its name.
    void Serve(const std::map<std::string, std::string>& texts, const BundleNeeds& needs = {}) {
        // Removes the former revision, so that a bundle missing from texts can't be had from the
        // server any more.
        std::filesystem::remove_all(served);
        BundleHashes hashes;
        for (const auto& [name, text] : texts) {
            const std::string path = served + name;
            // A name such as "pets/cat" needs its folder before the bundle can be written.
            std::filesystem::create_directories(std::filesystem::path(path).parent_path());
            Bundle::Write(path, {{name + ".txt", text}, {"scenes/" + name + "Yard.stage", "size 40"}});
            hashes.Set(name, BundleHashOf(*ReadFile(path)));
        }
        WriteFile(served + "list", WriteBundleManifest(hashes, needs));
    }

    // Takes the flag by reference, since the callback sets it during the wait; a copy would stay
    // false.
    void WaitFor(const bool& done) {
        ASSERT_TRUE(platform::PlayUntil(world, [&] { return done; }));
    }
    // What would be fetched.
    std::vector<std::string> Differences() {
        std::vector<std::string> names;
        bool done = false;
        // Passing just the first callback asks for the comparison alone. The sizes are noted on
        // the side for the test that checks them.
        group->ProcessRevision({&owner, [&](const std::vector<VerifiedBundle>& bundles) {
                                    for (const VerifiedBundle& bundle : bundles) {
                                        names.push_back(bundle.name);
                                        sizes[bundle.name] = bundle.size;
                                    }
                                    done = true;
                                }});
        WaitFor(done);
        return names;
    }
    bool Update() {
        bool done = false, failed = false;
        float last = 0;
        group->ProcessRevision({&owner,
                                [&](std::string_view, float, float total) {
                                    // The total may stand still but never fall, even when a bundle
                                    // is fetched again after a fault.
                                    EXPECT_GE(total, last);
                                    last = total;
                                }},
                               {}, {&owner, [&](bool retError) {
                                        EXPECT_FALSE(done) << "it reports once";
                                        failed = retError;
                                        done = true;
                                    }});
        WaitFor(done);
        return !failed;
    }
    // The text of a bundle, or why there is none.
    std::string Load(std::string_view name) {
        std::string text;
        bool done = false;
        // A bundle the group doesn't have is refused by the return value, without a callback to
        // wait for. "failed" is for one that was accepted and then couldn't be loaded.
        if (!group->LoadBundle(name, {}, {&owner, [&](HalcyBundleContent& content, bool retError) {
                                              const auto asset = content.LoadAsset<TextAsset>(name);
                                              text = retError ? "failed" : asset ? asset->text : "no text";
                                              done = true;
                                          }}))
            return "missing";
        WaitFor(done);
        return text;
    }
    // The cache repeats the part of the group's address that begins with AssetBundles.
    std::string Here(const std::string& name) { return platform::CacheFolder() + "/AssetBundles/Test/" + name; }

    std::map<std::string, double> sizes;
    platform::TestWorld world;
    platform::TemporaryFolders folders;
    const std::string served = folders.Path() + "/server/bundles/";
    ContentServer server{folders.Path() + "/server"};
    platform::Entity owner;
    // The backslash is deliberate: the group has to turn it into a slash, as the last test checks.
    HalcyBundleGroup* group = HalcyBundleProvider::Instance()->CreateBundleGroup(
        "test", server.Address() + "\\bundles/x/AssetBundles/Test", "list");
};

}  // namespace

TEST_F(BundleGroupTest, FetchesOnlyWhatDiffers) {
    Serve({{"man", "1"}, {"pets/cat", "1"}});
    EXPECT_THAT(Differences(), ElementsAre("man", "pets/cat"));
    EXPECT_EQ(sizes["pets/cat"], std::filesystem::file_size(served + "pets/cat"));
    EXPECT_TRUE(Update());
    EXPECT_THAT(Differences(), IsEmpty());
    server.Forget();
    EXPECT_TRUE(Update());
    // The bundles here already match the list, so nothing else is asked for.
    EXPECT_EQ(server.Requests(), 1) << "the list";

    // The local list still names this bundle, so the comparison has to look at the files too.
    std::filesystem::remove(Here("pets/cat"));
    EXPECT_THAT(Differences(), ElementsAre("pets/cat"));
    // In the cache "pets" is still a folder with the cat in it, and now a file needs that name.
    Serve({{"man", "2"}, {"pets", "1"}});
    EXPECT_TRUE(Update());
    EXPECT_EQ(Load("man"), "2");
    EXPECT_EQ(Load("pets"), "1") << "a folder stood in its place";
}

TEST_F(BundleGroupTest, NamesMayChangeBetweenFilesAndFolders) {
    for (const auto& [before, after] : {std::pair("pets", "pets/cat"), std::pair("pets/cat", "pets")}) {
        Serve({{before, "1"}, {"old", "1"}});
        // The refusal makes the revision fail after the other bundle may have come. What is left
        // of it then stands in the way of the next revision, where the same name changes its kind.
        server.Misbehave("/old", Fault::Refuse);
        EXPECT_FALSE(Update()) << "what came stays for the next run";
        server.Forget();
        // The blank and the # have to be escaped in the address, or the server would be asked for
        // another name.
        Serve({{after, "1"}, {"a #1", "1"}});
        EXPECT_TRUE(Update());
        EXPECT_EQ(Load("a #1"), "1");
        // Without its list the cache counts as having no revision, so the second pair starts
        // afresh.
        std::filesystem::remove(Here("list"));
    }
}

TEST_F(BundleGroupTest, GoesOnAfterAStopInTheMiddleOfMoving) {
    Serve({{"man", "1"}, {"new", "1"}});
    ASSERT_TRUE(Update());
    // Imitates what a stop leaves behind: something under the hidden name and no list under the
    // proper one.
    std::filesystem::create_directory(Here(".list"));
    std::filesystem::remove(Here("list"));
    EXPECT_EQ(Load("man"), "missing") << "nobody knows which revision it is of";
    server.Forget();
    // The bundles themselves are still there and match, so fetching the list is enough to make
    // them count again.
    EXPECT_TRUE(Update());
    EXPECT_EQ(server.Requests(), 1) << "the list";
    EXPECT_EQ(Load("man"), "1");
}

TEST_F(BundleGroupTest, TakesANewRevisionWhollyOrNotAtAll) {
    for (Fault fault : {Fault::Delay, Fault::Cut, Fault::Damage, Fault::Refuse}) {
        SCOPED_TRACE(int(fault));
        Serve({{"man", "1"}, {"old", "1"}});
        ASSERT_TRUE(Update());
        Serve({{"man", "2"}, {"new", "1"}});
        // Just "/new" is at fault, so the second "man" can arrive although the revision fails.
        server.Misbehave("/new", fault);
        EXPECT_EQ(Update(), fault == Fault::Delay);
        // Bundles in memory would hide which revision the files are of.
        group->UnloadAllBundles();
        if (fault != Fault::Delay) {
            // Reads as "1", "1" and "missing": the old revision is still whole and nothing of the
            // new one shows.
            EXPECT_EQ(Load("man") + Load("old") + Load("new"), "11missing");
            // "man" has already come but isn't in use, so it still counts as a difference.
            EXPECT_THAT(Differences(), ElementsAre("man", "new"));
            server.Forget();
            EXPECT_TRUE(Update());
            EXPECT_EQ(server.Requests("/man"), 0) << "it had come already";
            group->UnloadAllBundles();
        }
        EXPECT_EQ(Load("man") + Load("old") + Load("new"), "2missing1");
        server.Forget();
    }
}

TEST_F(BundleGroupTest, RevisionsOfOneFolderTakeTurns) {
    Serve({{"man", "1"}});
    // Another name with the same address and list shares the cache folder with the first group.
    HalcyBundleGroup* twin =
        HalcyBundleProvider::Instance()->CreateBundleGroup("twin", group->ContentsRootURL(), "list");
    int ended = 0;
    bool done = false;
    // All three start before any can end, and one group is even asked twice. They have to queue,
    // so the later ones find "man" already here and it is fetched once.
    for (HalcyBundleGroup* each : {group, twin, group})
        each->ProcessRevision({}, {}, {&owner, [&](bool retError) {
                                           EXPECT_FALSE(retError);
                                           done = ++ended == 3;
                                       }});
    WaitFor(done);
    EXPECT_EQ(server.Requests("/man"), 1);
}

TEST_F(BundleGroupTest, ManagesWithoutAServer) {
    const std::string address = group->ContentsRootURL();
    // Points the group at a port where nobody is expected to answer.
    const auto leave = [&] { group->SetContentsRootURL("http://127.0.0.1:1/bundles/x/AssetBundles/Test"); };
    leave();
    EXPECT_FALSE(Update());
    // With no list to compare against there are no differences, and the callback still has to
    // come.
    EXPECT_THAT(Differences(), IsEmpty());
    Serve({{"man", "1"}});
    group->SetContentsRootURL(address);
    EXPECT_TRUE(Update());
    leave();
    EXPECT_FALSE(Update());
    // A failed update leaves the bundles of the last good revision usable.
    EXPECT_EQ(Load("man"), "1");
}

TEST_F(BundleGroupTest, AListNamesNothingOutsideTheCache) {
    Serve({{"man", "1"}});
    ASSERT_TRUE(Update());
    const std::string good = *ReadFile(served + "list"), own = platform::CacheFolder() + "/own";
    WriteFile(own, "mine");
    // From the group's folder AssetBundles/Test, two steps up lead to the cache folder itself, so
    // "../../own" would be the file written above.
    const std::string bad = WriteBundleManifest({{"../../own", BundleHashOf("theirs")}});
    WriteFile(served + "list", bad);
    EXPECT_FALSE(Update());
    WriteFile(served + "list", good);
    // Now the bad list is the local one, as if it described the present revision. Moving on from
    // it must not touch the file that it names.
    WriteFile(Here("list"), bad);
    EXPECT_TRUE(Update());
    EXPECT_EQ(ReadFile(own), "mine");
    EXPECT_FALSE(group->LoadBundle("../../own", {}, {}));
}

TEST_F(BundleGroupTest, LoadsABundleWithAllThatItNeeds) {
    // "skin" needs "man" again, so following the needs has to stop at bundles already met.
    Serve({{"man", "1"}, {"skin", "1"}, {"bone", "1"}}, {{"man", {"skin"}}, {"skin", {"bone", "man"}}});
    ASSERT_TRUE(Update());
    std::vector<std::string> heard;
    bool done = false;
    const auto load = [&] {
        group->LoadBundle(
            "man", {&owner, [&](std::string_view, float share) { heard.push_back(std::to_string(int(share * 100))); }},
            {&owner, [&](HalcyBundleContent& content, bool retError) {
                 heard.push_back(content.contentName + (retError ? " failed" : ""));
                 // Two loads report 3 shares and one end each, which makes 8.
                 done = heard.size() >= 8;
             }});
    };
    load();
    load();
    EXPECT_FALSE(group->GetBundleContentsFromCache("man", false));
    // With true the group also hands out a content that is still loading, with false just a
    // finished one.
    const auto content = group->GetBundleContentsFromCache("man", true);
    ASSERT_TRUE(content);
    EXPECT_FALSE(content->ExistAsset("man")) << "it is still loading";
    WaitFor(done);
    // The order in which the two loads report isn't fixed. Three bundles give shares of 1/3, 2/3
    // and 1, cut to 33, 66 and 100, and as texts "100" sorts before "33".
    std::ranges::sort(heard);
    EXPECT_THAT(heard, ElementsAre("100", "100", "33", "33", "66", "66", "man", "man"));
    EXPECT_EQ(content, group->GetBundleContentsFromCache("man", false));
    EXPECT_TRUE(group->GetBundleFromCache("bone"));

    group->UnloadAllBundles();
    // The test still holds the content, but unloading has emptied it.
    EXPECT_FALSE(content->ExistAsset("man"));
    WriteFile(Here("bone"), "cut short");
    EXPECT_EQ(Load("man"), "failed");
    // The first failure must not leave "man" looking loaded.
    EXPECT_EQ(Load("man"), "failed") << "and again";
    // Once found damaged, the file no longer counts as present, which is also why the next update
    // fetches it again.
    EXPECT_EQ(Load("bone"), "missing");
    EXPECT_TRUE(Update());
    EXPECT_EQ(Load("man"), "1");
}

TEST_F(BundleGroupTest, GivesAssetsAndScenesAcrossFrames) {
    Serve({{"man", "1"}});
    ASSERT_TRUE(Update());
    ASSERT_EQ(Load("man"), "1");
    const auto content = group->GetBundleContentsFromCache("man", false);
    std::string heard;
    bool done = false;
    // An asset that isn't there is reported before the call returns, so nothing needs to be
    // played.
    content->LoadAssetAsync("woman", {}, {&owner, [&](auto&, bool retError) { heard += retError ? "none " : "?"; }});
    EXPECT_EQ(heard, "none ") << "at once";
    content->LoadAssetAsync<TextAsset>("man", {}, {&owner, [&](auto& asset, bool) { heard += asset->text + " "; }});
    // A kind of asset that the bundle lacks gives an empty list and no error, hence "0 pictures".
    content->LoadAllAssetsAsync<platform::PictureAsset>({}, {&owner, [&](auto& all, bool retError) {
                                                                 heard += std::to_string(all.size()) +
                                                                          (retError ? " pictures failed" : " pictures");
                                                                 done = true;
                                                             }});
    WaitFor(done);
    EXPECT_EQ(heard, "none 1 0 pictures");
    // The scene isn't counted among the assets, which leaves the text alone.
    EXPECT_EQ(content->LoadAllAssets().size(), 1u);

    // The scene that exists goes first, so the failed one can show that it leaves the active scene
    // standing.
    for (const char* scene : {"scenes/manYard.stage", "scenes/noYard.stage"}) {
        done = false;
        content->LoadSceneAsync(scene, platform::Scenes::Mode::Single, {}, {&owner, [&](bool retError) {
                                                                                heard = retError ? "none" : scene;
                                                                                done = true;
                                                                            }});
        WaitFor(done);
    }
    EXPECT_EQ(heard, "none");
    EXPECT_EQ(platform::Scenes::Active()->Name(), "manYard");
    EXPECT_TRUE(platform::Object::Find("land"));
}

TEST_F(BundleGroupTest, KnowsGroupsByNameAndFilesByAddress) {
    auto* provider = HalcyBundleProvider::Instance();
    // A known name gives back its group, and the new address and list are ignored.
    EXPECT_EQ(provider->CreateBundleGroup("test", "http://elsewhere", "other"), group);
    EXPECT_EQ(group->ContentsRootURL(), server.Address() + "/bundles/x/AssetBundles/Test");
    EXPECT_FALSE(provider->ExistBundleGroupByName("other"));
    const std::string cache = platform::CacheFolder() + "/AssetBundles/";
    EXPECT_EQ(group->GetLocalPathFromURL("http://x\\AssetBundles\\Android/ui"), cache + "Android/ui");
    // The local path begins after the first AssetBundles and breaks off before a second one, which
    // leaves "a/".
    EXPECT_EQ(group->GetLocalPathFromURL("http://x/AssetBundles/a/AssetBundles/b"), cache + "a/");
    // Without AssetBundles in the address, its last part serves as both folder and file name.
    EXPECT_EQ(group->GetLocalPathFromURL("x/y/name"), cache + "name/name");
}
