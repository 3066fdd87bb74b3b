/*
 * Carries values from start to end over the frames and tells when they have arrived. A Tween is a
 * mere place and serial; its state is a record in Tweens, which the setters look up with Find and
 * leave alone once it has ended. The frame hook calls Run, which advances the records that no
 * sequence drives, while a sequence advances its parts through Play. Stopping clears a mark, and
 * the place is given back at the end of Run, so callbacks may stop what is still being worked on.
 */
#include "platform/tween/Tween.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <exception>
#include <memory>

#include "platform/base/Log.h"
#include "platform/scene/FrameLoop.h"
#include "platform/scene/Object.h"
#include "platform/time/Clock.h"

namespace platform {

// All that run, in the order in which they were started. A record keeps its place in memory, since its callbacks may
// start and stop others while they run.
class Tweens {
public:
    struct Part {
        Tween tween;
        double at;
        bool begun = false, ended = false;
    };
    struct Record {
        uint32_t serial = 0;
        bool live = false, started = false, busy = false;
        bool driven = false;  // by a sequence
        bool back = false;    // every second time backwards
        Ease ease = Ease::Unset;
        int times = 1;
        double time = 0, delay = 0, length = 0;
        Ref<Entity> owner;
        Callback<void(float)> step;
        Callback<void()> ended;
        std::unique_ptr<Curve> curve;
        std::vector<Part> parts;
        double lastPart = 0;

        // An endless tween counts as one round here.
        double Whole() const { return delay + length * std::max(1, times); }
    };

    static Tween Make(Entity* owner, double seconds, Callback<void(float)> step) {
        uint32_t place;
        if (free.empty()) {
            place = uint32_t(records.size());
            records.emplace_back();
        } else {
            place = free.back();
            free.pop_back();
        }
        Record& record = records[place];
        // A new serial for each use of a place: handles of the tween that had it before no longer
        // match in Find.
        uint32_t serial = record.serial + 1;
        record = {};
        record.serial = serial;
        record.live = true;
        record.length = std::max(0.0, seconds);
        record.owner = owner;
        record.step = std::move(step);
        // A place stands either in running or in free, since it is freed just when Run drops it
        // from running.
        running.push_back(place);
        return {place, serial};
    }

    static Record* Find(const Tween& tween) {
        if (tween.place >= records.size()) return nullptr;
        Record& record = records[tween.place];
        // A tween whose owner is gone counts as ended here, even before Run has come by to kill
        // it.
        return record.serial == tween.serial && record.live && record.owner ? &record : nullptr;
    }

    static void Run() {
        double delta = Clock::Delta();
        // Counted beforehand and walked by index, as a step may start tweens and so make running
        // grow. Those get their first step in the next frame.
        for (size_t i = 0, count = running.size(); i < count; ++i) {
            Record& record = records[running[i]];
            // Done for driven ones too: Kill on a sequence does not find a part whose own owner is
            // gone.
            if (!record.owner) Kill(record);
            if (!record.live || record.driven) continue;
            // Its first frame shows the start.
            if (std::exchange(record.started, true)) record.time += delta;
            Guard(record, [&] {
                if (Advance(record, record.time)) End(record);
            });
        }
        // Closes the gaps in place, which keeps the order of starting. A busy record stays even
        // when it was killed, because one of its callbacks is still running.
        size_t kept = 0;
        for (uint32_t place : running) {
            Record& record = records[place];
            if (record.live || record.busy)
                running[kept++] = place;
            else
                Release(place);
        }
        running.resize(kept);
    }

    // Calls nobody, so running does not change under a loop that kills, as in StopAll. The mark
    // goes first, then the parts, which may be sequences themselves.
    static void Kill(Record& record) {
        record.live = false;
        for (Part& part : record.parts)
            if (Record* child = Find(part.tween)) Kill(*child);
    }

    static void Finish(Record& record) {
        Guard(record, [&] {
            Advance(record, record.Whole());
            // The last step may have stopped it, and then its end is not told.
            if (record.live) End(record);
        });
    }

