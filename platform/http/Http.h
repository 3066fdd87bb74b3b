#pragma once
#include <memory>
#include <string>
#include <vector>

#include "platform/base/Bound.h"
#include "platform/scene/Routine.h"

namespace platform {

struct HttpFormPart {
    std::string name, value;
    std::string fileName;     // makes it a file field
    std::string contentType;  // of a file field
};

struct HttpRequest {
    std::string address;                 // http, https, or file for local content
    std::vector<std::string> headers{};  // "Name: value"
    std::string body{};                  // makes it a POST, of JSON unless a header says otherwise
    std::vector<HttpFormPart> form{};    // makes it a form upload
    std::string method{};                // where the rules above don't give the right one
    std::string toFile{};                // the answer goes there instead of into the reply, whole or not at all
    double timeOut = 0;                  // seconds for all of it; 0: as long as something moves
    size_t mostInMemory = 256 << 20;     // bytes of the answer, unpacked; a longer one is an error
};

enum class HttpState : uint8_t {
    Success,
    ConnectionError,  // no answer, or not all of it
    ProtocolError,    // the server answered with a status of 400 or more
};

struct HttpReply {
    HttpState state = HttpState::ConnectionError;
    int status = 0;
    std::string error;        // for logs; empty on success
    std::string diskFault{};  // why the file couldn't be written, if that was it
    std::string body;         // of an error status too
    int64_t length = -1;      // as the server declares it, also for HEAD; negative when it doesn't

    bool IsGood() const { return state == HttpState::Success; }
};

// A request under way. Copies mean the same one; dropping them all lets it run on.
//
//     HttpReply reply = co_await Http::Get(address);
//
//     HttpCall call = Http::Send({.address = address, .toFile = path});
//     while (!call.IsDone()) { Show(call.Progress()); co_await NextFrame(); }
class HttpCall {
public:
    bool IsDone() const;
    const HttpReply& Reply() const;  // once it is done
    float Progress() const;          // of the download, 0 to 1; 0 while its length isn't known
    void Then(Bound<void(const HttpReply&)> done) const;
    void Cancel() const;  // ends it with a connection error
    Task<HttpReply> operator co_await() const;

    struct State;

private:
    friend class Http;
    std::shared_ptr<State> state;
};

// Answers arrive on the main thread. Any number may run at once. Every wait has an end: 15 s for a connection, 30 s
// without a byte, at most 5 redirects.
class Http {
public:
    static HttpCall Send(HttpRequest request);
    static HttpCall Get(std::string_view address) { return Send({.address = std::string(address)}); }
    static HttpCall Head(std::string_view address) { return Send({.address = std::string(address), .method = "HEAD"}); }
    static HttpCall Post(std::string_view address, std::string_view json, std::vector<std::string> headers = {}) {
        return Send({.address = std::string(address),
                     .headers = std::move(headers),
                     .body = std::string(json),
                     .method = "POST"});
    }

    // Hears of every call when its answer is there, on the main thread.
    static void Listen(Bound<void(const HttpRequest&, const HttpReply&)> listener);

    // For a part of an address: "a b" becomes "a%20b".
    static std::string Escape(std::string_view text);

    // Some request still waits for its answer.
    static bool IsUnderWay();
};

}  // namespace platform
