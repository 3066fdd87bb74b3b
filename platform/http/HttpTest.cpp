/*
 * Tests the HTTP calls end to end against a real server on the loopback address, which runs in a
 * thread of the fixture. Each test sends requests and plays frames of a test world until the
 * answer has come through the main thread. Paths of the server stand for the cases: plain and
 * large answers, an error status, redirects, a slow answer, and echoes of what was sent.
 */
#include "platform/http/Http.h"

#include <gmock/gmock.h>
#include <httplib.h>

#include "platform/scene/Object.h"
#include "platform/scene/TestWait.h"
#include "platform/storage/File.h"
#include "platform/storage/Folders.h"

using namespace platform;
using testing::HasSubstr;

namespace {

// Has no behaviour of its own; it is there to run routines and to own listeners.
struct Host : Component {};

class HttpTest : public testing::Test {
protected:
    HttpTest() {
        server.Get("/hello", [](auto&, auto& answer) { answer.set_content("안녕", "text/plain"); });
        server.Get("/large",
                   [](auto&, auto& answer) { answer.set_content(std::string(3'000'000, 'x'), "text/plain"); });
        server.Get("/missing", [](auto&, auto& answer) {
            answer.status = 404;
            answer.set_content("nothing here", "text/plain");
        });
        server.Get("/loop", [](auto&, auto& answer) { answer.set_redirect("/loop"); });
        server.Get("/moved", [](auto&, auto& answer) { answer.set_redirect("/hello"); });
        server.Get("/escape", [](auto&, auto& answer) { answer.set_redirect("file:///etc/hostname"); });
        // Holds the answer back for up to 200 x 50 ms = 10 s, but looks at ending in between so
        // that the fixture can close early.
        server.Get("/slow", [this](auto&, auto&) {
            for (int i = 0; i < 200 && !ending; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(50));
        });
        server.Post("/echo", [](const httplib::Request& request, auto& answer) {
            answer.set_content(
                request.get_header_value("Content-Type") + "|" + request.get_header_value("X-Key") + "|" + request.body,
                "text/plain");
        });
        server.Post("/form", [](const httplib::Request& request, auto& answer) {
            auto file = request.get_file_value("files");
            answer.set_content(request.get_file_value("dir").content + "|" + file.filename + "|" + file.content_type +
                                   "|" + file.content,
                               "text/plain");
        });
        server.set_keep_alive_max_count(1);  // else its end waits for idle connections
        // The port is bound before the thread starts, so base is complete before any test uses it.
        base = "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::yield();
    }
    ~HttpTest() override {
        // Has to come before the join, which would otherwise wait for a handler that still sleeps
        // in /slow.
        ending = true;
        server.stop();
        thread.join();
    }

    // Plays frames until it is done.
    const HttpReply& Wait(const HttpCall& call) {
        // The reply returned below lives in the state of the call. With a temporary call it lasts
        // only to the end of the full expression, so tests that need it longer copy it.
        EXPECT_TRUE(PlayUntil(world, [&] { return call.IsDone(); }));
        return call.Reply();
    }

    TestWorld world;
    TemporaryFolders folders;
    httplib::Server server;
    std::atomic<bool> ending = false;
    std::string base;
    std::thread thread;
};

}  // namespace

TEST_F(HttpTest, TellsSuccessFromAFailedConnectionAndFromAnErrorOfTheServer) {
    EXPECT_EQ(Wait(Http::Get(base + "/hello")).body, "안녕");
    EXPECT_EQ(Wait(Http::Get(base + "/moved")).body, "안녕");

    HttpReply missing = Wait(Http::Get(base + "/missing"));
    EXPECT_EQ(missing.state, HttpState::ProtocolError);
    EXPECT_EQ(missing.status, 404);
    EXPECT_EQ(missing.body, "nothing here");

    // Five ways to get no answer: more than 5 redirects, a redirect to a scheme that redirects may
    // not use, a port where nobody listens, an unknown scheme and a local file that isn't there.
    for (std::string address : {base + "/loop", base + "/escape", std::string("http://127.0.0.1:1/"),
                                std::string("nonsense://x"), std::string("file:///no/such/file")}) {
        HttpReply reply = Wait(Http::Get(address));
        EXPECT_EQ(reply.state, HttpState::ConnectionError) << address;
        EXPECT_NE(reply.error, "") << address;
        EXPECT_EQ(reply.body, "") << address;
    }
}

