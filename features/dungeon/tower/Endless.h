#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "core/EventListner.h"
#include "platform/time/DateTime.h"

struct Stage_InfiniteTowerTable;

namespace events {
// Floors, store or explorations have changed.
inline const Event<> EndlessTowerContentUpdate{"EndlessTowerContentUpdate"};
}  // namespace events

// The endless tower: each cleared floor has a store gather more of some resources, until it is full.
namespace Endless {

const Stage_InfiniteTowerTable* ClearedFloor();  // the last one; null before the first
const Stage_InfiniteTowerTable* NextFloor();     // the top floor stays it
bool IsTopCleared();
void LookAtNextFloor();  // its badge goes until tomorrow

struct Resource {
    uint32_t item = 0;
    int64_t amount = 0;  // each period
};
std::vector<Resource> ResourcesOf(const Stage_InfiniteTowerTable* floor);  // nothing of each without one
platform::TimeSpan Period();
platform::TimeSpan FullAfter(const Stage_InfiniteTowerTable* floor);  // the store, once that floor is cleared
std::string Duration(platform::TimeSpan span);
std::string PerPeriod(const char* title);  // "Stock (every 10 min)"
uint32_t AbyssResource();                  // which explorations cost
int64_t MostAbyssResource();

struct Store {
    platform::TimeSpan gathered, whole;  // whole: when it is full
    int64_t Periods() const;
    double Share() const;
};
Store StoreNow();

// ---- at once, without waiting
struct Instant {
    int64_t periods = 0;
    int used = 0, free = 0, most = 0;  // today
    uint32_t item = 0;                 // what the next costs; 0: nothing
    uint64_t count = 0;
    bool isKnown = true;  // otherwise the tables have no price
};
Instant InstantNow();

}  // namespace Endless
