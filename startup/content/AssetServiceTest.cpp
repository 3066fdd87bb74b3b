/*
 * Tests how assets are found, queued and pooled, with small bundles that the fixture adds. Ask
 * makes a queued request and notes its end in said: the tag and a plus for an asset, the tag and a
 * zero for a null asset, a minus for a failure. Wait then runs frames, as queued loads move on
 * with them, and the tests compare said. The steps of a test build on each other, since what was
 * loaded earlier stays in the caches.
 */
#include <gmock/gmock.h>

#include "platform/assets/ObjectTemplate.h"
#include "startup/content/TestBundles.h"

using Layer = eAssetAsyncLoadLayer;
using platform::Object;
using platform::TextAsset;

namespace {

// A template made by code, so the pool tests need no bundle for it.
platform::ObjectTemplate::Maker arrow{"TestArrow", [](Object* root) {}};

class AssetServiceTest : public testing::Test, protected TestBundles {
protected:
    AssetServiceTest() {
        // Walk is in both bundles with different texts, which shows from where an answer came.
        Add("man", {{"Walk.txt", "his"}, {"Sword.txt", "sword"}, {"scenes/Harbour_Day.txt", ""}});
        Add("woman", {{"Walk.txt", "hers"}, {"Bow.txt", "bow"}});
    }
    void Ask(const char* file, const char* bundle, const char* tag, Layer layer = Layer::Normal) {
        assets->AssetBundleLoadBySyncNew(
            file, bundle, tag, layer,
            {assets, [this](std::string_view tag, std::string_view,
                            const platform::AssetRef<>& asset) { said += std::string(tag) + (asset ? "+" : "0"); }},
            {assets, [this] { said += "-"; }});
    }
    void Wait() {
        // The 200 frames take at least 40 ms of real time, so that a load has time to end between
        // them.
        for (int i = 0; i < 200; ++i) {
            world.Frame();
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
    }
    std::string said;
};

}  // namespace

TEST_F(AssetServiceTest, FindsWhatWasLoadedByItsFileNameAlone) {
    EXPECT_EQ(assets->AssetBundleLoad("Walk", "child"), nullptr);
    EXPECT_EQ(assets->AssetBundleLoad<TextAsset>("Walk", "man")->text, "his");
    // The man's text comes back, because the file name is already in the cache; the check by
    // bundle name on the next line tells the two apart.
    EXPECT_EQ(assets->AssetBundleLoad<TextAsset>("Walk", "woman")->text, "his");
    EXPECT_EQ(assets->AssetBundleLoadByBundleNameCheck<TextAsset>("Walk", "woman")->text, "hers");
    // The cached asset is a text, so asking for a sound of that name gives null.
    EXPECT_EQ(assets->AssetBundleLoad<platform::SoundAsset>("Walk", "man"), nullptr);
    // Once the name is released, the bundle that is asked next decides again.
    assets->ReleaseAsset("Walk");
    EXPECT_EQ(assets->AssetBundleLoad<TextAsset>("Walk", "woman")->text, "hers");

    EXPECT_EQ(assets->AssetBundleLoadScenePath("harbour", "man"), "Harbour_Day");
    EXPECT_EQ(assets->AssetBundleLoadScenePath("Castle", "man"), "Castle");
}

TEST_F(AssetServiceTest, ServesRequestsInTheirTurnAndTellsEachOfItsEnd) {
    Ask("Sword", "man", "a");
    Ask("Sword", "man", "b");
    Ask("Bow", "woman", "c", Layer::Unit);
    Ask("Nothing", "man", "d", Layer::Effect);
    Ask("Sword", "child", "e");  // no such bundle
    EXPECT_EQ(said, "-");
    said.clear();
    Wait();
    // The layers run side by side, so the order between them is left open. The first two requests
    // share an entry and must be answered back to back.
    EXPECT_THAT(said, testing::AllOf(testing::HasSubstr("a+b+"), testing::HasSubstr("c+"), testing::HasSubstr("-")));
    // Three tags with their plus make six characters, and the minus for "Nothing" is the seventh.
    EXPECT_EQ(said.size(), 7u);

    said.clear();
    Ask("Sword", "man", "f");
    EXPECT_EQ(said, "f+");  // at once, from the cache

    // A scene change drops what waits; a bundle that vanishes fails what waits for it.
    said.clear();
    // Walk hasn't been loaded in this test, so the request has to wait and can be dropped; neither
    // callback is then called.
    Ask("Walk", "man", "g");
    assets->EmptySceneRestartData();
    Wait();
    EXPECT_EQ(said, "");
    Add("weapon", {{"Axe.txt", "axe"}});
    Ask("Axe", "weapon", "h");
    // The bundle is known when the request is made and gone when its turn comes, which leads to
    // failed.
    assets->UnloadInGameAssets();
    Wait();
    EXPECT_EQ(said, "-");
}

TEST_F(AssetServiceTest, HandsOutPooledObjectsAgain) {
    Object* parent = Object::Create("quiver");
    Object* first = assets->GetGameObjectByPool("TestArrow", parent);
    ASSERT_TRUE(first);
    EXPECT_EQ(first->Name(), "TestArrow(Clone)");
    assets->ReleaseObject(first);
    assets->ReleaseObject(first);  // once more does no harm
    EXPECT_FALSE(first->IsActive());
    // A released object moves from its parent to one that bears the template's name.
    EXPECT_EQ(first->Parent()->Name(), "TestArrow");

    // With true at the end, just released objects are handed out: this call gets the first one
    // back, and the same call below finds none and gives null.
    EXPECT_EQ(assets->GetGameObjectByPool("TestArrow", parent, {}, true), first);
    EXPECT_TRUE(first->IsActive());
    EXPECT_EQ(first->Parent(), parent);
    EXPECT_EQ(assets->GetGameObjectByPool("TestArrow", parent, {}, true), nullptr);

    std::string tag;
    Object* made = nullptr;
    assets->ReleaseObject(first);
    // The callback must have run when the call returns, as no frame passes before made is checked.
    // Unlike above, the object is handed over inactive.
    assets->GetGameObjectByPoolAndSync("TestArrow", "ui_prefab", tag, Layer::Effect,
                                       {assets, [&](auto, auto, Object* object) { made = object; }});
    EXPECT_EQ(tag, "0");
    EXPECT_EQ(made, first);
    EXPECT_FALSE(made->IsActive());

    // The name of a clone isn't enough: an object that didn't come from the pool is left as it
    // was.
    Object* stranger = Object::Create("TestArrow(Clone)");
    assets->ReleaseObject(stranger);
    EXPECT_TRUE(stranger->IsActive());
    EXPECT_EQ(assets->GetGameObjectByPool("Unknown"), nullptr);
}

TEST_F(AssetServiceTest, EndsWhatComesBackFromAnEarlierScene) {
    // A Ref, unlike a plain pointer, can still be asked after the object is gone.
    platform::Ref<Object> old = assets->GetGameObjectByPool("TestArrow");
    assets->EmptySceneRestartData();
    platform::Ref<Object> fresh = assets->GetGameObjectByPool("TestArrow");
    EXPECT_FALSE(fresh == old);
    assets->ReleaseObject(old.Get());
    // The old object is looked for after a frame, whereas RemoveAssetBundle below must take effect
    // at once.
    world.Frame();
    EXPECT_FALSE(old);

    assets->RemoveAssetBundle(fresh.Get());
    EXPECT_FALSE(fresh);
}
