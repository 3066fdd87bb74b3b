#pragma once
#include <cstdint>
#include <optional>
#include <vector>

class PracticeServer;

// The game servers of the practice world. All of them are the same program; a character lives on one of them.
struct ServerState {
    int32_t id;
    int players;
    bool takesNewCharacters, isOpen, isNew, isRecommended;

    static constexpr int kRoom = 1000;
};
std::vector<ServerState> ServerStates(const PracticeServer& server);
std::optional<ServerState> FindServer(const PracticeServer& server, int32_t id);
