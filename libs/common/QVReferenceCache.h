#pragma once
#include <deque>
#include <memory>

#include "platform/base/Callback.h"
#include "platform/base/OrderedMap.h"

// Whatever number or enumeration member names a package.
using QVReferenceKey = int64_t;

class QVIReferenceable {
public:
    virtual ~QVIReferenceable() = default;
    virtual QVReferenceKey referenceKey() const = 0;
    virtual int referenceCount() const = 0;
    virtual void Clear() = 0;
};

// Idle objects for reuse, the oldest first. T is a reference that can be none; the objects belong to others.
template <class T>
class QVReferencePackage : public QVIReferenceable {
public:
    using Create = platform::Callback<T(QVReferenceKey)>;
    using Moved = platform::Callback<void(const T&, QVReferenceKey)>;

    QVReferencePackage(QVReferenceKey referenceKey, Create callbackCreate, Moved callbackPushed, Moved callbackPoped)
        : callbackPushed(std::move(callbackPushed)),
          callbackPoped(std::move(callbackPoped)),
          callbackCreate(std::move(callbackCreate)),
          key(referenceKey) {}

    virtual void PushReference(T obj) {
        cachedReferences.push_back(obj);
        if (callbackPushed) callbackPushed(obj, key);
    }
    // Makes one when there is none left, or the oldest is gone.
    virtual T PopReference() {
        T taken{};
        if (!cachedReferences.empty()) {
            taken = cachedReferences.front();
            cachedReferences.pop_front();
        }
        if (!taken && callbackCreate) taken = callbackCreate(key);
        if (taken && callbackPoped) callbackPoped(taken, key);
        return taken;
    }
    void Clear() override { cachedReferences.clear(); }

    QVReferenceKey referenceKey() const override { return key; }
    int referenceCount() const override { return int(cachedReferences.size()); }

    Moved callbackPushed, callbackPoped;
    Create callbackCreate;

private:
    std::deque<T> cachedReferences;
    QVReferenceKey key;
};

class QVReferenceCache {
public:
    // A key that is taken keeps its package.
    void CreatePackage(QVReferenceKey packageKey, std::unique_ptr<QVIReferenceable> cacheData) {
        referencePackage.Add(packageKey, std::move(cacheData));
    }
    bool ContainsPackage(QVReferenceKey packageKey) const { return referencePackage.Contains(packageKey); }
    template <class TReferenceable>
    TReferenceable* GetPackage(QVReferenceKey packageKey) const {
        const auto* found = referencePackage.Find(packageKey);
        return found ? dynamic_cast<TReferenceable*>(found->get()) : nullptr;
    }
    // Packages are cleared before they go.
    void RemovePackage(QVReferenceKey packageKey) {
        auto* found = referencePackage.Find(packageKey);
        if (!found) return;
        const std::unique_ptr<QVIReferenceable> removed = std::move(*found);
        referencePackage.Remove(packageKey);
        removed->Clear();
    }

    // Without a package for such objects a pushed one is dropped, and none is popped.
    template <class T>
    void PushReference(QVReferenceKey packageKey, T obj) const {
        if (auto* package = GetPackage<QVReferencePackage<T>>(packageKey)) package->PushReference(std::move(obj));
    }
    template <class T>
    T PopReference(QVReferenceKey packageKey) const {
        auto* package = GetPackage<QVReferencePackage<T>>(packageKey);
        return package ? package->PopReference() : T{};
    }
    void Clear() {
        for (auto& [key, package] : referencePackage) package->Clear();
        referencePackage.Clear();
    }

private:
    platform::OrderedMap<QVReferenceKey, std::unique_ptr<QVIReferenceable>> referencePackage;
};
