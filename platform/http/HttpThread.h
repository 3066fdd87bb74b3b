#pragma once
#include <atomic>

#include "platform/http/Http.h"
#include "platform/scene/Signal.h"

namespace platform {

struct HttpCall::State {
    HttpRequest request;
    HttpReply reply;  // the thread's until done is given, the main thread's from then on
    std::atomic<int64_t> received = 0, expected = 0;
    std::atomic<bool> cancelled = false;
    Signal done;
    std::vector<Bound<void(const HttpReply&)>> listeners;
};

// Carries the bytes of all requests on one thread of its own.
class HttpThread {
public:
    using Call = std::shared_ptr<HttpCall::State>;
    static void Start(Call call);
    static void Wake();
    static void Finish(Call call);  // tells the main thread

private:
    static void Carry(Call call);
};

}  // namespace platform
