/*
 * Runs a battle between two sides, from the making of its stage to the rewards. BeginFight creates
 * a Fight, which places the neighbours itself, while the players are handed to Start as members.
 * Arm decides who may strike at the moment, and everything that changes the course of the battle
 * goes through it. IsDecided both asks whether a side is beaten and moves the battle along: a
 * relay passes to its next round there, other battles share the leaders' targets. Reward settles
 * the score for one player, and a result that he might not see waits in MissedResult for his next
 * login.
 */
#include "practice/game/contests/Fights.h"

#include <algorithm>

#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Message.h"
#include "gamedata/rows/Battle_GroupInfoTable.h"
#include "gamedata/rows/Battle_InfoTable.h"
#include "gamedata/rows/LevelTable.h"
#include "platform/time/Clock.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Hooks.h"
#include "practice/game/Stats.h"
#include "practice/game/social/Parties.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Instance.h"
#include "protocol/message_contents.h"
#include "protocol/message_social.h"
#include "protocol/message_world.h"

using namespace projectvosk_messages;
using platform::Vector3;
using projectvosk_enum::eBattleState;
using razevazurov_urediv::HpInfo;

namespace practice {

namespace {

// Height is left out; only the distance on the ground counts.
float Away(const Actor& a, const Actor& b) {
    return std::hypot(a.position.x - b.position.x, a.position.z - b.position.z);
}

// The nearest of the other side, until none is left.
void FightOn(Stage& stage, Actor& fighter) {
    // Chosen afresh on each call, so a fighter turns to whoever has come nearer. Of two at the
    // same distance the first one found stays.
    const Actor* nearest = nullptr;
    for (const auto& [id, other] : stage.All())
        if (MayAttack(stage, fighter, *other) && (!nearest || Away(fighter, *other) < Away(fighter, *nearest)))
            nearest = other.get();
    if (nearest) Attack(stage, fighter, nearest->Id());
}

// The places for the sides are those with the ids 1 and 2. A plan without one puts the fighter at
// the origin.
Vector3 StartOf(const Stage& stage, int side) {
    for (const auto& place : stage.plan.spawns)
        if (place.id == uint32_t(side)) return {place.x, 0, place.z};
    return {};
}

// How many each has beaten.
struct Kills {
    std::map<uint64_t, int32_t> of;
};
// Only the dead of a numbered side count. A killer of 0, as when the time of a relay round runs
// out, earns nobody a point, nor does one's own death.
Death count{[](Stage& stage, const Actor& dead, uint64_t killer) {
    if (dead.side > 0 && killer && killer != dead.Id()) ++stage.parts.Get<Kills>().of[killer];
}};

// Of a battle that ended while the character was away, or was about to be.
struct MissedResult {
    static constexpr std::string_view kName = "missedBattle";
    // There is room for one result, so a later one replaces an earlier one that wasn't told.
    Shared<NotiBattleResult> result;
    void Keep(Keeper& keep) { keep("result", result); }
};
LoginAnswer tellMissed{[](Player& player, ResCharacterLogin&) {
    auto& missed = player.character->kept.Get<MissedResult>().result;
    if (!missed) return;
    // The amounts are counted again, because the character may have gained or spent some since the
    // battle.
    for (const auto& item : missed->reward_item_info)
        item->result_count = int64_t(CountOf(*player.character, uint32_t(item->item_tid)));
    missed->result_exp = int64_t(uint64_t(player.character->Info().Exp));
    player.Send(NotiBattleResult(*missed));
    // Emptied after sending, so that it is told only once.
    missed = {};
    player.Remember();
}};

// Sides are numbered 1 and 2 throughout, while the arrays start at 0, hence the many `side - 1`.
// Number 0 is left for "no side".
class Fight : public Instance {
public:
    Fight(PracticeServer& server, const Battle_InfoTable& battle, const Sides& sides)
        : Instance(server, battle.StageTID), battle(battle), sides(sides) {
        waitSeconds = 30;
        countSeconds = 3;
        // PassOn measures each round of a relay by BattlePlayTime, so the battle as a whole gets 0
        // here.
        playSeconds = IsRelay() ? 0 : battle.BattlePlayTime;
        isLostWithTheLine = true;
        for (int side = 0; side < 2; ++side)
            for (const uint64_t cuid : sides[size_t(side)]) {
                auto& fighter = protocol::Add(side ? teams.Ensure().bteam_cha_info : teams.Ensure().ateam_cha_info);
                if (Player* player = server.game.FindPlayer(cuid)) {
                    fighter = FighterOf(*player, battle);
                    // Noted before the battle so that OnLeave can give it back.
                    health[cuid] = player->character->health;
                } else if (const Neighbour* neighbour = FindNeighbour(cuid)) {
                    fighter = FighterOf(*neighbour, battle);
                    // Neighbours stand on the stage from the start, but without a mind they do
                    // nothing until Arm gives them one.
                    Bring(*stage, *neighbour, StartOf(*stage, side + 1)).mind = nullptr;
                }
            }
        Arm(false);
    }

