// Filling the player's state from a large login answer, looking things up and telling changes, beside plain code over
// std::unordered_map that does the same.
#include <benchmark/benchmark.h>

#include <functional>
#include <memory>
#include <unordered_map>

#include "client/model/Login.h"
#include "client/model/Model.h"
#include "client/model/guild/Guild.h"
#include "client/model/items/Gear.h"
#include "client/model/items/InventorySort.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/table/TestTables.h"
#include "platform/base/Log.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/Folders.h"
#include "protocol/TestFill.h"
#include "protocol/message_character.h"

using namespace razevazurov_urediv;
using projectvosk_messages::ResCharacterLogin;

namespace {

// Stacks, equipment and runes make up the 5,000 items. kStacks is also the number of rows in the
// item table of World, so the Tids of items have to stay within 1 to 1000.
constexpr uint32_t kStacks = 1000, kEquipment = 3000, kOthers = 1000, kCreatures = 500, kMembers = 100;

// 5,000 items, 500 pets and polymorphs and a full guild.
ResCharacterLogin LargeAnswer() {
    protocol::Filler filler(1);
    ResCharacterLogin answer;
    // Every field gets some content first; the lists that matter are then replaced by ones of a
    // known size.
    answer.Decode(filler.Fill(ResCharacterLogin::descriptor));
    // The members get the Cuids 1 to 100 below, so the character is one of them.
    answer.CharInfo->Cuid = 7;
    // Replaces a list by count records. Each is decoded from filler bytes before take sets its
    // keys, as the decoding could overwrite them.
    auto fill = [&](auto& list, uint32_t count, auto take) {
        list.clear();
        for (uint32_t i = 0; i < count; ++i) {
            auto& record = protocol::Add(list);
            record.Decode(filler.Fill(record.GetClass()));
            take(record, i);
        }
    };
    // Gives unique Gsns and Tids that go round: with 1000 tids, record 0 gets Tid 1, record 999
    // gets 1000 and record 1000 gets 1 again. The first numbers lie a million apart, so no two
    // kinds of things share a Gsn.
    auto number = [](uint64_t first, uint32_t tids) {
        return [=](auto& record, uint32_t i) {
            record.Gsn = decltype(record.Gsn)(first + i);
            record.Tid = 1 + i % tids;
        };
    };
    fill(answer.StackableItemInfos, kStacks, [](auto& item, uint32_t i) { item.Tid = 1 + i; });
    fill(answer.EquipmentInfos, kEquipment, number(1000000, kStacks));
    fill(answer.listRuneInfo, kOthers, number(2000000, kStacks));
    // 250 creatures over 50 Tids, so five of each.
    fill(answer.listPolymorphInfo, kCreatures / 2, number(3000000, 50));
    fill(answer.listPetInfo, kCreatures / 2, number(4000000, 50));
    fill(answer.GuildTotalInfo.Ensure().Members, kMembers, [](auto& member, uint32_t i) { member.Cuid = 1 + i; });
    return answer;
}

// What every benchmark needs around the model. The destructor drops the model while tables, world
// and folders still exist, since members go only after its body has run.
struct World {
    platform::TemporaryFolders folders;
    platform::TestWorld world;
    gamedata::TestTables tables;
    World() {
        platform::Log::SetLevel(platform::LogLevel::Off);
        // One row for each Tid, as JSON. The remainder by 50 spreads the items over 50 kinds of 20
        // each; Tid 50 falls into kind 0.
        std::string rows = "[";
        for (uint32_t tid = 1; tid <= kStacks; ++tid)
            rows += (tid > 1 ? "," : "") + std::string("{\"TID\": ") + std::to_string(tid) +
                    ", \"ItemCategory\": 2, \"InventoryType\": 1, \"ItemKind\": " + std::to_string(tid % 50) + "}";
        tables.Set("Item_Info", rows + "]");
    }
    ~World() { NetData::DestroyGameObject(); }
};

// What the whole answer to a login costs, sorting and all.
void TakeOverALogin(benchmark::State& state) {
    World world;
    // Made outside the loop, so that filling and decoding the answer isn't measured.
    const auto answer = LargeAnswer();
    for (auto _ : state) {
        // Each round has to start from an empty model. Dropping the old one is therefore part of
        // the measured time.
        NetData::InventorySortDataSet::CharLogout();
        NetData::DestroyGameObject();
        NetData::SetCharacterInitDataSet(answer);
        NetData::SetCharacterMaintainDataSet(answer);
    }
}
BENCHMARK(TakeOverALogin)->Unit(benchmark::kMicrosecond);

// ---- the owned things and the guild: in the model, and in plain maps that find the same things by the same keys

template <class T>
using ById = std::unordered_map<uint64_t, protocol::Shared<T>>;

// The same records under the same keys, with further maps by kind, group and grade. They hold
// shared records, not copies.
struct PlainMaps {
    ById<EquipmentInfo> equipment;
    ById<RuneInfo> runes;
    ById<PolymorphInfo> polymorphs;
    ById<PetInfo> pets;
    ById<GuildMemberInfo> members;
    ById<StackableItemInfo> items;
    std::unordered_map<uint32_t, std::vector<protocol::Shared<StackableItemInfo>>> itemsByKind, itemsByGroup;
    std::unordered_map<uint32_t, ById<PolymorphInfo>> polymorphsByGrade;
    std::unordered_map<uint32_t, ById<PetInfo>> petsByGrade;
    std::vector<std::function<void(uint32_t tid)>> itemListeners;

