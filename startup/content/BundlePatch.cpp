/*
 * Brings the bundles on this machine in line with the server's list and opens them. DoWork takes
 * the steps in order: it gets the list and the sizes, lets FindMissing sort the bundles into those
 * here and those missing, downloads the missing ones once the player agrees, fetches videos and
 * opens what is here. The steps hand their results on in m_HaveAssetBundleNames and
 * m_DownLoadBundles and share one counter for the progress, so they must not overlap. A bundle
 * that couldn't be had is noticed at the end, when the list is compared with what is open.
 */
#include <filesystem>

#include "gamedata/lookups/Locale.h"
#include "libs/bundles/BundleCache.h"
#include "platform/base/Log.h"
#include "platform/http/Http.h"
#include "platform/storage/Folders.h"
#include "platform/storage/StoredSettings.h"
#include "platform/time/DateTime.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/content/GameCoreGroupAuth.h"
#include "startup/content/Ports.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Popup.h"
#include "startup/platform/GameCoreNative.h"

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;

using platform::Http;
using platform::HttpReply;
using platform::Log;
using platform::Seconds;
using platform::Task;

namespace {

constexpr int kManifestRequests = 6, kBundleRequests = 4;
constexpr double kPause = 2;  // between two requests: a server that begins anew needs a while

// Those are opened when their scene is entered.
bool IsSceneOnly(std::string_view bundle) {
    // A scene bundle with "empty" in its name is the exception and is opened with the rest.
    return bundle.find("scenes/") != bundle.npos && bundle.find("empty") == bundle.npos;
}

// Whether this happens for the first time on this machine.
bool IsFirst(const char* key) {
    // The mark is saved before the answer is given, so later calls say no even after a restart.
    if (platform::StoredSettings::GetInt(key) != 0) return false;
    platform::StoredSettings::SetInt(key, 1);
    platform::StoredSettings::Save();
    return true;
}

// Goes behind the question mark of an address, so that a cache on the way is less likely to answer
// with an old list.
std::string Milliseconds() { return std::to_string(platform::DateTime::UtcNow().Millisecond()); }

}  // namespace

// Both forms end in a slash, because callers put a file name right behind them.
std::string GameCoreGroupAssetBundle::GetAssetbundlePath(bool isLocal) {
    const std::string& folder = GameCoreSetting::instance()->BundleFolder;
    if (isLocal) return GameCoreSetting::instance()->PackageFolder + folder + "/";
    return GameCoreManager::instance()->GetGameCoreGroupAuth()->GetAssetUrl(GameCoreGroupAuth::ASSETS::assetbundle) +
           folder + "/";
}