    // The strongest leads; of equals the first.
    uint64_t LeaderOf(int side) const {
        // The points were noted when the battle was made, so the lead doesn't pass on when the
        // leader falls. An empty team has the leader 0.
        const auto& team = side == 1 ? teams->ateam_cha_info : teams->bteam_cha_info;
        const auto first =
            std::ranges::max_element(team, {}, [](const auto& each) { return uint64_t(each->BattlePoint); });
        return first == team.end() ? 0 : uint64_t((*first)->cuid);
    }
    std::vector<Player*> PlayersOf(int side) const {
        auto players = Players();
        std::erase_if(players, [&](Player* each) { return Find(each->character->Cuid())->side != side; });
        return players;
    }

    void Wake(double slept) override {
        Instance::Wake(slept);
        // Both are moments on the clock, so they move on by the time slept: an end at 500 becomes
        // 520 after 20 seconds. 0 means unset and has to stay 0.
        for (double* moment : {&roundBegins, &roundEnds})
            if (*moment) *moment += slept;
    }

private:
    void Describe(Player& to) override {
        // Sets the sides again, so that they also hold for whoever is being told. In the pause of
        // a relay roundBegins is set, and then nobody is armed too early.
        if (phase == Phase::Play || phase == Phase::Result) Arm(phase == Phase::Play && !roundBegins);
        NotiChangeBattleState notice;
        // The phase is sent as its bare number, so the order of Phase must agree with
        // eBattleState.
        notice.state_id = eBattleState(int32_t(phase));
        if (phase == Phase::Wait) {
            notice.pvp_mode_load_ui_info = teams;
            for (const Member& member : Members())
                if (member.hasArrived) notice.ready_player_cuids.push_back(member.cuid);
        }
        to.Send(std::move(notice));
    }

    int SideOf(uint64_t cuid) const { return std::ranges::find(sides[1], cuid) == sides[1].end() ? 1 : 2; }

    // Nobody strikes before the count is over, and after the end; in a relay, only those whose turn it is.
    void Arm(bool on) {
        for (const auto& [id, actor] : stage->All()) {
            if (!actor->Is(eActorType::Player)) continue;
            const int side = SideOf(id);
            const bool fights = on && (!IsRelay() || id == OnTurn(side));
            actor->side = fights ? side : kOutOfFight;
            // Target 0 means none. Without this, a fighter would keep the target he had when the
            // fight was stopped.
            if (!fights) Attack(*stage, *actor, 0);
            if (!actor->player) actor->mind = fights ? FightOn : std::function<void(Stage&, Actor&)>();
        }
    }

    // ---- a relay
    bool IsRelay() const {
        return battle.ContentsType == uint32_t(projectvosk_enum::eContentsType::eContentsType_3vs3Relay);
    }
    uint64_t OnTurn(int side) const {
        const auto& fighters = sides[size_t(side - 1)];
        // When the last of a side has fallen, the turn points past the end and the last one is
        // named again: with three fighters, turn 3 becomes index 2. A side must have at least one
        // fighter.
        return fighters[std::min(turns[size_t(side - 1)], fighters.size() - 1)];
    }
    // Whoever fell makes room for the next of his side. When the time is over, the weaker one falls.
    void PassOn() {
        constexpr double kPause = 3;
        const double now = platform::Clock::RealSeconds();
        // While roundBegins is set, the pause is on and nothing else is looked at. Afterwards it
        // goes back to 0 and the new round gets its end.
        if (roundBegins) {
            if (now < roundBegins) return;
            roundBegins = 0;
            roundEnds = now + battle.BattlePlayTime;
            Arm(true);
            return TellRound(eBattleState::eBattleState_RelayRound);
        }
        // The first round has no pause before it, so its end is set on the first call.
        if (!roundEnds) roundEnds = now + battle.BattlePlayTime;
        Actor *first = stage->Find(OnTurn(1)), *second = stage->Find(OnTurn(2));
        // Shares are compared, not points: 40 of 100 outlasts 150 of 500, as 0.4 is more than 0.3.
        // With equal shares the second side's fighter falls.
        if (now >= roundEnds && first && second)
            Die(*stage, ShareLeft(*first) < ShareLeft(*second) ? *first : *second, 0);
        bool isOver = false;
        // Both may fall in the same round, and then both sides move on. Whoever has left the stage
        // counts as fallen.
        for (const int side : {1, 2})
            if (const Actor* fighter = stage->Find(OnTurn(side)); !fighter || fighter->IsDead()) {
                ++turns[size_t(side - 1)];
                isOver = true;
            }
        // With nobody left on a side there is no next round, and IsDecided ends the battle right
        // after this.
        if (!isOver || !Standing(1) || !Standing(2)) return;
        roundBegins = now + kPause;
        Arm(false);
        // The turns have already moved, so this names the pair of the coming round.
        TellRound(eBattleState::eBattleState_NextRoundWait);
    }
    static double ShareLeft(Actor& actor) {
        const HpInfo& health = HealthOf(actor);
        // The 1 guards against dividing by a full health of 0.
        return double(health.CurHp) / double(std::max(1u, uint32_t(health.MaxHp)));
    }
    void TellRound(eBattleState state) const {
        NotiChangeBattleState notice;
        notice.state_id = state;
        notice.relay_round_player_cuids = {OnTurn(1), OnTurn(2)};
        Tell(notice);
    }

