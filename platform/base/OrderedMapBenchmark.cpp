/*
 * Times OrderedMap against std::unordered_map with the same templates, so both maps get the same
 * keys in the same order. Fill measures building a map, LookUp finding keys that are present and
 * Walk iterating, with 10,000 entries a round. Items processed are rounds times 10,000, which
 * makes the reported rates comparable between the maps.
 */
#include <benchmark/benchmark.h>

#include <string>
#include <unordered_map>

#include "platform/base/OrderedMap.h"

using namespace platform;

namespace {

// Gives distinct keys for the range used: the largest number, 9,999 * 7919 = 79,182,081, still
// fits 32 bits.
template <class K>
K KeyOf(uint32_t i) {
    if constexpr (std::is_integral_v<K>)
        return i * 7919;
    else
        return "Character_Name_" + std::to_string(i);
}

// Evens out the two interfaces: a map with Find is asked directly, and for the standard one the
// iterator becomes a pointer, null when the key is missing.
template <class Map>
const auto* Find(const Map& map, const auto& key) {
    if constexpr (requires { map.Find(key); }) {
        return map.Find(key);
    } else {
        auto found = map.find(key);
        return found == map.end() ? nullptr : &found->second;
    }
}

template <class Map, class K>
void Fill(benchmark::State& state) {
    for (auto _ : state) {
        // Made inside the timed loop, so a round also pays for building the keys and destroying
        // the map.
        Map map;
        for (uint32_t i = 0; i < 10'000; ++i) map[KeyOf<K>(i)] = int(i);
        benchmark::DoNotOptimize(map);
    }
    state.SetItemsProcessed(state.iterations() * 10'000);
}

template <class Map, class K>
void LookUp(benchmark::State& state) {
    Map map;
    // The keys are made before timing starts, so building strings doesn't count as look-up time.
    std::vector<K> keys;
    for (uint32_t i = 0; i < 10'000; ++i) {
        keys.push_back(KeyOf<K>(i));
        map[keys.back()] = int(i);
    }
    for (auto _ : state)
        for (const K& key : keys) benchmark::DoNotOptimize(Find(map, key));
    state.SetItemsProcessed(state.iterations() * 10'000);
}

template <class Map, class K>
void Walk(benchmark::State& state) {
    Map map;
    for (uint32_t i = 0; i < 10'000; ++i) map[KeyOf<K>(i)] = int(i);
    for (auto _ : state) {
        int64_t sum = 0;
        for (auto& [key, value] : map) sum += value;
        // Without a use of the sum the compiler could drop the whole walk.
        benchmark::DoNotOptimize(sum);
    }
    state.SetItemsProcessed(state.iterations() * 10'000);
}

using Ids = OrderedMap<uint32_t, int>;
using PeerIds = std::unordered_map<uint32_t, int>;
using Names = OrderedMap<std::string, int>;
using PeerNames = std::unordered_map<std::string, int>;

}  // namespace

BENCHMARK(Fill<Ids, uint32_t>);
BENCHMARK(Fill<PeerIds, uint32_t>);
BENCHMARK(LookUp<Ids, uint32_t>);
BENCHMARK(LookUp<PeerIds, uint32_t>);
BENCHMARK(LookUp<Names, std::string>);
BENCHMARK(LookUp<PeerNames, std::string>);
BENCHMARK(Walk<Ids, uint32_t>);
BENCHMARK(Walk<PeerIds, uint32_t>);