Task<GameCoreOutcome> GameCoreGroupAssetBundle::DoWork() {
    // A full build brings bundles along, and their list is read first. If it can't be read it
    // counts as empty, and all bundles are then looked for in the cache.
    if (GameCoreSetting::instance()->FULL_BUILD)
        AssetBundleHashByLocal = (co_await LoadAssetBundleManifest(true)).value_or(BundleHashes());
    wait.emplace();
    auto manifest = co_await LoadAssetBundleManifest(false);
    auto sizes = co_await LoadSizes();
    // Dropped before the player is asked, since a player may take any time to answer.
    wait.reset();
    if (!manifest || manifest->IsEmpty() || !sizes)
        co_return GameCoreOutcome{Code::GameCoreAssetbundle_Error_311, GetLocaleFormatByTid("Startup_NoBundleList")};
    m_AssetBundleManifest = std::move(*manifest);

    co_await FindMissing();
    downloadingSize = 0;
    for (const Wanted& bundle : m_DownLoadBundles) downloadingSize += sizes->Get(bundle.name);
    if (!m_DownLoadBundles.empty()) {
        // Megabytes of a million bytes: 52000000 gives 52.
        const float megabytes = float(double(downloadingSize) * 0.000001);
        // Kept in the object, so a further attempt after a failure doesn't ask again.
        if (!isAgreed) {
            // Renewed before progress puts the question; done after it, an answer given at once
            // would be lost.
            goOn = {};
            progress(Code::GameCoreAssetbundleDownloadCheck, megabytes, {});
            if (!*co_await goOn.Wait(platform::Until::kForever)) co_return GameCoreOutcome{kPlayerWasTold, {}};
            isAgreed = true;
        }
        // Must be set before DownloadMissing, because Download reports to it.
        wait.emplace();
        co_await DownloadMissing();
        wait.reset();
        // A disk fault ends the work here. Other failed downloads go on and are found by the check
        // after OpenAll.
        if (!diskFault.empty()) {
            ShowLastPopup(GetLocaleFormatByTid("Startup_DiskRefuses", platform::CacheFolder(), diskFault));
            co_return GameCoreOutcome{kPlayerWasTold, {}};
        }
        progress(Code::GameCoreAssetbundleDownloadDone, megabytes, {});
    }
    co_await FetchVideos();
    co_await OpenAll();
    // Goes through the whole list, so it catches bundles that weren't downloaded as well as those
    // that didn't open. Scene bundles are passed over, as OpenAll leaves them closed.
    for (const auto& [name, hash] : m_AssetBundleManifest)
        if (!m_AssetBundleDic.Contains(name) && !IsSceneOnly(name))
            co_return GameCoreOutcome{Code::GameCoreAssetbundle_Error_311,
                                      GetLocaleFormatByTid("Startup_NoFile", name)};
    // DownloadMissing leaves this list as it is, so it still tells whether there was something to
    // download.
    if (!m_DownLoadBundles.empty())
        GameCoreManager::instance()->GetGameCoreNative()->SendTrakkaEvent(
            IsFirst("FirstAssetbundleDownLoadEnd") ? "login_resource_fin" : "login_update_fin");
    // The units' clips, for all scenes.
    if (auto clips = platform::ObjectTemplate::AsTemplate(AssetBundleLoad("UnitAnimationClipMgr", "animationmgr")))
        clips->Make();
    co_return GameCoreOutcome{Code::GameCoreAssetbundleDone, {}};
}

// The game does without those that don't come.
Task<void> GameCoreGroupAssetBundle::FetchVideos() {
    constexpr double kPatience = 600;
    if (!ports::DownloadVideo.IsBound()) co_return;
    for (ports::eVideo video : {ports::eVideo::TitleLoop, ports::eVideo::GachaIntro}) {
        // This answer belongs to one video and hides the member of the same name, which counts
        // bundles.
        platform::Answer<bool> done;
        ports::DownloadVideo(video,
                             {this,
                              [this](float share) {
                                  progress(Code::GameCoreAssetbundleDownload, share,
                                           GetLocaleByTid(GameCoreSetting::AssetBundleDownLoadName));
                              }},
                             {this, [done] { done.Give(true); }});
        // Waits up to 600 seconds for a video and then goes on, whether or not it came.
        co_await done.Wait(kPatience);
    }
}

Task<std::optional<BundleHashes>> GameCoreGroupAssetBundle::LoadAssetBundleManifest(bool isLocal) {
    // The list is a file named like its folder: for a folder abc it is abc/abc.
    std::string address = GetAssetbundlePath(isLocal) + GameCoreSetting::instance()->BundleFolder;
    if (isLocal)
        address = "file://" + std::filesystem::absolute(address).string();
    else
        address += "?" + Milliseconds();
    for (int request = 0; request < kManifestRequests; ++request) {
        const HttpReply reply = co_await Http::Get(address);
        std::string fault = reply.error;
        // A list that can't be read counts as a failed request. The reason is carried out of the
        // catch block, because a coroutine can't wait inside one.
        if (reply.IsGood()) try {
                co_return ReadBundleManifest(reply.body);
            } catch (const std::runtime_error& error) {
                fault = error.what();
            }
        Log::Warning("Assets", "No list of bundles from {}: {}", address, fault);
        // No pause follows the last request, so six failures cost five pauses, 10 seconds in all.
        if (request + 1 < kManifestRequests) co_await Seconds(kPause);
    }
    co_return std::nullopt;
}

