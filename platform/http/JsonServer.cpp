/*
 * Sends a request and waits at most kPatience seconds; a call that takes longer is cancelled and
 * answered with an error reply.
 */
#include "platform/http/JsonServer.h"

#include "platform/scene/Answer.h"

namespace platform {

Task<HttpReply> AskInTime(HttpRequest request) {
    constexpr double kPatience = 15;
    const HttpCall call = Http::Send(std::move(request));
    auto reply = co_await Within(kPatience, call.operator co_await());
    if (reply) co_return std::move(*reply);
    call.Cancel();
    co_return HttpReply{.error = "no answer in time"};
}

}  // namespace platform