    int Standing(int side) const {
        return int(std::ranges::count_if(sides[size_t(side - 1)], [this](uint64_t cuid) {
            const Actor* actor = stage->Find(cuid);
            return actor && !actor->IsDead();
        }));
    }
    // A neighbour who leads lets his side know whom he attacks.
    void ShareTargets() {
        for (const int side : {1, 2}) {
            const uint64_t leader = LeaderOf(side);
            // Only for neighbours; a leader who is a player shares his target through `team`
            // below.
            const Actor* actor = FindNeighbour(leader) ? stage->Find(leader) : nullptr;
            const uint64_t target = actor ? actor->fighting.target : 0;
            // Remembers the new target and compares it with the old one in a single step, so the
            // side hears only of changes. A change to 0 is told as a release.
            if (!actor || std::exchange(shared[size_t(side - 1)], target) == target) continue;
            NotiTargetShare notice;
            notice.eTargetShareType = projectvosk_enum::eTargetShareType::TST_BattleTeam;
            notice.TargetActorOID = target;
            notice.IsReleseTarget = !target;
            for (Player* player : PlayersOf(side)) player->Send(notice);
        }
    }
    bool IsDecided() override {
        if (IsRelay())
            PassOn();
        else
            ShareTargets();
        // Asked after PassOn, so a fighter who fell because the time ran out is already counted.
        return !Standing(1) || !Standing(2);
    }

    // When the time is over and as many stand on both sides, those with more health left have won.
    std::pair<int, double> Strength(int side) const {
        // Pairs are compared by their first number, and by the second only if those are equal: two
        // standing with 0.3 beat one with 1.0.
        double health = 0;
        for (const uint64_t cuid : sides[size_t(side - 1)])
            if (Actor* actor = stage->Find(cuid)) health += ShareLeft(*actor);
        return {Standing(side), health};
    }
    void Finish() override {
        // If both numbers are equal, side 1 wins.
        const int winner = Strength(1) >= Strength(2) ? 1 : 2;
        for (const Member& member : Members()) Reward(member.cuid, member.side == winner);
    }

