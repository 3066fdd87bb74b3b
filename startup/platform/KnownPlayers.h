#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/time/DateTime.h"

// Who has played on this machine, and with which characters. Whoever played last comes first.
struct KnownCharacter {
    std::string name;
    uint32_t level = 0, characterTid = 0;
    platform::DateTime deletion{};  // from when on it is gone; before 1971 for those who stay

    static constexpr const char* kStoredAs = "KnownCharacter";
    void Stored(auto&& member) {
        member("name", name);
        member("level", level);
        member("characterTid", characterTid);
        member("deletion", deletion);
    }
};
struct KnownPlayer {
    std::string name;
    std::vector<KnownCharacter> characters;  // the strongest first

    static constexpr const char* kStoredAs = "KnownPlayer";
    void Stored(auto&& member) {
        member("name", name);
        member("characters", characters);
    }
};

std::vector<KnownPlayer> KnownPlayers();  // without characters that are gone by now
void KeepPlayer(KnownPlayer player);  // in place of what was known; whoever has no character is forgotten
// By their own name or that of one of their characters, in whatever letters; null for a new one.
const KnownPlayer* FindPlayer(const std::vector<KnownPlayer>& players, std::string_view name);