Task<std::optional<BundleSizes>> GameCoreGroupAssetBundle::LoadSizes() {
    const std::string address = GetAssetbundlePath(false) + GameCoreSetting::AssetBundleSizeJsonName;
    for (int request = 0; request < kManifestRequests; ++request) {
        // The number is taken anew for each request, unlike in LoadAssetBundleManifest, where all
        // requests share one address.
        const HttpReply reply = co_await Http::Get(address + "?" + Milliseconds());
        std::string fault = reply.error;
        if (reply.IsGood()) try {
                co_return ReadBundleSizes(reply.body);
            } catch (const std::runtime_error& error) {
                fault = error.what();
            }
        Log::Error("Assets", "[UpdatePatchList] Failed to download json file for the size of the AssetBundle. {}",
                   fault);
        if (request + 1 < kManifestRequests) co_await Seconds(kPause);
    }
    co_return std::nullopt;
}

Task<void> GameCoreGroupAssetBundle::FindMissing() {
    std::vector<Wanted> all;
    std::vector<Task<bool>> checks;
    // The checks hold references to the elements of all, so it must not move them while it grows.
    // One element is added per entry of the list, which fits the space reserved here.
    all.reserve(size_t(m_AssetBundleManifest.Count()));
    for (const auto& [name, hash] : m_AssetBundleManifest)
        checks.push_back(IsHere(all.emplace_back(name, hash, AssetBundleHashByLocal.Get(name) == hash)));
    done = 0;
    const std::vector<bool> isHere = co_await platform::All(std::move(checks));

    m_HaveAssetBundleNames.clear();
    m_DownLoadBundles.clear();
    // The answers come in the order of the checks, so the same index fits both lists. Moving the
    // elements is right only now that no check refers to them any more.
    for (size_t i = 0; i < all.size(); ++i)
        (isHere[i] ? m_HaveAssetBundleNames : m_DownLoadBundles).push_back(std::move(all[i]));
}

// The whole content is compared with its sum, on the worker threads, so a damaged bundle is simply missing.
Task<bool> GameCoreGroupAssetBundle::IsHere(const Wanted& bundle) {
    // A bundle with the same hash in the package's own list is taken as here without reading the
    // cache.
    const bool isHere =
        bundle.isLocal || co_await platform::Work([hash = bundle.hash] { return BundleCache::Has(hash); });
    // Counted as the checks end, in whatever order: the third of 12 to end shows 0.25.
    progress(Code::GameCoreAssetbundleDownload, float(++done) / float(m_AssetBundleManifest.Count()),
             GetLocaleByTid(GameCoreSetting::AssetBundleUpdateName));
    co_return isHere;
}

Task<void> GameCoreGroupAssetBundle::DownloadMissing() {
    GameCoreNative* native = GameCoreManager::instance()->GetGameCoreNative();
    native->SendTrakkaEvent(IsFirst("FirstAssetbundleDownLoad") ? "login_resource_start" : "login_update_start");
    native->enterPipMode(true);
    // Clears the fault of an earlier attempt, which would otherwise end the loop before its first
    // download.
    diskFault.clear();
    // A bundle that fails is left out and the next one is tried; a disk fault stops the loop.
    for (size_t i = 0; i < m_DownLoadBundles.size() && diskFault.empty(); ++i)
        if (co_await Download(m_DownLoadBundles[i], i)) m_HaveAssetBundleNames.push_back(m_DownLoadBundles[i]);
    native->enterPipMode(false);
    // Gathered after the downloads, since whatever isn't in this set is removed from the cache,
    // and that would include the bundles fetched just now.
    std::set<std::string> hashes;
    for (const Wanted& bundle : m_HaveAssetBundleNames) hashes.insert(bundle.hash);
    co_await platform::Work([hashes = std::move(hashes)] {
        BundleCache::RemoveAllBut(hashes);
        return true;
    });
}

