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
        const std::string path = folders.Path() + "/" + std::to_string(++count);
        Bundle::Write(path, entries);
        assets->AddBundle(bundle, Bundle::Open(path));
    }

    platform::TestWorld world;
    platform::TemporaryFolders folders;
    GameCoreGroupAssetBundle* assets;

private:
    int count = 0;
};
