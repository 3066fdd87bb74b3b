/*
 * Runs the real client against a practice server within one test. Begin prepares content, settings
 * and tables and then starts the server; End takes the server and the client's global data away
 * again, so that the next Begin finds nothing of the old player. All waiting goes through Until,
 * which moves the server and then the client by one frame, and the walks to lobby and town are
 * conditions given to it.
 */
#include "practice/TestPractice.h"

#include <ctime>
#include <thread>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/requests/Ports.h"
#include "client/settings/ControlKeySetData.h"
#include "client/settings/SettingDataSet.h"
#include "core/GameCoreSetting.h"
#include "gamedata/loading/Loading.h"
#include "net/transport/TcpLink.h"
#include "platform/http/Http.h"
#include "platform/storage/StoredSettings.h"
#include "platform/text/Format.h"
#include "practice/content/ContentServer.h"
#include "practice/content/LoadTables.h"
#include "practice/content/TestContent.h"
#include "startup/platform/GameCoreNative.h"
#include "startup/scenes/FSM_SceneState.h"
#include "startup/scenes/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/panel/Walker.h"
#include "ui/popup/FadeInOut.h"

using platform::Scenes;

TestPractice::TestPractice() { Begin(); }
TestPractice::~TestPractice() { End(); }

void TestPractice::StartAgainAfter(double days) {
    // Changes must be written before End releases the settings. The clock moves between End and
    // Begin, so the old server ends at the old time and the new one starts at the later one: 1.5
    // days advance it by 129,600.
    SettingDataSet::SaveChanges();
    End();
    platform::FrameLoop::Reset();
    world.clock.Advance(days * 24 * 60 * 60);
    Begin();
}

void TestPractice::Begin() {
    content = std::make_unique<ContentServer>(PackedContent());
    GameCoreSetting* setting = GameCoreSetting::instance();
    // The server's constructor hands this key to the network core, so it must be set before
    // Restart.
    setting->NetworkKey = "01234567890123456789012345678901";
    setting->ContentServer = setting->TableUploadServer = content->Address();
    LoadTables(PackedContent());
    Restart();
}

void TestPractice::End() {
    server.reset();
    Tell(ports::ClearStageUnits);  // their names are the tables'
    ports::DestroyNetData();
    SettingDataSet::ReleaseData();  // the next player has a folder of his own
    NetClientData::g_ControlKeySetData = {};
    GameCoreNative::PrevPaxoLoginData.reset();
    GameCoreGroupLowData::Drop();
    GameCoreSetting::Drop();
}

void TestPractice::Restart() {
    // The old server has to be gone before the new one is built: its accounts write the file and
    // release its lock as they end, and the new ones read that file at once.
    server.reset();
    server = std::make_unique<PracticeServer>(folders.Path() + "/practice.json");
    // Each new server listens on any free port, so the content server must be told the port again.
    content->SetLoginServer("http://127.0.0.1", server->login.Port());
    content->SetTradeServer("http://127.0.0.1", server->login.Port());
}

void TestPractice::LetTestersIn() {
    content->SetForTesters(true);
    server->isForTesters = true;
}

bool TestPractice::GoToLobby(const std::function<void()>& each) {
    Scenes::Load("StartScene");
    FSM_SceneState::instance();
    platform::StoredSettings::SetInt("AlreadyShowPermissionNotice", 1);
    const auto isThere = [&] {
        if (each) each();
        return Scenes::Active()->Name() == "GameLobby";
    };
    return Until(isThere, 0.1);
}

bool TestPractice::GoToTown() {
    Walker walker;
    return GoToLobby([&] { walker.Step(); }) && WalkIntoTown();
}

bool TestPractice::WalkIntoTown() {
    Walker walker;
    const auto isThere = [&] {
        // Asked before the walker steps, so that it does nothing more once the character is in the
        // world.
        if (Scenes::Active()->Name() != "GameLobby" && ports::IsInGameActive()) return true;
        walker.Step();
        return false;
    };
    return Until(isThere, 0.1) && Until([] { return !UIMgr::isOpenPanel<FadeInOut>(); });
}

bool TestPractice::Until(const std::function<bool()>& holds, double frame) {
    using std::chrono::steady_clock;
    // Two limits: a minute of processor time, in which sleeping doesn't count, and five minutes on
    // the wall for a process that hardly gets to run.
    const auto late = steady_clock::now() + std::chrono::minutes(5);
    const std::clock_t spent = std::clock() + 60 * CLOCKS_PER_SEC;
    while (!holds()) {
        if (std::clock() > spent || steady_clock::now() > late) return false;
        server->Update();
        const uint64_t cuid = NetData::GetCharInfoCuid();
        // Once for each new character, before the client's next frame: for 42 it sets
        // FirstTutorialInfo_42 to 1. As greeted starts at 0, nothing is set while there is no
        // character.
        if (isGreeted && cuid != greeted)
            platform::StoredSettings::SetInt(platform::Format("FirstTutorialInfo_{0}", greeted = cuid), 1);
        world.Frame(frame);
        // On a busy machine the answers need longer, and no time-out may come before them.
        QvNet::AwaitIo();
        std::this_thread::sleep_for(std::chrono::microseconds(platform::Http::IsUnderWay() ? 4000 : 100));
    }
    return true;
}
