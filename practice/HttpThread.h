#pragma once
#include <httplib.h>

#include <atomic>
#include <thread>

// Lets a bound HTTP server listen on a thread of its own. Ends both.
class HttpThread {
public:
    explicit HttpThread(httplib::Server& server)
        : server(server), thread([this] {
              this->server.listen_after_bind();
              hasEnded = true;
          }) {}
    ~HttpThread() {
        // A stop that comes before the thread listens would be lost.
        while (!server.is_running() && !hasEnded) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        server.stop();
        thread.join();
    }

private:
    httplib::Server& server;
    std::atomic<bool> hasEnded = false;
    std::thread thread;
};
