#include "practice/content/ContentServer.h"

#include <httplib.h>
#include <sys/socket.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <mutex>
#include <nlohmann/json.hpp>

#include "core/GameCoreSetting.h"
#include "platform/storage/File.h"
#include "practice/HttpThread.h"
#include "practice/content/Pages.h"
#include "practice/content/TableFiles.h"

using Json = nlohmann::json;

// The players' version, and those between which developers convert tables.
constexpr const char* kVersions[] = {GameCoreSetting::ApplicationVersion, "9.9.9", "9.9.8", "9.9.0"};

struct ContentServer::State {
    explicit State(std::string from) : folder(std::move(from)), tables(folder + "/data/") {}

    const std::string folder;
    const TableFiles tables;
    std::map<std::string, TableFiles> converted;  // where tables were sent for, "data/9.9.8/json/android"
    std::string address;
    httplib::Server server;

    // Guards the settings, faults and requests below, and converted above. The folder and the
    // shared tables are const, and the address is set before the thread starts, so these need no
    // lock.
    mutable std::mutex mutex;
    std::string loginServer = "http://127.0.0.1", tradeServer = "http://127.0.0.1", message;
    int loginPort = 8441, tradePort = 8442, status = 0;
    bool isForTesters = false;
    struct Misbehaviour {
        std::string part;
        Fault fault;
        int times;
    };
    std::vector<Misbehaviour> faults;
    std::vector<std::string> requests;
    // Declared last and so destroyed first, while the server and the data that its handlers use
    // still exist.
    std::optional<HttpThread> thread;

    // The same for every platform, store and version: whoever asks is meant.
    std::string VersionDocument(const std::string& edition) const {
        // The caller must hold the mutex, as the settings are read here without locking. The
        // edition is empty or "_TW", which makes json_path end in "/data" or "/data_TW", the two
        // beginnings that the table route knows.
        Json entry = {{"status", status},
                      {"loginserver", loginServer},
                      {"loginserver_port", loginPort},
                      {"tradeserver", tradeServer},
                      {"tradeserver_port", tradePort},
                      {"assetbundle_path", address + "/bundles"},
                      {"json_path", address + "/data" + edition},
                      {"EditMode", int(isForTesters)},
                      {"NewContentsActive", 1}};
        if (!message.empty()) entry["msg"] = message;
        Json versions = {{"apk_path", address + "/store"}};
        // A version that isn't in the list, such as 7.7.7, gets no entry at all.
        for (const char* version : kVersions) versions[version] = entry;
        Json document;
        for (auto platform : {ePlatformType::android, ePlatformType::ios, ePlatformType::windows})
            for (auto store : {eMaketType::playstore, eMaketType::onestore, eMaketType::appstore, eMaketType::windows})
                document[Name(platform)][Name(store)] = versions;
        return document.dump(1);
    }

    // Records the path, then uses up one turn of the first fault that fits it. Faults for the same
    // path therefore follow each other in the order they were added: Cut once and then Refuse once
    // gives a cut answer, a refused one, and good ones after that. A spent fault stays in the list
    // with 0 turns and is passed over.
    Fault Remember(const std::string& path) {
        std::lock_guard lock(mutex);
        requests.push_back(path);
        for (Misbehaviour& wanted : faults)
            if (wanted.times > 0 && path.find(wanted.part) != path.npos) {
                --wanted.times;
                return wanted.fault;
            }
        return Fault::None;
    }

