#pragma once
#include "platform/scene/Routine.h"
#include "platform/scene/Scene.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/Folders.h"
#include "practice/PracticeServer.h"

class ContentServer;

// The practice world for one test: its tables, its servers on free ports, and frames in which both sides move.
//
//     TestPractice practice;
//     ASSERT_TRUE(practice.GoToLobby());
//     practice.server->game.faults.Misbehave("res_CharacterLogin", Fault::Drop);
class TestPractice {
public:
    TestPractice();
    ~TestPractice();

    // A new server that knows what the last one kept.
    void Restart();
    // The game and its server end, and so many days later both start anew, as `./play` does. Nobody has signed in yet.
    void StartAgainAfter(double days);
    // From now on they are servers for testers, until a restart.
    void LetTestersIn();

    // Starts the client, without a window, until it stands in the lobby. False when it doesn't get there. In each frame
    // there may be something to do, such as to answer what is asked on the way.
    bool GoToLobby(const std::function<void()>& each = {});

    bool isGreeted = true;  // otherwise somebody talks to each new character, and a tutorial begins
    // The same on into the world, with a new character unless there is one, until the curtain has risen.
    bool GoToTown();
    bool WalkIntoTown();  // from wherever the lobby is

    // Frames until something holds; game time runs faster than the wall's. False after a minute's work, however
    // busy the machine is.
    bool Until(const std::function<bool()>& holds, double frame = 0.02);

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
    std::unique_ptr<ContentServer> content;
    std::unique_ptr<PracticeServer> server;

private:
    void Begin();
    void End();
    uint64_t greeted = 0;
};
