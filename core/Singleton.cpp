/*
 * Lists the drop functions of living singletons in the order they were made, and drops them from
 * the end.
 */
#include "core/Singleton.h"

#include <algorithm>
#include <vector>

static std::vector<void (*)()>& Drops() {
    // Never deleted, so that it can still be used while static objects are destroyed.
    static auto& drops = *new std::vector<void (*)()>;
    return drops;
}

std::recursive_mutex& Singletons::Mutex() {
    static auto& mutex = *new std::recursive_mutex;
    return mutex;
}

void Singletons::Made(void (*drop)()) { Drops().push_back(drop); }
void Singletons::Dropped(void (*drop)()) { std::erase(Drops(), drop); }

void Singletons::DropAll() {
    // Each drop function locks this mutex again, hence a recursive one, and takes itself off the
    // list, which ends the loop.
    std::lock_guard lock(Mutex());
    while (!Drops().empty()) Drops().back()();
}
