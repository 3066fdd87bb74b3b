/*
 * Gives a test a world with an asset service and lets the test fill it bundle by bundle. Each
 * added bundle is written to a real file in a temporary folder, opened again from there and handed
 * to the service.
 */
#pragma once
#include "platform/scene/TestWorld.h"
#include "platform/storage/Folders.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"

// An empty world whose asset service holds what a test puts into it.
class TestBundles {
public:
    TestBundles() : assets(GameCoreManager::instance()->Owner()->Add<GameCoreGroupAssetBundle>()) {
        assets->EmptySceneRestartData();
    }
    void Add(const std::string& bundle, const std::vector<std::pair<std::string, std::string>>& entries) {
        // The counter gives each call a file of its own, even when a bundle name comes twice.
        const std::string path = folders.Path() + "/" + std::to_string(++count);
        Bundle::Write(path, entries);
        assets->AddBundle(bundle, Bundle::Open(path));
    }

    // A sound file: ten seconds of a quiet hum.
    static std::string Hum() {
        const uint32_t rate = 8000, bytes = rate * 10 * 2;
        std::string wave = "RIFF";
        auto put = [&](uint32_t value, int size) { wave.append(reinterpret_cast<const char*>(&value), size_t(size)); };
        // The size after RIFF leaves out the first 8 bytes: 4 for WAVE, 24 for the format chunk
        // and 8 for the data header make 36, plus 160000 bytes of samples.
        put(36 + bytes, 4);
        wave += "WAVEfmt ";
        for (auto [value, size] : {std::pair{16u, 4}, {1u, 2}, {1u, 2}, {rate, 4}, {rate * 2, 4}, {2u, 2}, {16u, 2}})
            put(value, size);
        wave += "data";
        put(bytes, 4);
        return wave + std::string(bytes, '\1');
    }

    platform::TestWorld world;
    platform::TemporaryFolders folders;
    GameCoreGroupAssetBundle* assets;

private:
    int count = 0;
};
