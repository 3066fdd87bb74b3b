/*
 * Brings a group's bundles up to date from its address and opens them together with those they
 * need. BundleRevision does the comparing and fetching for ProcessRevision, either to report what
 * has changed or to download it. LoadBundle reads the needs from the stored list, so an update has
 * to come before it; the opened contents stay in cachedBundles until they are unloaded. What takes
 * time runs as routines of HalcyBundleProvider and reports through callbacks.
 */
#include "libs/bundle_module/HalcyBundleGroup.h"

#include <algorithm>
#include <cstdio>

#include "libs/bundle_module/HalcyBundleProvider.h"
#include "libs/bundles/BundleCache.h"
#include "platform/base/Log.h"
#include "platform/storage/File.h"

using platform::Http;
using platform::HttpReply;
using platform::Routine;
using platform::Task;
using Status = HalcyBundleContent::LoadStatus;

namespace {

constexpr const char* kFolder = "AssetBundles/";

class BundleRevision final : public FolderRevision {
public:
    BundleRevision(std::string_view address, std::string_view list) : FolderRevision(kFolder, address, list) {}

    Task<bool> AskSize(File& file) const {
        // A HEAD request brings the length without the file. When the server names none, the size
        // stays as it was.
        const HttpReply reply = co_await Http::Head(AddressOf(file));
        if (reply.IsGood() && reply.length > 0) file.size = double(reply.length);
        co_return reply.IsGood();
    }

    platform::Bound<void(std::string_view, float, float)> progress;
    platform::Bound<void(std::string_view, bool)> partialFinished;

private:
    Sums ReadList(const std::string& document) const override { return ReadBundleManifest(document); }
    Task<bool> FetchFile(File& file) override {
        // True once the draft has the right sum. A good file that already lies in its final place
        // is moved back to the draft, so both cases go on alike. The lambda holds copies because
        // it runs as separate work.
        const auto isHere = [draft = DraftOf(file), place = PathOf(file.name), hash = file.hash] {
            return BundleCache::HasSum(draft, hash) ||
                   (BundleCache::HasSum(place, hash) && std::rename(place.c_str(), draft.c_str()) == 0);
        };
        // It may have come in a run that failed, or was stopped while it moved its files.
        if (co_await platform::Work(isHere)) co_return true;
        // A good reply isn't enough: the sum is checked again, so a file that arrived cut short or
        // changed counts as failed.
        const HttpReply reply = co_await Download(file, DraftOf(file));
        co_return reply.IsGood() && co_await platform::Work(isHere);
    }
    void OnProgress(const File& file) override {
        HalcyBundleDefinitions::Log("Download Progress: {0}", file.loadProgress);
        progress(file.name, file.loadProgress, Progress());
    }
    void OnFetched(const File& file) override {
        HalcyBundleDefinitions::Log(
            file.retError ? "An error occurred while loading: {0}" : "Bundle: {0} / Download Finised..", file.name);
        partialFinished(file.name, file.retError);
    }
};

}  // namespace

std::string HalcyBundleGroup::GetLocalPathFromURL(std::string_view remoteURL) {
    return FolderRevision::LocalPath(kFolder, remoteURL);
}

// The revision is made only to work out the path; nothing is compared or fetched.
std::string HalcyBundleGroup::PathOf(std::string_view bundleName) const {
    return BundleRevision(contentDataURL, revBundleName).PathOf(bundleName);
}

// ---- revisions

void HalcyBundleGroup::ProcessRevision(Bound<const std::vector<VerifiedBundle>&> revision) {
    HalcyBundleProvider::Start(Query(std::move(revision)));
}

Routine HalcyBundleGroup::Query(Bound<const std::vector<VerifiedBundle>&> revision) {
    BundleRevision run(contentDataURL, revBundleName);
    co_await run.Compare();
    const auto wanted = run.Changed(FolderRevision::Type_Add | FolderRevision::Type_Update);
    std::vector<Task<bool>> asking;
    // All sizes are asked for side by side, and the wait below is over when the last answer is in.
    for (VerifiedBundle* bundle : wanted) asking.push_back(run.AskSize(*bundle));
    co_await platform::All(std::move(asking));
    // The pointers lead into run, which ends with this routine, so the callback gets copies. They
    // are made after the wait, when the sizes are filled in.
    std::vector<VerifiedBundle> verified;
    for (const VerifiedBundle* bundle : wanted) verified.push_back(*bundle);
    revision(verified);
}

void HalcyBundleGroup::ProcessRevision(Bound<std::string_view, float, float> progress,
                                       Bound<std::string_view, bool> partialFinished, Bound<bool> finished) {
    HalcyBundleProvider::Start(Update(std::move(progress), std::move(partialFinished), std::move(finished)));
}

