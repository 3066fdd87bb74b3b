#pragma once
#include <algorithm>
#include <cstddef>
#include <vector>

namespace QvNet {

// The growable list of the transport: 32 places at first, doubled when full, and used as a stack by the buffer pool.
template <class T>
class QvList {
public:
    T& operator[](int i) { return items[size_t(i)]; }
    const T& operator[](int i) const { return items[size_t(i)]; }
    int size() const { return int(items.size()); }
    int capacity() const { return int(items.capacity()); }
    auto begin() const { return items.begin(); }
    auto end() const { return items.end(); }

    void Add(T item) {
        AllocateMore();
        items.push_back(std::move(item));
    }
    // At or past the end it appends.
    void Insert(int index, T item) {
        AllocateMore();
        items.insert(items.begin() + std::min(index, size()), std::move(item));
    }
    bool Contains(const T& item) const { return std::find(items.begin(), items.end(), item) != items.end(); }
    bool Remove(const T& item) {
        auto found = std::find(items.begin(), items.end(), item);
        if (found == items.end()) return false;
        items.erase(found);
        return true;
    }
    void RemoveAt(int index) {
        if (index < size()) items.erase(items.begin() + index);
    }
    // The last item, or an empty value.
    T Pop() {
        if (items.empty()) return T();
        T last = std::move(items.back());
        items.pop_back();
        return last;
    }
    // Equal items keep their order.
    template <class Compare>
    void Sort(Compare comparer) {
        std::stable_sort(items.begin(), items.end(), [&](const T& a, const T& b) { return comparer(a, b) < 0; });
    }
    const std::vector<T>& ToArray() {
        items.shrink_to_fit();
        return items;
    }
    void Clear() { items.clear(); }  // keeps the storage
    void Release() { std::vector<T>().swap(items); }

private:
    void AllocateMore() {
        if (items.size() == items.capacity()) items.reserve(std::max<size_t>(32, 2 * items.capacity()));
    }
    std::vector<T> items;
};

}  // namespace QvNet