TEST_F(HttpTest, SendsJsonHeadersAndForms) {
    EXPECT_EQ(Wait(Http::Post(base + "/echo", "{\"a\":1}", {"X-Key: 5"})).body, "application/json|5|{\"a\":1}");
    // A body without a method makes a POST, and the given type keeps the JSON one away. The gap
    // between the bars is the X-Key that wasn't sent.
    EXPECT_EQ(Wait(Http::Send({.address = base + "/echo", .headers = {"Content-Type: text/plain"}, .body = "b"})).body,
              "text/plain||b");
    // Refused while the headers are prepared, so nothing reaches the server.
    EXPECT_EQ(Wait(Http::Post(base + "/echo", "", {"X-Key: 5\r\nX-Evil: 1"})).state, HttpState::ConnectionError);
    EXPECT_EQ(
        Wait(Http::Send(
                 {.address = base + "/form",
                  .form = {{.name = "dir", .value = "json"},
                           {.name = "files", .value = "rows", .fileName = "a.txt", .contentType = "text/plain"}}}))
            .body,
        "json|a.txt|text/plain|rows");
    // HEAD asks for no compression, so the declared length is that of the plain text.
    HttpReply head = Wait(Http::Head(base + "/large"));
    EXPECT_EQ(head.length, 3'000'000);
    EXPECT_EQ(head.body, "");
    EXPECT_EQ(Http::Escape("a b/가"), "a%20b%2F%EA%B0%80");
}

TEST_F(HttpTest, ADownloadAppearsWholeOrNotAtAll) {
    std::string path = DataFolder() + "/bundles/one";
    HttpCall call = Http::Send({.address = base + "/large", .toFile = path});
    EXPECT_TRUE(Wait(call).IsGood());
    EXPECT_EQ(call.Progress(), 1);
    EXPECT_EQ(ReadFile(path)->size(), 3'000'000u);
    // The text of an error goes into the reply even with toFile set, and the file from the first
    // download stays as it was.
    EXPECT_EQ(Wait(Http::Send({.address = base + "/missing", .toFile = path})).body, "nothing here");
    EXPECT_EQ(ReadFile(path)->size(), 3'000'000u);
    // The draft of the failed download is removed before its answer is posted, so it is gone by
    // now.
    EXPECT_FALSE(ReadFile(path + ".part"));
    EXPECT_EQ(Wait(Http::Get("file://" + path)).body.size(), 3'000'000u);
}

TEST_F(HttpTest, EndsWhenTimeOrRoomRunsOutOrWhenCancelled) {
    // 50 ms against an answer that takes up to 10 s.
    HttpReply late = Wait(Http::Send({.address = base + "/slow", .timeOut = 0.05}));
    EXPECT_EQ(late.state, HttpState::ConnectionError);
    // The limit is a third of the answer. What had arrived by then is dropped, too.
    HttpReply large = Wait(Http::Send({.address = base + "/large", .mostInMemory = 1'000'000}));
    EXPECT_EQ(large.state, HttpState::ConnectionError);
    EXPECT_EQ(large.body, "");
    HttpCall call = Http::Get(base + "/slow");
    call.Cancel();
    // Whatever curl reports for the aborted transfer, a cancelled call gets this text.
    EXPECT_EQ(Wait(call).error, "cancelled");
}

TEST_F(HttpTest, ManyRunAtOnceAndWakeTheirRoutinesAndListeners) {
    Host* host = Object::Create("host")->Add<Host>();
    Host* gone = Object::Create("gone")->Add<Host>();
    int good = 0, heard = 0, lost = 0;
    // The routines reach the counters through this closure, so it needs its name here: a temporary
    // one would be gone when they go on after the wait.
    auto fetch = [&]() -> Routine {
        HttpReply reply = co_await Http::Get(base + "/hello");
        good += reply.IsGood();
    };
    for (int i = 0; i < 50; ++i) host->Run(fetch());
    HttpCall last = Http::Get(base + "/hello");
    last.Then({host, [&](const HttpReply& reply) { heard += reply.IsGood(); }});
    last.Then({gone, [&](const HttpReply&) { ++lost; }});
    // Goes before any frame could deliver the answer, so the listener bound to it must stay
    // silent.
    gone->DestroyNow();
    Wait(last);
    // The last call sent need not be the last to end, so the routines get more frames, up to 5000
    // with a pause of 1 ms each.
    for (int i = 0; i < 5000 && good < 50; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        world.Frame();
    }
    EXPECT_EQ(good, 50);
    EXPECT_EQ(heard, 1);
    EXPECT_EQ(lost, 0);
}
