/*
 * Reads and writes zip packages through libzip. Opening a package indexes its entries once by bare
 * file name; lookups then use that index, which doesn't change afterwards and so needs no lock.
 * Only reading an asset's content goes back to the archive, one thread at a time. Writing needs no
 * open bundle and replaces the whole file.
 */
#include "libs/bundles/Bundle.h"

#include <zip.h>

#include <mutex>
#include <stdexcept>

#include "platform/base/Log.h"

static constexpr std::string_view kScenes = "scenes/";

struct Bundle::Archive {
    zip_t* zip;
    std::mutex reading;  // the library allows one at a time
    ~Archive() { zip_discard(zip); }
};

std::shared_ptr<const Bundle> Bundle::Open(const std::string& path) {
    int error = 0;
    // ZIP_CHECKCONS adds stricter checks of the zip's structure, so a file cut short is refused
    // here.
    zip_t* zip = zip_open(path.c_str(), ZIP_RDONLY | ZIP_CHECKCONS, &error);
    if (!zip) return nullptr;
    return std::shared_ptr<const Bundle>(new Bundle(std::unique_ptr<Archive>(new Archive{zip, {}})));
}

Bundle::Bundle(std::unique_ptr<Archive> opened) : archive(std::move(opened)) {
    for (zip_int64_t i = 0, count = zip_get_num_entries(archive->zip, 0); i < count; ++i) {
        const char* place = zip_get_name(archive->zip, zip_uint64_t(i), 0);
        if (!place) continue;
        const std::string_view path = place;
        // Without a slash, rfind gives npos, and adding 1 wraps it to 0, so the whole path is the
        // file name.
        const std::string_view file = path.substr(path.rfind('/') + 1);
        // A folder entry ends in a slash and leaves nothing.
        if (file.empty()) continue;
        // Only the last extension goes: "a.b.json" becomes "a.b".
        const std::string_view name = file.substr(0, file.rfind('.'));
        if (!places.emplace(name, path).second)
            platform::Log::Warning("Assets", "{} stands twice in a bundle; the first counts", name);
        if (path.starts_with(kScenes)) scenePaths.emplace_back(path);
    }
}

Bundle::~Bundle() = default;

// The view points into the index, so it must not outlive the bundle.
std::string_view Bundle::Find(std::string_view asset) const {
    auto found = places.find(asset);
    return found == places.end() ? std::string_view() : found->second;
}

std::vector<std::string_view> Bundle::AssetNames() const {
    std::vector<std::string_view> names;
    for (const auto& [name, path] : places)
        if (!path.starts_with(kScenes)) names.push_back(name);
    return names;
}

std::optional<std::string> Bundle::Read(std::string_view asset) const {
    auto found = places.find(asset);
    if (found == places.end()) return std::nullopt;
    // Taken before `file` exists, so the entry is closed again while the lock is still held.
    std::lock_guard lock(archive->reading);
    zip_stat_t about;
    // The buffer is allocated from this size, so it must be known and at most 1 GiB.
    if (zip_stat(archive->zip, found->second.c_str(), 0, &about) != 0 || !(about.valid & ZIP_STAT_SIZE) ||
        about.size > 1u << 30)
        return std::nullopt;
    const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(zip_fopen_index(archive->zip, about.index, 0),
                                                                  zip_fclose);
    if (!file) return std::nullopt;
    std::string bytes(about.size, '\0');
    char after;
    // Only reading past the end makes the library compare the sum.
    if (zip_fread(file.get(), bytes.data(), bytes.size()) != zip_int64_t(bytes.size()) ||
        zip_fread(file.get(), &after, 1) != 0)
        return std::nullopt;
    return bytes;
}

void Bundle::Write(const std::string& path, const std::vector<std::pair<std::string, std::string>>& entries) {
    int error = 0;
    std::unique_ptr<zip_t, decltype(&zip_discard)> zip(zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, &error),
                                                       zip_discard);
    if (!zip) throw std::runtime_error(path + " can't be written");
    for (const auto& [name, content] : entries) {
        // The final 0 means that libzip neither copies nor frees the content; `entries` must live
        // until zip_close reads it.
        zip_source_t* source = zip_source_buffer(zip.get(), content.data(), content.size(), 0);
        const zip_int64_t index = source ? zip_file_add(zip.get(), name.c_str(), source, ZIP_FL_ENC_UTF_8) : -1;
        if (index < 0) {
            // The archive owns a source only once it has been added, so a failed one is freed
            // here.
            zip_source_free(source);
            throw std::runtime_error(name + " can't be put into " + path + ": " + zip_strerror(zip.get()));
        }
        zip_file_set_dostime(zip.get(), zip_uint64_t(index), 0, 0x21, 0);  // 1980-01-01
    }
    // The file is written only now. After a failure the handle is still valid for the message, and
    // its owner discards it.
    if (zip_close(zip.get()) != 0) throw std::runtime_error(path + " can't be written: " + zip_strerror(zip.get()));
    zip.release();  // closed, and so freed
}
