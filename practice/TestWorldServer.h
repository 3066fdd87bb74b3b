#pragma once
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <thread>

#include "core/GameCoreSetting.h"
#include "gamedata/table/TableSlot.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/Folders.h"
#include "practice/PracticeServer.h"
#include "practice/content/LoadTables.h"
#include "practice/content/PackContent.h"

// The practice world for one test: its tables, its servers on free ports, and frames in which both sides move.
class TestWorldServer {
public:
    TestWorldServer() {
        GameCoreSetting::instance()->NetworkKey = "01234567890123456789012345678901";
        static const Content content;
        LoadTables(content.folder);
        Restart();
    }
    ~TestWorldServer() {
        server.reset();
        for (gamedata::TableSlot* table : gamedata::AllTables()) table->Clear();
        GameCoreSetting::Drop();
    }

    // A new server that knows what the last one kept.
    void Restart() {
        server.reset();
        server = std::make_unique<PracticeServer>(folders.Path() + "/practice.json");
    }

    // Frames until something holds; game time runs faster than the wall's. False after 20 real seconds.
    template <class Condition>
    bool Until(Condition holds, double frame = 0.02) {
        const auto late = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!holds()) {
            if (std::chrono::steady_clock::now() > late) return false;
            server->Update();
            world.Frame(frame);
            std::this_thread::sleep_for(std::chrono::microseconds(100));
        }
        return true;
    }

    platform::TestWorld world;
    platform::TemporaryFolders folders;
    std::unique_ptr<PracticeServer> server;

private:
    struct Content {
        std::string folder = std::filesystem::temp_directory_path() / ("vosk-world-" + std::to_string(getpid()));
        Content() { PackContent("practice/world", folder); }
        ~Content() { std::filesystem::remove_all(folder); }
    };
};
