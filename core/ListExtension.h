#pragma once
#include <algorithm>
#include <vector>

#include "platform/math/Random.h"

class IListExtension {
public:
    // Replaces the first element that matches, or appends.
    template <class T, class Predicate>
    static void ChangeOrAdd(std::vector<T>& list, Predicate predicate, std::type_identity_t<T> data) {
        auto found = std::find_if(list.begin(), list.end(), predicate);
        if (found == list.end())
            list.push_back(std::move(data));
        else
            *found = std::move(data);
    }
    template <class T>
    static void Shuffle(std::vector<T>& list) {
        for (int i = 1; i < int(list.size()); ++i) Swap(list, i - 1, platform::Random::Range(i - 1, int(list.size())));
    }
    template <class T>
    static void Swap(std::vector<T>& list, int a, int b) {
        std::swap(list[size_t(a)], list[size_t(b)]);
    }
};

class ListExtension {
public:
    // Whether a list has no such place.
    template <class T>
    static bool isOverFlowList(const std::vector<T>& list, size_t idx) {
        return idx >= list.size();
    }
    // Calls action(index, element) from the last element to the first; it may remove that one and later ones.
    template <class T, class Action>
    static void InverseFor(std::vector<T>& list, Action action) {
        for (size_t i = list.size(); i-- > 0;) {
            if (i >= list.size()) continue;
            T element = list[i];  // stays good when the action removes it
            action(int(i), element);
        }
    }
};
