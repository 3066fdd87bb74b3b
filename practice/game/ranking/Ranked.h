#pragma once
#include "practice/accounts/Kept.h"
#include "practice/game/Player.h"
#include "protocol/record_contents.h"

// How players and neighbours stand in the rankings. Their days are those of the game, a city's seasons its weeks.
namespace practice {

using projectvosk_enum::eRankingType;
using RankingLines = std::vector<protocol::Shared<razevazurov_urediv::RankingInfo>>;

int64_t PeriodOf(eRankingType type);  // the number of the current day or season
RankingLines RankingOf(Player& player, eRankingType type, int64_t period);
uint32_t RankIn(const RankingLines& lines, uint64_t cuid);  // 0 for none

// Ends the season of the player's city when it is over. What it brought waits for a week, then comes by mail.
void SettleCity(Player& player);

// What a character has done with the book in which players recommend others.
struct BookReader {
    static constexpr std::string_view kName = "book";
    std::string comment;
    std::vector<uint64_t> today;  // whom it recommended
    bool hasRead = false;
    uint64_t pageRewards = 0;
    int64_t since = 0;
    void Keep(Keeper& keep) {
        keep("comment", comment), keep("today", today), keep("hasRead", hasRead);
        keep("pageRewards", pageRewards), keep("since", since);
    }
};

// How often somebody was recommended.
uint64_t RecommendationsOf(PracticeServer& server, uint64_t cuid);

}  // namespace practice
