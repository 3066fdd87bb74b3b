#include "practice/login/Servers.h"

#include <algorithm>

#include "gamedata/rows/ServerListTable.h"
#include "gamedata/table/Table.h"
#include "practice/PracticeServer.h"

namespace {

// How each type of server in the table presents itself, so that every look of the server list can be seen.
struct Type {
    int others;  // who play there besides the real players
    bool takesNewCharacters = true, isOpen = true, isNew = false, isRecommended = false;
};
constexpr Type kTypes[] = {
    {.others = 120, .isRecommended = true},       {.others = 40, .isNew = true},  {.others = 820},
    {.others = 970, .takesNewCharacters = false}, {.others = 0, .isOpen = false},
};

}  // namespace

std::vector<ServerState> ServerStates(const PracticeServer& server) {
    std::vector<ServerState> states;
    for (const auto* row : gamedata::All<ServerListTable>()) {
        const Type& type = kTypes[std::min<size_t>(row->ServerType, std::size(kTypes) - 1)];
        const int32_t id = int32_t(row->ServerId);
        states.push_back({id, type.others + server.game.PlayerCount(id), type.takesNewCharacters, type.isOpen,
                          type.isNew, type.isRecommended});
    }
    return states;
}

std::optional<ServerState> FindServer(const PracticeServer& server, int32_t id) {
    for (const ServerState& state : ServerStates(server))
        if (state.id == id) return state;
    return std::nullopt;
}