    void Answer(const httplib::Request& request, httplib::Response& response, std::optional<std::string> content) {
        const Fault fault = Remember(request.path);
        // Sleeps without holding the mutex, so other requests go on meanwhile; afterwards the
        // content is sent as usual.
        if (fault == Fault::Delay) std::this_thread::sleep_for(std::chrono::milliseconds(300));
        // Refuse comes before the check for content, so it gives 503 even for something that
        // doesn't exist.
        if (fault == Fault::Refuse || !content) {
            response.status = fault == Fault::Refuse ? 503 : 404;
            return;
        }
        // Changes at most seven bytes, spread evenly, and keeps the length. With 700 bytes the
        // step is 101, so bytes 0, 101 and so on up to 606 are hit. Empty content is left as it
        // is.
        if (fault == Fault::Damage)
            for (size_t at = 0; at < content->size(); at += content->size() / 7 + 1) (*content)[at] ^= 0x55;
        // Read before the content is moved into the provider.
        const size_t length = content->size();
        if (fault != Fault::Cut) return response.set_content(std::move(*content), "application/octet-stream");
        // Announces the full length but sends only the first half. With 10 bytes the first call
        // writes 5; the next one comes with at = 5, returns false, and the connection ends with 5
        // bytes owing.
        response.set_content_provider(length, "application/octet-stream",
                                      [content = std::move(*content)](size_t at, size_t, httplib::DataSink& sink) {
                                          const size_t half = content.size() / 2;
                                          return at < half && sink.write(content.data() + at, half - at);
                                      });
    }

    // The place is the middle of the address, such as "data/9.9.8/json/android". Where nothing was
    // sent for it, the shared tables answer, so all known versions look alike until one is
    // converted.
    std::optional<std::string> ReadTable(const std::string& place, const std::string& name) const {
        std::lock_guard lock(mutex);
        const auto sent = converted.find(place);
        const TableFiles& from = sent == converted.end() ? tables : sent->second;
        return name == GameCoreSetting::FileListName ? from.List() : from.Read(name);
    }

    // From now on it takes the place of that version's own.
    bool TakeTable(const std::string& edition, const std::string& version, const httplib::Request& request) {
        if (!std::ranges::count(kVersions, version)) return false;
        const auto part = [&](const char* name) { return request.get_file_value(name); };
        // Must be spelled just as the table route captures it, or the upload would never be found:
        // edition "_TW", version "9.9.8", dir "json" and os "android" give
        // "data_TW/9.9.8/json/android".
        const std::string place =
            "data" + edition + "/" + version + "/" + part("dir").content + "/" + part("os").content;
        std::lock_guard lock(mutex);
        // The shared tables are copied for the first upload to a place only; later uploads find
        // that copy and change it further. Tables that weren't sent thus remain those of the
        // shared set. Of the file name only the last part counts, without folders.
        return converted.try_emplace(place, tables)
            .first->second.Replace(std::filesystem::path(part("files").filename).filename(), part("files").content);
    }

    // A request names files below one folder; anything else isn't found.
    std::optional<std::string> Read(const char* part, const std::string& name) const {
        if (name.find("..") != name.npos) return std::nullopt;
        return platform::ReadFile(folder + part + name);
    }
};

