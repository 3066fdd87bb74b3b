/*
 * Keeps the actors of one stage, moves them along ways and tells players what they can see. Step
 * drives it: calls that are due, then movement, combat and minds for each actor, then at intervals
 * a look around for each player. A way is a list of corners; position follows from when its
 * current piece began and how fast the actor goes, so clients get only the pieces and compute the
 * rest. What a player's client knows is kept in `sees`, and additions and removals are told by
 * comparing with it. Stages makes a stage when it is first asked for.
 */
#include "practice/game/world/Stage.h"

#include <stdexcept>

#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/math/Random.h"
#include "platform/storage/File.h"
#include "platform/time/Clock.h"
#include "practice/content/LoadTables.h"
#include "practice/game/world/Combat.h"

using namespace projectvosk_messages;
using platform::Clock;
using platform::Vector3;

namespace practice {

namespace {

// Seconds between two looks around, and how long a steered actor goes on without a new message.
constexpr double kLookEvery = 0.4, kSteeredSeconds = 2.5;
constexpr float kOutOfSight = Stage::kSight * 1.1f;  // who stands at the rim doesn't flicker
constexpr float kTrusted = 4;                        // metres between a player's own place and the server's

// An unknown stage has an empty name and ends in the same exception as a lacking file, so the
// constructor never goes on with half a stage.
std::string FileOf(uint32_t stage, const char* ending) {
    const Stage_InfoTable* row = GameCoreGroupLowData::GetStageInfoByTid(stage);
    const std::string name = row ? std::string(row->SceneName) : "";
    if (auto file = platform::ReadFile(ContentFolder() + "/stages/" + name + ending)) return std::move(*file);
    throw std::runtime_error("stage " + std::to_string(stage) + " (" + name + ") has no file " + ending);
}

// In degrees, 0 along z and growing towards x: (0, 0, 1) gives 0 and (1, 0, 0) gives 90.
float YawOf(Vector3 direction) { return std::atan2(direction.x, direction.z) / platform::kDegreesToRadians; }

float Flat(Vector3 way) { return std::hypot(way.x, way.z); }

}  // namespace

VectorMsg ToMessage(Vector3 vector) {
    VectorMsg message;
    message.x = vector.x;
    message.y = vector.y;
    message.z = vector.z;
    return message;
}

Vector3 ToVector(const VectorMsg& message) { return {message.x, message.y, message.z}; }

Stage::Stage(uint32_t tid)
    : tid(tid),
      plan(platform::StagePlan::Read(FileOf(tid, ".stage"))),
      ground(plan),
      ways(platform::NavMesh::Load(FileOf(tid, ".ways"))) {
    if (!ways) throw std::runtime_error("the ways of stage " + std::to_string(tid) + " are damaged");
}

uint64_t Stage::Tick() { return uint64_t(Clock::RealTicks() / 10); }

// ---- who is there

uint64_t Stage::NewId() {
    // Shared by all stages, so an actor's id is unique across them. The first is 4294967297, above
    // what 32 bits hold.
    static uint64_t last = uint64_t(1) << 32;  // a player's is its character's id
    return ++last;
}

Actor& Stage::Add(std::unique_ptr<Actor> actor) {
    Actor& added = *actor;
    actors[added.Id()] = std::move(actor);
    // The next step looks around at once, so a new actor doesn't wait for the interval to be seen.
    looksAt = 0;
    return added;
}

void Stage::Remove(uint64_t id, eActorState state) {
    Actor* gone = Find(id);
    if (!gone) return;
    NotiRemoveActor notice;
    notice.ActorOIDs.push_back(id);
    // Told before the actor leaves, while its viewers still know it. After the erase below,
    // references to the actor are dead.
    if (state != eActorState::eNone) ChangeState(*gone, state);
    // Only those who had the actor in sight are told, and it is forgotten in the same expression.
    // The one who leaves gets no notice.
    for (const auto& [other, actor] : actors)
        if (other != id && actor->sees.erase(id)) actor->player->Send(notice);
    actors.erase(id);
}

Actor* Stage::Find(uint64_t id) const {
    const auto found = actors.find(id);
    return found == actors.end() ? nullptr : found->second.get();
}

// Areas may overlap; the one whose middle is nearest in proportion to its radius wins. At 30
// metres of a radius of 100 the share is 0.3, which beats 10 of 20 with 0.5. Beyond each rim the
// answer is 0.
uint32_t Stage::AreaAt(Vector3 at) const {
    const platform::StagePlan::Marked* best = nullptr;
    float nearest = 1;
    for (const auto& area : plan.areas) {
        const float share = std::hypot(at.x - area.x, at.z - area.z) / area.radius;
        if (share > nearest) continue;
        nearest = share;
        best = &area;
    }
    return best ? best->id : 0;
}

// ---- moving

// Tables and clients name places without their heights, or with those of long ago.
Vector3 Stage::AtGround(Vector3 place) const { return {place.x, ground.Height(place.x, place.z), place.z}; }

Vector3 Stage::OnGround(Vector3 near) const {
    near = AtGround(near);
    // A near match is tried first, so that a place beside a wall isn't moved far. If even 400
    // finds none, the place itself is returned at the ground's height.
    for (float within : {4.f, 40.f, 400.f}) {
        Vector3 point;
        if (ways->Nearest(near, within, point)) return point;
    }
    return near;
}

Vector3 Stage::PlaceWithin(Vector3 middle, float radius) const {
    constexpr int kTries = 8;
    const Vector3 from = OnGround(middle);
    for (int i = 0; i < kTries; ++i) {
        // The root spreads places evenly over the area; without it they would crowd in the middle.
        // A value of 0.25 gives half the radius, and the inner half holds a quarter of the area.
        const float angle = platform::Random::Range(0.f, 6.2832f), out = radius * std::sqrt(platform::Random::Value());
        const Vector3 place = OnGround({middle.x + std::cos(angle) * out, 0, middle.z + std::sin(angle) * out});
        if (ways->FindPath(from, place).isComplete) return place;  // not beyond a wall
    }
    // After eight failures the middle itself, so callers always get a place and needn't check.
    return from;
}

// False also when the actor is already within 0.1 metres or the speed is 0, which Advance would
// divide by. The way may end short of `to` if the search found only a part, so true doesn't
// promise arrival.
bool Stage::WalkTo(Actor& actor, Vector3 to, float speed, eActorState state) {
    if (!MayWalk(actor)) return false;
    std::vector<Vector3> way = ways->FindPath(actor.position, AtGround(to)).corners;
    if (way.size() < 2 || speed <= 0 || Flat(way.back() - actor.position) < 0.1f) return false;
    // The first corner is where the actor stands; Follow wants only what lies ahead.
    way.erase(way.begin());
    Follow(actor, std::move(way), speed, false, state);
    return true;
}

void Stage::Steer(Actor& actor, Vector3 from, Vector3 direction, float speed) {
    direction.y = 0;
    direction = direction.Normalized();
    // Its client is ahead of the server by the time that a message needs; further than that it can't be.
    if (Flat(from - actor.position) < kTrusted) actor.position = ways->Clip(actor.position, from);
    // Written this way round so that a direction that is not a number stops the actor too.
    if (!(direction.SquareLength() > 0)) return Stop(actor);
    // Each message sets a goal 2.5 seconds ahead, cut off at walls: at speed 4 that is 10 metres.
    // If the client falls silent, the actor goes no further.
    const Vector3 to = ways->Clip(actor.position, actor.position + direction * (speed * float(kSteeredSeconds)));
    if (Flat(to - actor.position) > 0.05f) Follow(actor, {to}, speed, true, eActorState::eMove);
}

// The way must not be empty. Start and time of the piece have to be set here together, as Advance
// computes the position from both.
void Stage::Follow(Actor& actor, std::vector<Vector3> way, float speed, bool isSteered, eActorState state) {
    actor.way = std::move(way);
    actor.speed = speed;
    actor.isSteered = isSteered;
    actor.pieceStart = actor.position;
    actor.pieceBegan = Clock::RealSeconds();
    actor.yaw = YawOf(actor.way[0] - actor.position);
    if (actor.state != state) ChangeState(actor, state);
    Tell(actor, PieceOf(actor, actor.position, actor.pieceBegan, true));
}

// Leaves the state alone, for callers that set another one next; Stop also makes a walker idle.
void Stage::Halt(Actor& actor) {
    if (!actor.IsMoving()) return;
    // PieceOf reads the first corner, so the way briefly leads to where the actor stands, which
    // calls clients back there. Clearing it then ends the movement.
    actor.way = {actor.position};  // clients may be beyond it
    Tell(actor, PieceOf(actor, actor.position, Clock::RealSeconds(), true));
    actor.way.clear();
}

void Stage::Stop(Actor& actor) {
    Halt(actor);
    if (actor.state == eActorState::eMove || actor.state == eActorState::eMoveAttack)
        ChangeState(actor, eActorState::eIdle);
}

NotiActorMove Stage::PieceOf(const Actor& actor, Vector3 from, double began, bool isNew) const {
    NotiActorMove notice;
    notice.ActorOID = actor.Id();
    notice.CurrentPosition.Ensure() = ToMessage(from);
    notice.TargetPosition.Ensure() = ToMessage(actor.way[0]);
    // Carries the yaw in degrees as its y, not a direction.
    notice.DirectionVector.Ensure() = ToMessage({0, actor.yaw, 0});
    notice.MoveSpeed = actor.speed;
    // A new way replaces what the client has queued; a further piece of the same way is added to
    // it.
    notice.move_que_reset = isNew;
    notice.move_tick_microsec = uint64_t(began * 1e6);
    notice.is_use_dpad = actor.isSteered;
    return notice;
}

void Stage::Advance(Actor& actor, double now) {
    // One step may pass several corners. With pieces of 2 metres at speed 4, a step 0.6 seconds
    // after the start finishes the first at 0.5 and stands 0.4 metres into the second.
    while (actor.IsMoving()) {
        const Vector3 piece = actor.way[0] - actor.pieceStart;
        const double ends = actor.pieceBegan + double(Flat(piece) / actor.speed);
        if (now < ends) {
            // At the ground's height, since straight pieces leave it: whoever is halted there has to find the ways.
            actor.position = AtGround(
                actor.pieceStart + piece * float((now - actor.pieceBegan) / std::max(ends - actor.pieceBegan, 1e-6)));
            return;
        }
        actor.position = actor.pieceStart = actor.way[0];
        // The next piece begins when this one ended, not now; otherwise each corner would cost the
        // rest of a step and the server would fall behind its clients.
        actor.pieceBegan = ends;
        actor.way.erase(actor.way.begin());
        if (!actor.IsMoving()) {
            // Only plain walking turns idle here. An actor that walks to attack keeps its state.
            if (actor.state == eActorState::eMove) ChangeState(actor, eActorState::eIdle);
            return;
        }
        actor.yaw = YawOf(actor.way[0] - actor.position);
        Tell(actor, PieceOf(actor, actor.position, ends, false));
    }
}

// ---- telling

NotiChangeState Stage::StateOf(const Actor& actor) const {
    NotiChangeState notice;
    notice.ActorOID = actor.Id();
    notice.StateID = actor.state;
    notice.Position.Ensure() = ToMessage(actor.position);
    notice.Direction.Ensure() = ToMessage({0, actor.yaw, 0});
    notice.StartDtMsTimeStamp = uint64_t(Accounts::Now());
    // Without a living entry in the stage the target is null, and the actor's own yaw is told.
    const Actor* target = Find(actor.fighting.target);
    if (target && (actor.state == eActorState::eAttack || actor.state == eActorState::eMoveAttack)) {
        notice.TargetOID = target->Id();
        notice.Direction.Ensure() = ToMessage((target->position - actor.position).Normalized());
    }
    return notice;
}

void Stage::ChangeState(Actor& actor, eActorState state) {
    // Set before the notice is made, since StateOf reads it from the actor.
    actor.state = state;
    Tell(actor, StateOf(actor));
}

ActorBaseInfo Stage::Snapshot(Actor& actor) {
    ActorBaseInfo info = actor.info;
    info.HpInfo = nullptr;  // a record of its own: what is told stays true for its moment
    info.HpInfo.Ensure() = HealthOf(actor);
    info.Position.Ensure() = ToMessage(actor.position);
    info.Direction.Ensure() = ToMessage({0, actor.yaw, 0});
    for (const Effect& effect : EffectsOf(actor)) {
        auto& working = protocol::Add(info.AddAbilitys);
        working.AbilityOID = effect.id;
        working.SkillAbilityTid = effect.ability;
        working.TargetOID = actor.Id();
        working.ProviderOID = effect.provider;
        // At least one millisecond, so an effect that is just ending isn't told with zero or a
        // negative time.
        working.DurationMilliSec = int32_t(std::max(1., (effect.ends - Clock::RealSeconds()) * 1000));
    }
    return info;
}

// Forgets what the client knew, so the look sends it everyone in sight again, the viewer's own
// actor included.
void Stage::Show(Actor& viewer) {
    viewer.sees.clear();
    Look(viewer);
}

void Stage::Look(Actor& viewer) {
    NotiAddActor come;
    NotiRemoveActor gone;
    std::vector<const Actor*> moving;
    for (const auto& [id, actor] : actors) {
        const float distance = Flat(actor->position - viewer.position);
        const bool isSeen = viewer.sees.contains(id);
        if (isSeen && distance > kOutOfSight) {
            gone.ActorOIDs.push_back(id);
            viewer.sees.erase(id);
        } else if (!isSeen && distance <= kSight) {
            protocol::Add(come.ActorInfos) = Snapshot(*actor);
            viewer.sees.insert(id);
            if (actor->state != eActorState::eIdle && actor.get() != &viewer) moving.push_back(actor.get());
        }
    }
    if (!gone.ActorOIDs.empty()) viewer.player->Send(std::move(gone));
    if (come.ActorInfos.empty()) return;
    come.ServerTickMicroSec = Tick();
    viewer.player->Send(std::move(come));
    // After the actors themselves, for a client can't apply a state or a movement to somebody it
    // doesn't know yet. The piece starts from the present position and time.
    for (const Actor* actor : moving) {
        viewer.player->Send(StateOf(*actor));
        if (actor->IsMoving()) viewer.player->Send(PieceOf(*actor, actor->position, Clock::RealSeconds(), false));
    }
}

void Stage::After(double seconds, std::function<void(Stage&)> call) {
    later.push_back({Clock::RealSeconds() + seconds, std::move(call)});
}

void Stage::Step() {
    const double now = Clock::RealSeconds();
    std::vector<Later> due;
    // Calls that are due are taken out before the first one runs, since a call may use After and
    // so change `later` in the middle of a loop.
    std::erase_if(later, [&](Later& each) { return each.at <= now && (due.push_back(std::move(each)), true); });
    for (const Later& each : due) each.call(*this);
    std::vector<uint64_t> ids;  // whoever acts may remove others
    for (const auto& [id, actor] : actors) ids.push_back(id);
    for (uint64_t id : ids) {
        Actor* actor = Find(id);
        // Removed by somebody who acted earlier in this step.
        if (!actor) continue;
        Advance(*actor, now);
        StepCombat(*this, *actor, now);
        // Where a character stands in an instance isn't kept, so its last place outside remains.
        if (Character* character = actor->ItsCharacter(); character && !isInstance)
            character->position = ToMessage(actor->position);
        // Minds run only for idle actors without a target, so a stroll never interrupts a fight or
        // another walk.
        if (actor->mind && actor->state == eActorState::eIdle && !actor->fighting.target && now >= actor->thinksAt)
            actor->mind(*this, *actor);
    }
    if (now < looksAt) return;
    looksAt = now + kLookEvery;
    for (const auto& [id, actor] : actors)
        if (actor->player) Look(*actor);
}

// ---- all stages

std::shared_ptr<Stage> Stages::Share(uint32_t tid) {
    std::shared_ptr<Stage>& stage = stages[tid];
    if (!stage) {
        try {
            stage = std::make_shared<Stage>(tid);
        } catch (...) {
            // The lookup above has already made an empty entry; it is removed so that a failed
            // stage leaves no trace and the next request tries again.
            stages.erase(tid);
            throw;
        }
        // Only after the stage is entered in the list, and only when it is new, or its monsters
        // would double with each visitor.
        Inhabitants::RunAll(*stage);
    }
    return stage;
}

}  // namespace practice
