/*
 * Carries work between threads in both directions. Worker::Run queues it for a pool that takes the
 * oldest first; MainThread::Post adds to a list that RunPosted empties on the thread calling it.
 * Both run the work outside their locks and log a std::exception instead of passing it on, so such
 * a failure does not stop the work behind it.
 */
#include "platform/base/MainThread.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

#include "platform/base/Log.h"

namespace platform {

namespace {

void RunLogged(const char* where, const Callback<void()>& work) {
    try {
        work();
    } catch (const std::exception& error) {
        Log::Error(where, "{}", error.what());
    }
}

struct Posted {
    std::mutex mutex;
    std::vector<Callback<void()>> list;
};
Posted& PostedWork() {
    static auto& posted = *new Posted;  // other threads may still post while the program ends
    return posted;
}

class Pool {
public:
    Pool() {
        // hardware_concurrency may answer 0 when the number is unknown, which gives 2 threads
        // here; 64 gives 16.
        unsigned count = std::clamp(std::thread::hardware_concurrency(), 2u, 16u);
        for (unsigned i = 0; i < count; ++i) threads.emplace_back([this] { Loop(); });
    }
    ~Pool() {
        {
            std::lock_guard lock(mutex);
            ending = true;
            // Work that has not begun is dropped; work already running is waited for by join.
            queue.clear();
        }
        wake.notify_all();
        for (std::thread& thread : threads) thread.join();
    }
    void Add(Callback<void()> work) {
        {
            std::lock_guard lock(mutex);
            queue.push_back(std::move(work));
        }
        wake.notify_one();
    }

private:
    void Loop() {
        for (;;) {
            std::unique_lock lock(mutex);
            wake.wait(lock, [this] { return ending || !queue.empty(); });
            if (ending) return;
            Callback<void()> work = std::move(queue.front());
            queue.pop_front();
            // Released before the work runs, so other threads can take the next and the work may
            // itself call Worker::Run.
            lock.unlock();
            RunLogged("Worker", work);
        }
    }

    std::mutex mutex;
    std::condition_variable wake;
    std::deque<Callback<void()>> queue;
    std::vector<std::thread> threads;
    bool ending = false;
};

}  // namespace

void MainThread::Post(Callback<void()> work) {
    Posted& posted = PostedWork();
    std::lock_guard lock(posted.mutex);
    posted.list.push_back(std::move(work));
}

void MainThread::RunPosted() {
    Posted& posted = PostedWork();
    std::vector<Callback<void()>> list;
    {
        std::lock_guard lock(posted.mutex);
        if (posted.list.empty()) return;
        // Work posted while this list runs lands in the emptied one and waits for the next
        // RunPosted.
        list.swap(posted.list);
    }
    for (auto& work : list) RunLogged("MainThread", work);
}

void Worker::Run(Callback<void()> work) {
    static Pool pool;
    pool.Add(std::move(work));
}

}  // namespace platform
