/*
 * Runs stages that belong to one group, leads the members in and brings them home at the end.
 * Start puts an instance in the server's list, adds the members and sends them in; from then on
 * the tick steps its stage and its clock, and Step decides when GoOn enters the next phase, until
 * Over has it dropped from the list. Entering the world asks that list where a player belongs.
 * Therefore membership, place and phase must be changed before EnterAnew is called, never after.
 */
#include "practice/game/world/Instance.h"

#include <algorithm>

#include "platform/base/Log.h"
#include "platform/time/Clock.h"
#include "practice/game/Hooks.h"
#include "practice/game/world/Travel.h"

using platform::Clock;
using platform::Vector3;

namespace practice {

namespace {

// In seconds: five minutes without any member's actor on the stage, in which those with a cut line
// can still return.
constexpr double kMayStandEmpty = 300;

struct Instances {
    std::vector<std::shared_ptr<Instance>> all;
};

// The stage's text says where each side begins.
Vector3 PlaceOf(const Stage& stage, int side) {
    // Side 0, for runs without sides, becomes 1 and shares the first spawn; side 2 looks for spawn
    // 2. A stage without that spawn gives its origin, set on the ground.
    for (const auto& place : stage.plan.spawns)
        if (place.id == uint32_t(std::max(side, 1))) return stage.PlaceWithin({place.x, 0, place.z}, place.radius);
    return stage.OnGround({});
}

Tick step{0.1, [](PracticeServer& server, double seconds) {
              auto& instances = server.parts.Get<Instances>().all;
              // A copy, because a step may start another instance and so change the list. It also
              // keeps each instance alive until the round is done.
              for (const auto& instance : std::vector(instances)) {
                  try {
                      // Before the steps, or the time slept through would end the phase at once.
                      if (seconds >= Tick::kSleep) instance->Wake(seconds);
                      instance->stage->Step();
                      instance->Step();
                  } catch (const std::exception& error) {
                      platform::Log::Error("Practice", "an instance failed: {}", error.what());
                      // One that fails is ended and its players led out, while the others go on.
                      // LeadBack sets Over, so it is erased below.
                      instance->LeadBack();
                  }
              }
              std::erase_if(instances, [](const auto& each) { return each->phase == Instance::Phase::Over; });
          }};

// Whoever was in one is at home the next time, alive, and with what came of it.
ServerEnds leadHome{[](PracticeServer& server) {
    // A copy of the members, since Remove erases from the very list that is walked.
    for (const auto& instance : server.parts.Get<Instances>().all)
        for (const Instance::Member& member : std::vector(instance->Members())) instance->Remove(member.cuid);
}};

}  // namespace

Instance::Instance(PracticeServer& server, uint32_t stageTid)
    : server(server), stage(std::make_shared<Stage>(stageTid)) {
    // Set before the inhabitants move in, so that their code already finds it.
    stage->isInstance = true;
    Inhabitants::RunAll(*stage);
}

const Instance::Member* Instance::Find(uint64_t cuid) const {
    const auto found = std::ranges::find(members, cuid, &Member::cuid);
    // Points into the vector: it holds only until members are added or removed.
    return found == members.end() ? nullptr : &*found;
}

std::vector<Player*> Instance::Players() const {
    std::vector<Player*> players;
    for (const Member& member : members)
        if (Player* player = server.game.FindPlayer(member.cuid)) players.push_back(player);
    return players;
}

double Instance::SecondsLeft() const { return ends ? std::max(0., ends - Clock::RealSeconds()) : 0; }

void Instance::GoOn(Phase to) {
    // Over is final, so a late call can't wake an instance that has ended.
    if (phase == Phase::Over) return;
    phase = to;
    const double seconds = to == Phase::Wait    ? waitSeconds
                           : to == Phase::Count ? countSeconds
                           : to == Phase::Play  ? playSeconds
                                                : resultSeconds;
    // 0 stands for no end, not for an end at once: with playSeconds 0 the play lasts until
    // IsDecided.
    ends = seconds ? Clock::RealSeconds() + seconds : 0;
    // The clients hear of the phase before Finish runs, and of Over while they are still members;
    // after LeadBack there would be nobody to tell.
    for (Player* player : Players()) Describe(*player);
    if (to == Phase::Result) Finish();
    if (to == Phase::Over) LeadBack();
}

void Instance::LeadBack() {
    // First of all, because InstanceOf passes over what is Over; otherwise EnterAnew could lead
    // the players back in.
    phase = Phase::Over;
    for (const Member& member : std::vector(members)) {
        Player* player = server.game.FindPlayer(member.cuid);
        try {
            // The member is erased before OnLeave is called, so even when that throws, the player
            // below enters the world as one who has left.
            Remove(member.cuid);
        } catch (const std::exception& error) {  // nobody stays in it for that
            platform::Log::Error("Practice", "the end of an instance failed: {}", error.what());
        }
        if (player) EnterAnew(*player);
    }
}

void Instance::Step() {
    const double now = Clock::RealSeconds();
    bool isEmpty = true, isComplete = true;
    // A copy, since Remove changes the list; the place is therefore written to the real member,
    // found anew by its id.
    for (Member& member : std::vector(members)) {
        const Actor* actor = stage->Find(member.cuid);
        isEmpty &= !actor;
        isComplete &= member.hasArrived;
        if (actor)
            std::ranges::find(members, member.cuid, &Member::cuid)->place = actor->position;
        else if (isLostWithTheLine && member.hasArrived)
            Remove(member.cuid);
    }
    if (!isEmpty) emptySince = now;
    // With no members left it ends at once. With members but no actors it waits: last seen at
    // 1000, it ends after 1300.
    if (members.empty() || now - emptySince > kMayStandEmpty) return GoOn(Phase::Over);
    const bool isOver = ends && now >= ends;
    // Waiting ends early when all have arrived, playing when it is decided; the count and the
    // result only run out. The next phase is the next number, from Wait, 2, up to Over, 6.
    if (phase == Phase::Wait ? isComplete || isOver : phase == Phase::Play ? IsDecided() || isOver : isOver)
        GoOn(Phase(int32_t(phase) + 1));
}

void Instance::Wake(double slept) {
    // Real time ran on during the sleep, so both marks move along: an end at 130 after 500 seconds
    // asleep becomes 630. An end of 0 stays 0, for it means none.
    if (ends) ends += slept;
    emptySince += slept;
}

void Instance::Arrive(Player& player) {
    const auto member = std::ranges::find(members, player.character->Cuid(), &Member::cuid);
    if (member == members.end()) return;
    member->hasArrived = true;
    if (Actor* actor = stage->Find(member->cuid)) actor->side = member->side;
    Describe(player);
}

void Instance::BeginAnew(Player& player) {
    if (const Member* member = Find(player.character->Cuid())) MoveTo(player, PlaceOf(*stage, member->side));
}

void Instance::MoveTo(Player& player, Vector3 place) {
    const auto member = std::ranges::find(members, player.character->Cuid(), &Member::cuid);
    if (member == members.end()) return;
    member->place = place;
    // Until the client has loaded the stage again, which also keeps a waiting instance from
    // counting as complete.
    member->hasArrived = false;
    EnterAnew(player);
}

void Instance::Remove(uint64_t cuid) {
    // A second call for the same player stops here, so OnLeave runs once for each stay.
    if (!std::erase_if(members, [=](const Member& member) { return member.cuid == cuid; })) return;
    OnLeave(cuid);
    Character* character = server.accounts.FindCharacter(cuid);
    if (!character || character->health.CurHp) return;
    // Half of 300 is 150; a full health of 1 would give 0, so it is at least 1.
    character->health.CurHp = std::max(1u, character->health.MaxHp / 2);  // nobody lies dead at home
}

void Instance::Add(Player& player, Member member) {
    // Nobody is in two at once. It also prevents a double entry when the player is already in this
    // one.
    if (Instance* before = InstanceOf(player)) before->Remove(player.character->Cuid());
    member.cuid = player.character->Cuid();
    member.place = PlaceOf(*stage, member.side);
    member.hasArrived = false;
    auto& health = player.character->health;
    if (!health.CurHp) health.CurHp = health.MaxHp;  // who died in the run before tries again
    members.push_back(member);
    // Starts the time of standing empty now; counted from 0, the first Step could end it before
    // anyone has come in.
    emptySince = Clock::RealSeconds();
}

void Start(std::shared_ptr<Instance> instance, const std::vector<Instance::Member>& members) {
    Instance& to = *instance;
    // Listed before anybody enters, for only through the list is a player found to belong to it.
    // The pointer is moved away here, hence the reference taken above.
    to.server.parts.Get<Instances>().all.push_back(std::move(instance));
    std::vector<Player*> players;
    for (const Instance::Member& member : members)
        if (Player* player = to.server.game.FindPlayer(member.cuid)) {
            to.Add(*player, member);
            players.push_back(player);
        }
    to.GoOn(Instance::Phase::Wait);
    // Only when all are members, so that the first to arrive doesn't make it complete alone.
    for (Player* player : players) EnterAnew(*player);
}

void Join(Instance& instance, Player& player) {
    instance.Add(player, {});
    EnterAnew(player);
}

Instance* InstanceOf(const Player& player) {
    return player.character ? InstanceOf(player.server, player.character->Cuid()) : nullptr;
}
Instance* InstanceOf(PracticeServer& server, uint64_t cuid) {
    for (const auto& instance : server.parts.Get<Instances>().all)
        if (instance->phase != Instance::Phase::Over && instance->Find(cuid)) return instance.get();
    return nullptr;
}

bool GoBack(Player& player) {
    Instance* from = nullptr;
    for (const auto& instance : player.server.parts.Get<Instances>().all)
        if (instance->Find(player.character->Cuid())) from = instance.get();
    if (!from) return false;
    // Must come before EnterAnew, which would otherwise lead the player in again.
    from->Remove(player.character->Cuid());
    EnterAnew(player);
    return true;
}

}  // namespace practice
