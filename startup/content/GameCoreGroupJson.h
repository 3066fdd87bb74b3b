#pragma once
#include <memory>

#include "core/GameDataStore.h"
#include "platform/scene/Answer.h"
#include "startup/content/DataCache.h"
#include "startup/content/FileList.h"
#include "startup/core/GameCoreGroupBase.h"

// The second group: puts every table file into the store, from the cache where the server lists nothing newer.
class GameCoreGroupJson final : public GameCoreGroupBase {
public:
    static GameDataStore::Bytes GetLoadedJsonDataDic(std::string_view fileName) {
        return GameDataStore::GetLoadedJsonDataDic(fileName);
    }
    // After tables that made no sense: the next start fetches them again.
    void ForgetCache();

private:
    platform::Task<GameCoreOutcome> DoWork() override;
    platform::Task<bool> FetchList();
    platform::Task<bool> ReadCached(const FileListModel& file);
    platform::Task<bool> Download(const FileListModel& file, platform::Limiter& places);
    void Report(Code code, const char* textKey);  // one more file

    std::shared_ptr<const DataCache> cache;
    std::vector<FileListModel> JsonFileList;
    size_t loaded = 0;
    std::string failed;  // the file that couldn't be fetched
};
