#pragma once
#include <algorithm>
#include <any>
#include <memory>
#include <stdexcept>
#include <vector>

#include "platform/base/OrderedMap.h"

// Something that an actor or a controller does until it is finished: stands, walks, strikes.
template <class Owner>
class Sequence {
public:
    virtual ~Sequence() = default;
    virtual void OnEnter(const std::any& parameter) = 0;
    virtual void OnLeave() {}
    virtual void OnUpdate() {}
    virtual bool IsFinished() const = 0;                           // asked after each update
    virtual void OnChangedParameter(const std::any& parameter) {}  // it was asked for again while it ran

protected:
    template <class O, class K>
    friend class SequenceQueue;
    Owner* owner = nullptr;
};

// One runs, the others wait their turn, each at most once. A default one gives way at once, and comes back when nothing
// else is left to do.
template <class Owner, class Key = int>
class SequenceQueue {
public:
    explicit SequenceQueue(Owner& owner) : owner(owner) {}

    void Add(const Key& key, std::unique_ptr<Sequence<Owner>> sequence, bool isDefault = false) {
        sequence->owner = &owner;
        registry.Add(key, Entry{std::move(sequence), isDefault, {}});
    }
    Sequence<Owner>* Find(const Key& key) {  // null for one that was never added
        Entry* entry = registry.Find(key);
        return entry ? entry->sequence.get() : nullptr;
    }
    const Key* Current() const { return queue.empty() ? nullptr : &queue.front(); }
    int Waiting() const { return std::max(0, int(queue.size()) - 1); }

    // Behind those that wait, or in place of all of them. Throws for a key that was never added; all goes on then.
    void SetNext(const Key& key, std::any parameter = {}, bool immediate = false) {
        Entry* next = registry.Find(key);
        if (!next) throw std::out_of_range("there is no such sequence");
        if (!queue.empty()) {
            if (queue.front() == key && !isLeaving) return next->sequence->OnChangedParameter(parameter);
            const bool givesWay = immediate || (queue.size() == 1 && Head().isDefault);
            if (immediate) queue.resize(1);  // nobody waits any longer
            if (isLeaving || !givesWay) {
                next->parameter = std::move(parameter);
                if (std::find(queue.begin() + 1, queue.end(), key) == queue.end()) queue.push_back(key);
                return;
            }
            Leave();
            queue.clear();
        }
        next->parameter = std::move(parameter);
        queue.push_back(key);
        next->sequence->OnEnter(next->parameter);
    }

    void Update() {
        if (queue.empty()) return;
        Entry& running = Head();
        running.sequence->OnUpdate();
        if (queue.empty() || &running != &Head() || !running.sequence->IsFinished()) return;
        Leave();
        queue.erase(queue.begin());
        queue.empty() ? SetDefault() : Restart();
    }
    // The running one is entered again.
    void Restart() {
        if (!queue.empty()) Head().sequence->OnEnter(Head().parameter);
    }
    // The first of them, at once. Nothing without one.
    void SetDefault() {
        for (auto& [key, entry] : registry)
            if (entry.isDefault) return SetNext(key, {}, true);
    }

private:
    struct Entry {
        std::unique_ptr<Sequence<Owner>> sequence;
        bool isDefault;
        std::any parameter;
    };
    Entry& Head() { return *registry.Find(queue.front()); }
    // What it asks for meanwhile comes after it.
    void Leave() {
        const struct End {
            ~End() { isLeaving = false; }
            bool& isLeaving;
        } end{isLeaving = true};
        Head().sequence->OnLeave();
    }

    Owner& owner;
    platform::OrderedMap<Key, Entry> registry;
    std::vector<Key> queue;
    bool isLeaving = false;
};
