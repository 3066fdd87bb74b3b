#pragma once
#include "practice/game/guild/People.h"

namespace practice {

uint64_t CountInStorage(const Guild& guild, uint32_t tid);  // in a stack
// What is left of a stack there afterwards; a refusal when there is no room, or not enough.
Shared<razevazurov_urediv::GuildStorageItemInfo> AddToStorage(Guild& guild, uint32_t tid, uint64_t count);
Shared<razevazurov_urediv::GuildStorageItemInfo> TakeFromStorage(Guild& guild, uint32_t tid, uint64_t count);

// Somebody has paid for it. Its price waits until a member takes it into the storage.
Shared<razevazurov_urediv::GuildStorageSellHistoryInfo> Sold(
    Guild& guild, const Shared<razevazurov_urediv::GuildStorageSellInfo>& sale, const Somebody& buyer);

void Stock(PracticeServer& server, Guild& guild);  // as if its members had been busy
// What a monster leaves to the guild that beat it, and who did how much.
void AddLoot(PracticeServer& server, Guild& guild, uint32_t monster, const std::map<uint64_t, uint64_t>& shares);

}  // namespace practice
