#pragma once
#include <algorithm>
#include <stdexcept>
#include <vector>

#include "platform/math/Random.h"

struct ArrayHelper {
    template <class T>
    static void Copy(const std::vector<T>& source, std::vector<T>& dest, size_t length) {
        if (length > source.size() || length > dest.size()) throw std::out_of_range("an array is shorter than that");
        std::copy_n(source.begin(), length, dest.begin());
    }
    // Every order is as likely. `random` draws a number from 0 up to, not including, the one that it is given.
    template <class T>
    static void Shuffle(auto&& random, std::vector<T>& array) {
        for (size_t n = array.size(); n > 1; --n) std::swap(array[size_t(random(int(n)))], array[n - 1]);
    }
    template <class T>
    static void Shuffle(std::vector<T>& array) {
        Shuffle([](int end) { return platform::Random::Range(0, end); }, array);
    }
};
