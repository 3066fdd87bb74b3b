#pragma once
#include <cstdint>
#include <memory>

#include "core/EventListner.h"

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

}  // namespace NetData
