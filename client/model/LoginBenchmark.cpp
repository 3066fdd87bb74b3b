// Filling the player's state from a large login answer, looking things up and telling changes, beside plain code over
// std::unordered_map that does no more than it must.
#include <benchmark/benchmark.h>

#include <memory>
#include <unordered_map>

#include "client/model/Login.h"
#include "client/model/Model.h"
#include "client/model/items/Gear.h"
#include "client/model/items/InventorySort.h"
#include "client/model/items/Items.h"
#include "client/receive/CharacterLogin.h"
#include "gamedata/table/TestTables.h"
#include "platform/base/Log.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/Folders.h"
#include "protocol/TestFill.h"
#include "protocol/message_character.h"

using projectvosk_messages::ResCharacterLogin;

namespace {

constexpr uint32_t kStacks = 1000, kEquipment = 3000, kOthers = 1000, kCreatures = 500, kMembers = 100;

// 5,000 items, 500 pets and polymorphs and a full guild.
ResCharacterLogin LargeAnswer() {
    protocol::Filler filler(1);
    ResCharacterLogin answer;
    answer.Decode(filler.Fill(ResCharacterLogin::descriptor));
    answer.CharInfo->Cuid = 7;
    auto fill = [&](auto& list, uint32_t count, auto take) {
        list.clear();
        for (uint32_t i = 0; i < count; ++i) {
            auto& record = protocol::Add(list);
            record.Decode(filler.Fill(record.GetClass()));
            take(record, i);
        }
    };
    auto number = [](uint64_t first, uint32_t tids) {
        return [=](auto& record, uint32_t i) {
            record.Gsn = decltype(record.Gsn)(first + i);
            record.Tid = 1 + i % tids;
        };
    };
    fill(answer.StackableItemInfos, kStacks, [](auto& item, uint32_t i) { item.Tid = 1 + i; });
    fill(answer.EquipmentInfos, kEquipment, number(1000000, kStacks));
    fill(answer.listRuneInfo, kOthers, number(2000000, kStacks));
    fill(answer.listPolymorphInfo, kCreatures / 2, number(3000000, 50));
    fill(answer.listPetInfo, kCreatures / 2, number(4000000, 50));
    fill(answer.GuildTotalInfo.Ensure().Members, kMembers, [](auto& member, uint32_t i) { member.Cuid = 1 + i; });
    return answer;
}

struct World {
    platform::TemporaryFolders folders;
    platform::TestWorld world;
    gamedata::TestTables tables;
    World() {
        platform::Log::SetLevel(platform::LogLevel::Off);
        std::string rows = "[";
        for (uint32_t tid = 1; tid <= kStacks; ++tid)
            rows += (tid > 1 ? "," : "") + std::string("{\"TID\": ") + std::to_string(tid) +
                    ", \"ItemCategory\": 2, \"InventoryType\": 1, \"ItemKind\": " + std::to_string(tid % 50) + "}";
        tables.Set("Item_Info", rows + "]");
    }
    ~World() { NetData::DestroyGameObject(); }
};

void FillTheModel(benchmark::State& state) {
    World world;
    const auto answer = LargeAnswer();
    for (auto _ : state) {
        NetData::InventorySortDataSet::CharLogout();
        NetData::DestroyGameObject();
        NetData::SetCharacterInitDataSet(answer);
        NetData::SetCharacterMaintainDataSet(answer);
    }
}
BENCHMARK(FillTheModel)->Unit(benchmark::kMicrosecond);

// Only the owned things, each in a map of its own, copied as the model's records may be.
void FillPlainMaps(benchmark::State& state) {
    const auto answer = LargeAnswer();
    for (auto _ : state) {
        std::unordered_map<uint64_t, std::shared_ptr<razevazurov_urediv::EquipmentInfo>> equipment;
        std::unordered_map<uint32_t, std::shared_ptr<razevazurov_urediv::StackableItemInfo>> items;
        std::unordered_map<uint64_t, std::shared_ptr<razevazurov_urediv::RuneInfo>> runes;
        std::unordered_map<uint64_t, std::shared_ptr<razevazurov_urediv::PolymorphInfo>> polymorphs;
        std::unordered_map<uint64_t, std::shared_ptr<razevazurov_urediv::PetInfo>> pets;
        std::unordered_map<uint64_t, std::shared_ptr<razevazurov_urediv::GuildMemberInfo>> members;
        auto fill = [](auto& map, const auto& list, auto key) {
            for (const auto& record : list)
                map[(*record).*key] = std::make_shared<std::decay_t<decltype(*record)>>(*record);
        };
        fill(equipment, answer.EquipmentInfos, &razevazurov_urediv::EquipmentInfo::Gsn);
        fill(items, answer.StackableItemInfos, &razevazurov_urediv::StackableItemInfo::Tid);
        fill(runes, answer.listRuneInfo, &razevazurov_urediv::RuneInfo::Gsn);
        fill(polymorphs, answer.listPolymorphInfo, &razevazurov_urediv::PolymorphInfo::Gsn);
        fill(pets, answer.listPetInfo, &razevazurov_urediv::PetInfo::Gsn);
        fill(members, answer.GuildTotalInfo->Members, &razevazurov_urediv::GuildMemberInfo::Cuid);
        benchmark::DoNotOptimize(equipment.size() + items.size() + runes.size() + polymorphs.size() + pets.size());
    }
}
BENCHMARK(FillPlainMaps)->Unit(benchmark::kMicrosecond);

void LookUpInTheModel(benchmark::State& state) {
    World world;
    NetData::InitInven(LargeAnswer());
    uint64_t gsn = 0;
    for (auto _ : state) benchmark::DoNotOptimize(NetData::GetEquipmentInfo(1000000 + (gsn += 7919) % kEquipment));
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(LookUpInTheModel);

void LookUpInAPlainMap(benchmark::State& state) {
    std::unordered_map<uint64_t, std::shared_ptr<razevazurov_urediv::EquipmentInfo>> equipment;
    for (const auto& item : LargeAnswer().EquipmentInfos)
        equipment[item->Gsn] = std::make_shared<razevazurov_urediv::EquipmentInfo>(*item);
    uint64_t gsn = 0;
    for (auto _ : state) {
        auto found = equipment.find(1000000 + (gsn += 7919) % kEquipment);
        benchmark::DoNotOptimize(found == equipment.end() ? nullptr : found->second.get());
    }
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(LookUpInAPlainMap);

// A count that changes, with all that the badges and views are told.
void ChangeACount(benchmark::State& state) {
    World world;
    NetData::InitInven(LargeAnswer());
    uint32_t tid = 0;
    for (auto _ : state) NetData::AddItemData(1 + ++tid % kStacks, 1, true);
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(ChangeACount);

}  // namespace
