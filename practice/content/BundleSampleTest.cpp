/*
 * Opens the scene BundleSample against the content server and matches the texts it shows at the
 * end of each fetch. The rounds are a first fetch, one with nothing new to get, one in which the
 * server refuses, and one after the scene was left during a fetch. Faults set on the server stay
 * until Forget, so their place between the rounds matters.
 */
#include "practice/PlayTest.h"
#include "practice/content/ContentServer.h"
#include "tools/scenes/ToolScene.h"

namespace {

struct BundleSampleTest : PlayTest {
    // Until the scene has come to its end.
    std::string Result() {
        const auto text = [](const char* name) { return static_cast<ui::Text&>(*Reach(name)).Value(); };
        Await("againBtn");
        EXPECT_TRUE(practice.Until([&] { return text("resultText").find("retError") != std::string::npos; }));
        return text("countText") + " / " + text("resultText");
    }
};

}  // namespace

TEST_F(BundleSampleTest, CountsFetchesAndTellsHowItWent) {
    platform::FrameLoop::Reset();
    ASSERT_TRUE(ToolScene::Open("BundleSample"));
    EXPECT_THAT(Result(), testing::MatchesRegex("RevisionCount: [1-9][0-9] / Varification.* retError: False"));
    Look("bundles-fetched");
    Press("againBtn");
    EXPECT_THAT(Result(), testing::MatchesRegex("RevisionCount: 0 / Varification.* retError: False"));
    Look("bundles-again");
    // A slash is in every path, so each request from here on gets a 503.
    practice.content->Misbehave("/", ContentServer::Fault::Refuse);
    Press("againBtn");
    EXPECT_THAT(Result(), testing::MatchesRegex("RevisionCount: 0 / Varification.* retError: True"));
    Look("bundles-away");

    // Left while it asks, and entered again.
    static platform::SceneContent empty{"Empty", [] {}};
    Press("againBtn");
    platform::Scenes::Load("Empty");
    // Loading isn't done at once; the old button must be gone before the scene is opened again.
    EXPECT_TRUE(practice.Until([] { return !Reach("againBtn"); }));
    practice.content->Forget();
    ASSERT_TRUE(ToolScene::Open("BundleSample"));
    EXPECT_THAT(Result(), testing::MatchesRegex("RevisionCount: 0 / Varification.* retError: False"));
}
