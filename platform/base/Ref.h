#pragma once
#include <cstddef>
#include <cstdint>
#include <stdexcept>
#include <type_traits>
#include <vector>

namespace platform {

// Anything that others refer to and that can vanish under them: scene objects, components.
// A slot is reused; its generation tells the old owner from the new one. Main thread only.
class Entity {
public:
    Entity();
    Entity(const Entity&) = delete;
    Entity& operator=(const Entity&) = delete;
    virtual ~Entity();

    // The number by which logs and stored records tell one from another; never used twice in a process.
    uint64_t Id() const { return uint64_t(generation) << 32 | slot; }

protected:
    // From now on every reference reads as none, though the memory may live until a running call has returned.
    void Forget();

private:
    template <class T>
    friend class Ref;
    static inline std::vector<uint32_t> generations;
    uint32_t slot;
    uint32_t generation;
};

struct DeadReference : std::logic_error {
    DeadReference() : std::logic_error("a destroyed or missing object was used") {}
};

// A reference that reads as none once its target is destroyed. It keeps its hash and its equality after that, so it
// can stand in maps and sets.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* to) : target(to) {
        if (to) {
            const Entity& entity = *to;
            slot = entity.slot;
            generation = entity.generation;
        }
    }
    template <class U>
    requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>) Ref(const Ref<U>& other)
        : Ref(static_cast<T*>(other.Get())) {}

    T* Get() const { return target && Entity::generations[slot] == generation ? target : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (T* alive = Get()) return *alive;
        throw DeadReference();
    }
    bool operator==(const Ref& other) const { return slot == other.slot && generation == other.generation; }
    bool operator==(const T* other) const { return Get() == other; }
    std::size_t Hash() const { return (std::size_t(generation) << 32 | slot) * 0x9E3779B97F4A7C15u; }

private:
    T* target = nullptr;
    uint32_t slot = 0;
    uint32_t generation = 0;
};

}  // namespace platform

template <class T>
struct std::hash<platform::Ref<T>> {
    std::size_t operator()(const platform::Ref<T>& ref) const { return ref.Hash(); }
};
