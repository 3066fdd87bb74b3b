/*
 * Takes the player through a battle by the server's state notices, which all enter at
 * GetChangeBattleState. The wait for players stores the whole notice with both teams and starts
 * hiding the fighters; later notices replace only the state and the player lists, so the teams
 * stay at hand for every following step. Countdown, round, result and relay wait each have a
 * function that drives fighters and panels through ports and events. A relay's wins and losses are
 * worked out from who was shown before and who fights next.
 */
#include "client/model/pvp/BattleState.h"

#include <algorithm>

#include "client/Notices.h"
#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/pvp/Battles.h"
#include "platform/scene/FrameLoop.h"
#include "platform/time/Clock.h"
#include "startup/reconnect/Ports.h"

using namespace NetData;
using enum projectvosk_enum::eContentsType;
using enum projectvosk_enum::eBattleState;
using ports::FighterChange;

namespace {

struct State {
    ChangeBattleStateData battle;
    std::vector<BattleModePlayerResult> results;
    // Units come into the world while everybody waits; those that are to stay unseen are hidden again and again.
    bool isHidingFighters = false;
    // Clock time from which the next hiding may run; it counts only while isHidingFighters is set.
    double hideAt = 0;
};
ModelPart<State> model;

using Team = std::vector<protocol::Shared<BattleCharacterInfoData>>;

bool IsIn(const Team& team, uint64_t cuid) {
    return std::ranges::any_of(team, [=](const auto& fighter) { return fighter->cuid == cuid; });
}
// Calls the action with each fighter's cuid and its own team, team A first. Nothing happens while
// no teams have come.
template <class Action>
void ForBothTeams(Action action) {
    const auto& teams = model->battle.pvp_mode_load_ui_info;
    if (!teams) return;
    for (const Team* team : {&teams->ateam_cha_info, &teams->bteam_cha_info})
        for (const auto& fighter : *team) action(fighter->cuid, *team);
}
void ChangeAll(FighterChange change) {
    ForBothTeams([=](uint64_t cuid, const Team&) { Tell(ports::ChangeFighter, cuid, change); });
}

constexpr double kHideEvery = 0.2;
platform::FrameHook hide{platform::Phase::Routines, "NetData::PvpPlayerHideUpdate", [] {
                             // The hook compares times, so the hiding is repeated at most every
                             // 0.2 seconds, whatever the frame rate.
                             if (!model->isHidingFighters || platform::Clock::Time() < model->hideAt) return;
                             model->hideAt = platform::Clock::Time() + kHideEvery;
                             ChangeAll(FighterChange::HideIfWaiting);
                         }};

void WaitForPlayers(const ChangeBattleStateData& notice) {
    // This looks at the state before the new notice, so it must come before the battle is replaced
    // below. A repeated wait notice keeps the results and lists.
    if (model->battle.state_id != eBattleState_WaitPlayer) {  // nobody asks to leave a battle whose time is up
        model->results.clear();
        loseCuid->clear();
        roundPlayerCuids->clear();
    }
    model->battle = notice;
    Tell(events::WaitPlayer);
    // CountDown raises this before it looks at it, so the first countdown is round 1.
    gameRound = 0;
    Tell(ports::BlockAutoAttack, 30);
    // A repeated notice finds the flag set and leaves the running timer alone; otherwise each one
    // would put the next hiding off.
    if (!std::exchange(model->isHidingFighters, true)) model->hideAt = platform::Clock::Time() + kHideEvery;
}

void CountDown() {
    ++*gameRound;
    if (canNotUseControllMode()) {
        const uint64_t me = GetCharInfoCuid();
        ForBothTeams([=](uint64_t cuid, const Team& team) {
            if (IsIn(team, me)) Tell(ports::ChangeFighter, cuid, FighterChange::Ally);
            Tell(ports::ChangeFighter, cuid, FighterChange::ShowIfVisible);
            if (isTeamPVPMode()) Tell(ports::ChangeFighter, cuid, FighterChange::RefreshNameColor);
        });
        if (gameRound == 1)
            ForBothTeams([](uint64_t cuid, const Team& team) {
                // The first of each team opens the relay: teams {1, 2} and {3, 4} give {1, 3}.
                if (cuid == team.front()->cuid) roundPlayerCuids->push_back(cuid);
            });
    }
    if (gameRound == 1) Tell(events::WaitPlayData);
    isPvpStartCount = true;
    Tell(ports::OpenRoundCountdown, 3);
    Tell(ports::ClosePanel, "CountDownGroupPanel");
    Tell(events::PlayAniUpdata);
    Tell(ports::ClearBattleTimer);
}

void StartRound() {
    Tell(ports::ClosePanel, "CountGroupPanel");
    Tell(events::BattleStart);
    // From here on the hook does nothing until the next wait for players.
    model->isHidingFighters = false;
    if (!isTeamPVPMode()) return;
    Tell(events::WaitPlayData);
    const uint64_t me = GetCharInfoCuid();
    // GetChangeBattleState has just switched automatic mode off; it comes back only for a player
    // whose own fighter is visible.
    if (!ports::IsFighterVisible(me)) return;
    Tell(ports::ChangeFighter, me, FighterChange::ReleaseTargets);
    Tell(ports::SetAutoMode, true);
}

void ShowResult() {
    Tell(ports::ClosePanel, "CountDownGroupPanel");
    Tell(ports::ClosePanel, "CountDownGroupPanel_Last");
    Tell(events::OnStopBattlePVPGameTime);
    ChangeAll(FighterChange::ReleaseTargets);
    Tell(ports::SetAutoMode, false);
}

// Judges the round that is over by comparing the players shown in it with those who come next.
// With {1, 3} shown and {1, 4} next, 3 has lost, 1 has won and 4 is undecided.
void WaitForNextRelay(const std::vector<uint64_t>& players) {
    // These go into the results as plain numbers, so their order must match the values given at
    // BattleModePlayerResult.
    enum { Undecided, Won, Lost };
    roundPlayerCuids = players;
    // Without next players nobody can be judged; loseCuid is left untouched for a later notice
    // that names them.
    if (players.empty()) return;
    // Emptied as it is read, so that the same showing isn't judged twice.
    const auto shown = std::exchange(*loseCuid, {});
    const auto isOneOf = [](const std::vector<uint64_t>& all, uint64_t cuid) {
        return std::ranges::count(all, cuid) > 0;
    };
    for (const uint64_t cuid : shown) {
        if (isOneOf(players, cuid)) continue;
        Tell(ports::Add3vs3RelayDeathInfo, cuid);  // before the next ones step in, who have beaten nobody
        AddBattleModePlayerResultData(cuid, Lost);
    }
    const auto& teams = model->battle.pvp_mode_load_ui_info;
    for (const uint64_t cuid : players) {
        Tell(ports::SetRelayPlayer, teams && IsIn(teams->ateam_cha_info, cuid), cuid);
        AddBattleModePlayerResultData(cuid, isOneOf(shown, cuid) ? Won : Undecided);
    }
    Tell(events::PlayerStartOrder, players);
}

}  // namespace

