#pragma once
#include <memory>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "libs/common/ArrayHelper.h"
#include "libs/common/Singletons.h"
#include "platform/base/Log.h"

// Arrays for reuse, by their exact length. What Get gives out is the caller's until Free takes it back.
template <class T>
class ArrayPool : public LazySingleton<ArrayPool<T>>, public ISingleton {
public:
    using Array = std::unique_ptr<std::vector<T>>;

    void Initialize() override { mActiveArrays.reserve(30); }
    Array Get(int arraySize) {
        auto& pool = mPools[arraySize];
        Array array;
        if (pool.empty()) {
            array = std::make_unique<std::vector<T>>(size_t(arraySize));
        } else {
            array = std::move(pool.back());
            pool.pop_back();
        }
        mActiveArrays.insert(array.get());
        return array;
    }
    // Only an array that Get gave out is kept; it comes back with every element reset.
    void Free(Array array) {
        if (!array || !mActiveArrays.erase(array.get())) return;
        size_t length = array->size();
        array->assign(length, T());
        mPools[int(length)].push_back(std::move(array));
    }
    Array Copy(const std::vector<T>& source) {
        Array array = Get(int(source.size()));
        ArrayHelper::Copy(source, *array, source.size());
        return array;
    }
    void Destroy() { mPools.clear(); }

private:
    std::unordered_map<int, std::vector<Array>> mPools;
    std::unordered_set<const std::vector<T>*> mActiveArrays;
};

struct IPoolable {
    virtual ~IPoolable() = default;
    virtual void Clear() = 0;
};

// Records for reuse; each is cleared when it comes back.
template <class T>
class ReferenceObjectPool : public LazySingleton<ReferenceObjectPool<T>>, public ISingleton {
public:
    void Initialize() override { mPool.reserve(30); }
    std::unique_ptr<T> Get() {
        if (mPool.empty()) {
            auto made = std::make_unique<T>();
            made->Clear();
            return made;
        }
        auto taken = std::move(mPool.back());
        mPool.pop_back();
        return taken;
    }
    void Free(std::unique_ptr<T> old) {
        if (!old) {
            platform::Log::Error("Pools", "[CustomMsg] [ReferenceObjectPool::Free] The parameter is null.");
            return;
        }
        old->Clear();
        mPool.push_back(std::move(old));
    }
    void Destroy() { mPool.clear(); }

private:
    std::vector<std::unique_ptr<T>> mPool;
};
