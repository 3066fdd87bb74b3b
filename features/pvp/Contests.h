#pragma once
#include "client/model/pvp/Battles.h"
#include "client/reddot/ReddotTypes.h"
#include "ui/doors/Pvp.h"
#include "ui/kit/FighterFace.h"

struct Battle_GroupInfoTable;

// One of the five kinds of battles between players.
struct Contest {
    BattleFieldContentType tab;
    projectvosk_enum::eContentsType mode;
    eReddotContentsType badge;
    const char* tutorialTag;
    // ---- text keys
    const char *tabName, *name, *rankingTitle, *helpTitle, *helpText;

    bool IsDuel() const;  // against one whom the player chooses; all others are matched
    uint32_t BattleTid() const;
};
const Contest* FindContest(projectvosk_enum::eContentsType mode);
const Contest* ContestAt(BattleFieldContentType tab);
const Contest* CurrentContest();  // that of NetData::BattleTid

// Whether the player may go into any; tells him why not.
bool MayFight();

// ---- those who take part
std::string RankText(int64_t rank);  // "-" for none

// ---- badges. Values: tickets are left, a reward waits; beside them the mode itself, while its rank is news.
constexpr uint64_t kHasTickets = 100, kHasReward = 200;
void LookedAtTickets(const Contest& contest);
void LookedAtRanking(const Contest& contest);
// What the player reaches is news, but not what a sign-in brings.
void KeepStanding(const protocol::Shared<NetData::DuelModeInfoData>& standing);
