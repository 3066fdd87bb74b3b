#pragma once
#include <bit>
#include <cstdint>
#include <initializer_list>
#include <iterator>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

namespace platform {

// Spreads keys of all kinds: numbers, enumerations, texts, pairs and tuples of them, types with a Hash().
template <class K>
uint64_t HashOf(const K& key) {
    constexpr uint64_t kSpread = 0x9E3779B97F4A7C15u;
    if constexpr (std::is_integral_v<K> || std::is_enum_v<K>)
        return uint64_t(key) * kSpread;
    else if constexpr (std::is_convertible_v<const K&, std::string_view>)
        return std::hash<std::string_view>{}(key)*kSpread;
    else if constexpr (requires { key.Hash(); })
        return uint64_t(key.Hash()) * kSpread;
    else if constexpr (requires { std::tuple_size<K>::value; })
        return std::apply(
            [](const auto&... part) {
                uint64_t hash = 0;
                ((hash = (std::rotl(hash, 23) ^ HashOf(part)) * kSpread), ...);
                return hash;
            },
            key);
    else
        return std::hash<K>{}(key)*kSpread;
}

// A map that is walked in the order of insertion; a place freed by a removal is taken by the next insertion.
//
//     for (auto& [id, mail] : mails) ...
//     if (Mail* mail = mails.Find(id)) ...
//
// Entries never move, so a pointer to a value stays good until that value is removed. Entries may be added and removed
// while the map is walked.
template <class K, class V>
class OrderedMap {
    static constexpr uint32_t kEnd = ~0u;
    static constexpr uint32_t kFirstBlock = 4;

    struct Entry {
        Entry* next;  // in its bucket, or the next free place
        uint32_t hash;
        bool used;
        alignas(std::pair<const K, V>) unsigned char pair[sizeof(std::pair<const K, V>)];
        auto& Pair() { return *reinterpret_cast<std::pair<const K, V>*>(pair); }
    };

public:
    using key_type = K;
    using mapped_type = V;
    using value_type = std::pair<const K, V>;
    // Texts are looked up by std::string_view or a literal, without making a std::string.
    using Key = std::conditional_t<std::is_convertible_v<const K&, std::string_view>, std::string_view, const K&>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<value_type> list) {
        for (const auto& [key, value] : list) Set(key, value);
    }
    OrderedMap(const OrderedMap& other) {
        for (const auto& [key, value] : other) Set(key, value);
    }
    OrderedMap(OrderedMap&& other) noexcept { Swap(other); }
    OrderedMap& operator=(OrderedMap other) noexcept {
        Swap(other);
        return *this;
    }
    ~OrderedMap() {
        for (auto& pair : *this) pair.~value_type();
        for (size_t i = 0; i < blocks.size(); ++i) std::allocator<Entry>().deallocate(blocks[i], kFirstBlock << i);
    }

    int Count() const { return count; }
    bool IsEmpty() const { return count == 0; }