    static void StopAll(const Entity* owner) {
        for (uint32_t place : running)
            if (records[place].live && records[place].owner == owner) Kill(records[place]);
    }

private:
    template <class Call>
    static void Guard(Record& record, Call call) {
        // The former mark is put back afterwards, so a tween that is finished from within its own
        // step stays busy until the outer call returns. An exception ends this tween, or the whole
        // sequence if a part threw it, and the other tweens go on.
        bool before = std::exchange(record.busy, true);
        try {
            call();
        } catch (const std::exception& error) {
            Log::Error("Tween", "{}", error.what());
            Kill(record);
        }
        record.busy = before;
    }

    static void End(Record& record) {
        // Killed before it is told, so the action already finds the tween ended and may start
        // another.
        Kill(record);
        TellEnd(record);
    }
    // The last step may have been its owner's end.
    static void TellEnd(Record& record) {
        if (record.owner && record.ended) record.ended();
    }

    static void Release(uint32_t place) {
        Record& record = records[place];
        record.step.Reset();
        record.ended.Reset();
        record.curve.reset();
        record.parts.clear();
        free.push_back(place);
    }

    // Shows it as it is so long after its start. Answers whether it has come to its end.
    static bool Advance(Record& record, double time) {
        double local = time - record.delay;
        if (local < 0) return false;
        // Without a length there is nothing to divide by, so it counts as more turns than any
        // sensible number of loops.
        double turns = record.length > 0 ? local / record.length : 1e9;
        // Below 0 means endless, but an endless tween without length is given one turn, or it
        // would never be over.
        int most = record.times >= 0 ? record.times : record.length > 0 ? -1 : 1;
        // The small slack catches frame times whose sum falls just short of the end.
        bool over = most >= 0 && turns >= most - 1e-9;
        // With a length of 0.4 and two turns, 0.5 seconds make 1.25 turns: turn 1, share 0.25, or
        // 0.75 if that turn runs backwards. At the end the last turn is shown with exactly 1, not
        // the start of a further one.
        double turn = over ? most - 1 : std::floor(turns);
        double share = over ? 1 : turns - turn;
        if (record.back && int64_t(turn) % 2 == 1) share = 1 - share;
        // A sequence passes on plain seconds, since its parts bring their own eases.
        if (!record.parts.empty())
            Play(record, share * record.length);
        else if (record.step)
            record.step(record.curve ? record.curve->At(float(share)) : Eased(record.ease, float(share)));
        return over;
    }

    static void Play(Record& sequence, double time) {
        // Turned back, those that lie ahead again show their start, the last ones first.
        for (size_t i = sequence.parts.size(); i-- > 0;) {
            Part& part = sequence.parts[i];
            Record* child = Find(part.tween);
            if (!child || !part.begun || time >= part.at) continue;
            part.begun = part.ended = false;
            // The time of its delay is the moment at which it shows its start. Going from the last
            // part to the first, the earliest has the last word on a value that several of them
            // set.
            Advance(*child, child->delay);
        }
        // Parts that are over are advanced as well and hold their end value. A later part that
        // sets the same value comes after them and wins.
        for (size_t i = 0; i < sequence.parts.size() && sequence.live; ++i) {
            Part& part = sequence.parts[i];
            Record* child = Find(part.tween);
            if (!child || time < part.at) continue;
            part.begun = true;
            bool over = Advance(*child, time - part.at);
            // Told once, until the sequence turns back to before this part and clears the mark.
            if (over && !std::exchange(part.ended, over)) TellEnd(*child);
        }
    }

