/*
 * Plays the scene LowDataConverterScene, which fetches the tables of one version from the content
 * server and uploads them for another. Convert presses a button, follows the popups to the last
 * one and answers its text. The first test then starts the game's core as the target version to
 * see that it can read the result; the second breaks one step at a time and expects a message that
 * names it.
 */
#include "gamedata/loading/Loading.h"
#include "platform/storage/StoredSettings.h"
#include "practice/PlayTest.h"
#include "practice/content/ContentServer.h"
#include "practice/content/LoadTables.h"
#include "practice/content/TestContent.h"
#include "startup/content/GameCoreGroupAuth.h"
#include "startup/core/GameCoreManager.h"
#include "tools/scenes/ToolScene.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUpPanel.h"

using Misbehaviour = ContentServer::Fault;
using platform::StoredSettings;
using testing::HasSubstr;

namespace {

struct ConverterTest : PlayTest {
    static void Restart() {
        platform::FrameLoop::Reset();
        GameCoreGroupLowData::Drop();
        LoadTables(PackedContent());  // the server's own, which stay
    }
    void Open() {
        Restart();
        StoredSettings::SetInt("AlreadyShowPermissionNotice", 1);
        ASSERT_TRUE(ToolScene::Open("LowDataConverterScene"));
    }
    static std::string Said() {
        return static_cast<ui::Text*>(UIMgr::GetPanel<UIPopUpPanel>()->Find("titleText"))->Value();
    }
    // Presses it, agrees to the download, and answers what is said in the end: a message, or whether to try again.
    std::string Convert(std::string_view button, const char* end) {
        Press(button);
        // Set inside the wait below, so that afterwards it tells which popup came: a question, or
        // null for a plain message.
        const ui::Node* question = nullptr;
        EXPECT_TRUE(practice.Until([&] { return (question = Reach("twoBtnYesComp")) || Reach("onBtnComp"); }, kFrame));
        // A question that already holds the expected words is itself the end, so it isn't agreed
        // to.
        if (question && Said().find(end) == std::string::npos) {
            Press("twoBtnYesComp");
            Await("onBtnComp");
        }
        Look(end);
        return Said();
    }
};

TEST_F(ConverterTest, PacksTheTablesOfOneVersionForAnother) {
    Open();
    Look("converter-editions");
    Press("tw");
    Look("converter-versions");
    EXPECT_EQ(Convert("devToQa", "converter-done"), "완료되었습니다");
    EXPECT_EQ(Reach("devToQa"), nullptr);
    EXPECT_GT(practice.content->Requests("/data_TW/9.9.9/json/"), 100);
    EXPECT_GT(practice.content->Requests("/ProjectVOSK_TW/9.9.8/upload_file.php"), 100);
    EXPECT_FALSE(StoredSettings::Has("LowDataConverterSceneTargetVersion"));

    // The server keeps the uploaded tables through this restart, so the core below asks for
    // version 9.9.8 and gets what was just converted.
    Restart();
    GameCoreGroupAuth::Version = "9.9.8";
    // Holds the last code that was reported, and is printed only if loading doesn't finish.
    auto code = GameCoreSetting::eGameCoreErrorCode::GameCoreAuth_Done;
    auto* core = GameCoreManager::instance();
    core->Init({core, [&](auto now, float, std::string_view) { code = now; }}, {});
    EXPECT_TRUE(practice.Until([&] { return core->GetIsLoad(); })) << "a player's client reads them: " << int(code);
    EXPECT_GT(practice.content->Requests("/data_TW/9.9.8/json/"), 100);
}

TEST_F(ConverterTest, SaysWhatFailedAndEnds) {
    // Each row has the part of the address that fails, how it fails, the version typed as the
    // source and the words expected at the end. In the last row no request fails; the version
    // 7.7.7 is simply not in the version document.
    struct {
        const char* address;
        Misbehaviour fault;
        const char* from;
        const char* said;
    } const cases[] = {
        {"android/Config_", Misbehaviour::Damage, "9.9.0", "Config"},
        {"upload_file", Misbehaviour::Refuse, "9.9.0", "no other table was sent"},
        {"auth.json", Misbehaviour::Refuse, "9.9.0", "content server"},
        {"nothing", Misbehaviour::None, "7.7.7", "7.7.7"},
    };
    for (const auto& [address, fault, from, said] : cases) {
        SCOPED_TRACE(said);
        Open();
        // Enough turns that trying again within one round fails as well.
        practice.content->Misbehave(address, fault, 1000);
        Press("kor");
        Type("From", from);
        EXPECT_THAT(Convert("custom", said), HasSubstr(said));
        practice.content->Forget();
        // The end is either a message with one button or a question with two, and both ways out
        // must quit.
        Press(Reach("onBtnComp") ? "onBtnComp" : "twoBtnNoComp");
        EXPECT_TRUE(platform::FrameLoop::IsAskedToQuit());
        // The typed version is stored even though the conversion failed.
        EXPECT_EQ(StoredSettings::GetText("LowDataConverterSceneFromVersion"), from);
    }
}

}  // namespace
