/*
 * Carries out all requests on one background thread with curl's multi interface. Carry queues a
 * call under a mutex and wakes the loop, which makes a Transfer of it, drives all transfers
 * together and gives each call to HttpThread::Finish once it has ended or couldn't be prepared.
 * Meanwhile curl's callbacks write the progress and the body into the call's shared state, or the
 * body into a draft file. The map of running transfers belongs to the loop's thread until that is
 * joined; other threads only queue, wake and set flags.
 */
#include "platform/http/HttpThread.h"

#include <curl/curl.h>
#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cstring>
#include <mutex>
#include <thread>
#include <unordered_map>

#include "platform/base/Log.h"
#include "platform/storage/File.h"

namespace platform {

namespace {

constexpr long kConnectSeconds = 15, kSilentSeconds = 30, kRedirects = 5;

// A file that takes its name when it is complete. Left by a crash, it is taken over by the next download.
class Draft {
public:
    ~Draft() {
        // Without a file of its own, after Keep or a failed Open, it must not touch the name,
        // which may be somebody else's draft. The unlink comes before the close so that the lock
        // holds until the name is gone.
        if (file < 0) return;
        unlink(draft.c_str());
        close(file);
    }

    bool Open(const std::string& target) {
        path = target;
        draft = target + ".part";
        int opened = OpenOrMake(draft, O_WRONLY);
        // The lock alone doesn't do: between opening and locking, the former holder may have
        // renamed or removed the file. Then the name leads to another inode or to none, and the
        // bytes would go astray. The file is emptied only under the lock, so nobody else's bytes
        // are lost.
        struct stat own, there;
        if (opened < 0) return false;
        // Someone else may be writing it, or have given it its name just now.
        if (flock(opened, LOCK_EX | LOCK_NB) == 0 && fstat(opened, &own) == 0 && stat(draft.c_str(), &there) == 0 &&
            own.st_ino == there.st_ino && ftruncate(opened, 0) == 0) {
            file = opened;
            return true;
        }
        close(opened);
        isBusy = true;
        return false;
    }
    bool Write(const char* bytes, size_t size) {
        while (size) {
            // One write may take only a part of the bytes, so the loop goes on with the rest; a
            // signal in between is no failure.
            ssize_t written = write(file, bytes, size);
            if (written < 0 && errno == EINTR) continue;
            if (written <= 0) return false;
            bytes += written;
            size -= size_t(written);
        }
        return true;
    }
    bool IsBusy() const { return isBusy; }
    bool Keep() {
        // Replaces an older file in one step, so readers see the old or the new one whole. The
        // lock lasts until the close. If this fails, the file stays open here and the destructor
        // removes the draft.
        if (rename(draft.c_str(), path.c_str()) != 0) return false;
        close(file);
        file = -1;
        return true;
    }

private:
    std::string path, draft;
    int file = -1;
    bool isBusy = false;
};

}  // namespace

// One request as curl knows it.
struct Transfer {
    HttpThread::Call call;
    CURL* curl = curl_easy_init();
    curl_slist* headers = nullptr;
    curl_mime* form = nullptr;
    Draft draft;
    char error[CURL_ERROR_SIZE] = "";

    explicit Transfer(HttpThread::Call of) : call(std::move(of)) {}
    Transfer(const Transfer&) = delete;
    ~Transfer() {
        // First the handle, as its options still point to the headers and the form.
        curl_easy_cleanup(curl);
        curl_slist_free_all(headers);
        curl_mime_free(form);
    }

    template <class T>
    void Set(CURLoption option, T value) {
        curl_easy_setopt(curl, option, value);
    }

