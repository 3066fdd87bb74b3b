/*
 * Brings a local folder into line with a server's list in three steps that must run in this order.
 * Compare reads both lists and sorts the differences into additions, updates and removals, Fetch
 * loads new contents into a drafts folder, and Keep moves them into place. The object holds the
 * folder's only turn from Compare on, so another revision of the same folder waits for it. Keep
 * removes the old list first and puts the new one in last, so a list in the folder means that its
 * files are complete.
 */
#include "libs/common/FolderRevision.h"

#include <algorithm>
#include <filesystem>
#include <stdexcept>

#include "libs/bundles/BundleManifest.h"
#include "libs/bundles/PlainName.h"
#include "platform/base/Log.h"
#include "platform/storage/File.h"
#include "platform/storage/Folders.h"
#include "platform/text/Text.h"

namespace files = std::filesystem;

using platform::Log;
using platform::Task;

// With the folder "maps/", the address "x/maps/a/b.txt" splits into "x/" and "a/b.txt" and is kept
// as "maps/a/b.txt" in the cache. "x/b.txt" doesn't contain the folder and becomes
// "maps/b.txt/b.txt".
std::string FolderRevision::LocalPath(std::string_view folder, std::string_view address) {
    const std::string plain = platform::Replaced(address, "\\", "/");
    const std::string cache = platform::CacheFolder() + "/" + std::string(folder);
    const auto pieces = platform::Split(plain, folder);
    if (pieces.size() > 1) return cache + std::string(pieces[1]);
    const std::string file = plain.substr(plain.rfind('/') + 1);
    return cache + file + "/" + file;
}

FolderRevision::FolderRevision(std::string_view folder, std::string_view address, std::string_view list,
                               std::string_view ending)
    : root(platform::Replaced(address, "\\", "/")), list(list), ending(ending) {
    if (!root.ends_with('/')) root += '/';
    here = files::path(LocalPath(folder, root + this->list)).parent_path().string() + "/";
    drafts = here + "." + this->list + "/";  // no name in a list begins with a dot
}

// Escaping also turns the slashes within a name into %2F. They are put back because they separate
// folders on the server.
std::string FolderRevision::AddressOf(const File& file) const {
    return root + platform::Replaced(platform::Http::Escape(file.name), "%2F", "/") + ending;
}

// Side by side: what is a folder in one list may be a file in the next.
std::string FolderRevision::DraftOf(const File& file) const { return drafts + BundleHashOf(file.name); }

std::optional<FolderRevision::Sums> FolderRevision::Read(const std::string& document, const std::string& from) const {
    try {
        Sums sums = ReadList(document);
        // One bad name refuses the whole list, since names become paths below the folder. With the
        // list "index.txt" and the ending ".txt", the name "index" is refused because its file
        // would overwrite the list.
        for (const auto& [name, hash] : sums)
            if (!IsPlainPath(name) || name + ending == list)
                throw std::runtime_error("\"" + name + "\" can't be a file of it");
        return sums;
    } catch (const std::exception& error) {
        Log::Error("Revision", "{} is no list of files: {}", from, error.what());
        return std::nullopt;
    }
}

// One limiter with a single place for each folder, made when first asked for. The map is never
// freed, so a revision that ends while the program exits still finds its limiter.
platform::Limiter& FolderRevision::TurnsIn(const std::string& folder) {
    struct Turns : platform::Limiter {
        Turns() : Limiter(1) {}
    };
    static auto& all = *new platform::OrderedMap<std::string, Turns>;
    return all[folder];
}

Task<bool> FolderRevision::Compare() {
    // Taken before the stored list is read, since an earlier revision may still be replacing it.
    // Call this once per object: a second call would wait for the turn the object itself holds.
    turn.emplace(co_await TurnsIn(here).Enter());
    const auto stored = platform::ReadFile(here + list);
    const auto known = stored ? Read(*stored, here + list) : std::nullopt;
    const platform::HttpReply reply = co_await platform::Http::Get(root + list);
    if (!reply.IsGood()) Log::Warning("Revision", "An error occurred while loading: {}: {}", root + list, reply.error);
    const auto asked = reply.IsGood() ? Read(reply.body, root + list) : std::nullopt;
    kept = stored.value_or("");
    // Without a usable answer the old text is wanted again, so Keep leaves the list's content as
    // it is.
    wanted = asked ? reply.body : kept;
    if (!asked && !known) {
        Log::Warning("Revision", "Unable to verify all information files. - Local: null, Remote: null");
        co_return false;
    }
    // Even when the stored list stands in, the loop still finds files that are missing here, and
    // they can be fetched although the answer is false.
    const Sums& current = asked ? *asked : *known;
    for (const auto& [name, hash] : current) {
        const std::string* before = known ? known->Find(name) : nullptr;
        // An equal sum only says that the list didn't change, so Reuse must confirm the file
        // itself. It comes last because an override may have to read the whole file.
        if (before && *before == hash && Reuse(name)) continue;
        // A file that is gone from the disk counts as an addition even if the old list had it; one
        // that is there but damaged counts as an update.
        const bool isNew = !before || platform::IsAbsent(PathOf(name));
        changes[isNew ? Type_Add : Type_Update].push_back({name, hash});
    }
    if (known)
        for (const auto& [name, hash] : *known)
            if (!current.Contains(name)) changes[Type_Remove].push_back({name, hash});
    co_return asked.has_value();
}

