/*
 * Brings the table files into GameDataStore: fetches the list, tries the cache for each listed
 * file, then downloads what the cache lacked. FetchList fills JsonFileList, and ReadCached and
 * Download refer to its elements while they run, so the list must stay unchanged until DoWork has
 * awaited them. Both count their files through Report. A file that fails for good leaves its name
 * in failed, which stops the other downloads. GameCoreGroupAuth must have run before, since the
 * base address and the choice of binary tables come from it.
 */
#include "startup/content/GameCoreGroupJson.h"

#include "core/GameDefine.h"
#include "gamedata/lookups/Locale.h"
#include "platform/base/Log.h"
#include "platform/http/Http.h"
#include "platform/math/Random.h"
#include "platform/scene/Answer.h"
#include "platform/storage/Folders.h"
#include "platform/storage/StoredSecret.h"
#include "platform/time/DateTime.h"
#include "startup/content/GameCoreGroupAuth.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Popup.h"

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;

using platform::Log;
using platform::Task;

namespace {

constexpr int kListRequests = 4, kFileRequests = 5, kAtOnce = 10;
constexpr double kPause = 1;

const std::string& Base() {
    return GameCoreManager::instance()->GetGameCoreGroupAuth()->GetAssetUrl(GameCoreGroupAuth::ASSETS::json);
}

// Only this client reads its cache, so any key serves, as long as it stays the same.
std::string CacheKey() {
    if (const std::string& set = GameCoreSetting::instance()->JsonDeckey; set.size() == 32) return set;
    return platform::StoredSecret("JsonDeckey", 32);
}

}  // namespace

Task<GameCoreOutcome> GameCoreGroupJson::DoWork() {
    std::optional<Des> cipher;
    // Binary tables are cached without a cipher; the others get one with the key from CacheKey.
    if (!GameDefine::LowDataBinaryLoad) cipher.emplace(CacheKey());
    cache = std::make_shared<const DataCache>(platform::CacheFolder(), std::move(cipher));
    GameDataStore::Clear();
    // Download gives up as soon as failed holds a name, so a leftover from an earlier run would
    // keep it from fetching anything.
    failed.clear();
    loaded = 0;

    wait.emplace();
    const bool isListed = co_await FetchList();
    wait.reset();
    if (!isListed) co_return GameCoreOutcome{Code::GameCoreJson_Error_211, GetLocaleFormatByTid("Startup_NoFileList")};
    std::vector<Task<bool>> reads;
    for (const FileListModel& file : JsonFileList) reads.push_back(ReadCached(file));
    const std::vector<bool> isHere = co_await platform::All(std::move(reads));

    platform::Limiter places(kAtOnce);
    std::vector<Task<bool>> downloads;
    int64_t bytes = 0;
    for (size_t i = 0; i < isHere.size(); ++i)
        if (!isHere[i]) {
            bytes += JsonFileList[i].size;
            downloads.push_back(Download(JsonFileList[i], places));
        }
    // Asked only in the iOS test mode. The size is told in millions of bytes, so 5,200,000 becomes
    // 5.2, and a list without sizes is told as 1.
    if (!downloads.empty() && GameCoreManager::isIosTestMode &&
        !co_await AskPlayerToStay(GetLocaleFormatByTid("Bu_CommonUI_9999", bytes > 0 ? double(bytes) * 0.000001 : 1))) {
        GameCoreManager::OutGame();
        co_return GameCoreOutcome{kPlayerWasTold, {}};
    }
    wait.emplace();
    co_await platform::All(std::move(downloads));
    wait.reset();
    if (!failed.empty())
        co_return GameCoreOutcome{Code::GameCoreJson_Error_211, GetLocaleFormatByTid("Startup_NoFile", failed)};
    co_return GameCoreOutcome{Code::GameCoreJson_Done, {}};
}

Task<bool> GameCoreGroupJson::FetchList() {
    for (int request = 0; request < kListRequests; ++request) {
        const int64_t now = platform::DateTime::UtcNow().ticks;
        const platform::HttpReply reply = co_await platform::Http::Get(
            Base() + GameCoreSetting::FileListName + "?" + std::to_string(now / 10'000 % 1000) +
            std::to_string(platform::Random::Range(1, INT32_MAX)) + std::to_string(now));
        std::string fault = reply.error;
        if (reply.IsGood()) try {
                JsonFileList = ReadFileList(reply.body, GameDefine::LowDataBinaryLoad);
                // An empty list counts as a failure, because DoWork would otherwise find nothing
                // to fetch and end with Done on an empty store.
                if (!JsonFileList.empty()) co_return true;
                fault = "it names no file";
            } catch (const std::runtime_error& error) {
                // A coroutine can't co_await inside a handler, so the text is kept and the pause
                // comes after it.
                fault = error.what();
            }
        Log::Warning("GameData", "The file list can't be used: {}", fault);
        // Waits 1, 2 and 3 seconds between the four requests, and not after the last.
        if (request + 1 < kListRequests) co_await platform::Seconds(kPause * (request + 1));
    }
    co_return false;
}

Task<bool> GameCoreGroupJson::ReadCached(const FileListModel& file) {
    auto content = co_await platform::Work(
        [cache = cache, name = file.localName, stamp = file.stamp] { return cache->Read(name, stamp); });
    if (!content) co_return false;
    GameDataStore::Put(file.localName, std::move(*content));
    Report(Code::GameCoreJson_Load, GameCoreSetting::JsonLoadMsg);
    co_return true;
}

Task<bool> GameCoreGroupJson::Download(const FileListModel& file, platform::Limiter& places) {
    // Held until the coroutine ends, pauses included, so at most ten files are being fetched at
    // once.
    const auto place = co_await places.Enter();
    const std::string address = Base() + platform::Http::Escape(file.name);
    for (int request = 1; failed.empty(); ++request) {
        platform::HttpReply reply = co_await platform::Http::Get(address);
        if (reply.IsGood()) {
            const auto bytes = GameDataStore::Put(file.localName, std::move(reply.body));
            // The write isn't awaited, so the worker gets its own hold on the cache and on the
            // bytes instead of reaching them through this object.
            platform::Worker::Run([cache = cache, file, bytes] { cache->Write(file.localName, file.stamp, *bytes); });
            Report(Code::GameCoreJson_Download, GameCoreSetting::JsonDownLoadMsg);
            co_return true;
        }
        Log::Warning("GameData", "{} can't be fetched: {}", file.name, reply.error);
        if (request == kFileRequests)
            failed = file.localName;  // the others give up with it
        else
            co_await platform::Seconds(kPause * request);
    }
    co_return false;
}

void GameCoreGroupJson::Report(Code code, const char* textKey) {
    if (wait) wait->Heard();
    // The third of twelve files gives 3 / 12 = 0.25. A file is counted once, either from the cache
    // or from its download, so the last one reaches the length of the list and brings the closing
    // text.
    progress(code, float(++loaded) / float(JsonFileList.size()), GetLocaleByTid(textKey));
    if (loaded == JsonFileList.size()) progress(code, 1, GetLocaleByTid("Bu_CommonUI_0858"));
}

void GameCoreGroupJson::ForgetCache() {
    for (const FileListModel& file : JsonFileList) cache->Forget(file.localName);
}
