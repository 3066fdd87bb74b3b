/*
 * Takes HTTP requests on the threads of httplib but answers them in Update, on the thread that
 * calls it, so the answer functions need no locks against each other. A request is queued with a
 * promise, and its thread sleeps on the future until Update fulfils it. Update also applies the
 * faults, before or after the answer function has run. Destroying the server drops the queued
 * promises, which wakes the sleeping threads.
 */
#include "practice/login/LoginServer.h"

#include <httplib.h>

#include <deque>
#include <future>
#include <map>
#include <mutex>

#include "platform/base/Log.h"
#include "platform/time/Clock.h"
#include "practice/HttpThread.h"

namespace {

struct Reply {
    int status = 200;
    std::string body;
    bool isCut = false;
};

// HttpAnswer objects in several files register while the program starts, in no fixed order. A
// static inside the function exists as soon as the first of them needs it.
std::map<std::string, HttpAnswer::Function>& Answers() {
    static std::map<std::string, HttpAnswer::Function> answers;
    return answers;
}

void Write(Reply reply, httplib::Response& response) {
    response.status = reply.status;
    const char* type = reply.body.starts_with('<') ? "text/html; charset=utf-8" : "application/json";
    if (!reply.isCut) return response.set_content(std::move(reply.body), type);
    // Announces one byte more than the text and then delivers nothing, so the connection breaks in
    // the middle of an answer. The extra byte keeps the length above zero for an empty body.
    response.set_content_provider(reply.body.size() + 1, "application/json",
                                  [](size_t, size_t, httplib::DataSink&) { return false; });
}

}  // namespace

HttpAnswer::HttpAnswer(const char* address, Function function) { Answers().emplace(address, function); }

// Questions come in on the server's threads and wait there until Update has answered them.
struct LoginServer::State {
    struct Waiting {
        HttpQuestion question;
        std::promise<Reply> reply;
        // In RealTicks. Anything but 0 also tells Update that this question has had its fault.
        int64_t due = 0;  // not before
    };

    httplib::Server http;
    int port = 0;
    std::mutex mutex;
    std::deque<Waiting> waiting;
    bool isClosing = false;
    // Declared last and so destroyed first, while the members that its requests use still exist.
    std::optional<HttpThread> thread;

    void Take(const httplib::Request& request, httplib::Response& response) {
        std::future<Reply> reply;
        {
            std::lock_guard lock(mutex);
            if (isClosing) return void(response.status = 503);
            Waiting& added = waiting.emplace_back();
            added.question = {request.path, request.get_header_value("api-key"), request.body, {}};
            // Fetched under the lock, since Update may move the entry away as soon as the lock is
            // gone. The wait itself comes after it, or Update could never take the question.
            reply = added.reply.get_future();
        }
        try {
            Write(reply.get(), response);
        } catch (const std::future_error&) {
            response.status = 503;  // the server ends
        }
    }

    std::vector<Waiting> TakeDue() {
        std::vector<Waiting> due;
        std::lock_guard lock(mutex);
        for (auto question = waiting.begin(); question != waiting.end();) {
            if (question->due > platform::Clock::RealTicks()) {
                ++question;
                continue;
            }
            due.push_back(std::move(*question));
            question = waiting.erase(question);
        }
        return due;
    }
    void PutBack(Waiting question) {
        std::lock_guard lock(mutex);
        waiting.push_back(std::move(question));
    }
};

LoginServer::LoginServer(PracticeServer& server, uint16_t port) : server(server), state(std::make_unique<State>()) {
    State* self = state.get();
    // Each waiting question occupies a thread, a dropped one until the server ends.
    self->http.new_task_queue = [] { return new httplib::ThreadPool(16); };
    self->http.set_tcp_nodelay(true);
    self->http.set_keep_alive_max_count(1);  // an open connection would hold up the end
    const auto take = [self](const httplib::Request& request, httplib::Response& response) {
        self->Take(request, response);
    };
    self->http.Get(".*", take);
    self->http.Post(".*", take);
    self->port = port == 0                                    ? self->http.bind_to_any_port("127.0.0.1")
                 : self->http.bind_to_port("127.0.0.1", port) ? port
                                                              : -1;
    if (self->port < 0) throw std::runtime_error("the login server can't listen on port " + std::to_string(port));
    self->thread.emplace(self->http);
}

LoginServer::~LoginServer() {
    std::lock_guard lock(state->mutex);
    state->isClosing = true;
    state->waiting.clear();  // which ends every wait
}

uint16_t LoginServer::Port() const { return uint16_t(state->port); }

void LoginServer::Update() {
    for (State::Waiting& waiting : state->TakeDue()) {
        std::string& address = waiting.question.address;
        // An exact address goes first. Otherwise /certify/abc becomes the address /certify/ with
        // the subject abc. The shortened address stays in the question, so one that was put back
        // isn't split again.
        if (!Answers().contains(address) && Answers().contains(address.substr(0, address.rfind('/') + 1))) {
            waiting.question.subject = address.substr(address.rfind('/') + 1);
            address.resize(address.rfind('/') + 1);
        }
        const Fault fault = waiting.due ? Fault::None : faults.Take(address);
        if (fault == Fault::Delay || fault == Fault::Drop) {
            waiting.due =
                fault == Fault::Drop ? INT64_MAX : platform::Clock::RealTicks() + int64_t(Faults::kDelaySeconds * 1e7);
            state->PutBack(std::move(waiting));
            continue;
        }
        Reply reply;
        const auto answer = Answers().find(address);
        if (answer == Answers().end()) {
            reply.status = 404;
        } else if (faults.TakeFail(address)) {
            reply.status = 500;
        } else {
            try {
                // A question that fails with 500 never gets here and changes nothing. Damage and
                // Cut strike afterwards: the server has done what was asked, and only the client
                // doesn't learn of it.
                reply.body = answer->second(server, waiting.question);
            } catch (const std::exception& error) {
                platform::Log::Warning("Practice", "{} was refused: {}", address, error.what());
                reply.status = 400;
                reply.body = error.what();
            }
        }
        if (fault == Fault::Damage) {  // it breaks off, in the middle of the key if there is one
            const size_t key = reply.body.find("cert_key");
            reply.body.resize(key != reply.body.npos ? key + 20 : reply.body.size() / 2);
        }
        reply.isCut = fault == Fault::Cut;
        waiting.reply.set_value(std::move(reply));
    }
}