    V* Find(Key key) {
        Entry* found = Locate(key, Hash(key));
        return found ? &found->Pair().second : nullptr;
    }
    const V* Find(Key key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    bool Contains(Key key) const { return Find(key) != nullptr; }
    // A copy of the value, or what to take instead.
    V Get(Key key, V otherwise = V()) const {
        const V* found = Find(key);
        return found ? *found : otherwise;
    }

    // Makes the value when it is missing.
    V& operator[](Key key) { return *Place(key).first; }
    // Changes nothing when the key is there; answers whether it was added.
    template <class... A>
    bool Add(Key key, A&&... value) {
        return Place(key, std::forward<A>(value)...).second;
    }
    // Adds or replaces.
    template <class U = V>
    V& Set(Key key, U&& value) {
        auto [place, added] = Place(key, std::forward<U>(value));
        if (!added) *place = std::forward<U>(value);
        return *place;
    }

    bool Remove(Key key) {
        uint64_t hash = Hash(key);
        if (!count) return false;
        for (Entry** link = &Bucket(hash); Entry* entry = *link; link = &entry->next) {
            if (entry->hash != uint32_t(hash) || !(entry->Pair().first == key)) continue;
            *link = entry->next;
            entry->used = false;
            --count;
            ++ending;
            entry->Pair().~value_type();  // may use this map
            --ending;
            entry->next = firstFree;
            firstFree = entry;
            return true;
        }
        return false;
    }
    // Removes what the condition holds for; answers how many.
    template <class Condition>
    int RemoveIf(Condition condition) {
        int before = count;
        for (auto& [key, value] : *this)
            if (condition(key, value)) Remove(key);
        return before - count;
    }

    void Clear() {
        RemoveIf([](auto&, auto&) { return true; });
        if (count || ending) return;  // the end of a value added some, or called this
        top = 0;
        firstFree = nullptr;
    }

    void Swap(OrderedMap& other) noexcept {
        blocks.swap(other.blocks);
        buckets.swap(other.buckets);
        std::swap(top, other.top);
        std::swap(firstFree, other.firstFree);
        std::swap(count, other.count);
    }

    template <class Pair>
    class Walk {
    public:
        using iterator_category = std::forward_iterator_tag;
        using value_type = std::remove_const_t<Pair>;
        using difference_type = std::ptrdiff_t;
        using pointer = Pair*;
        using reference = Pair&;

        Walk() = default;
        Walk(const OrderedMap* map, uint32_t at) : map(map), at(at), entry(at < map->top ? map->At(at) : nullptr) {
            SkipFreed();
        }
        operator Walk<const Pair>() const { return {map, at}; }
        Pair& operator*() const { return entry->Pair(); }
        Pair* operator->() const { return &**this; }
        Walk& operator++() {
            Step();
            SkipFreed();
            return *this;
        }
        Walk operator++(int) {
            Walk before = *this;
            ++*this;
            return before;
        }
        // The end moves when something is added on the way.
        bool operator==(const Walk& other) const { return at == other.at || (IsAtEnd() && other.IsAtEnd()); }

    private:
        bool IsAtEnd() const { return !map || at >= map->top; }
        void Step() {
            ++at;
            if (!std::has_single_bit(at + kFirstBlock))
                ++entry;
            else if (at < map->top)
                entry = map->At(at);  // the first of the next block
        }
        void SkipFreed() {
            while (at < map->top && !entry->used) Step();
        }
        const OrderedMap* map = nullptr;
        uint32_t at = 0;
        Entry* entry = nullptr;
    };
    using iterator = Walk<value_type>;
    using const_iterator = Walk<const value_type>;

    iterator begin() { return {this, 0}; }
    iterator end() { return {this, kEnd}; }
    const_iterator begin() const { return {this, 0}; }
    const_iterator end() const { return {this, kEnd}; }

private:
    static uint64_t Hash(Key key) { return HashOf(key); }

    // Block b holds kFirstBlock << b entries.
    Entry* At(uint32_t index) const {
        uint32_t shifted = index + kFirstBlock;
        int block = std::bit_width(shifted) - std::bit_width(kFirstBlock);
        return &blocks[block][shifted - (kFirstBlock << block)];
    }
    Entry*& Bucket(uint64_t hash) { return buckets[(hash >> 32) & (buckets.size() - 1)]; }

    Entry* Locate(Key key, uint64_t hash) {
        if (!count) return nullptr;
        Entry* entry = Bucket(hash);
        while (entry && (entry->hash != uint32_t(hash) || !(entry->Pair().first == key))) entry = entry->next;
        return entry;
    }

    template <class... A>
    std::pair<V*, bool> Place(Key key, A&&... value) {
        uint64_t hash = Hash(key);
        if (Entry* found = Locate(key, hash)) return {&found->Pair().second, false};
        if (!firstFree && top == Capacity()) Grow();
        Entry* entry = firstFree ? firstFree : At(top);
        new (entry->pair) value_type(std::piecewise_construct, std::forward_as_tuple(key),
                                     std::forward_as_tuple(std::forward<A>(value)...));
        if (firstFree)
            firstFree = entry->next;
        else
            ++top;
        Join(entry, hash);
        entry->used = true;
        ++count;
        return {&entry->Pair().second, true};
    }
    void Join(Entry* entry, uint64_t hash) {
        Entry*& bucket = Bucket(hash);
        entry->hash = uint32_t(hash);
        entry->next = bucket;
        bucket = entry;
    }

    uint32_t Capacity() const { return uint32_t((kFirstBlock << blocks.size()) - kFirstBlock); }
    // Only when every place is taken, be it by a value that is being destroyed.
    void Grow() {
        blocks.reserve(blocks.size() + 1);
        std::vector<Entry*> wider(2 * kFirstBlock << blocks.size());
        blocks.push_back(std::allocator<Entry>().allocate(kFirstBlock << blocks.size()));
        buckets.swap(wider);
        for (uint32_t at = 0; at < top; ++at)
            if (At(at)->used) Join(At(at), Hash(At(at)->Pair().first));
    }

    std::vector<Entry*> blocks;
    std::vector<Entry*> buckets;
    uint32_t top = 0;  // places ever used
    Entry* firstFree = nullptr;
    int count = 0, ending = 0;  // values, and those that are being destroyed
};

}  // namespace platform
