/*
 * Times decoding and encoding of the same bytes by both runtimes, for four message classes. Speed
 * fills a message, checks that the two sides agree on it, and lets Compare take the medians of
 * alternating runs that Time measures. The ratios also go into the sums decodeLog and encodeLog,
 * with their number in cases, and Average makes the overall figures of them, so it has to run
 * after the others.
 */
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <memory>

#include "message_character.pb.h"
#include "message_contents.pb.h"
#include "message_world.pb.h"
#include "protocol/TestFill.h"
#include "protocol/message_character.h"
#include "protocol/message_contents.h"
#include "protocol/message_world.h"
#include "protocol/wire/Encoder.h"

// How many times as fast as the common runtime's generated code we read and write. Each figure is the ratio of two
// medians of 21 runs, ours and theirs in turn, so that a busy machine slows both.
namespace {

using Clock = std::chrono::steady_clock;
constexpr int runs = 21;
double decodeLog = 0, encodeLog = 0;  // of the ratios so far
int cases = 0;

template <class F>
double Time(int count, const F& work) {
    auto start = Clock::now();
    for (int i = 0; i < count; ++i) work();
    return std::chrono::duration<double, std::nano>(Clock::now() - start).count() / count;
}

struct Medians {
    double ours, theirs;
};

template <class O, class T>
Medians Compare(size_t size, const O& ours, const T& theirs) {
    std::vector<double> a, b;
    // Small messages are repeated more often, so that a run is long enough to measure: 200 bytes
    // give 10001 calls, several million bytes just one.
    int count = int(3000000 / (size + 100)) + 1;
    for (int i = 0; i < runs; ++i) {
        a.push_back(Time(count, ours));
        b.push_back(Time(count, theirs));
    }
    // Only the middle element has to be in its place, so a full sort isn't needed. With 21 runs it
    // is the one at index 10.
    std::ranges::nth_element(a, a.begin() + runs / 2);
    std::ranges::nth_element(b, b.begin() + runs / 2);
    return {a[runs / 2], b[runs / 2]};
}

template <class Ours, class Theirs>
void Speed(benchmark::State& state, int list) {
    protocol::Filler filler(1);
    filler.longestList = list;
    filler.optionalPercent = 70;
    std::string bytes = filler.Fill(Ours::descriptor);

    // Taken after bytes is filled and again before theirs exists, so the difference is the heap
    // that our decoded message holds.
    size_t before = mallinfo2().uordblks;
    auto ours = protocol::New<Ours>();
    ours->Decode(bytes);
    size_t after = mallinfo2().uordblks;
    Theirs theirs;
    protocol::Encoder encoder;
    std::string out;
    // After this error the loop below doesn't run, and the class adds nothing to the averages.
    if (!theirs.ParseFromString(bytes) || encoder.Encode(*ours) != bytes) state.SkipWithError("They disagree.");

    for (auto _ : state) {
        // Each call decodes into a new message, so both sides pay for allocating and freeing it.
        // Encoding uses the same encoder and the same string throughout.
        Medians decode = Compare(
            bytes.size(), [&] { protocol::New<Ours>()->Decode(bytes); },
            [&] { std::make_unique<Theirs>()->ParseFromString(bytes); });
        Medians encode = Compare(
            bytes.size(), [&] { benchmark::DoNotOptimize(encoder.Encode(*ours)); },
            [&] { theirs.SerializeToString(&out); });
        state.counters["bytes"] = double(bytes.size());
        state.counters["memory"] = double(after - before);
        state.counters["decode_ns"] = decode.ours;
        // Above 1 means that ours is faster: 300 ns for theirs and 100 for ours give 3.
        state.counters["decode_x"] = decode.theirs / decode.ours;
        state.counters["encode_ns"] = encode.ours;
        state.counters["encode_x"] = encode.theirs / encode.ours;
        decodeLog += std::log(decode.theirs / decode.ours);
        encodeLog += std::log(encode.theirs / encode.ours);
        ++cases;
    }
}

void Average(benchmark::State& state) {
    for (auto _ : state) {
        // This is the geometric mean, which suits ratios: 2 and 8 give 4, and 2 and 0.5 cancel out
        // to 1.
        state.counters["decode_x"] = std::exp(decodeLog / cases);
        state.counters["encode_x"] = std::exp(encodeLog / cases);
    }
}

using namespace projectvosk_messages;
namespace theirs = peer::projectvosk_messages;
void Login(benchmark::State& state) { Speed<ResCharacterLogin, theirs::ResCharacterLogin>(state, 60); }
void Actors(benchmark::State& state) { Speed<NotiAddActor, theirs::NotiAddActor>(state, 50); }
void Move(benchmark::State& state) { Speed<NotiActorMove, theirs::NotiActorMove>(state, 1); }
void Ranking(benchmark::State& state) { Speed<ResGetRanking, theirs::ResGetRanking>(state, 100); }
// Compare repeats the work itself, so one iteration is enough, and it enters each class into the
// sums once. Average is registered last because it reads them.
BENCHMARK(Login)->Iterations(1);
BENCHMARK(Actors)->Iterations(1);
BENCHMARK(Move)->Iterations(1);
BENCHMARK(Ranking)->Iterations(1);
BENCHMARK(Average)->Iterations(1);

}  // namespace
