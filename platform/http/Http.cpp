/*
 * Hands requests to the network thread and brings their answers back to the main thread. Send puts
 * the request into a state that the caller's HttpCall and the transfer share. When the transfer
 * ends, Finish posts to the main thread, where the general listeners hear first, then done is
 * given, then the call's own listeners run.
 */
#include "platform/http/Http.h"

#include "platform/base/Listeners.h"
#include "platform/base/Log.h"
#include "platform/base/MainThread.h"
#include "platform/http/HttpThread.h"

namespace platform {

HttpCall Http::Send(HttpRequest request) {
    HttpCall call;
    call.state = std::make_shared<HttpCall::State>();
    call.state->request = std::move(request);
    HttpThread::Start(call.state);
    return call;
}

std::string Http::Escape(std::string_view text) {
    constexpr std::string_view kPlain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.~";
    constexpr char kDigits[] = "0123456789ABCDEF";
    std::string result;
    for (char c : text) {
        // The cast keeps bytes above 127 from shifting to a negative index: 0xEA gives 14 and 10,
        // so "%EA".
        if (kPlain.find(c) != kPlain.npos)
            result += c;
        else
            result.append({'%', kDigits[uint8_t(c) >> 4], kDigits[c & 15]});
    }
    return result;
}

bool HttpCall::IsDone() const { return state->done.IsGiven(); }
const HttpReply& HttpCall::Reply() const { return state->reply; }
float HttpCall::Progress() const {
    int64_t expected = state->expected;
    if (state->done.IsGiven()) return state->reply.IsGood() ? 1 : 0;
    return expected > 0 ? float(double(state->received) / double(expected)) : 0;
}

void HttpCall::Then(Bound<void(const HttpReply&)> done) const {
    if (state->done.IsGiven())
        done(state->reply);
    else
        state->listeners.push_back(std::move(done));
}

void HttpCall::Cancel() const {
    state->cancelled = true;
    HttpThread::Wake();
}

Task<HttpReply> HttpCall::operator co_await() const {
    // A parameter instead of a capture: the coroutine's frame keeps its own copy, so the HttpCall
    // may go while it waits.
    return [](std::shared_ptr<State> state) -> Task<HttpReply> {
        co_await state->done.Wait();
        co_return state->reply;
    }(state);
}

static std::atomic<int> underWay = 0;
bool Http::IsUnderWay() { return underWay > 0; }

static Listeners<const HttpRequest&, const HttpReply&>& Taps() {
    static auto& taps = *new Listeners<const HttpRequest&, const HttpReply&>;
    return taps;
}
void Http::Listen(Bound<void(const HttpRequest&, const HttpReply&)> listener) { Taps().Add(std::move(listener)); }

void HttpThread::Start(Call call) {
    // Counted before Carry, or a quick failure could lower the count first.
    ++underWay;
    Carry(std::move(call));
}

void HttpThread::Finish(Call call) {
    --underWay;
    MainThread::Post([call = std::move(call)] {
        Taps().Tell("Http", call->request, call->reply);
        call->done.Give();
        // As done is given by now, a Then from inside a listener is called at once and doesn't
        // land in the emptied list.
        for (auto& listener : std::exchange(call->listeners, {})) {
            try {
                listener(call->reply);
            } catch (const std::exception& error) {
                Log::Error("Http", "a listener failed: {}", error.what());
            }
        }
    });
}

}  // namespace platform
