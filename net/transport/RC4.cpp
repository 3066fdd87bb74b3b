/*
 * Keeps the RC4 key tables for the whole process and runs the cipher over payloads. AddProcessKey
 * turns a key into a table once, and Encrypt copies one table under the lock and then works
 * outside it.
 */
#include "net/transport/RC4.h"

#include <array>
#include <mutex>
#include <utility>
#include <vector>

namespace QvNet {

namespace {

using Schedule = std::array<uint8_t, 256>;

struct Keys {
    std::mutex lock;
    std::vector<Schedule> list;
    size_t next = 0;
} keys;

}  // namespace

void RC4::AddProcessKey(std::string_view key) {
    if (key.empty()) return;
    Schedule s;
    for (int i = 0; i < 256; ++i) s[size_t(i)] = uint8_t(i);
    uint8_t j = 0;
    for (size_t i = 0; i < 256; ++i) {
        // Shorter keys repeat. With "Key" the first round gives j = 0 + 0 + 75, so places 0 and 75
        // swap.
        j = uint8_t(j + s[i] + uint8_t(key[i % key.size()]));
        std::swap(s[i], s[j]);
    }
    std::lock_guard guard(keys.lock);
    keys.list.push_back(s);
}

void RC4::ClearProcessKey() {
    std::lock_guard guard(keys.lock);
    keys.list.clear();
    keys.next = 0;
}

bool RC4::Encrypt(std::span<uint8_t> data) {
    Schedule s;
    {
        std::lock_guard guard(keys.lock);
        if (keys.list.empty()) return false;
        if (keys.next >= keys.list.size()) keys.next = 0;
        s = keys.list[keys.next++];
    }
    // The byte type wraps both indices at 256.
    uint8_t i = 0, j = 0;
    for (uint8_t& byte : data) {
        const uint8_t a = s[++i];
        j = uint8_t(j + a);
        const uint8_t b = s[j];
        s[i] = b;
        s[j] = a;
        byte ^= s[uint8_t(a + b)];
    }
    return true;
}

}  // namespace QvNet
