#include "libs/common/QVUIDUtility.h"

#include <algorithm>
#include <stdexcept>

#include "platform/math/Random.h"

namespace {

// The plain characters must stand first: without the special ones, Generate draws from just the
// first kPlain.
constexpr char characterPool[] =
    "abcdefghjklmnopqrstuvwxyz"
    "ABCDEFGHIJKLMNPQRSTUVWXY"
    "0123456789"
    "~`!@#$%^&*()_-+=[{]}<>,.?/:;";
constexpr int kPlain = 25 + 24 + 10, kAll = int(sizeof characterPool) - 1;

}  // namespace

std::string QVUIDUtility::Generate(bool useSpecial, int length) {
    if (length < 0) throw std::overflow_error("a text can't have a negative length");
    std::string id(size_t(length), ' ');
    for (char& c : id) c = characterPool[platform::Random::Range(0, useSpecial ? kAll : kPlain)];
    return id;
}

int32_t QVUIDUtility::GenerateInt(int length) {
    int64_t number = 0;
    // Leading zeros count as digits, so 0, 0, 7 gives 7. Twelve digits fit into 64 bits; from ten
    // on the result can exceed int32_t and throws.
    for (int i = std::clamp(length, 1, 12); i > 0; --i) number = number * 10 + platform::Random::Range(0, 10);
    if (number > INT32_MAX) throw std::overflow_error("the number is too large");
    return int32_t(number);
}
