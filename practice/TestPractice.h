#pragma once
#include <chrono>
#include <thread>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/requests/Ports.h"
#include "core/GameCoreSetting.h"
#include "gamedata/loading/Loading.h"
#include "net/transport/TcpLink.h"
#include "platform/http/Http.h"
#include "platform/scene/Answer.h"
#include "platform/scene/Scene.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/Folders.h"
#include "platform/storage/StoredSettings.h"
#include "platform/text/Format.h"
#include "practice/PracticeServer.h"
#include "practice/content/ContentServer.h"
#include "practice/content/LoadTables.h"
#include "practice/content/TestContent.h"
#include "startup/scenes/FSM_SceneState.h"
#include "startup/scenes/Ports.h"
#include "ui/panel/Walker.h"

// The practice world for one test: its tables, its servers on free ports, and frames in which both sides move.
//
//     TestPractice practice;
//     ASSERT_TRUE(practice.GoToLobby());
//     practice.server->game.faults.Misbehave("res_CharacterLogin", Fault::Drop);
class TestPractice {
public:
    TestPractice() {
        GameCoreSetting* setting = GameCoreSetting::instance();
        setting->NetworkKey = "01234567890123456789012345678901";
        setting->ContentServer = content.Address();
        LoadTables(PackedContent());
        Restart();
    }
    ~TestPractice() {
        server.reset();
        ::Tell(ports::ClearStageUnits);  // their names are the tables'
        ports::DestroyNetData();
        GameCoreGroupLowData::Drop();
        GameCoreSetting::Drop();
    }

    // A new server that knows what the last one kept.
    void Restart() {
        server.reset();
        server = std::make_unique<PracticeServer>(folders.Path() + "/practice.json");
        content.SetLoginServer("http://127.0.0.1", server->login.Port());
    }

    // From now on they are servers for testers, until a restart.
    void LetTestersIn() {
        content.SetForTesters(true);
        server->isForTesters = true;
    }

    // Starts the client, without a window, until it stands in the lobby. False when it doesn't get there.
    bool GoToLobby() {
        return GoToLobby([] {});
    }
    // The same with something to do in each frame, such as to answer what is asked on the way.
    template <class Do>
    bool GoToLobby(Do each) {
        platform::Scenes::Load("StartScene");
        FSM_SceneState::instance();
        platform::StoredSettings::SetInt("AlreadyShowPermissionNotice", 1);
        return Until([&] { return each(), platform::Scenes::Active()->Name() == "GameLobby"; }, 0.1);
    }

    bool isGreeted = true;  // otherwise somebody talks to each new character, and a tutorial begins
    // The same on into the world, with a new character unless there is one.
    bool GoToTown() {
        Walker walker;
        const auto isThere = [] {
            return platform::Scenes::Active()->Name() != "GameLobby" && ports::IsInGameActive();
        };
        return GoToLobby([&] { walker.Step(); }) && Until([&] { return isThere() || (walker.Step(), false); }, 0.1);
    }

    // Frames until something holds; game time runs faster than the wall's. False after 60 real seconds.
    template <class Condition>
    bool Until(Condition holds, double frame = 0.02) {
        const auto late = std::chrono::steady_clock::now() + std::chrono::seconds(60);
        while (!holds()) {
            if (std::chrono::steady_clock::now() > late) return false;
            server->Update();
            const uint64_t cuid = NetData::GetCharInfoCuid();
            if (isGreeted && cuid != greeted)
                platform::StoredSettings::SetInt(platform::Format("FirstTutorialInfo_{0}", greeted = cuid), 1);
            world.Frame(frame);
            // On a busy machine the answers need longer, and no time-out may come before them.
            QvNet::AwaitIo();
            std::this_thread::sleep_for(std::chrono::microseconds(platform::Http::IsUnderWay() ? 4000 : 100));
        }
        return true;
    }
    // What a routine of the client answers; none when it takes too long.
    template <class T>
    std::optional<T> Await(platform::Task<T> task) {
        std::optional<T> answer;
        auto handle =
            platform::Routines::Start([](platform::Task<T> task, std::optional<T>& answer) -> platform::Routine {
                answer = co_await std::move(task);
            }(std::move(task), answer));
        if (!Until([&] { return !handle.IsRunning(); })) handle.Stop();
        return answer;
    }

    platform::TestWorld world;
    platform::TemporaryFolders folders;
    ContentServer content{PackedContent()};
    std::unique_ptr<PracticeServer> server;

private:
    uint64_t greeted = 0;
};
