#pragma once
#include <stdexcept>

#include "platform/base/OrderedMap.h"

// A map addressed by two keys. A first key goes with its last value.
template <class K1, class K2, class V>
class QVMultipleKeyDictionary {
public:
    // As a map of maps it can be stored, too.
    using key_type = K1;
    using mapped_type = platform::OrderedMap<K2, V>;
    mapped_type& operator[](const K1& Key1) { return map[Key1]; }

    // False, changing nothing, when the pair has a value.
    bool Add(const K1& Key1, const K2& Key2, V Value) { return map[Key1].Add(Key2, std::move(Value)); }
    void Set(const K1& Key1, const K2& Key2, V Value) { map[Key1].Set(Key2, std::move(Value)); }
    // Throws std::out_of_range when the pair has none.
    V& At(const K1& Key1, const K2& Key2) {
        if (V* found = Find(Key1, Key2)) return *found;
        throw std::out_of_range("there is no value under these keys");
    }
    V* Find(const K1& Key1, const K2& Key2) {
        auto* inner = map.Find(Key1);
        return inner ? inner->Find(Key2) : nullptr;
    }
    bool TryGetValue(const K1& Key1, const K2& Key2, V& Value) {
        const V* found = Find(Key1, Key2);
        Value = found ? *found : V();
        return found;
    }
    bool ContainsKey(const K1& Key1) const { return map.Contains(Key1); }
    bool ContainsKey(const K1& Key1, const K2& Key2) const {
        const auto* inner = map.Find(Key1);
        return inner && inner->Contains(Key2);
    }
    bool Remove(const K1& Key1, const K2& Key2) {
        auto* inner = map.Find(Key1);
        if (!inner || !inner->Remove(Key2)) return false;
        if (inner->IsEmpty()) map.Remove(Key1);
        return true;
    }
    void Clear() { map.Clear(); }

    int majorKeyCount() const { return map.Count(); }
    int minorKeyCount() const {
        int count = 0;
        for (auto& [key, inner] : map) count += inner.Count();
        return count;
    }
    int Count() const { return majorKeyCount() + minorKeyCount(); }  // not the number of values alone

    // In the order of the first keys, then of the second ones.
    std::vector<V> Values() const {
        return Gather<V>([](const auto&, const auto& value) { return value; });
    }
    std::vector<K1> TMajorKeys() const {
        std::vector<K1> keys;
        for (auto& [key, inner] : map) keys.push_back(key);
        return keys;
    }
    // One that stands under two first keys is listed twice.
    std::vector<K2> TMinorKeys() const {
        return Gather<K2>([](const auto& key, const auto&) { return key; });
    }
    std::vector<K2> GetMinorKeysByMajorKey(const K1& Key1) const {
        std::vector<K2> keys;
        if (const auto* inner = map.Find(Key1))
            for (auto& [key, value] : *inner) keys.push_back(key);
        return keys;
    }

    // Pairs of a first key and its inner map.
    auto begin() const { return map.begin(); }
    auto end() const { return map.end(); }

private:
    template <class T, class Pick>
    std::vector<T> Gather(Pick pick) const {
        std::vector<T> gathered;
        for (auto& [major, inner] : map)
            for (auto& [minor, value] : inner) gathered.push_back(pick(minor, value));
        return gathered;
    }

    platform::OrderedMap<K1, mapped_type> map;
};
