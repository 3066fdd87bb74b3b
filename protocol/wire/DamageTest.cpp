#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>

#include "protocol/Registry.h"
#include "protocol/TestFill.h"

using namespace protocol;

static uint64_t seed;
static void PrintSeed() { std::fprintf(stderr, "To repeat it: PACKET_SEED=%llu\n", (unsigned long long)seed); }

#if __has_feature(address_sanitizer)
extern "C" void __sanitizer_set_death_callback(void (*)());
// Each exception would search the kept stack frames, which takes three times as long as all the rest.
extern "C" const char* __asan_default_options() { return "detect_stack_use_after_return=0"; }
#else
static void __sanitizer_set_death_callback(void (*)()) {}
#endif

namespace {

// A small generator that is quick to seed.
struct Dice {
    uint64_t state;
    uint64_t Below(uint64_t limit) {
        uint64_t z = state += 0x9E3779B97F4A7C15;
        z = (z ^ z >> 30) * 0xBF58476D1CE4E5B9;
        z = (z ^ z >> 27) * 0x94D049BB133111EB;
        return (z ^ z >> 31) % limit;
    }
};

void Damage(std::string& bytes, Dice& dice) {
    for (uint64_t times = 1 + dice.Below(3); times && !bytes.empty(); --times) {
        size_t at = dice.Below(bytes.size());
        switch (dice.Below(5)) {
            case 0:
                bytes[at] ^= char(1 << dice.Below(8));
                break;
            case 1:
                bytes[at] = char(dice.Below(2) ? 255 : dice.Below(256));
                break;
            case 2:
                bytes.resize(at);
                break;
            case 3:
                bytes.insert(at, 1 + dice.Below(12), char(dice.Below(2) ? 255 : dice.Below(256)));
                break;
            case 4:
                bytes.erase(at, 1 + dice.Below(12));
                break;
        }
    }
}

}  // namespace

// Whatever arrives ends in a message or an error, and what could be read and written once stays the same from then on.
TEST(Wire, SurvivesAMillionDamagedMessages) {
    std::vector<std::pair<const Class*, std::string>> whole;
    Filler filler(1);
    filler.longestList = 1;
    for (const KnownType& type : knownTypes)
        if (type.message) whole.emplace_back(type.message, filler.Fill(*type.message));

    const char* given = std::getenv("PACKET_SEED");
    uint64_t first = given ? std::strtoull(given, nullptr, 10) : std::random_device()();
    uint64_t count = given ? 1 : 1000000;
    uint64_t read = 0;
    __sanitizer_set_death_callback(PrintSeed);
    for (seed = first; seed < first + count; ++seed) {
        Dice dice{seed};
        auto [type, bytes] = whole[dice.Below(whole.size())];
        Damage(bytes, dice);
        try {
            Shared<Message> message(type->make());
            message->Decode(bytes);
            ++read;
            std::string written = message->Encode();
            Shared<Message> again(type->make());
            again->Decode(written);
            if (again->Encode() != written) ADD_FAILURE() << type->name << " changed", PrintSeed();
        } catch (const WireError&) {
        }
    }
    __sanitizer_set_death_callback(nullptr);
    if (!given) EXPECT_GT(read, count / 20);
}
