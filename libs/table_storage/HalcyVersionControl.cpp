/*
 * Compares the tables of an address with the cached ones and gathers their bytes in one registry,
 * from disk where a file can be reused and from the server otherwise. TableRevision supplies the
 * steps that are special to tables, and FolderRevision drives them. Run awaits the comparison
 * before the fetch, keeps the result if everything came and was written, and then reports once.
 */
#include "libs/table_storage/HalcyVersionControl.h"

#include <cstring>

#include "libs/common/FolderRevision.h"
#include "libs/table_storage/HalcyFlatObject.h"
#include "libs/table_storage/HalcyNativeConfigurations.h"

using namespace HalcyNativeConfigurations;
using platform::HttpReply;
using platform::Task;

namespace {

constexpr const char* kFolder = "AssetTables/";

// An error page or a file that was cut short: what should be the place of its first table lies outside.
bool IsTable(std::string_view bytes) {
    // Stays 0, and so fails, when there are fewer than four bytes. With 8 bytes a place of 4
    // passes, as 4 + 4 fits, and 5 doesn't. A page starting with "<!DO" reads as about 1.3 billion
    // on a little-endian device.
    int32_t place = 0;
    if (bytes.size() >= sizeof place) std::memcpy(&place, bytes.data(), sizeof place);
    return place > 0 && size_t(place) + sizeof place <= bytes.size();
}

class TableRevision final : public FolderRevision {
public:
    TableRevision(std::string_view address, bool writeToCache)
        : FolderRevision(kFolder, address, std::string(className_VersionTable) + outputFile_Ext_Binary,
                         outputFile_Ext_Binary),
          canKeep(writeToCache) {}

    bool canKeep;  // as long as the disk takes what it should
    HalcyByteRegistry loadedBuffer;
    platform::Bound<void(std::string_view, float)> progress;

private:
    Sums ReadList(const std::string& document) const override {
        return HalcyFlatObject::MakeReference<HalcyVersionTable>(document)._tableHashs();
    }
    bool Reuse(const std::string& name) override {
        auto bytes = platform::ReadFile(PathOf(name));
        if (!bytes || !IsTable(*bytes)) return false;
        loadedBuffer.AddBytes(name, std::move(*bytes));
        return true;
    }
    Task<bool> FetchFile(File& file) override {
        HttpReply reply = co_await Download(file);
        if (!reply.IsGood() || !IsTable(reply.body)) co_return false;
        // Starts false when no cache is wanted, so nothing is written then. After one failed write
        // it stays false and later files skip the disk, yet still reach loadedBuffer. The write
        // has to come before the body is moved away.
        canKeep = canKeep && platform::WriteFile(DraftOf(file), reply.body, false);
        loadedBuffer.AddBytes(file.name, std::move(reply.body));
        co_return true;
    }
    void OnProgress(const File& file) override { progress(file.name, Progress()); }
};

// Takes the address as a string of its own, since the routine can outlast the text its caller
// passed as a view.
platform::Routine Run(std::string address, bool writeToCache, platform::Bound<void(std::string_view, float)> progress,
                      platform::Bound<void(HalcyByteRegistry&, bool)> finished) {
    TableRevision run(address, writeToCache);
    run.progress = std::move(progress);
    const bool isCurrent = co_await run.Compare();
    const bool isWhole = co_await run.Fetch();
    if (isWhole && run.canKeep) run.Keep();
    // An unsuccessful comparison counts as an error even if the fetch was whole. The registry
    // lives in this routine, so the callback must take what it needs before it returns.
    finished(run.loadedBuffer, !isCurrent || !isWhole);
}

}  // namespace

void HalcyVersionControl::ProcessRevision(std::string_view remoteLoadURL, bool writeToCache,
                                          Bound<std::string_view, float> progress,
                                          Bound<HalcyByteRegistry&, bool> finished) {
    platform::Routines::Start(Run(std::string(remoteLoadURL), writeToCache, std::move(progress), std::move(finished)));
}

std::string HalcyVersionControl::GetLocalPathFromURL(std::string_view checkRemoteURL) {
    return FolderRevision::LocalPath(kFolder, checkRemoteURL);
}