    // Who isn't there, or goes before the end, learns of it later.
    void Reward(uint64_t cuid, bool hasWon) {
        Character* character = server.accounts.FindCharacter(cuid);
        if (!character) return;
        Player* player = server.game.FindPlayer(cuid);
        const Owner who = player ? Owner(*player) : Owner(server, *character);
        ContestStanding& standing = StandingOf(who, battle);
        // The old rank and the group are read before the score changes; the group for the old
        // score sets what this battle is worth.
        standing.rankBefore = int32_t(InfoOf(who, battle).rank);
        const Battle_GroupInfoTable* group = GroupOf(battle, standing.score);
        NotiBattleResult notice;
        notice.is_win = hasWon;
        notice.is_background_result = !player || phase != Phase::Result;
        notice.pvp_mode_load_ui_info = teams;
        if (group) {
            // LoseScore is added as it stands, so it takes points away only if it is negative, and
            // never below 0.
            standing.score = std::max(0, standing.score + (hasWon ? group->WinScore : group->LoseScore));
            const uint32_t item = hasWon ? group->WinRewardType : group->LoseRewardType,
                           count = hasWon ? group->WinRewardValue : group->LoseRewardValue;
            if (item && count) {
                auto& reward = protocol::Add(notice.reward_item_info);
                reward.item_tid = item;
                reward.inc_count = count;
                reward.result_count = GiveStack(who, item, count)->Cnt;
            }
        }
        for (const auto& [fighter, beaten] : stage->parts.Get<Kills>().of) {
            auto& kills = protocol::Add(notice.kill_count_info);
            kills.cuid = fighter;
            kills.kill_count = beaten;
        }
        const LevelTable* level = GameCoreGroupLowData::GetLevelByLevel(LevelOf(*character));
        if (const uint32_t share = group ? (hasWon ? group->WinProportionExp : group->LoseProportionExp) : 0) {
            notice.is_per_exp = true;  // thousandths of a percent of the level
            // 100,000 is the whole level: with 20,000 needed and a share of 2,500, that is 500.
            // Multiplying first keeps the division from cutting it to 0.
            notice.reward_exp = int64_t(level->NeedExp * share / 100'000);
            GiveExp(who, notice.reward_exp);
        }
        standing.hasFought = true;
        // Read after the score has changed and the experience was given, so the player sees where
        // he stands now.
        notice.duel_mode_info.Ensure() = InfoOf(who, battle);
        notice.result_exp = int64_t(uint64_t(character->Info().Exp));
        server.accounts.MarkChanged();
        if (player) player->Send(NotiBattleResult(notice));
        // Who leaves early is still here to read it. At the end a copy is kept even for those just
        // told, and OnLeave drops it if they are still connected when they go.
        if (player && phase != Phase::Result) return;
        notice.is_background_result = true;
        character->kept.Get<MissedResult>().result.Ensure() = std::move(notice);
    }

    // Wounds stay behind. Whoever goes before the end has lost.
    void OnLeave(uint64_t cuid) override {
        Character* character = server.accounts.FindCharacter(cuid);
        if (const auto before = health.find(cuid); character && before != health.end())
            character->health = before->second;
        // This holds for all phases before the result, so leaving before the first blow is a
        // defeat as well.
        if (phase < Phase::Result)
            Reward(cuid, false);
        else if (character && server.game.FindPlayer(cuid))
            character->kept.Get<MissedResult>().result = {};  // it was seen
    }

    const Battle_InfoTable& battle;
    const Sides sides;
    protocol::Shared<razevazurov_urediv::PVPModeLoadUIInfo> teams;
    std::map<uint64_t, HpInfo> health;
    std::array<uint64_t, 2> shared{};       // whom each side's leader attacks
    std::array<size_t, 2> turns{};          // of a relay: who of each side fights now
    double roundBegins = 0, roundEnds = 0;  // and when; 0: not known yet
};

ShareWith team{projectvosk_enum::eTargetShareType::TST_BattleTeam, [](Player& leader) {
                   const auto* fight = dynamic_cast<const Fight*>(InstanceOf(leader));
                   const uint64_t cuid = leader.character->Cuid();
                   const int side = fight ? fight->Find(cuid)->side : 0;
                   // Outside a fight the side is 0, which ends the test before `fight` is used.
                   Require(side && fight->LeaderOf(side) == cuid, eServerErrorCode::GameServerError);
                   return fight->PlayersOf(side);
               }};

On<ReqAIMatch> challenge{[](Player& player, auto& request, auto& answer) {
    const Battle_InfoTable& battle = BattleOf(request.battle_tid);
    ContestStanding& standing = StandingOf(player, battle);
    const Neighbour* rival = FindNeighbour(request.target_cuid);
    Require(standing.tickets > 0 && rival && MayDuel(player, *rival, battle) && !InstanceOf(player),
            eServerErrorCode::GameServerError);
    // Taken before the answer is filled, so that the answer is made from the lowered number. The
    // challenger then fights as side 1 and the neighbour as side 2.
    --standing.tickets;
    answer.duel_mode_info.Ensure() = InfoOf(player, battle);
    player.Remember();
    BeginFight(player.server, battle, {{{player.character->Cuid()}, {request.target_cuid}}});
}};

On<ReqSendemoticon> emoticon{[](Player& player, auto& request, auto&) {
    // Any instance will do, not just a battle.
    const Instance* instance = InstanceOf(player);
    Require(instance && GameCoreGroupLowData::GetEmoticonTableByTid(uint32_t(request.emoticon_tid)),
            eServerErrorCode::GameServerError);
    NotiEmoticon notice;
    notice.cuid = player.character->Cuid();
    notice.emoticon_tid = request.emoticon_tid;
    instance->Tell(notice);
}};

On<ReqExitMode> exit{[](Player& player, auto&, auto&) { GoBack(player); }};

}  // namespace

// Only players who are online become members, and Finish rewards only members. Neighbours are
// placed by Fight itself.
void BeginFight(PracticeServer& server, const Battle_InfoTable& battle, const Sides& sides) {
    std::vector<Instance::Member> members;
    for (int side = 0; side < 2; ++side)
        for (const uint64_t cuid : sides[size_t(side)])
            if (server.game.FindPlayer(cuid)) members.push_back({.cuid = cuid, .side = side + 1});
    Start(std::make_shared<Fight>(server, battle, sides), members);
}

}  // namespace practice
