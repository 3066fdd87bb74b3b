#pragma once
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <string>
#include <thread>

// Appends texts to files, on a thread of its own; a new file begins with a byte-order mark, and further texts are
// separated by commas. A failed write is tried again after a pause. Its end waits until all is written, or until the
// first failure.
class DayFile {
public:
    DayFile();
    ~DayFile();

    // The text is made on the writing thread.
    void Add(std::string path, std::function<std::string()> text);

private:
    void Write();

    std::mutex mutex;
    std::condition_variable changed;
    struct Entry {
        std::string path;
        std::function<std::string()> text;
    };
    std::deque<Entry> waiting;
    bool isStopping = false;
    std::thread thread;
};