Task<bool> GameCoreGroupAssetBundle::Download(const Wanted& bundle, size_t place) {
    // The download goes to a file beside the final one, and counts as the bundle only after Accept
    // has agreed to its content.
    const std::string part = BundleCache::PathOf(bundle.hash) + ".part";
    const auto count = m_DownLoadBundles.size();
    for (int request = 0; request < kBundleRequests; ++request) {
        const platform::HttpCall call =
            Http::Send({.address = GetAssetbundlePath(false) + bundle.name, .toFile = part});
        for (float known = 0; !call.IsDone();) {
            // Reports a sign of life only when the progress has changed, so a download that stands
            // still isn't taken for a living one.
            if (known != call.Progress()) wait->Heard();
            known = call.Progress();
            // The share of the whole takes each bundle as equally large: the second of four, half
            // done, gives (0.5 + 1) / 4 = 0.375.
            progress(Code::GameCoreAssetbundleDownload,
                     (std::max(call.Progress(), 0.01f) + float(place)) / float(count),
                     GetLocaleFormatByTid(GameCoreSetting::AssetBundleDownLoadCntName, place + 1, count));
            co_await platform::NextFrame();
        }
        std::string fault = call.Reply().error;
        diskFault = call.Reply().diskFault;
        // Not tried again, as another request wouldn't help the disk; the member tells
        // DownloadMissing to stop.
        if (!diskFault.empty()) co_return false;
        if (call.Reply().IsGood()) {
            if (co_await platform::Work([part, hash = bundle.hash] { return BundleCache::Accept(part, hash); }))
                co_return true;
            fault = "its content isn't what the list says";
        }
        Log::Warning("Assets", "[LoadAssetBundleAsync] {}({}, {})", fault, bundle.name, kBundleRequests - request - 1);
        // The pauses grow by 2 seconds each time: 2, 4 and 6 between the four requests.
        if (request + 1 < kBundleRequests) co_await Seconds(kPause * (request + 1));
    }
    co_return false;
}

Task<void> GameCoreGroupAssetBundle::OpenAll() {
    // The tasks refer to elements of m_HaveAssetBundleNames, so that list must not change until
    // all of them have ended.
    std::vector<Task<bool>> opening;
    for (const Wanted& bundle : m_HaveAssetBundleNames)
        if (!IsSceneOnly(bundle.name)) opening.push_back(Open(bundle));
    done = 0;
    co_await platform::All(std::move(opening));
    // Queued loads begin once the bundles they draw from are open.
    StartAsseBundleAsyncLoadUpdate();
    progress(Code::GameCoreAssetbundleDownload, 1, GetLocaleByTid("Bu_CommonUI_0855"));
}

Task<bool> GameCoreGroupAssetBundle::Open(const Wanted& bundle) {
    // Bundles of the package lie there under their names, downloaded ones in the cache under their
    // hashes.
    const std::string path = bundle.isLocal ? GetAssetbundlePath(true) + bundle.name : BundleCache::PathOf(bundle.hash);
    auto opened = co_await platform::Work([path] { return Bundle::Open(path); });
    const bool isOpen = opened != nullptr;
    // A bundle that doesn't open is just not added; DoWork finds it missing and names it to the
    // player.
    if (isOpen) AddBundle(bundle.name, std::move(opened));
    const size_t count = m_HaveAssetBundleNames.size();
    // The count takes in scene bundles, which aren't opened here, so this share may end below 1;
    // OpenAll then reports 1 itself.
    progress(Code::GameCoreAssetbundleDownload, float(++done) / float(count),
             GetLocaleFormatByTid(GameCoreSetting::AssetBundleLoadUpdateName, done, count));
    co_return isOpen;
}