void NetData::GetChangeBattleState(const ChangeBattleStateData& notice) {
    if (notice.state_id == eBattleState_WaitPlayer) return WaitForPlayers(notice);

    // Copied one by one, as taking the whole notice would replace the teams stored by the wait.
    model->battle.state_id = notice.state_id;
    model->battle.ready_player_cuids = notice.ready_player_cuids;
    model->battle.relay_round_player_cuids = notice.relay_round_player_cuids;
    // Done before the state's own step, because StartRound may switch automatic mode on again.
    Tell(ports::ChangeFighter, GetCharInfoCuid(), FighterChange::ReleaseTargets);
    Tell(ports::SetAutoMode, false);
    if (gameModeType == eContentsType_3vs3Relay) ChangeAll(FighterChange::ShowIfVisible);
    isPvpStartCount = false;

    switch (notice.state_id) {
        case eBattleState_StartCount:
            return CountDown();
        case eBattleState_Round:
        case eBattleState_RelayRound:
            return StartRound();
        case eBattleState_Result:
            return ShowResult();
        case eBattleState_NextRoundWait:
            if (gameModeType == eContentsType_3vs3Relay) WaitForNextRelay(notice.relay_round_player_cuids);
            return;
        default:
            return;
    }
}
const ChangeBattleStateData& NetData::GetChangeBattleStateData() { return model->battle; }
void NetData::GetClearChangeBattleState() {
    // Clears the characters of the battle that BattleTid names at this moment, so BattleTid must
    // not be changed before.
    DataClear();
    loseCuid->clear();
    roundPlayerCuids->clear();
    *model = {};
    Tell(ports::Clear3vs3RelayKillDic);
}

void NetData::AddBattleModePlayerResultData(uint64_t cuid, int32_t result) {
    auto player = std::ranges::find(model->results, cuid, &BattleModePlayerResult::cuid);
    // A player not yet listed starts with a single 0, whatever the result passed; a win or loss
    // counts from the next call on.
    if (player == model->results.end()) return void(model->results.push_back({cuid, {0}}));
    std::vector<int32_t>& rounds = player->result;
    // An open round is settled before a new one is added: {0} with 1 becomes {1}, and another 1
    // makes it {1, 1}.
    if (std::ranges::count(rounds, 0))
        std::ranges::replace(rounds, 0, result);
    else
        rounds.push_back(result);
}
// The pointer leads into the results vector, so it holds only until a player is added or the
// results are cleared.
const BattleModePlayerResult* NetData::GetAddBattleModePlayerResult(uint64_t cuid) {
    auto player = std::ranges::find(model->results, cuid, &BattleModePlayerResult::cuid);
    return player == model->results.end() ? nullptr : &*player;
}
