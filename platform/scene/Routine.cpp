/*
 * Runs coroutines that wait for frames, times, conditions or each other. Each has a place in
 * records, and a wait is a token made of that place and a serial number, kept in the list for what
 * it waits for. RunFrame, RunFixed and RunEndOfFrame take tokens out and wake their routines.
 * Resuming or ending a routine raises the serial, so outdated tokens may stay in the lists and are
 * simply passed over. Handles do the same with started, which tells the successive users of a
 * place apart.
 */
#include "platform/scene/Routine.h"

#include <algorithm>
#include <deque>
#include <string>
#include <vector>

#include "platform/base/Log.h"
#include "platform/scene/World.h"
#include "platform/time/Clock.h"

namespace platform {

// A component knows the first of its routines, the others follow from there.
struct RoutineHosts {
    static uint32_t& First(Component& host) { return host.firstRoutine; }
    static uint32_t First(const Component& host) { return host.firstRoutine; }
};

namespace {

constexpr uint32_t kNone = ~0u;

struct Record {
    std::coroutine_handle<detail::Promise<void>> root;
    std::coroutine_handle<> at;               // where it goes on
    uint32_t serial = 0;                      // of the present wait
    uint32_t started = 0;                     // how often this place was used
    uint32_t next = kNone, previous = kNone;  // of the same host
    Ref<Component> host;
    bool hosted = false, running = false, stopping = false, woken = false, runsWhileHidden = false;
    std::string name;
    std::vector<WaitToken> joined;
};

struct Timed {
    double due;
    uint64_t order, frame;
    WaitToken token;
    // The standard heap keeps the largest on top, so the comparison is turned round. Waits due at
    // the same time go in the order in which they began.
    bool operator<(const Timed& o) const { return due != o.due ? due > o.due : order > o.order; }  // earliest on top
};

struct Polled {
    WaitToken token;
    // Lies in the frame of the waiting coroutine, so it may be touched only while the token is
    // still waiting.
    Until* wait;
};

// A deque, because growing at its end leaves references to records valid. Resume holds one while
// the routine may start others.
std::deque<Record> records;
std::vector<uint32_t> freeRecords;
std::vector<Timed> timed;
std::vector<Polled> polled, polledNow;
std::vector<WaitToken> nextFrame, fixedStep, endOfFrame, wakingNow, dueNow;
std::vector<Timed> tooEarly;
uint32_t current = kNone;
int count = 0;
uint64_t order = 0;

void Unlink(uint32_t index) {
    Record& record = records[index];
    if (!record.hosted) return;
    if (record.next != kNone) records[record.next].previous = record.previous;
    // Without a previous one it is its host's first, so the host has to point to the next, unless
    // the host is gone.
    if (record.previous != kNone)
        records[record.previous].next = record.next;
    else if (Component* host = record.host.Get())
        RoutineHosts::First(*host) = record.next;
    record.hosted = false;
}

void Finish(uint32_t index) {
    Record& record = records[index];
    Unlink(index);
    // From here on old tokens and handles no longer match, before any foreign code gets to run.
    ++record.serial;
    ++record.started;
    --count;
    // With root emptied, a further Stop for this place does nothing.
    auto root = std::exchange(record.root, {});
    std::vector<WaitToken> joined;
    joined.swap(record.joined);
    // The error lies in the coroutine's frame, so it is logged before that is destroyed.
    if (root.promise().error)
        World::LogError(record.host.Get(), record.name.empty() ? "a routine" : record.name.c_str(),
                        root.promise().error);
    root.destroy();  // what it held may start and stop others
    // Given back only now, so that nothing started during the destruction lands in this place.
    freeRecords.push_back(index);
    // Uses the local list, since a woken routine may start another that takes this record over.
    for (WaitToken token : joined) Routines::Wake(token);
}

void Resume(uint32_t index) {
    Record& record = records[index];
    // Routines can start or wake one another, so the outer one becomes current again afterwards.
    // Suspend relies on it.
    uint32_t before = std::exchange(current, index);
    record.running = true;
    // Goes round again if the answer came while the routine was still running, since a running
    // coroutine can't be resumed from within.
    do {
        record.woken = false;
        ++record.serial;
        record.at.resume();
    } while (record.woken && !record.stopping && !record.root.done());
    record.running = false;
    current = before;
    // A stop asked for during the run is carried out here, once the coroutine is no longer running
    // and may be destroyed.
    if (record.stopping || record.root.done()) Finish(index);
}

void Stop(uint32_t index) {
    Record& record = records[index];
    if (!record.root) return;
    if (record.running)
        record.stopping = true;
    else
        Finish(index);
}

// The two lists change places, so that waiting again allocates nothing.
void WakeAll(std::vector<WaitToken>& list, std::vector<WaitToken>& now) {
    // Routines that wait again join the other list, so they are woken at the next call and not in
    // this loop.
    now.swap(list);
    for (WaitToken token : now) Routines::Wake(token);
    now.clear();
}

template <class F>
void ForHost(const Component* host, F each) {
    for (uint32_t index = RoutineHosts::First(*host); index != kNone;) {
        // Read beforehand, since the call may unlink this record.
        uint32_t next = records[index].next;
        each(index);
        index = next;
    }
}

}  // namespace

RoutineHandle Routines::Start(Routine routine, Component* host, std::string_view name, bool runsWhileHidden) {
    RoutineHandle handle;
    if (host && (host->ending || (!runsWhileHidden && !host->IsObjectActive()))) {
        Log::Warning("Routine", "{} doesn't start: its object is {}", name, host->ending ? "gone" : "switched off");
        return handle;
    }
    if (freeRecords.empty()) {
        freeRecords.push_back(uint32_t(records.size()));
        records.emplace_back();
    }
    uint32_t index = freeRecords.back();
    freeRecords.pop_back();
    Record& record = records[index];
    record.root = std::exchange(routine.handle, {});
    record.at = record.root;
    record.stopping = false;
    record.runsWhileHidden = runsWhileHidden;
    record.name = name;
    record.next = record.previous = kNone;
    record.host = host;
    if (host) {
        record.hosted = true;
        // New ones go to the front, so a host's list runs from the youngest to the oldest.
        record.next = host->firstRoutine;
        if (record.next != kNone) records[record.next].previous = index;
        host->firstRoutine = index;
    }
    ++count;
    handle.routine = index;
    // Noted before the first run: if the routine ends without waiting, started has moved on and
    // the handle says that it isn't running.
    handle.started = record.started;
    Resume(index);
    return handle;
}

void Routines::StopAll(Component* host, bool alsoWhileHidden) {
    // Stopping one may stop or start others, so look again until nothing is left to stop. The oldest goes first: it may
    // wait for younger ones, and would go on without what they were to give it.
    for (uint32_t oldest = 0; oldest != kNone;) {
        oldest = kNone;
        // The last match is the oldest. Those already stopping are left out, or a running routine,
        // which Stop can only mark, would be found for ever.
        for (uint32_t index = host->firstRoutine; index != kNone; index = records[index].next)
            if (!records[index].stopping && (alsoWhileHidden || !records[index].runsWhileHidden)) oldest = index;
        if (oldest != kNone) platform::Stop(oldest);
    }
}

void Routines::Stop(Component* host, std::string_view name) {
    // Gathers handles first, because stopping one routine may end others or let their places be
    // used anew. A handle notices both.
    std::vector<RoutineHandle> named;
    ForHost(host, [&](uint32_t index) {
        if (records[index].name != name) return;
        RoutineHandle handle;
        handle.routine = index;
        handle.started = records[index].started;
        named.push_back(handle);
    });
    for (RoutineHandle& handle : named) handle.Stop();
}

bool Routines::IsRunning(const Component* host, std::string_view name) {
    bool found = false;
    ForHost(host, [&](uint32_t index) { found |= records[index].name == name && !records[index].stopping; });
    return found;
}

Component* Routines::CurrentHost() { return current == kNone ? nullptr : records[current].host.Get(); }

void Routines::Clear() {
    for (Record& record : records) record.stopping = true;  // none goes on because another ends
    for (uint32_t index = 0; index < records.size(); ++index) platform::Stop(index);
}

int Routines::Count() { return count; }

WaitToken Routines::Suspend(std::coroutine_handle<> at) {
    Record& record = records[current];
    record.at = at;
    return {current, record.serial};
}

bool Routines::IsWaiting(WaitToken token) {
    return token.routine < records.size() && records[token.routine].serial == token.serial &&
           records[token.routine].root;
}

void Routines::WakeAfter(WaitToken token, double seconds) {
    // Remembers the frame, so that even a wait of 0 seconds lasts until a later one.
    timed.push_back({Clock::Time() + seconds, order++, Clock::Frame(), token});
    std::push_heap(timed.begin(), timed.end());
}

void Routines::Wake(WaitToken token) {
    if (!IsWaiting(token) || records[token.routine].stopping) return;
    if (records[token.routine].running)
        records[token.routine].woken = true;  // the answer came while it was still asking
    else
        Resume(token.routine);
}

void Routines::RunFrame() {
    WakeAll(nextFrame, wakingNow);

    double now = Clock::Time();
    while (!timed.empty() && timed.front().due <= now) {
        std::pop_heap(timed.begin(), timed.end());
        // A wait from this very frame is due but too early. It is put back only after the loop, or
        // it would come to the top again without end: Seconds(0) begun in frame 7 ends in frame 8.
        if (timed.back().frame < Clock::Frame())
            dueNow.push_back(timed.back().token);
        else
            tooEarly.push_back(timed.back());
        timed.pop_back();
    }
    for (const Timed& wait : tooEarly) {
        timed.push_back(wait);
        std::push_heap(timed.begin(), timed.end());
    }
    tooEarly.clear();
    // Woken after the heap is in order again, since a routine may add its next wait at once.
    for (WaitToken token : dueNow) Wake(token);
    dueNow.clear();

    // Conditions that are first waited for during this loop go into polled and get their turn in
    // the next frame.
    polledNow.swap(polled);
    for (size_t i = 0; i < polledNow.size(); ++i) {
        Polled wait = polledNow[i];
        if (!IsWaiting(wait.token)) continue;
        Record& record = records[wait.token.routine];
        record.running = true;  // the condition may stop the routine that it belongs to
        bool over = wait.wait->Poll(now);
        record.running = false;
        // The condition stopped its own routine. Stop could only mark it while running was set, so
        // it is finished here, and wait.wait isn't touched again.
        if (record.stopping)
            Finish(wait.token.routine);
        else if (over)
            Wake(wait.token);
        else
            polled.push_back(wait);
    }
    polledNow.clear();
}

void Routines::RunFixed() { WakeAll(fixedStep, wakingNow); }
void Routines::RunEndOfFrame() { WakeAll(endOfFrame, wakingNow); }

bool RoutineHandle::IsRunning() const {
    // A finished routine's place may already have a new user; started differs then, so an old
    // handle can't stop the wrong routine.
    return routine < records.size() && records[routine].started == started && records[routine].root &&
           !records[routine].stopping;
}

void RoutineHandle::Stop() {
    if (IsRunning()) platform::Stop(routine);
}

void NextFrame::await_suspend(std::coroutine_handle<> at) const { nextFrame.push_back(Routines::Suspend(at)); }
void FixedStep::await_suspend(std::coroutine_handle<> at) const { fixedStep.push_back(Routines::Suspend(at)); }
void EndOfFrame::await_suspend(std::coroutine_handle<> at) const { endOfFrame.push_back(Routines::Suspend(at)); }

void Seconds::await_suspend(std::coroutine_handle<> at) const { Routines::WakeAfter(Routines::Suspend(at), seconds); }

void Until::await_suspend(std::coroutine_handle<> at) {
    deadline = Clock::Time() + timeOut;
    polled.push_back({Routines::Suspend(at), this});
}

bool Until::Poll(double now) {
    try {
        held = condition();
    } catch (...) {
        // Kept for await_resume, which throws it inside the routine that waits, so the other
        // routines of this frame aren't disturbed.
        error = std::current_exception();
        return true;
    }
    // The condition is asked before the time, so one that comes true in the last moment still
    // counts. False from await_resume means that time ran out.
    return held || now >= deadline;
}

bool Until::await_resume() const {
    if (error) std::rethrow_exception(error);
    return held;
}

void Joined::await_suspend(std::coroutine_handle<> at) const {
    // Finish wakes these once the other routine has ended, whether by itself or stopped.
    records[handle.routine].joined.push_back(Routines::Suspend(at));
}

}  // namespace platform
