#pragma once
#include <optional>
#include <string>
#include <vector>

#include "platform/base/OrderedMap.h"
#include "platform/http/Http.h"
#include "platform/scene/Answer.h"

// A folder here that follows one on a server. A list there names its files, each with a sum that changes with their
// content. What differs is fetched beside the old files and takes their places once all of it is there; until then the
// folder stays as it was, with the list that belongs to it.
class FolderRevision {
public:
    enum Type : uint8_t { Type_Add = 1, Type_Remove = 2, Type_Update = 4, Type_All = 7 };
    struct File {
        std::string name, hash;  // as the list has them
        float loadProgress = 0;
        bool retError = false;
        double size = 0;  // in bytes, where somebody asked for it and got an answer
    };
    using Sums = platform::OrderedMap<std::string, std::string>;

    // Where the cache keeps an address: what follows `folder` in it stands below the cache's folder of that name, any
    // other file in one of its own.
    static std::string LocalPath(std::string_view folder, std::string_view address);

    virtual ~FolderRevision() = default;

    // Finds what differs, once no other revision of the folder is under way. False when the server's list didn't come:
    // the one that is here stands in for it.
    platform::Task<bool> Compare();
    // Those whose type is among these; types in the order in which they were found.
    std::vector<File*> Changed(int types);
    float Progress();  // of all that is fetched
    // Answers whether all of it came.
    platform::Task<bool> Fetch();
    // Lets it take its place. False when the disk refuses.
    bool Keep();

    std::string AddressOf(const File& file) const;
    std::string PathOf(std::string_view name) const { return here + std::string(name) + ending; }

protected:
    // `list` is the name of its file, `ending` that of all others.
    FolderRevision(std::string_view folder, std::string_view address, std::string_view list,
                   std::string_view ending = {});

    virtual Sums ReadList(const std::string& document) const = 0;  // throws std::runtime_error when it is none
    virtual bool Reuse(const std::string& name);  // a file that didn't change; false when it is missing or damaged
    // Brings it to its draft's place, and answers whether it is what it should be.
    virtual platform::Task<bool> FetchFile(File& file) = 0;
    virtual void OnProgress(const File&) {}
    virtual void OnFetched(const File&) {}

    platform::Task<platform::HttpReply> Download(File& file, std::string toFile = {});
    std::string DraftOf(const File& file) const;

private:
    static platform::Limiter& TurnsIn(const std::string& folder);
    std::optional<Sums> Read(const std::string& document, const std::string& from) const;
    platform::Task<bool> FetchInTurn(File& file);

    std::string root, list, ending;  // there
    std::string here, drafts;        // both end with a slash
    std::string kept, wanted;        // the lists as they are written
    platform::OrderedMap<Type, std::vector<File>> changes;
    platform::Limiter places{16};
    std::optional<platform::Limiter::Place> turn;
};