    // A deque, because adding at its end leaves references to the other records valid, and callers
    // hold such references while callbacks run.
    static inline std::deque<Record> records;
    static inline std::vector<uint32_t> running, free;
};

static FrameHook runTweens{Phase::Animation, "Tween", [] { Tweens::Run(); }};

// ---- one

Tween Tween::Start(Entity* owner, double seconds, Callback<void(float share)> step) {
    return Tweens::Make(owner, seconds, std::move(step));
}

Tween Tween::Number(Entity* owner, float from, float to, double seconds, Callback<void(float)> set) {
    return Start(owner, seconds, [from, to, set = std::move(set)](float share) { set(Between(from, to, share)); });
}

Tween& Tween::With(Ease ease) {
    if (auto* record = Tweens::Find(*this)) record->ease = ease;
    return *this;
}

Tween& Tween::With(Curve curve) {
    if (auto* record = Tweens::Find(*this)) record->curve = std::make_unique<Curve>(std::move(curve));
    return *this;
}

Tween& Tween::After(double seconds) {
    if (auto* record = Tweens::Find(*this)) record->delay = std::max(0.0, seconds);
    return *this;
}

Tween& Tween::Loop(int times) {
    // Anything below 0 becomes -1, and 0 becomes one turn.
    if (auto* record = Tweens::Find(*this)) record->times = times < 0 ? -1 : std::max(1, times);
    return *this;
}

Tween& Tween::PingPong(int times) {
    if (auto* record = Tweens::Find(*this)) record->back = true;
    return Loop(times);
}

Tween& Tween::Then(Callback<void()> action) {
    if (auto* record = Tweens::Find(*this)) record->ended = std::move(action);
    return *this;
}

bool Tween::IsRunning() const { return Tweens::Find(*this) != nullptr; }

void Tween::Stop() {
    if (auto* record = Tweens::Find(*this)) Tweens::Kill(*record);
}

void Tween::Finish() {
    if (auto* record = Tweens::Find(*this)) Tweens::Finish(*record);
}

void Tween::StopAll(const Entity* owner) { Tweens::StopAll(owner); }

// ---- several

Sequence::Sequence(Entity* owner) : Tween(Tweens::Make(owner, 0, {})) {}

static void Append(Tweens::Record* sequence, const Tween& next, double at) {
    auto* child = Tweens::Find(next);
    if (!sequence || !child) return;
    // From now on Run passes it by and the sequence moves it.
    child->driven = true;
    sequence->parts.push_back({next, at});
    sequence->lastPart = at;
    // Taken once, so delay and loops of a part must be set before it is added. A part of 0.1
    // joined at 0.3 ends at 0.4 and leaves a length of 0.5 as it is.
    sequence->length = std::max(sequence->length, at + child->Whole());
}

Sequence& Sequence::Add(Tween next) {
    auto* record = Tweens::Find(*this);
    if (record) Append(record, next, record->length);
    return *this;
}

Sequence& Sequence::Join(Tween beside) {
    auto* record = Tweens::Find(*this);
    if (record) Append(record, beside, record->lastPart);
    return *this;
}

Sequence& Sequence::Pause(double seconds) {
    // The last part moves along, so that a Join after a pause starts when the pause is over.
    if (auto* record = Tweens::Find(*this)) record->lastPart = record->length += std::max(0.0, seconds);
    return *this;
}

Sequence& Sequence::Call(Callback<void()> action) {
    auto* record = Tweens::Find(*this);
    // A tween of length 0 is over at its first step, which makes its Then the call.
    if (record) Add(Start(record->owner.Get(), 0, {}).Then(std::move(action)));
    return *this;
}

// ---- scene objects

Tween MoveTo(Object* object, Vector3 position, double seconds) {
    // The plain pointer suffices because the object is also the owner, and no step is made once
    // the owner is gone.
    return Tween::To(
        object, position, seconds, [object] { return object->Local().position; },
        [object](Vector3 to) { object->SetLocalPosition(to); });
}

Tween RotateTo(Object* object, const Quaternion& rotation, double seconds) {
    return Tween::To(
        object, rotation, seconds, [object] { return object->Local().rotation; },
        [object](const Quaternion& to) { object->SetLocalRotation(to); });
}

Tween ScaleTo(Object* object, Vector3 scale, double seconds) {
    return Tween::To(
        object, scale, seconds, [object] { return object->Local().scale; },
        [object](Vector3 to) { object->SetScale(to); });
}

}  // namespace platform
