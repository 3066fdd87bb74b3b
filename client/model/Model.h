#pragma once
#include <cstdint>
#include <memory>
#include <utility>

#include "core/EventListner.h"
#include "platform/base/Port.h"

// The player's state: what the server last said about the account and the character. Handlers write it, views read it
// and listen to its changes. It holds no authority, and nothing here waits for an open panel.
//
// It is made of parts, one a topic, each with its header and its .cpp file:
//
//     namespace {
//     struct State { Records<&FriendDataMsg::Cuid> friends; };
//     ModelPart<State> model;
//     }
//     int NetData::GetFriendCount() { return model->friends.Count(); }

enum class GlobalEventType : uint8_t {
    Inventory,
    Goods,
    Pets,
    PetsStandby,
    Polymorphs,
    PolymorphsStandby,
    ExchangeMarketBookMark,
    Guild,
    GuildStorage,
    Ranking,
    Party,
    Union,
    Max,
};

class ModelPartBase {
protected:
    ModelPartBase();
    ~ModelPartBase() = default;

private:
    friend void DropModelParts();
    virtual void Drop() = 0;
    ModelPartBase* next;
};

// One topic's state, made when it is first used and dropped with all the others.
template <class State>
class ModelPart final : ModelPartBase {
public:
    State* operator->() { return &**this; }
    State& operator*() {
        if (!state) state = std::make_unique<State>();
        return *state;
    }

private:
    void Drop() override { state.reset(); }
    std::unique_ptr<State> state;
};

// A plain value that anybody may read and write, dropped with the rest:
//
//     inline ModelValue<uint32_t> m_CurrentStageTid;
//     NetData::m_CurrentStageTid = answer.StageTid;
template <class T>
class ModelValue final : ModelPartBase {
public:
    explicit ModelValue(T initial = T()) : value(initial), initial(std::move(initial)) {}
    ModelValue& operator=(T to) {
        value = std::move(to);
        return *this;
    }
    ModelValue& operator=(const ModelValue& other) { return *this = T(other.value); }
    operator T&() { return value; }
    operator const T&() const { return value; }
    T& operator*() { return value; }
    T* operator->() { return &value; }

private:
    void Drop() override { value = initial; }
    T value;
    const T initial;
};

// Raises an event or calls up the house. What goes wrong there is logged and never keeps the model from taking over
// what the server said.
namespace detail {
void LogFailedListener(const char* name);
}
template <class... A>
void Tell(const Event<A...>& event, const std::type_identity_t<A>&... values) {
    try {
        EventListner::TriggerEvent(event, values...);
    } catch (...) {
        detail::LogFailedListener(event.Name());
    }
}
template <class... A>
void Tell(const platform::Port<void(A...)>& port, std::type_identity_t<A>... values) {
    try {
        port(static_cast<A&&>(values)...);
    } catch (...) {
        detail::LogFailedListener(port.Name());
    }
}

namespace NetData {

// Drops every part; all begins anew but the certification step, the account's creation date and the listeners.
void DestroyGameObject();

// What changed, told to the listeners once a frame after all updates, in the order of the first change.
void TriggerGlobalEvent(GlobalEventType kind);
void FlushChangeEvents();
void ClearAllHandlers();

inline const Event<> InventoryChangeEvent{"InventoryChangeEvent"};
inline const Event<> GoodsChangeEvent{"GoodsChangeEvent"};
inline const Event<> PetsChangeEvent{"PetsChangeEvent"};
inline const Event<> PetsStandbyChangeEvent{"PetsStandbyChangeEvent"};
inline const Event<> PolymorphsChangeEvent{"PolymorphsChangeEvent"};
inline const Event<> PolymorphsStandbyChangeEvent{"PolymorphsStandbyChangeEvent"};
inline const Event<> ExchangeMaketBookMarkChangeEvent{"ExchangeMaketBookMarkChangeEvent"};
inline const Event<> GuildChangeEvent{"GuildChangeEvent"};
inline const Event<> GuildStorageChangeEvent{"GuildStorageChangeEvent"};
inline const Event<> RankingChangeEvent{"RankingChangeEvent"};
inline const Event<> PartyChangeEvent{"PartyChangeEvent"};
inline const Event<> PVPDetailEvent{"PVPDetailEvent"};  // at once, not with the others
inline void TriggerPVPDetaile() { Tell(PVPDetailEvent); }

}  // namespace NetData