bool FolderRevision::Reuse(const std::string& name) { return !platform::IsAbsent(PathOf(name)); }

// The types are bits: Type_Add | Type_Update is 5, which lets 1 and 4 through but not 2. The
// pointers lead into `changes` and hold only as long as it isn't altered.
std::vector<FolderRevision::File*> FolderRevision::Changed(int types) {
    std::vector<File*> found;
    for (auto& [type, files] : changes)
        if (type & types)
            for (File& file : files) found.push_back(&file);
    return found;
}

// Files count alike whatever their size: one finished and one half loaded give 0.75. With nothing
// to fetch the answer is 1, which also avoids a division by zero.
float FolderRevision::Progress() {
    const auto fetched = Changed(Type_Add | Type_Update);
    float sum = 0;
    for (const File* file : fetched) sum += file->loadProgress;
    return fetched.empty() ? 1 : sum / float(fetched.size());
}

Task<bool> FolderRevision::Fetch() {
    std::vector<Task<bool>> fetching;
    // All tasks are created at once, but each waits in FetchInTurn for one of the 16 places.
    for (File* file : Changed(Type_Add | Type_Update)) fetching.push_back(FetchInTurn(*file));
    const std::vector<bool> came = co_await platform::All(std::move(fetching));
    co_return std::ranges::count(came, false) == 0;
}

Task<bool> FolderRevision::FetchInTurn(File& file) {
    const auto place = co_await places.Enter();
    file.retError = !co_await FetchFile(file);
    // Set after a failure too, so that the total can reach 1; retError tells the two apart.
    file.loadProgress = 1;
    OnProgress(file);
    OnFetched(file);
    co_return !file.retError;
}

Task<platform::HttpReply> FolderRevision::Download(File& file, std::string toFile) {
    const auto call = platform::Http::Send({.address = AddressOf(file), .toFile = std::move(toFile)});
    const struct Ending {
        const platform::HttpCall& call;
        ~Ending() { call.Cancel(); }  // when this is stopped
    } ending{call};
    // Looks once a frame and reports only when the number has moved.
    for (; !call.IsDone(); co_await platform::NextFrame()) {
        if (file.loadProgress == call.Progress()) continue;
        file.loadProgress = call.Progress();
        OnProgress(file);
    }
    if (!call.Reply().IsGood())
        Log::Warning("Revision", "An error occurred while loading: {}: {}", AddressOf(file), call.Reply().error);
    co_return call.Reply();
}

// An earlier list may have had a folder of that name, or a file where this one needs a folder.
static void MakeRoom(const files::path& place) {
    std::error_code ignored;
    files::remove_all(place, ignored);
    // Climbs to the nearest existing folder and deletes files in the way. If "a" is a file and
    // "a/b/c" is wanted, removing "a/b" fails without harm, then "a" goes and both folders can be
    // made.
    for (files::path above = place.parent_path(); !files::is_directory(above, ignored); above = above.parent_path())
        files::remove(above, ignored);
    files::create_directories(place.parent_path(), ignored);
}

// Call it after Fetch has answered true: a missing draft makes its move fail, and the folder is
// then left without a list.
bool FolderRevision::Keep() {
    // The texts are compared as well, so a list that is merely written differently is still
    // replaced.
    if (changes.IsEmpty() && wanted == kept) return true;
    // The new list is written among the drafts first, so a disk that refuses it shows before an
    // old file is touched.
    if (!platform::WriteFile(drafts + list, wanted, false)) return false;
    std::error_code error, ignored;
    // Without its list nothing in the folder counts as current, should this be stopped half-way.
    files::remove(here + list, error);
    for (const File* file : Changed(Type_Remove)) files::remove(PathOf(file->name), ignored);
    for (const File* file : Changed(Type_Add | Type_Update)) {
        if (error) break;
        MakeRoom(PathOf(file->name));
        files::rename(DraftOf(*file), PathOf(file->name), error);
    }
    if (!error) files::rename(drafts + list, here + list, error);
    if (error) Log::Error("Revision", "{} can't be brought up to date: {}", here, error.message());
    // After a failure the drafts stay where they are.
    if (!error) files::remove_all(drafts, ignored);
    return !error;
}
