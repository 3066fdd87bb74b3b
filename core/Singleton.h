#pragma once
#include <atomic>
#include <cstdint>
#include <mutex>
#include <stdexcept>
#include <unordered_map>

// Plain objects of which there is one, made at the first use, on whichever thread that is. Dropping one and asking
// again builds a fresh one; at the end of the program the last made goes first.
class Singletons {
public:
    static void DropAll();

private:
    template <class T, class Maker>
    friend class OneOf;
    static std::recursive_mutex& Mutex();
    static void Made(void (*drop)());
    static void Dropped(void (*drop)());
};

template <class T, class Maker>
class OneOf {
public:
    static T* Get() {
        if (T* found = made.load(std::memory_order_acquire)) return found;
        std::lock_guard lock(Singletons::Mutex());
        if (T* found = made.load(std::memory_order_relaxed)) return found;
        T* fresh = Maker::template Make<T>();
        made.store(fresh, std::memory_order_release);
        Singletons::Made(&Drop);
        return fresh;
    }
    static T* Existing() { return made.load(std::memory_order_acquire); }
    static void Drop() {
        std::lock_guard lock(Singletons::Mutex());
        Singletons::Dropped(&Drop);
        delete made.exchange(nullptr);
    }

private:
    static inline std::atomic<T*> made = nullptr;
};

namespace detail {
struct MakePlain {
    template <class T>
    static T* Make() {
        return new T;
    }
};
}  // namespace detail

// Singleton<T>: one T. Singleton<TManager, TBase>: one TManager with a table of TBase by id.
template <class T, class TBase = void>
class Singleton {
public:
    static T* instance() { return OneOf<T, detail::MakePlain>::Get(); }

    static void Add(int32_t paramUID, TBase paramBase) {
        if (!Table().emplace(paramUID, std::move(paramBase)).second) throw std::invalid_argument("the id is taken");
    }
    static TBase* Find(int32_t paramUID) {
        auto found = Table().find(paramUID);
        return found == Table().end() ? nullptr : &found->second;
    }
    static void Remove(int32_t paramUID) { Table().erase(paramUID); }
    static void RemoveAll() { Table().clear(); }

private:
    static auto& Table() {
        static std::unordered_map<int32_t, TBase> hashTable;
        return hashTable;
    }
};

template <class T>
class Singleton<T, void> {
public:
    static T* instance() { return OneOf<T, detail::MakePlain>::Get(); }
    static T* Existing() { return OneOf<T, detail::MakePlain>::Existing(); }
    static void Drop() { OneOf<T, detail::MakePlain>::Drop(); }
};
