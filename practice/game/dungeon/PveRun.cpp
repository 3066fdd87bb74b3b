/*
 * Ends a run against monsters and brings its result to the members. Finish runs the hooks of a
 * victory, then gives the result to whoever is online, and leaves the run in Missed for the
 * others. From there a tick gives it to a player who is back, and the end of the server gives what
 * is left to the stored characters, as Missed is held in the server's parts.
 */
#include "practice/game/dungeon/PveRun.h"

#include <algorithm>
#include <map>

#include "practice/game/world/Travel.h"

using namespace projectvosk_messages;

namespace practice {

namespace {

// Whoever is away as a run ends has what it brings when he is back.
struct Missed {
    std::map<uint64_t, std::vector<std::shared_ptr<PveRun>>> runs;
};
// extract takes the entry out before its runs are told, so the next tick can't reward them again.
// Someone who is connected but has no actor yet keeps his entry.
Tick tellMissed{1, [](PracticeServer& server, double) {
                    auto& missed = server.parts.Get<Missed>().runs;
                    for (Player* player : missed.empty() ? std::vector<Player*>() : server.game.Players())
                        if (ActorOf(*player))
                            if (const auto runs = missed.extract(player->character->Cuid()))
                                for (const auto& run : runs.mapped()) run->TellResult(*player);
                }};
// There is no player in this Owner, so TellResult gives the rewards but sends no notice.
ServerEnds bringMissed{[](PracticeServer& server) {
    for (const auto& [cuid, runs] : server.parts.Get<Missed>().runs)
        if (Character* character = server.accounts.FindCharacter(cuid))
            for (const auto& run : runs) run->TellResult({server, *character});
}};

}  // namespace

// A member who has not been on the stage yet keeps the run open: with two members, one dead and
// one still missing, this is false. Without the first condition an empty stage would count as a
// defeat.
bool PveRun::AreAllDead() const {
    return std::ranges::all_of(Members(), [this](const Member& each) { return stage->Find(each.cuid); }) &&
           std::ranges::none_of(stage->All(), [](const auto& each) {
               return each.second->Is(eActorType::Player) && !each.second->IsDead();
           });
}

void PveRun::Describe(Player& to) {
    NotiChangePveModeState notice;
    notice.state_id = projectvosk_enum::ePveModeState(phase);
    // The end is sent as a point in time, in milliseconds: 12.5 seconds left add 12500 to the
    // present.
    if (phase == Phase::Play) notice.round_end_dt = Accounts::Now() + int64_t(SecondsLeft() * 1000);
    to.Send(std::move(notice));
}

void PveRun::Wake(double slept) {
    Instance::Wake(slept);
    if (phase != Phase::Play) return;
    for (Player* player : Players()) Describe(*player);  // it has another end now
}

// The shared pointer in Missed keeps the run alive, because TellResult later needs isWon and the
// derived Reward and Exp.
void PveRun::Finish() {
    if (isWon) Victory::RunAll(*this);
    for (const Member& member : Members())
        if (Player* player = server.game.FindPlayer(member.cuid))
            TellResult(*player);
        else
            server.parts.Get<Missed>().runs[member.cuid].push_back(
                std::static_pointer_cast<PveRun>(shared_from_this()));
}

void PveRun::TellResult(Owner to) {
    NotiPveResult notice;
    notice.is_clear = isWon;
    if (isWon) {
        notice.reward_exp = Exp();
        Reward(to, notice);
        to.server.accounts.MarkChanged();
    }
    // The notice goes out before GiveExp, and it is moved from here, so nothing may read it
    // afterwards.
    if (to.player) to.player->Send(std::move(notice));
    if (isWon && Exp()) GiveExp(to, Exp());
}

}  // namespace practice