    bool Prepare() {
        const HttpRequest& request = call->request;
        if (!curl) return Fail("out of memory");
        if (!request.toFile.empty() && !draft.Open(request.toFile))
            return draft.IsBusy() ? Fail("somebody else writes the file") : FailToWrite();
        Set(CURLOPT_URL, request.address.c_str());
        Set(CURLOPT_PROTOCOLS_STR, "http,https,file");
        Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_FOLLOWLOCATION, 1L);
        Set(CURLOPT_MAXREDIRS, kRedirects);
        Set(CURLOPT_CONNECTTIMEOUT, kConnectSeconds);
        // Together with the next line: less than one byte a second for 30 s ends the transfer.
        Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
        Set(CURLOPT_LOW_SPEED_TIME, kSilentSeconds);
        // 0.05 becomes 50 ms; 0 stays 0, which curl takes as no limit.
        Set(CURLOPT_TIMEOUT_MS, long(request.timeOut * 1000));
        // Keeps curl from using signals for its time limits, which doesn't go together with
        // several threads.
        Set(CURLOPT_NOSIGNAL, 1L);
        if (request.method != "HEAD") Set(CURLOPT_ACCEPT_ENCODING, "");  // there the plain length is wanted
        Set(CURLOPT_USERAGENT, "Vosk");
        Set(CURLOPT_ERRORBUFFER, error);
        Set(CURLOPT_PRIVATE, this);
        Set(CURLOPT_WRITEDATA, this);
        Set(
            CURLOPT_WRITEFUNCTION, +[](char* bytes, size_t, size_t size, void* self) {
                return static_cast<Transfer*>(self)->Receive(bytes, size);
            });
        Set(CURLOPT_NOPROGRESS, 0L);
        Set(CURLOPT_XFERINFODATA, call.get());
        Set(
            CURLOPT_XFERINFOFUNCTION, +[](void* state, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) {
                auto& call = *static_cast<HttpCall::State*>(state);
                call.expected = total;
                call.received = now;
                // Anything but 0 makes curl abort the transfer; this is how Cancel takes effect.
                return int(call.cancelled);
            });
        return PrepareBody(request) && PrepareHeaders(request);
    }

    bool PrepareBody(const HttpRequest& request) {
        if (!request.form.empty()) {
            form = curl_mime_init(curl);
            for (const HttpFormPart& part : request.form) {
                curl_mimepart* made = curl_mime_addpart(form);
                curl_mime_name(made, part.name.c_str());
                curl_mime_data(made, part.value.data(), part.value.size());
                if (!part.fileName.empty()) curl_mime_filename(made, part.fileName.c_str());
                if (!part.contentType.empty()) curl_mime_type(made, part.contentType.c_str());
            }
            Set(CURLOPT_MIMEPOST, form);
        } else if (!request.body.empty() || request.method == "POST") {
            // curl doesn't copy the bytes set below. They stay valid because the transfer holds
            // the call and with it the request. The explicit size lets a body contain zero bytes.
            Set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
            Set(CURLOPT_POSTFIELDS, request.body.data());
        }
        // GET and POST already follow from the absence or presence of a body. HEAD needs its own
        // option, or curl would wait for a body that never comes. Other names only replace the
        // word: PUT with a body is sent like a POST.
        if (request.method == "HEAD")
            Set(CURLOPT_NOBODY, 1L);
        else if (!request.method.empty() && request.method != "POST" && request.method != "GET")
            Set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
        return true;
    }

    bool PrepareHeaders(const HttpRequest& request) {
        // curl writes the type of a form itself, with the boundary between its parts, so the JSON
        // type below must not replace it.
        bool typeGiven = !request.form.empty();
        for (const std::string& header : request.headers) {
            // A line end would let a value add headers of its own.
            if (header.find_first_of("\r\n") != header.npos) return Fail("a header holds a line end");
            typeGiven |= strncasecmp(header.c_str(), "content-type:", 13) == 0;
            headers = curl_slist_append(headers, header.c_str());
        }
        if (!typeGiven && (!request.body.empty() || request.method == "POST"))
            headers = curl_slist_append(headers, "Content-Type: application/json");
        headers = curl_slist_append(headers, "Expect:");  // sends large bodies at once
        Set(CURLOPT_HTTPHEADER, headers);
        return true;
    }

    size_t Receive(const char* bytes, size_t size) {
        long status = 0;
        // Headers come before the body, so the status is known here. The body of an error goes to
        // memory even if a file is wanted.
        curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
        if (call->request.toFile.empty() || status >= 400) {
            std::string& body = call->reply.body;
            // The body never grows past the limit, so the subtraction can't wrap: with a limit of
            // 1000 and 900 held, 100 more are taken and 101 refused. Returning less than size
            // makes curl end the transfer with a write error.
            if (size > call->request.mostInMemory - body.size()) return 0;
            body.append(bytes, size);
            return size;
        }
        return draft.Write(bytes, size) || FailToWrite() ? size : 0;
    }

    bool Fail(const char* why) {
        call->reply.error = why;
        return false;
    }
    bool FailToWrite() {
        call->reply.diskFault = std::strerror(errno);
        return Fail("the file can't be written");
    }

