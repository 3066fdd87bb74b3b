/*
 * Hands file writing to one thread: Add queues an entry under the mutex, and Write works from the
 * front. An entry leaves the queue only once it is written, so a failure repeats the same entry
 * and the order stays. The destructor raises isStopping, wakes the thread and joins it.
 */
#include "tools/diagnostics/DayFile.h"

#include <cstdio>
#include <filesystem>

#include "platform/base/Log.h"

namespace files = std::filesystem;

// Whole or not at all: a full disk leaves no half of it.
static bool Append(const files::path& path, const std::string& text) {
    std::error_code error;
    const bool isNew = !files::exists(path, error);
    const uintmax_t size = isNew ? 0 : files::file_size(path, error);
    if (isNew) files::create_directories(path.parent_path(), error);
    std::FILE* file = std::fopen(path.c_str(), "ab");
    if (!file) return false;
    // An existing but empty file gets the mark too, as its size is 0.
    const std::string whole = (size ? ",\n" : "\xEF\xBB\xBF") + text;
    const bool isWritten = std::fwrite(whole.data(), 1, whole.size(), file) == whole.size();
    // Closing flushes the buffer, so a full disk may show only here.
    if (std::fclose(file) == 0 && isWritten) return true;
    files::resize_file(path, size, error);
    return false;
}

DayFile::DayFile() : thread([this] { Write(); }) {}

DayFile::~DayFile() {
    {
        std::lock_guard lock(mutex);
        isStopping = true;
    }
    changed.notify_one();
    thread.join();
}

void DayFile::Add(std::string path, std::function<std::string()> text) {
    {
        std::lock_guard lock(mutex);
        waiting.push_back({std::move(path), std::move(text)});
    }
    changed.notify_one();
}

void DayFile::Write() {
    constexpr auto kPause = std::chrono::seconds(1);
    std::unique_lock lock(mutex);
    for (;;) {
        changed.wait(lock, [this] { return isStopping || !waiting.empty(); });
        if (waiting.empty()) return;
        // Adding at the end of a deque leaves references valid, and only this thread removes
        // entries.
        const Entry& entry = waiting.front();  // stays where it is while others come
        // Add needn't wait for the disk.
        lock.unlock();
        const bool isWritten = Append(entry.path, entry.text());
        lock.lock();
        if (isWritten) {
            waiting.pop_front();
        } else if (isStopping) {
            return platform::Log::Error("DayFile", "{} entries of {} are lost", waiting.size(), entry.path);
        } else {
            changed.wait_for(lock, kPause, [this] { return isStopping; });
        }
    }
}
