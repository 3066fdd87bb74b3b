/*
 * Helpers for adding, removing and searching by predicate in an ordered map, and a two-level map
 * made by nesting one ordered map in another. The searches test their predicate for null first, so
 * an empty std::function gives a logged error and an empty result instead of an exception. In the
 * two-level map a write makes the inner map on demand, while reads go through a lookup that may
 * give null.
 */
#pragma once
#include <vector>

#include "platform/base/Log.h"
#include "platform/base/OrderedMap.h"

// Everyday work on maps, which are walked in their own order.
class DictionaryExtension {
public:
    // An existing key gets the value only when asked.
    template <class K, class V>
    static void ContainsKeyAdd(platform::OrderedMap<K, V>& dic, const std::type_identity_t<K>& key,
                               std::type_identity_t<V> value, bool isContainsAddValue) {
        if (isContainsAddValue)
            dic.Set(key, std::move(value));
        else
            dic.Add(key, std::move(value));
    }
    template <class K, class V>
    static void ContainsKeyRemove(platform::OrderedMap<K, V>& dic, const std::type_identity_t<K>& key) {
        dic.Remove(key);
    }

    // The first value that matches, or the type's default.
    template <class K, class V, class Match>
    static V Find(const platform::OrderedMap<K, V>& dic, const Match& match) {
        if (IsMissing(match, "(Find)")) return V();
        for (const auto& [key, value] : dic)
            if (match(value)) return value;
        return V();
    }
    template <class K, class V, class Match>
    static std::vector<V> FindListAll(const platform::OrderedMap<K, V>& dic, const Match& match) {
        std::vector<V> found;
        if (IsMissing(match, "(FindListAll)")) return found;
        for (const auto& [key, value] : dic)
            if (match(value)) found.push_back(value);
        return found;
    }

private:
    template <class Match>
    static bool IsMissing(const Match& match, const char* operation) {
        // A lambda without captures also converts to bool, through its function pointer, and the
        // emptiness test keeps it out of this check. What gets in can really be null, such as a
        // function pointer or a std::function.
        if constexpr (!std::is_empty_v<Match> && std::is_constructible_v<bool, const Match&>) {
            if (match) return false;
            platform::Log::Error("DictionaryExtension", "{}ArgumentNullException: Value cannot be null.", operation);
            return true;
        }
        return false;
    }
};

// A map of maps. An inner map stays, empty or not, until AllClear.
template <class K1, class K2, class V>
class DictionaryMulty {
public:
    // Null for an unknown first key: unlike the operator of std::map this one adds nothing.
    platform::OrderedMap<K2, V>* operator[](const K1& key1) { return Dic.Find(key1); }
    V Get(const K1& key1, const K2& key2) const {
        const auto* inner = Dic.Find(key1);
        return inner ? inner->Get(key2) : V();
    }
    bool ContainsKey(const K1& key1) const { return Dic.Contains(key1); }
    bool ContainsMultyKey(const K1& key1, const K2& key2) const {
        const auto* inner = Dic.Find(key1);
        return inner && inner->Contains(key2);
    }
    void ContainsKeyAdd(const K1& key1, const K2& key2, V value) { Dic[key1].Set(key2, std::move(value)); }
    // Afterwards ContainsKey(key1) still holds, while ContainsMultyKey fails for each second key.
    void Clear(const K1& key1) {
        if (auto* inner = Dic.Find(key1)) inner->Clear();
    }
    void AllClear() { Dic.Clear(); }

    platform::OrderedMap<K1, platform::OrderedMap<K2, V>> Dic;
};
