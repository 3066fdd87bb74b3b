/*
 * Brings players onto stages, moves them about and takes them off again. Entering takes two
 * requests: ReqEnterWorld, or EnterAnew for somebody already playing, tells the client which stage
 * to load, and only ReqStageLoaded puts an actor there. In between the player has no actor, and
 * ActorOf returns null. Presence links the player to its actor, and each way out goes through its
 * Leave. Where a player belongs is decided by its instance if it is a member of one, otherwise by
 * the stage and position in its character's record.
 */
#include "practice/game/world/Travel.h"

#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Teleport_PointTable.h"
#include "gamedata/table/Table.h"
#include "platform/time/Clock.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Hooks.h"
#include "practice/game/Stats.h"
#include "practice/game/lobby/Lobby.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Instance.h"
#include "protocol/enum_stat.h"

using namespace projectvosk_messages;
using platform::Vector3;

namespace practice {

namespace {

// A player's place on a stage. It goes with the player, however the connection ends.
struct Presence {
    // Weak, so that a player does not keep a stage alive. The actor is likewise kept by id and
    // looked up each time, so one that was removed gives null and not a dangling pointer.
    std::weak_ptr<Stage> stage;
    Player* player = nullptr;
    uint64_t cuid = 0;

    Actor* Find() const {
        const auto on = stage.lock();
        Actor* actor = on ? on->Find(cuid) : nullptr;
        return actor && actor->player == player ? actor : nullptr;  // somebody may have signed in as the same
    }
    void Leave(eActorState how = eActorState::eNone) {
        // Can be called again without harm: once the stage is reset, Find returns null and nothing
        // is stamped or stored a second time.
        if (Actor* actor = Find()) {
            // Has to come before Remove, after which the actor can no longer be asked for its
            // character.
            if (Character* character = actor->ItsCharacter()) character->lastConnDT = Accounts::Now();
            stage.lock()->Remove(actor->Id(), how);
            player->Remember();  // where it stood, and when
        }
        stage.reset();
    }
    ~Presence() { Leave(); }
};

void FillLook(const Player& player, ActorBaseInfo& info) {
    const auto& state = player.State();
    info.NickName = state.CharInfo->NickName;
    info.TableID = state.CharInfo->CharacterTid;
    info.Tendency = state.CharInfo->Tendency;
    info.WeaponItemTid = WornWeapon(*player.character);
    info.CharacterLevel = state.CharInfo->MaxAchieveLevel;
    info.HpInfo.Ensure() = player.character->health;
    const auto* form = WornPolymorph(*player.character);
    info.PolymorphTid = form ? uint32_t(form->Tid) : 0;
    info.PolymorphStarGrade = form ? uint32_t(form->Grade) : 0;
    // Cleared first, because RefreshLook fills the same info again and a pet that was sent away
    // would otherwise stay visible.
    info.PetTid = info.PetStarGrade = 0;
    for (const auto& summoned : state.Preset->Pets)
        for (const auto& pet : state.listPetInfo)
            if (summoned->PresetIndex == state.Preset->CurrentIndex && pet->Gsn == summoned->Gsn) {
                info.PetTid = pet->Tid;
                info.PetStarGrade = pet->Grade;
            }
    // Runs last, so that features can override what was filled in above.
    Look::RunAll(player, info);
}

void FillEnterWorld(const Player& player, ResEnterWorld& answer) {
    const auto& info = player.character->Info();
    // Membership of an instance goes before the record, for the stage as well as for the place.
    // ReqStageLoaded chooses in the same way, and the two must agree, or the client would load one
    // stage and stand on another.
    const Instance* instance = InstanceOf(player);
    answer.WorldID = player.serverId;
    answer.StageId = instance ? instance->stage->tid : uint32_t(info.LastStageId);
    answer.StageChannel = 1;
    answer.MyPlayerOID = info.Cuid;
    answer.ActorType = uint64_t(eActorType::Player);
    answer.HpInfo.Ensure() = player.character->health;
    answer.Position.Ensure() =
        instance ? ToMessage(instance->Find(info.Cuid)->place) : VectorMsg(player.character->position);
}

// Who can move now, and lets go of whomever it fights; a refusal otherwise.
Actor& Walker(Player& player) {
    Actor* actor = ActorOf(player);
    // Checked before anything is changed, so a refused step leaves the running skill and the fight
    // alone. It also guarantees the stage that the callers dereference.
    Require(actor && !actor->IsDead() && MayWalk(*actor), eServerErrorCode::GameServerError);
    EndSkill(*StageOf(player), *actor);
    // Target 0 means nobody.
    Attack(*StageOf(player), *actor, 0);
    return *actor;
}

On<ReqCharacterLogin, Step::SignedIn> login{[](Player& player, auto& request, auto& answer) {
    Character& character = OwnCharacter(player, request.Cuid);
    Require(character.deleteDT == kNoDate, eServerErrorCode::NotFoundCharacter);
    // Another version may have had other classes and stages.
    Require(GameCoreGroupLowData::GetCharacterByTid(character.Info().CharacterTid), eServerErrorCode::ClassNotAllowed);
    if (!GameCoreGroupLowData::GetStageInfoByTid(character.Info().LastStageId)) PlaceAtStart(character);
    // Done while player.character still points to the character that stands there; the new one is
    // set only afterwards.
    LeaveStage(player);
    player.character = &character;
    // Starts empty at each login, so that nothing carries over from a character played before.
    player.parts.Get<ToldPower>() = {};
    player.step = Step::CharacterSelected;
    character.lastConnDT = Accounts::Now();
    player.Remember();
    // Before the state is copied into the answer, so that the client already sees what the login
    // brought. LoginAnswer runs after the copy, which would overwrite what it adds.
    LoginGain::RunAll(player);
    answer = character.state;
    answer.UserSlotInfo = UserSlots(*player.account);
    answer.ServerTime = Accounts::Now();
    LoginAnswer::RunAll(player, answer);
}};

On<ReqEnterWorld, Step::CharacterSelected> enter{[](Player& player, auto& request, auto& answer) {
    Require(request.Auid == player.account->auid && request.SessionID == player.session,
            eServerErrorCode::EnterWorldERROR_NotLoginAccount);
    Require(GameCoreGroupLowData::GetStageInfoByTid(player.character->Info().LastStageId),
            eServerErrorCode::EnterStageERROR_DisableStage);
    // Takes away an actor left from before. The new one is not made here, but when the client
    // reports that the stage is loaded.
    player.parts.Get<Presence>().Leave();
    player.step = Step::InWorld;
    FillEnterWorld(player, answer);
}};

// Whoever missed the answer asks again.
On<ReqStageLoaded> loaded{[](Player& player, auto&, auto&) {
    // A repeated request shows the surroundings again; a second actor is not made.
    if (Actor* actor = ActorOf(player)) return StageOf(player)->Show(*actor);
    Instance* instance = InstanceOf(player);
    // Held as a shared_ptr, so that the stage stays alive during the whole request; Presence
    // itself keeps only a weak one.
    const auto on =
        instance ? instance->stage : player.server.parts.Get<Stages>().Share(player.character->Info().LastStageId);
    Stage& stage = *on;
    // The id is the character's, so two connections would claim the same place on the stage. The
    // other connection's Presence then finds an actor with a different player, and leaves it
    // alone.
    stage.Remove(player.character->Cuid());  // another connection's
    auto actor = std::make_unique<Actor>();
    actor->player = &player;
    // Both ids are the Cuid, since Presence looks the actor up by it.
    actor->info.ActorOID = actor->info.cuid = player.character->Cuid();
    actor->info.ActorType = uint64_t(eActorType::Player);
    actor->info.ServerId = uint32_t(player.serverId);
    FillLook(player, actor->info);
    actor->position =
        stage.OnGround(instance ? instance->Find(actor->Id())->place : ToVector(player.character->position));
    // Whoever left the world with no health comes back dead and cannot gain a walk by signing in
    // again.
    if (!player.character->health.CurHp) actor->state = eActorState::eDeath;
    // Filled before Add, so that ActorOf already works for whatever runs during Add and Show. The
    // id must also be read before the actor is moved away.
    auto& presence = player.parts.Get<Presence>();
    presence.stage = on;
    presence.player = &player;
    presence.cuid = actor->Id();
    stage.Show(stage.Add(std::move(actor)));
    TellStats(player, projectvosk_enum::eCalcStatReason::CalcStatReason_Login);
    // Last, when the player can be found on the stage and has seen who is there.
    if (instance) instance->Arrive(player);
}};

On<ReqSetMovePosition> walk{[](Player& player, auto& request) {
    Actor& actor = Walker(player);
    Stage& stage = *StageOf(player);
    // Whose client wants to go where it stands already missed something: it is told.
    if (!stage.WalkTo(actor, ToVector(*request.Position), RunSpeedOf(actor)) && actor.state == eActorState::eIdle)
        player.Send(stage.StateOf(actor));
}};

On<ReqSetMoveDirection> steer{[](Player& player, auto& request) {
    Actor& actor = Walker(player);
    StageOf(player)->Steer(actor, ToVector(*request.CurrentPosition), ToVector(*request.DirectionVector),
                           RunSpeedOf(actor));
}};

Tick step{0.1, [](PracticeServer& server, double) {
              for (const auto& [tid, stage] : server.parts.Get<Stages>().stages) stage->Step();
          }};

}  // namespace

Actor* ActorOf(Player& player) { return player.parts.Get<Presence>().Find(); }
// Null when the player is on no stage. The pointer does not keep the stage alive, so it is for use
// at once and not for storing.
Stage* StageOf(Player& player) { return player.parts.Get<Presence>().stage.lock().get(); }

void LeaveStage(Player& player) {
    player.parts.Get<Presence>().Leave();
    // Leave stores only when an actor stood somewhere; this stores the player in the other case
    // too.
    player.Remember();
}

void Travel(Player& player, uint32_t stageTid, Vector3 to) {
    Require(GameCoreGroupLowData::GetStageInfoByTid(stageTid), eServerErrorCode::EnterStageERROR_DisableStage);
    // Worked out before the record changes. Get makes the stage if nobody has been there yet.
    const Vector3 place = player.server.parts.Get<Stages>().Get(stageTid).OnGround(to);
    // Must come before EnterAnew: a player who is still a member would be sent back into the
    // instance, whatever the record says.
    if (Instance* from = InstanceOf(player)) from->Remove(player.character->Cuid());
    player.character->Info().LastStageId = stageTid;
    player.character->position = ToMessage(place);
    EnterAnew(player);
}

void EnterAnew(Player& player) {
    player.parts.Get<Presence>().Leave(eActorState::eExitState);
    player.Remember();
    // The same message that answers ReqEnterWorld, sent unasked. The client loads the stage and
    // reports with ReqStageLoaded, which makes the new actor.
    ResEnterWorld answer;
    FillEnterWorld(player, answer);
    player.Send(std::move(answer));
}

void TravelToPoint(Player& player, uint32_t pointTid) {
    const auto* point = gamedata::Find<Teleport_PointTable>(pointTid);
    // The three coordinates are read by index below, so a row with fewer or more is refused.
    Require(point && point->TeleportPoint.size() == 3, eServerErrorCode::GameServerError);
    Stage& stage = player.server.parts.Get<Stages>().Get(point->StageID);
    const Vector3 middle{float(point->TeleportPoint[0]), float(point->TeleportPoint[1]),
                         float(point->TeleportPoint[2])};
    Travel(player, point->StageID, stage.PlaceWithin(middle, float(point->TeleportRadius)));
}

void RefreshLook(Player& player) {
    Actor* actor = ActorOf(player);
    // Without an actor nobody sees the player, and ReqStageLoaded fills in the current look
    // anyway.
    if (!actor) return;
    // Kept because FillLook overwrites it. The class is sent only when the character row has
    // changed.
    const uint32_t before = actor->info.TableID;
    FillLook(player, actor->info);
    NotiSetApperance notice;
    if (actor->info.TableID != before)
        notice.ClassType =
            projectvosk_enum::eClassType(GameCoreGroupLowData::GetCharacterByTid(actor->info.TableID)->ClassType);
    notice.TargetActorOID = actor->Id();
    notice.WeaponTid = actor->info.WeaponItemTid;
    notice.Level = actor->info.CharacterLevel;
    notice.PolymorphTid = actor->info.PolymorphTid;
    notice.PolymorphStarGrade = actor->info.PolymorphStarGrade;
    notice.PetTid = actor->info.PetTid;
    notice.PetStarGrade = actor->info.PetStarGrade;
    // Reaches the player too, since Tell includes the actor itself.
    StageOf(player)->Tell(*actor, notice);
}

}  // namespace practice