Routine HalcyBundleGroup::Update(Bound<std::string_view, float, float> progress, Bound<std::string_view, bool> partial,
                                 Bound<bool> finished) {
    BundleRevision run(contentDataURL, revBundleName);
    run.progress = std::move(progress);
    run.partialFinished = std::move(partial);
    const bool isCurrent = co_await run.Compare();
    // Keep is called only if Fetch succeeded. The fetch runs even when the comparison failed, but
    // the final flag is then true, for an error, whatever came of it.
    const bool isHere = co_await run.Fetch() && run.Keep();
    finished(!isCurrent || !isHere);
}

// ---- loading

bool HalcyBundleGroup::LoadBundle(std::string_view bundleName, Bound<std::string_view, float> progress,
                                  Bound<HalcyBundleContent&, bool> finished) {
    std::vector<std::string> names = BuildDependencyList(bundleName);
    // When the result is false nothing was started, and neither callback will run.
    if (names.empty() || platform::IsAbsent(PathOf(bundleName))) return false;
    HalcyBundleProvider::Start(Load(std::move(names), std::move(progress), std::move(finished)));
    return true;
}

Routine HalcyBundleGroup::Load(std::vector<std::string> names, Bound<std::string_view, float> progress,
                               Bound<HalcyBundleContent&, bool> finished) {
    // BuildDependencyList puts the bundle itself last. The reference holds because names belongs
    // to the routine.
    const std::string& name = names.back();
    std::vector<std::shared_ptr<HalcyBundleContent>> missing;
    for (const std::string& each : names) {
        auto& content = cachedBundles[each];
        if (!content) content = std::make_shared<HalcyBundleContent>(each, PathOf(each));
        // This takes in contents that failed before, which are tried again, and those still
        // opening for somebody else, which are only waited for.
        if (!content->assetBundle) missing.push_back(content);
    }
    // This and missing share ownership, so the contents stay valid if the cache is emptied during
    // the waits.
    const auto wanted = cachedBundles.Get(name);
    // The loop below has no rounds then and would report nothing.
    if (missing.empty()) progress(name, 1);
    for (const auto& content : missing)
        if (content != wanted) content->LoadFromCache();  // side by side, and the one that needs them last
    bool retError = false;
    // With four missing, progress goes 0.25, 0.5, 0.75, 1. A need that fails sets the error but
    // doesn't stop the rest.
    for (size_t i = 0; i < missing.size(); progress(name, float(++i) / float(missing.size()))) {
        // If it is missing it is the last entry, so all the others are complete by now.
        if (missing[i] == wanted) wanted->LoadFromCache();
        co_await platform::Until([&] { return missing[i]->loadStatus == Status::Load_Complete; });
        retError |= !missing[i]->assetBundle;
    }
    // The content is handed over after a failure too; only the flag tells, and its assetBundle may
    // be null.
    finished(*wanted, retError);
}

// All that it needs, be it by others, then the bundle itself. Nothing when the list here doesn't have it.
std::vector<std::string> HalcyBundleGroup::BuildDependencyList(std::string_view bundleName) const {
    std::vector<std::string> names;
    const auto list = platform::ReadFile(PathOf(revBundleName));
    if (list) try {
            const BundleNeeds needs = ReadBundleNeeds(*list);
            if (needs.Contains(bundleName)) names.emplace_back(bundleName);
            // The list grows while it is walked, hence the index. If wolf needs fur and bones, and
            // fur needs bones, it becomes wolf, fur, bones. Skipping names already there also ends
            // circles.
            for (size_t i = 0; i < names.size(); ++i)
                for (const std::string& need : needs.Get(names[i]))
                    if (!std::ranges::count(names, need)) names.push_back(need);
        } catch (const std::exception& error) {
            platform::Log::Error("Bundles", "Nobody knows which bundles {} needs: {}", bundleName, error.what());
        }
    // Now bones, fur, wolf: Load relies on the wanted bundle being last. The order of the others
    // doesn't matter, since they open side by side.
    std::ranges::reverse(names);
    return names;
}

// Null for a bundle that was never asked for, is still opening or failed to open.
std::shared_ptr<const Bundle> HalcyBundleGroup::GetBundleFromCache(std::string_view bundleName) const {
    const auto content = cachedBundles.Get(bundleName);
    return content ? content->assetBundle : nullptr;
}

std::shared_ptr<HalcyBundleContent> HalcyBundleGroup::GetBundleContentsFromCache(std::string_view bundleName,
                                                                                 bool withProgress) const {
    auto content = cachedBundles.Get(bundleName);
    // One that failed is complete as well, so it is returned, without a bundle in it.
    return content && (withProgress || content->loadStatus == Status::Load_Complete) ? content : nullptr;
}

// Only the named bundle goes; those it needed stay in the cache, as others may use them.
void HalcyBundleGroup::UnloadAllBundle(std::string_view bundleName) {
    if (const auto content = cachedBundles.Get(bundleName)) content->Unload();
    cachedBundles.Remove(bundleName);
}

void HalcyBundleGroup::UnloadAllBundles() {
    for (const auto& [name, content] : cachedBundles) content->Unload();
    cachedBundles.Clear();
}
