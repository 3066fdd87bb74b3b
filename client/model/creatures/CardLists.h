#pragma once
#include "platform/base/OrderedMap.h"

// Every polymorph and pet that there is for players, as a list of cards: by table id, with how many the player has.
struct CollectionData {
    int32_t sort = 0;
    uint32_t tid = 0;
    uint64_t count = 0;
    int32_t grade = 0;
    uint32_t type = ~0u, kind = 255;  // a polymorph's; pets have none
};

struct DataCollection {
    platform::OrderedMap<uint32_t, CollectionData> collection;

    void OnSetInfo(uint32_t tid, const CollectionData& card) { collection.Set(tid, card); }
    const CollectionData* GetCollectionData(uint32_t tid) const { return collection.Find(tid); }
    uint64_t GetCount(uint32_t tid) const { return collection.Get(tid).count; }
};
struct PolymorphDataCollection : DataCollection {
    void InitSetCardList();
};
struct PetDataCollection : DataCollection {
    void InitSetCardList();
};
