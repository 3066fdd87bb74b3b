#pragma once
#include "client/model/contents/MemoryPositions.h"
#include "client/reddot/ReddotTypes.h"
#include "core/EventListner.h"
#include "platform/scene/Routine.h"
#include "ui/kit/UIPlaceMemorySlot.h"

// A set of saved places: the character's own, or its guild's.
struct PlaceSet {
    eLocalPlaceTab tab;
    eReddotContentsType badge;
    const char* title;
    uint32_t most, costItem, costCount;  // rows of the configuration

    bool (*exists)();
    bool (*mayEdit)();
    RecordList<NetData::MemoryPositionData> (*all)();
    NetData::MemoryPositionData* (*find)(uint32_t slot);

    // What the server is asked for. Each answers whether it agreed.
    using Task = platform::Task<bool>;
    Task (*remove)(uint32_t slot);
    Task (*rename)(uint32_t slot, std::string name);
    Task (*move)(uint32_t from, uint32_t to);
    Task (*teleport)(uint32_t slot);

    static const PlaceSet& Of(eLocalPlaceTab tab);
};

namespace events {
inline const Event<> PlacesChanged{"UIPlaceMemoryPanel::RefreshSetSlotData"};
}