ContentServer::ContentServer(std::string folder, uint16_t port) : state(std::make_unique<State>(std::move(folder))) {
    // The handlers keep this pointer. It stays good because State lives on the heap and doesn't
    // move.
    State* self = state.get();
    // A client keeps its connections open, and each holds a thread.
    self->server.new_task_queue = [] { return new httplib::ThreadPool(64); };
    self->server.set_tcp_nodelay(true);
    // An idle connection gives its thread back after one second.
    self->server.set_keep_alive_timeout(1);
    self->server.set_keep_alive_max_count(1000);
    self->server.Get("/Vosk(Tw)?/Auth/auth\\.json",
                     [self](const httplib::Request& request, httplib::Response& response) {
                         std::string document;
                         {
                             // The lock must end before Answer, which locks the same mutex in
                             // Remember; it isn't recursive.
                             std::lock_guard lock(self->mutex);
                             document = self->VersionDocument(request.matches[1].matched ? "_TW" : "");
                         }
                         self->Answer(request, response, std::move(document));
                     });
    // The first group leaves out the leading slash, to match the keys of converted.
    self->server.Get("/(data(?:_TW)?/[^/]+/json/[^/]+)/([^/]+)",
                     [self](const httplib::Request& request, auto& response) {
                         self->Answer(request, response, self->ReadTable(request.matches[1], request.matches[2]));
                     });
    self->server.Post(
        "/ProjectVOSK(_TW)?/([^/]+)/upload_file\\.php", [self](const httplib::Request& request, auto& response) {
            // Answer comes first so that the request is counted and a fault can act. A refused
            // upload has status 503 by then, and its table isn't taken.
            self->Answer(request, response, "");
            if (response.status < 400 && !self->TakeTable(request.matches[1], request.matches[2], request))
                response.status = 404;
        });
    // The two parts of the address that aren't captured make no difference: whatever they say, the
    // same files are served. The last group may contain folders.
    self->server.Get("/bundles/[^/]+/AssetBundles/[^/]+/(.+)", [self](const httplib::Request& request, auto& response) {
        self->Answer(request, response, self->Read("/bundles/", request.matches[1]));
    });
    self->server.Get("/AssetTables/(.+)", [self](const httplib::Request& request, auto& response) {
        self->Answer(request, response, self->Read("/AssetTables/", request.matches[1]));
    });
    self->server.Get("/Vosk/Video/([^/]+)", [self](const httplib::Request& request, auto& response) {
        self->Answer(request, response, self->Read("/videos/", request.matches[1]));
    });
    self->server.Get("/pages/([^/]+)", [self](const httplib::Request& request, auto& response) {
        const auto page =
            PageNamed(request.matches[1].str(), request.get_param_value("info"), request.get_param_value("code"));
        self->Answer(request, response, page);
        if (page) response.set_header("Content-Type", "text/html; charset=utf-8");
    });
    // The library hands out the raw socket in this callback, and it is kept to set a longer queue
    // once the port is bound.
    int listening = -1;
    self->server.set_socket_options([&](int socket) {
        const int yes = 1;  // a new server may follow the last one at once
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        listening = socket;
    });
    // Both ways end in one number: the port in use, or -1 for failure. The library picks a port
    // itself when 0 was asked for.
    const int bound = port == 0                                      ? self->server.bind_to_any_port("127.0.0.1")
                      : self->server.bind_to_port("127.0.0.1", port) ? port
                                                                     : -1;
    if (bound < 0) throw std::runtime_error("the content server can't listen on port " + std::to_string(port));
    // A client opens many connections at once; one that finds no room here would try again only after a second.
    listen(listening, 128);
    // Set before the thread starts, since the version document contains it and Address reads it
    // without a lock.
    self->address = "http://127.0.0.1:" + std::to_string(bound);
    self->thread.emplace(self->server);
}

// Defined here because State is incomplete in the header, where unique_ptr couldn't delete it.
ContentServer::~ContentServer() = default;

std::string ContentServer::Address() const { return state->address; }

void ContentServer::SetLoginServer(std::string address, uint16_t port) {
    std::lock_guard lock(state->mutex);
    state->loginServer = std::move(address);
    state->loginPort = port;
}

void ContentServer::SetTradeServer(std::string address, uint16_t port) {
    std::lock_guard lock(state->mutex);
    state->tradeServer = std::move(address);
    state->tradePort = port;
}

void ContentServer::SetStatus(int status, std::string message) {
    std::lock_guard lock(state->mutex);
    state->status = status;
    state->message = std::move(message);
}

void ContentServer::SetForTesters(bool to) {
    std::lock_guard lock(state->mutex);
    state->isForTesters = to;
}

// Adds to the faults that are already there. An earlier one that fits the same path goes first
// while it has turns left, so call Forget before setting a different one.
void ContentServer::Misbehave(std::string_view part, Fault fault, int times) {
    std::lock_guard lock(state->mutex);
    state->faults.push_back({std::string(part), fault, times});
}

// Counts refused and unknown addresses too. An empty part is found in every path, which makes the
// default count them all.
int ContentServer::Requests(std::string_view part) const {
    std::lock_guard lock(state->mutex);
    return int(
        std::ranges::count_if(state->requests, [&](const std::string& path) { return path.find(part) != path.npos; }));
}

// Leaves the settings and the uploaded tables as they are.
void ContentServer::Forget() {
    std::lock_guard lock(state->mutex);
    state->faults.clear();
    state->requests.clear();
}
