/*
 * Keeps this machine's players in the ObjectStore, where KnownPlayers filters the loaded list,
 * KeepPlayer changes and saves it, and FindPlayer searches a list held by the caller.
 */
#include "startup/platform/KnownPlayers.h"

#include <algorithm>

#include "platform/storage/ObjectStore.h"
#include "platform/text/Text.h"

using platform::EqualsIgnoringCase;

constexpr const char* kPlayers = "LocalPlayers";

std::vector<KnownPlayer> KnownPlayers() {
    auto players = platform::ObjectStore::Load<std::vector<KnownPlayer>>(kPlayers).value_or(std::vector<KnownPlayer>());
    const auto isGone = [now = platform::DateTime::UtcNow()](const KnownCharacter& character) {
        // A date before 1971 means no deletion and would otherwise count as long past.
        return character.deletion.Year() > 1970 && character.deletion <= now;
    };
    for (KnownPlayer& player : players) std::erase_if(player.characters, isGone);
    std::erase_if(players, [](const KnownPlayer& player) { return player.characters.empty(); });
    return players;
}

void KeepPlayer(KnownPlayer player) {
    std::vector<KnownPlayer> players = KnownPlayers();
    std::erase_if(players, [&](const KnownPlayer& known) { return EqualsIgnoringCase(known.name, player.name); });
    std::ranges::stable_sort(player.characters, std::greater(), &KnownCharacter::level);
    // With A, B and C known, keeping b gives b, A, C; if b has no characters, A and C remain.
    if (!player.characters.empty()) players.insert(players.begin(), std::move(player));
    platform::ObjectStore::Save(kPlayers, players);
}

const KnownPlayer* FindPlayer(const std::vector<KnownPlayer>& players, std::string_view name) {
    const auto isHis = [=](const KnownCharacter& character) { return EqualsIgnoringCase(character.name, name); };
    for (const KnownPlayer& player : players)
        if (EqualsIgnoringCase(player.name, name)) return &player;
    // A second pass, so that a player's own name wins over an equal character name earlier in the
    // list. The pointer leads into players and lasts only while that list is unchanged.
    for (const KnownPlayer& player : players)
        if (std::ranges::any_of(player.characters, isHis)) return &player;
    return nullptr;
}