    void Fill(const ResCharacterLogin& answer) {
        for (const auto& item : answer.EquipmentInfos) equipment[item->Gsn] = item;
        for (const auto& rune : answer.listRuneInfo) runes[rune->Gsn] = rune;
        // The inner assignment runs first, so the record lands in the map by Gsn and, below its
        // grade, in the second one.
        for (const auto& one : answer.listPolymorphInfo)
            polymorphsByGrade[one->Grade][one->Gsn] = polymorphs[one->Gsn] = one;
        for (const auto& one : answer.listPetInfo) petsByGrade[one->Grade][one->Gsn] = pets[one->Gsn] = one;
        for (const auto& member : answer.GuildTotalInfo->Members) members[member->Cuid] = member;
        for (const auto& item : answer.StackableItemInfos) {
            // The row is needed for kind and group; an item without one is left out of all three
            // maps.
            const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(item->Tid);
            if (!row) continue;
            items[item->Tid] = item;
            itemsByKind[uint32_t(row->ItemKind)].push_back(item);
            itemsByGroup[row->ItemGroup].push_back(item);
        }
    }
    // An unknown Tid changes nothing and tells nobody.
    void AddCount(uint32_t tid, uint64_t count) {
        auto item = items.find(tid);
        if (item == items.end()) return;
        item->second->Cnt += count;
        for (const auto& listener : itemListeners) listener(tid);
    }
};

void FillTheModel(benchmark::State& state) {
    World world;
    const auto answer = LargeAnswer();
    for (auto _ : state) {
        NetData::DestroyGameObject();
        NetData::InitInven(answer);
        NetData::SetGuildTotalInfo(answer.GuildTotalInfo);
    }
}
BENCHMARK(FillTheModel)->Unit(benchmark::kMicrosecond);

void FillPlainMaps(benchmark::State& state) {
    World world;
    const auto answer = LargeAnswer();
    auto maps = std::make_unique<PlainMaps>();
    for (auto _ : state) {
        // The old maps are destroyed within the measured time, as the model is in FillTheModel.
        maps = std::make_unique<PlainMaps>();
        maps->Fill(answer);
    }
}
BENCHMARK(FillPlainMaps)->Unit(benchmark::kMicrosecond);

void LookUpInTheModel(benchmark::State& state) {
    World world;
    NetData::InitInven(LargeAnswer());
    uint64_t gsn = 0;
    // 7919 is a prime that doesn't divide 3000, so the steps visit all 3000 pieces in a scattered
    // order before one comes again. The first two Gsns are 1001919 and 1000838, and every one of
    // them exists.
    for (auto _ : state) benchmark::DoNotOptimize(NetData::GetEquipmentInfo(1000000 + (gsn += 7919) % kEquipment));
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(LookUpInTheModel);

void LookUpInAPlainMap(benchmark::State& state) {
    World world;
    PlainMaps maps;
    maps.Fill(LargeAnswer());
    uint64_t gsn = 0;
    for (auto _ : state) {
        // The same Gsns in the same order as in LookUpInTheModel, so that the two times can be
        // compared.
        auto found = maps.equipment.find(1000000 + (gsn += 7919) % kEquipment);
        benchmark::DoNotOptimize(found == maps.equipment.end() ? nullptr : found->second.Get());
    }
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(LookUpInAPlainMap);

// A count that changes, with one listener. The model also tells badges, and the views once a frame.
void ChangeACount(benchmark::State& state) {
    World world;
    NetData::InitInven(LargeAnswer());
    // The listener belongs to this entity. It is declared after the world and so goes before the
    // model is dropped.
    platform::Entity view;
    uint64_t told = 0;
    EventListner::RegisterListner(events::ItemUpdate, {&view, [&](uint32_t tid) { told += tid; }});
    uint32_t tid = 0;
    // The Tid runs from 2 to 1000, then to 1 and round again, so it is always one that is held.
    for (auto _ : state) NetData::AddItemData(1 + ++tid % kStacks, 1, true);
    // Keeps the compiler from dropping the sum, and with it the listener's work.
    benchmark::DoNotOptimize(told);
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(ChangeACount);

void ChangeACountInAPlainMap(benchmark::State& state) {
    World world;
    PlainMaps maps;
    maps.Fill(LargeAnswer());
    uint64_t told = 0;
    // Does the same work as the listener in ChangeACount.
    maps.itemListeners.push_back([&](uint32_t tid) { told += tid; });
    uint32_t tid = 0;
    for (auto _ : state) maps.AddCount(1 + ++tid % kStacks, 1);
    benchmark::DoNotOptimize(told);
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(ChangeACountInAPlainMap);

}  // namespace