    // The order of the cases matters. A cancelled transfer also comes with an error code, and so
    // does a failed write, whose own message is already in the reply and must not be replaced by
    // curl's. The state starts as ConnectionError, so the failing branches needn't set it.
    void End(CURLcode result) {
        HttpReply& reply = call->reply;
        long status = 0;
        curl_off_t length = -1;
        curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
        curl_easy_getinfo(curl, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
        reply.status = int(status);
        reply.length = length;
        if (call->cancelled) {
            reply.error = "cancelled";
        } else if (!reply.diskFault.empty()) {
            return;
        } else if (result != CURLE_OK) {
            // curl doesn't fill its buffer for every error; then the general text for the code
            // serves.
            reply.error = *error ? error : curl_easy_strerror(result);
            reply.body = {};
        } else if (status >= 400) {
            reply.state = HttpState::ProtocolError;
            reply.error = "the server answered " + std::to_string(status);
        } else if (!call->request.toFile.empty() && !draft.Keep()) {
            // The draft gets its name only after a complete transfer with a good status. If that
            // fails, the call fails, too.
            FailToWrite();
        } else {
            reply.state = HttpState::Success;
        }
    }
};

class HttpLoop {
public:
    static HttpLoop& Get() {
        static HttpLoop loop;
        return loop;
    }

    HttpLoop() {
        // Has to precede all other use of curl. The static in Get makes this happen once, with the
        // first call.
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi = curl_multi_init();
        // Further transfers to the same host wait inside curl for a free connection.
        curl_multi_setopt(multi, CURLMOPT_MAX_HOST_CONNECTIONS, 16L);
        thread = std::thread([this] { Run(); });
    }
    ~HttpLoop() {
        // The flag comes before the wake-up, so the loop sees it on its next round. Only after the
        // join may this thread touch the handles, which have to leave the multi handle before they
        // are freed.
        ending = true;
        Wake();
        thread.join();
        for (auto& [curl, transfer] : running) curl_multi_remove_handle(multi, curl);
        running.clear();
        curl_multi_cleanup(multi);
    }

    void Add(HttpThread::Call call) {
        {
            std::lock_guard lock(mutex);
            added.push_back(std::move(call));
        }
        Wake();
    }
    // The one function of a multi handle that other threads may call while it is in use. A wake-up
    // between two polls isn't lost: the next poll returns at once.
    void Wake() { curl_multi_wakeup(multi); }

private:
    void Run() {
        while (!ending) {
            Begin();
            int active = 0;
            curl_multi_perform(multi, &active);
            End();
            // Sleeps until a connection has something to do, a wake-up comes or a second has
            // passed.
            curl_multi_poll(multi, nullptr, 0, 1000, nullptr);
        }
    }

    void Begin() {
        std::vector<HttpThread::Call> calls;
        {
            std::lock_guard lock(mutex);
            // Takes the whole queue at once, so senders don't wait while files are opened and
            // requests prepared.
            calls.swap(added);
        }
        for (HttpThread::Call& call : calls) {
            // Gets a copy of the pointer, as the call is still needed below if preparing fails.
            auto transfer = std::make_unique<Transfer>(call);
            if (transfer->Prepare()) {
                curl_multi_add_handle(multi, transfer->curl);
                running.emplace(transfer->curl, std::move(transfer));
            } else {
                HttpThread::Finish(std::move(call));
            }
        }
    }

    void End() {
        int left = 0;
        while (CURLMsg* message = curl_multi_info_read(multi, &left)) {
            if (message->msg != CURLMSG_DONE) continue;
            auto found = running.find(message->easy_handle);
            // Reads the result before the handle is removed, because the message isn't valid after
            // that.
            found->second->End(message->data.result);
            curl_multi_remove_handle(multi, found->first);
            // Taken out first so that the state outlives the handle, which holds a plain pointer
            // to it. The transfer goes before Finish, so its draft is renamed or removed by the
            // time the main thread hears of the answer.
            HttpThread::Call call = std::move(found->second->call);
            running.erase(found);
            HttpThread::Finish(std::move(call));
        }
    }

    CURLM* multi;
    std::mutex mutex;
    std::vector<HttpThread::Call> added;
    std::unordered_map<CURL*, std::unique_ptr<Transfer>> running;
    std::atomic<bool> ending = false;
    std::thread thread;
};

void HttpThread::Carry(Call call) { HttpLoop::Get().Add(std::move(call)); }
void HttpThread::Wake() { HttpLoop::Get().Wake(); }

}  // namespace platform
